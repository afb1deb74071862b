/*
 * Checks a wide range of static helpers: time and text conversion, the player's holdings,
 * equipment and arena lists, and scene objects. Tests of holdings write straight into the system
 * parameters that `GameState` provides, call a helper, and read the same record back. Helpers that
 * look up master data need their tables first, from `UseMasterContent` or, where the dates matter,
 * from rows written in the test. Pure conversions run without any game state.
 */
#include "game/platform/SystemUtility.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/data/EquipCellData.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/SceneHelpers.h"
#include "game/platform/TimeUtility.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("missions are requested again on a new day and for a new event") {
    GameState state;
    // The table's dates are in Japanese time, in which `now` is 21:00. Of the event missions, group 4 is
    // open, group 5 has just closed, and group 6 opens a second later. Group 1 belongs to no event.
    int64_t now = DateTime(2026, 12, 23, 12).UnixMilliseconds();
    SetMasterRows("ChallengeGroupMaster", "challengeGroupId,challengeType,openDate,closeDate\n"
                                          "1,1,2026-01-01 00:00:00,2099-01-01 00:00:00\n"
                                          "5,3,2026-01-01 00:00:00,2026-12-23 21:00:00\n"
                                          "6,3,2026-12-23 21:00:01,2099-01-01 00:00:00\n"
                                          "4,3,2026-12-23 21:00:00,2099-01-01 00:00:00\n");
    state.System().SetResLoginUtcTime(now);
    ChallengeParameter& held = state.System().challenge_parameter;
    CHECK(SystemUtility::GetUpdateChallengeType() == 0);

    // `type` is 3 when just the open event is unknown, 1 when just the day's missions are stale, 0
    // when both are, and empty when neither is. In the first four rows, the day changes at 03:00
    // UTC, noon in Japan, so a fetch at 02:59:59 belongs to the day before.
    struct {
        DateTime fetched;
        bool knowsEvent;
        std::optional<int> type;
    } cases[] = {
        {DateTime(2026, 12, 23, 3), true, std::nullopt},  {DateTime(2026, 12, 23, 3), false, 3},
        {DateTime(2026, 12, 23, 2, 59, 59), true, 1},     {DateTime(2026, 12, 23, 2, 59, 59), false, 0},
        {DateTime(2026, 11, 23, 12), true, std::nullopt},
    };
    for (auto& c : cases) {
        CAPTURE(ToText(c.fetched));
        CAPTURE(c.knowsEvent);
        held.timestamp = c.fetched.UnixMilliseconds();
        // The list starts with two groups that aren't open, and the call drops them. Its size
        // afterwards is 1 if group 4 was put in, else 0.
        held.eventChallengeList = {{5, {}}, {6, {}}};
        if (c.knowsEvent) held.eventChallengeList[4];
        CHECK(SystemUtility::GetUpdateChallengeType() == c.type);
        CHECK(held.eventChallengeList.size() == size_t(c.knowsEvent));
    }
}

TEST_CASE("local times follow the device's time zone") {
    setenv("TZ", "Asia/Tokyo", 1);
    // The C library takes up a changed TZ with `tzset`. The zone belongs to the whole process, so
    // the test ends by setting UTC for the tests after it.
    tzset();
    // Nine hours are 32,400,000 ms, so the result is 32,398,500: the half second must survive,
    // also for a time before 1970.
    CHECK(SystemUtility::ConvertUnixTimeToLocalTime(-1500).UnixMilliseconds() == 9 * 3600 * 1000 - 1500);
    CHECK(SystemUtility::GetResetTimeString() == "04:00");
    setenv("TZ", "UTC", 1);
    tzset();
}

