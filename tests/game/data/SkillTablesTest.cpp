/*
 * Checks how SkillTables selects rows for hit chains, team attacks, gauges and skills, including
 * the defaults for values that a row leaves out. Tables are replaced through SetMasterRows while
 * one SkillTables object stays in use, so its results have to follow the new rows. The last two
 * tests check that the skill sets of the character styles are complete and that the ids in the
 * tables exist.
 */
#include "game/data/master/SkillTables.h"
#include "game/data/master/SkillRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("the boosts for a chain of hits depend on the number of hits and on the character style") {
    SkillTables tables;
    SetMasterRows("ChainBuffMaster", "chainnum,statuseffectid\n");
    CHECK(tables.GetChainBuffMasterDic().empty());
    SetMasterRows("ChainBuffMaster", "chainnum,statuseffectid\n20,1\n10,2\n20,3\n");
    auto buffs = tables.GetChainBuffMasterDic();
    // The rows have two chain lengths, 10 and 20, so the size of 3 includes one more entry, and 0
    // gives an empty list. Rows of the same length keep their order: effect 1, then 3 for a chain
    // of 20.
    REQUIRE(buffs.size() == 3);
    CHECK(buffs[0].empty());
    CHECK(buffs[20].at(1)->statusEffectId == 3);
    CHECK(buffs[10].at(0)->directType == 2);
    // The length has to match exactly: 15 doesn't fall back to the row for 10.
    CHECK(tables.GetChainBuffMasterDataList(15).empty());

    // A rarity or style type of 0 fits any value. Row 1 thus fits all four queries below, row 2
    // needs rarity 2, and row 3 needs rarity 3 and style type 1.
    SetMasterRows("ChainBoostBuffMaster",
                  "ssid,chainnum,rarity,styletype\n1,10,0,0\n2,10,2,0\n3,10,3,1\n4,20,0,0\n");
    auto ids = [](const MasterRows<ChainBoostBuffMasterData>& rows) {
        std::vector<int> found;
        for (auto row : rows)
            found.push_back(row->ssid);
        return found;
    };
    // The cast to uint8_t matters: with it the second argument is the rarity, while the plain int
    // in the last check selects by style type and ignores the rarity.
    CHECK(ids(tables.GetChainBoostBuffMasterDataList(10, uint8_t(3), 1)) == std::vector{1, 3});
    CHECK(ids(tables.GetChainBoostBuffMasterDataList(10, uint8_t(3), 2)) == std::vector{1});
    CHECK(ids(tables.GetChainBoostBuffMasterDataList(10, uint8_t(2))) == std::vector{1, 2});
    CHECK(ids(tables.GetChainBoostBuffMasterDataList(10, 1)) == std::vector{1, 2, 3});
}

TEST_CASE("the effects of a team attack don't depend on the order of the two characters") {
    SkillTables tables;
    // Rows 1 and 2 hold the same pair in opposite orders, and a query for 2 and 1 must return
    // both.
    SetMasterRows("TeamAttackSkillEffectGroupMaster",
                  "id,styletype,styletype2\n1,1,2\n2,2,1\n3,1,1\n4,2,2\n");
    auto pair = tables.GetConCurrentSkillEffectGroupMasterData(2, 1);
    REQUIRE(pair.size() == 2);
    CHECK(pair[1]->id == 2);
    CHECK(pair[1]->cancelable == 1);
    CHECK(tables.GetConCurrentSkillEffectGroupMasterData(1, 1).size() == 1);

    // Of two rows for the same key the first one counts here. In BossBuffEffectDirectionMaster
    // below, the last one wins.
    SetMasterRows("CharacterSpecialGaugeMaster", "styletype,valuetype,value,value2\n1,6,3,2\n1,6,9,9\n");
    CHECK(tables.GetCharacterSpecialChargeValue(1, 6) == std::pair(3, 2));
    CHECK(tables.GetCharacterSpecialChargeValue(2, 6) == std::pair(0, 0));
    // The new rows must take effect at once: a result kept from the earlier call would still be 3
    // and 2.
    SetMasterRows("CharacterSpecialGaugeMaster", "styletype,valuetype,value,value2\n1,6,4,1\n");
    CHECK(tables.GetCharacterSpecialChargeValue(1, 6) == std::pair(4, 1));

    SetMasterRows("BossBuffEffectDirectionMaster", "level,effectaddressablename\n1,old\n1,new\n");
    CHECK(tables.GetBossBuffEffectDirectionDic() == std::map<int, std::string>{{1, "new"}});

    // The attack power is an empty cell, and the column for the knockback power is missing
    // altogether. Both cases give the default, 50 and 2.
    SetMasterRows("SkillMaster", "skillid,guardbreakattackpower,skilltype\n7,,6\n");
    CHECK(tables.GetSkillMaster(7)->guard_break_attack_power == 50);
    CHECK(tables.GetSkillMaster(7)->guard_break_knockback_power == 2);
}

