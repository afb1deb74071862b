#pragma once

#include "engine/render/Effects.h"
#include "engine/render/Picture.h"
#include "engine/render/Shader.h"

namespace engine {

// What a camera drew, on its way to the picture it belongs in.
struct DrawnView {
    std::shared_ptr<const Picture> picture;
    unsigned depth = 0;
    float nearest = 0.1f;
    float farthest = 1000;
    bool orthographic = false;
    // How far the picture moved since the last frame, as a part of its size.
    glm::vec2 motion = {0, 0};
};

// Copies a picture into a framebuffer of its size and lets the colours on both sides of its edges run into
// each other. That costs a fraction of what drawing with more samples does.
void SmoothEdges(const Picture& picture, unsigned framebuffer);

// Covers an area of the target (its lower left corner and size) with the view and its effects; `over` keeps
// what shows through.
void Finish(const DrawnView& view, const EffectsProfile& effects, const Picture& target, glm::ivec2 corner,
            glm::ivec2 size, bool over);

// Changes all of a picture as a fragment shader of one's own says: it finds the old colours in `picture`, at
// `uv`, and gives the new one as `result`.
class PictureFilter {
public:
    explicit PictureFilter(const std::string& shader);
    void Apply(const Picture& target);

private:
    Shader program_;
    std::shared_ptr<Picture> before_;
};

}