TEST_CASE("SystemUtility formats data sizes as text and splits CSV lines into fields") {
    struct {
        int64_t bytes;
        const char* text;
    } sizes[] = {{1023, "1023B"}, {1024, "1.00KB"}, {1048576, "1.00MB"}, {1073741824, "1.00GB"}};
    for (auto& size : sizes)
        CHECK(SystemUtility::GetDataSizeString(size.bytes) == size.text);
    std::vector<bool> bits(9);
    // The lowest bit comes first: bit 1 gives 2 in the first byte, and bit 8 gives 1 in the
    // second. Going back yields 16 bits, as the original length of 9 isn't kept.
    bits[1] = bits[8] = true;
    CHECK(SystemUtility::BitArrayToBytes(bits) == std::vector<uint8_t>{2, 1});
    CHECK(SystemUtility::BytesToBitArray({2, 1}).size() == 16);
    CHECK(SystemUtility::BitArrayToBytes({}).empty());
    CHECK(SystemUtility::GetAppVersion() == 1000);
    CHECK(SystemUtility::ConvertToFullWidth("A 1春") == "Ａ　１春");
    // Spaces stay in a bare field but are dropped around a quoted one, inside which a comma
    // doesn't split.
    CHECK(SystemUtility::ParserCSV(" a,, \"b,c\" ") == std::vector<std::string>{" a", "", "b,c"});
}

TEST_CASE("SystemUtility adds items to the player's holdings, and spends free gems before paid gems") {
    GameState state;
    UseMasterContent({"ItemMaster", "PieceMaster"});
    for (int id : {GameDefine::ITEM_MONEY, GameDefine::ITEM_FREE_GEM, 3010001}) {
        SystemUtility::SetItem(id, 3);
        SystemUtility::AddItem(id, 5);
        CHECK(SystemUtility::GetItemNum(id) == 8);
    }
    CHECK(state.System().item.size() == 1);
    SystemUtility::AddItem(int(ItemType::Piece), 1001, 2);
    SystemUtility::AddItem(12345, 5);
    CHECK(state.System().item.size() == 2);
    // The flag 213004 marks the arena's tutorial as completed. The flag 212003 marks the tutorial at the
    // beginning of the game as completed, and so sets `is_tutorial_end`.
    for (int flag : {213004, 212003}) {
        SystemUtility::AddItem(
            ClientAPI::InsItemData{.itemType = int(ItemType::TutorialFlag), .itemId = flag});
        // 213004 has to come first, since `is_tutorial_end` would already be true after 212003.
        CHECK(state.System().tutorial_data.is_tutorial_end == (flag == 212003));
        CHECK(state.System().tutorial.back() == flag);
    }

    state.System().paid_stone = 100;
    state.System().free_stone = 20;
    // The 20 free gems go first, and the 10 still owed come out of the 100 paid ones, which leaves
    // 90.
    SystemUtility::ConsumeStone(30);
    CHECK(state.System().free_stone == 0);
    CHECK(state.System().paid_stone == 90);
}

TEST_CASE("the game recommends the best unused equipment, and the newest among equally good items") {
    GameState state;
    UseMasterContent({"EquipMaster"});
    struct {
        int64_t id;
        int equip;
        uint8_t level, breaks;
        int64_t date;
        int wearer;
    } pieces[] = {
        {1, 102001, 5, 0, 10, 0}, {2, 102001, 5, 0, 10, 0},    {3, 102002, 5, 0, 11, 1001},
        {4, 102001, 5, 1, 1, 0},  {5, 102003, 9, 4, 99, 2001}, {6, 102004, 6, 0, 1, 0},
        {7, 102001, 1, 0, 99, 0}, {8, 102101, 1, 0, 1, 0},
    };
    std::vector<EquipListCellData> cells;
    for (auto& piece : pieces) {
        EquipParameter& owned = state.System().equipments.emplace_back();
        owned.instance_id = piece.id;
        owned.level = piece.level;
        owned.level_release_num = piece.breaks;
        owned.acquisition_date = piece.date;
        EquipListCellData& cell = cells.emplace_back();
        cell.instance_id = piece.id;
        cell.equipMasterData = MasterDataAccessor::instance()->GetEquipMaster(piece.equip);
        cell.equipStyleId = piece.wearer;
    }
    // Piece 5 is left out, as another style wears it, while piece 3 is worn by 1001 itself and
    // stays. Level 6 leads, then the break of piece 4, then the newer date of piece 3; pieces 2
    // and 1 tie, and the higher ID wins. Piece 7 gets no place, and 0 is no piece's ID.
    CHECK(SystemUtility::GetEquipRecommend(cells, 1001) == std::vector<int64_t>{6, 4, 3, 2, 1, 8, 0});
}

