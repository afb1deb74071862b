#pragma once

#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace engine {

// A ribbon that a moving edge, such as a blade's, leaves behind while this behaviour is active.
class Trail final : public Renderer {
public:
    Trail() { castsShadow = false; }

    // The ends of the moving edge that leaves the ribbon behind, in the object's local space.
    glm::vec3 from = {0, 0, 0};
    glm::vec3 to = {0, 0, 1};
    float seconds = 0.3f;
    // The colours from the moving edge to the other end of the ribbon.
    Gradient colors = Gradient::Between({1, 1, 1, 0.8f}, {1, 1, 1, 0});

protected:
    void OnDisable() override;
    void OnLateFrame() override;

private:
    struct Edge {
        glm::vec3 from, to;
        double time;
    };
    void Draw(Painter& painter) override;
    void MakeRibbon();
    std::deque<Edge> edges_;
    // The ribbon's mesh. It is made once a frame, as several cameras may draw it.
    std::unique_ptr<Mesh> ribbon_;
    int64_t ribbonFrame_ = -1;
};

}
