/*
 * Fills the battle report window from the data of two parties. Initialize turns the single result
 * into one image for each side, then each party writes its totals and hands them to its members,
 * who show their own figures as shares of them. The window stays hidden after Initialize until it
 * is opened separately.
 */
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"

#include "engine/core/Ranges.h"
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/input/ControllerData.h"

namespace solvane {

static std::string Shown(int64_t damage) {
    return LocalizeManager::instance()->ToStringInteger(TeamConflictBattleReporParty::ClampDamage(damage));
}

// A party without damage has a total of 0, so its bars stay empty instead of dividing by zero.
static float Part(int64_t value, int64_t total) { return total > 0 ? float(value) / float(total) : 0; }

void TeamConflictBattleReporChara::SetData(const BattleReportData::CharaReportData& in_chara,
                                           int64_t in_total_skill_damage, int64_t in_total_damage,
                                           bool is_max_skill_damage) {
    style_icon->SetData(&*in_chara.style, in_chara.style_master);
    crown_icon_skill_damage->object().SetActive(is_max_skill_damage);
    skill_damage->text = Shown(in_chara.skill_damage);
    damage->text = Shown(in_chara.damage);
    // The bars use the unlimited values: 150000 of 200000 fills 0.75, although both labels are
    // limited to 99999.
    skill_damage_gauge_bar->fillAmount = Part(in_chara.skill_damage, in_total_skill_damage);
    damage_gauge_bar->fillAmount = Part(in_chara.damage, in_total_damage);
}

int64_t TeamConflictBattleReporParty::ClampDamage(int64_t in_damage) {
    return std::clamp<int64_t>(in_damage, 0, 99999);
}

void TeamConflictBattleReporParty::SetData(BattleReportData& in_data) {
    party_name->text = in_data.party_name;
    player_name->text = in_data.player_name;
    const int64_t dealt = in_data.GetTotalSkillDamage(), taken = in_data.GetTotalDamage();
    skill_damage->text = Shown(dealt);
    damage->text = Shown(taken);
    // An empty list has no front() to read. This step comes before the loop, which looks up each
    // member's style_id in max_skill_damage_chara_list to decide on the crown.
    if (const auto best = in_data.GetMaxSkillDamageChara(); !best.empty())
        in_data.SetBattleMaxSkillDamageChara(best.front().skill_damage);
    const auto& rows = in_data.chara_report_data_list();
    // Slots without a row are hidden: with five slots and three rows, the last two disappear. Rows
    // beyond the last slot are not shown.
    for (size_t i = 0; i < chara_list.size(); ++i) {
        chara_list[i]->object().SetActive(i < rows.size());
        if (i < rows.size())
            chara_list[i]->SetData(rows[i], dealt, taken,
                                   Contains(in_data.max_skill_damage_chara_list, rows[i].style_id));
    }
}

void TeamConflictBattleReporParty::SetResult(int in_result) {
    // Results count from 1 and images from 0, so 1 shows the first image; 0 becomes -1 and matches
    // none.
    for (size_t i = 0; i < result_image.size(); ++i)
        result_image[i]->SetActive(int(i) == in_result - 1);
}

void TeamConflictBattleReportUI::OnCreate() {
    for (const auto& button : {close_button, back_ground_button})
        button->AddClickEvent({this, &TeamConflictBattleReportUI::ClickToClose});
}

void TeamConflictBattleReportUI::Initialize(const TeamConflictBattleReportWindowInitData& in_data) {
    const bool is_draw = in_data.result == 3;
    result_draw_image->SetActive(is_draw);
    left_party->SetResult(is_draw ? 0 : in_data.result);
    // Subtracting from 3 swaps victory and defeat: 1 on the left gives 2 on the right, and 2 gives
    // 1. A draw sends 0 to both sides and uses its own image.
    right_party->SetResult(is_draw ? 0 : 3 - in_data.result);
    left_party->SetData(*in_data.left_data);
    right_party->SetData(*in_data.right_data);
    // The result window's Report opens this window only while it is inactive, so it has to start
    // that way.
    object().SetActive(false);
}

void TeamConflictBattleReportUI::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "TeamConflictReport");
    _controllerData->SetUICommonButton(ControllerData::UICommonType::Cancel, close_button);
    _controllerData->SetFinished();
}

}
