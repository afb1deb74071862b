/*
 * Covers what happens to field objects and beaten enemies: their reward, their return after some
 * time, and the gems paid for an early return. The game collects the ids of used objects in
 * Temp().use_generate_id_list and sends them with a FieldMoveAPI or AdjectFieldAPI request. The
 * server rewards each object once and names the ones that are gone. Other tests hand the game a
 * prepared reply, or move the clock to see when things return.
 */
#include "game/data/GameClock.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/FieldAPI.h"
#include "game/net/api/SystemAPI.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/PlayerCollection.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

// Returns a reference, so the tests can fill the list of used objects as if the player had
// examined them.
TempParameters& Temp() { return *GameDataAccessor::instance()->temp; }

// Gems, money, and the ids of the objects whose use is still to be reported to the server.
std::string FieldState() {
    std::string text =
        fmt::format("{} {} {} |", PlayerData().free_stone, PlayerData().paid_stone, PlayerData().currency);
    for (int id : Temp().use_generate_id_list)
        text += fmt::format(" {}", id);
    return text;
}

}

TEST_CASE("an examined field object gives no second reward when the player leaves the field and returns") {
    Game game;
    NewPlayer(game);
    UseMasterContent({"ItemMaster"});
    int money = PlayerData().currency;
    // Only 1003 earns a reward, and only once although it is listed twice: the money rises by 300
    // in all. The ids 1001 and 77 earn nothing and don't appear among the used objects below.
    Temp().use_generate_id_list = {1003, 1003, 1001, 77};
    auto move = Call(game, NewRequest<FieldMoveAPI>(2, Temp().use_generate_id_list));
    REQUIRE(move);
    CHECK(PlayerData().currency == money + 300);
    CHECK(Temp().use_generate_id_list.empty());
    CHECK(Temp().field_move_parameter.currentFieldNpcList.fieldId == 2);
    CHECK(Temp().field_move_parameter.currentFieldNpcList.fieldNpcList.size() == 4);
    CHECK(move->enemyDatas.size() == 3);
    REQUIRE(move->onceFieldGenerateIdDataList.size() == 1);
    CHECK(move->onceFieldGenerateIdDataList[0].generateId == 1003);

    Temp().use_generate_id_list = {1003, 2003};
    auto report = Call(game, NewRequest<AdjectFieldAPI>(Temp().use_generate_id_list));
    REQUIRE(report);
    // Object 1003 was paid for by the move above, so the single reward is for 2003.
    CHECK(report->reward.addItemList.size() == 1);
    // AdjectFieldAPI doesn't clear the list of used objects, but FieldMoveAPI does.
    CHECK(Temp().use_generate_id_list.size() == 2);
    // Both ids are sent a second time, since the list wasn't cleared. The server must recognize
    // them and pay nothing.
    auto back = Call(game, NewRequest<FieldMoveAPI>(1, Temp().use_generate_id_list));
    REQUIRE(back);
    CHECK(back->reward.addItemList.empty());
    CHECK(back->fieldObjects.at(0).isEnd == 1);
    CHECK(Temp().use_generate_id_list.empty());

    Temp().use_generate_id_list = {5};
    CheckMalformedReplies(
        game, ToJson(*move), [] { return NewRequest<FieldMoveAPI>(1, std::vector<int>{5}); }, FieldState,
        [] {
            // The list is expected to be empty even after a malformed reply. It is filled again so
            // that there is an id to clear the next time.
            CHECK(Temp().use_generate_id_list.empty());
            Temp().use_generate_id_list = {5};
        });
}

TEST_CASE("the list of used field objects is kept after a new login, and cleared for a new account") {
    Game game;
    NewPlayer(game);
    Temp().use_generate_id_list = {1003};
    REQUIRE(Call(game, NewRequest<GenerateSessionAPI>()));
    // The same player still has to report the object after a new login. A new account must not
    // report what another player used.
    CHECK(Temp().use_generate_id_list.size() == 1);
    REQUIRE(Call(game, NewRequest<CreateAccountAPI>()));
    CHECK(Temp().use_generate_id_list.empty());
}

