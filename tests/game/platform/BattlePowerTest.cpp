/*
 * Tests how battle power is built up, from the growth of single values with the level to the
 * totals for styles, parties and opponents. OwnHaru sets up small master tables and a matching
 * player, so that the expected totals can be worked out by hand. Several functions in
 * SystemUtility then have to reach the same total from different forms of the same character, such
 * as the player's own state or a network record. Where a record alone must be enough, the test
 * first empties the player's state and keeps the master rows.
 */
#include "game/platform/BattlePower.h"
#include "game/data/GameEquipParameter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/EnemyRows.h"
#include "game/net/api/StruggleRecords.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// Adds Haru (character 1, level 11) with style 1001 to the player's characters. Without bonuses, Haru has 300
// HP, 25 attack and 23 defence (22.5 before rounding). All other stats add 162 to the battle power.
void OwnHaru(SystemParameters& system) {
    // The ranges span 990 for HP and 99 for the other stats, over the 99 steps from level 1 to
    // level 100. So the 10 steps to level 11 give 200 HP, 20 attack and 15 defence, before the
    // style's percentages.
    SetMasterRows("CharacterMaster", "characterId,minHp,maxHp,minAtk,maxAtk,minDef,maxDef,minCriticalChance,"
                                     "maxCriticalChance,minCriticalDamage,maxCriticalDamage,minGuardingPower,"
                                     "maxGuardingPower,minCriticalRatio,maxCriticalRatio\n"
                                     "1,100,1090,10,109,5,104,0,99,50,149,0,99,20,119\n");
    SetMasterRows("AnotherCharacterMaster", "anotherCharacterId,characterId\n101,1\n");
    // The string starts with a comma because an id is put in front of it for each row. Styles 1001
    // and 1002 thus differ only in their id.
    std::string style = ",101,1,1,1001,0,100,0,50,0,100,0,0,0,100,0,20,0,8,0,6,0,4,0,10,2,4,1,3\n";
    SetMasterRows("StyleMaster",
                  "styleId,characterId,styleType,rarity,skillSetId,minRevHp,maxRevHp,minRevAtk,maxRevAtk,"
                  "minRevDef,maxRevDef,minRevCritical,maxRevCritical,minRevCriticalDamage,"
                  "maxRevCriticalDamage,minRevSkill,maxRevSkill,minRstCritical,maxRstCritical,"
                  "minGuardingPower,maxGuardingPower,minRstSkill,maxRstSkill,minPiercingDef,maxPiercingDef,"
                  "minRstInjured,maxRstInjured,minRstFear,maxRstFear\n1001" +
                      style + "1002" + style);
    // A style's growth is measured against its highest cap, 11, and not against the first cap of
    // 6. Level 6 is therefore (6 - 1) / (11 - 1), half of each range: 50 % HP, 25 % attack and 50
    // % defence.
    SetMasterRows("StyleAwakeningMaster", "rarity,awakeningReleaseNum,levelCap\n1,0,6\n1,4,11\n");
    // With three releases, rows 1 and 3 add 50 HP and 4 attack. The 1000 of the fourth release and
    // the row of character 2 must stay out, and the 900 of type 4 shows up in none of the stats.
    SetMasterRows("PotentialReleaseMaster", "characterId,potentialReleaseNum,potentialReleaseType,value\n"
                                            "1,1,1,50\n1,2,4,900\n1,3,2,4\n1,4,3,1000\n2,1,1,1000\n");
    SetMasterRows("PlayerRankMaster", "rank,needExperience,hpBonus,atkBonus,defBonus\n7,0,20,6,1\n");
    SetMasterRows("EquipMaster", "equipId,rarity,equipType,minHpValue,maxHpValue,minDefValue,maxDefValue\n"
                                 "102001,1,1,10,50,0,8\n");
    // As with styles, the highest cap counts. Level 3 of 5 is halfway, which gives 30 HP and 4
    // defence.
    SetMasterRows("EquipLevelCapMaster", "equipType,rarity,releaseNum,levelCap\n1,1,0,3\n1,1,4,5\n");
    SetMasterRows("SkillMaster", "skillId,skillType\n12,1\n13,2\n14,4\n15,5\n");
    SetMasterRows("SkillSetMaster", "skillSetId,skillId,skillType\n1001,12,1\n1001,18,2\n");

    system.character = {
        {.character_id = 1, .level = 11, .migrate_num = 3, .abilities = {{18, 2}, {19, 4}, {20, 1}}}};
    StyleParameter haru(1001, 0), bare(1002, 0);
    haru.level = bare.level = 6;
    // Skill 15 doesn't count, as it is a guard skill, and neither does skill 99, which has no row in the
    // master data.
    haru.active_skill = {{12, 1}, {13, 1}, {14, 1}, {15, 5}, {99, 5}};
    system.style = {haru, bare};
    system.player_rank_bonus = {.hp = 20, .atk = 6, .def = 1};
    system.style_level_bonus[1] = {.style_type = 1, .hp = 10, .atk = 25};
    EquipParameter piece;
    piece.instance_id = 5;
    piece.equip_id = 102001;
    piece.level = 3;
    system.equipments = {piece};
}

}

