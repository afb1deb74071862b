#pragma once

#include "engine/render/PainterDevice.h"
#include "engine/render/Renderer.h"

namespace engine {

class Camera;
struct EffectsProfile;

// Collects the objects that a camera sees, and draws them in few calls. Renderers call Add from their Draw.
class Painter {
public:
    void Prepare() { device_.Prepare(); }
    // Draws everything that the camera sees into the camera's render target.
    void Draw(Camera& camera);
    void BeginFrame();
    // Stores the camera's view for motion blur. If `camera` is an overlay camera, `base` is the base camera
    // whose `stack` contains `camera`. Otherwise, `base` is null.
    void StoreView(Camera& camera, const Camera* base);

    int64_t Frame() const { return frame_; }
    // Whether the camera sees a sphere, given in the local space of `place`. Also stores the sphere: the next
    // calls of Add choose the lights that reach the sphere.
    bool Sees(const glm::mat4& place, glm::vec3 center, float radius);
    // The camera's rotation, for objects that always face it.
    const glm::mat3& Facing() const { return facing_; }

    // Called by a renderer's Draw. Adds the mesh once for each of the renderer's materials. `bones` is the
    // index of the mesh's first bone, or -1 if the mesh has no bones.
    void Add(const Mesh& mesh, const glm::mat4& place, int bones = -1, Color tint = {1, 1, 1, 1});
    int NextBone() const { return int(bones_.size() / 3); }
    void AddBone(const glm::mat4& bone);

private:
    // The data of one object, as the shader reads it.
    struct Thing {
        std::array<glm::vec4, 3> rows;
        glm::vec4 color;
        glm::vec4 rim;
        // x: the softness of the rim light. y: the saturation of the rim light. z: the result of LampsThere,
        // which says which lamps reach the object. w: the index of the object's first bone.
        glm::vec4 look;
        // xyz: the colour of the light that the object emits. w: 1 if the material is lit, otherwise 0.
        glm::vec4 glow;
    };
    struct Item {
        const Mesh* mesh;
        const Picture* picture;
        int queue;
        Material::Blend blend;
        bool doubleSided;
        bool solid;
        // The index of the shader program.
        size_t program;
        float distance;
        Thing thing;

        // Whether a single draw call can draw both items.
        bool IsLike(const Item& other) const {
            return mesh == other.mesh && picture == other.picture && blend == other.blend &&
                   doubleSided == other.doubleSided && solid == other.solid && program == other.program;
        }
        // Whether the item has a solid material, but is drawn half transparent.
        bool IsFaded() const { return solid && blend != Material::Blend::Solid; }
    };
    // Where and how a camera's picture is drawn.
    struct View {
        // The camera's area in the target.
        PictureArea area;
        // The camera's area in a PainterSurface. The picture may be drawn there first, and then copied to
        // `area`. The size is that of `area` times the render scale.
        PictureArea renderArea;
        int samples;
        // Whether SmoothEdges is used instead of multisampling.
        bool smoothsEdges;

        bool IsScaled() const { return renderArea.size != area.size; }
    };
    struct Lamp {
        glm::vec4 place;
        glm::vec4 color;
        uint32_t layers;
    };

    static View ViewOf(const PictureArea& area, bool in_picture);
    void SetView(const glm::mat4& view, const glm::mat4& projection);
    void Gather(uint32_t layers, bool shadows);
    void GatherLamps(glm::vec3 eye, uint32_t layers);
    // Returns which lamps reach the sphere that was last passed to Sees. Bit 0 stands for the first lamp. The
    // bits above it contain the indexes of the other lamps that reach the sphere, three bits each; 0 ends the
    // list.
    int LampsThere() const;
    // Whether a part of the mesh may be nearer to the camera than Camera::clearance. Call Sees with the
    // mesh's bounding sphere first: this function uses the stored sphere.
    bool IsNear(const Mesh& mesh, const glm::mat4& place, bool has_bones) const;
    // Collects the objects whose shadows the camera may see. Returns none if there are no shadows.
    std::vector<Item> GatherCasters(const Camera& camera);
    // Returns hashes of everything that the camera's picture depends on: first one hash of the view, the
    // light and the shadows, then one hash of each item.
    std::vector<uint64_t> HashAll(const Camera& camera, const std::vector<Item>& casters,
                                  const View& view) const;
    void DrawShadows(std::vector<Item>& casters);
    void Paint(const Camera& camera, unsigned framebuffer, const PictureArea& area, std::vector<Item>& items,
               Color background, unsigned clears);
    // `keeps_depth` says whether the depth buffer will be read afterwards.
    void PaintSmoothly(const Camera& camera, PainterSurface& surface, const View& view,
                       std::vector<Item>& items, Color background, bool keeps_depth);
    // Copies the picture from the surface to the target with the post-processing effects.
    void CopyWithEffects(const Camera& camera, PainterSurface& surface, const View& view,
                         const EffectsProfile& effects, const Picture& target) const;
    // Called when the first `still` items haven't changed: copies a stored picture of these, and draws the
    // other items over it.
    void DrawOverKept(Camera& camera, const Picture& target, const View& view, std::vector<Item>& casters,
                      size_t still);
    void DrawItems(std::span<const Shader> programs, std::vector<Item>& items, const glm::mat4& matrix);
    // Draws the items from `begin` to `end`. The buffers of DrawItems must already contain them.
    static void DrawBatches(std::span<const Shader> programs, const std::vector<Item>& items, size_t begin,
                            size_t end);
    void SetLight(const Shader& program) const;

    PainterDevice device_;
    int64_t frame_ = 0;
    Renderer* currentRenderer_ = nullptr;
    // The sphere last passed to Sees: its centre in the world, and its radius.
    glm::vec4 testedSphere_ = glm::vec4(0);
    bool gathersShadows_ = false;
    // The camera's position, and its Camera::clearance.
    glm::vec3 eye_ = {0, 0, 0};
    float clearance_ = 0;
    glm::mat3 facing_ = glm::mat3(1);
    glm::mat4 matrix_ = glm::mat4(1);
    glm::mat4 shadowMatrix_ = glm::mat4(1);
    std::vector<glm::vec4> planes_;
    std::vector<Item> items_;
    std::vector<Lamp> lamps_;
    // Whether the first light in `lamps_` casts shadows.
    bool hasShadows_ = false;
    std::vector<glm::vec4> bones_;
};

}
