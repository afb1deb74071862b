#pragma once

#include "game/core/EnumerableExtension.h"
#include "game/ui/ListOrder.h"

namespace solvane {

enum class StyleSortType : int { Name, Level, Power, StyleType, Rarity, StyleID, Max };

// The values by which lists of styles are sorted. The data of the lists' cells derive from this struct.
struct IStyleSort {
    std::string sortName;
    int sortLevel = 0, sortPower = 0, sortStyleType = 0, sortRarity = 0, sortStyleId = 0;
};

// Sorts and filters lists of styles. All these lists share the player's choice.
struct StyleSort {
    // The order's name as a key of the table "Menu". Empty if there is no such order.
    static std::string GetSortName(StyleSortType type);
    static SortPopupInitData CreateSortPopupInitData(StyleSortType current, Callback<int> ended);
    static FilterPopupInitData CreateFilterPopupInitData();
    // Returns a function that says whether the first style comes before the second. Equal styles are sorted
    // by id.
    static std::function<bool(const IStyleSort&, const IStyleSort&)> GetSort(StyleSortType type,
                                                                             bool ascending);

    // Returns the cells that pass the player's filter, in the order that the player has chosen. Cells need a
    // member `_styleMasterData`.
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
    SortPopupInitData SortPopupData() const override {
        return StyleSort::CreateSortPopupInitData(StyleSortType(Sort()), {});
    }
    FilterPopupInitData FilterPopupData() const override { return StyleSort::CreateFilterPopupInitData(); }
};

}
