/*
 * Turns taps, buttons and gamepad input into actions on the story. The interface is in one of
 * three states: normal, menu open (`closeMenu`) or full screen (`fullScreen`). MenuCloseAction and
 * fullScreenAction set the flag first, then show or hide objects, and then call SetController,
 * which chooses the input bindings from the flags. Full screen, the log and the volume window
 * pause the story through the manager's `IsIgnoreUpdate`, which also makes IsMenuIgnored refuse
 * further actions meanwhile.
 */
#include "game/adventure/player/AdventureMenu.h"

#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSelectController.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureAutoNext.h"
#include "game/adventure/player/AdventureCharacters.h"
#include "game/adventure/player/AdventureFades.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/SoundOptionPopup.h"

namespace solvane {

using Sounds = SoundManager::CommonSEType;
static void PlayChoose(Sounds sound = Sounds::Choose) { SoundManager::instance()->CommonPlayCRI(sound); }

void AdventureMenu::OnCreate() {
    Adv_TapArea->AddClickEvent({this, &AdventureMenu::TapAreaAction});
    AutoButton->AddClickEvent({this, &AdventureMenu::AutoButtonAction});
    SpeedButton->AddClickEvent({this, &AdventureMenu::SpeedButtonAction});
    LogButton->AddClickEvent({this, &AdventureMenu::LogButtonAction});
    SkipButton->AddClickEvent({this, &AdventureMenu::SkipButtonAction});
    VolumeOption->AddClickEvent({this, &AdventureMenu::VolumeOptionButtonAction});
    FullScreenButton->AddClickEvent({this, &AdventureMenu::FullScreenButtonAction});
    CloseButton->AddClickEvent({this, &AdventureMenu::MenuCloseAction});
    ShowMenu(false);
}

void AdventureMenu::Begin(const AdventureScriptBlock&) {
    // An existing controller means that an earlier block already did this setup. End removes the
    // controller, so Begin does the setup again for the next story.
    if (controller) return;
    SetController();
    if (!object().GetRequired<AdventureCharacters>().talkerObject) tapDebounce.emplace();
}

void AdventureMenu::OnFrame() {
    if (tapDebounce && tapDebounce->IsOver()) tapDebounce.reset();
}

void AdventureMenu::End() {
    RemoveController();
    ShowMenu(false);
    uiCanvas->SetActive(false);
}

// Taps and automatic modes

void AdventureMenu::TapAreaAction() {
    // This must come before the checks below. Full screen sets `IsIgnoreUpdate`, so IsMenuIgnored
    // would refuse the very tap that brings the interface back.
    if (fullScreen) return fullScreenAction(false);
    const auto manager = AdventureManager::instance();
    const BlockPtr block = manager->CurrentBlockData();
    // While `tapDebounce` is set, the tap may still be meant as an attack in the battle before the story.
    if (!block || AdventureFades::IsFading() || IsMenuIgnored() || IsSelecting() || tapDebounce) return;
    const auto window = object().GetInParents<AdventureMessageWindow>();
    if (block->autoNextBlock.enable) return window->RefuseTap();
    // Only the sound depends on the window and on auto mode. The story is asked to continue in
    // either case.
    if (window->messageWindow->IsActive() && !object().GetInParents<AdventureAutoNext>()->autoNextText)
        SoundManager::instance()->PlayCRI("se_scn_dialogue", "Sound/scn", false);
    manager->adventureSceneController->NextScript();
}

void AdventureMenu::AutoButtonAction() {
    if (IsMenuIgnored()) return;
    PlayChoose();
    bool& is_auto = object().GetInParents<AdventureAutoNext>()->autoNextText;
    is_auto = !is_auto;
    ShowButtons();
}

void AdventureMenu::SpeedButtonAction() {
    if (IsMenuIgnored()) return;
    PlayChoose();
    bool& is_quick = AdventureSkipController::instance()->speedSkip;
    is_quick = !is_quick;
    ShowButtons();
}

// The menu

bool AdventureMenu::IsMenuIgnored() const {
    // `IsIgnoreUpdate` is set by full screen and by StoryPause, and `IsSkipPopup` by AskToSkip.
    // Testing both keeps a second window from opening over the first.
    const auto manager = AdventureManager::instance();
    return manager->IsIgnoreUpdate || manager->IsIgnoreTap() || !manager->CurrentBlockData() ||
           AdventureSkipController::instance()->IsSkipPopup;
}

bool AdventureMenu::IsSelecting() const {
    return object().GetInParents<AdventureSelectController>()->IsSelecting();
}

void AdventureMenu::ShowMenu(bool in_open) {
    closeMenu = in_open;
    ShowButtons();
}

void AdventureMenu::ShowButtons() {
    const auto skip = AdventureSkipController::instance();
    // Without a skip controller, fast-forward counts as off.
    const bool is_quick = skip && skip->IsSpeedSkip();
    for (const auto& button : {LogButton, VolumeOption, FullScreenButton})
        button->object().SetActive(closeMenu);
    // While fast-forward is on, this button stays even when the menu is closed, so that the player
    // can turn it off again.
    SpeedButton->object().SetActive(closeMenu || is_quick);
    speed_mark->SetActive(is_quick);
    auto_mark->SetActive(object().GetInParents<AdventureAutoNext>()->autoNextText);
}

void AdventureMenu::MenuCloseAction() {
    PlayChoose(Sounds::Choose2);
    ShowMenu(!closeMenu);
    // Arrange the menu first, as the gamepad's cursor needs the final positions of the buttons.
    uiCanvas->GetRequired<Rect>().Arrange();
    uiCanvas->GetOrAdd<PageCursor>().MoveTo(LogButton);
    // Must follow ShowMenu, because the key guide and the bindings depend on the new value of
    // `closeMenu`.
    SetController();
}

void AdventureMenu::fullScreenAction(bool in_full) {
    // Only entering full screen is checked. On leaving, the story is still paused by full screen
    // itself, so the check would always refuse.
    if (in_full && IsMenuIgnored()) return;
    PlayChoose(Sounds::Choose2);
    fullScreen = AdventureManager::instance()->IsIgnoreUpdate = in_full;
    uiCanvas->SetActive(!in_full);
    SetController();
}

void AdventureMenu::SkipButtonAction() {
    if (!IsMenuIgnored() && !IsSelecting()) AskToSkip().Forget();
}

Task<> AdventureMenu::AskToSkip() {
    const auto skip = AdventureSkipController::instance();
    // Set before waiting for the answer, so that the other buttons are refused while the question
    // is open.
    skip->IsSkipPopup = true;
    const bool is_wanted = co_await AdventureSkipController::AskToSkip();
    if (IsDestroyed()) co_return;
    skip->IsSkipPopup = false;
    if (is_wanted) AdventureManager::instance()->adventureSceneController->Skip();
}

// Pauses the story for as long as this object exists.
struct StoryPause {
    // Holds its own reference, because the manager may be gone when a waiting task ends. The
    // destructor clears the flag without restoring an earlier value, so pauses must not overlap.
    // Callers ensure this by asking IsMenuIgnored first.
    const Ref<AdventureManager> manager = AdventureManager::instance();
    StoryPause() { manager->IsIgnoreUpdate = true; }
    ~StoryPause() {
        if (manager) manager->IsIgnoreUpdate = false;
    }
};

void AdventureMenu::VolumeOptionButtonAction() {
    if (!IsMenuIgnored()) SetVolume().Forget();
}

Task<> AdventureMenu::SetVolume() {
    // As a local of the coroutine, this lasts through both waits below: the story is paused while
    // the popup is being created and until the player closes it.
    const StoryPause pause;
    PlayChoose();
    CommonWindowInitData data;
    data._titleText = "サウンド設定";
    const auto popup = co_await CreatePopup<SoundOptionPopup>("Adventure/SoundPopup", uiCanvas, data);
    co_await popup->Ask();
}

void AdventureMenu::LogButtonAction() {
    if (!IsMenuIgnored()) ReadLog().Forget();
}

Task<> AdventureMenu::ReadLog() {
    const StoryPause pause;
    PlayChoose();
    co_await pause.manager->adventureLogController->Ask();
}

// Gamepad and keyboard

void AdventureMenu::SetController() {
    using Input = ControllerData::UICommonType;
    // Bindings are never changed in place. The old set is removed and a new one is built for the
    // current state.
    RemoveController();
    controller = ControllerData::New(fullScreen  ? KeyGuideType::None
                                     : closeMenu ? KeyGuideType::ADVMenu
                                                 : KeyGuideType::ADV,
                                     "Adv");
    // With the interface hidden, both buttons act as a tap on the whole screen, which
    // TapAreaAction turns into leaving full screen.
    if (fullScreen) {
        controller->SetUICommonButton(Input::Cancel, Adv_TapArea);
        controller->SetUICommonButton(Input::Decide, Adv_TapArea);
    } else if (closeMenu) {
        // In the open menu, the cursor takes the inputs, so Decide no longer continues the story
        // through `Adv_TapArea`.
        uiCanvas->GetOrAdd<PageCursor>().BindInputs(*controller);
    } else {
        controller->SetUICommonButton(Input::Decide, Adv_TapArea);
        controller->SetUICommonButton(Input::Filter, AutoButton);
        controller->SetUICommonButton(Input::Sort, SkipButton);
    }
    if (!fullScreen) controller->SetUICommonButton(Input::North, CloseButton);
    controller->SetFinished();
    // Choices get their inputs only in the normal state. As this runs on each return to that
    // state, they get them back after the menu or full screen closes.
    if (!fullScreen && !closeMenu) object().GetInParents<AdventureSelectController>()->SetController();
}

void AdventureMenu::RemoveController() {
    const auto input = SolvaneActionsAssessor::instance();
    // `controller` is cleared even if the input system is already gone. A second call finds null
    // and does nothing, so End and OnRemove may both call this.
    if (auto old = std::exchange(controller, nullptr); old && input) input->RemoveControllerData(old);
}

}
