/*
 * Checks that a request sent twice is carried out once, and that the game's own record of
 * possessions, updated from replies, agrees with the server's. BeginWell builds a rich account, a
 * case's prepare adds the state that its request needs, and ask builds the request without sending
 * it. PlayerAccount is the server's record, and direct edits to it reach the game's data only with
 * a later Refresh. The order is therefore edit, refresh, snapshot, send twice, snapshot, refresh
 * and compare. The last test feeds prepared replies to two requests and checks the experience
 * worked out from them.
 */
#include "engine/device/PlatformServices.h"
#include "game/data/master/ItemRows.h"
#include "game/net/api/ArenaAPI.h"
#include "game/net/api/BillingAPI.h"
#include "game/net/api/CoopAPI.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/net/api/DailyQuestAPI.h"
#include "game/net/api/EquipmentAPI.h"
#include "game/net/api/EventBattleAPI.h"
#include "game/net/api/FieldAPI.h"
#include "game/net/api/FriendAPI.h"
#include "game/net/api/GachaAPI.h"
#include "game/net/api/GrowthAPI.h"
#include "game/net/api/MissionAPI.h"
#include "game/net/api/PresentAPI.h"
#include "game/net/api/ProfileAPI.h"
#include "game/net/api/ShopAPI.h"
#include "game/net/api/StoryQuestAPI.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/net/api/UnionStruggleAPI.h"
#include "game/platform/GameDefine.h"
#include "game/platform/ItemHoldings.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"
#include "tests/support/Replies.h"

using namespace solvane;
using namespace solvane::ClientAPI;
using localserver::PlayerAccount;

