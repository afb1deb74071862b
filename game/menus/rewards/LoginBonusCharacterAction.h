#pragma once

#include "engine/assets/AssetRef.h"
#include "game/menus/home/CharacterViewBase.h"
#include "game/world/FacialDataList.h"

namespace solvane {

class SimpleTextTyper;
class UISimpleAnimationPlayer;
class VoicePlayer;

// The player's favourite character, who stands beside the daily login bonus and speaks before and after the
// reward appears.
class LoginBonusCharacterAction final : public CharacterViewBase {
public:
    Ref<SceneObject> _message_window;
    Ref<UISimpleAnimationPlayer> _window_anim_player;
    Ref<SimpleTextTyper> _text_typer;
    // Shown once the whole text has appeared.
    Ref<Graphic> _message_arrow;
    AssetRef<Battle::BattleFaceEmotion> _battle_face_emotion;

    // Returns when the character's model has loaded.
    Task<> CreateCharacter();
    bool IsThere() const { return bool(_voice_player); }
    void PlayMessage(bool is_before);
    Task<> CloseMessage();
    void Update(float in_delta_time) override;
    void ClearData() override;

private:
    void OnCreatedModel(const StyleMasterData& in_style_master_data) override;

    int _character_id = 0;
    Own<VoicePlayer> _voice_player;
};

}
