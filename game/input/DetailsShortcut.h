#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

class ControllerData;
class CustomButton;
class PageCursor;

// A control that has details with buttons of their own: the control itself, and the first of these buttons.
struct DetailsPlace {
    Ref<Control> main, first;
};

// North moves the focus from a control to its details, if `find` returns any. Cancel moves it back to the
// control, and otherwise presses `way_back`.
void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find);

}
