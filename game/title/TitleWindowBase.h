#pragma once

#include "game/ui/PopupBase.h"

namespace solvane {

// How a state of the title flow hears a pop-up's buttons; what is given later replaces what was there.
struct SetUpButtoneEvent {
    virtual void SetUpButtonEvent(Callback<> okEvent, Callback<> canselEvent, Callback<> otherEvent = {}) = 0;
};

// Base of the windows of the title flow. The selected item can also be the window's answer.
template <class T> class TitleWindowBase : public PopupBase<T> {
public:
    int SelectItemIndex() const { return _select_item_index; }
    void SetSelectItemIndex(int index) { _select_item_index = index; }

protected:
    int _select_item_index = 0;
};

}
