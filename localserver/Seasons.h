#pragma once

#include "game/net/api/CoopAPI.h"
#include "game/net/api/FieldRecords.h"
#include "game/net/api/StruggleRecords.h"
#include "game/net/api/UserInfoAPI.h"

// Parts of a player's account: the seasons of the contests between teams and between unions, and the progress
// in co-op quests and in the fields.
namespace localserver {

using namespace solvane::ClientAPI;

struct TeamSeason {
    // `seasonId` is the year and the month in which the season began: 202612 is December 2026. The season's
    // id in TeamStruggleMaster is only the month.
    int seasonId = 0, point = 0, battleCount = 0, stamina = 0;
    // The last day on which the stamina was filled.
    int64_t day = 0;
    int draws = 0;
    // The opponent in the current battle.
    std::string opponentId;
    std::vector<IoTeamStruggleTeamData> teams;
    // The player's points in earlier seasons, by `seasonId`. A season's final ranking needs them: it is
    // calculated for each player at the first login after the season.
    std::map<int, int> past;
    FIELDS(TeamSeason, seasonId, point, battleCount, stamina, day, draws, opponentId, teams, past)
};

// A player's result in a past contest between unions.
struct UnionPast {
    int themaGroupId = 0, themaId = 0;
    int64_t fame = 0;
    int64_t closes = 0;
    FIELDS(UnionPast, themaGroupId, themaId, fame, closes)
};

// A player's state in a contest between unions. A contest has a group of themes, and the players who choose
// the same theme form a union.
struct UnionSeason {
    int themaGroupId = 0, themaId = 0;
    // The times at which the contest opens and closes. The contest is held again later with the same group of
    // themes, and only these times tell the two contests apart.
    int64_t opens = 0, closes = 0;
    bool tutorialView = false;
    int stamina = 0, staminaRecoverCount = 0;
    int64_t day = 0;
    // The points of the player's union (all players with the same `themaId`) when the player first opened the
    // contest's menu today, or joined the union.
    int64_t beforeThemaPoint = 0;
    // The player's score in each kind of ranking.
    std::map<int, int64_t> scores;
    // The scores by kind of ranking, at the beginning of each day on which the player fought.
    std::map<int64_t, std::map<int, int64_t>> earlierScores;
    // The opponent in the current battle and the battle's difficulty, and the opponents that were beaten
    // today.
    int64_t opponentId = 0;
    int strength = 0;
    std::vector<int64_t> beaten;
    // Whether all of today's opponents were beaten.
    bool hasBeatenAll = false;
    std::vector<IoTeamStruggleTeamData> teams;
    // Whether the client has been told the contest's result.
    bool isAnnounced = false;
    std::vector<UnionPast> past;
    FIELDS(UnionSeason, themaGroupId, themaId, opens, closes, tutorialView, stamina, staminaRecoverCount, day,
           beforeThemaPoint, scores, earlierScores, opponentId, strength, beaten, hasBeatenAll, teams,
           isAnnounced, past)
};

// The players who started a co-op quest together, and the enemies that they met there.
struct CoopTeam {
    std::string coopKey;
    int questId = 0;
    CoopPartyData party;
    std::vector<MultiCoopWaveData> waves;
    FIELDS(CoopTeam, coopKey, questId, party, waves)
};

struct CoopProgress {
    // The character style that the player has chosen for co-op. The list has at most one element.
    std::vector<ResponseCoopQuestList::StyleDetailData> styles;
    // The key of the current battle; empty when there is none.
    std::string coopKey;
    std::vector<ResponseCoopQuestHistoryData::QuestHistoryData> history;
    // The teams that this player has hosted.
    std::vector<CoopTeam> teams;
    FIELDS(CoopProgress, styles, coopKey, history, teams)
};

struct FieldProgress {
    // The last days on which the arena points (`day`) and the tries of daily quests (`questDay`) were reset.
    // The two kinds of days begin at different hours.
    int64_t day = 0, questDay = 0;
    // Defeated enemies and collected objects, with the time of their return.
    std::vector<IoOnceFieldGenerateIdData> away;
    // The enemy groups and objects that have already given their rewards in a current quest. Maps the
    // generate id, by which the server identifies a group or object, to the quest's id.
    std::map<int, int> paidPlaces;
    // How often each sub quest was completed.
    std::map<int, int> subQuests;
    // The main quest that is on hold while the player repeats an old main quest.
    CurrentQuestData waitingStory;
    // The best points in each stage of a battle event.
    std::map<int, int> stagePoints;
    // The stage of the current event battle, and the ticket of the current arena battle.
    int stageId = 0;
    std::string arenaTicketId;
    // Whether the tries of daily quests were reset after the player began the current daily quest. Winning
    // the quest then costs none of the new tries.
    bool hasNewTries = false;
    FIELDS(FieldProgress, day, questDay, away, paidPlaces, subQuests, waitingStory, stagePoints, stageId,
           arenaTicketId, hasNewTries)
};

}
