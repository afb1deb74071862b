/*
 * Converts co-op data between the form that clients exchange and the form that the battle uses,
 * and looks up values of the current session. Received character records become the battle's
 * parameter structures. Hits and status effects are packed into single integers with fixed bit
 * fields, and the matching functions read the same fields back, so sender and receiver must agree
 * on the layout. The session lookups ask BattleSession::Current() on each call and fall back to
 * null or 0.
 */
#include "game/multiplayer/core/NetworkUtility.h"

#include "engine/render/Camera.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/LocalizeManager.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"
#include "game/data/BattleStatus.h"
#include "game/data/SystemParameters.h"
#include "game/field/main/MainUtility.h"
#include "game/multiplayer/core/BattleSession.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/platform/BattlePower.h"

namespace solvane {

// Serves both skills and abilities, as it needs just a `skill_id` and a `level` in each entry. The
// order is kept, and an empty list gives an empty vector.
static std::vector<SkillParameter> Learned(const auto& sent) {
    std::vector<SkillParameter> learned;
    for (const auto& skill : sent)
        learned.push_back({.skill_id = skill.skill_id, .level = skill.level});
    return learned;
}

StyleParameter
NetworkUtility::CreateStyleParam(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter) {
    StyleParameter style;
    style.style_id = in_parameter.style_id;
    style.level = in_parameter.style_level;
    style.exp = in_parameter.style_exp;
    style.awakening = in_parameter.awakening;
    style.active_skill = Learned(in_parameter.skills);
    return style;
}

CharacterParameter
NetworkUtility::CreateCharacterParameter(const NetworkPlayerObject::NetworkCharacterParameter& in_parameter) {
    return {.character_id = in_parameter.character_id,
            .level = in_parameter.character_level,
            .exp = in_parameter.character_exp,
            .migrate_num = in_parameter.chracter_migrate,
            .abilities = Learned(in_parameter.abilities)};
}

BattleStatus NetworkUtility::CreateBattleStatus(const CharacterParameter& in_character,
                                                const StyleParameter& in_style,
                                                const CharacterMasterData& in_character_master_data,
                                                const StyleMasterData& in_style_master_data) {
    BattleStatus status = SystemUtility::CreateBattleBaseStatus(in_character, in_character_master_data);
    // Corrects the base stats in place, so `status` must already be filled by
    // CreateBattleBaseStatus.
    SystemUtility::CalcStyleCorrections(in_style, in_style_master_data, 0, 0, 0, status);
    return status;
}

BattleController::Permission NetworkUtility::IsSendDamage(const BattleController& in_attacker,
                                                          const BattleController& in_target) {
    // Takes one half from each fighter. The attacker's own `take` and the target's own `deal` play
    // no part.
    return {in_attacker.IsSendDamage().deal, in_target.IsSendDamage().take};
}

BattleController::Permission NetworkUtility::IsSendReaction(const BattleController& in_attacker,
                                                            const BattleController& in_target) {
    return IsSendDamage(in_attacker, in_target);
}

// Networked objects, and values of the session

bool NetworkUtility::IsNotAlive(const Ref<NetworkedBehaviour>& in_behaviour) {
    return !in_behaviour || !in_behaviour->IsSpawned();
}

bool NetworkUtility::IsHasStateAuthority(const Ref<NetworkPawn>& in_network_pawn) {
    // The test for null and despawned pawns comes first, because HasStateAuthority is called
    // through the reference.
    return !IsNotAlive(in_network_pawn) && in_network_pawn->HasStateAuthority();
}

Ref<NetworkPawn> NetworkUtility::GetNetworkPawnObject(const std::string& in_user_id) {
    const auto session = BattleSession::Current();
    return session ? session->GetPawnObject(in_user_id) : nullptr;
}

Ref<NetworkPawn> NetworkUtility::GetPawnObjectForNetworkId(int in_network_id) {
    const auto session = BattleSession::Current();
    return session ? session->GetPawnObjectForNetworkId(in_network_id) : nullptr;
}

float NetworkUtility::GetCurrentBattleTime() {
    const auto session = BattleSession::Current();
    return session ? session->current_time_value : 0;
}

float NetworkUtility::GetRevivalTime() {
    const auto session = BattleSession::Current();
    return session ? session->player_revival_time : 0;
}

float NetworkUtility::GetAutoPlayTime() {
    const auto session = BattleSession::Current();
    return session ? session->auto_play_time : 0;
}

// Packing several values into one number

namespace {

// A range of bits in a number, counted from the lowest.
struct Bits {
    // `width` must stay below 31, so that Mask can be calculated in an int.
    int first, width;
    // A value that doesn't fit is packed as 0.
    int Put(int value) const { return (value & Mask()) == value ? int(uint32_t(value) << first) : 0; }
    int Take(int number) const { return int(uint32_t(number) >> first) & Mask(); }
    int Mask() const { return (1 << width) - 1; }
};

// These fields adjoin and fill all 32 bits, so widening one means narrowing another. They hold
// attackers from -1 to 126, voice indices up to 127, and damage types, sound indices and effect
// indices up to 63.
constexpr Bits attackerBits{0, 7}, damageTypeBits{7, 6}, soundBits{13, 6}, voiceBits{19, 7},
    effectBits{26, 6};
// These fields take 17 bits. Levels go up to 255 and the other three values up to 7; a level of
// 256 would arrive as 0.
constexpr Bits enemyTypeBits{0, 3}, sideBits{3, 3}, baseTypeBits{6, 3}, levelBits{9, 8};

const BattleDataAssessor& BattleLists() { return *BattleManager::instance()->battle_data_assessor; }

}

int NetworkUtility::SerializeDamageData(const BattleController::HitPresentation& in_hit) {
    const BattleDataAssessor& lists = BattleLists();
    // The attacker is raised by one so that -1 is packed as 0, which is also what Put gives for a
    // value that doesn't fit. Attacker 5 with damage type 2 gives 6 + 2 * 128 = 262 in the lowest
    // 13 bits.
    return attackerBits.Put(in_hit.attacker + 1) | damageTypeBits.Put(int(in_hit.type)) |
           soundBits.Put(lists.GetHitSEDataIndex(in_hit.hit_se_id)) |
           voiceBits.Put(lists.GetHitVoiceDataIndex(in_hit.hit_voice_id)) |
           effectBits.Put(lists.GetHitParticleDataIndex(in_hit.effect_id));
}

BattleController::HitPresentation NetworkUtility::DeserializeDamageParam(int in_param) {
    const BattleDataAssessor& lists = BattleLists();
    // Indices are turned back into ids with the lists that SerializeDamageData took them from. An
    // index that didn't fit arrives as 0, and so as the id at index 0.
    return {.effect_id = lists.GetHitParticleDataId(effectBits.Take(in_param)),
            .hit_voice_id = lists.GetHitVoiceDataId(voiceBits.Take(in_param)),
            .hit_se_id = lists.GetHitSEDataId(soundBits.Take(in_param)),
            .type = DamageNumberType(damageTypeBits.Take(in_param)),
            .attacker = attackerBits.Take(in_param) - 1};
}

int NetworkUtility::SerializeStatusEffectData(const StatusEffectParam& in_param) {
    // For example, enemy type 1, side 2, base type 3 and level 10 give 1 + 16 + 192 + 5120 = 5329.
    return enemyTypeBits.Put(int(in_param.enemy_type)) | sideBits.Put(int(in_param.object_type)) |
           baseTypeBits.Put(in_param.base_type) | levelBits.Put(in_param.level);
}

NetworkUtility::StatusEffectParam NetworkUtility::DeserializeStatusEffectParam(int in_param) {
    return {.level = levelBits.Take(in_param),
            .base_type = StatusEffect::BaseType(baseTypeBits.Take(in_param)),
            .object_type = ObjectGroup(sideBits.Take(in_param)),
            .enemy_type = EnemyController::EnemyType(enemyTypeBits.Take(in_param))};
}

// Angles

static float AnglesNormalize(float radians) {
    const float degrees = glm::degrees(radians);
    // -30 becomes 330, and 0 becomes 360, which fmod turns back into 0. Adding one turn is enough,
    // because asin and atan2 return nothing below -180 degrees.
    return std::fmod(degrees > 0 ? degrees : degrees + 360, 360.0f);
}

glm::vec3 NetworkUtility::ToEulerAngles(glm::quat q) {
    constexpr float small = 0.001f, quarter = glm::half_pi<float>();
    float sine = 2 * (q.x * q.w - q.y * q.z);
    // Without this, a tiny negative pitch from rounding would come out as almost 360 degrees
    // instead of 0.
    if (std::abs(sine) < small) sine = 0;
    // Rounding can push the sine slightly past 1, for which asin would return NaN.
    const float pitch = std::asin(std::clamp(sine, -1.0f, 1.0f));
    // Gimbal lock: when looking straight up or down, rotations about y and z are the same.
    if (quarter - std::abs(pitch) < small) {
        // Pitch becomes 90 for a positive sine and 270 for a negative one. The whole remaining
        // turn goes into yaw, and the third angle is 0.
        const float side = sine > 0 ? 1.0f : -1.0f;
        const float yaw = std::atan2(side * 2 * (q.x * q.y - q.z * q.w), 2 * (q.w * q.w + q.x * q.x) - 1);
        return {AnglesNormalize(side * quarter), AnglesNormalize(yaw), 0};
    }
    // Both arguments of each atan2 are half of the usual matrix terms, hence the 0.5; their ratio,
    // and so the angle, stays the same. A quarter turn about y, with y and w both about 0.707,
    // gives atan2(0.5, 0), which is 90 degrees.
    return {AnglesNormalize(pitch),
            AnglesNormalize(std::atan2(q.y * q.w + q.x * q.z, q.w * q.w + q.z * q.z - 0.5f)),
            AnglesNormalize(std::atan2(q.z * q.w + q.x * q.y, q.w * q.w + q.y * q.y - 0.5f))};
}

// Texts

std::string NetworkUtility::GetLocalizeText(const std::string& in_key, std::string in_argument) {
    return LocalizeManager::instance()->GetLocalizedString("Multiplay", in_key, {std::move(in_argument)});
}

void NetworkUtility::OpenErrorPopup(bool is_end_session, std::string in_title_table_name,
                                    std::string in_title_key, std::string in_body_table_name,
                                    std::string in_body_key) {
    CommonWindowInitData data;
    data._titleTableName = std::move(in_title_table_name);
    data._titleKey = std::move(in_title_key);
    data._bodyTableName = std::move(in_body_table_name);
    data._bodyKey = std::move(in_body_key);
    data._bodyTextAlignment = CommonWindowInitData::MiddleLine;
    data._button1Parameter._tableName = "Menu";
    data._button1Parameter._key = "CLOSE";
    data._button1Parameter._cueName = "se_sys_menu_choose_01";
    data._button2Parameter._enable = false;
    data._override_sorting_order = true;
    // The error may appear while the player is attacking.
    data._ignoresHastyPresses = true;
    // End the session now, not when the player closes this pop-up. Otherwise a second pop-up could report
    // that the session was lost.
    if (is_end_session) MultiManager::instance()->EndSession();
    // Runs after this function has returned, so it captures nothing and fetches the managers anew.
    data._selectButtonEvent = [](int) {
        // In the field, the UI camera is an overlay on the field's camera. In the lobby it must be the main
        // camera.
        UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
        SceneManager::instance()->SetNextScene(MainUtility::IsOldMulti()
                                                   ? SceneManager::Scene::DEBUG_MULTIPLAY
                                                   : SceneManager::Scene::MULTI_COOP);
    };
    UIManager::instance()->OpenPopup(std::move(data));
}

}