// The value is from + (to - from) * ratio / max, with the ratio held between 0 and max. If max is
// 0, the start is returned, but nothing below 0. If the range falls, as from 9 to 3, the result
// stays at 9. The last case needs exact arithmetic, because a float can't hold INT_MAX.
TEST_CASE("stats and skill values grow linearly with the level, and .5 is rounded away from zero") {
    struct {
        int ratio, max, from, to, value;
    } cases[] = {
        {0, 4, 1, 9, 1},
        {4, 4, 1, 9, 9},
        {5, 4, 1, 9, 9},
        {1, 2, 0, 5, 3},
        {1, 2, -5, 0, -3},
        {1, 0, 3, 7, 3},
        {0, 0, -2, 7, 0},
        {0, 0, 3, 7, 3},
        {1, 2, 9, 3, 9},
        {1, 3, 0, 100, 33},
        {2, 3, 0, 1, 1},
        {-1, 4, 1, 9, 1},
        {1, 1, 0, INT_MAX, INT_MAX},
    };
    for (auto& c : cases) {
        CAPTURE(c.ratio);
        CAPTURE(c.max);
        CAPTURE(c.from);
        CAPTURE(c.to);
        CHECK(SystemUtility::CalcRatio(c.ratio, c.max, c.from, c.to) == c.value);
        // Levels count from 1, so level 1 is a ratio of 0, and level 2 of 3 is the same as the
        // ratio 1 of 2.
        CHECK(SystemUtility::CalcLevelRatio(c.ratio + 1, c.max + 1, c.from, c.to) == c.value);
    }
}