TEST_CASE("all kinds of rewards from the field are added to the player's belongings") {
    Game game;
    NewPlayer(game);
    UseMasterContent({"ItemMaster", "PieceMaster", "StyleMaster", "EquipMaster"});
    // With the money at zero, the check below sees just the two money entries, 5 + 7 = 12, and
    // shows that entries of the same item add up.
    PlayerData().currency = 0;
    size_t equipment = PlayerData().equipments.size();
    ResponceFieldMoveData reply;
    // Id 4001 appears with two item types, once as three pieces and once as a style. The game must
    // go by the type and not by the id alone.
    reply.reward.addItemList = {{.itemType = 12, .itemId = 12000001, .itemNum = 5},
                                {.itemType = 12, .itemId = 12000001, .itemNum = 7},
                                {.itemType = 11, .itemId = 4001, .itemNum = 3},
                                {.itemType = 101, .itemId = 4001, .itemNum = 1},
                                {.itemInsId = 900, .itemType = 102, .itemId = 102001, .itemNum = 1}};
    CallWithReply(game, NewRequest<FieldMoveAPI>(1, std::vector<int>{}), reply);
    CHECK(PlayerData().currency == 12);
    CHECK(SystemUtility::GetItemNum(4001) == 3);
    CHECK(SystemUtility::HasStyle(4001));
    CHECK(PlayerData().equipments.size() == equipment + 1);
}

TEST_CASE("beaten enemies return after some time, or immediately if the player pays gems") {
    Game game;
    auto& player = NewPlayer(game);
    // Set the clock to noon, so that no new day begins during the test: days end at four in the morning.
    GoToTime(game, FromJapanTime(JapanTime(game.server.Now()).Date().AddHours(12)));
    // The third battle is against enemies that are already beaten. It ends normally but gives
    // neither items nor experience, and adds no second entry to the list.
    for (int place : {1001, 2002, 1001}) {
        auto end = Call(game, NewRequest<BattleEndAPI>(place));
        REQUIRE(end);
        CHECK(end->reward.addItemList.empty() == (end->characterExpList.empty()));
    }
    auto list = [&] { return Call(game, NewRequest<GetRepopEnemyAPI>())->repopEnemyDataList; };
    REQUIRE(list().size() == 2);
    CHECK(list()[1].fieldId == 2);
    CHECK(list()[1].enemyId == 503);
    CHECK(list()[1].repopTime > list()[0].repopTime);

    player.info.stone = {.paidStone = 20, .freeStone = 4};
    Refresh(game);
    REQUIRE(Call(game, NewRequest<ResetReceiveDateAPI>(2002, 2)));
    // An early return costs 10 gems, free ones first: 4 free and 6 paid, which leaves 14.
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == 14);
    CHECK(list().size() == 1);
    // These enemies have already returned, so a second payment for them is refused. The 14 paid
    // gems would have been enough.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<ResetReceiveDateAPI>(2002, 2), ""));
    auto all = Call(game, NewRequest<AllResetReceiveDateAPI>());
    REQUIRE(all);
    CHECK(all->userOnceDailyFieldObjace.size() == 1);
    // One group of enemies was left to bring back, so this costs another 10 gems.
    CHECK(PlayerData().paid_stone == 4);
    CHECK(list().empty());
    CheckMalformedReplies(
        game, ToJson(*all), [] { return NewRequest<AllResetReceiveDateAPI>(); }, FieldState, [] {});
}

TEST_CASE("beaten enemies and taken objects return if the clock is set back by a day or more") {
    constexpr int enemies = 1001, thing = 1003;
    Game game;
    NewPlayer(game);
    // This does more than ask: each call fights the enemies and examines the object, so a second
    // call in the same round finds both used up.
    const auto is_paid = [&] {
        return std::pair(
            !Call(game, NewRequest<BattleEndAPI>(enemies))->characterExpList.empty(),
            !Call(game, NewRequest<AdjectFieldAPI>(std::vector{thing}))->reward.addItemList.empty());
    };
    // Moving to field 1 without used objects changes nothing there, and the reply lists what is
    // gone at the moment.
    const auto away = [&] {
        return Call(game, NewRequest<FieldMoveAPI>(1, std::vector<int>{}))
            ->onceFieldGenerateIdDataList.size();
    };
    // Enemies that are beaten at 3:57 return five minutes later, when the game's next day has already begun
    // (at 4:00). The server must not mistake this for a clock that was set back.
    const DateTime night = JapanTime(game.server.Now()).Date().AddMinutes(24 * 60 + 3 * 60 + 57);
    // The first round plays at 3:57 itself. The second goes back one day from there, and the third
    // another 365 days. Each later round thus begins with enemies and an object that were used at
    // a later time.
    for (const int days : {0, 1, 366}) {
        CAPTURE(days);
        GoToTime(game, FromJapanTime(night.AddDays(-days)));
        CHECK(away() == 0);
        CHECK(is_paid() == std::pair(true, true));
        CHECK(away() == 2);
        CHECK(is_paid() == std::pair(false, false));
    }
}
