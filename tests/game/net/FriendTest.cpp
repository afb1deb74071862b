/*
 * Checks the friend and profile requests of players who share one Game. The game holds the data
 * and session of one player at a time, so Friend stores a session token and puts it back before
 * each request, which makes the server answer as that player. Friendship is judged by asking the
 * server for the friend list, not by data in the game. The profile test has a single player and
 * checks what the game shows after each edit.
 */
#include "game/net/api/FriendAPI.h"
#include "game/net/api/ProfileAPI.h"
#include "game/platform/BattlePower.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

using Codes = std::vector<int64_t>;

// One of two players who become friends. Both play in the same `Game`, each with a session of their own.
struct Friend {
    // The friend code has to be read right here, because the next new player replaces the contents
    // of PlayerData().
    explicit Friend(Game& started) : game(started), session(NewPlayer(game).sessionToken) {
        code = PlayerData().user.friend_code;
    }
    // Switches only the session token. The rest of PlayerData() stays as the last replies left it,
    // whoever they were for. If the request fails, error holds the server's error code.
    template <class Api, class... Args> auto Send(Args... args) {
        PlayerData().web.session_token = session;
        return Call(game, NewRequest<Api>(args...), &error);
    }
    // Relies on the friend list request to succeed, as the reply is used without a check.
    bool Knows(int64_t other) {
        return std::ranges::any_of(Send<FriendListAPI>()->friendList,
                                   [&](auto& known) { return known.friendCode == other; });
    }

    // Must stay declared before session: members are initialized in the order of declaration, and
    // the initial value of session is made with game.
    Game& game;
    std::string session, error;
    int64_t code = 0;
};

}

TEST_CASE("friends see the battle power of a player's party") {
    Game game;
    UseAllMasterContent();
    Friend haru(game), ren(game);
    // Ren was created last, so this loads Ren's data, and the party below is Ren's.
    Refresh(game);
    int power = 0, index = 0;
    for (const auto& member : PlayerData().party.at(0).party_style_parameters)
        power += SystemUtility::CalcPartyBattlePower(member.style_id, 0, index++);
    // The sum is the game's own calculation for each place in the party. The server works out its
    // value separately, and Haru must be shown the same number.
    CHECK(power > 0);
    CHECK(haru.Send<FriendFindAPI>(ren.code)->friendUserData.combatPower == power);
}

TEST_CASE("players can find, befriend, greet and block each other") {
    Game game;
    UseMasterContent({"ItemMaster"});
    Friend haru(game), ren(game);
    const auto found = haru.Send<FriendFindAPI>(ren.code)->friendUserData;
    CHECK(found.friendCode == ren.code);
    CHECK(found.combatPower > 0);
    // No player has the friend code 5.
    CHECK_FALSE(haru.Send<FriendFindAPI>(int64_t(5)));
    CHECK(haru.error == "10012");

    REQUIRE(haru.Send<FriendApplyAPI>(ren.code));
    // A second request to the same player is refused while the first one is waiting.
    CHECK_FALSE(haru.Send<FriendApplyAPI>(ren.code));
    CHECK(haru.error == "10014");
    // The sender finds the request in applyList, the receiver in approvalList.
    CHECK(haru.Send<FriendListAPI>()->applyList.at(0).friendCode == ren.code);
    auto waiting = ren.Send<FriendListAPI>()->approvalList;
    REQUIRE(waiting.size() == 2);
    // The requests come from Haru, and from a simulated player who sends a request to every new player.
    REQUIRE(ren.Send<FriendApprovalAPI>(Codes{waiting[0].friendCode, waiting[1].friendCode}));
    CHECK(haru.Knows(ren.code));
    CHECK(ren.Knows(haru.code));
    // Haru tries to withdraw the accepted request, which an outdated list may still show.
    CHECK_FALSE(haru.Send<FriendUnApplyAPI>(ren.code));
    CHECK(haru.error == "10013");
    CHECK(haru.Knows(ren.code));

    const int points = SystemUtility::GetItemNum(GameDefine::ITEM_FRIEND_POINT);
    // The greeting pays the one who receives it, so it is Ren's reply that brings the friend
    // points.
    REQUIRE(haru.Send<FriendSendGreetingAPI>(Codes{ren.code}));
    auto thanks = ren.Send<FriendReceiveGreetingAPI>(Codes{haru.code});
    REQUIRE(thanks);
    CHECK(thanks->friendPoint.itemNum > 0);
    CHECK(SystemUtility::GetItemNum(GameDefine::ITEM_FRIEND_POINT) > points);

    REQUIRE(ren.Send<FriendBlockAPI>(haru.code));
    // A block by one side ends the friendship for the other side too, and new requests are refused
    // with an error of their own.
    CHECK_FALSE(haru.Knows(ren.code));
    CHECK_FALSE(haru.Send<FriendApplyAPI>(ren.code));
    CHECK(haru.error == "10104");
    REQUIRE(ren.Send<FriendUnblockAPI>(haru.code));
    // Lifting the block doesn't restore the friendship, so Haru has to apply again. This request
    // is still waiting and can be withdrawn, unlike the accepted one above.
    REQUIRE(haru.Send<FriendApplyAPI>(ren.code));
    REQUIRE(haru.Send<FriendUnApplyAPI>(ren.code));
    CHECK(ren.Send<FriendListAPI>()->approvalList.empty());
    auto others = haru.Send<FriendRecommendAPI>();
    REQUIRE_FALSE(others->reccomendedList.empty());
    for (auto& other : others->reccomendedList)
        CHECK(other.friendCode != haru.code);
}

TEST_CASE("after the player edits the profile, the game shows the profile that the server has saved") {
    Game game;
    // The account must own the title that the player chooses further down.
    NewPlayer(game).info.titleList = {17000002};
    auto name = NewRequest<ProfileNameAPI>();
    name->SetRequestParamData("Haru 1~桜");
    // Letters, digits, the space and the tilde become full-width characters before the name is
    // sent, while the kanji stays as it is.
    CHECK(name->requestParam().userName == "Ｈａｒｕ　１～桜");
    // The prepared reply has a different name from the one requested, which shows that the game
    // takes over the server's answer and not its own input.
    CallWithReply(game, name, {{}, "別名"});
    CHECK(PlayerData().user.user_name == "別名");

    auto comment = NewRequest<ProfileCommentAPI>();
    comment->SetRequestParamData("こんにちは");
    REQUIRE(Call(game, comment));
    CHECK(PlayerData().user.comment == "こんにちは");
    auto title = NewRequest<ProfileTitleAPI>();
    title->SetRequestParamData(17000002);
    REQUIRE(Call(game, title));
    auto style = NewRequest<ProfileFavoriteStyleAPI>();
    style->SetRequestParamData(3001);
    REQUIRE(Call(game, style));
    // Title and style are checked after a Refresh, so the values come from the server's account.
    Refresh(game);
    CHECK(PlayerData().user.title_id == 17000002);
    CHECK(PlayerData().user.favorite_style_id == 3001);

    // Builds a new request each time, so that no request object is sent twice.
    auto again = [] {
        auto api = NewRequest<ProfileNameAPI>();
        api->SetRequestParamData("ハル");
        return api;
    };
    CheckMalformedReplies(
        game, ToJson(*Call(game, again())), again, [] { return PlayerData().user.user_name; }, [] {});
}
