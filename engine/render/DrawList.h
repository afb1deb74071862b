#pragma once

#include "engine/core/Color.h"
#include "engine/render/Font.h"
#include "engine/render/Picture.h"

namespace engine {

// An upright rectangle; y grows downwards.
struct Box {
    glm::vec2 min = {0, 0};
    glm::vec2 size = {0, 0};

    glm::vec2 Max() const { return min + size; }
    glm::vec2 Center() const { return min + size * 0.5f; }
    bool Contains(glm::vec2 point) const {
        return point.x >= min.x && point.y >= min.y && point.x < min.x + size.x && point.y < min.y + size.y;
    }
    Box Grown(float by) const { return {min - by, size + 2 * by}; }
    Box Cut(const Box& other) const;
};

struct BoxStyle {
    Color color = {1, 1, 1, 1};
    // At the lower edge; the same as `color` when not set.
    std::optional<Color> bottom;
    float radius = 0;
    // Draws the edge only, this thick.
    float border = 0;
    // Blurs the edge over so many pixels, for shadows.
    float blur = 0;
    // Draws everything but the box, as far as `outside`.
    std::optional<Box> outside;
};

struct DrawVertex {
    glm::vec2 position;
    glm::vec2 uv;
    Color color;
};

// Collects what the interface shows, in order from the back, and draws it in few calls.
class DrawList {
public:
    DrawList();
    ~DrawList();
    DrawList(DrawList&&) noexcept;
    DrawList& operator=(DrawList&&) noexcept;
    // The one that lies over all that cameras show on the screen.
    static DrawList& Interface();

    // For a target of that size. What a plain box covers wholly is forgotten from then on.
    void Begin(glm::vec2 size);
    // Whether a box covers all that was in the target before, and whether a picture is only seen behind it.
    bool Covers() const { return covers_; }
    bool Covers(const Picture& picture) const;

    // From the coordinates of the next shapes to the target's pixels; the third column moves.
    void SetTransform(const glm::mat3x2& transform) { transform_ = transform; }
    // Multiplies the opacity of the next shapes.
    void SetOpacity(float opacity) { opacity_ = opacity; }
    // In the target's pixels; nothing outside is drawn until Pop. Clips nest.
    void PushClip(const Box& clip);
    void PopClip();

    void AddBox(const Box& box, const BoxStyle& style);
    // `part` is a piece of the picture, from 0 to 1.
    void AddPicture(const Box& box, std::shared_ptr<const Picture> picture, Color color = {1, 1, 1, 1},
                    const Box& part = {{0, 0}, {1, 1}}, float radius = 0);
    // Covers the box with a colour up to this share of it, the darkest parts of the mask first.
    void AddWipe(const Box& box, std::shared_ptr<const Picture> mask, Color color, float covered);
    // The pen stands on the base line. `scale` is that of the transform for which the glyph was made.
    void AddGlyph(glm::vec2 pen, const Glyph& glyph, Color color, float scale = 1);
    void AddTriangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices,
                      std::shared_ptr<const Picture> picture = nullptr);

    // Draws everything into the picture and forgets it.
    void Draw(const Picture& target);
    int LastCalls() const { return lastCalls_; }

private:
    struct Vertex;
    struct Batch;
    enum Mode : uint32_t { Solid, Textured, Letter, Hole, Drawn, Wipe };

    // `kind` is the program of those that do only one thing, or 0 for the one that does everything.
    void Use(const std::shared_ptr<const Picture>& picture, size_t kind = 0);
    bool CoversAll(const Box& box, const BoxStyle& style) const;
    void Clear();
    // What has the size in which it shows stands on whole pixels, so that it isn't blurred.
    Box OnPixels(const Box& box, glm::vec2 size) const;
    // `edge` is the shape's radius, border and blur.
    void Quad(const std::shared_ptr<const Picture>& picture, const Box& drawn, const Box& uv,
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
    std::vector<std::shared_ptr<const Picture>> covered_;
    int lastCalls_ = 0;
};

}
