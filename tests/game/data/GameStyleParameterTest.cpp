/*
 * Tests how skills, abilities and equipment derive their values from table rows, an id and a
 * level. Skills and abilities pick their effect rows from tables of the same shape, which is why
 * SetEffects fills either one. Skills choose by level and need UpdateSkill after a change, while
 * abilities take all their rows and offer filters. Equipment is calculated in its constructor. One
 * test shows what a copied style shares with its original.
 */
#include "game/data/GameStyleParameter.h"
#include "game/data/master/SkillRows.h"
#include "game/data/SkillEffectKinds.h"
#include "tests/support/GameState.h"
#include "tests/support/MasterRows.h"

using namespace solvane;
using namespace solvane::skill;
using Ids = std::vector<int>;

// Keeps the order of the effects, so a comparison of the ids also checks the order.
static Ids IdsOf(const MasterRows<SkillEffectMasterData>& effects) {
    Ids ids;
    for (auto effect : effects)
        ids.push_back(effect->id);
    return ids;
}

// Effects 1 to 3 belong to skill 7 and unlock at the levels 1, 2 and 3. Effect 4 matches effect 1
// in all but its id and its skill, so it shows up in the results if a lookup ignores the skill.
static void SetEffects(const char* table) {
    SetMasterRows(table, "id,skillId,statusEffectId,target,timing,condition,occurType,unLockChargeLv\n"
                         "1,7,2,1,1,1,2,1\n2,7,4,2,1,14,3,2\n3,7,5,1,2,14,2,3\n4,8,2,1,1,1,2,1\n");
}

TEST_CASE("after UpdateSkill a skill has the effects that its level unlocks") {
    GameState state;
    SetMasterRows("SkillMaster", "skillId,castTime,coolTime\n7,2.5,10\n");
    SetEffects("SkillEffectGroupMaster");
    GameSkillParameter skill(7, 2);
    CHECK(IdsOf(skill.skill_effect_master_data) == Ids{1, 2});
    CHECK(skill.GetCastTime() == 2.5f);
    CHECK(skill.GetCoolTime() == 10);
    // SetLevel alone changes just the level. The effect list keeps the two entries of level 2
    // until UpdateSkill builds it again.
    skill.SetLevel(4);
    CHECK(skill.skill_effect_master_data.size() == 2);
    skill.UpdateSkill();
    CHECK(skill.skill_effect_master_data.size() == 3);

    // No skill has the id 99. UpdateSkill then has to clear the effects and the master row, or the
    // skill would go on acting with the data of skill 7.
    skill.SetSkillParameter(99);
    skill.UpdateSkill();
    CHECK(skill.skill_effect_master_data.empty());
    CHECK_FALSE(skill.skill_master_data);
}

TEST_CASE("an ability's effects can be filtered by target, timing, condition and duration") {
    GameState state;
    SetEffects("AbilityEffectGroupMaster");
    const GameAbilityParmeter ability(NetworkPlayerObject::NetworkSkillParameter{.skill_id = 7, .level = 1});
    // An ability of level 1 has all three effects, including those that a skill would unlock at
    // levels 2 and 3.
    CHECK(IdsOf(ability.skill_effect_master_data) == Ids{1, 2, 3});
    CHECK(IdsOf(ability.GetSkillEffectList(SkillTarget::Enemy)) == Ids{1, 3});
    CHECK(IdsOf(ability.GetSkillEffectList(SkillEffectTiming::Use)) == Ids{1, 2});
    CHECK(IdsOf(ability.GetSkillEffectList(SkillEffectCondition::SkillEnter)) == Ids{2, 3});
    CHECK(IdsOf(ability.GetSkillEffectList(SkillEffectOccurType::Time)) == Ids{1, 3});
    // With two filters, an effect has to pass both: effects 1 and 3 last for a time, but only 3 is
    // triggered by a hit.
    CHECK(IdsOf(ability.GetSkillEffectList(SkillEffectOccurType::Time, SkillEffectTiming::Hit)) == Ids{3});
    CHECK(IdsOf(ability.GetSkillEffectList(SkillTarget::Enemy, SkillEffectTiming::Use)) == Ids{1});
    CHECK(ability.IsSkillEffectType(StatusEffectType::DefenseFall));
    CHECK_FALSE(ability.IsSkillEffectType(StatusEffectType::Swoon));
    // One matching target is enough. No effect here targets AllBoss, so Owner makes this true.
    CHECK(ability.IsSkillTargetEffect({SkillTarget::AllBoss, SkillTarget::Owner}));
    CHECK_FALSE(ability.IsSkillTargetEffect(SkillTarget::AllBoss));

    auto byTiming = ability.CreateStatusEffectTriggerDic(SkillTarget::Enemy);
    // The result has an entry for each of six timings, even where no effect matches, as the
    // AllBoss case below shows. Callers can look up a timing without checking for it first.
    CHECK(byTiming.size() == 6);
    CHECK(IdsOf(byTiming[SkillEffectTiming::Hit]) == Ids{3});
    CHECK(ability.CreateStatusEffectTriggerDic(SkillTarget::AllBoss).size() == 6);
}

