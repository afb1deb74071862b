#pragma once

#include "game/ui/CustomScrollView.h"

namespace solvane {

// A list whose focus is the item that the player has chosen. Scrolling doesn't move the focus.
class ChoiceScrollView : public CustomScrollView {
public:
    // `clicked` runs before the focus moves to the clicked item.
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
