/*
 * Shows one spoken line and replays its voice on request. A click either opens a notice, if the
 * voice is mute, or loads the cue sheet and starts the player. OnFrame switches the button's
 * graphics by polling the player, so nothing has to report when a voice ends. StopVoice cancels
 * both the loading and the sound, and also runs when the item is disabled.
 */
#include "game/adventure/engine/AdventureLogItem.h"

#include "engine/assets/Assets.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"

namespace solvane {

void AdventureLogItem::OnCreate() {
    cursorParent->SetActive(false);
    voiceButton->AddClickEvent({this, &AdventureLogItem::OnClickVoice});
}

void AdventureLogItem::CreatAdventureLogItem(std::string name, std::string text,
                                             std::optional<ScriptVoiceInfo> in_voice, bool is_mute) {
    NameTextGui->text = std::move(name);
    NameTextGui->object().SetActive(!NameTextGui->text.empty());
    TextGui->text = std::move(text);
    voice = std::move(in_voice);
    mute = is_mute;
    voiceButton->object().SetActive(voice.has_value());
    constexpr float grey = 127 / 255.0f;
    // Only `offText` turns grey, as a mute line never plays and so never shows `onText`.
    if (mute) offText->color = {grey, grey, grey, 1};
}

// Preparing counts as playing, so the button changes as soon as the player has been started,
// before any sound is heard.
bool AdventureLogItem::IsPlaying() const {
    const auto status = player.GetStatus();
    return status == SoundPlayer::Status::Preparing || status == SoundPlayer::Status::Playing;
}

void AdventureLogItem::OnFrame() {
    const bool is_playing = IsPlaying();
    onText->object().SetActive(is_playing);
    offText->object().SetActive(!is_playing);
}

void AdventureLogItem::OnClickVoice() {
    if (mute)
        InfomationButtonAction();
    else
        playVoiceAction().Forget();
}

void AdventureLogItem::StopVoice() {
    // Dropping the request keeps a sheet that is still loading from starting its voice after the
    // stop.
    sheetRequest.Clear();
    player.Stop(true);
}

Task<> AdventureLogItem::playVoiceAction() {
    // This must come before the request below: the log's callback stops all lines, including this
    // one, and would otherwise cancel the new request.
    beforeVoice();
    const auto sheet = co_await sheetRequest.Await(LoadAsset<CueSheet>(voice->addressableName).WhenLoaded());
    // Empty if the request was dropped in the meantime, for example by StopVoice.
    if (!sheet) co_return;
    // The cue's name takes precedence; the numeric id is used only if the sheet has no cue of that
    // name.
    if ((*sheet)->Find(voice->id_string))
        player.SetCue(*sheet, voice->id_string);
    else
        player.SetCue(*sheet, voice->id);
    player.SetVolume(voice->volume);
    player.Start();
}

void AdventureLogItem::InfomationButtonAction() const {
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose);
    CommonWindowInitData data;
    data._titleText = "お知らせ";
    data._bodyText = "ボイスがDLされていません。";
    data._button1Parameter._enable = false;
    // The story may cover everything else, so the notice must be above it.
    data._override_sorting_order = true;
    if (_soundsAfterNotice)
        data._selectButtonEvent = [](int) {
            SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
        };
    UIManager::instance()->OpenPopup(std::move(data), CommonWindow::WindowType::Small);
}

}
