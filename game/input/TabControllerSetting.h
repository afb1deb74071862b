#pragma once

#include "game/ui/CommonTabBar.h"

namespace solvane {

// Opens the next or previous tab of a tab bar, in the bar's order or a custom one. Wraps around only if the
// bar does. Screens bind the inputs ChangeTabRight and ChangeTabLeft to this object.
class TabControllerSetting final : public Object {
public:
    explicit TabControllerSetting(Ref<CommonTabBar> tab) : tab(std::move(tab)) {}

    void SetCustonOrder(std::vector<int> order) { customOrder = std::move(order); }
    // The callback runs only if there was a tab to go to.
    void SelectNextTab(const Callback<>& callback = {}) {
        if (MoveTab(1)) callback();
    }
    void SelectBackTab(const Callback<>& callback = {}) {
        if (MoveTab(-1)) callback();
    }
    bool MoveTab(int step);

private:
    Ref<CommonTabBar> tab;
    std::vector<int> customOrder;
};

}
