/*
 * Puts 3D characters into menus. SetStage builds a place with a stand, lights and a camera, and
 * Filmed shows that camera's view in a UI picture. StyleFigure and Versus combine the two and add
 * the component that belongs on the stand. The file also registers the owned style cell, which
 * wraps the common style icon.
 */
#include "content/ui/StyleParts.h"
#include "content/ui/Widgets.h"
#include "content/ui/Windows.h"
#include "engine/render/Light.h"
#include "game/menus/styles/StylePreview.h"
#include "game/menus/styles/VersusFigure.h"
#include "game/platform/CameraComponents.h"
#include "game/ui/DuskBackdrop.h"
#include "game/ui/OwnedStyle.h"
#include "game/ui/StyleIcon.h"

using namespace solvane;

namespace {

// A place for a model, with its lights and a camera.
struct LitStage {
    SceneObject &view, &stand;
    Camera& camera;
};

LitStage SetStage(Scene& scene, int number) {
    SceneObject& place = scene.Add("Stage");
    // Stages are 40 units apart, so stage 3 is at x = 120. That is beyond the camera's far plane
    // of 20 and the lights' range of 5, so neighbouring stages don't show up or light each other.
    place.transform.SetLocalPosition({40 * number, -900, 0});
    SceneObject& stand = place.AddChild("Stand");
    stand.transform.SetLocalRotation(FromDegrees({0, 180, 0}));
    stand.Add<ModelStage>();
    SceneObject& view = place.AddChild("View");
    auto& camera = view.AddChild("Camera").Add<Camera>();
    camera.transform().SetLocalPosition({0, 0.9f, -5});
    camera.layers = Layers::Mask({"MenuLighting"});
    camera.farPlane = 20;
    // A transparent background lets the menu's backdrop show around the character.
    camera.background = {0, 0, 0, 0};
    const auto shine = [&](const char* name, glm::vec3 from, const char* color, float intensity) {
        auto& light = view.AddChild(name).Add<Light>();
        light.transform().SetLocalPosition(from);
        // The lights copy the camera's mask, so the mask has to be set before `shine` is called.
        light.layers = camera.layers;
        light.range = 5;
        light.color = ParseColor(color);
        light.intensity = intensity;
    };
    // A warm light from the front, and a cool one from behind for the edges of hair and shoulders.
    shine("Front", {-1.6f, 1.9f, -2}, "#FFE3C2", 0.3f);
    shine("Edge", {1.5f, 2.1f, 1.4f}, "#9FC4FF", 2.2f);
    return {view, stand, camera};
}

Image& Filmed(ui::Parent parent, Camera& camera) {
    auto& picture = ui::Fill(parent, "Figure", Color(1));
    picture.hittable = false;
    picture.object().Add<CameraPicture>().main_camera = &camera;
    // CameraPicture enables the camera once it has a picture to draw into. Before that, the camera would draw
    // over the whole screen.
    camera.SetEnabled(false);
    return picture;
}

}

parts::StyleStage parts::AddStyleStage(Scene& scene, int number) {
    const auto [view, stand, camera] = SetStage(scene, number);
    return {view, camera, stand.Add<StylePreview>()};
}

SceneObject& parts::StyleBackdrop(ui::Parent screen) {
    auto& backdrop = Backdrop(screen);
    backdrop.isBright = true;
    backdrop.hittable = false;
    return backdrop.object();
}

Image& parts::StylePicture(ui::Parent parent, const StyleStage& stage) {
    return Filmed(parent, stage.camera);
}

void parts::ToScreenEdges(Image& picture) {
    // The factor is 1 + 128 / 1080, so this gives 64 units. As negative insets, they enlarge the
    // picture by 64 at the top and at the bottom.
    constexpr float beyond = (edges_height_factor - 1) * 1080 / 2;
    Rect::Of(picture.object())->Fill(0, -beyond, 0, -beyond);
}

StylePreview& parts::StyleFigure(Scene& scene, int number, Rect& place, float fieldOfView, float fromHead) {
    const StyleStage stage = AddStyleStage(scene, number);
    // The picture becomes taller than `place`, so the camera has to see more by the same factor,
    // or the character would grow. The factor applies to the tangent of half the angle, not to the
    // angle: 20 degrees become about 22.3.
    const float half = std::tan(glm::radians(fieldOfView) / 2) * edges_height_factor;
    stage.camera.fieldOfView = glm::degrees(2 * std::atan(half));
    stage.preview._camera = &stage.camera.object();
    stage.preview._fromHead = fromHead;
    ToScreenEdges(StylePicture(place, stage));
    return stage.preview;
}

VersusFigure& parts::Versus(Scene& scene, int number, Rect& place) {
    const auto [view, stand, camera] = SetStage(scene, number);
    camera.fieldOfView = 20;
    // Replaces the height of 0.9 that SetStage chose.
    camera.transform().SetLocalPosition({0, 1, -5});
    Filmed(place, camera);
    auto& figure = stand.Add<VersusFigure>();
    figure._battleFaceEmotion = "battle/BattleFaceEmotion";
    return figure;
}

static const AuthoredTemplate ownedStyle("UI/Common/OwnedStyle", [](SceneObject& root) {
    parts::SizedRoot(root, {192, 192});
    auto& cell = root.Add<OwnedStyleCell>();
    auto& icon = AuthoredTemplate::Find("UI/Common/StyleIcon")->Instantiate(root).GetRequired<StyleIcon>();
    cell._style_icon = &icon;
    cell._button = icon.Button();
    // The cell reuses the icon's own frame as its mark, so the icon has to be instantiated first.
    cell._chosenMark = icon._select;
});
