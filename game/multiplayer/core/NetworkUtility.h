#pragma once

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
}

}
