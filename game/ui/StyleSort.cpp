/*
 * Supplies the sort and filter pop-ups for lists of styles with their entries, and turns the
 * player's choice into a comparison function. That choice (sort type, direction and filter bits)
 * lives in the shared temp parameters: StyleListOrder writes it there, and InOrder reads it back
 * through Filter and CurrentSort. The numeric value of StyleSortType links these parts, as it is
 * the index into the name table, the index of a pop-up entry and the int that ListOrder exchanges.
 */
#include "game/ui/StyleSort.h"

#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/StyleFilter.h"
#include "game/platform/DisplayNames.h"

namespace solvane {

// Returns a reference, so whatever is written through it changes the shared choice directly.
static TempParameters& StyleChoice() { return *GameDataAccessor::instance()->temp; }

std::string StyleSort::GetSortName(StyleSortType type) {
    // The positions must match the values of StyleSortType. StyleID, the last entry, uses the key
    // of Name again.
    static constexpr const char* SORT_TEXT_DICT[] = {"NAME",       "LEVEL",  "BATTLE_POWER",
                                                     "STYLE_TYPE", "RARITY", "NAME"};
    // The cast makes a negative type a huge number, so this one check rejects both ends of the
    // range. Max (6) is already outside the six entries.
    return size_t(type) < std::size(SORT_TEXT_DICT) ? SORT_TEXT_DICT[size_t(type)] : "";
}

SortPopupInitData StyleSort::CreateSortPopupInitData(StyleSortType current, Callback<int> ended) {
    SortPopupInitData choices;
    choices._onEndEvent = std::move(ended);
    // Stops before StyleID, so the pop-up offers Name to Rarity. If `current` is StyleID, no entry
    // is switched on.
    for (int type = 0; type < int(StyleSortType::StyleID); ++type)
        choices._datas.push_back({._index = type,
                                  ._text = SystemUtility::GetMenuName(GetSortName(StyleSortType(type))),
                                  ._isOn = StyleSortType(type) == current});
    return choices;
}

FilterPopupInitData StyleSort::CreateFilterPopupInitData() {
    const auto group = [](int index, const char* title) {
        FilterData data;
        data._index = index;
        data._text = SystemUtility::GetMenuName(title);
        data._gridCellSize = {286, 32};
        data._gridCellSpace = {105, 30};
        data._gridOffset.left = 16;
        return data;
    };
    FilterData rarities = group(0, "RARITY"), types = group(1, "STYLE_TYPE");
    const auto ui = UIManager::instance();
    // The size before each insertion serves as the index, so the toggles of a group count 0, 1, 2
    // in the order of the filter table.
    for (const auto& [rarity, bit] : StyleFilter::RARITY_FILTER)
        rarities._toggleDatas.push_back(
            {._index = int(rarities._toggleDatas.size()),
             ._image = ui->GetRaritySprite(rarity, UIManager::RarityIconType::Type03),
             ._imageSize = {78, 46},
             ._bitNum = bit});
    for (const auto& [type, bit] : StyleFilter::STYLE_TYPE_FILTER)
        types._toggleDatas.push_back({._index = int(types._toggleDatas.size()),
                                      ._text = SystemUtility::GetStyleTypeName(StyleType(type)),
                                      ._image = ui->GetStyleTypeIconSprite(type),
                                      ._bitNum = bit});
    FilterPopupInitData choices;
    choices._datas = {std::move(rarities), std::move(types)};
    choices._scrollCellPadding.top = 53;
    return choices;
}

std::function<bool(const IStyleSort&, const IStyleSort&)> StyleSort::GetSort(StyleSortType type,
                                                                             bool ascending) {
    // Stays null for Name and for unknown types, which makes the comparison below use the names.
    int IStyleSort::* number = nullptr;
    switch (type) {
    case StyleSortType::Level:
        number = &IStyleSort::sortLevel;
        break;
    case StyleSortType::Power:
        number = &IStyleSort::sortPower;
        break;
    case StyleSortType::StyleType:
        number = &IStyleSort::sortStyleType;
        break;
    case StyleSortType::Rarity:
        number = &IStyleSort::sortRarity;
        break;
    case StyleSortType::StyleID:
        number = &IStyleSort::sortStyleId;
        break;
    default:
        break;
    }
    return [number, ascending](const IStyleSort& first, const IStyleSort& second) {
        // Descending order swaps the operands instead of negating the result. Two equal styles
        // thus still compare false both ways, as std::ranges::sort requires. The swap also
        // reverses the order of ids: at the same level, ids 3 and 7 come as 3, 7 when ascending
        // and as 7, 3 when descending.
        const IStyleSort &a = ascending ? first : second, &b = ascending ? second : first;
        const int order = number ? a.*number - b.*number : ListOrder::CompareReadings(a.sortName, b.sortName);
        return order != 0 ? order < 0 : a.sortStyleId < b.sortStyleId;
    };
}

const std::vector<uint8_t>& StyleSort::Filter() { return StyleChoice().style_filter; }

// The function holds copies of the type and direction, so a later change of the choice needs a new
// call.
std::function<bool(const IStyleSort&, const IStyleSort&)> StyleSort::CurrentSort() {
    return GetSort(StyleChoice().style_sort_type, StyleChoice().style_sort_ascending);
}

int StyleListOrder::Sort() const { return int(StyleChoice().style_sort_type); }
void StyleListOrder::SetSort(int sort) { StyleChoice().style_sort_type = StyleSortType(sort); }
bool& StyleListOrder::Ascending() const { return StyleChoice().style_sort_ascending; }
std::vector<uint8_t>& StyleListOrder::Filter() const { return StyleChoice().style_filter; }

}