namespace {

using Ids = std::vector<int>;
using Pieces = std::vector<int64_t>;
constexpr int style = 1001, character = 1;

// Creates an account with the items that the requests below cost, and with a finished daily quest.
PlayerAccount& BeginWell(Game& game) {
    UseMasterContent({"AnotherCharacterMaster", "ArenaTicketGradeMaster", "BattleEventMaster",
                      "BattleEventQuestMaster", "CharacterLevelMaster", "DailyQuestMaster",
                      "EquipLevelMaster", "EquipMaster", "EventStaminaMaster", "FieldBuffItemMaster",
                      "HonourMaster", "ItemMaster", "PieceMaster", "PlayerRankMaster", "SkillSetMaster",
                      "StyleLevelMaster", "StyleMaster"});
    PlayerAccount& player = NewPlayer(game);
    // The first entry is written as std::tuple so that the list's element type can be deduced from
    // it. The entries after it can then be plain braces.
    for (auto [type, id, count] : {std::tuple(ItemType::Experience, GameDefine::ITEM_CHARACTER_EXP, 900),
                                   {ItemType::Experience, GameDefine::ITEM_STYLE_EXP, 900},
                                   {ItemType::Currency, GameDefine::ITEM_MONEY, 900000},
                                   {ItemType::Piece, style, 900},
                                   {ItemType::SkillAbilityUpgrade, 14000001, 900},
                                   {ItemType::SkillAbilityUpgrade, 14000002, 900},
                                   {ItemType::EquipUpgrade, 16000001, 900},
                                   {ItemType::FriendPoint, 7000001, 900},
                                   {ItemType::GachaTicket, 13000001, 11},
                                   {ItemType::EventMarathonSkipTicket, 29000001, 5},
                                   {ItemType::QuestSkipTicket, GameDefine::ITEM_DAILY_QUEST_SKIP_TICKET, 5}})
        player.Give(int(type), id, count);
    // Equipment is kept as separate pieces, each with its own id. The equipment cases name pieces
    // 1, 2 and 3, so a different number or order of gifts here could change what those ids refer
    // to.
    for (int i = 0; i < 6; ++i)
        player.Give(int(ItemType::Equip), 102001, 1);
    player.info.stone = {.paidStone = 900, .freeStone = 3000};
    // The case "gacha's points" trades points of gacha 4 for a style and relies on this amount.
    player.purchases.gachas[4].tradePoint = 250;
    player.purchases.gachas[6].tradePoint = 30;
    player.field.stagePoints[40001] = 700;
    // The cases that skip a daily quest name quest 30001, which is entered here as already
    // cleared.
    player.info.questStatusList.push_back({30001, int(QuestTypes::Daily), int(QuestStatusType::Clear)});
    // Collects the login bonus before any case takes its first snapshot, so that what it gives
    // can't be mistaken for the effect of the request under test.
    REQUIRE(Call(game, NewRequest<LoginBonusAPI>()));
    return player;
}

// Has the server create a team with the player as host and no guests, and returns the key that the
// start of a co-op quest asks for.
std::string CoopKey(Game& game, const PlayerAccount& player, int questId) {
    auto team = NewRequest<MultiCoopCreateCoopKeyApi>(questId, CoopPartyData{.hostUser = {player.userId}});
    return Call(game, team)->coopKey;
}

size_t StepsOf(int quest) {
    // The master column is compared as text, so the quest's number is turned into a string first.
    // A quest without steps gives 0.
    return size_t(std::ranges::count(MasterColumn("QuestStepMaster.questId"), std::to_string(quest)));
}

// One request to be sent twice. Both members are plain function pointers, so the lambdas in the
// table can't capture anything and get what they need as arguments.
struct Case {
    const char* name;
    // Brings the account into the state that the request needs.
    void (*prepare)(Game&, PlayerAccount&);
    // Runs after prepare and the refresh that follows it, so it can read ids from the account that
    // did not exist before, such as those of presents. It must not send the request itself.
    EndpointPtr (*ask)(PlayerAccount&);
};

// For requests that need no more than what BeginWell gives.
constexpr auto nothing = [](Game&, PlayerAccount&) {};

// Leaves room for only a few more medals, team points and gems, so that rewards exceed the limits.
void FillBags(Game&, PlayerAccount& player) {
    constexpr int room = 5;
    // The gift is the free space minus the room to leave. With space for 1000 medals the player
    // gets 995, and a reward of more than 5 no longer fits. The space is measured at the time of
    // the call, so anything that gives or takes these items has to come before it.
    for (const auto& [type, id] : {std::pair(ItemType::Medal, GameDefine::ITEM_MEDAL),
                                   {ItemType::TeamConflictPoint, 24000001},
                                   {ItemType::Stone, GameDefine::ITEM_FREE_GEM}})
        player.Give(int(type), id, SystemUtility::GetItemSpace(int(type), id) - room);
}

void EndSeason(Game& game, PlayerAccount& player) {
    // The login makes the server set up a season with teams. The code below needs that season's id
    // and teams, so it can't come first.
    REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
    constexpr int year = 100;
    // Moves the season into the past, so that the next login finds a finished one with points to
    // be rewarded. An id of 2405 would become 2305. The old id and teams are read while the new
    // value is being built, before the assignment replaces them. Fields that aren't named here go
    // back to their defaults.
    player.teamSeason = {.seasonId = player.teamSeason.seasonId - year,
                         .point = 2500,
                         .battleCount = 3,
                         .teams = player.teamSeason.teams};
}

// Each case gets a game and an account of its own, so the order of the table doesn't matter and no
// case can rely on what another one did. Several cases differ only in prepare: with full bags, the
// same request must also cope with rewards that don't fit.
const Case cases[] = {
    {"arena battle",
     [](Game& game, PlayerAccount& player) {
         player.info.ticketList = {{.ticketId = "shared",
                                    .enemyIdList = {501, 502},
                                    .bossEnemyId = 503,
                                    .getType = int(ArenaTicletGetType::Share),
                                    .grade = 2}};
         // The ticket was written straight into the server's account. The game has to load it
         // before it starts a battle with it.
         Refresh(game);
         REQUIRE(Call(game, NewRequest<ArenaStartBattleAPI>("shared", false)));
         // The request that ends the battle doesn't take a ticket's id as an argument, so the id
         // is left in the game's temporary data.
         GameDataAccessor::instance()->temp->arena_ticket_id = "shared";
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ArenaEndBattleAPI>(false); }},
    {"arena ticket", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ArenaCreateTicketAPI>(true); }},
    {"gems for money", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         auto api = NewRequest<BillingPurchaseAPI>();
         const std::string paid = R"({"orderId":"first","productId":"solvane.gem_2000"})";
         // The signature is made from the very text that is sent along with it. Both have to come
         // from the same string, since a signature fits only the exact text, down to its spaces.
         api->SetRequestParamData(3, paid, Store::Signature(paid), "", "first", "JPY", "3900", 2, 0);
         return api;
     }},
    {"co-op quest",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<MultiCoopQuestListApi>()));
         REQUIRE(Call(game, NewRequest<MultiCoopQuestStartApi>(60011, CoopKey(game, player, 60011), "room")));
     },
     [](PlayerAccount&) -> EndpointPtr {
         // The beaten enemies are listed one by one, so an enemy that was beaten twice appears
         // twice.
         return NewRequest<EventMultiCoopQuestEndApi>(1, 200, Ids{501, 501, 503});
     }},
    {"co-op stamina",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<MultiCoopQuestListApi>()));
         // Full stamina can't be refilled, so most of it is taken away first. Otherwise the server
         // would refuse the request and nothing would change.
         player.Take(int(ItemType::QuestConsump), 1000003, 70);
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<MultiEventBattleRecoverAPI>(602); }},
    {"birthday", nothing, [](PlayerAccount&) -> EndpointPtr { return NewRequest<BirthdayEventAPI>(90031); }},
    {"birthday with full bags", &FillBags,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<BirthdayEventAPI>(90031); }},
    {"advertisement", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<GetAdvertisementRewardAPI>(); }},
    {"field battle",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30001, 0))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<BattleEndAPI>(3102); }},
    // Use a quest without a daily limit. With a limit, the game's number of remaining tries would differ from
    // the server's until a later request.
    {"won daily quest",
     [](Game& game, PlayerAccount&) {
         // Starts the quest and wins its battle here, so that the snapshots enclose nothing but
         // the end of the quest.
         REQUIRE(Call(game, NewRequest<StartDailyQuestAPI>(30051, 0)));
         REQUIRE(Call(game, NewRequest<BattleEndAPI>(3113)));
     },
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<EndDailyQuestAPI>(1, 30, 500, std::vector<SkillUseStatus>{});
     }},
    {"skipped daily quest", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<SkipDailyQuestAPI>(30001, 1, 2); }},
    {"tries of daily quests",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<SkipDailyQuestAPI>(30001, 1, 2))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<DailyQuestRecoverAPI>(1, 2); }},
    {"equipment's level", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<EquipmentLevelUpAPI>(1, Pieces{2, 3}); }},
    {"equipment's limit",
     [](Game& game, PlayerAccount&) {
         // Uses up pieces 2 and 3 to raise piece 1 before its limit is changed. This belongs to
         // prepare, because the lost pieces would otherwise count as a change made by the request
         // under test.
         REQUIRE(Call(game, NewRequest<EquipmentLevelUpAPI>(1, Pieces{2, 3})));
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<EquipmentLevelReleaseAPI>(1); }},
    {"equipment's ability", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<EquipmentExtraAbilityUpgradeAPI>(1, Pieces{2}); }},
    {"start of an event's battle",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<EventBattleGetInfoAPI>(1))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<EventBattleStartBattleAPI>(1, 40001); }},
    {"event's battle",
     [](Game& game, PlayerAccount&) {
         REQUIRE(Call(game, NewRequest<EventBattleGetInfoAPI>(1)));
         // The battle has to be running before its end can be reported, and its start changes
         // possessions by itself, as the case above shows. It is therefore over before the first
         // snapshot.
         REQUIRE(Call(game, NewRequest<EventBattleStartBattleAPI>(1, 40001)));
     },
     [](PlayerAccount&) -> EndpointPtr {
         // The round brackets matter: this is a list of 40 enemies with the id 501. With braces it
         // would be a list of the two numbers 40 and 501.
         return NewRequest<EventBattleEndBattleAPI>(1, 40001, Ids(40, 501));
     }},
    {"skipped event's battles",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<EventBattleGetInfoAPI>(1))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<EventBattleSkipAPI>(1, 40001, 3); }},
    {"what was used in a field", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<FieldMoveAPI>(2, Ids{1003}); }},
    {"what is picked up", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<AdjectFieldAPI>(Ids{1003}); }},
    {"return of an enemy",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<BattleEndAPI>(2002))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ResetReceiveDateAPI>(2002, 2); }},
    {"return of all enemies",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<BattleEndAPI>(2002))); },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<AllResetReceiveDateAPI>(); }},
    {"greeting from a friend",
     [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<FriendListAPI>())); },
     [](PlayerAccount& player) -> EndpointPtr {
         // Takes the greetings as they stand in the server's account after prepare has asked for
         // the list of friends.
         return NewRequest<FriendReceiveGreetingAPI>(player.friends.greetings);
     }},
    {"greeting", [](Game& game, PlayerAccount&) { REQUIRE(Call(game, NewRequest<FriendListAPI>())); },
     [](PlayerAccount& player) -> EndpointPtr {
         return NewRequest<FriendSendGreetingAPI>(player.friends.friends);
     }},
    {"gacha for gems", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<GachaDrawAPI>(RequestGachaDrawData{.gachaId = 1, .count = 10});
     }},
    {"gacha for tickets", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<GachaDrawAPI>(
             RequestGachaDrawData{.gachaId = 2, .useGachaTicket = true, .count = 10});
     }},
    {"gacha's points", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         // Pays with the trade points that BeginWell puts into gacha 4.
         return NewRequest<GachaTradeAPI>(RequestGachaTradeData{.gachaId = 4, .styleId = 4001});
     }},
    {"medals of a gacha that is over", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<GachaExpiredAPI>(); }},
    {"the same with full bags", &FillBags,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<GachaExpiredAPI>(); }},
    {"character's level", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         // Uses 60 of the 900 items that BeginWell gives, so the count can't run out and the
         // change stays visible.
         return NewRequest<CharacterUpgradeAPI>(
             character, ItemData{int(ItemType::Experience), GameDefine::ITEM_CHARACTER_EXP, 60});
     }},
    {"style's level", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<StyleUpgradeAPI>(
             style, ItemData{int(ItemType::Experience), GameDefine::ITEM_STYLE_EXP, 600});
     }},
    {"awakening", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<StylePotentialAPI>(style, 2); }},
    {"ability", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<PassiveSkillLearningAPI>(style, 10018); }},
    {"mission", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<MissionGetAPI>(Ids{100201}); }},
    {"presents",
     [](Game& game, PlayerAccount& player) {
         // Mixes kinds of items that are booked in different ways: gems, experience, equipment, a
         // style and pieces. The last two presents are equal on purpose. They must be kept apart
         // by their ids and both be counted, which makes 10 pieces and not 5.
         for (const ItemData& item : {ItemData{int(ItemType::Stone), GameDefine::ITEM_FREE_GEM, 50},
                                      {int(ItemType::PlayerExperience), GameDefine::ITEM_PLAYER_EXP, 500},
                                      {int(ItemType::Equip), 102001, 2},
                                      {int(ItemType::Style), 4001, 1},
                                      {int(ItemType::Piece), style, 5},
                                      {int(ItemType::Piece), style, 5}})
             player.rewards.Send(item, localserver::PresentSource::Apology);
         // Loads the badge once the presents are there, so that the game's number of waiting
         // presents starts from the server's. The test compares the two after the request.
         REQUIRE(Call(game, NewRequest<BadgeAPI>()));
     },
     [](PlayerAccount& player) -> EndpointPtr {
         // Gathers the ids from the account instead of assuming them. The list also contains
         // presents that were there before the ones sent by prepare, if there are any.
         Pieces all;
         for (auto& present : player.rewards.presents)
             all.push_back(present.presentId);
         return NewRequest<PresentGetAPI>(all);
     }},
    {"sale", nothing,
     [](PlayerAccount&) -> EndpointPtr {
         RequestItemSaleData request;
         request.saleItemList = {
             {.itemType = int(ItemType::SkillAbilityUpgrade), .itemId = 14000001, .itemNum = 3}};
         return NewRequest<ItemSaleAPI>(request);
     }},
    {"favourite", nothing,
     [](PlayerAccount& player) -> EndpointPtr {
         auto api = NewRequest<ProfileFavoriteStyleAPI>();
         // If the account had fewer than three styles, at() would throw here, so a change to the
         // starting account shows up at once and not as a request with a wrong id.
         api->SetRequestParamData(player.info.styleList.at(2).styleId);
         return api;
     }},
    {"title", [](Game&, PlayerAccount& player) { player.info.titleList.push_back(17000002); },
     [](PlayerAccount&) -> EndpointPtr {
         auto api = NewRequest<ProfileTitleAPI>();
         // The title was added to the account by prepare. The refresh before the request lets the
         // game know about it as well.
         api->SetRequestParamData(17000002);
         return api;
     }},
    {"exchange shop", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ShopPurchaseDataAPI>(70001, 4); }},
    {"goods of the day",
     [](Game&, PlayerAccount& player) {
         // The time is set together with the goods, so that the list counts as the present day's
         // and 71001 is on sale when the request names it.
         player.purchases.shopTime = localserver::NowMilliseconds();
         player.purchases.dailyGoods = {71001};
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ShopDailyDataAPI>(71001, 1); }},
    {"food", nothing,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<ShopPurchaseDataAPI>(70030, 1); }},
    {"story",
     [](Game& game, PlayerAccount&) {
         REQUIRE(Call(game, NewRequest<StartMainStoryQuestAPI>(1001)));
         // Counts from 1 and so leaves out the last step. For a quest with three steps, two
         // updates are sent here, and the third, which finishes the quest, is the request under
         // test.
         for (size_t step = 1; step < StepsOf(1001); ++step)
             REQUIRE(Call(game, NewRequest<UpdateMainStoryQuestAPI>(60, 1000, std::vector<SkillUseStatus>{},
                                                                    BattleChallengeParameter())));
     },
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<UpdateMainStoryQuestAPI>(60, 1000, std::vector<SkillUseStatus>{},
                                                    BattleChallengeParameter());
     }},
    {"sub quest",
     [](Game& game, PlayerAccount&) {
         REQUIRE(Call(game, NewRequest<StartSubQuestAPI>(20001)));
         // As in the story, the last step is left for the request under test.
         for (size_t step = 1; step < StepsOf(20001); ++step)
             REQUIRE(Call(game, NewRequest<UpdateSubQuestAPI>(0, 0, std::vector<SkillUseStatus>{})));
     },
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<UpdateSubQuestAPI>(0, 0, std::vector<SkillUseStatus>{});
     }},
    {"last season of the teams", &EndSeason,
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<TeamStruggleLoginAPI>(); }},
    {"last season of the teams with full bags",
     [](Game& game, PlayerAccount& player) {
         // The season has to come first. It logs in, and FillBags must measure the free space that
         // is left after that.
         EndSeason(game, player);
         FillBags(game, player);
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<TeamStruggleLoginAPI>(); }},
    {"team battle",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
         // Sets the opponent directly in the account, so the end of the battle can be reported
         // without first looking for an opponent and starting a fight.
         player.teamSeason.opponentId = "910000001";
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<TeamStruggleEndBattleAPI>(1); }},
    {"stamina for team battles",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<TeamStruggleLoginAPI>()));
         // Lowers the stamina to leave something to recover.
         player.teamSeason.stamina = 2;
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<TeamStruggleRecoverStaminaAPI>(1); }},
    {"day in a union",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<UnionStruggleGetInfoAPI>(4000003)));
         REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(4)));
         // Puts the union season back by one day after a team has been chosen. The next request
         // for information then finds that a day has passed, although it is the same request that
         // prepare has already sent.
         --player.unionSeason.day;
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<UnionStruggleGetInfoAPI>(4000003); }},
    {"stamina for union battles",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<UnionStruggleGetInfoAPI>(4000003)));
         REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(4)));
         player.unionSeason.stamina = 1;
     },
     [](PlayerAccount&) -> EndpointPtr { return NewRequest<UnionStruggleRecoverStaminaAPI>(4, 8); }},
    {"union battle",
     [](Game& game, PlayerAccount& player) {
         REQUIRE(Call(game, NewRequest<UnionStruggleGetInfoAPI>(4000003)));
         REQUIRE(Call(game, NewRequest<UnionStruggleTeamSelectAPI>(4)));
         player.unionSeason.opponentId = 1;
         // The opponent and the strength are written into the account by hand, so the battle's end
         // has the state that it needs without a battle being started.
         player.unionSeason.strength = 1;
     },
     [](PlayerAccount&) -> EndpointPtr {
         return NewRequest<UnionStruggleEndBattleAPI>(4, 1, 5, std::vector<BattleDamageDealtSp>{}, 1200, 60);
     }},
};

}

