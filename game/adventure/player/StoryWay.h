#pragma once

namespace solvane {

// The way of a character or a thing through a block: from point to point, each in its time.
struct StoryWay {
    struct Leg {
        glm::vec3 goal;
        float seconds;
    };
    // Those that it still has; the last one leads to its end.
    std::deque<Leg> legs;
    // Of the leg that it is on.
    glm::vec3 from = {0, 0, 0};
    float time = 0;

    // False when it is there.
    bool Step(float in_delta_time);
    // There at once.
    void Finish();
    // How much of the leg lies behind it, up to 1.
    float Part() const;
    glm::vec3 Place() const;
};

}
