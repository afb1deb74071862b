#include "game/core/EnumerableExtension.h"

#include "game/data/EquipFilter.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/StyleFilter.h"
#include "game/data/SystemParameters.h"
#include "game/platform/SystemUtility.h"

namespace solvane {

// Whether the filter hides a value. Values for which the filter has no bit are never hidden.
static bool IsHidden(const StyleFilter::Bits& filter, int value, const std::vector<bool>& bits) {
    auto found = std::ranges::find(filter, value, &std::pair<int, int>::first);
    return found != filter.end() && bits.at(size_t(found->second));
}

std::vector<bool> EnumerableExtension::ToBits(const BitFlag& bitFlag) {
    return SystemUtility::BytesToBitArray(bitFlag);
}

bool EnumerableExtension::ShowsStyle(const StyleMasterData& style, const std::vector<bool>& bits) {
    return !IsHidden(StyleFilter::RARITY_FILTER, style.rarity, bits) &&
           !IsHidden(StyleFilter::STYLE_TYPE_FILTER, style.style_type, bits);
}

bool EnumerableExtension::IsPiece(const EquipParameter* piece, int64_t instanceId) {
    return piece && piece->instance_id == instanceId;
}

bool EnumerableExtension::HidesEquip(const EquipMasterData& equip, const EquipParameter* piece,
                                     const MasterRows<ExtraAbilityMasterData>& abilities,
                                     const std::vector<bool>& bits) {
    if (!piece || IsHidden(EquipFilter::RARITY_FILTER, equip.rarity, bits) ||
        IsHidden(EquipFilter::TYPE_FILTER, equip.extraAbilityConStyleType, bits) ||
        IsHidden(EquipFilter::LIMIT_BREAK_FILTER, piece->level_release_num, bits))
        return true;
    const auto& choices = EquipFilter::EXTRA_ABILITY_TYPE_FILTER;
    const bool is_searched =
        std::ranges::any_of(choices, [&](const auto& choice) { return bits.at(size_t(choice.second)); });
    // Hide the piece if all of its abilities are hidden, or if the piece has no abilities.
    return std::ranges::all_of(abilities, [&](const auto& ability) {
        const int effect = ability->effectType;
        // Abilities that the filter menu doesn't list are hidden while the player filters by any ability.
        return IsHidden(choices, effect, bits) ||
               (is_searched && std::ranges::count(choices, effect, &std::pair<int, int>::first) == 0);
    });
}

}
