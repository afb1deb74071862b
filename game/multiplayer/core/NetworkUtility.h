#pragma once

#include "engine/sessions/NetworkedBehaviour.h"
#include "game/battle/control/EnemyController.h"
#include "game/battle/pawn/StatusEffect.h"
#include "game/data/NetworkPlayerObject.h"

namespace solvane {

class NetworkPawn;
struct BattleStatus;
struct CharacterMasterData;
struct CharacterParameter;
struct StyleMasterData;
struct StyleParameter;

// What all co-op code shares.
namespace NetworkUtility {

// What other players' characters are in this game

StyleParameter CreateStyleParam(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
CharacterParameter
CreateCharacterParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
// At their levels, without equipment and bonuses.
BattleStatus CreateBattleStatus(const CharacterParameter& in_character, const StyleParameter& in_style,
                                const CharacterMasterData& in_character_master_data,
                                const StyleMasterData& in_style_master_data);

// The session

// Of a room, a pawn or another object of the session: it has gone, here or with the session.
bool IsNotAlive(const Ref<NetworkedBehaviour>& in_behaviour);
// Whether this game decides for it; false for what is not alive.
bool IsHasStateAuthority(const Ref<NetworkPawn>& in_network_pawn);
// None when nobody of the session has this id.
Ref<NetworkPawn> GetNetworkPawnObject(const std::string& in_user_id);
Ref<NetworkPawn> GetPawnObjectForNetworkId(int in_network_id);
// Seconds left; 0 outside a session too.
float GetCurrentBattleTime();
// How many seconds the fallen lie there; 0 outside a session.
float GetRevivalTime();
// After how many seconds somebody who does nothing fights by himself.
float GetAutoPlayTime();

// Hits

// Whether a hit of one counts for the other here, and whether he reacts to it.
BattleController::Permission IsSendDamage(const BattleController& in_attacker,
                                          const BattleController& in_target);
BattleController::Permission IsSendReaction(const BattleController& in_attacker,
                                            const BattleController& in_target);

// How a hit shows travels in one number: places in the battle's lists, which are the same in all games.
int SerializeDamageData(const BattleController::HitPresentation& in_hit);
// All but the damage.
BattleController::HitPresentation DeserializeDamageParam(int in_param);

struct StatusEffectParam {
    int level = 0;
    StatusEffect::BaseType base_type{};
    ObjectGroup object_type{};
    EnemyController::EnemyType enemy_type{};
    bool operator==(const StatusEffectParam&) const = default;
};
int SerializeStatusEffectData(const StatusEffectParam& in_param);
StatusEffectParam DeserializeStatusEffectParam(int in_param);

// In degrees from 0 to 360; FromDegrees turns them back.
glm::vec3 ToEulerAngles(glm::quat in_rotation);

// From the table of all co-op texts, with something to put into it.
std::string GetLocalizeText(const std::string& in_key, std::string in_argument = "");
// Says what is wrong, and leaves for the co-op lobby; with `is_end_session` the session ends.
void OpenErrorPopup(bool is_end_session, std::string in_title_table_name, std::string in_title_key,
                    std::string in_body_table_name, std::string in_body_key);

}

}
