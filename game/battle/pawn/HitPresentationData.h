#pragma once

#include "engine/animation/Pose.h"
#include "engine/core/Color.h"
#include "game/battle/ui/DamageNumberType.h"

// How a hit looks and sounds. BattleDataAssessor loads these settings.
namespace solvane {

struct PlayHitParticleData {
    std::string memo;
    int id = 0;
    std::string asset_key;
    // The effect for critical hits. If empty, `default_critical_damage` is used.
    std::string override_critical_asset_key;
    FIELDS(PlayHitParticleData, memo, id, asset_key, override_critical_asset_key)
};

struct PlayGuardParticleData {
    std::string asset_key;
    HumanBone bone{};
    // Relative to the bone.
    glm::vec3 position = {0, 0, 0};
    glm::quat rotation = {1, 0, 0, 0};
    FIELDS(PlayGuardParticleData, asset_key, bone, position, rotation)
};

struct HitParticleData {
    PlayGuardParticleData defense_gurd_particle, guard_break_particle;
    std::string default_critical_damage;
    std::vector<PlayHitParticleData> data;
    FIELDS(HitParticleData, defense_gurd_particle, guard_break_particle, default_critical_damage, data)
};

struct HitSE {
    std::string memo;
    int id = 0;
    std::string cue_sheet_asset_key, cue_name;
    float volume = 1, pitch = 0;
    FIELDS(HitSE, memo, id, cue_sheet_asset_key, cue_name, volume, pitch)
};

struct HitSEData {
    std::vector<HitSE> data;
    FIELDS(HitSEData, data)
};

struct HitVoice {
    int group_id = 0;
    std::string cue_name;
    float volume = 1;
    FIELDS(HitVoice, group_id, cue_name, volume)
};

// Clients send each other the index of a voice in this list, so the list must be the same on all clients.
struct HitVoiceData {
    std::vector<HitVoice> hit_voice_list;
    FIELDS(HitVoiceData, hit_voice_list)

    // A random voice whose `group_id` is `in_id`; null if no voice has this id.
    const HitVoice* GetHitVoice(int in_id) const;
    // Null if the index is outside the list.
    const HitVoice* GetHitVoiceFromIndex(int index) const;
    int GetHitVoiceDataId(int in_index) const;
    int GetHitVoiceDataIndex(int in_id) const;
};

struct DamageNumber {
    DamageNumberType type{};
    std::string anim_state_name;
    float space = 0;
    // Size of one digit.
    glm::vec2 size = {36, 60};
    // Whether the digits are pictures instead of text.
    bool is_sprite = false;
    // Colour of text digits, and tint of picture digits, as "#RRGGBB".
    std::string color = "#FFFFFF", sprite_color = "#FFFFFF";
    // Names of the pictures of the digits 0 to 9.
    std::vector<std::string> sprite_data = std::vector<std::string>(10);
    FIELDS(DamageNumber, type, anim_state_name, space, size, is_sprite, color, sprite_color, sprite_data)
};

struct NumberData {
    std::vector<DamageNumber> number_list;
    FIELDS(NumberData, number_list)

    // Null if there is no entry for the type.
    const DamageNumber* GetNumber(DamageNumberType in_type) const;
    Color GetSpriteColor(DamageNumberType in_type) const;
};

NAMED_ENUM(OnomatopeSize, Small, Medium, Large)

struct Onomatope {
    int group_id = 0;
    std::string asset_key;
    OnomatopeSize size{};
    FIELDS(Onomatope, group_id, asset_key, size)
};

struct OnomatopeData {
    std::vector<Onomatope> data;
    FIELDS(OnomatopeData, data)
};

}
