#pragma once

#include "engine/render/PainterDevice.h"
#include "engine/render/Renderer.h"

namespace engine {

class Camera;
struct EffectsProfile;

// Gathers what one camera sees and draws it in few calls. Renderers add to it while they are drawn.
class Painter {
public:
    void Prepare() { device_.Prepare(); }
    // Draws everything that a camera shows; what it draws over is in the picture already.
    void Draw(Camera& camera);
    void BeginFrame();
    // Remembers where a camera looks in this frame, and the one into whose picture it draws.
    void Follow(Camera& camera, const Camera* base);

    int64_t Frame() const { return frame_; }
    // What is added next lies in this sphere.
    bool Sees(const glm::mat4& place, glm::vec3 center, float radius);
    // The camera's directions, for what always faces it.
    const glm::mat3& Facing() const { return facing_; }

    // The form in all materials of the renderer that is being drawn. `bones` is where its bones begin.
    void Add(const Mesh& mesh, const glm::mat4& place, int bones = -1, Color tint = {1, 1, 1, 1});
    int NextBone() const { return int(bones_.size() / 3); }
    void AddBone(const glm::mat4& bone);

private:
    // As the shader reads it.
    struct Thing {
        std::array<glm::vec4, 3> rows;
        glm::vec4 color;
        glm::vec4 rim;
        // How soft and how colourful the rim is, the lights that reach the thing, and its first bone.
        glm::vec4 look;
        // What it sends out itself, and whether lights count.
        glm::vec4 glow;
    };
    struct Item {
        const Mesh* mesh;
        const Picture* picture;
        int queue;
        Material::Blend blend;
        bool doubleSided;
        bool solid;
        // Of the programs that draw such things.
        size_t program;
        float distance;
        Thing thing;

        // Whether one call can draw both.
        bool IsLike(const Item& other) const {
            return mesh == other.mesh && picture == other.picture && blend == other.blend &&
                   doubleSided == other.doubleSided && solid == other.solid && program == other.program;
        }
    };
    // How a camera's picture comes to its place.
    struct View {
        PictureArea area;
        // What is drawn first.
        PictureArea scaled;
        int samples;
        // Whether edges are smoothed afterwards instead.
        bool smooths;

        bool IsScaled() const { return scaled.size != area.size; }
    };
    struct Lamp {
        glm::vec4 place;
        glm::vec4 color;
        uint32_t layers;
    };

    static View ViewOf(const PictureArea& area, bool in_picture);
    void Look(const glm::mat4& view, const glm::mat4& projection);
    void Gather(uint32_t layers, bool shadows);
    void GatherLamps(glm::vec3 eye, uint32_t layers);
    // Those that shine on what was seen last: whether the first does, then the others' places, three bits
    // each.
    int LampsThere() const;
    // Whether what was seen last comes within the camera's clearance.
    bool IsNear(const Mesh& mesh, const glm::mat4& place, bool has_bones) const;
    // What the sun sees around there; none when there is no shadow.
    std::vector<Item> GatherCasters(const Camera& camera);
    // Of the light, and of each thing.
    std::vector<uint64_t> SignAll(const Camera& camera, const std::vector<Item>& casters,
                                  const View& view) const;
    void DrawShadows(std::vector<Item>& casters);
    void Paint(const Camera& camera, unsigned framebuffer, const PictureArea& area, std::vector<Item>& items,
               Color background, unsigned clears);
    // `keeps_depth` if the depths will be read.
    void PaintSmoothly(const Camera& camera, PainterSurface& surface, const View& view,
                       std::vector<Item>& items, Color background, bool keeps_depth);
    // From the surface, with what else changes the picture.
    void PutFinished(const Camera& camera, PainterSurface& surface, const View& view,
                     const EffectsProfile& effects, const Picture& target) const;
    // The first things have stayed as they were.
    void DrawOverKept(Camera& camera, const Picture& target, const View& view, std::vector<Item>& casters,
                      size_t still);
    void DrawItems(std::span<const Shader> programs, std::vector<Item>& items, const glm::mat4& matrix);
    void SetLight(const Shader& program) const;

    PainterDevice device_;
    int64_t frame_ = 0;
    Renderer* drawn_ = nullptr;
    // Where what was seen last lies, and how far it reaches.
    glm::vec4 seen_ = glm::vec4(0);
    bool shadows_ = false;
    // The camera's place and clearance.
    glm::vec3 eye_ = {0, 0, 0};
    float clearance_ = 0;
    glm::mat3 facing_ = glm::mat3(1);
    glm::mat4 matrix_ = glm::mat4(1);
    glm::mat4 shadowMatrix_ = glm::mat4(1);
    std::vector<glm::vec4> planes_;
    std::vector<Item> items_;
    std::vector<Lamp> lamps_;
    // The first lamp's.
    bool hasShadows_ = false;
    std::vector<glm::vec4> bones_;
};

}
