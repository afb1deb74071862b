#pragma once

#include "game/net/api/StruggleRecords.h"

namespace solvane {

// The state of the team-conflict season, as of the server's latest replies, and the two teams of the next
// battle.
struct TeamConflictParameter {
    int staminat = 0;
    int addStaminat = 0;
    int point = 0;
    ClientAPI::IoTeamStruggleTeamData player_party_data;
    ClientAPI::IoOpponentInfo enemy_party_data;
    std::vector<int> formation_list;
    std::vector<ClientAPI::IoTeamStruggleTeamData> player_all_party_data;
    int seasonId = 0;
    int grade_id = 0;
    // Whether a battle has begun, but the server doesn't have its result yet.
    bool is_fighting = false;
    // The result of the previous season, until the player has seen it. The server sends it only once.
    ClientAPI::IoTeamStruggleResult last_result;

    void SetStaminat(int value) { staminat = value; }
    void SetAddStaminat(int value) { addStaminat = value; }
    void SetFormationList(std::vector<int> value) { formation_list = std::move(value); }
    void SetSeasonId(int value) { seasonId = value; }
    void SetAllPartyData(std::vector<ClientAPI::IoTeamStruggleTeamData> value) {
        player_all_party_data = std::move(value);
    }
    void SetBattlePartyData(ClientAPI::IoTeamStruggleTeamData value) { player_party_data = std::move(value); }
    void SetBattlePartyData(ClientAPI::IoOpponentInfo value) { enemy_party_data = std::move(value); }
    void SetPoint(int value);
    void AddPoint(int value) { SetPoint(point + value); }
    // Returns the id of the grade for `point`, or the current `grade_id` if there is no such grade. Despite
    // its name, it changes nothing.
    int UpdateGradeID() const;
};

struct UnionStruggleParameter {
    int eventId = 0;
    int themeId = 0;
    int themeGroupId = 0;
    int stamina = 0;
    int addStamina = 0;
    // How many more points of stamina the player can buy today.
    int staminaRecoverCount = 0;
    int64_t totalPoint = 0;
    ClientAPI::PartyFormationData playerParty;
    ClientAPI::OpponentInfo opponentInfo;
    int strength = 0;

    void SetEventId(int value) { eventId = value; }
    void SetThemeId(int value) { themeId = value; }
    void SetthemeGroupId(int value) { themeGroupId = value; }
    void SetStamina(int value) { stamina = value; }
    void SetAddStamina(int value) { addStamina = value; }
    void SetStaminaRecoverCount(int value) { staminaRecoverCount = value; }
    void SetTotalPoint(int64_t value) { totalPoint = value; }
    void SetStrength(int value) { strength = value; }
    void SetPlayerParty(ClientAPI::PartyFormationData value) { playerParty = std::move(value); }
    void SetOpponentInfo(ClientAPI::OpponentInfo value) { opponentInfo = std::move(value); }
};

// The player's missions by kind.
struct ChallengeParameter {
    struct Data {
        Data() = default;
        explicit Data(const ClientAPI::MissionData& mission)
            : challengeId(mission.challengeId), clearStatus(mission.clearStatus == 1),
              receiveStatus(mission.receiveStatus == 1) {}
        int challengeId = 0;
        bool clearStatus = false;
        bool receiveStatus = false;
    };
    using List = std::map<int, Data>;

    int64_t timestamp = 0;
    List dailyChallengeList;
    List mainChallengeList;
    List titleChallengeList;
    List townChallengeList;
    // The missions of events, by the id of their mission group.
    std::map<int, List> eventChallengeList;

    void AddData(const std::vector<ClientAPI::MissionData>& missions);
    void Clear(const std::vector<int>& challengeIds);
    void Receive(const std::vector<int>& challengeIds);
    // Whether a cleared mission has a reward that wasn't received yet.
    bool IsReceive() const;

private:
    // Finds the mission `challengeId`: first in `lists`, then in `eventChallengeList`.
    Data* Find(int challengeId, std::initializer_list<List*> lists);
};

}
