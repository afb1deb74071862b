/*
 * Plays co-op quests against the local server and checks teams, rewards, stamina, equipment and
 * history. Begin creates a team and starts a quest, after which a test reports the end and looks
 * at the reply. Results are compared in two places, in the game's data and in the server's
 * PlayerAccount, which some tests edit directly to skip waiting or to set up a state. Most
 * expected numbers are written as sums, so that each part of a reward or a stamina count can be
 * followed.
 */
#include "game/data/master/ItemRows.h"
#include "game/net/api/CoopAPI.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;

namespace {

constexpr int coopStamina = 1000003;
constexpr int eventItem = 4000002;
constexpr int beatOpponents = 100102;

// Puts the gems and items into one text, so a single comparison shows whether a reply has changed
// any of them.
std::string CoopState() {
    std::string text = fmt::format("{} {}", PlayerData().free_stone, PlayerData().paid_stone);
    for (auto& item : PlayerData().item)
        text += fmt::format(" {}x{}", item.item_id, item.count);
    return text;
}

// Creates a team with the player as its host, and starts the quest.
const ResponceCoopQuestStart* Begin(Game& game, int questId, const localserver::PlayerAccount& host,
                                    const std::string& guest = "") {
    // Without a guest, the second member is sent with an empty user id, and the player is alone in
    // the team.
    auto key = Call(game, NewRequest<MultiCoopCreateCoopKeyApi>(
                              questId, CoopPartyData{.hostUser = {host.userId}, .tgt1User = {guest}}));
    REQUIRE(key);
    auto start = Call(game, NewRequest<MultiCoopQuestStartApi>(questId, key->coopKey, "room"));
    REQUIRE(start);
    return start;
}

}

TEST_CASE("friends can play a co-op quest together, and each player is rewarded") {
    Game game;
    UseMasterContent({"ItemMaster"});
    // The guest's id and session are copied now, because the game holds one player at a time and
    // the next NewPlayer replaces this one. The session is needed again at the end, to act as the
    // guest.
    std::string guest = NewPlayer(game).userId, guestSession = PlayerData().web.session_token;
    // Without its device token, the game no longer counts as the guest's device, so the next call
    // creates a second account.
    PlayerData().web.device_token.clear();
    auto& player = NewPlayer(game);
    auto list = Call(game, NewRequest<MultiCoopQuestListApi>());
    REQUIRE(list);
    REQUIRE(list->questGroups.size() == 2);
    CHECK(list->questGroups[0].staminaInfo.itemNum == 100);
    CHECK_FALSE(list->questGroups[0].questList.at(0).clear);
    REQUIRE(list->styleList.size() == 1);

    auto start = Begin(game, 60002, player, guest);
    REQUIRE(start->waveList.size() == 3);
    CHECK(start->waveList[1].GetEnemyGroupId() == 50012);
    // Kept as a copy, because the quests started later get teams of their own. The history and the
    // guest's report at the end refer to this first team.
    std::string key = player.coop.coopKey;
    auto team = Call(game, NewRequest<MultiCoopGetCoopPartyApi>(key));
    REQUIRE(team);
    CHECK(team->hostCharacter.userId == player.userId);
    CHECK(team->hostCharacter.styleId == list->styleList[0].styleId);
    CHECK(team->hostCharacter.skillList.size() > 1);
    CHECK(team->tgt1Character.userId == guest);
    CHECK(team->tgt2Character.userId.empty());
    Refresh(game);
    CHECK(PlayerData().coop_quest_data.questId == 60002);

    auto end = Call(game, NewRequest<MultiCoopQuestEndApi>(1, 150));
    REQUIRE(end);
    CHECK(end->evaluation == 2);
    CHECK(end->canRematch);
    CHECK(end->firstReward.addItemList.size() == 1);
    CHECK(end->questReward.addItemList.at(0).itemNum == 10);
    // Compares the game's count with the server's without a refresh, so the game must have booked
    // the reward from the reply.
    CHECK(SystemUtility::GetItemNum(eventItem) == player.Count(eventItem));
    // The quest is already over, so a second report of its end must be refused. Otherwise one
    // victory could be rewarded repeatedly.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<MultiCoopQuestEndApi>(1, 150), ""));
    Begin(game, 60002, player);
    // The same quest is won for the second time, so the reward for the first victory must be
    // missing.
    CHECK(Call(game, NewRequest<MultiCoopQuestEndApi>(1, 100))->firstReward.addItemList.empty());
    Begin(game, 60001, player);
    // The first argument is 0 here, which reports a defeat, and there is no quest reward.
    CHECK(Call(game, NewRequest<MultiCoopQuestEndApi>(0, 180))->questReward.addItemList.empty());
    Refresh(game);
    CHECK(PlayerData().coop_quest_data.questId == 0);
    CHECK(SystemUtility::GetItemNum(coopStamina) == 80);
    CHECK(SystemUtility::GetItemNum(eventItem) == 30);
    // The mission counts the enemies in all three waves of both victories, but none of the lost quest.
    CHECK(MissionProgress(player, beatOpponents) == 2 * (3 + 2 + 2));

    // Lost quests are part of the history too: two runs of 60002 and one of 60001 make 3.
    CHECK(Call(game, NewRequest<MultiCoopQuestHistoryApi>())->coopQuestHistoryList.size() == 3);
    CHECK(Call(game, NewRequest<MultiCoopQuestHistoryApi>(602))->coopQuestHistoryList.empty());
    auto members = Call(game, NewRequest<MultiCoopMemberHistoryApi>(key));
    REQUIRE(members);
    CHECK(members->tgt1User.userId == guest);
    auto profile = Call(game, NewRequest<MultiCoopProfileApi>(guest));
    REQUIRE(profile);
    CHECK(profile->userData.friendCode == members->tgt1User.friendCode);
    CHECK_FALSE(Call(game, NewRequest<MultiCoopNetAuthKey>())->authkey.empty());

    // Each member of the team reports the result separately.
    PlayerData().web.session_token = guestSession;
    // The game now acts as the guest and uses the key of the first team. The host's report must
    // not have closed the quest for the guest.
    REQUIRE(Call(game, NewRequest<MultiCoopQuestStartApi>(60002, key, "room")));
    REQUIRE(Call(game, NewRequest<MultiCoopQuestEndApi>(1, 150)));
    CHECK(MissionProgress(game.server.accounts.GetBySession(guestSession), beatOpponents) == 3 + 2 + 2);
}

