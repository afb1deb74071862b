/*
 * Runs gacha requests through the game's API classes against a local server and compares the
 * reply, the game's copy of the player in GameDataAccessor and the server's account, which
 * NewPlayer returns. Tests prepare a situation by writing into that account, or hand the game a
 * reply of their own through CallWithReply. The steps within a test build on each other, because
 * each draw spends gems or tickets that the following checks count on.
 */
#include "game/data/master/ItemRows.h"
#include "game/data/master/ShopRows.h"
#include "game/platform/PlayerCollection.h"
#include "tests/support/CaptureRequest.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

PreparedRequest<GachaDrawAPI> Draw(int gachaId, int count, bool paid = false, bool ticket = false) {
    return NewRequest<GachaDrawAPI>(RequestGachaDrawData{
        .gachaId = gachaId, .usePaidStone = paid, .useGachaTicket = ticket, .count = count});
}

// Describes the belongings that the game knows of, not the server's account. With 3000 free gems,
// no paid ones, two styles and five of item 7, the text is "3000 0 2 5x7".
std::string Holdings() {
    auto& system = *GameDataAccessor::instance()->system;
    std::string text = fmt::format("{} {} {}", system.free_stone, system.paid_stone, system.style.size());
    for (auto& item : system.item)
        text += fmt::format(" {}x{}", item.count, item.item_id);
    return text;
}

// The result points into `list`, so the list must outlive it. It is null if the gacha isn't on the
// list.
const GachaData* Listed(const ResponseGachaListData& list, int gachaId) {
    auto found = std::ranges::find(list.gachaList, gachaId, &GachaData::gachaId);
    return found == list.gachaList.end() ? nullptr : &*found;
}

}

TEST_CASE("a gacha draw costs gems and gives the player new character styles") {
    Game game;
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    size_t styles = player.info.styleList.size();
    auto drawn = Call(game, Draw(1, 10));
    REQUIRE(drawn);
    CHECK(drawn->gachaStyleList.size() == 10);
    // A new player has 3000 free gems, exactly the price of ten draws, so nothing is left.
    CHECK(drawn->remainFreeStone == 0);
    CHECK(drawn->tradePoint == 0);
    CHECK(GameDataAccessor::instance()->system->free_stone == 0);
    auto history = Call(game, NewRequest<GachaHistoryAPI>());
    REQUIRE(history);
    REQUIRE(history->gachaHistory.size() == 1);
    CHECK(history->gachaHistory[0].freeStone == 3000);
    // A draw can bring styles that the player already has. The account's list grows only by those
    // marked as new: if four of the ten are new, it is four entries longer.
    CHECK(player.info.styleList.size() ==
          styles + size_t(std::ranges::count(history->gachaHistory[0].gachaStyleList, true,
                                             &GachaStyleData::newStyle)));
    // The gems don't suffice for another draw, and a refused draw isn't recorded.
    CHECK_FALSE(CallWithRawReply(game, Draw(1, 1), ""));
    // The ten styles drawn together form a single record.
    CHECK(player.purchases.draws.size() == 1);

    // The first draw of a day has its own price, in paid gems.
    player.info.stone.paidStone = 350;
    drawn = Call(game, Draw(4, 1, true));
    REQUIRE(drawn);
    // The price was 50: 350 - 50 = 300.
    CHECK(drawn->remainPaidStone == 300);
    CHECK(drawn->tradePoint == 1);
    auto list = Call(game, NewRequest<GachaListAPI>());
    REQUIRE(list);
    CHECK(Listed(*list, 4)->discounted);
    CHECK_FALSE(Listed(*list, 1)->discounted);
    CHECK(Listed(*list, 4)->tradePoint == 1);
    // Gacha 6 isn't on the list at all, so Listed returns null here instead of an entry to look
    // into.
    CHECK_FALSE(Listed(*list, 6));

    player.Give(int(ItemType::GachaTicket), 13000001, 11);
    drawn = Call(game, Draw(2, 10, false, true));
    REQUIRE(drawn);
    // Each draw takes one ticket, so 10 of the 11 are used. The paid gems stay at 300.
    CHECK(drawn->remainGachaTicket.itemNum == 1);
    CHECK(drawn->remainPaidStone == 300);
}

