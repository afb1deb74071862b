/*
 * Keeps two records of the same events, one for skills and one for abilities. Each event is
 * written to both, and each record is then read and reset on its own.
 */
#include "game/battle/pawn/OccurCondition.h"

namespace solvane {

using Kind = OccurCondition::Kind;

// These two states hold from the start, and resets keep them, so nobody has to set them again
// after a reset.
OccurCondition::OccurCondition() {
    SetData(Kind::Always, 1);
    SetData(Kind::NoDead, 1);
}

void OccurCondition::SetData(Kind in_kind, int in_value) {
    const bool addsUp = in_kind == Kind::OwnerEnemyDead || in_kind == Kind::AllyEnemyDead;
    for (Record* record : {&skill_record, &ability_record}) {
        int& count = record->counts[in_kind];
        // Two defeated enemies and then one more give 3; for other kinds, 2 followed by 1 leaves
        // 1.
        count = addsUp ? count + in_value : in_value;
    }
}

void OccurCondition::ResetData(Kind in_kind) { skill_record.counts[in_kind] = 0; }

bool OccurCondition::IsNotRestCondition(Kind in_kind) {
    return in_kind == Kind::Always || in_kind == Kind::Anger || in_kind == Kind::NoDead;
}

void OccurCondition::SetHitEnemyHPRatio(float in_ratio) {
    skill_record.hit_enemy_hp_ratio.push_back(in_ratio);
    ability_record.hit_enemy_hp_ratio.push_back(in_ratio);
}

int OccurCondition::Record::Get(Kind kind) const {
    auto count = counts.find(kind);
    return count == counts.end() ? 0 : count->second;
}

void OccurCondition::Record::Reset() {
    // An erased kind reads as 0 in Get, the same as one that never happened.
    std::erase_if(counts, [](const auto& count) { return !IsNotRestCondition(count.first); });
    hit_enemy_hp_ratio.clear();
}

bool OccurCondition::Record::HasHitAtLeast(float ratio) const {
    // One matching hit is enough, so hits at 0.3 and 0.8 pass both this test and HasHitAtMost for
    // 0.5. Without hits, both fail.
    return std::ranges::any_of(hit_enemy_hp_ratio, [ratio](float hit) { return hit >= ratio; });
}

bool OccurCondition::Record::HasHitAtMost(float ratio) const {
    return std::ranges::any_of(hit_enemy_hp_ratio, [ratio](float hit) { return hit <= ratio; });
}

}
