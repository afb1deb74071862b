#pragma once

#include "game/battle/control/BattleController.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

struct BattleStatus;
struct CharacterMasterData;
struct CharacterParameter;
struct StyleMasterData;
struct StyleParameter;

// What other players' characters are in this game.
namespace NetworkUtility {
StyleParameter CreateStyleParam(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
CharacterParameter
CreateCharacterParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
// At their levels, without equipment and bonuses.
BattleStatus CreateBattleStatus(const CharacterParameter& in_character, const StyleParameter& in_style,
                                const CharacterMasterData& in_character_master_data,
                                const StyleMasterData& in_style_master_data);
// Whether a hit of one counts for the other here, and whether he reacts to it.
BattleController::Permission IsSendDamage(const BattleController& in_attacker, const BattleController& in_target);
BattleController::Permission IsSendReaction(const BattleController& in_attacker, const BattleController& in_target);
// None when nobody of the session has this id.
Ref<PawnObject> GetPawnObjectForNetworkId(int in_id);
}

}
