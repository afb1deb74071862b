#pragma once

#include "game/battle/pawn/BattleParameter.h"
#include "game/data/SystemParameters.h"

namespace solvane {

namespace ClientAPI {
struct IoOpponentInfo;
struct IoTeamStruggleTeamData;
struct OpponentInfo;
struct PartyFormationData;
}

// One side of an auto battle.
struct ConflictParty {
    struct Member {
        // The member's place in the formation.
        int slot = 0;
        // Null if the member can't fight, for example because the player no longer owns this style.
        std::shared_ptr<BattleParameter> parameter;
        // The style as the battle report shows it. Empty if the report leaves the member out.
        std::optional<StyleParameter> style;
    };

    std::string user_name, party_name;
    int formation_id = 0;
    // All members, in the order in which the team's data lists them.
    std::vector<Member> members;

    bool CanFight() const {
        return std::ranges::any_of(members, [](const Member& member) { return bool(member.parameter); });
    }
};

// Creates the player's side from the characters that the player owns.
ConflictParty CreatePartyBattleParamter(const ClientAPI::IoTeamStruggleTeamData& in_team);
ConflictParty CreatePartyBattleParamter(const ClientAPI::PartyFormationData& in_team);
// Creates the opponent's side from the server's data, including the bonuses that the opposing player has.
ConflictParty CrateEnemyPartyBattleParamter(const ClientAPI::IoOpponentInfo& in_opponent);
ConflictParty CrateEnemyPartyBattleParamter(const ClientAPI::OpponentInfo& in_opponent);

}
