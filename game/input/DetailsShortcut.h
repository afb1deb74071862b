#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

class ControllerData;
class CustomButton;
class PageCursor;

// A control that has details (`main`), and the control in these details that gets the focus first (`first`).
struct DetailsPlace {
    Ref<Control> main, first;
};

// Lets the button North move the focus from a control to its details, if `find` returns any. Cancel moves the
// focus from the details back to the control; outside the details, Cancel presses `way_back`.
void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find);

}