TEST_CASE("stats and battle power match values that were calculated by hand") {
    GameState state;
    OwnHaru(state.System());

    BattleStatus worn =
        SystemUtility::CreateBattleStatus(*MasterDataAccessor::instance()->GetCharacterMaster(1),
                                          *MasterDataAccessor::instance()->GetStyleMaster(1001),
                                          {GameEquipParameter(state.System().equipments[0])});
    // (character + potential + player rank + equipment) * (100 % + style + bonus for the style's type)
    // HP:      (200 + 50 + 20 + 30) * (100 + 50 + 10) %
    // Attack:  ( 20 +  4 +  6 +  0) * (100 + 25 + 25) %
    // Defence: ( 15 +  0 +  1 +  4) * (100 + 50 +  0) %
    BattleStatus byHand = {.hp = 480,
                           .atk = 45,
                           .def = 30,
                           .cri = 10,
                           .cri_damage = 90,
                           .resist_cri_damage = 4,
                           .guard = 10,
                           .guard_penetration = 3,
                           .skill = 33,
                           .resist_skill = 2,
                           .def_penetration = 5,
                           .resist_injured = 3,
                           .resist_fear = 2,
                           .resist_knockback = 0,
                           .guard_back_angle = 360,
                           .guard_reset_heal = 5,
                           .guard_release_heal = 20,
                           .max_guard_gauge = 200,
                           .guard_gauge_cust = 5,
                           .step_guard_gauge_cost = 10};
    // The style's percentages also apply to critical damage, (50 + 10) * 150 % = 90, and to skill,
    // (20 + 10) * 110 % = 33.
    CHECK(worn == byHand);

    // The 162 is 10 + 90 + 4 + 10 + 3 + 33 + 2 + 5 + 3 + 2, so the guard angle, the guard gauge
    // and the healing values don't count. `bare` leaves out equipment, and also the bonuses from
    // potential, rank and the style's type.
    int bare = 300 + 25 + 23 + 162 + 400, dressed = 480 + 45 + 30 + 162 + 400;
    int skills = 3 * 50;
    CHECK(SystemUtility::CalcBattlePower(1001, false) == bare + skills);
    CHECK(SystemUtility::CalcBattlePower(1001, true) == bare + skills + 7 * 50);
    // Style 1003 isn't owned, so the result is 0, without even the flat 400.
    CHECK(SystemUtility::CalcBattlePower(1003, true) == 0);
    // Both styles belong to Haru. Haru's abilities (`7 * 50`) count only once.
    CHECK(SystemUtility::CalcTotalBattlePower() == bare + skills + bare + 7 * 50);

    // Abilities 18 (the style's own) and 19 (chosen) count, but not 77, which was never learned.
    state.System().party.resize(1);
    PartyStyleParameter& member = state.System().party[0].party_style_parameters[2];
    // An id of 0 is an empty slot, and piece 6 isn't owned. Neither changes the total.
    member.equip_instance_ids = {0, 5, 0, 0, 0, 0, 6};
    member.ability_ids = {0, 19, 77};
    int expected = dressed + skills + 6 * 50;
    CHECK(SystemUtility::CalcPartyBattlePower(1001, 0, 2) == expected);
    CHECK(SystemUtility::CalcTeamStruggleBattlePower(
              {.styleId = 1001, .memorySlot2EquipInsId = 5, .abilityIdList = {19}}) == expected);
    CHECK(SystemUtility::CalcMultiCoopBattlePower(
              {.styleId = 1001, .slot3EquipInsId = 5, .abilityIdList = {19}}) == expected);
    CHECK(SystemUtility::CalcMultiCoopBattlePower(1001, {5}, {19}) == expected);
    // The eighth entry of the list isn't used, so the bonuses of piece 5 are missing.
    CHECK(SystemUtility::CalcMultiCoopBattlePower(1001, {0, 0, 0, 0, 0, 0, 0, 5}, {19}) < expected);

    // The power of another player's character is calculated from its network record alone.
    NetworkPlayerObject::NetworkCharacterParameter other;
    other.player_rank = 7;
    other.style_id = 1001;
    other.style_level_bonus = {.style_type = 1, .hp = 10, .atk = 25};
    other.style_level = 6;
    other.character_id = 1;
    other.character_level = 11;
    other.chracter_migrate = 3;
    other.skills = {{12, 1}, {13, 1}, {14, 1}, {15, 5}};
    other.abilities = {{18, 2}, {19, 4}};
    other.equip = {{.equip_id = 102001, .level = 3}};
    // With the player's state gone, a total that still depended on the owned character or style
    // would no longer match. Rank 7 is looked up in the master rows, which remain.
    state.System() = {};
    CHECK(SystemUtility::CalcNetworkCharacterParameterBattlePower(other) == expected);
}