// Each request is sent twice with the same key, as after a lost reply. The server must carry it out once and
// answer both.
TEST_CASE("a request that is sent twice changes the player's possessions only once") {
    for (const Case& each : cases) {
        CAPTURE(each.name);
        // A new game for each case keeps the possessions, listeners and counters of one case away
        // from the next.
        Game game;
        PlayerAccount& player = BeginWell(game);
        // BeginWell has edited the account behind the game's back. Many prepare steps send
        // requests from the game or measure free space, so the game has to know the account first.
        Refresh(game);
        each.prepare(game, player);
        // Brings the edits made by prepare into the game before the snapshot. Otherwise the final
        // refresh would add them, and the comparison at the end would fail for a reason unrelated
        // to the request.
        Refresh(game);
        const std::string before = Possessions();
        int told = 0, replies = 0;
        // Added after prepare, so only changes caused by the two replies, and not those of the
        // preparation, are counted.
        GameDataAccessor::instance()->changed.Add([&] { ++told; });
        // One request object is sent twice. Calling ask again would make a second request, which
        // the server would rightly carry out as well.
        const EndpointPtr api = each.ask(player);
        for (int i = 0; i < 2; ++i)
            ClientAPIManager::instance()->Send(api, [&](const ApiResponseStructBase&) { ++replies; });
        // Both sendings must be answered. A server that ignored the repeated one would leave its
        // caller waiting.
        REQUIRE(game.Until([&] { return replies == 2; }));
        const std::string here = Possessions();
        // A request that changes nothing would pass the last comparison without proving anything,
        // so a visible change is required.
        CHECK(here != before);
        CHECK(told > 0);
        // Read before the refresh: the game must have kept this number right from the replies
        // alone.
        const int presents = GameDataAccessor::instance()->badge->present;
        CHECK(presents == int(player.rewards.presents.size()));
        Refresh(game);
        // The main check. The first text is what the game worked out from the replies, and the
        // second is what the server has. If a reward of 50 gems were applied for both replies, the
        // game would show 100 more while the server had added 50. If the server had carried out
        // the request twice, the game's number would be too low or too high in the same way.
        CHECK(here == Possessions());
    }
}

