#pragma once

namespace solvane {

// The path on which a story moves a character or an object. Each straight leg of the path has its own
// duration.
struct StoryWay {
    struct Leg {
        glm::vec3 goal;
        float seconds;
    };
    // The remaining legs, including the current leg.
    std::deque<Leg> legs;
    // Where the current leg starts, and the seconds since its start.
    glm::vec3 from = {0, 0, 0};
    float time = 0;

    // Returns false when the end is reached.
    bool Step(float in_delta_time);
    // Jumps to the end.
    void Finish();
    // How much of the current leg is done, from 0 to 1.
    float Part() const;
    glm::vec3 Place() const;
};

}