TEST_CASE("a copied GameStyleParameter shares skills with the original, but has separate equipment") {
    GameState state;
    GameStyleParameter style{.style_id = 3, .equipments = {GameEquipParameter()}};
    style.skills->emplace_back(7);
    style.ability_skills->emplace_back(7);
    GameStyleParameter copy = style;
    copy.equipments[0].level = 9;
    CHECK(style.equipments[0].level == 0);
    // The copy points to the same skill lists, so clearing them through the copy empties them for
    // the original too. The equipment is copied by value and stays separate.
    copy.ClearAllSkill();
    CHECK(style.skills->empty());
    CHECK(style.ability_skills->empty());
}

TEST_CASE("a higher level raises the values of a piece of equipment or an extra ability") {
    GameState state;
    SetMasterRows("EquipMaster",
                  "equipId,minHpValue,maxHpValue,minCriticalRatioValue,maxCriticalRatioValue,extraAbilityId1,"
                  "extraAbilityId2,extraAbilityId3,rarity,equipType,extraAbilityConStyleType\n"
                  "5,100,600,10,30,1,404,2,3,1,2\n");
    // The cap comes from the row with the highest release number. All cases expect 51, even with
    // no releases, and not the 20 of release 0.
    SetMasterRows("EquipLevelCapMaster", "equipType,rarity,releaseNum,levelCap\n1,3,4,51\n1,3,0,20\n");
    SetMasterRows("ExtraAbilityMaster",
                  "extraAbilityId,effectType,minValue,maxValue\n1,2,100,600\n2,4,5,10\n");
    SetMasterRows("StatusEffectMaster", "statusEffectId,fixedEffect\n2,0\n4,1\n");
    const struct {
        uint8_t level, extra;
        int hp, skill, first, second;
    } cases[] = {{1, 0, 100, 10, 100, 5}, {26, 2, 350, 20, 300, 7}, {51, 5, 600, 30, 600, 10}};
    // Level 1 gives the minimum and level 51 the maximum. Level 26 is 25 of 50 steps up, so 100 to
    // 600 gives 350 and 10 to 30 gives 20. Extra abilities go by releases out of 5 instead: 2
    // releases turn 100 to 600 into 300, and 5 to 10 into 7. The critical ratio of the table ends
    // up in the skill field of BattleStatus.
    for (const auto& [level, extra, hp, skill, first, second] : cases) {
        const GameEquipParameter piece(
            NetworkPlayerObject::NetworkEquipParameter{
                .equip_id = 5, .level = level, .extra_ability_release_num = extra},
            77);
        CHECK(piece.max_level == 51);
        CHECK(piece.status == BattleStatus{.hp = hp, .skill = skill});
        REQUIRE(piece.extra_ability_parameters.size() == 2);
        CHECK(piece.extra_ability_parameters[0].param == first);
        CHECK(piece.extra_ability_parameters[0].ins_id == 77);
        CHECK(piece.extra_ability_parameters[1].param == second);
        // The flag comes from the status effect that the ability's effectType names, here row 4.
        CHECK(piece.extra_ability_parameters[1].fixed_effect);
        CHECK(piece.IsExtraAbilityConStyle(2));
        CHECK_FALSE(piece.IsExtraAbilityConStyle(1));
    }
    // Equipment without a row keeps a status of zeros whatever its level. Its style type must not
    // match 0 either, or such a piece would seem to suit a style of type 0.
    const GameEquipParameter unknown(NetworkPlayerObject::NetworkEquipParameter{.equip_id = 6, .level = 9});
    CHECK(unknown.status == BattleStatus());
    CHECK_FALSE(unknown.IsExtraAbilityConStyle(0));
}
