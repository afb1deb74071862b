#pragma once

#include "engine/core/Gradient.h"
#include "engine/render/Renderer.h"

namespace engine {

// Draws a ribbon behind a moving line, such as the edge of a blade, while this behaviour is active.
class Trail final : public Renderer {
public:
    Trail() { castsShadow = false; }

    // The ends of the moving line, in the object's local space.
    glm::vec3 from = {0, 0, 0};
    glm::vec3 to = {0, 0, 1};
    float seconds = 0.3f;
    // The colours along the ribbon, from the newest part, at the moving line, to the oldest part.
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
    // The ribbon's mesh. All cameras that draw the ribbon in the same frame share this mesh.
    std::unique_ptr<Mesh> ribbon_;
    int64_t ribbonFrame_ = -1;
};

}
