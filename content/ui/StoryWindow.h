#pragma once

#include "engine/ui/Build.h"

namespace solvane::parts {

// The text box of stories at the lower edge of the screen, with the speaker's name on it.
struct StoryWindow {
    Image& box;
    Image& namePlate;
    Label& nameText;
    // The label on the object named "MessageText".
    Label& messageText;
};
StoryWindow AddStoryWindow(ui::Parent screen);

}
