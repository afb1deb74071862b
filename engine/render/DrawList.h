#pragma once

#include "engine/core/Color.h"
#include "engine/render/Font.h"
#include "engine/render/Picture.h"

namespace engine {

// A rectangle parallel to the axes; y grows downwards.
struct Box {
    glm::vec2 min = {0, 0};
    glm::vec2 size = {0, 0};

    glm::vec2 Max() const { return min + size; }
    glm::vec2 Center() const { return min + size * 0.5f; }
    bool Contains(glm::vec2 point) const {
        return point.x >= min.x && point.y >= min.y && point.x < min.x + size.x && point.y < min.y + size.y;
    }
    Box Grown(float by) const { return {min - by, size + 2 * by}; }
    Box Intersection(const Box& other) const;
};

struct BoxStyle {
    Color color = {1, 1, 1, 1};
    // The colour at the lower edge, for a gradient from `color`. Without a value the box has one colour.
    std::optional<Color> bottom;
    float radius = 0;
    // The thickness of the border, if only a border is drawn. With 0 the box is filled.
    float border = 0;
    // The width of a blurred edge, for shadows.
    float blur = 0;
    // If set, the area between the box and the edges of `outside` is drawn, instead of the box itself.
    std::optional<Box> outside;
};

struct DrawVertex {
    glm::vec2 position;
    glm::vec2 uv;
    Color color;
};

// Collects 2D shapes, from back to front, and draws them in few calls.
class DrawList {
public:
    DrawList();
    ~DrawList();
    DrawList(DrawList&&) noexcept;
    DrawList& operator=(DrawList&&) noexcept;
    // The list for the screen's user interface, which is drawn on top of all cameras' pictures.
    static DrawList& Interface();

    // Begins a new list for a target of this size. If an opaque box that covers the whole target is added
    // later, the shapes behind it are removed from the list.
    void Begin(glm::vec2 size);
    // Whether an opaque box covers the whole target.
    bool Covers() const { return covers_; }
    // Whether the list has shapes that show `picture`, and an opaque box covers all of them.
    bool Covers(const Picture& picture) const;

    // Maps the coordinates of the next shapes to the target's pixels. The third column is the translation.
    void SetTransform(const glm::mat3x2& transform) { transform_ = transform; }
    // Sets a factor for the opacity of the next shapes.
    void SetOpacity(float opacity) { opacity_ = opacity; }
    // Clips the next shapes to a box, in the target's pixels, until PopClip. Nested boxes are intersected.
    void PushClip(const Box& clip);
    void PopClip();

    void AddBox(const Box& box, const BoxStyle& style);
    // `part` is the section of the picture to draw, in coordinates from 0 to 1.
    void AddPicture(const Box& box, std::shared_ptr<const Picture> picture, Color color = {1, 1, 1, 1},
                    const Box& part = {{0, 0}, {1, 1}}, float radius = 0);
    // Fills a part of the box with a colour. When `covered` goes from 0 to 1, the dark areas of the mask are
    // filled first.
    void AddWipe(const Box& box, std::shared_ptr<const Picture> mask, Color color, float covered);
    // `pen` lies on the baseline. The glyph's size is divided by `scale`, to undo the scale of the transform.
    void AddGlyph(glm::vec2 pen, const Glyph& glyph, Color color, float scale = 1);
    void AddTriangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices,
                      std::shared_ptr<const Picture> picture = nullptr);

    // Draws all shapes into the picture and clears the list.
    void Draw(const Picture& target);
    int LastCalls() const { return lastCalls_; }

private:
    struct Vertex;
    struct Batch;
    enum Mode : uint32_t { Solid, Textured, Letter, Hole, Drawn, Wipe };

    // `kind` is the index of the shader program. Program 0 can draw every Mode. Each other program draws only
    // a single Mode, but is faster.
    void Use(const std::shared_ptr<const Picture>& picture, size_t kind = 0);
    bool CoversAll(const Box& box, const BoxStyle& style) const;
    void Clear();
    // Returns `box`, moved to whole pixels if a picture of this `size` fits into the box without scaling.
    // Between whole pixels, the picture would be blurred.
    Box SnapToPixels(const Box& box, glm::vec2 size) const;
    // `edge` is the shape's radius, border and blur. For a Wipe, the second value is `covered` of AddWipe.
    void AddQuad(const std::shared_ptr<const Picture>& picture, const Box& drawn, const Box& uv,
                 const Box& shape, Color top, Color bottom, glm::vec3 edge, Mode mode);
    uint32_t Pack(Color color) const;

    glm::mat3x2 transform_ = {1, 0, 0, 1, 0, 0};
    float opacity_ = 1;
    std::vector<Box> clips_;
    std::vector<Vertex> vertices_;
    std::vector<uint32_t> indices_;
    std::vector<Batch> batches_;
    glm::vec2 size_ = {0, 0};
    bool covers_ = false;
    std::vector<std::shared_ptr<const Picture>> coveredPictures_;
    int lastCalls_ = 0;
};

}
