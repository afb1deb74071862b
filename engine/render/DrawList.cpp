/*
 * Collects 2D shapes in drawing order and sends them to OpenGL together. The Add methods turn each
 * shape into vertices, already transformed to pixels, and indices, while Use groups neighbouring
 * shapes into batches that one draw call can handle. Begin starts a list, and Draw uploads
 * everything, draws batch by batch and empties the list. An opaque box over the whole area
 * discards what was added before it. The shaders are compiled once in the start phase and shared
 * by all lists.
 */
#include "engine/render/DrawList.h"

#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Shader.h"

#include <epoxy/gl.h>

namespace engine {

// SendVertices passes these fields to the shader by their order and size, so change both together
// with the inputs of the vertex shader.
struct DrawList::Vertex {
    glm::vec2 position;
    glm::vec2 uv;
    // The vertex relative to the centre of the shape, and half the shape's size. The shader computes the
    // distance to the shape's edge from them.
    glm::vec2 local;
    glm::vec2 half;
    glm::vec3 edge;
    uint32_t color;
    uint32_t mode;
};

// A run of indices that one draw call draws. It starts at `begin` and ends where the next batch
// begins, or at the end of all indices. `kind` is the index of its shader in Program::shaders.
struct DrawList::Batch {
    std::shared_ptr<const Picture> picture;
    Box clip;
    size_t begin;
    size_t kind;
};

namespace {

// Positions are in pixels from the upper left corner, and clip space has y upward. With a size of
// 200 x 100, the position (50, 25) becomes (-0.5, 0.5).
const char* vertexShader = R"(#version 330 core
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec2 local;
layout(location = 3) in vec2 halfSize;
layout(location = 4) in vec3 edge;
layout(location = 5) in vec4 color;
layout(location = 6) in uint mode;
uniform vec2 size;
out vec2 fragUv;
out vec2 fragLocal;
flat out vec2 fragHalf;
flat out vec3 fragEdge;
out vec4 fragColor;
flat out uint fragMode;
void main() {
    gl_Position = vec4(position / size * vec2(2, -2) + vec2(-1, 1), 0, 1);
    fragUv = uv;
    fragLocal = local;
    fragHalf = halfSize;
    fragEdge = edge;
    fragColor = color;
    fragMode = mode;
}
)";

// This text lacks the #version line and the constants `onlyMode` and `shaped`, which
// PrepareInterface puts before it. A border is what remains of the shape's cover after subtracting
// the cover of the same shape moved inward by the border's width. With a border of 2 and a soft
// edge of 1, a point 1 inside the edge keeps 1 - 0 = 1, and a point 5 inside gets 1 - 1 = 0.
const char* fragmentShader = R"(
in vec2 fragUv;
in vec2 fragLocal;
flat in vec2 fragHalf;
flat in vec3 fragEdge;
in vec4 fragColor;
flat in uint fragMode;
uniform sampler2D picture;
uniform sampler2D letters;
out vec4 result;
// The distance to the edge of a rounded box, negative inside.
float toEdge() {
    vec2 q = abs(fragLocal) - fragHalf + fragEdge.x;
    return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - fragEdge.x;
}
void main() {
    uint mode = onlyMode < 0 ? fragMode : uint(onlyMode);
    result = fragColor;
    if (mode == 2u) {
        result.a *= texture(letters, fragUv / vec2(textureSize(letters, 0))).r;
        return;
    }
    if (mode == 1u || mode >= 4u) {
        vec4 texel = texture(picture, mode == 4u ? vec2(fragUv.x, 1.0 - fragUv.y) : fragUv);
        if (mode == 5u) {
            const float soft = 0.1;
            result.a *= clamp((fragEdge.y * (1.0 + soft) - texel.r) / soft, 0.0, 1.0);
            return;
        }
        // Render targets have premultiplied alpha, so divide the colour by the alpha.
        if (mode == 4u) texel.rgb /= max(texel.a, 0.001);
        result *= texel;
    }
    if (!shaped) return;
    float border = fragEdge.y;
    float blur = fragEdge.z;
    if (fragEdge.x <= 0.0 && border <= 0.0 && blur <= 0.0 && mode != 3u) return;
    float distance = toEdge();
    float soft = max(blur, fwidth(distance));
    float cover = clamp(0.5 - distance / soft, 0.0, 1.0);
    if (blur > 0.0) cover = cover * cover * (3.0 - 2.0 * cover);
    if (border > 0.0) cover -= clamp(0.5 - (distance + border) / soft, 0.0, 1.0);
    result.a *= mode == 3u ? 1.0 - cover : cover;
}
)";

