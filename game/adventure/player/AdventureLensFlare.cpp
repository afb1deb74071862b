#include "game/adventure/player/AdventureLensFlare.h"

#include "engine/render/Light.h"
#include "engine/ui/Rect.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/SceneHelpers.h"

namespace solvane {

void AdventureLensFlare::SetActiveLensFlare(bool active) {
    is_wanted = active;
    PlayableUpdate(0);
}

static Light* Sun() {
    if (const auto& chosen = RenderSettings::Get().sun) return chosen.Get();
    const auto light = std::ranges::find(Light::All(), 0, &Light::range);
    return light == Light::All().end() ? nullptr : *light;
}

std::optional<glm::vec2> AdventureLensFlare::FindSun() const {
    const auto field = PlayerCamera();
    const Light* sun = Sun();
    if (!is_wanted || ghosts.empty() || !field || !sun) return {};
    const Camera& eye = *field->main_camera;
    constexpr float far_away = 500;
    const glm::vec3 where = eye.transform().Position() - sun->transform().Forward() * far_away;
    if (eye.WorldToScreen(where).z <= 0) return {};
    const Rect& picture = *Rect::Of(*ghosts.front()->object().Parent());
    const glm::vec2 size = picture.ActualSize(),
                    place = SystemUtility::WorldToRectTransformLocalPoint(picture, eye, where);
    // `place` is relative to the middle of `picture`, so the picture's edges are at 0.5 of `size`. The flares
    // stay visible until the sun is some way outside.
    constexpr float outside = 0.6f;
    if (std::abs(place.x) > size.x * outside || std::abs(place.y) > size.y * outside) return {};
    return place;
}

void AdventureLensFlare::PlayableUpdate(float) {
    const auto sun = FindSun();
    for (size_t number = 0; number < ghosts.size(); ++number) {
        ghosts[number]->object().SetActive(sun.has_value());
        // The first two flares lie on the sun. `apart` is the distance between the others, as a part of the
        // way from the sun to the middle of the picture.
        constexpr float apart = 0.45f;
        if (sun)
            ghosts[number]->rect().position = *sun * (1 - apart * float(std::max(number, size_t(1)) - 1));
    }
}

}
