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

// The stage on which a menu shows a character.
struct StyleStage {
    // Holds the camera and the lights, which turn around the character together.
    SceneObject& view;
    Camera& camera;
    StylePreview& preview;
};
// Creates a stage at a position that depends on `number`. Stages that can exist at the same time need
// different numbers.
StyleStage AddStyleStage(Scene& scene, int number);
// The menus' backdrop, but brighter, for a character in front.
SceneObject& StyleBackdrop(ui::Parent screen);
// Adds a picture that covers its parent and shows the view of the stage's camera.
Image& StylePicture(ui::Parent parent, const StyleStage& stage);
// Extends a character's picture below the safe area to the lower edge of the screen. The upper edge moves up
// by the same distance, so that the picture's middle stays where it is. `edges_height_factor` is the new
// height, relative to the old one.
void ToScreenEdges(Image& picture);
constexpr float edges_height_factor = 1 + 2 * 64.0f / 1080;
// A character on a stage of its own, seen in `place`. `fromHead` is the camera's height above the joint
// `jnt_head`, in metres. It is negative if the camera is lower.
StylePreview& StyleFigure(Scene& scene, int number, Rect& place, float fieldOfView, float fromHead);
// A character on a versus screen, visible down to the knees.
VersusFigure& Versus(Scene& scene, int number, Rect& place);

}
