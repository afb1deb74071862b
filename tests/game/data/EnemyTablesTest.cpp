/*
 * Tests the lookups of EnemyTables on small handmade tables, then checks the game's own content
 * for enemies, patrol routes, the arena and co-op quests. The handmade rows are out of order and
 * mixed with rows of other groups, so that a lookup that ignores the group or relies on sorting
 * gives a wrong answer. The content tests add up hit points per arena grade or co-op stage and
 * expect a strict rise. One test lists the id columns that have to match between tables.
 */
#include "game/data/master/EnemyTables.h"
#include "engine/core/Log.h"
#include "game/data/EnemyRoute.h"
#include "game/data/master/EnemyRows.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("the faster the players win a co-op battle, the better their rank is") {
    // The row of group 2 has a limit of 100 seconds, so it would win for a time of 61 or 100 if
    // the group were ignored. In group 1, two ranks share the limit 120 and two share 180.
    SetMasterRows("MultiCoopRankMaster", "rankgroupid,rank,cleartime\n1,3,180\n1,1,60\n2,9,100\n1,2,120\n"
                                         "1,4,120\n1,5,180\n");
    EnemyTables tables;
    struct Case {
        int time, rank;
    };
    // The result is the row with the smallest limit that is not below the time. For 61 seconds
    // that limit is 120, shared by ranks 2 and 4, and rank 4 is expected. The limit itself still
    // counts: 120 gives rank 4, and 121 moves on to rank 5. Only the first entry names Case,
    // because the element type of the list is deduced from it.
    for (auto [time, rank] : {Case{60, 1}, {61, 4}, {100, 4}, {120, 4}, {121, 5}, {180, 5}}) {
        CAPTURE(time);
        CHECK(tables.GetMultiCoopRankMasterData(1, time)->rank == rank);
    }
    // Slower than the largest limit means no rank at all, so callers have to be ready for null.
    CHECK(!tables.GetMultiCoopRankMasterData(1, 181));
    // Ranks 3 and 5 share the largest limit, 180. This lookup gives rank 3, whose row comes first,
    // whereas the lookup by time gives rank 5 for 180 seconds.
    CHECK(tables.GetLowestMultiCoopRankMasterData(1)->rank == 3);
    CHECK(!tables.GetLowestMultiCoopRankMasterData(3));

    SetMasterRows("MultiCoopRankIconMaster", "rank,iconaddresablename\n2,second\n3,third\n");
    CHECK(tables.GetRankIconAddresableName(3) == "third");
    // Rank 7 has no icon row, so the name from the first row of the table is used instead of an
    // empty one.
    CHECK(tables.GetRankIconAddresableName(7) == "second");
}

TEST_CASE("EnemyTables finds the table rows for an enemy's additional HP gauges") {
    EnemyTables tables;
    // The rows are set after the creation of EnemyTables, so its lookups have to read the current
    // rows and not a copy made in the constructor. Enemy 1 has three rows: the first is its normal
    // gauge, and the other two are its further gauges in table order, even with a row of enemy 2
    // between them.
    SetMasterRows("EnemyStatusMaster", "enemyid,hp,hate\n1,100,\n2,5,3\n1,200,\n1,300,\n");
    auto further = tables.GetNextHpGaugeEnemyStatusMasterList(1);
    REQUIRE(further.size() == 2);
    CHECK(further[0]->hp == 200);
    CHECK(further[1]->hp == 300);
    // Enemy 2 has a single row and enemy 3 has none. Both give an empty list, so the list alone
    // doesn't tell whether an enemy exists.
    CHECK(tables.GetNextHpGaugeEnemyStatusMasterList(2).empty());
    CHECK(tables.GetNextHpGaugeEnemyStatusMasterList(3).empty());
    // The hate cell of this row is empty, which gives the default 10 and not 0. The same holds
    // below for goad_skill_id, whose column is left out of the table altogether.
    CHECK(tables.GetEnemyStatusMaster(1)->hate == 10);
    SetMasterRows("EnemyDataMaster", "enemyid\n1\n");
    CHECK(tables.GetEnemyData(1)->goad_skill_id == 900001);

    SetMasterRows("ArenaEnemyMaster", "arenaenemyid,itemnum\n5,1\n6,2\n");
    std::vector<std::string> warnings;
    int listener = log::AddListener([&](LogLevel, std::string_view text) { warnings.emplace_back(text); });
    // One result is expected for each id that has a row, in the order of the request and with
    // repeats kept. Of 5, 9 and 5, the unknown 9 is skipped with a warning, which leaves the row
    // of 5 twice.
    auto drops = tables.GetArenaEnemyMasterDatas({5, 9, 5});
    // The listener writes to a local vector, so it is removed before the REQUIRE below, which can
    // leave the test early.
    log::RemoveListener(listener);
    REQUIRE(drops.size() == 2);
    CHECK(drops[1] == drops[0]);
    CHECK(warnings == std::vector<std::string>{"ArenaEnemyMasterData not found : arena_enemy_id = 9"});
}

TEST_CASE("enemies that patrol have a route") {
    std::map<std::string, EnemyRouteData> routes;
    for (auto& route : FromJson<EnemyRoute>(ReadFile(ContentFolder() / "battle/EnemyRoute.json")).data)
        routes[std::to_string(route.route_id)] = route;
    for (const std::string& id : MasterColumn("EnemyDataMaster.routeId")) {
        CAPTURE(id);
        // Route id 0 marks an enemy that needs no route.
        if (id == "0") continue;
        CHECK(routes[id].route_list.size() >= 2);
        // With two equal points at its start, a route would give the enemy nowhere to walk.
        CHECK(routes[id].route_list[0] != routes[id].route_list[1]);
    }
    CHECK(routes["1"].wait_time == 2);
}

