/*
 * Answers the co-op requests, from the quest list to the result of a quest. The host registers a
 * team under a random key, and the team, with its waves already drawn, is stored in the host's
 * account. Later requests name only this key, so the team is looked up across all accounts.
 * Starting a quest notes the key and the quest in the player's own account, and ending it needs
 * this note, clears it and adds an entry to the player's history. That history in turn decides
 * which quests are unlocked and whether a first reward is due.
 */
#include "engine/files/Cipher.h"
#include "game/data/GameClock.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "localserver/EventStamina.h"
#include "localserver/Goods.h"
#include "localserver/Missions.h"
#include "localserver/Teams.h"

namespace localserver {
namespace {

using namespace solvane;

using CoopStyle = ResponseCoopQuestList::StyleDetailData;

using FriendStatus = ResponseCoopMemberHistoryData::CoopMemberFriendStatus;

// Limits only what one reply shows. The stored history isn't shortened.
constexpr size_t longestHistory = 50;
// The `coopType` of quests that belong to no event.
constexpr int alwaysOpen = 1;

// Turns an unknown id into a refusal, so callers can use the row without a null check.
const MultiCoopQuestMasterData& CoopQuest(GameServer& server, int questId) {
    auto* row = server.Find<&MultiCoopQuestMasterData::multiCoopQuestId>("MultiCoopQuestMaster", questId);
    if (!row) throw Refusal{"1002", fmt::format("there is no co-op quest {}", questId)};
    return *row;
}

// Group 0 yields a constant placeholder instead of a refusal. Its `coopType` makes StartQuest skip
// the period check and EndQuest pay no event points, so callers need no special case for it.
const MultiCoopQuestGroupMasterData& CoopGroup(GameServer& server, int groupId) {
    // The developers' test quest belongs to no quest group and costs no stamina. But every quest needs a
    // stamina group, so the test quest has that of an event.
    static const MultiCoopQuestGroupMasterData none{.coopType = alwaysOpen, .staminaGroupId = 601};
    if (groupId == 0) return none;
    auto* row = server.Find<&MultiCoopQuestGroupMasterData::multiCoopQuestGroupId>(
        "MultiCoopQuestGroupMaster", groupId);
    if (!row) throw Refusal{"1002", fmt::format("there is no group {} of co-op quests", groupId)};
    return *row;
}

// Returns null for an unknown id and also for an empty one, which can't match even an account
// whose own id is empty. CharacterOf and MemberOf rely on this for places in a party that have no
// player.
PlayerAccount* UserOf(GameServer& server, const std::string& userId) {
    auto& players = server.accounts.All();
    auto found = std::ranges::find(players, userId, &PlayerAccount::userId);
    return found == players.end() || userId.empty() ? nullptr : &*found;
}

// Searches the teams of all accounts, because a guest sends the key without saying who the host
// is. The result refers to the team stored in the host's account and isn't a copy.
CoopTeam& TeamOfKey(GameServer& server, const std::string& coopKey) {
    for (PlayerAccount& host : server.accounts.All())
        for (CoopTeam& team : host.coop.teams)
            if (team.coopKey == coopKey) return team;
    throw Refusal{"1002", "no team has this key"};
}

// Returns the style at the index `styleNum` of the player's co-op styles. If the player has no co-op styles
// yet, adds the first style that the player owns.
CoopStyle& StyleAt(PlayerAccount& player, int styleNum) {
    auto& styles = player.coop.styles;
    if (styles.empty()) styles.push_back({.styleId = player.info.styleList.at(0).styleId});
    // The index comes from requests and from party data, so it is checked on both sides before the
    // cast to size_t, which would turn -1 into a huge number. With one style, only 0 passes.
    if (styleNum < 0 || styleNum >= int(styles.size()))
        throw Refusal{"1002", fmt::format("there is no co-op style {}", styleNum)};
    return styles[size_t(styleNum)];
}

// Whether the player has cleared the quest. For an event's quest, only the current round of events counts.
bool HasCleared(GameServer& server, const PlayerAccount& player, int questId) {
    // An unknown quest id is refused here by CoopQuest, even if the history has an entry for it.
    const bool is_event =
        CoopGroup(server, CoopQuest(server, questId).multiCoopQuestGroupId).coopType != alwaysOpen;
    // `clearDate` holds the timestamp of a reply, so the first day of the round is converted from
    // Japan time before the two are compared. For quests that are always open, 0 lets a victory of
    // any age count.
    const int64_t since = is_event ? FromJapanTime(server.FirstDayOfRound()) : 0;
    // Reads the whole stored history. If old entries were removed from it, quests would lock again
    // and first rewards would be paid a second time.
    return std::ranges::any_of(player.coop.history, [&](auto& played) {
        return played.questId == questId && played.clear && played.clearDate >= since;
    });
}

// Adds an entry for each group before looking at its quests, so a group whose quests are all still
// locked appears with an empty list. A quest is shown if it has no start condition (0) or if the
// player has cleared the quest that the condition names.
void ListQuests(GameServer& server, PlayerAccount& player, ResponseCoopQuestList& reply) {
    for (auto& group : server.Rows<MultiCoopQuestGroupMasterData>("MultiCoopQuestGroupMaster")) {
        auto& shown = reply.questGroups.emplace_back();
        shown.questGroupId = group.multiCoopQuestGroupId;
        shown.staminaInfo = StaminaOf(server, player, group.staminaGroupId, reply.timestamp);
        for (auto quest : server.FindAll<&MultiCoopQuestMasterData::multiCoopQuestGroupId>(
                 "MultiCoopQuestMaster", group.multiCoopQuestGroupId))
            if (quest->startConditionQuestId == 0 || HasCleared(server, player, quest->startConditionQuestId))
                shown.questList.push_back(
                    {quest->multiCoopQuestId, HasCleared(server, player, quest->multiCoopQuestId)});
    }
    // Called only for its side effect: a player without co-op styles gets the first one here, so
    // the list copied below isn't empty.
    StyleAt(player, 0);
    reply.styleList = player.coop.styles;
}

// Chooses an enemy group at random for each wave. The waves appear at the spawn points of the quest's field
// in turn.
std::vector<MultiCoopWaveData> DrawWaves(GameServer& server, const MultiCoopQuestMasterData& quest) {
    auto places = server.FindAll<&OccurrencesPointMasterData::fieldId>("OccurrencesPointMaster",
                                                                       quest.questStartFieldId);
    // The map sorts by wave number, so the waves come out in ascending order whatever the order of
    // the table's rows. Each wave collects its possible enemy groups with their weights for
    // PickWeighted.
    std::map<uint8_t, std::vector<std::pair<int, int>>> chances;
    for (auto row : server.FindAll<&MultiCoopEnemyLotteryMasterData::multiCoopQuestId>(
             "MultiCoopEnemyLotteryMaster", quest.multiCoopQuestId))
        chances[row->waveNum].emplace_back(row->enemyGroupId, row->weight);
    std::vector<MultiCoopWaveData> waves;
    // `waves.size()` is the number of waves added so far, so it picks the next spawn point and
    // wraps around. With two points, the first three waves get the points at index 0, 1 and 0.
    for (auto& [wave, groups] : chances)
        waves.push_back(
            {wave, {{places.at(waves.size() % places.size())->occurrencesPointId, PickWeighted(groups)}}});
    return waves;
}

// Describes one party member for the battle. The party data supplies only the user id and the
// style number; everything else is read from the member's account now, so changes made after the
// team was registered are included. A place without a known player yields empty data instead of a
// refusal, so that a team with fewer than three players still gets its reply.
MultiCoopNetworkCharacterData CharacterOf(GameServer& server, const CoopMemberData& member) {
    PlayerAccount* player = UserOf(server, member.userId);
    if (!player) return {};
    // May add a first style to the other player's account, and refuses the whole request if the
    // style number is out of range.
    CoopStyle& brought = StyleAt(*player, member.styleNum);
    Fighter fighter = FighterOf(server, *player, brought.styleId, SlotsOf(brought));
    MultiCoopNetworkCharacterData shown{.userId = player->userId,
                                        .userName = player->info.userData.userName,
                                        .playerRankExp = player->info.userData.exp,
                                        .styleId = brought.styleId,
                                        .styleExp = fighter.style.exp,
                                        .awakening = fighter.style.awakening,
                                        .characterExp = fighter.character.exp,
                                        .potential = fighter.character.potential};
    for (auto& skill : fighter.style.activeSkillList)
        shown.skillList.push_back({skill.skillId, skill.level});
    for (auto& ability : AbilitiesOf(server, fighter, brought.abilityIdList))
        shown.abilityList.push_back({ability.skillId, ability.level});
    // An `equipId` of 0 marks a slot without equipment, which is left out of the list.
    for (auto& piece : fighter.equipment)
        if (piece.equipId != 0)
            shown.equipList.push_back(
                {piece.equipId, piece.exp, piece.levelReleaseNum, piece.extraAbilityReleaseNum});
    for (auto& costume : brought.costumeList)
        shown.costumeList.push_back({costume.costumeId, costume.dress});
    shown.masteryBonusList = MasteryBonuses(server, *player);
    return shown;
}

// Tells how the owner of `known` stands to the given friend code. The first list that contains the
// code decides, so a code in both `friends` and `blocked` counts as a friend.
FriendStatus StatusOf(const PlayerFriends& known, int64_t friendCode) {
    auto has = [&](auto& codes) { return std::ranges::find(codes, friendCode) != codes.end(); };
    return has(known.friends)   ? FriendStatus::FRIEND
           : has(known.applied) ? FriendStatus::APPLYING
           : has(known.waiting) ? FriendStatus::APPROVAL_PENDING
           : has(known.blocked) ? FriendStatus::BLOCK
                                : FriendStatus::UNRELATED;
}

// Describes `member` as seen by `player`: the friend status comes from the lists of `player`, the
// rest from the member's own account. Power is worked out from the present equipment and
// abilities, not from those used when the quest was played.
ResponseCoopMemberHistoryData::CoopMemberHistoryData MemberOf(GameServer& server, const PlayerAccount& player,
                                                              const CoopMemberData& member) {
    PlayerAccount* other = UserOf(server, member.userId);
    if (!other) return {};
    auto& user = other->info.userData;
    CoopStyle& brought = StyleAt(*other, member.styleNum);
    Fighter fighter = FighterOf(server, *other, brought.styleId, SlotsOf(brought));
    // These values are matched to the fields by position, so a change to the order of the fields
    // in the struct must be repeated here.
    return {other->userId,
            user.userName,
            user.friendCode,
            brought.styleId,
            PowerOf(server, *other, fighter, AbilitiesOf(server, fighter, brought.abilityIdList)),
            int(StatusOf(player.friends, user.friendCode)),
            user.titleId};
}

// Makes all its checks before it writes the key and the quest to the player, so a refused start
// doesn't replace what an earlier start stored there. Each member of a team sends this request
// separately, and all get the same waves, because these were drawn when the host registered the
// team.
void StartQuest(GameServer& server, PlayerAccount& player, const RequestCoopQuestStart& request,
                ResponceCoopQuestStart& reply) {
    const CoopTeam& team = TeamOfKey(server, request.coopKey);
    bool isMember = false;
    for (auto* member : {&team.party.hostUser, &team.party.tgt1User, &team.party.tgt2User})
        isMember = isMember || member->userId == player.userId;
    // Refuses both a player outside the party and a member who asks for another quest than the one
    // the team was registered for.
    if (!isMember || team.questId != request.questId) throw Refusal{"1002", "the player is in another team"};
    auto& quest = CoopQuest(server, team.questId);
    auto& group = CoopGroup(server, quest.multiCoopQuestGroupId);
    if (group.coopType != alwaysOpen)
        CheckPeriod(server, EventQuestType::MulitiCoop, group.multiCoopQuestGroupId, reply.timestamp);
    // Only compares the stamina, and an amount equal to the cost is enough. EndQuest takes the
    // cost, and only after a victory.
    if (StaminaOf(server, player, group.staminaGroupId, reply.timestamp).itemNum < quest.consumeStamina)
        throw Refusal{"1002", "the player has too little stamina"};
    player.coop.coopKey = team.coopKey;
    player.info.coopQuest = {request.questId, request.sessionName};
    reply.waveList = team.waves;
}

// The best rank whose time limit was met; `rank` is 0 if there is none.
MultiCoopRankMasterData RankOfTime(GameServer& server, int rankGroupId, int clearTime) {
    MultiCoopRankMasterData best;
    // A smaller time limit means a better rank, so the smallest limit that was met wins, in
    // whatever order the rows come. With limits of 60, 120 and 180, a time of 100 meets the last
    // two and gets the rank of 120. A time of exactly 120 still meets that limit.
    for (auto row : server.FindAll<&MultiCoopRankMasterData::rankGroupId>("MultiCoopRankMaster", rankGroupId))
        if (clearTime <= row->clearTime && (best.rank == 0 || row->clearTime < best.clearTime)) best = *row;
    return best;
}

// Adds up the points of the defeated enemies, where an enemy listed twice counts twice, and then
// one time bonus. Of the time limits that were met, only the highest bonus counts. Two enemies
// worth 10 each and met limits worth 30 and 10 make 20 + 30 = 50, which WithPointBonus then
// adjusts for the player's fighter.
int EventPoints(GameServer& server, PlayerAccount& player, const MultiCoopQuestMasterData& quest,
                const RequestEventCoopQuestEnd& request, int64_t time) {
    const int questId = quest.multiCoopQuestId;
    int points = 0, bonus = 0;
    for (int enemy : request.enemyList)
        for (auto& row : server.Rows<MultiCoopEnemyPointMasterData>("MultiCoopEnemyPointMaster"))
            if (row.multiCoopQuestId == questId && row.enemyId == enemy) points += row.point;
    for (auto& row :
         server.Rows<MultiCoopEventClearTimePointMasterData>("MultiCoopEventClearTimePointMaster"))
        if (row.multiCoopQuestId == questId && request.clearTime <= row.clearTime)
            bonus = std::max(bonus, row.addPoint);
    CoopStyle& brought = StyleAt(player, 0);
    return WithPointBonus(server, quest.multiCoopQuestGroupId, points + bonus,
                          {FighterOf(server, player, brought.styleId, SlotsOf(brought))}, time);
}

// Returns the number of defeated enemies. For quests that are always open, the client doesn't report defeated
// enemies, so all enemies of the quest's waves count after a victory, and none after a defeat.
int CountBeaten(GameServer& server, const MultiCoopQuestGroupMasterData& group, const std::string& coopKey,
                const RequestEventCoopQuestEnd& request) {
    if (group.coopType != alwaysOpen) return int(request.enemyList.size());
    if (request.isClear != 1) return 0;
    int sent = 0;
    // The key is a parameter because EndQuest has already emptied the player's own copy. Each row
    // of an enemy group is one enemy, so two waves with groups of 3 and 4 rows count as 7.
    for (const MultiCoopWaveData& wave : TeamOfKey(server, coopKey).waves)
        for (const MultiCoopEnemyData& enemies : wave.enemyList) {
            const auto members = server.FindAll<&MultiCoopEnemyGroupMasterData::enemyGroupId>(
                "MultiCoopEnemyGroupMaster", enemies.enemyGroupId);
            sent += int(members.size());
        }
    return sent;
}

// Ends any co-op quest, although the request and the reply are named after event quests.
void EndQuest(GameServer& server, PlayerAccount& player, const RequestEventCoopQuestEnd& request,
              ResponceEventCoopQuestEnd& reply) {
    // The key is emptied further down, so a second end request for the same start is refused here
    // and can't collect the rewards again.
    if (player.coop.coopKey.empty()) throw Refusal{"1002", "the player is in no co-op quest"};
    auto& quest = CoopQuest(server, std::exchange(player.info.coopQuest, {}).questId);
    auto& group = CoopGroup(server, quest.multiCoopQuestGroupId);
    // Takes the key out of the player's account and keeps it in the history entry, where
    // CountBeaten and later requests for the member history can still use it.
    ResponseCoopQuestHistoryData::QuestHistoryData played{.questId = quest.multiCoopQuestId,
                                                          .clear = request.isClear == 1,
                                                          .clearTime = request.clearTime,
                                                          .clearDate = reply.timestamp,
                                                          .coopKey = std::exchange(player.coop.coopKey, "")};
    if (played.clear) {
        // Must run before the new entry goes into the history, or this victory would itself count
        // as an earlier one and the first reward would never be paid. For an event's quest, the
        // reward is due again in each round.
        if (!HasCleared(server, player, quest.multiCoopQuestId))
            reply.firstReward = GiveRewards(server, player, FirstRewards(server, quest.firstRewardId));
        auto rank = RankOfTime(server, quest.rankGroupId, request.clearTime);
        reply.evaluation = played.rank = rank.rank;
        // A victory slower than every time limit has rank 0 and gets no quest reward, but event
        // points, stamina cost and missions still apply.
        if (rank.rank != 0)
            reply.questReward = GiveRewards(server, player, RollRewards(server, rank.rewardGroupId));
        if (group.coopType != alwaysOpen) {
            reply.point = {int(ItemType::Event), group.itemId,
                           EventPoints(server, player, quest, request, reply.timestamp)};
            player.Give(reply.point.itemType, reply.point.itemId, reply.point.itemNum);
        }
        SpendStamina(server, player, group.staminaGroupId, quest.consumeStamina, reply.timestamp);
        Achieve(server, player, reply, MissionCondition::Coop);
        Achieve(server, player, reply, MissionCondition::Quest);
    }
    // Also runs after a defeat, because enemies reported in an event's quest count for missions
    // even if the quest was lost.
    Achieve(server, player, reply, MissionCondition::EnemiesBeaten,
            CountBeaten(server, group, played.coopKey, request), quest.questStartFieldId);
    // Read after SpendStamina, so the reply and `canRematch` show what is left after this quest.
    auto stamina = StaminaOf(server, player, group.staminaGroupId, reply.timestamp);
    reply.defeat = int(request.enemyList.size());
    reply.entryConsumeItem = {stamina.itemType, stamina.itemId, stamina.itemNum};
    reply.canRematch = stamina.itemNum >= quest.consumeStamina;
    auto& history = player.coop.history;
    // The newest entry goes to the front. The history request depends on this order, since it
    // stops at the first entries that fit.
    history.insert(history.begin(), played);
}

// The handlers keep a reference to the server, so it must outlive them.
const RequestHandlers coopHandlers([](GameServer& server) {
    server.AddPlayerHandler<RequestCoopQuestList, ResponseCoopQuestList>(
        "/coop/questList",
        [&server](PlayerAccount& player, auto&, auto& reply) { ListQuests(server, player, reply); });
    server.AddPlayerHandler<RequestCoopQuestHistoryData, ResponseCoopQuestHistoryData>(
        "/coop/questHistory", [&server](PlayerAccount& player, auto& request, auto& reply) {
            // Uses Find instead of CoopQuest, so an old entry whose quest is no longer in the
            // table is left out and doesn't make the whole request fail.
            const auto belongs = [&](int id) {
                const auto* quest =
                    server.Find<&MultiCoopQuestMasterData::multiCoopQuestId>("MultiCoopQuestMaster", id);
                return quest && quest->multiCoopQuestGroupId == request.groupId;
            };
            // The limit counts only entries that were added to the reply, so a player gets the
            // latest 50 of the requested group, not the group's share of the latest 50 overall.
            // Group 0 asks for all groups.
            for (auto& played : player.coop.history)
                if (reply.coopQuestHistoryList.size() < longestHistory &&
                    (request.groupId == 0 || belongs(played.questId)))
                    reply.coopQuestHistoryList.push_back(played);
        });
    server.AddPlayerHandler<RequestCoopMemberHistoryData, ResponseCoopMemberHistoryData>(
        "/coop/memberHistory", [&server](PlayerAccount& player, auto& request, auto& reply) {
            const CoopPartyData& party = TeamOfKey(server, request.coopKey).party;
            reply.hostUser = MemberOf(server, player, party.hostUser);
            reply.tgt1User = MemberOf(server, player, party.tgt1User);
            reply.tgt2User = MemberOf(server, player, party.tgt2User);
        });
    server.AddPlayerHandler<RequestCoopProfileData, ResponseCoopProfileData>(
        "/coop/memberProfile", [&server](auto&, auto& request, auto& reply) {
            PlayerAccount* other = UserOf(server, request.tgtUserId);
            if (!other) throw Refusal{"1002", "there is no such player"};
            reply.userData = other->info.userData;
        });
    // Each request gets a new random key of 16 bytes, written as 32 hexadecimal digits. It isn't
    // stored here.
    server.AddPlayerHandler<RequestCoopNetAuthKey, ResponseCoopNetAuthKey>(
        "/coop/getPhotonAuthkey", [](auto&, auto&, auto& reply) { reply.authkey = ToHex(RandomBytes(16)); });
    server.AddPlayerHandler<RequestCoopCreateCoopKey, ResponceCoopCreateCoopKey>(
        "/coop/createCoopKey", [&server](PlayerAccount& player, auto& request, auto& reply) {
            // The team is stored in the account of the player who sends the request, so that
            // player has to be the party's host.
            if (request.party.hostUser.userId != player.userId)
                throw Refusal{"1002", "only the host registers a team"};
            reply.coopKey = ToHex(RandomBytes(16));
            // The waves are drawn once and stored with the team, which is what gives all members
            // the same enemies. An unknown quest is refused before anything is added to the list.
            player.coop.teams.push_back({reply.coopKey, request.questId, request.party,
                                         DrawWaves(server, CoopQuest(server, request.questId))});
        });
    server.AddPlayerHandler<RequestCoopGetCoopParty, ResponseCoopGetCoopParty>(
        "/coop/getCoopParty", [&server](auto&, auto& request, auto& reply) {
            const CoopPartyData& party = TeamOfKey(server, request.coopKey).party;
            reply.hostCharacter = CharacterOf(server, party.hostUser);
            reply.tgt1Character = CharacterOf(server, party.tgt1User);
            reply.tgt2Character = CharacterOf(server, party.tgt2User);
        });
    // These two functions already have the parameters of a handler, so they are passed directly,
    // without a lambda or explicit types.
    server.AddPlayerHandler("/coop/start", &StartQuest);
    server.AddPlayerHandler("/coop/end", &EndQuest);
    server.AddPlayerHandler<MultiCoopChangeMemberData, ApiResponseStructBase>(
        "/coop/changeStyle", [](PlayerAccount& player, auto& request, auto&) {
            CheckStyle(player, request.styleId);
            CoopStyle& style = StyleAt(player, request.styleNum);
            // Replaces the whole entry and keeps only its number, so the equipment, costumes and
            // abilities chosen for the previous style are dropped with it.
            style = {.styleNum = style.styleNum, .styleId = request.styleId};
            MarkUse(player);
        });
    server.AddPlayerHandler<RequestMultiCoopChangeEquipData, ApiResponseStructBase>(
        "/coop/changeEquipment", [](PlayerAccount& player, auto& request, auto&) {
            Slots slots = SlotsOf(StyleAt(player, request.styleNum));
            SetEquipment(player, slots, {slots}, request.styleEquipList, request.memoryEquipList);
            MarkUse(player);
        });
    server.AddPlayerHandler<MultiCoopChangeCostumeData, ApiResponseStructBase>(
        "/coop/changeCostume", [](PlayerAccount& player, auto& request, auto&) {
            ChangeCostumes(StyleAt(player, request.styleNum).costumeList, request.equipCostumeList,
                           request.removeCostumeList);
        });
    server.AddPlayerHandler<MultiCoopChangeAbilityData, ApiResponseStructBase>(
        "/coop/changeAbility", [](PlayerAccount& player, auto& request, auto&) {
            // The list from the request replaces the old one completely. An ability that it
            // doesn't name is no longer set.
            StyleAt(player, request.styleNum).abilityIdList = request.abilityIdList;
        });
    server.AddPlayerHandler<RequestMultiEventBattleRecoverData, ResponseMultiEventBattleRecoverData>(
        "/coop/recover", [&server](PlayerAccount& player, auto& request, auto& reply) {
            int staminaGroup = CoopGroup(server, request.multiCoopQuestGroupId).staminaGroupId;
            // The refill comes first, so that the stamina reported below already includes it.
            reply.consumeItemList = RefillStamina(server, player, staminaGroup, reply.timestamp);
            reply.staminaInfo = StaminaOf(server, player, staminaGroup, reply.timestamp);
        });
});

}
}
