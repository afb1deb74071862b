#pragma once

#include "engine/render/Picture.h"
#include "engine/render/Shader.h"

namespace engine {

// An area of a picture in pixels. The corner is the lower left one.
struct PictureArea {
    glm::ivec2 corner;
    glm::ivec2 size;
};

// Copies colours or depths, as chosen by the OpenGL buffer bits in `what`. Resolves multisampled
// framebuffers.
void CopyArea(unsigned framebuffer, const PictureArea& from, const Picture& to, const PictureArea& area,
              unsigned what);

// Tells the device that the depths in the bound framebuffer won't be read any more. Some devices then never
// write them to memory.
void DropDepth();

// A framebuffer, possibly multisampled, into which a camera draws before the picture is copied to the
// camera's target.
struct PainterSurface {
    glm::ivec2 size = {0, 0};
    int samples = 0;
    int64_t lastFrame = 0;
    unsigned framebuffer = 0;
    std::array<unsigned, 2> buffers = {};
    unsigned depth = 0;
    std::shared_ptr<Picture> readable;

    void Make();
    void Free() const;
    // Returns a picture of the surface's size that shaders can read, with a depth texture. Created by the
    // first call.
    const std::shared_ptr<Picture>& ReadablePicture();
};

// Bits that choose a shader program: for materials without lighting, and for objects so near to the camera
// that they partly dissolve.
enum SolidKind : size_t { Unlit = 1, Near = 2 };

// The painter's shaders, buffers and framebuffers.
struct PainterDevice {
    static constexpr int mostLamps = 8;
    // How many surfaces are kept for reuse. Without a limit, surfaces would pile up while the player resizes
    // the window, because every frame needs a surface of another size.
    static constexpr size_t mostSurfaces = 8;

    // Indexed by SolidKind. Only the programs for near objects discard pixels: if a shader can discard
    // pixels, many graphics cards test the depth only after shading, which is slower.
    std::array<Shader, 4> solidPrograms;
    std::array<Shader, 1> shadowPrograms;
    // The data of objects and of bones, each as a buffer and the texture through which shaders read it.
    std::array<unsigned, 2> buffers = {}, textures = {};
    unsigned shadowMap = 0, shadowFramebuffer = 0;
    // The width and height of the shadow map in pixels.
    int shadowSize = 0;
    // The surfaces that cameras draw to, one for each combination of size and sample count.
    std::vector<PainterSurface> surfaces;

    void Prepare();
    void ResizeShadowMap(int size);
    // Gives a buffer new contents and binds the texture through which shaders read it.
    void Fill(size_t index, unsigned unit, const void* data, size_t size) const;
    PainterSurface& SurfaceFor(glm::ivec2 size, int samples, int64_t frame);
};

}
