/*
 * Finds voices and damage numbers in the loaded lists. The pointers returned refer into those
 * lists, so they hold only while the lists stay unchanged.
 */
#include "game/battle/pawn/HitPresentationData.h"

#include "engine/core/Random.h"

namespace solvane {

const HitVoice* HitVoiceData::GetHitVoice(int in_id) const {
    std::vector<const HitVoice*> group;
    for (const HitVoice& voice : hit_voice_list)
        if (voice.group_id == in_id) group.push_back(&voice);
    return group.empty() ? nullptr : group[size_t(Random::Below(int(group.size())))];
}

const HitVoice* HitVoiceData::GetHitVoiceFromIndex(int index) const {
    return index >= 0 && size_t(index) < hit_voice_list.size() ? &hit_voice_list[size_t(index)] : nullptr;
}

int HitVoiceData::GetHitVoiceDataId(int in_index) const {
    const HitVoice* voice = GetHitVoiceFromIndex(in_index);
    return voice ? voice->group_id : 0;
}

// Gives the first voice of the group. With the groups 5, 5, 8, id 8 gives 2 and id 5 gives 0, so
// going from index 1 to its id and back ends at 0. An unknown id gives 0 too.
int HitVoiceData::GetHitVoiceDataIndex(int in_id) const {
    const auto voice = std::ranges::find(hit_voice_list, in_id, &HitVoice::group_id);
    return voice == hit_voice_list.end() ? 0 : int(voice - hit_voice_list.begin());
}

const DamageNumber* NumberData::GetNumber(DamageNumberType in_type) const {
    const auto number = std::ranges::find(number_list, in_type, &DamageNumber::type);
    return number == number_list.end() ? nullptr : &*number;
}

Color NumberData::GetSpriteColor(DamageNumberType in_type) const {
    const DamageNumber* number = GetNumber(in_type);
    return number ? ParseColor(number->sprite_color) : Color(1);
}

}
