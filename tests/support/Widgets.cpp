/*
 * Defines static templates, each of which pairs a path with a function that builds the widget on a
 * given root object. Nothing here uses the variables, so the path is the way to refer to a widget.
 */
#include "content/ui/Widgets.h"
#include "engine/scene/Template.h"
#include "game/ui/TimeLimitInfo.h"

// Templates of single widgets, for tests. The game's screens build such widgets as parts of themselves.

using namespace solvane;

static const AuthoredTemplate badgeButton("UI/Common/BadgeButton", [](SceneObject& root) {
    ui::AddButtonGraphics(root, "");
    root.Add<BadgeButton>()._badges = parts::CornerBadges(root);
});

static const AuthoredTemplate tabBar("UI/Common/TabBar", [](SceneObject& root) {
    root.Add<Rect>().size = {1156, 72};
    parts::TabBar(root, "Tabs", 4);
});

static const AuthoredTemplate itemIcon("UI/Common/ItemIcon",
                                       [](SceneObject& root) { parts::IconLook(root.Add<ItemIcon>()); });

static const AuthoredTemplate timeRemaining("UI/Common/TimeRemaining", [](SceneObject& root) {
    parts::SizedRoot(root, {560, 48});
    // The label starts empty, and the view keeps a pointer to it.
    root.Add<TimeRemainingView>()._label =
        &ui::Text(root, "Time", "", {.size = theme.small, .color = theme.warning});
});
