#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/data/SystemParameters.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

// One of the player's teams, as screens show it whatever it fights in. The records of the modes turn into it.
struct TeamData {
    TeamData(const ClientAPI::IoTeamStruggleTeamData& team);
    TeamData(const ClientAPI::PartyFormationData& team);

    int teamNum = 0, formationId = 0;
    // By their places; some may be empty.
    std::vector<PartyStyleParameter> members;
    // Whose bonuses they get; 0 for no event.
    int eventId = 0;

    // Whether somebody stands at a place that names this style.
    static bool IsMember(int style);
    int CountMembers() const;
    int PlaceOf(int style) const;
    // Of all together.
    int Power() const;
};

// Whom the player's team fights; only places with somebody.
struct OpponentTeamData {
    OpponentTeamData(const ClientAPI::IoOpponentInfo& opponent);
    OpponentTeamData(const ClientAPI::PartyFormationInsData& team);

    int formationId = 0;
    std::map<int, StyleParameter> members;
};

// What an event gives to a style now, if anything.
std::vector<EventSpecialEffectData> EventBonusOf(int event, int style);

}
