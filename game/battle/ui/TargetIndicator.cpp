/*
 * Points to a target that is out of view. In edge mode the indicator moves to the screen's border
 * and its icon or text turns towards the target, otherwise the whole indicator stays in place and
 * turns like a compass. OnLateFrame picks the mode, and UpdateTargetPosition sets is_off_screen,
 * which decides whether anything is shown.
 */
#include "game/battle/ui/TargetIndicator.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

void TargetIndicator::Init(Ref<Camera> in_camera, IconType in_type, bool is_screen_edge) {
    target_camera = std::move(in_camera);
    is_edge_mode = is_screen_edge;
    SetIconData(in_type).Forget();
    if (is_screen_edge) return;
    // The whole indicator turns like the needle of a compass. Move the text away from the indicator's middle,
    // so that the text circles around it.
    Rect::Of(text->object())->position = {0, 50};
    text->transform().SetLocalRotation(FromDegrees({0, 0, 90}));
    indicator_rect = &object();
    Rect::Of(object())->position = {0, 0};
}

void TargetIndicator::SetTextColor(Color in_color) { text->color = in_color; }

Task<> TargetIndicator::SetIconData(IconType in_type) {
    const auto data = std::ranges::find(icon_data_list, in_type, &IconData::type);
    if (data == icon_data_list.end()) {
        object().SetActive(false);
        co_return;
    }
    offset_rot = data->offset_rot;
    const bool isIcon = !data->icon_addressable_name.empty();
    const Ref<SceneObject> shown = isIcon ? &icon->object() : &text->object();
    icon->object().SetActive(false);
    text->object().SetActive(false);
    if (isIcon) {
        const auto picture =
            co_await icon_request.Await(LoadAsset<Picture>(data->icon_addressable_name).WhenLoaded());
        if (!picture) co_return;
        icon->sprite = {*picture};
    } else {
        icon_request.Clear();
        SetTextColor(data->color);
    }
    // Set only after the picture has loaded, so that Show can't reveal an icon that has none yet.
    enable_obj = shown;
    if (is_edge_mode) indicator_rect = shown;
}

void TargetIndicator::Show(bool in_show) {
    if (enable_obj) enable_obj->SetActive(in_show);
}

void TargetIndicator::Turn(float degrees) {
    if (indicator_rect) indicator_rect->transform.SetLocalRotation(FromDegrees({0, 0, degrees}));
}

glm::vec2 TargetIndicator::UpdateTargetPosition() {
    const Canvas& canvas = *Rect::Of(object())->canvas();
    const glm::vec2 center = canvas.LogicalSize() / 2.0f;
    const glm::vec3 seen = target_camera->WorldToScreen(target->transform.Position());
    // Turns screen pixels into canvas units from the middle, with y upwards. On a canvas of 800 by
    // 600, the point (600, 150) becomes (200, 150).
    glm::vec2 place = (glm::vec2(seen) / canvas.Scale() - center) * glm::vec2(1, -1);
    const bool isBehind = seen.z < 0;
    if (isBehind) {
        // A point behind the camera is projected mirrored, so it is flipped back. If it is nearly
        // level, it is moved to the lower edge, as a target straight behind would give (0, 0),
        // which has no direction and would make the division below fail.
        place = -place;
        if (std::abs(place.y) < 0.01f) place.y = -center.y;
    }
    // Keep the indicator out of a phone's notch.
    const glm::vec4 insets = LocalDevice::SafeInsets() / canvas.Scale();
    // The larger side inset counts for both sides, because the border is symmetric around the
    // middle.
    const glm::vec2 border =
        center - Rect::Of(object())->ActualSize() * radius - glm::vec2(std::max(insets.x, insets.z), 0);
    const glm::vec2 parts = glm::abs(place / border);
    const float beyond = std::max(parts.x, parts.y);
    is_off_screen = beyond > 1 || isBehind;
    // Scales the place onto the border without changing its direction. With a border of (300,
    // 200), the place (600, 100) gives the parts 2 and 0.5, and so ends at (300, 50).
    return is_off_screen ? place / beyond : place;
}

void TargetIndicator::TargetIndicatorUpdate() {
    const glm::vec2 place = UpdateTargetPosition();
    Rect::Of(object())->position = place;
    if (is_off_screen) Turn(offset_rot + glm::degrees(std::atan2(place.y, place.x)));
}

void TargetIndicator::IndicatorUpdate() {
    const auto player = PlayerCharacter();
    if (!player) {
        is_off_screen = false;
        return;
    }
    // Needed only for is_off_screen, as the indicator itself doesn't move in this mode.
    UpdateTargetPosition();
    // The angle is 0 when the camera looks in the direction that leads from the player to the
    // target.
    Turn(Heading(target_camera->transform().Forward()) -
         Heading(target->transform.Position() - player->transform.Position()));
}

void TargetIndicator::OnLateFrame() {
    if (!target || !target_camera)
        is_off_screen = false;
    else if (is_edge_mode)
        TargetIndicatorUpdate();
    else
        IndicatorUpdate();
    Show(is_off_screen);
}

}