// The shaders and buffers that all lists share while the graphics device is open.
struct Program {
    // The first shader draws small shapes of every DrawList::Mode. For large shapes, each of the six modes
    // has two faster shaders: one for plain edges, and one for rounded, blurred or bordered edges.
    std::array<Shader, 13> shaders;
    unsigned array = 0, vertices = 0, indices = 0;
};

RunLocal<Program> program;
RunLocal<DrawList> interfaceList;

void PrepareInterface() {
    if (!GraphicsDevice::IsOpen()) return;
    for (size_t kind = 0; kind < program->shaders.size(); ++kind) {
        // Shader 0 gets -1 and reads the mode from each vertex. After it, each mode has an odd
        // kind without edges and an even one with them: kinds 7 and 8 both give mode 3, and only 8
        // is shaped.
        const int mode = kind > 0 ? int(kind - 1) / 2 : -1;
        const std::string text =
            fmt::format("#version 330 core\nconst int onlyMode = {};\nconst bool shaped = {};\n{}", mode,
                        kind % 2 == 0, fragmentShader);
        program->shaders[kind] = Shader(vertexShader, text.c_str(), {"picture", "letters"});
    }
    glGenVertexArrays(1, &program->array);
    glGenBuffers(1, &program->vertices);
    glGenBuffers(1, &program->indices);
}

const PhaseStep prepareInterface(Phase::Start, &PrepareInterface, -800);

}

// Boxes that don't overlap give a size of 0, never a negative one: from 0 to 10 and from 20 to 25,
// the size would be 10 - 20 = -10 without the outer max.
Box Box::Intersection(const Box& other) const {
    glm::vec2 low = glm::max(min, other.min);
    return {low, glm::max(glm::min(Max(), other.Max()) - low, glm::vec2(0))};
}

// These are defined here because destroying and moving the lists needs the complete types Vertex
// and Batch.
DrawList::DrawList() = default;
DrawList::~DrawList() = default;
DrawList::DrawList(DrawList&&) noexcept = default;
DrawList& DrawList::operator=(DrawList&&) noexcept = default;

DrawList& DrawList::Interface() { return *interfaceList; }

void DrawList::Begin(glm::vec2 size) {
    Clear();
    size_ = size;
    covers_ = false;
    // Clear leaves the covered pictures alone, because AddBox calls it right after recording them.
    // Only a new list forgets them.
    coveredPictures_.clear();
}

void DrawList::Clear() {
    vertices_.clear();
    indices_.clear();
    batches_.clear();
}

// True if a covering box has discarded a use of the picture, and nothing added since then uses it
// again.
bool DrawList::Covers(const Picture& picture) const {
    const auto is_it = [&](const std::shared_ptr<const Picture>& other) { return other.get() == &picture; };
    return std::ranges::any_of(coveredPictures_, is_it) &&
           std::ranges::none_of(batches_, is_it, &Batch::picture);
}

// Whether the box hides everything below it. This must only be true if every pixel becomes opaque,
// since AddBox then throws the earlier shapes away. Any clip, soft or round edge, or transparency
// therefore rules it out.
bool DrawList::CoversAll(const Box& box, const BoxStyle& style) const {
    constexpr float nearly = 0.01f;
    if (size_ == glm::vec2(0) || !clips_.empty() || style.outside || style.radius > 0 || style.border > 0 ||
        style.blur > 0 || opacity_ < 1 || style.color.a < 1 || style.bottom.value_or(style.color).a < 1)
        return false;
    const glm::vec2 low = transform_ * glm::vec3(box.min, 1), high = transform_ * glm::vec3(box.Max(), 1);
    // The two zeros exclude rotated and skewed boxes, whose corners don't tell what they cover.
    // The tolerance absorbs rounding errors: in a width of 800, a box from 0.005 to 799.995 still
    // counts.
    return transform_[0].y == 0 && transform_[1].x == 0 && glm::all(glm::lessThan(low, glm::vec2(nearly))) &&
           glm::all(glm::greaterThan(high, size_ - nearly));
}

