#pragma once

#include "engine/ui/Controls.h"

namespace solvane {

class ControllerData;
class CustomButton;
class PageCursor;

// Something on a page that has buttons of its own.
struct DetailsPlace {
    Ref<Control> main, first;
};

// North leads the frame to the details of what it is on, if `find` knows any, and Cancel back from there
// before it presses the page's way back.
void BindDetails(ControllerData& data, PageCursor& cursor, Ref<CustomButton> way_back,
                 std::function<DetailsPlace()> find);

}
