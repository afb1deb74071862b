#pragma once

namespace solvane {

// The stats of a character that can determine the strength of a status effect, or that such an effect can
// change. Master tables store the numeric values of this enum.
enum class ReferenceStatusType : int {
    None,
    HP,
    ATK,
    DEF,
    CRI,
    CRI_DAMAGE,
    GUARD,
    SKILL,
    SPECIAL_GAUGE,
    SPD,
    HP_CORRECTION,
    ATK_CORRECTION,
    DEF_CORRECTION,
    CRI_CORRECTION,
    CRI_DAMAGE_CORRECTION,
    GUARD_CORRECTION,
    SKILL_CORRECTION,
    RST_INJURED,
    RST_FEAR,
    RST_CRI_DAMAGE,
    RST_SKILL,
    PIERCING_DEF,
    PIERCING_GUARD,
    MAX_GUARD_GAUGE,
    GUARD_GAUGE_COST,
    GUARD_RESET_HEAL,
    GUARD_RELEASE_HEAL
};
static_assert(int(ReferenceStatusType::GUARD_RELEASE_HEAL) == 26);

}
