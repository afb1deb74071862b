/*
 * Fills the message window from each script block, then keeps its labels and icons up to date
 * while the text is typed. `Begin` hands the block's text to AdventureMessageTextController, which
 * holds the typing state, and `PlayableUpdate` advances that controller and copies its output into
 * the labels. The icon for refused taps runs on its own clock, `refusal_time`, which `RefuseTap`
 * starts and `ShowInvalidIcon` advances. After `RaiseOverFades`, `End` must be called, because the
 * key guide belongs to the system UI and would otherwise keep its raised order.
 */
#include "game/adventure/player/AdventureMessageWindow.h"

#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureMessageTextController.h"
#include "game/adventure/engine/AdventureResourceManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/adventure/player/AdventureSounds.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {

// When a tap is refused, an icon fades in, stays for a second, and fades out. `refusal_length` is the
// whole time, and `refusal_fade` the time of each fade, in seconds.
static constexpr float refusal_fade = 10 / 60.0f, refusal_length = 1 + 2 * refusal_fade;

void AdventureMessageWindow::Hide() {
    messageWindow->SetActive(false);
    refusal_time.reset();
    // Hiding `messageWindow` doesn't hide `invalidIcon`, so its alpha has to be set to 0 here.
    // With `refusal_time` empty, a step of 0 seconds does that.
    ShowInvalidIcon(0);
}

void AdventureMessageWindow::RaiseOverFades() {
    // Draw the window and the key guide above fades, but below system windows.
    constexpr int over_fades = 5005;
    uiCanvas->sortingOrder = over_fades;
    Canvas& guide = *UIManager::instance()->SystemUI()->_keyGuideCanvas;
    // Save the usual order only on the first call. A second call would otherwise save 5006, and
    // `End` would leave the guide raised.
    if (!guide_order) guide_order = std::exchange(guide.sortingOrder, over_fades + 1);
}

void AdventureMessageWindow::End() {
    Hide();
    if (const auto order = std::exchange(guide_order, std::nullopt))
        UIManager::instance()->SystemUI()->_keyGuideCanvas->sortingOrder = *order;
}

void AdventureMessageWindow::Begin(const AdventureScriptBlock& block) {
    const auto text = AdventureMessageTextController::instance();
    text->originalMessenger = block.messengerName;
    text->SetText(block.messegeText, block.messageDelay);
    nameText->text = block.messengerName;
    nameWindow->SetActive(!block.messengerName.empty());
    const MessageInfo& info = block.messageWindow;
    const bool has_picture = info.charaWindow == MessageInfo::WindowType::Chara2d;
    const auto picture =
        has_picture ? AdventureResourceManager::instance()->WindowCharaTextuer(info.characterId) : nullptr;
    characterImage->sprite = {picture};
    characterImage->object().SetActive(picture != nullptr);
    if (text->Text().IsSoundOut()) {
        constexpr float fade = 0.5f;
        SoundManager::instance()->StopBGM(true, fade);
        object().GetRequired<AdventureSounds>().FadeMusic(fade);
    }
    const bool is_silent = block.messengerName.empty() && block.messegeText.empty();
    messageWindow->SetActive(!is_silent && !text->Text().IsWindowHide() && !text->Text().IsClose());
    // The icon for a refused tap belongs to the previous block, so let it fade out now.
    if (refusal_time)
        refusal_time = std::max(*refusal_time, refusal_length - std::min(*refusal_time, refusal_fade));
    // A step of 0 seconds puts the new text and icons in place at once, without using up typing
    // time.
    PlayableUpdate(0);
    AddLog(block);
}

void AdventureMessageWindow::AddLog(const AdventureScriptBlock& block) {
    const auto manager = AdventureManager::instance();
    // The log takes only the block's first voice.
    const auto voice = block.voiceInfos.empty() ? std::nullopt : std::optional(block.voiceInfos.front());
    manager->adventureLogController->AddLog(block.messengerName,
                                            AdventureMessageTextController::instance()->Text().ToRead(),
                                            voice, manager->adventureSceneController->isNoVoice);
}

void AdventureMessageWindow::PlayableUpdate(float in_delta_time) {
    const auto text = AdventureMessageTextController::instance();
    text->PlayableUpdate(in_delta_time);
    messageText->text = text->OutPutText();
    nameText->SetEnabled(text->IsDelayAfter());
    messageText->SetEnabled(text->IsDelayAfter());
    const BlockPtr block = AdventureManager::instance()->CurrentBlockData();
    // There is no current block between scripts. A block that continues by itself or offers a
    // choice doesn't wait for a tap.
    const bool waits_for_tap = block && !block->autoNextBlock.enable && block->select.empty();
    readyIcon->SetActive(waits_for_tap && !text->IsUpdateingMassage());
    ShowInvalidIcon(in_delta_time);
}

void AdventureMessageWindow::RefuseTap() {
    // Further taps don't restart the animation while it runs, so the icon doesn't flicker.
    if (!refusal_time) refusal_time = 0;
}

void AdventureMessageWindow::ShowInvalidIcon(float in_delta_time) {
    if (refusal_time) *refusal_time += in_delta_time;
    if (refusal_time && *refusal_time > refusal_length) refusal_time.reset();
    // The alpha is the same at equal distances from both ends: 0.1 s after the start and 0.1 s
    // before the end, it is 0.1 / 0.167 = 0.6. This lets `Begin` jump from 0.1 s to 1.233 s
    // without a visible change. In the middle second the value exceeds 1 and is clamped.
    const float shown =
        refusal_time ? std::min(*refusal_time, refusal_length - *refusal_time) / refusal_fade : 0;
    invalidIcon->color.a = std::clamp(shown, 0.0f, 1.0f);
}

}