TEST_CASE("every character style has a skill of each kind that a battle needs") {
    UseMasterContent({"SkillMaster", "SkillSetMaster", "SkillEffectGroupMaster"});
    SkillTables tables;
    for (const std::string& set : MasterColumn("StyleMaster.skillSetId")) {
        CAPTURE(set);
        // A multiset keeps duplicates, so the counts below also catch a kind that appears twice.
        std::multiset<SkillType> kinds;
        for (auto row : tables.GetSkillSetMaster(std::stoi(set)))
            kinds.insert(SkillType(tables.GetSkillMaster(row->skillId)->skill_type));
        // The three normal attacks are the steps of one chain of attacks.
        CHECK(kinds.count(SkillType::Normal) == 3);
        for (SkillType once : {SkillType::SA, SkillType::Grapple, SkillType::Special, SkillType::Guard,
                               SkillType::Escape, SkillType::TeamAttack})
            CHECK(kinds.count(once) == 1);
        CHECK(tables.GetAbilitySetMaster(std::stoi(set)).size() == 4);
    }
}

TEST_CASE("the tables for skills, effects and formations refer only to existing rows and texts") {
    // AbilityMaster and AbilityEffectGroupMaster are checked in both directions, so an ability
    // without an effect is found as well as an effect without an ability.
    CheckMasterReferences({
        {"SkillMaster.name", "texts/SkillName"},
        {"SkillMaster.text", "texts/SkillText"},
        {"AbilityMaster.name", "texts/AbilitySkillName"},
        {"AbilityMaster.text", "texts/AbilitySkillText"},
        {"SkillSetMaster.skillId", "SkillMaster.skillId", "AbilityMaster.skillId"},
        {"EnemySkillSetMaster.skillId", "SkillMaster.skillId", "AbilityMaster.skillId"},
        {"SkillLevelMaster.skillId", "AbilityMaster.skillId"},
        {"SkillLevelMaster.condId", "SkillItemMaster.condId"},
        {"SkillItemMaster.itemId", "ItemMaster.itemId"},
        {"SkillEffectGroupMaster.skillId", "SkillMaster.skillId"},
        {"SkillEffectGroupMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"AbilityMaster.skillId", "AbilityEffectGroupMaster.skillId"},
        {"AbilityEffectGroupMaster.skillId", "AbilityMaster.skillId"},
        {"AbilityEffectGroupMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"TeamAttackSkillEffectGroupMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"BonusBuffMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"ChainBuffMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"ChainBoostBuffMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"FormationMaster.formationId", "FormationGroupMaster.formationId"},
        {"FormationBuffMaster.formationId", "FormationGroupMaster.formationId"},
        {"FormationBuffMaster.statusEffectId", "StatusEffectMaster.statusEffectId"},
        {"FormationGroupMaster.formationText", "texts/FormationText"},
    });
}
