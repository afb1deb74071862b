#pragma once

#include "game/battle/pawn/BattleReportData.h"
#include "game/ui/StyleIcon.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// Shows the damage that a fighter has dealt with skills, and the damage that the fighter has taken. The bars
// show the fighter's shares of the party's totals.
class TeamConflictBattleReporChara final : public Behaviour {
public:
    Ref<StyleIcon> style_icon;
    // Marks the member who has dealt the most damage with skills.
    Ref<Image> crown_icon_skill_damage;
    Ref<Label> skill_damage, damage;
    Ref<Image> skill_damage_gauge_bar, damage_gauge_bar;

    void SetData(const BattleReportData::CharaReportData& in_chara, int64_t in_total_skill_damage,
                 int64_t in_total_damage, bool is_max_skill_damage);
};

// Shows a party, the total damage that its members' skills have dealt, and the total damage that the members
// have taken.
class TeamConflictBattleReporParty final : public Behaviour {
public:
    Ref<Label> party_name, player_name, skill_damage, damage;
    std::vector<Ref<TeamConflictBattleReporChara>> chara_list;
    // The images for victory and defeat.
    std::vector<Ref<SceneObject>> result_image;

    void SetData(BattleReportData& in_data);
    // 1 for the winner and 2 for the loser; 0 shows neither.
    void SetResult(int in_result);
    // Limits the damage to values from 0 to 99999, because the labels only have room for five digits.
    static int64_t ClampDamage(int64_t in_damage);
};

struct TeamConflictBattleReportWindowInitData : WindowInitDataBase {
    // 1 for a victory, 2 for a defeat, 3 for a draw.
    int result = 0;
    std::shared_ptr<BattleReportData> left_data, right_data;
};

// The window with the battle report. It opens over the battle's result.
class TeamConflictBattleReportUI final
    : public WindowBase<TeamConflictBattleReportWindowInitData, PopupTransition> {
public:
    static constexpr const char* address = "Assets/Prefabs/TeamConflict/Result/ReportPopup";

    Ref<SceneObject> result_draw_image;
    // The player's party, and the opponent's.
    Ref<TeamConflictBattleReporParty> left_party, right_party;
    Ref<CustomButton> close_button, back_ground_button;

    void Initialize(const TeamConflictBattleReportWindowInitData& in_data) override;

protected:
    void OnCreate() override;
    void OnController() override;
};

}