// Each entry is already cut to the ones below it, so the last entry alone is the clip in force.
// Clips are in pixels of the target, and `transform_` isn't applied to them.
void DrawList::PushClip(const Box& clip) {
    clips_.push_back(clips_.empty() ? clip : clip.Intersection(clips_.back()));
}

// Each call needs an earlier PushClip that is still open. Draw drops all clips that are left.
void DrawList::PopClip() { clips_.pop_back(); }

// Call this before adding the indices of a shape, because a new batch begins at the current end of
// the indices. Only the last batch can be continued, which keeps the drawing order.
void DrawList::Use(const std::shared_ptr<const Picture>& picture, size_t kind) {
    constexpr float everywhere = 1e9f;
    Box clip =
        clips_.empty() ? Box{{-everywhere, -everywhere}, {2 * everywhere, 2 * everywhere}} : clips_.back();
    if (!batches_.empty()) {
        Batch& last = batches_.back();
        if (last.clip.min == clip.min && last.clip.size == clip.size && last.kind == kind &&
            (!picture || !last.picture || last.picture == picture)) {
            // Shapes without a picture fit into any batch, as their modes don't read it. A box,
            // picture A and another box share one batch, which takes over A; picture B then starts
            // a new one.
            if (picture) last.picture = picture;
            return;
        }
    }
    batches_.push_back({picture, clip, indices_.size(), kind});
}

// Puts red into the lowest byte and alpha into the highest. Adding 0.5 rounds to the nearest
// value: alpha 0.5 at opacity 0.5 gives 0.25 * 255 + 0.5 = 64.25, stored as 64.
uint32_t DrawList::Pack(Color color) const {
    color.a *= opacity_;
    glm::uvec4 bytes = glm::uvec4(glm::clamp(color, 0.0f, 1.0f) * 255.0f + 0.5f);
    return bytes.r | bytes.g << 8 | bytes.b << 16 | bytes.a << 24;
}

// `drawn` is the area that gets pixels, and `shape` the box whose edge the shader computes. They
// differ where a soft edge needs room outside the shape, or where the shape is a hole. `edge`
// holds the radius, the border and the blur, in this order.
void DrawList::AddQuad(const std::shared_ptr<const Picture>& picture, const Box& drawn, const Box& uv,
                       const Box& shape, Color top, Color bottom, glm::vec3 edge, Mode mode) {
    static constexpr glm::vec2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    uint32_t colors[] = {Pack(top), Pack(bottom)};
    // Skip invisible shapes. Many of them are as large as the screen, and serve only to receive clicks.
    if ((colors[0] | colors[1]) >> 24 == 0) return;
    // Shapes with more pixels than this are drawn by a shader program that handles only their Mode. This
    // saves more time than the additional draw call costs.
    constexpr float large = 40000;
    // The determinant is the factor by which the transform changes areas. At a scale of 2 it is 4,
    // so a box of 100 x 150 counts as 60000 pixels and is large.
    const float pixels = drawn.size.x * drawn.size.y * std::abs(glm::determinant(glm::mat2(transform_)));
    // A hole needs the distance to its edge even if that edge is sharp and square, because the
    // shader must leave out the inside.
    const bool has_edge = edge != glm::vec3(0) || mode == Hole;
    Use(picture, pixels < large ? 0 : 1 + 2 * size_t(mode) + size_t(has_edge));
    uint32_t first = uint32_t(vertices_.size());
    for (glm::vec2 corner : corners) {
        glm::vec2 point = drawn.min + corner * drawn.size;
        // The radius is limited to half the shorter side, so a box of 100 x 20 with radius 50 gets
        // 10. The two upper corners take the first colour and the lower ones the second, and the
        // GPU blends between them.
        vertices_.push_back({transform_ * glm::vec3(point, 1),
                             uv.min + corner * uv.size,
                             point - shape.Center(),
                             shape.size * 0.5f,
                             {std::min(edge.x, std::min(shape.size.x, shape.size.y) / 2), edge.y, edge.z},
                             colors[corner.y > 0],
                             mode});
    }
    for (uint32_t index : {0u, 1u, 2u, 0u, 2u, 3u})
        indices_.push_back(first + index);
}

