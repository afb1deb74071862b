#pragma once

#include "engine/render/Effects.h"
#include "engine/render/Picture.h"
#include "engine/render/Shader.h"

namespace engine {

// The picture that a camera has drawn, before post-processing.
struct DrawnView {
    std::shared_ptr<const Picture> picture;
    unsigned depth = 0;
    float nearPlane = 0.1f;
    float farPlane = 1000;
    bool orthographic = false;
    // How far the picture has moved since the last frame, as a fraction of its size.
    glm::vec2 motion = {0, 0};
};

// Copies a picture into a framebuffer of the same size, and smooths the edges by blending the colours on both
// sides. This is much cheaper than drawing with several samples per pixel.
void SmoothEdges(const Picture& picture, unsigned framebuffer);

// Draws the view with its effects into an area of the target, given by its lower left corner and its size.
// With `over`, the target's previous contents show through where the view is transparent.
void DrawWithEffects(const DrawnView& view, const EffectsProfile& effects, const Picture& target,
                     glm::ivec2 corner, glm::ivec2 size, bool over);

// Applies a custom fragment shader to a whole picture. The shader reads the old colours from the sampler
// `picture` at `uv`, and writes the new colour to `result`.
class PictureFilter {
public:
    explicit PictureFilter(const std::string& shader);
    void Apply(const Picture& target);

private:
    Shader program_;
    std::shared_ptr<Picture> before_;
};

}
