#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/scene/Behaviour.h"
#include "game/menus/home/CharacterViewMain.h"
#include "game/menus/home/CharacterViewSub.h"
#include "game/world/FacialDataList.h"

namespace solvane {

// The party on the home screen: one of them talks to the player, the others stand beside him. Whoever shows
// them clears what was there, asks for one after the other, each once the last has come, and lets them go on.
// They stand still until then.
class HomeCharacterAction final : public Behaviour {
public:
    const Own<CharacterViewMain> _main_character = Make<CharacterViewMain>();
    std::vector<Own<CharacterViewSub>> _sub_character_list;
    AssetRef<Battle::BattleFaceEmotion> _battle_face_emotion;
    // How much of a motion's end leads over to the next.
    float _blend_out_normalized_time = 0.1f;

    // The first of them is the one who talks. Nobody comes when all places are taken.
    void CreateCharacterModel(int in_style_id, const ModelGenerator::CostumeDatas& in_costume_data_list,
                              Callback<> in_on_loaded_action = {});
    void ClearData();
    void SetVisible(bool in_active);
    // Whoever talks ends his line, unless he is forced to break off; then the others stand still as well.
    void Stop(bool in_is_force_stop);
    void Continue();

    void AddClickTalkButtonAction(Callback<> in_action) {
        _main_character->AddClickTalkButtonAction(std::move(in_action));
    }
    // For those who don't tap.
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
