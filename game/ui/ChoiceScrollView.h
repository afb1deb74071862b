#pragma once

#include "game/ui/CustomScrollView.h"

namespace solvane {

// The focus is what the player has chosen; scrolling leaves it alone.
class ChoiceScrollView : public CustomScrollView {
public:
    // The caller hears of a click before the focus moves there.
    void UpdateScrollView(Items items, Callback<int> clicked = {}, int focus = 0) override;
    void OnViewResized(RecyclingList&) override {
        if (GetCellView(GetFocusIndex())) scroller->KeepInView(GetFocusIndex());
    }

protected:
    virtual void CellButtonEvent(int index) { UpdateFocusIndex(index); }
    void ScrollerScrolledEvent(float) override {}
    void CellVisibilityChangeEvent(ListCell& cell) override;
};

}
