#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/data/SystemParameters.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

// One of the player's teams, in a form that all modes share. The modes' records convert to it.
struct TeamData {
    TeamData(const ClientAPI::IoTeamStruggleTeamData& team);
    TeamData(const ClientAPI::PartyFormationData& team);

    int teamNum = 0, formationId = 0;
    // By place. Some places may be empty.
    std::vector<PartyStyleParameter> members;
    // The event whose bonuses the members get; 0 for none.
    int eventId = 0;

    // Whether a place with this style id has a member.
    static bool IsMember(int style);
    int CountMembers() const;
    int PlaceOf(int style) const;
    // The power of all members together.
    int Power() const;
};

// The opponent's team. Only places with a member are listed.
struct OpponentTeamData {
    OpponentTeamData(const ClientAPI::IoOpponentInfo& opponent);
    OpponentTeamData(const ClientAPI::PartyFormationInsData& team);

    int formationId = 0;
    std::map<int, StyleParameter> members;
};

// Returns the bonus that a style has in an event at present, if any.
std::vector<EventSpecialEffectData> EventBonusOf(int event, int style);

}
