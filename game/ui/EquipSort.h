#pragma once

#include "game/core/EnumerableExtension.h"
#include "game/data/EquipCellData.h"
#include "game/ui/ListOrder.h"

namespace solvane {

enum class EquipSortType : int { Name, Level, LimitBreak, Type, Rarity, Max };

// Sorts and filters lists of equipment. All these lists share the player's choice.
struct EquipSort {
    using Sort = std::function<bool(const EquipCellData&, const EquipCellData&)>;

    // The order's name as a key of the table "Menu". Empty if there is no such order.
    static std::string GetSortName(EquipSortType type);
    static SortPopupInitData CreatePopupInitData(Callback<int> ended);
    static FilterPopupInitData CreateFilterPopupInitData();
    // Returns a function that says whether the first piece comes before the second. Equal pieces are sorted
    // by `equipId`.
    static Sort GetSort(EquipSortType type, bool ascending);

    // Returns the cells that pass the player's filter, in the order that the player has chosen.
    template <std::derived_from<EquipCellData> Cell>
    static std::vector<Cell> InOrder(const std::vector<Cell>& cells) {
        auto shown = EnumerableExtension::Filter(cells, Filter());
        std::ranges::sort(shown, CurrentSort());
        return shown;
    }

private:
    static const std::vector<uint8_t>& Filter();
    static Sort CurrentSort();
};

class EquipListOrder final : public ListOrder {
public:
    using ListOrder::ListOrder;

private:
    int Sort() const override;
    void SetSort(int sort) override;
    bool& Ascending() const override;
    std::vector<uint8_t>& Filter() const override;
    std::string SortName(int sort) const override { return EquipSort::GetSortName(EquipSortType(sort)); }
    SortPopupInitData SortPopupData() const override { return EquipSort::CreatePopupInitData({}); }
    FilterPopupInitData FilterPopupData() const override { return EquipSort::CreateFilterPopupInitData(); }
};

}