TEST_CASE("the tables for enemies, the arena and co-op quests refer only to existing rows and texts") {
    // The enemyId pairs between EnemyStatusMaster and EnemyDataMaster go both ways, so an enemy in
    // one table has to be in the other. Each rank needs an icon row because the icon lookup would
    // otherwise quietly return the first icon.
    CheckMasterReferences({
        {"EnemyStatusMaster.enemyId", "EnemyDataMaster.enemyId"},
        {"EnemyStatusMaster.name", "texts/StyleName"},
        {"EnemyStatusMaster.enemySkillSetId", "EnemySkillSetMaster.skillSetId"},
        {"EnemyDataMaster.enemyId", "EnemyStatusMaster.enemyId"},
        {"EnemyDataMaster.characterId", "AnotherCharacterMaster.anotherCharacterId"},
        {"EnemyDataMaster.costumeId", "CharacterCostumeMaster.costumeId"},
        {"EnemyDataMaster.goadSkillId", "SkillMaster.skillId"},
        {"ArenaTicketGradeMaster.rewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"ArenaEnemyMaster.arenaEnemyId", "EnemyDataMaster.enemyId"},
        {"ArenaEnemyMaster.itemId", "ItemMaster.itemId"},
        {"MultiCoopQuestMaster.multiCoopQuestGroupId", "MultiCoopQuestGroupMaster.multiCoopQuestGroupId"},
        {"MultiCoopQuestMaster.name", "texts/MultiplayQuestName"},
        {"MultiCoopQuestMaster.explanation", "texts/MultiplayQuestExplanation"},
        {"MultiCoopQuestMaster.firstRewardId", "QuestFirstRewardMaster.firstRewardId"},
        {"MultiCoopQuestMaster.startConditionQuestId", "MultiCoopQuestMaster.multiCoopQuestId"},
        {"MultiCoopQuestMaster.questStartFieldId", "FieldMaster.id"},
        {"MultiCoopQuestMaster.rankGroupId", "MultiCoopRankMaster.rankGroupId"},
        {"MultiCoopQuestMaster.multiCoopQuestId", "MultiCoopEnemyLotteryMaster.multiCoopQuestId"},
        {"MultiCoopQuestGroupMaster.itemId", "ItemMaster.itemId"},
        {"MultiCoopRankMaster.rank", "MultiCoopRankIconMaster.rank"},
        {"MultiCoopRankMaster.rewardGroupId", "QuestRewardGroupMaster.rewardGroupId"},
        {"MultiCoopEnemyGroupMaster.enemyId", "EnemyDataMaster.enemyId"},
        {"MultiCoopEnemyLotteryMaster.enemyGroupId", "MultiCoopEnemyGroupMaster.enemyGroupId"},
        {"MultiCoopEnemyPointMaster.enemyId", "EnemyDataMaster.enemyId"},
        {"OccurrencesSettingMaster.multiCoopQuestId", "MultiCoopQuestMaster.multiCoopQuestId"},
    });
}

TEST_CASE("the opponents in each grade of the arena have more HP than those of the grade before") {
    // Names the table that EnemyTables reads here. The arena ids come through MasterColumn, which
    // works without an entry in this list.
    UseMasterContent({"EnemyStatusMaster"});
    const EnemyTables tables;
    const auto enemies = MasterColumn("ArenaEnemyMaster.arenaEnemyId");
    constexpr size_t grades = 7;
    // The grades are taken as equal blocks of consecutive rows, so the rows have to be in order of
    // grade. With 35 ids, each grade would have 5, and the block at index 2 would cover the ids 10
    // to 14. The REQUIRE on the product catches a remainder that the division drops.
    const size_t each = enemies.size() / grades;
    REQUIRE(MasterColumn("ArenaTicketGradeMaster.grade").size() == grades);
    REQUIRE(each * grades == enemies.size());
    REQUIRE(each > 1);
    int before = 0;
    for (size_t grade = 0; grade < grades; ++grade) {
        int health = 0;
        for (size_t i = 0; i < each; ++i) {
            const int enemy = std::stoi(enemies[grade * each + i]);
            health += tables.GetEnemyStatusMaster(enemy)->hp;
            for (const auto& gauge : tables.GetNextHpGaugeEnemyStatusMasterList(enemy))
                health += gauge->hp;
        }
        // std::exchange returns the total of the grade before and stores the new one for the next
        // round. The first grade is compared with 0.
        CHECK(health > std::exchange(before, health));
    }
}

TEST_CASE("the enemies in each stage of a co-op event have more HP than those of the stage before") {
    UseMasterContent({"EnemyStatusMaster", "MultiCoopEnemyGroupMaster"});
    const EnemyTables tables;
    const auto quests = MasterColumn("MultiCoopEnemyLotteryMaster.multiCoopQuestId");
    const auto groups = MasterColumn("MultiCoopEnemyLotteryMaster.enemyGroupId");
    int before = 0;
    for (const char* quest : {"60001", "60002", "60003"}) {
        CAPTURE(quest);
        // Both columns come from the same table, so the position of a quest in one is also the
        // position of its group in the other. If a quest has several rows, the first one counts.
        // For an absent quest the position equals the size, and at() throws.
        const auto first = std::ranges::find(quests, quest) - quests.begin();
        int health = 0;
        for (const auto& enemy : tables.GetMultiCoopEnemyGroupMasterData(std::stoi(groups.at(size_t(first)))))
            health += tables.GetEnemyStatusMaster(enemy->enemyId)->hp;
        CHECK(health > std::exchange(before, health));
    }
}
