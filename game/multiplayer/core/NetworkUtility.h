#pragma once

#include "engine/network/NetworkedBehaviour.h"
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

// Functions that all co-op code shares.
namespace NetworkUtility {

// Data of other players' characters

StyleParameter CreateStyleParam(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
CharacterParameter
CreateCharacterParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter);
// A character's stats at the levels in `in_character` and `in_style`, without equipment and bonuses.
BattleStatus CreateBattleStatus(const CharacterParameter& in_character, const StyleParameter& in_style,
                                const CharacterMasterData& in_character_master_data,
                                const StyleMasterData& in_style_master_data);

// Networked objects, and values of the session

// Whether a networked object, such as a room or a pawn, no longer exists.
bool IsNotAlive(const Ref<NetworkedBehaviour>& in_behaviour);
// Whether this client is the host, which decides the pawn's state. False if the pawn no longer exists.
bool IsHasStateAuthority(const Ref<NetworkPawn>& in_network_pawn);
// The next two functions return null if the session has no such pawn.
Ref<NetworkPawn> GetNetworkPawnObject(const std::string& in_user_id);
Ref<NetworkPawn> GetPawnObjectForNetworkId(int in_network_id);
// Seconds left in the battle; 0 outside a session.
float GetCurrentBattleTime();
// Seconds for which a fallen player's character lies on the ground; 0 outside a session.
float GetRevivalTime();
// Seconds without input after which the AI plays for a player; 0 outside a session.
float GetAutoPlayTime();

// Hits

// If `deal` and `take` are both true, this client applies a hit's damage, and sends the damage to the other
// clients. Otherwise this client does neither.
BattleController::Permission IsSendDamage(const BattleController& in_attacker,
                                          const BattleController& in_target);
// If `deal` is true, this client shows the target's reaction to a hit, and sends the reaction to the other
// clients. If only `take` is true, this client shows the reaction only if it controls the attacker, and
// doesn't send the reaction.
BattleController::Permission IsSendReaction(const BattleController& in_attacker,
                                            const BattleController& in_target);

// Packs a hit's attacker, damage type, sounds and effect into one number. Sounds and effects are packed as
// indices into the battle's lists, which are the same on all clients.
int SerializeDamageData(const BattleController::HitPresentation& in_hit);
// Unpacks a number that SerializeDamageData has made. The amount of damage isn't part of this number.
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

// Angles in degrees from 0 to 360. FromDegrees converts them back.
glm::vec3 ToEulerAngles(glm::quat in_rotation);

// A text from the table "Multiplay", with an argument for its placeholder.
std::string GetLocalizeText(const std::string& in_key, std::string in_argument = "");
// Shows an error, and returns to the co-op lobby when the player closes it. `is_end_session` also ends the
// session, at once.
void OpenErrorPopup(bool is_end_session, std::string in_title_table_name, std::string in_title_key,
                    std::string in_body_table_name, std::string in_body_key);

}

}
