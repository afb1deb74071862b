#pragma once

#include "engine/ui/Build.h"

namespace solvane::parts {

// Where the people of stories speak: a box at the lower edge of the screen, with their name on it.
struct StoryWindow {
    Image& box;
    Image& name;
    Label& nameText;
    // Its object is the "MessageText".
    Label& messageText;
};
StoryWindow AddStoryWindow(ui::Parent screen);

}