TEST_CASE("if the game repeats a gacha request after a lost reply, the server doesn't draw again") {
    Game game;
    auto& player = NewPlayer(game);
    auto request = CaptureRequest(game, [] { return Draw(1, 1); });
    auto again = game.server.api.Answer(request, "/gacha/draw");
    CHECK(player.purchases.draws.size() == 1);
    auto drawn = FromJson<ResponseGachaDrawData>(ApiCipher::Get().Decrypt(again.body));
    // The repeated request must bring the style that the account recorded, not an empty reply or
    // another style.
    CHECK(drawn.gachaStyleList.at(0) == player.purchases.draws[0].gachaStyleList.at(0).styleId);
    // This new request asks for the same gacha and count as the captured one, yet it counts as a
    // second draw. The server therefore can't recognise repeats by these two values alone.
    REQUIRE(Call(game, Draw(1, 1)));
    CHECK(player.purchases.draws.size() == 2);
}

TEST_CASE("the player can buy a character style with gacha points, and unused points later become medals") {
    Game game;
    auto& player = NewPlayer(game);
    player.purchases.gachas[4].tradePoint = 250;
    player.purchases.gachas[6].tradePoint = 30;
    auto traded = Call(game, NewRequest<GachaTradeAPI>(RequestGachaTradeData{.gachaId = 4, .styleId = 4001}));
    REQUIRE(traded);
    constexpr int offer = 402;
    const auto* row = game.server.Find<&PointChangeLineupMasterData::point_change_lineup_id>(
        "PointChangeLineupMaster", offer);
    // The price comes from the server's own table, so the test doesn't depend on its exact value,
    // as long as 250 points cover it.
    CHECK(traded->tradePoint == 250 - row->need_point);
    CHECK(traded->remainCount == 0);
    CHECK(traded->tradeItemList.newCharacterIdList == std::vector<int>{4});
    CHECK(std::ranges::count(traded->tradeItemList.addItemList, int(ItemType::Piece),
                             &InsItemData::itemType) == 1);

    auto expired = NewRequest<GachaExpiredAPI>();
    auto reply = Call(game, expired);
    REQUIRE(reply);
    REQUIRE(reply->convertedMedalList.size() == 1);
    // Each point becomes one medal. Gacha 4 doesn't appear in the list, which has only this entry.
    CHECK(reply->convertedMedalList[0].convertedMedal == 30);
    expired->SetRequestParamData();
    reply = Call(game, expired);
    REQUIRE(reply);
    CHECK(reply->convertedMedalList.empty());
}

TEST_CASE(
    "the player receives a character style bought with gacha points even if the server's reply is empty") {
    Game game;
    NewPlayer(game);
    // The reply below names neither style nor character, so the game has to work out from its own
    // tables which character belongs to the style.
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterMaster", "SkillSetMaster"});
    constexpr int style = 4001, character = 4;
    // The last check would prove nothing if the player had the character from the start.
    REQUIRE_FALSE(SystemUtility::HasCharacter(character));
    CallWithReply(game, NewRequest<GachaTradeAPI>(RequestGachaTradeData{.gachaId = 4, .styleId = style}), {});
    CHECK(SystemUtility::HasStyle(style));
    CHECK(SystemUtility::HasCharacter(character));
}

TEST_CASE("gacha rates add up to 100 %, and the tenth draw brings a character style of rarity SR or higher") {
    Game game;
    NewPlayer(game);
    auto api = NewRequest<GachaDetailAPI>(99);
    api->SetRequestParamData(1);
    auto detail = Call(game, api);
    REQUIRE(detail);
    for (auto* rates : {&detail->normalStyleRateList, &detail->fixStyleRateList}) {
        float sum = 0;
        for (auto& rate : *rates)
            sum += rate.gachaRate;
        // Rates are in thousandths of a percent, so 100000 is 100 %. A float holds whole numbers
        // of this size exactly, so the sum can be compared without a tolerance if the rates are
        // whole.
        CHECK(sum == 100000);
    }
    // The tenth draw is guaranteed to bring at least an SR style.
    CHECK(detail->normalRarityRateList.front().rarity == 1);
    // Each list begins with its lowest rarity, so it is enough to look at the first entry.
    CHECK(detail->fixRarityRateList.front().rarity == 2);
}

TEST_CASE("malformed gacha replies don't change the player's belongings") {
    Game game;
    auto& player = NewPlayer(game);
    player.info.stone.freeStone = 300;
    auto reply = Call(game, Draw(1, 1));
    REQUIRE(reply);
    // The valid reply is the pattern for the malformed ones. The lambda makes a new request
    // whenever one is needed, and Holdings provides the text that must stay the same.
    CheckMalformedReplies(game, ToJson(*reply), [] { return Draw(1, 1); }, Holdings, [] {});
}
