#pragma once

#include "content/field/FieldForms.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"

namespace solvane::parts {

// The light at a time of day, for the background of the home screen and for fields.
struct Daylight {
    using Time = BacckGroundAnimationParameter::TimeParameterType;
    Time time = Time::Noon;
    // The colours of the water, from the shore to the horizon, and then of the sky, from the horizon upwards.
    std::array<const char*, 11> horizon;
    const char *clouds_below, *clouds_above, *waves;
    // The sun or moon over the sea, and the glow around it. Without a place it can't be seen.
    std::optional<glm::vec3> sun_place;
    const char* sun_disc = "#FFFFFF";
    glm::vec3 wide_glow{}, near_glow{};
    // The direction to the sun, and the colours of its light, of light from above and below, and of haze.
    glm::vec3 to_sun, sun, sky, ground, haze;
    // A factor for the length of shadows on the terrace.
    float shadows = 0;
    // Whether lamps and many windows are lit.
    bool is_dark = false;
    // The colour of the light on the edges of the party's models, and a tint for their pictures.
    const char *rim, *air;

    // The light at the player's local time.
    static const Daylight& Now();
    static const Daylight& Noon();
    static const Daylight& Evening();
    // In free mode the light at the player's local time, in stories that of noon.
    static const Daylight& InField();
    // Converts the colour that something in a field has at noon to this light.
    Color Shaded(Color at_noon) const;
    // Returns a surface's colour in this light. The home screen's background never moves, so its light can be
    // part of the vertex colours.
    Color Lit(Color own, glm::vec3 normal, float distance) const;
    // Builds a scene and joins its objects to one mesh, in this light. Leaves out what faces away from `eye`.
    MeshData Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye) const;
};

}
