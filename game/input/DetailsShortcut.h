#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

class ControllerData;
class CustomButton;
class PageCursor;

// `main` is a control that has details with buttons of their own, and `first` is the first of these buttons.
struct DetailsPlace {
    Ref<Control> main, first;
};

// Binds North to move the focus from a control to its details, if `find` returns any. Cancel moves the focus
// from the details back to the control; outside the details it presses `way_back`.
void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find);

}