void DrawList::AddBox(const Box& box, const BoxStyle& style) {
    if (CoversAll(box, style)) {
        // Keep the pictures of the discarded batches for Covers before Clear removes them.
        for (Batch& batch : batches_)
            if (batch.picture) coveredPictures_.push_back(std::move(batch.picture));
        Clear();
        covers_ = true;
    }
    Color bottom = style.bottom.value_or(style.color);
    // With `outside`, the box is the hole and `outside` the area drawn around it. Otherwise the
    // area grows so that the blur, or the smoothed edge of a round corner, isn't cut off at the
    // box.
    if (style.outside)
        AddQuad(nullptr, *style.outside, {}, box, style.color, bottom, {style.radius, 0, style.blur}, Hole);
    else
        AddQuad(nullptr,
                box.Grown(style.blur > 0     ? style.blur
                          : style.radius > 0 ? 1
                                             : 0),
                {}, box, style.color, bottom, {style.radius, style.border, style.blur}, Solid);
}

// Moves an unrotated picture to whole pixels if it is shown at its own size, within one pixel, so
// that each of its pixels lands on one of the target. Other boxes stay as they are.
Box DrawList::SnapToPixels(const Box& box, glm::vec2 size) const {
    const glm::vec2 scale(transform_[0].x, transform_[1].y);
    const bool is_own_size = glm::all(glm::lessThan(glm::abs(box.size * scale - size), glm::vec2(1)));
    if (transform_[0].y != 0 || transform_[1].x != 0 || !is_own_size) return box;
    // Round in pixels, then go back to the units before the transform. With scale 2 and no offset,
    // an edge at 10.1 lies at 20.2, becomes 20 and returns as 10.
    return {(glm::round(transform_ * glm::vec3(box.min, 1)) - transform_[2]) / scale, size / scale};
}

void DrawList::AddPicture(const Box& box, std::shared_ptr<const Picture> picture, Color color,
                          const Box& part, float radius) {
    if (!picture) return;
    // Pictures with a framebuffer were drawn by the GPU. They need the mode that flips them
    // vertically and divides by their alpha.
    if (!picture->Framebuffer())
        return AddQuad(picture, box, part, box, color, color, {radius, 0, 0}, Textured);
    const Box whole = SnapToPixels(box, glm::vec2(picture->Size()) * part.size);
    AddQuad(picture, whole, part, whole, color, color, {radius, 0, 0}, Drawn);
}

// `covered` travels in the place of the border's width. The shader compares it with the mask's
// red, so dark parts appear first: 0 shows nothing, 1 shows everything, and at 0.5 a red of 0.5 is
// half visible.
void DrawList::AddWipe(const Box& box, std::shared_ptr<const Picture> mask, Color color, float covered) {
    AddQuad(mask, box, {{0, 0}, {1, 1}}, box, color, color, {0, covered, 0}, Wipe);
}

void DrawList::AddGlyph(glm::vec2 pen, const Glyph& glyph, Color color, float scale) {
    if (glyph.size.x <= 0) return;
    if (transform_[0].y == 0 && transform_[1].x == 0) {
        // Unless the letters are rotated, move them to whole pixels, so that they aren't blurred.
        glm::vec2 at = transform_ * glm::vec3(pen, 1);
        // Convert the shift from pixels back to the pen's units: at scale 2, a pen at 3.2 lies at
        // 6.4, so it moves by -0.4 / 2 to 3.
        pen += (glm::round(at) - at) / glm::vec2(transform_[0].x, transform_[1].y);
    }
    // The glyph's sizes are in pixels of the atlas, so a larger `scale` makes the letter smaller.
    // Its place in the atlas stays in pixels too, as the shader divides by the atlas size.
    Box box{pen + glyph.offset / scale, glyph.size / scale};
    AddQuad(nullptr, box, {glyph.place, glyph.size}, box, color, color, {}, Letter);
}

void DrawList::AddTriangles(std::span<const DrawVertex> vertices, std::span<const uint16_t> indices,
                            std::shared_ptr<const Picture> picture) {
    Use(picture);
    uint32_t first = uint32_t(vertices_.size());
    Mode mode = !picture ? Solid : picture->Framebuffer() ? Drawn : Textured;
    // The fields for the edge stay zero, so the shared shader returns before it computes a
    // distance.
    for (const DrawVertex& vertex : vertices)
        vertices_.push_back(
            {transform_ * glm::vec3(vertex.position, 1), vertex.uv, {}, {}, {}, Pack(vertex.color), mode});
    for (uint16_t index : indices) {
        // Indices count from the first vertex of this call. A larger one would reach into the
        // vertices of shapes added later.
        if (index >= vertices.size())
            throw Error("a triangle uses the vertex index {}, but there are only {} vertices", index,
                        vertices.size());
        indices_.push_back(first + index);
    }
}

