#pragma once

#include "game/data/EventSpecialEffectData.h"
#include "game/data/SystemParameters.h"
#include "game/net/api/StruggleRecords.h"

namespace solvane {

// One of the player's teams, in a form that all modes share. It can be created from the data in which each
// mode stores its teams.
struct TeamData {
    TeamData(const ClientAPI::IoTeamStruggleTeamData& team);
    TeamData(const ClientAPI::PartyFormationData& team);

    int teamNum = 0, formationId = 0;
    // One entry for each place of the team. Empty places have a style id for which IsMember returns false.
    std::vector<PartyStyleParameter> members;
    // The event whose bonuses the members get; 0 for none.
    int eventId = 0;

    // Whether a place with this style id has a member. Empty places have an id that no style has, such as 0.
    static bool IsMember(int style);
    int CountMembers() const;
    int PlaceOf(int style) const;
    // The power of all members together.
    int Power() const;
};

// The opponent's team. `members` leaves out the team's empty places.
struct OpponentTeamData {
    OpponentTeamData(const ClientAPI::IoOpponentInfo& opponent);
    OpponentTeamData(const ClientAPI::PartyFormationInsData& team);

    int formationId = 0;
    std::map<int, StyleParameter> members;
};

// Returns a list with the bonus that a style has in an event now, or an empty list if there is no bonus.
std::vector<EventSpecialEffectData> EventBonusOf(int event, int style);

}
