/*
 * Builds the story text box with the speaker's name plate on its upper edge, and returns
 * references to the parts that change.
 */
#include "content/ui/StoryWindow.h"

#include "content/ui/Widgets.h"

namespace solvane::parts {

StoryWindow AddStoryWindow(ui::Parent screen) {
    auto& box = Shape(SafeArea(screen), "Window", Faded(theme.background, 0.86f), 28);
    // Place the box above the key guide.
    Rect::Of(box.object())->AnchorAt({0.5f, 0}, {0.5f, 0}, {0, 84}).size = {1480, 244};
    auto& name = Shape(box, "Name", theme.accent, 22);
    // The plate's pivot is its own middle, so half of its 60 units reach into the box. The message
    // starts at 44, which leaves 14 units below the plate.
    Rect::Of(name.object())->AnchorAt({0, 1}, {0, 0.5f}, {48, 0}).size = {300, 60};
    auto& nameText =
        ui::Text(name, "Text", "",
                 {.color = theme.textOnLight, .weight = FontWeight::Bold, .horizontal = Align::Middle});
    auto& text = ui::Text(box, "MessageText", "", {.size = theme.subheading});
    Rect::Of(text.object())->Fill(64, 44, 120, 16);
    text.vertical = Align::Start;
    text.lineSpacing = 12;
    return {box, name, nameText, text};
}

}
