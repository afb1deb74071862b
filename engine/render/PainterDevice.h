#pragma once

#include "engine/render/Picture.h"
#include "engine/render/Shader.h"

namespace engine {

// A part of a picture, from its lower left corner.
struct PictureArea {
    glm::ivec2 corner;
    glm::ivec2 size;
};

// Copies colours or depths; a framebuffer of several samples is smoothed by that.
void CopyArea(unsigned framebuffer, const PictureArea& from, const Picture& to, const PictureArea& area,
              unsigned what);

// Tells the device that the depths in the bound framebuffer won't be read any more. Some devices then never
// write them to memory.
void DropDepth();

// A picture with smoothed edges, on its way to where it belongs.
struct PainterSurface {
    glm::ivec2 size = {0, 0};
    int samples = 0;
    int64_t lastFrame = 0;
    unsigned framebuffer = 0;
    std::array<unsigned, 2> buffers = {};
    unsigned depth = 0;
    std::shared_ptr<Picture> smooth;

    void Make();
    void Free() const;
    // Of one sample, with depth; few need it.
    const std::shared_ptr<Picture>& Smooth();
};

// Whether a thing ignores light, and whether some of it is so near to the camera that it dissolves.
enum SolidKind : size_t { Unlit = 1, Near = 2 };

// What the painter has on the graphics device.
struct PainterDevice {
    static constexpr int mostLamps = 8;
    static constexpr int shadowSize = 1024;
    // Dragging the window's edge asks for a new size in every frame.
    static constexpr size_t mostSurfaces = 8;

    // By SolidKind. Only the program for near things discards pixels: with a shader that does, many graphics
    // cards test the depth after shading.
    std::array<Shader, 4> solids;
    std::array<Shader, 1> shadows;
    // Of things and of bones.
    std::array<unsigned, 2> buffers = {}, textures = {};
    unsigned shadowMap = 0, shadowFramebuffer = 0;
    // One for each size that cameras draw in.
    std::vector<PainterSurface> surfaces;

    void Prepare();
    // Gives a buffer new contents and binds the texture through which shaders read it.
    void Fill(size_t index, unsigned unit, const void* data, size_t size) const;
    PainterSurface& SurfaceFor(glm::ivec2 size, int samples, int64_t frame);
};

}
