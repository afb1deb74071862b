/*
 * Finds the tab that lies `step` places from the open one and opens it by clicking its button in
 * code.
 */
#include "game/input/TabControllerSetting.h"

#include "game/input/PageCursor.h"

namespace solvane {

bool TabControllerSetting::MoveTab(int step) {
    if (!tab) return false;
    int target = tab->GetIndex() + step;
    // Adding the count keeps the result positive: from tab 0 of 5, step -1 gives 4.
    if (tab->_wrapsAround) target = (target + tab->GetTabCount()) % tab->GetTabCount();
    // A custom order replaces the target above and doesn't wrap: in {2, 0, 1}, step 1 leads from
    // tab 0 to tab 1, and from there returns false.
    if (!customOrder.empty()) {
        auto place = std::ranges::find(customOrder, tab->GetIndex()) - customOrder.begin();
        // From a tab that isn't in `customOrder`, moving forward leads to the first tab of the order.
        if (place == ptrdiff_t(customOrder.size())) place = -1;
        place += step;
        if (place < 0 || place >= ptrdiff_t(customOrder.size())) return false;
        target = customOrder[size_t(place)];
    }
    auto cell = tab->GetTabCell(target);
    // Skip hidden tabs.
    while (customOrder.empty() && cell && !cell->object().ActiveSelf())
        cell = tab->GetTabCell(target += step);
    if (!cell || !cell->_badge_button) return false;
    cell->_badge_button->ClickEventController();
    if (const auto cursor = tab->object().GetInParents<PageCursor>()) cursor->LeaveTabs();
    return true;
}

}
