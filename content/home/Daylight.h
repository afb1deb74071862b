#pragma once

#include "content/field/FieldForms.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"

namespace solvane::parts {

// The light in which the home screen shows its place, and in which the free field lies.
struct Daylight {
    using Time = BacckGroundAnimationParameter::TimeParameterType;
    Time time = Time::Noon;
    // The water from the shore to the horizon, and the sky from there upwards.
    std::array<const char*, 11> horizon;
    const char *clouds_below, *clouds_above, *waves;
    // Over the sea, if one can see it from there, with the glow around it.
    std::optional<glm::vec3> sun_place;
    const char* sun_disc = "#FFFFFF";
    glm::vec3 wide_glow{}, near_glow{};
    // Falls on all that stands there.
    glm::vec3 to_sun, sun, sky, ground, haze;
    // How long its shadows lie on the terrace.
    float shadows = 0;
    // Lamps are lit, and many windows.
    bool is_dark = false;
    // On the party's edges, and all over it.
    const char *rim, *air;

    // At the player's own hour.
    static const Daylight& Now();
    static const Daylight& Noon();
    static const Daylight& Evening();
    // Stories and fights are by day.
    static const Daylight& InField();
    // Something of a field in this light, by its colour at noon.
    Color Shaded(Color at_noon) const;
    // Nothing moves there but the people, so light is a colour and costs nothing.
    Color Lit(Color own, glm::vec3 normal, float distance) const;
    // All that stands in a scene, as one form. What is turned away from the eye is left out.
    MeshData Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye) const;
};

}