TEST_CASE("the reward for an event's co-op quest depends on the beaten enemies") {
    Game game;
    auto& player = NewPlayer(game);
    Begin(game, 60011, player);
    auto end = Call(game, NewRequest<EventMultiCoopQuestEndApi>(1, 200, std::vector<int>{501, 501, 503}));
    REQUIRE(end);
    CHECK(end->defeat == 3);
    CHECK(MissionProgress(player, beatOpponents) == 3);
    CHECK(end->point.itemId == eventItem);
    // Each enemy 501 gives 3 points and enemy 503 gives 25. With a further 30 the sum is 61, the
    // base of the calculation below.
    CHECK(end->point.itemNum == 3 + 3 + 25 + 30);
    CHECK(end->entryConsumeItem.itemId == coopStamina);
    CHECK(end->entryConsumeItem.itemNum == 90);

    // The event favours a style and a piece of equipment. Using them increases the points of the next quest.
    player.Give(int(ItemType::Style), 4001, 1);
    player.Give(int(ItemType::Equip), 102005, 1);
    // back() is the piece that was given just before, so nothing else may be added to the list in
    // between.
    player.coop.styles = {{.styleId = 4001, .slot1EquipInsId = player.info.equipList.back().equipInsId}};
    Begin(game, 60011, player);
    end = Call(game, NewRequest<EventMultiCoopQuestEndApi>(1, 200, std::vector<int>{501, 501, 503}));
    REQUIRE(end);
    // The bonuses of 50 and 10 percent are added up first. 61 * 60 / 100 is 36 in whole numbers,
    // so 97 points are expected.
    CHECK(end->point.itemNum == 61 + 61 * (50 + 10) / 100);
}