TEST_CASE("the list of enemies in an arena battle ends with the boss") {
    GameState state;
    UseMasterContent({"EnemyDataMaster", "EnemyStatusMaster"});
    ClientAPI::ArenaTicketInfo ticket;
    ticket.ticketId = "t";
    ticket.enemyIdList = {501, 999, 502};
    ticket.bossEnemyId = 503;
    auto cell = SystemUtility::CreateArenaTicketListCellData(ticket, true);
    REQUIRE(cell.enemyList.size() == 4);
    // The unknown enemy 999 keeps its place as a null entry, so the indexes match the ticket's
    // list and the boss lands at 3. It adds nothing to the power.
    CHECK(!cell.enemyList[1]);
    CHECK(cell.enemyList[3]->enemy_id == 503);
    CHECK(cell.parameter.power == SystemUtility::GetArenaEnemyPower(501) +
                                      SystemUtility::GetArenaEnemyPower(502) +
                                      SystemUtility::GetArenaEnemyPower(503));
    CHECK(SystemUtility::CreateArenaTicketListCellData(ticket, false).parameter.power == 0);

    SystemParameters& system = state.System();
    system.item = {{int(ItemType::ArenaReputationPoint), GameDefine::ARENA_REPUTATION_POINT_ITEM_ID, 24}};
    CHECK(!SystemUtility::IsCreatableArebaTicket());
    system.item[0].count = 25;
    CHECK(SystemUtility::IsCreatableArebaTicket());
    // The points still suffice, so it's the 20 tickets that forbid another. They share one ID, and
    // removing it clears them together.
    SystemUtility::AddArenaTicketInfo(std::vector(20, ticket));
    CHECK(!SystemUtility::IsCreatableArebaTicket());
    SystemUtility::RemoveArenaTicketInfo("t");
    CHECK(system.arena_ticket_infos.empty());
    CHECK(SystemUtility::GetArenaShareCountString(1000000000) == "999,999,999+");
}

TEST_CASE("hiding and showing all objects with a tag doesn't reveal objects that were hidden before") {
    GameState state;
    SceneObject &shown = Scene::All()[0]->Add("A"), &hidden = Scene::All()[0]->Add("B");
    shown.tag = hidden.tag = "FieldObject";
    hidden.SetActive(false);
    SystemUtility::SetTagObjectActive("FieldObject", false);
    // `shown` is already off when it is hidden again. It must still be remembered as hidden by
    // tag, or the later call wouldn't bring it back.
    SystemUtility::SetTagObjectActive("FieldObject", false);
    CHECK(!shown.ActiveSelf());
    SystemUtility::SetTagObjectActive("FieldObject", true);
    CHECK(shown.ActiveSelf());
    CHECK(!hidden.ActiveSelf());
}

TEST_CASE("a point in the world is converted to a point on a canvas") {
    GameState state;
    SceneObject& view = Scene::All()[0]->Add("Camera");
    auto& camera = view.Add<Camera>();
    camera.orthographic = true;
    camera.orthographicSize = 5;
    SceneObject& root = Scene::All()[0]->Add("Canvas");
    root.Add<Rect>();
    root.Add<Canvas>();
    state.engine.Step();
    glm::vec2 at = SystemUtility::WorldToRectTransformLocalPoint(*Rect::Of(root), camera, {1, 2, 10});
    // The view is 2 * 5 = 10 units high, so on a canvas 1080 high a unit measures 108: x = 1 gives
    // 108, and y = 2 gives 216.
    CHECK(at.x == doctest::Approx(108));
    CHECK(at.y == doctest::Approx(216));
}

TEST_CASE("render textures have whole numbers of pixels") {
    GameState state;
    CHECK(SystemUtility::CreateRenderTexture({1920, 1080}, 0.9f)->Size() == glm::ivec2(1728, 972));
    // 1001.5 * 0.5 = 500.75 becomes 501; cutting off the fraction would give 500.
    CHECK(SystemUtility::CreateRenderTexture({1001.5f, 1000}, 0.5f)->Size() == glm::ivec2(501, 500));
}

TEST_CASE("if the template of a scene object can't be loaded, no object is created") {
    GameState state;
    auto made = SystemUtility::CreateAssetObject("No/Such/Template", nullptr);
    CHECK(state.engine.StepUntil([&] { return made.IsDone(); }, 20));
    CHECK(!made.Result());
}
