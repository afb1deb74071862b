/*
 * Checks a report that gathers, by style id, the damage dealt with skills and the damage taken.
 * The tests fill its two maps directly, and chara_report_data_list() turns them into one list on
 * its first call. Hits and style data therefore have to arrive before that call to show up in the
 * list.
 */
#include "game/battle/pawn/BattleReportData.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "tests/support/GameState.h"
#include "tests/support/MasterRows.h"

using namespace solvane;
using Ids = std::vector<int>;

static Ids IdsOf(const BattleReportData::Characters& characters) {
    Ids ids;
    for (const auto& character : characters)
        ids.push_back(character.style_id);
    return ids;
}

static void AddHits(BattleReportData& report, int style_id, SkillType type, std::initializer_list<int> hits) {
    auto& skill = (*report.skill_damage)[style_id].emplace_back(int(type));
    for (int hit : hits)
        skill.AddDamage(hit);
}

TEST_CASE("a battle report adds up the damage that each character has dealt and taken") {
    BattleReportData report;
    (*report.damage)[30] += 250000;
    AddHits(report, 20, SkillType::Normal, {0, -5, 100});
    AddHits(report, 10, SkillType::Special, {200000});
    AddHits(report, 20, SkillType::SA, {99897});
    (*report.damage)[10] += 7;
    (*report.damage)[10] += 8;
    const auto& characters = report.chara_report_data_list();
    // Styles with skill damage come first, in the order in which they were added. Style 30 only
    // took damage, so it comes last although it was entered first.
    CHECK(IdsOf(characters) == Ids{20, 10, 30});
    // Hits below 1 count as 1: 1 + 1 + 100 + 99897 = 99999. The single hit of 200000 by style 10
    // counts as 99999 too, so the two tie and both are named below.
    CHECK(characters[0].skill_damage == 99999);
    CHECK(characters[1].skill_damage == 99999);
    CHECK(characters[1].damage == 15);
    CHECK(report.GetTotalSkillDamage() == 199998);
    CHECK(report.GetTotalDamage() == 250015);
    CHECK(IdsOf(report.GetMaxSkillDamageChara()) == Ids{20, 10});
    CHECK(IdsOf(report.GetMaxDamageChara()) == Ids{30});

    report.SetBattleMaxSkillDamageChara(99999);
    CHECK(report.max_skill_damage_chara_list == Ids{20, 10});
    // A character is listed only if its total matches the given maximum, so a value that is off by
    // 1 clears the list.
    report.SetBattleMaxSkillDamageChara(99998);
    CHECK(report.max_skill_damage_chara_list.empty());
    // The list of characters is made only once, so a hit by another character doesn't change it any more.
    AddHits(report, 40, SkillType::Normal, {1});
    CHECK(report.chara_report_data_list().size() == 3);
}

TEST_CASE("if no character has dealt damage, the battle report names no top attacker") {
    BattleReportData report;
    CHECK(report.GetMaxDamageChara().empty());
    BattleReportData idle;
    (*idle.damage)[1];
    (*idle.damage)[2];
    idle.SetBattleMaxSkillDamageChara(0);
    idle.SetBattleMaxDamageChara(0);
    // Both characters have dealt 0 and taken 0, but only the list of dealt damage leaves them out.
    CHECK(idle.max_skill_damage_chara_list.empty());
    CHECK(idle.max_damage_chara_list == Ids{1, 2});
}

TEST_CASE("a battle report also counts hits that happen after the report was created") {
    GameState state;
    SetMasterRows("StyleMaster", "styleId,characterId,styleType\n10,1,2\n20,1,3\n");
    BattleReportData running;
    // `look` shares the maps of `running` instead of copying them, so the hits added below reach
    // it.
    BattleReportData look({}, running.skill_damage, running.damage);
    AddHits(running, 10, SkillType::Normal, {5});
    AddHits(running, 20, SkillType::Normal, {5});
    look.SetStyleParameter({ClientAPI::UserInfo::StyleData{.styleId = 20, .acquisitionDate = 99}});
    const auto& characters = look.chara_report_data_list();
    REQUIRE(characters.size() == 2);
    CHECK_FALSE(characters[0].style);
    // StyleMaster has a row for style 10, but style_master stays empty without style data, which
    // only style 20 was given.
    CHECK_FALSE(characters[0].style_master);
    CHECK(characters[1].style->acquisition_date == 99);
    CHECK(characters[1].style_master->style_type == 3);
}