TEST_CASE("the player can choose a character style for co-op quests and change that character's equipment") {
    Game game;
    auto& player = NewPlayer(game);
    for (int id : {102001, 102101})
        player.Give(int(ItemType::Equip), id, 1);
    int style = player.info.styleList[1].styleId;
    REQUIRE(Call(game, NewRequest<MultiCoopChangeMemberApi>(0, style)));
    // Each pair is a slot and the id of a piece. The request sends ordinary and memory slots in
    // separate lists, so slot 6 becomes memory slot 1 while slot 2 keeps its number.
    auto dress = NewRequest<MultiCoopChangeEquipApi>(0, std::vector<StyleEquipData>{{2, 1}, {6, 2}});
    CHECK(dress->requestParam().memoryEquipList.at(0).slotNum == 1);
    REQUIRE(Call(game, dress));
    REQUIRE(Call(game, NewRequest<MultiCoopChangeCostumeApi>(
                           0, std::vector<UserInfo::CostumeData>{{9004, true}}, std::vector<int>{})));
    REQUIRE(Call(game, NewRequest<MultiCoopChangeAbilityApi>(0, std::vector<int>{20018})));
    // Two refused changes, a style that the player doesn't have and a member other than 0. The
    // list is loaded after them, so it also shows that they left the earlier choice alone.
    CHECK_FALSE(CallWithRawReply(game, NewRequest<MultiCoopChangeMemberApi>(0, 77), ""));
    CHECK_FALSE(CallWithRawReply(game, NewRequest<MultiCoopChangeMemberApi>(1, style), ""));
    auto list = Call(game, NewRequest<MultiCoopQuestListApi>());
    REQUIRE(list);
    auto& brought = list->styleList.at(0);
    CHECK(brought.styleId == style);
    CHECK(brought.slot2EquipInsId == 1);
    CHECK(brought.memorySlot1EquipInsId == 2);
    CHECK(brought.costumeList.at(0).costumeId == 9004);
    CHECK(brought.abilityIdList == std::vector<int>{20018});
    Refresh(game);
    CHECK(GameDataAccessor::instance()->GetEquipParameter(1)->partyUseStatus ==
          std::vector<std::string>{"300"});
}

TEST_CASE("co-op stamina recovers with time, or for gems") {
    Game game;
    UseMasterContent({"ItemMaster"});
    auto& player = NewPlayer(game);
    auto recover = [] { return NewRequest<MultiEventBattleRecoverAPI>(602); };
    // The stamina is full at first, so it can't be refilled.
    CHECK_FALSE(CallWithRawReply(game, recover(), ""));
    REQUIRE(Call(game, NewRequest<MultiCoopQuestListApi>()));
    player.Take(int(ItemType::QuestConsump), coopStamina, 95);
    // 100 - 95 leaves 5. Moving the stored time back by 11 minutes has the effect of waiting that
    // long. One point returns every 5 minutes, so 2 are added and the count is 7, with one minute
    // left over.
    player.staminaTimes[601] -= 11 * 60 * 1000;
    auto info = Call(game, NewRequest<MultiCoopQuestListApi>())->questGroups[1].staminaInfo;
    CHECK(info.itemNum == 7);
    // 93 points are missing. The next one arrives at nextRecoverTime, and the other 92 take 300
    // seconds each.
    CHECK(info.maxRecoverTime - info.nextRecoverTime == 92 * 300 * 1000);

    // Free gems are used up before paid ones. The refill costs 50, so all 30 free gems and 20 of
    // the 100 paid ones go, which is why two items are listed as consumed. The stamina rises from
    // 7 to 57.
    player.info.stone = {.paidStone = 100, .freeStone = 30};
    Refresh(game);
    auto reply = Call(game, recover());
    REQUIRE(reply);
    CHECK(reply->consumeItemList.size() == 2);
    CHECK(PlayerData().free_stone == 0);
    CHECK(PlayerData().paid_stone == 80);
    CHECK(SystemUtility::GetItemNum(coopStamina) == 57);
    // The valid reply is the starting point for the malformed ones, and CoopState shows whether
    // they altered the player's gems or items. A new request is made for each try.
    CheckMalformedReplies(game, ToJson(*reply), recover, CoopState, [] {});
}

TEST_CASE("co-op stamina still recovers after the clock was set back") {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    Game game;
    auto& player = NewPlayer(game);
    const auto stamina = [&] {
        return Call(game, NewRequest<MultiCoopQuestListApi>())->questGroups.at(0).staminaInfo.itemNum;
    };
    REQUIRE(stamina() == 100);
    player.Take(int(ItemType::QuestConsump), coopStamina, 50);
    // The steps add up, since the clock isn't put right in between. The stamina starts at 50, so
    // the few recovered points stay well below the limit of 100, which would hide a missing
    // recovery.
    for (const int64_t back : {day, 365 * day}) {
        CAPTURE(back);
        game.server.api.clockOffset -= back;
        // This request lets the server notice that its stored time now lies in the future. If it
        // kept that time, no stamina would return until the clock had caught up, a day or a year
        // later. After 11 more minutes, two full intervals of 5 minutes must have counted.
        const int had = stamina();
        game.server.api.clockOffset += 11 * 60 * 1000;
        CHECK(stamina() == had + 2);
    }
}