// Uploads the vertices, and describes their fields in the order of the shader's inputs.
template <class Vertex>
static void SendVertices(const std::vector<Vertex>& vertices, const std::vector<uint32_t>& indices) {
    // Bind the vertex array first, because it records the index buffer and the attributes set
    // below.
    glBindVertexArray(program->array);
    glBindBuffer(GL_ARRAY_BUFFER, program->vertices);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_STREAM_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, program->indices);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)), indices.data(),
                 GL_STREAM_DRAW);
    // The five float fields take 11 floats, so the colour starts at byte 44 and the mode at byte
    // 48.
    size_t offset = 0;
    for (int index = 0; int count : {2, 2, 2, 2, 3}) {
        glVertexAttribPointer(GLuint(index), count, GL_FLOAT, false, sizeof(Vertex),
                              reinterpret_cast<void*>(offset));
        glEnableVertexAttribArray(GLuint(index++));
        offset += size_t(count) * sizeof(float);
    }
    // The colour's bytes arrive in the shader as 0 to 1. The mode needs the integer variant of the
    // call, since the shader declares it as uint.
    glVertexAttribPointer(5, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), reinterpret_cast<void*>(offset));
    glVertexAttribIPointer(6, 1, GL_UNSIGNED_INT, sizeof(Vertex), reinterpret_cast<void*>(offset + 4));
    glEnableVertexAttribArray(5);
    glEnableVertexAttribArray(6);
}

void DrawList::Draw(const Picture& target) {
    lastCalls_ = 0;
    if (GraphicsDevice::IsOpen() && !indices_.empty()) {
        glm::vec2 size = target.Size();
        glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
        glViewport(0, 0, target.Size().x, target.Size().y);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glEnable(GL_SCISSOR_TEST);
        glEnable(GL_BLEND);
        // Alpha has factors of its own, so that the target ends up with premultiplied alpha. White
        // at alpha 0.5 over an empty target gives colour 0.5 and alpha 0.5; with the colour's
        // factors, alpha would become 0.25.
        glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

        SendVertices(vertices_, indices_);
        // The letters stay on unit 1 for all batches. Unit 0 is made active again, so that the
        // loop below changes only the picture.
        glActiveTexture(GL_TEXTURE1);
        glBindTexture(GL_TEXTURE_2D, Font::Atlas());
        glActiveTexture(GL_TEXTURE0);
        const Shader* used = nullptr;
        for (size_t i = 0; i < batches_.size(); ++i) {
            const Batch& batch = batches_[i];
            size_t end = i + 1 < batches_.size() ? batches_[i + 1].begin : indices_.size();
            Box clip = batch.clip.Intersection({{0, 0}, size});
            // Round both edges to the nearest pixel. Otherwise neighbouring areas may overlap or leave a gap.
            glm::ivec2 low = glm::round(clip.min), high = glm::round(clip.Max());
            if (end == batch.begin || high.x <= low.x || high.y <= low.y) continue;
            const Shader& shader = program->shaders[batch.kind];
            // Uniforms belong to a shader program, so the size must be set after each change of
            // shader.
            if (std::exchange(used, &shader) != &shader) {
                shader.Use();
                shader.Set("size", size);
            }
            // OpenGL measures the scissor from the lower edge: in a target 600 high, a clip from
            // 100 to 150 starts at 600 - 150 = 450.
            glScissor(low.x, target.Size().y - high.y, high.x - low.x, high.y - low.y);
            glBindTexture(GL_TEXTURE_2D, batch.picture ? batch.picture->Texture() : 0);
            // The last argument is an offset in bytes: a batch that begins at index 6 starts at
            // byte 24.
            glDrawElements(GL_TRIANGLES, GLsizei(end - batch.begin), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(batch.begin * sizeof(uint32_t)));
            ++lastCalls_;
        }
        glDisable(GL_SCISSOR_TEST);
    }
    // Empty the list even if nothing was drawn, or it would keep growing while no device is open.
    Clear();
    clips_.clear();
}

}
