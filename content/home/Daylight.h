#pragma once

#include "content/field/FieldForms.h"
#include "game/adventure/player/BacckGroundAnimationParameter.h"

namespace solvane::parts {

// The light at a time of day, for the background of the home screen and for fields.
struct Daylight {
    using Time = BacckGroundAnimationParameter::TimeParameterType;
    Time time = Time::Noon;
    // The colours of the water, from the shore to the horizon, and then of the sky, from the horizon upwards.
    std::array<const char*, 11> sea_and_sky;
    const char *clouds_below, *clouds_above, *waves;
    // The place of the sun or moon over the sea. Without a place, the sky has no sun, moon or glow.
    std::optional<glm::vec3> sun_place;
    const char* sun_disc = "#FFFFFF";
    glm::vec3 wide_glow{}, near_glow{};
    // `to_sun` is the direction to the sun. The others are colours: of sunlight, of the light from above and
    // from below, and of haze.
    glm::vec3 to_sun, sun, sky, ground, haze;
    // A factor for the length of shadows on the terrace.
    float shadow_length = 0;
    // Whether lamps and many windows are lit.
    bool is_dark = false;
    // `rim` is the colour of the light on the edges of the characters' models, and `character_tint` tints the
    // pictures of the characters.
    const char *rim, *character_tint;

    // The light at the player's local time.
    static const Daylight& Now();
    static const Daylight& Noon();
    static const Daylight& Evening();
    // Returns the light at the player's local time in free mode, and the light of noon in stories.
    static const Daylight& InField();
    // Returns how a colour looks in this light. `at_noon` is how the colour looks at noon.
    Color Shaded(Color at_noon) const;
    // Returns a surface's colour in this light. The home screen's background never moves, so its light can be
    // part of the vertex colours.
    Color Lit(Color own, glm::vec3 normal, float distance) const;
    // Builds a scene and merges its objects into a single mesh, coloured by this light and moved by `place`.
    // Triangles that face away from `eye` are left out.
    MeshData Seen(void (*build)(Scene& scene), glm::vec3 place, glm::vec3 eye) const;
};

}
