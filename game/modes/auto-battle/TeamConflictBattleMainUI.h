#pragma once

#include "game/battle/pawn/BattleParameter.h"
#include "game/field/main/PlayerUI.h"
#include "game/input/ControllerData.h"

namespace solvane {

class TeamConflictPartyCharaButton;
class TimerUI;
enum class ObjectGroup;

// The HUD of an auto battle: both parties, the remaining time, and buttons for speed and pause.
class TeamConflictBattleMainUI final : public PlayerUI {
public:
    Ref<TimerUI> timer;
    // One button for each member, in the order of the party.
    std::vector<Ref<TeamConflictPartyCharaButton>> player_party_chara_button_list,
        enemy_party_chara_button_list;
    // The HP of each whole party.
    Ref<HPBar> player_party_hp_bar, enemy_party_hp_bar;
    Ref<Label> user_name, enemy_user_name, speed_text;
    // The speeds that the player can choose: how many steps the battle advances in each frame. The first is
    // the normal speed.
    std::vector<int> battle_speed_list = {1, 2, 3};
    ControllerData::UICommonType speed_input = ControllerData::UICommonType::Sort;

    int battle_speed() const { return battle_speed_list.at(current_battle_speed_index); }
    void ChangeBattleSpeed();
    void SetUserName(const std::string& in_user_name, const std::string& in_enemy_user_name);
    // The remaining HP of each party, from 0 to 1.
    void SetPartyHpRatio(float in_player_ratio, float in_enemy_ratio);
    // Returns null for groups other than Player and Enemy.
    Ref<TeamConflictPartyCharaButton> GetPartyCharaButton(ObjectGroup in_group, int in_index) const;
    // Sets the fighter that the battle treats as the player's character.
    void SetPlayerController(Ref<BattleController> in_controller) {
        battle_controller = std::move(in_controller);
    }

    SceneObject* GetPlayerTransform() const override;
    BattleParameter* battle_parameter() const override;
    bool IsBattleStart() override { return visibility->IsWaiting(); }
    void BattleStart() override { SetControllerData(); }
    void BattleEnd() override;
    void ShowBattleButtons(const BattleUIData&) override {}
    void ShowFieldButtons(const BattleUIData&) override {}
    void PushActionButton(ButtonActionMapping in_button_action_id) override;

protected:
    void OnCreate() override;
    void OnStart() override { ShowSpeed(); }
    void OnFrame() override;
    void OnRemove() override { RemoveControllerData(); }

private:
    void SetControllerData();
    void RemoveControllerData();
    void Pause();
    void ShowSpeed();

    Ref<BattleController> battle_controller;
    size_t current_battle_speed_index = 0;
    std::shared_ptr<ControllerData> _controller;
};

}
