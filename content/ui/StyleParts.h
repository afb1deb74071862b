#pragma once

#include "engine/ui/Build.h"

namespace engine {
class Camera;
}

namespace solvane {
class StylePreview;
class VersusFigure;
}

namespace solvane::parts {

// Where a menu shows somebody. Each has a number of its own, as several may be open.
struct StyleStage {
    // Turns around him, with his lights, when the view does.
    SceneObject& view;
    Camera& camera;
    StylePreview& preview;
};
StyleStage StandForStyle(Scene& scene, int number);
// The menus' backdrop, brighter for a person before it.
SceneObject& StyleBackdrop(ui::Parent screen);
// What is seen there. It covers its parent.
Image& StylePicture(ui::Parent parent, const StyleStage& stage);
// Lets people in a picture stand on the screen's edge, also where a phone keeps its bar. It goes on above as
// far, so its middle stays; so much more of the height shows then.
void ToScreenEdges(Image& picture);
constexpr float edges_height = 1 + 2 * 64.0f / 1080;
// Somebody who is seen there from so far above his head, or below it.
StylePreview& StyleFigure(Scene& scene, int number, Rect& place, float fieldOfView, float fromHead);
// Somebody on a versus screen, seen there down to his knees.
VersusFigure& Versus(Scene& scene, int number, Rect& place);

}
