#pragma once

#include "game/core/EnumerableExtension.h"
#include "game/data/EquipCellData.h"
#include "game/ui/ListOrder.h"

namespace solvane {

enum class EquipSortType : int { Name, Level, LimitBreak, Type, Rarity, Max };

// The order of all lists of equipment.
struct EquipSort {
    using Sort = std::function<bool(const EquipCellData&, const EquipCellData&)>;

    // As a key of the table "Menu"; empty for what is no order.
    static std::string GetSortName(EquipSortType type);
    static SortPopupInitData CreatePopupInitData(Callback<int> ended);
    static FilterPopupInitData CreateFilterPopupInitData();
    // Whether the first stands before the second. Pieces that are alike stand by their kinds.
    static Sort GetSort(EquipSortType type, bool ascending);

    // Those that the player wants to see, as he wants them sorted.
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
    SortPopupInitData Sorts() const override { return EquipSort::CreatePopupInitData({}); }
    FilterPopupInitData Filters() const override { return EquipSort::CreateFilterPopupInitData(); }
};

}