TEST_CASE("the result of a battle contains the player's old and new experience") {
    Game game;
    UseMasterContent({"PlayerRankMaster"});
    NewPlayer(game);
    const int before = PlayerData().user.exp;
    const InsItemData learned = {.itemType = int(ItemType::PlayerExperience), .itemNum = 100};
    ResponseBattleEndData battle;
    // Two equal entries must be added up and not treated as one: 100 + 100 gives the 200 expected
    // below.
    battle.reward.addItemList = {learned, learned};
    const auto fight = NewRequest<BattleEndAPI>(1);
    CallWithReply(game, fight, battle);
    CHECK(fight->response()->playerExp.before == before);
    CHECK(fight->response()->playerExp.after == before + 200);
    // For experience, a mission's reward contains the player's new total, not the increase.
    ResponceMissionGetData mission;
    mission.rewardList.addItemList = {learned};
    // The player has 200 more than at the start by now, so a new total of 300 more is an increase
    // of 100. Adding the number to the old experience, as is right for a battle, would give far
    // too much.
    mission.rewardList.addItemList[0].itemNum = before + 300;
    const auto collect = NewRequest<MissionGetAPI>(Ids{1});
    CallWithReply(game, collect, mission);
    CHECK(PlayerData().user.exp == before + 300);
    // The old experience has to be noted before the new total replaces it.
    CHECK(collect->response()->playerExp.before == before + 200);
}
