#pragma once

namespace solvane {

// The way of a character or an object during a block. It consists of straight legs, each with its own
// duration.
struct StoryWay {
    struct Leg {
        glm::vec3 goal;
        float seconds;
    };
    // The remaining legs. The last leg leads to the end of the way.
    std::deque<Leg> legs;
    // Where the current leg starts, and the seconds since the character left there.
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
