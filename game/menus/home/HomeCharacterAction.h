#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/scene/Behaviour.h"
#include "game/menus/home/CharacterViewMain.h"
#include "game/menus/home/CharacterViewSub.h"
#include "game/world/FacialDataList.h"

namespace solvane {

// The party on the home screen: one character talks to the player, the others stand beside it. To show a
// party, call ClearData, then CreateCharacterModel for each character, always after the previous one has
// loaded, and finally Continue. Until then the characters stand still.
class HomeCharacterAction final : public Behaviour {
public:
    const Own<CharacterViewMain> _main_character = Make<CharacterViewMain>();
    std::vector<Own<CharacterViewSub>> _sub_character_list;
    AssetRef<Battle::BattleFaceEmotion> _battle_face_emotion;
    // The last part of a motion, as a fraction of its length, during which it blends into the next motion.
    float _blend_out_normalized_time = 0.1f;

    // Adds a character. The first character talks to the player. Does nothing if all places are taken.
    void CreateCharacterModel(int in_style_id, const ModelGenerator::CostumeDatas& in_costume_data_list,
                              Callback<> in_on_loaded_action = {});
    void ClearData();
    void SetVisible(bool in_active);
    // With `in_is_force_stop`, makes all characters stand still at once. Otherwise only the talking character
    // stops, after it has finished its text.
    void Stop(bool in_is_force_stop);
    void Continue();

    void AddClickTalkButtonAction(Callback<> in_action) {
        _main_character->AddClickTalkButtonAction(std::move(in_action));
    }
    // Has the same effect as a tap on the talking character. Called for gamepad and keyboard.
    void OnClick() { _main_character->OnClick(); }

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnRemove() override;

private:
    std::vector<CharacterViewBase*> Views() const;
    CharacterViewBase* FreeView() const;
};

}
