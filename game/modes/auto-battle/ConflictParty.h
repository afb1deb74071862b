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

// One side of a battle that fights by itself.
struct ConflictParty {
    struct Member {
        // His place in the formation.
        int slot = 0;
        // None for somebody who can't fight, such as a style that the player has no more.
        std::shared_ptr<BattleParameter> parameter;
        // As the report shows him; none where it leaves him out.
        std::optional<StyleParameter> style;
    };

    std::string user_name, party_name;
    int formation_id = 0;
    // Everybody whom the team's record names, in its order.
    std::vector<Member> members;

    bool CanFight() const {
        return std::ranges::any_of(members, [](const Member& member) { return bool(member.parameter); });
    }
};

// The player's own, of what he owns.
ConflictParty CreatePartyBattleParamter(const ClientAPI::IoTeamStruggleTeamData& in_team);
ConflictParty CreatePartyBattleParamter(const ClientAPI::PartyFormationData& in_team);
// As the server describes them, with the bonuses of their own player.
ConflictParty CrateEnemyPartyBattleParamter(const ClientAPI::IoOpponentInfo& in_opponent);
ConflictParty CrateEnemyPartyBattleParamter(const ClientAPI::OpponentInfo& in_opponent);

}