TEST_CASE("an opponent's battle power is calculated like the player's own") {
    GameState state;
    OwnHaru(state.System());
    state.System() = {};
    // Opponents' records give experience instead of levels, and reaching a threshold exactly is
    // enough. So 500, 300 and 100 give character level 11, style level 6 and equipment level 3, as
    // in the test above.
    SetMasterRows("CharacterLevelMaster", "level,exp\n1,0\n11,500\n12,600\n");
    SetMasterRows("StyleLevelMaster", "rarity,level,exp\n1,1,0\n1,6,300\n1,7,400\n");
    SetMasterRows("EquipLevelMaster", "equipType,level,rarity,exp\n1,1,1,0\n1,3,1,100\n");
    // Bonuses 5 and 6 are for the same type of style. Bonus 6 counts, because it comes later in `mastery`.
    SetMasterRows("MasteryBonusMaster",
                  "masteryBonusId,styleType,hpBonus,atkBonus,defBonus\n4,2,9,9,9\n5,1,9,9,9\n6,1,10,25,0\n");
    // Bonus 4 comes after 6 but is for style type 2, and 77 has no row, so both are passed over.
    const std::vector<int> mastery = {5, 6, 4, 77};
    const int dressed = 480 + 45 + 30 + 162 + 400, abilities = 6 * 50;

    ClientAPI::IoTeamStruggleOpponentTeamDetail member;
    member.chara = {.characterId = 1, .exp = 500, .potential = 3, .passiveSkillList = {{18, 2}, {19, 4}}};
    member.style = {
        .styleId = 1001, .exp = 300, .activeSkillList = {{12, 1}, {13, 1}, {14, 1}, {15, 5}, {99, 5}}};
    member.slotEquip2 = {.equipId = 102001, .exp = 100};
    member.slotEquip3 = {.equipId = 999, .exp = 100};
    ClientAPI::IoTeamStruggleOpponentTeamDetail unknown = member;
    // A member whose style has no row counts as 0, and the members after it are still added. So
    // the sum is twice the power of `member`, though the list has three entries.
    unknown.style.styleId = 7;
    // The only rank in the table needs no experience, so 0 already brings the bonuses of rank 7.
    CHECK(SystemUtility::CalcOpponentBattlePower(
              {.playerExp = 0, .masteryBonusList = mastery, .detailList = {member, unknown, member}}) ==
          2 * (dressed + 3 * 50 + abilities));

    // The record of an opponent in a union battle lists abilities, but no skills. So the style's own skills
    // count, at level 1.
    ClientAPI::PartyFormationInsDetailData fighter;
    fighter.charaInfo = {
        .charaId = 1, .exp = 500, .potentialRank = 3, .abilityList = {{1, 18, 2}, {1, 19, 4}}};
    fighter.styleInfo = {.styleId = 1001, .exp = 300};
    fighter.equipList = {{.slotNum = 1, .equipId = 102001, .exp = 100}, {.slotNum = 2, .equipId = 999}};
    ClientAPI::OpponentInfo opponent;
    opponent.partyInsData.masteryBonusList = mastery;
    CHECK(SystemUtility::CalcOpponentBattlePower(opponent) == 0);
    opponent.partyInsData.detailList = {fighter};
    CHECK(SystemUtility::CalcOpponentBattlePower(opponent) == dressed + 50 + abilities);
}

// Only the style is removed, while the character stays. The missing style is enough to discard the
// character's own 200 HP as well.
TEST_CASE("if the player doesn't own a character style, the style's stats are zero and an error is logged") {
    GameState state;
    OwnHaru(state.System());
    state.System().style.clear();
    LoggedErrors errors;
    auto master = MasterDataAccessor::instance();
    CHECK(SystemUtility::CreateBattleStatus(*master->GetCharacterMaster(1), *master->GetStyleMaster(1001),
                                            {}) == BattleStatus());
    REQUIRE(errors.texts.size() == 1);
    CHECK(errors.texts[0].find("style_id:1001") != std::string::npos);
}

// HP and the resistance to skills are multiplied by the factor and then cut down to whole numbers:
// 101 * 1.5 = 151.5 gives 151, and 3 * 1.5 = 4.5 gives 4. The critical chance, the swoon
// resistance, which becomes `resist_fear`, and the gauge cost are taken over unscaled.
TEST_CASE("an enemy's strength factor raises the enemy's HP, but not the enemy's chance of critical hits") {
    EnemyStatusMasterData row;
    row.hp = 101;
    row.critical = 7;
    row.rst_skill = 3;
    row.resist_swoon = 9;
    row.guard_gauge_cost = 4;
    BattleStatus status = SystemUtility::GetEnemyStatus(row, 1.5f);
    CHECK(status ==
          BattleStatus{.hp = 151, .cri = 7, .resist_skill = 4, .resist_fear = 9, .guard_gauge_cust = 4});
}

TEST_CASE(
    "characters of the attack type are strong against the defence type and weak against the support type") {
    // `owner` and `target` are types of styles: 0 is none, 1 attack, 2 defence, 3 support, 4 unknown. In the
    // table, `o` is an advantage for `owner`, and `x` a disadvantage.
    const char* table[] = {"----", "x-ox", "xx-o", "xox-", "----"};
    // A target of type 0 is a disadvantage for owners 1 to 3, whereas owners 0 and 4 have no
    // relation to any target in the table.
    for (int owner = 0; owner < 5; ++owner)
        for (int target = 0; target < 4; ++target) {
            CAPTURE(owner);
            CAPTURE(target);
            char mark = table[owner][target];
            CHECK(SystemUtility::StyleCompatibility(owner, target) == (mark == 'o' ? Compatibility::Advantage
                                                                       : mark == 'x'
                                                                           ? Compatibility::DisAdvantage
                                                                           : Compatibility::None));
        }
}
