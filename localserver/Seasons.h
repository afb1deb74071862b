#pragma once

#include "game/net/api/CoopAPI.h"
#include "game/net/api/FieldRecords.h"
#include "game/net/api/StruggleRecords.h"
#include "game/net/api/UserInfoAPI.h"

// What the server keeps of a player's struggles, co-op quests, and whatever happens in the fields.
namespace localserver {

using namespace solvane::ClientAPI;

struct TeamSeason {
    // The year in which it began × 100 + its id in the table.
    int seasonId = 0, point = 0, battleCount = 0, stamina = 0;
    // The last day on which the stamina was filled.
    int64_t day = 0;
    int draws = 0;
    // Whom the player fights now.
    std::string opponentId;
    std::vector<IoTeamStruggleTeamData> teams;
    // Points of the other seasons in which the player fought, by the same. Others may yet ask for their place
    // there.
    std::map<int, int> past;
    FIELDS(TeamSeason, seasonId, point, battleCount, stamina, day, draws, opponentId, teams, past)
};

// What a player did in a contest that is over.
struct UnionPast {
    int themaGroupId = 0, themaId = 0;
    int64_t fame = 0;
    int64_t closes = 0;
    FIELDS(UnionPast, themaGroupId, themaId, fame, closes)
};

// The contest of one group of themes.
struct UnionSeason {
    int themaGroupId = 0, themaId = 0;
    // The groups come again; this tells the contest from others of its group.
    int64_t opens = 0, closes = 0;
    bool tutorialView = false;
    int stamina = 0, staminaRecoverCount = 0;
    int64_t day = 0;
    // Of the player's theme, when the day began.
    int64_t beforeThemaPoint = 0;
    // By kind of ranking.
    std::map<int, int64_t> scores;
    // What they were when each day began on which he fought.
    std::map<int64_t, std::map<int, int64_t>> earlierScores;
    // The battle that goes on, and whom the player has beaten today.
    int64_t opponentId = 0;
    int strength = 0;
    std::vector<int64_t> beaten;
    // Whoever there was to beat today.
    bool hasBeatenAll = false;
    std::vector<IoTeamStruggleTeamData> teams;
    // The player has heard how it ended.
    bool isAnnounced = false;
    std::vector<UnionPast> past;
    FIELDS(UnionSeason, themaGroupId, themaId, opens, closes, tutorialView, stamina, staminaRecoverCount, day,
           beforeThemaPoint, scores, earlierScores, opponentId, strength, beaten, hasBeatenAll, teams,
           isAnnounced, past)
};

// Who went into a co-op quest together, and what waited for them there.
struct CoopTeam {
    std::string coopKey;
    int questId = 0;
    CoopPartyData party;
    std::vector<MultiCoopWaveData> waves;
    FIELDS(CoopTeam, coopKey, questId, party, waves)
};

struct CoopProgress {
    // One style for now.
    std::vector<ResponseCoopQuestList::StyleDetailData> styles;
    // Of the battle that goes on.
    std::string coopKey;
    std::vector<ResponseCoopQuestHistoryData::QuestHistoryData> history;
    // As their host.
    std::vector<CoopTeam> teams;
    FIELDS(CoopProgress, styles, coopKey, history, teams)
};

struct FieldProgress {
    // The days for which the daily counts stand, and those of the daily quests.
    int64_t day = 0, questDay = 0;
    // Enemies that were beaten and things that were taken, with the time of their return.
    std::vector<IoOnceFieldGenerateIdData> away;
    // What the present steps of quests had there, and has paid, with the quest.
    std::map<int, int> paidPlaces;
    // How often each was played to its end.
    std::map<int, int> subQuests;
    // The story in progress, while the player sees an old scene again.
    CurrentQuestData waitingStory;
    // The best points in each stage of a battle event.
    std::map<int, int> stagePoints;
    // Of the battles that go on.
    int stageId = 0;
    std::string arenaTicketId;
    FIELDS(FieldProgress, day, questDay, away, paidPlaces, subQuests, waitingStory, stagePoints, stageId,
           arenaTicketId)
};

}
