#pragma once

#include "game/core/EnumerableExtension.h"
#include "game/ui/ListOrder.h"

namespace solvane {

enum class StyleSortType : int { Name, Level, Power, StyleType, Rarity, StyleID, Max };

// What a list of styles is sorted by; its cells derive from it.
struct IStyleSort {
    std::string sortName;
    int sortLevel = 0, sortPower = 0, sortStyleType = 0, sortRarity = 0, sortStyleId = 0;
};

// The order of all lists of styles.
struct StyleSort {
    // As a key of the table "Menu"; empty for what is no order.
    static std::string GetSortName(StyleSortType type);
    static SortPopupInitData CreateSortPopupInitData(StyleSortType current, Callback<int> ended);
    static FilterPopupInitData CreateFilterPopupInitData();
    // Whether the first stands before the second. Styles that are alike stand by their ids.
    static std::function<bool(const IStyleSort&, const IStyleSort&)> GetSort(StyleSortType type,
                                                                             bool ascending);

    // Those that the player wants to see, as he wants them sorted. Cells have a `_styleMasterData`.
    template <std::derived_from<IStyleSort> Cell>
    static std::vector<Cell> InOrder(const std::vector<Cell>& cells) {
        if (cells.empty()) return {};
        auto shown = EnumerableExtension::Filter(cells, Filter());
        std::ranges::sort(shown, CurrentSort());
        return shown;
    }

private:
    static const std::vector<uint8_t>& Filter();
    static std::function<bool(const IStyleSort&, const IStyleSort&)> CurrentSort();
};

class StyleListOrder final : public ListOrder {
public:
    using ListOrder::ListOrder;

private:
    int Sort() const override;
    void SetSort(int sort) override;
    bool& Ascending() const override;
    std::vector<uint8_t>& Filter() const override;
    std::string SortName(int sort) const override { return StyleSort::GetSortName(StyleSortType(sort)); }
    SortPopupInitData Sorts() const override {
        return StyleSort::CreateSortPopupInitData(StyleSortType(Sort()), {});
    }
    FilterPopupInitData Filters() const override { return StyleSort::CreateFilterPopupInitData(); }
};

}
