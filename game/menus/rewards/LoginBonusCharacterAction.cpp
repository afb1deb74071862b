/*
 * Loads the model of the player's favourite style and lets it speak through voice, face and a
 * typed text. The voice player is created with the model and doubles as the sign that the
 * character is there, so IsThere must be true before PlayMessage runs. PlayMessage and
 * CloseMessage share one speech window, and Update must run on each frame to drive the voice.
 */
#include "game/menus/rewards/LoginBonusCharacterAction.h"

#include "engine/ui/Graphic.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/ui/SimpleTextTyper.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/world/VoicePlayer.h"

namespace solvane {

Task<> LoginBonusCharacterAction::CreateCharacter() {
    _message_window->SetActive(false);
    Initialize([this](int character_id) { return _battle_face_emotion->Find(character_id).get(); }, 0);
    _text_typer->SetOnComplete({this, [this] { _message_arrow->SetEnabled(true); }});
    const int style_id = GameDataAccessor::instance()->system->user.favorite_style_id;
    // Load reports its end through a callback. The callback completes this source, which turns the
    // load into something the coroutine can await.
    TaskSource<> loaded;
    Load(MasterDataAccessor::instance()->GetStyleMaster(style_id), {}, [loaded] { loaded.SetResult(); });
    co_await loaded.task();
}

void LoginBonusCharacterAction::OnCreatedModel(const StyleMasterData& in_style_master_data) {
    CharacterViewBase::OnCreatedModel(in_style_master_data);
    if (_home_action_master_data) ShowIdleFace();
    _character_id = in_style_master_data.another_character_id();
    _voice_player = Make<VoicePlayer>(_character_id);
    for (auto line :
         {SoundManager::SystemVoiceType::LoginBonus, SoundManager::SystemVoiceType::LoginBonusAfter})
        _voice_player->Load(line);
    _voice_player->SetLipSyncComponent(*_model);
}

void LoginBonusCharacterAction::PlayMessage(bool is_before) {
    // The index follows the order in which OnCreatedModel loads the two lines.
    _voice_player->Play(is_before ? 0 : 1);
    _text_typer->ClearText();
    _message_arrow->SetEnabled(false);
    _message_window->SetActive(true);
    // The text is set in the animation's callback, but its key is built now. For character 12, it
    // is LOGINBONUS_BEFORE_12 or LOGINBONUS_AFTER_12.
    _window_anim_player->Play(
        "In",
        {this, [this, key = fmt::format("LOGINBONUS_{}_{}", is_before ? "BEFORE" : "AFTER", _character_id)] {
             _text_typer->SetText(LocalizeManager::instance()->GetLocalizedString("LoginBonusTalk", key));
         }});
}

Task<> LoginBonusCharacterAction::CloseMessage() {
    // Show calls this after every bonus it presents, also after those without a message.
    if (!_message_window->ActiveSelf()) co_return;
    _voice_player->Stop();
    co_await _window_anim_player->PlayToEnd("Out");
    _message_window->SetActive(false);
}

void LoginBonusCharacterAction::Update(float in_delta_time) {
    CharacterViewBase::Update(in_delta_time);
    if (_voice_player) _voice_player->Update(in_delta_time);
}

void LoginBonusCharacterAction::ClearData() {
    CharacterViewBase::ClearData();
    // From here on, IsThere returns false and Update leaves the voice alone.
    _voice_player = nullptr;
}

}
