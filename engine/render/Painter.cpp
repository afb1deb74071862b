#include "engine/render/Painter.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/DrawList.h"
#include "engine/render/DynamicResolution.h"
#include "engine/render/GpuTimer.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Light.h"
#include "engine/render/PostProcessing.h"

#include <bit>
#include <epoxy/gl.h>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>

namespace engine {

// A record of the last frame that a camera drew, for comparison with the next frame.
struct DrawnSight {
    // Hashes of everything that the picture depended on: of the light, and of each item in drawing order.
    std::vector<uint64_t> hashes;
    // The target's Picture::ContentsId after this camera drew. If the target has another id now, something
    // else has changed its contents.
    uint64_t targetContentsId = 0;
    // A picture that shows only the first `keptThings` items of the frame. The picture is used again until
    // one of these items changes.
    std::shared_ptr<Picture> kept;
    size_t keptThings = 0;

    // Replaces `hashes` by `now`. Returns how many hashes at the beginning of the list are unchanged, and
    // whether the whole list is unchanged. An empty list counts as changed.
    std::pair<size_t, bool> Take(std::vector<uint64_t> now) {
        const auto before = std::exchange(hashes, std::move(now));
        const auto stayed = std::ranges::mismatch(hashes, before).in1 - hashes.begin();
        return {size_t(stayed), !hashes.empty() && hashes == before};
    }
};

namespace {

constexpr int mostLamps = PainterDevice::mostLamps;
// Shadows are drawn up to this many metres around a point in front of the camera.
constexpr float shadowReach = 22;
constexpr unsigned everything = GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT;

const GpuTimer shadowTimer("Shadows"), solidTimer("Solids"), effectsTimer("PostProcess");

RunLocal<Painter> painter;

struct Hasher {
    uint64_t value = 14695981039346656037u;

    template <class T> void Add(const T& part) {
        for (uint32_t word : std::bit_cast<std::array<uint32_t, sizeof(T) / 4>>(part))
            value = (value ^ word) * 1099511628211u;
    }
};

void SetBackground(Color background) {
    glDepthMask(true);
    glClearColor(background.r * background.a, background.g * background.a, background.b * background.a,
                 background.a);
}

// Converts an area of the target to pixels. `part` has the corner and the size as fractions of the target's
// size.
PictureArea AreaOf(const Picture& target, glm::vec4 part) {
    const auto pixel = [&](glm::vec2 at) {
        return glm::clamp(glm::ivec2(glm::round(at * glm::vec2(target.Size()))), glm::ivec2(0),
                          target.Size());
    };
    const glm::ivec2 low = pixel({part.x, part.y});
    return {low, pixel({part.x + part.z, part.y + part.w}) - low};
}

// Whether the effects have to be applied. Many volumes contain effects that change nothing, and drawing
// without them is faster.
bool ChangesAnything(const EffectsProfile& effects) {
    const auto& colors = effects.colorAdjustments;
    return (effects.bloom && effects.bloom->intensity > 0) ||
           (effects.depthOfField && effects.depthOfField->focalLength > 0) ||
           (effects.vignette && effects.vignette->intensity > 0) ||
           (effects.filmGrain && effects.filmGrain->intensity > 0) ||
           (effects.motionBlur && effects.motionBlur->intensity > 0) ||
           (colors &&
            (colors->postExposure != 0 || colors->saturation != 0 || colors->colorFilter != Color(1)));
}

void DrawCameras() {
    if (Camera::All().empty()) return;
    Camera::BeforeFrame().Raise();
    std::vector<Ref<Camera>> bases;
    for (Camera* camera : Camera::All())
        if (camera->renderType == Camera::RenderType::Base) bases.push_back(camera);
    std::ranges::stable_sort(bases, {}, [](const Ref<Camera>& camera) { return camera->depth; });
    painter->BeginFrame();
    auto draw = [](const Ref<Camera>& camera, const Ref<Camera>& base) {
        if (!camera || !camera->IsActive()) return;
        painter->StoreView(*camera, base.Get());
        Camera::BeforeRender().Raise(*camera);
        if (GraphicsDevice::Draws()) CatchAndLog(*camera, [&] { painter->Draw(*camera); });
        Camera::AfterRender().Raise(*camera);
    };
    for (const Ref<Camera>& base : bases) {
        draw(base, nullptr);
        if (!base) continue;
        for (const Ref<Camera>& overlay : std::vector(base->stack))
            if (overlay && overlay->renderType == Camera::RenderType::Overlay) draw(overlay, base);
    }
}

const PhaseStep preparePainter(
    Phase::Start,
    [] {
        if (GraphicsDevice::IsOpen()) painter->Prepare();
    },
    -800);
const PhaseStep drawCameras(Phase::Picture, &DrawCameras);

}

void Painter::BeginFrame() {
    ++frame_;
    bones_.clear();
}

void Painter::StoreView(Camera& camera, const Camera* base) {
    camera.base_ = base;
    // Store the matrices only once per frame, as GraphicsDevice::Screen() may call this function again.
    if (!camera.postProcessing || std::exchange(camera.lastFrame_, Time::Frame()) == Time::Frame()) return;
    camera.previousViewProjection_ =
        std::exchange(camera.viewProjection_, camera.Projection() * camera.View());
}

void Painter::SetView(const glm::mat4& view, const glm::mat4& projection) {
    matrix_ = projection * view;
    facing_ = glm::transpose(glm::mat3(view));
    glm::mat4 rows = glm::transpose(matrix_);
    planes_.clear();
    for (int i = 0; i < 3; ++i)
        planes_.insert(planes_.end(), {rows[3] + rows[i], rows[3] - rows[i]});
    for (glm::vec4& plane : planes_)
        plane /= glm::length(glm::vec3(plane));
    items_.clear();
}

bool Painter::Sees(const glm::mat4& place, glm::vec3 center, float radius) {
    glm::vec4 at = place * glm::vec4(center, 1);
    auto square = [&](int axis) { return glm::dot(glm::vec3(place[axis]), glm::vec3(place[axis])); };
    radius *= std::sqrt(std::max({square(0), square(1), square(2)}));
    testedSphere_ = glm::vec4(glm::vec3(at), radius);
    return std::ranges::all_of(planes_,
                               [&](const glm::vec4& plane) { return glm::dot(plane, at) >= -radius; });
}

int Painter::LampsThere() const {
    const uint32_t layer = 1u << (currentRenderer_->object().layer & 31);
    const auto shines = [&](const Lamp& lamp) {
        return (lamp.layers & layer) &&
               (lamp.place.w <= 0 || glm::distance(glm::vec3(lamp.place), glm::vec3(testedSphere_)) <
                                         lamp.place.w + testedSphere_.w);
    };
    int lamps = 0;
    for (int lamp = int(lamps_.size()) - 1; lamp > 0; --lamp)
        if (shines(lamps_[size_t(lamp)])) lamps = lamps << 3 | lamp;
    return lamps << 1 | int(!lamps_.empty() && shines(lamps_[0]));
}

bool Painter::IsNear(const Mesh& mesh, const glm::mat4& place, bool has_bones) const {
    if (clearance_ <= 0 || glm::distance(eye_, glm::vec3(testedSphere_)) >= testedSphere_.w + clearance_)
        return false;
    if (has_bones) return true;
    // Check the triangles, too. The bounding spheres of the ground and the sky contain every camera, so the
    // check above finds these meshes near even if their surfaces are far away.
    const float scale = std::min({glm::length(place[0]), glm::length(place[1]), glm::length(place[2])});
    return scale <= 0 ||
           mesh.ComesNear(glm::vec3(glm::inverse(place) * glm::vec4(eye_, 1)), clearance_ / scale);
}

void Painter::AddBone(const glm::mat4& bone) {
    glm::mat4 rows = glm::transpose(bone);
    bones_.insert(bones_.end(), {rows[0], rows[1], rows[2]});
}

void Painter::Add(const Mesh& mesh, const glm::mat4& place, int bones, Color tint) {
    if (mesh.Data().triangles.empty()) return;
    static const uint32_t color = NameHash("_Color"), alpha = NameHash("_Alpha"), map = NameHash("_MainTex"),
                          emission = NameHash("_EmissionColor"), night = NameHash("_LitAppend_Night"),
                          rimColor = NameHash("_LimColor"), rimPower = NameHash("_LimPower"),
                          rimSoftness = NameHash("_LimGradation"), rimChroma = NameHash("_LimChroma");
    const Properties* block = currentRenderer_->properties.get();
    const auto lamps = float(gathersShadows_ ? 0 : LampsThere());
    const size_t near = !gathersShadows_ && IsNear(mesh, place, bones >= 0) ? Near : 0;
    glm::mat4 rows = glm::transpose(place);
    for (const std::shared_ptr<Material>& material : currentRenderer_->materials) {
        if (!material) continue;
        auto get = [&](uint32_t name, Color otherwise) {
            if (block && block->Has(name)) return block->GetColor(name);
            return material->GetColor(name, otherwise);
        };
        Color painted = get(color, {1, 1, 1, 1}) * tint;
        painted.a *= get(alpha, {1, 0, 0, 0}).r * (gathersShadows_ ? 1 : currentRenderer_->opacity);
        if (painted.a <= 0) continue;
        bool solid = material->blend == Material::Blend::Solid;
        // Shadows don't blend.
        bool blends = !solid || (!gathersShadows_ && painted.a < 1);
        if (gathersShadows_ && (!solid || painted.a < 0.5f)) continue;

        Item& item = items_.emplace_back();
        item.mesh = &mesh;
        item.picture =
            block && block->GetPicture(map) ? block->GetPicture(map).get() : material->GetPicture(map).get();
        item.queue = blends ? std::max(material->queue, 3000) : material->queue;
        item.blend = solid && blends ? Material::Blend::Transparent : material->blend;
        item.doubleSided = material->doubleSided;
        item.solid = solid;
        item.program = gathersShadows_ ? 0 : near | (material->lit ? 0 : Unlit);
        // All parts of a character get the same distance, and so do solid things that a faded character holds
        // or wears. DrawItems then finds them side by side.
        const Ref<const SceneObject>& bearer = currentRenderer_->bearer;
        const glm::vec4 middle = solid && bearer ? bearer->transform.Matrix()[3]
                                 : bones < 0     ? place * glm::vec4(mesh.Center(), 1)
                                                 : place[3];
        item.distance = (matrix_ * middle).w;
        Color sent = get(emission, {0, 0, 0, 0}) * Properties::Global().GetFloat(night, 1);
        item.thing = {{rows[0], rows[1], rows[2]},
                      painted,
                      {glm::vec3(get(rimColor, {1, 1, 1, 1})), get(rimPower, {0, 0, 0, 0}).r},
                      {get(rimSoftness, {0.5f, 0, 0, 0}).r, get(rimChroma, {1, 0, 0, 0}).r, lamps, bones},
                      {glm::vec3(sent), material->lit}};
    }
}

void Painter::Gather(uint32_t layers, bool shadows) {
    gathersShadows_ = shadows;
    const std::vector<Renderer*>& all = Renderer::All();
    for (size_t i = 0; i < all.size(); ++i) {
        Renderer& renderer = *all[i];
        uint32_t layer = 1u << (renderer.object().layer & 31);
        if (!(layers & layer) || !renderer.renderingLayers || (shadows && !renderer.castsShadow)) continue;
        currentRenderer_ = &renderer;
        try {
            renderer.Draw(*this);
        } catch (...) {
            LogCurrentException(renderer.DebugName());
        }
    }
    // To reduce overdraw, sort opaque items from small to large meshes, and meshes of the same size from near
    // to far. Sort transparent items from far to near.
    std::ranges::stable_sort(items_, [](const Item& a, const Item& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.queue >= 3000) return a.distance > b.distance;
        return std::pair(a.mesh->Radius(), a.distance) < std::pair(b.mesh->Radius(), b.distance);
    });
    // Reorder the list: items that can share a draw call come directly after the nearest of them.
    for (auto next = items_.begin(); next != items_.end() && next->queue < 3000;) {
        const Item nearest = *next;
        const auto end = std::find_if(next, items_.end(), [&](const Item& item) {
            return item.queue != nearest.queue || item.mesh->Radius() != nearest.mesh->Radius();
        });
        next = std::stable_partition(next, end, [&](const Item& item) { return item.IsLike(nearest); });
    }
}

void Painter::GatherLamps(glm::vec3 eye, uint32_t layers) {
    std::vector<Light*> nearest = Light::All();
    std::erase_if(nearest, [&](Light* light) { return !(light->layers & layers); });
    const Ref<Light>& sun = RenderSettings::Get().sun;
    if (sun && sun->IsActive())
        std::erase_if(nearest, [&](Light* light) {
            return light != sun.Get() && light->range <= 0 && light->castsShadow &&
                   (light->layers & ~sun->layers) == 0;
        });
    // Sort the lights: the sun first, then other directional lights (most layers first), then the nearest
    // lamps.
    std::ranges::stable_sort(nearest, {}, [&](Light* light) {
        if (sun && light == sun.Get()) return -100.0f;
        return light->range <= 0 ? float(-std::popcount(light->layers))
                                 : glm::distance(light->transform().Position(), eye);
    });
    lamps_.clear();
    for (Light* light : nearest) {
        if (lamps_.size() == mostLamps) break;
        bool near = light->range > 0;
        lamps_.push_back({near ? glm::vec4(light->transform().Position(), light->range)
                               : glm::vec4(-light->transform().Forward(), 0),
                          light->color * light->intensity, light->layers});
    }
    std::erase_if(lamps_, [&](const Lamp& lamp) {
        return lamp.place.w > 0 && !Sees(glm::mat4(1), glm::vec3(lamp.place), lamp.place.w);
    });
    hasShadows_ = GraphicsDevice::Quality() > 0 && !nearest.empty() && nearest[0]->range <= 0 &&
                  nearest[0]->castsShadow;
}

std::vector<Painter::Item> Painter::GatherCasters(const Camera& camera) {
    if (!hasShadows_ || items_.empty()) return {};
    device_.ResizeShadowMap(GraphicsDevice::Quality() > 1 ? 2048 : 1024);
    const auto seen = std::exchange(items_, {});
    const auto view_planes = planes_;
    const auto matrix = matrix_;
    const auto facing = facing_;
    glm::vec3 toSun = glm::vec3(lamps_[0].place);
    glm::vec3 up = std::abs(toSun.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    glm::mat4 view = glm::lookAtLH(glm::vec3(0), -toSun, up);
    glm::vec3 middle = glm::vec3(
        view *
        glm::vec4(camera.transform().Position() + camera.transform().Forward() * shadowReach * 0.8f, 1));
    // Move the shadow map by whole pixels, so that the edges of shadows don't flicker when the camera moves.
    float pixel = 2 * shadowReach / float(device_.shadowSize);
    middle = glm::floor(middle / pixel) * pixel;
    SetView(view,
            glm::orthoLH_NO(middle.x - shadowReach, middle.x + shadowReach, middle.y - shadowReach,
                            middle.y + shadowReach, middle.z - 3 * shadowReach, middle.z + 2 * shadowReach));
    // Objects outside the camera's view may cast shadows into the view. Gather skips all objects outside
    // `planes_`, so add only those planes of the view through which no shadow can fall into the view.
    std::ranges::copy_if(view_planes, std::back_inserter(planes_),
                         [&](const glm::vec4& plane) { return glm::dot(glm::vec3(plane), toSun) >= 0; });
    Gather(camera.layers & lamps_[0].layers, true);
    shadowMatrix_ = std::exchange(matrix_, matrix);
    facing_ = facing;
    auto casters = std::exchange(items_, seen);
    // To save time, skip the back faces of meshes with bones (`look.w` is the first bone's index, or -1). The
    // shadow of a closed body stays the same.
    for (Item& caster : casters)
        if (caster.thing.look.w >= 0) caster.doubleSided = false;
    hasShadows_ = !casters.empty();
    return casters;
}

void Painter::DrawShadows(std::vector<Item>& casters) {
    if (casters.empty()) return;
    const auto measured = shadowTimer.Measure();
    glBindFramebuffer(GL_FRAMEBUFFER, device_.shadowFramebuffer);
    glViewport(0, 0, device_.shadowSize, device_.shadowSize);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    DrawItems(device_.shadowPrograms, casters, shadowMatrix_);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Painter::SetLight(const Shader& program) const {
    const RenderSettings& settings = RenderSettings::Get();
    program.Set("eye", eye_);
    program.Set("clearance", clearance_);
    program.Set("sky", glm::vec3(settings.sky));
    program.Set("ground", glm::vec3(settings.ground));
    program.Set("characterLight", glm::vec3(settings.characterLight));
    program.Set("fog", glm::vec3(settings.fog));
    float depth = settings.fogEnd - settings.fogStart;
    program.Set("fogRange", glm::vec2(settings.fogStart, depth > 0 ? 1 / depth : 0));
    std::array<glm::vec4, mostLamps> places = {};
    std::array<glm::vec3, mostLamps> colors = {};
    for (size_t i = 0; i < lamps_.size(); ++i) {
        places[i] = lamps_[i].place;
        colors[i] = lamps_[i].color;
    }
    program.Set("lampPlaces", places);
    program.Set("lampColors", colors);
    program.Set("casts", hasShadows_);
    program.Set("shadowMatrix", shadowMatrix_);
    glActiveTexture(GL_TEXTURE3);
    glBindTexture(GL_TEXTURE_2D, device_.shadowMap);
}

void Painter::DrawItems(std::span<const Shader> programs, std::vector<Item>& items, const glm::mat4& matrix) {
    std::vector<Thing> things(items.size());
    for (size_t i = 0; i < items.size(); ++i)
        things[i] = items[i].thing;
    device_.Fill(0, GL_TEXTURE1, things.data(), things.size() * sizeof(Thing));
    device_.Fill(1, GL_TEXTURE2, bones_.data(), bones_.size() * sizeof(glm::vec4));
    glActiveTexture(GL_TEXTURE0);

    for (const Shader& program : programs) {
        program.Use();
        program.Set("matrix", matrix);
    }
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CW);
    for (size_t begin = 0, end = 0; begin < items.size(); begin = end) {
        const Item& item = items[begin];
        do
            ++end;
        while (end < items.size() && items[end].IsFaded() == item.IsFaded() &&
               (!item.IsFaded() || items[end].distance == item.distance));
        if (item.IsFaded()) {
            // Draw only the depths of a faded character first. Otherwise its parts would show through each
            // other.
            glColorMask(false, false, false, false);
            DrawBatches(programs, items, begin, end);
            glColorMask(true, true, true, true);
        }
        DrawBatches(programs, items, begin, end);
    }
    glDepthMask(true);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

void Painter::DrawBatches(std::span<const Shader> programs, const std::vector<Item>& items, size_t begin,
                          size_t end) {
    DrawStats& stats = DrawStats::Get();
    for (size_t next = begin; begin < end; begin = next) {
        const Item& item = items[begin];
        do
            ++next;
        while (stats.usesBatching && next < end && items[next].IsLike(item));
        stats.things += int(next - begin);
        ++stats.calls;
        bool blends = item.blend != Material::Blend::Solid;
        blends ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
        if (item.blend == Material::Blend::Additive)
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
        else
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        // Solid materials write the depth even while they fade, so that their own back sides stay hidden.
        glDepthMask(item.solid);
        item.doubleSided ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        const Shader& program = programs[item.program];
        program.Use();
        program.Set("first", int(begin));
        program.Set("drawn", !item.picture ? -1 : item.picture->Framebuffer() ? 1 : 0);
        if (item.picture) glBindTexture(GL_TEXTURE_2D, item.picture->Texture());
        glBindVertexArray(item.mesh->Array());
        glDrawElementsInstanced(GL_TRIANGLES, GLsizei(item.mesh->Data().triangles.size()), GL_UNSIGNED_INT,
                                nullptr, GLsizei(next - begin));
    }
}

std::vector<uint64_t> Painter::HashAll(const Camera& camera, const std::vector<Item>& casters,
                                       const View& view) const {
    const RenderSettings& settings = RenderSettings::Get();
    Hasher light;
    for (const Color& color :
         {settings.sky, settings.ground, settings.characterLight, settings.fog, camera.background})
        light.Add(color);
    light.Add(glm::vec3(settings.fogStart, settings.fogEnd, camera.clearance));
    light.Add(hasShadows_ ? device_.shadowSize : 0);
    light.Add(matrix_);
    light.Add(std::array{view.renderArea.size.x, view.renderArea.size.y, view.samples});
    for (const Lamp& lamp : lamps_) {
        light.Add(lamp.place);
        light.Add(lamp.color);
    }
    const auto add = [&](Hasher& hash, const Item& item) {
        hash.Add(item.mesh->ContentsId());
        hash.Add(item.picture ? item.picture->ContentsId() : 0);
        hash.Add(std::array{item.queue, int(item.blend), int(item.doubleSided), int(item.solid)});
        Thing thing = item.thing;
        // Add the bones' matrices instead of the index of the first bone, which may change while the item
        // looks the same.
        const auto bone = int(std::exchange(thing.look.w, 0.0f));
        hash.Add(thing);
        for (size_t row = 0; bone >= 0 && row < 3 * item.mesh->Data().bones.size(); ++row)
            hash.Add(bones_[size_t(3 * bone) + row]);
    };
    for (const Item& caster : casters)
        add(light, caster);
    std::vector<uint64_t> hashes = {light.value};
    for (const Item& item : items_) {
        Hasher hash;
        add(hash, item);
        hashes.push_back(hash.value);
    }
    return hashes;
}

void Painter::Paint(const Camera& camera, unsigned framebuffer, const PictureArea& area,
                    std::vector<Item>& items, Color background, unsigned clears) {
    const auto measured = solidTimer.Measure();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(area.corner.x, area.corner.y, area.size.x, area.size.y);
    glScissor(area.corner.x, area.corner.y, area.size.x, area.size.y);
    glEnable(GL_SCISSOR_TEST);
    SetBackground(background);
    if (clears) glClear(clears);
    if (!items.empty()) {
        for (const Shader& program : device_.solidPrograms) {
            program.Use();
            SetLight(program);
        }
        DrawItems(device_.solidPrograms, items, matrix_);
    }
    glDisable(GL_SCISSOR_TEST);
}

Painter::View Painter::ViewOf(const PictureArea& area, bool in_picture) {
    const RenderSettings& settings = RenderSettings::Get();
    const DynamicResolution::Step resolution = DynamicResolution::Get().CurrentStep();
    // Dynamic resolution lowers the scale only for cameras that draw on the screen.
    const float scale = std::clamp(settings.scale * (in_picture ? 1 : resolution.scale), 0.1f, 2.0f);
    const int samples = std::min(settings.samples, resolution.samples);
    return {area,
            {{0, 0}, glm::max(glm::ivec2(glm::round(glm::vec2(area.size) * scale)), 1)},
            samples,
            samples <= 1 && settings.samples > 1};
}

void Painter::Draw(Camera& camera) {
    const Picture* picture = camera.TargetPicture();
    const Picture& target = picture ? *picture : *GraphicsDevice::Screen();
    if (!target.Framebuffer()) throw Error("the camera's target picture has no framebuffer");
    const PictureArea area = AreaOf(target, camera.Part());
    if (area.size.x <= 0 || area.size.y <= 0) return;

    SetView(camera.View(), camera.Projection());
    eye_ = camera.transform().Position();
    clearance_ = camera.clearance;
    GatherLamps(camera.transform().Position(), camera.layers);
    Gather(camera.layers, false);
    const bool clears = camera.clear == Camera::Clear::Color;
    if (items_.empty() && !clears) return;
    // Skip a covered camera, unless some meshes aren't on the graphics device yet: uploading them now avoids
    // a stutter when they become visible.
    const DrawList& over = DrawList::Interface();
    if (camera.occlusionCulling && (picture ? over.Covers(*picture) : over.Covers()) &&
        std::ranges::all_of(items_, &Mesh::IsOnDevice, &Item::mesh))
        return;
    std::vector<Item> casters = GatherCasters(camera);

    const View view = ViewOf(area, picture != nullptr);
    const EffectsProfile effects =
        camera.postProcessing ? EffectsVolume::CombinedEffects() : EffectsProfile();
    const bool has_effects = ChangesAnything(effects);
    if (!camera.drawnSight_) camera.drawnSight_ = std::make_shared<DrawnSight>();
    DrawnSight& last = *camera.drawnSight_;
    const auto [stayed, all_stayed] =
        last.Take(clears && !has_effects ? HashAll(camera, casters, view) : std::vector<uint64_t>());
    if (picture && all_stayed && target.ContentsId() == last.targetContentsId) return;
    const auto solids =
        size_t(std::ranges::count_if(items_, [](const Item& item) { return item.queue < 3000; }));
    if (!picture && stayed > solids && solids > 0)
        return DrawOverKept(camera, target, view, casters, stayed - 1);
    last.kept = nullptr;

    DrawShadows(casters);
    if (!has_effects && (items_.empty() || (!view.IsScaled() && view.samples <= 1 && !view.smoothsEdges))) {
        if (!items_.empty()) target.AddDepth();
        Paint(camera, target.Framebuffer(), area, items_, camera.background,
              clears ? everything : GL_DEPTH_BUFFER_BIT);
        DropDepth();
    } else {
        PainterSurface& surface = device_.SurfaceFor(view.renderArea.size, view.samples, frame_);
        PaintSmoothly(camera, surface, view, items_, clears ? camera.background : Color(0),
                      effects.depthOfField.has_value());
        if (clears && !has_effects && (!view.IsScaled() || view.samples <= 1))
            CopyArea(surface.framebuffer, view.renderArea, target, area, GL_COLOR_BUFFER_BIT);
        else
            CopyWithEffects(camera, surface, view, effects, target);
    }
    last.targetContentsId = target.MarkChanged();
}

void Painter::CopyWithEffects(const Camera& camera, PainterSurface& surface, const View& view,
                              const EffectsProfile& effects, const Picture& target) const {
    const bool has_depth = !effects.depthOfField || view.smoothsEdges;
    CopyArea(surface.framebuffer, view.renderArea, *surface.ReadablePicture(), view.renderArea,
             has_depth ? GL_COLOR_BUFFER_BIT : everything);
    // For motion blur, find where a point 10 metres in front of the camera was in the last frame. The point
    // is in the middle of the picture now, so its old distance from the middle is the motion.
    const glm::vec4 past =
        camera.previousViewProjection_ * glm::vec4(camera.transform().Position() + facing_[2] * 10.0f, 1);
    const glm::vec2 motion = past.w > 0 ? glm::vec2(past) / past.w * 0.5f : glm::vec2(0);
    const auto measured = effectsTimer.Measure();
    DrawWithEffects({surface.ReadablePicture(), surface.depth, camera.nearPlane, camera.farPlane,
                     camera.orthographic, motion},
                    effects, target, view.area.corner, view.area.size, camera.clear != Camera::Clear::Color);
}

// Draws the items into the surface's framebuffer, and smooths the edges if the view asks for it.
void Painter::PaintSmoothly(const Camera& camera, PainterSurface& surface, const View& view,
                            std::vector<Item>& items, Color background, bool keeps_depth) {
    Paint(camera, view.smoothsEdges ? surface.ReadablePicture()->Framebuffer() : surface.framebuffer,
          view.renderArea, items, background, everything);
    if (!keeps_depth) DropDepth();
    if (view.smoothsEdges) SmoothEdges(*surface.ReadablePicture(), surface.framebuffer);
}

void Painter::DrawOverKept(Camera& camera, const Picture& target, const View& view,
                           std::vector<Item>& casters, size_t still) {
    DrawnSight& last = *camera.drawnSight_;
    // Don't keep some parts of a faded character and draw the others over them: they would show through each
    // other.
    while (still > 0 && still < items_.size() && items_[still].IsFaded() && items_[still - 1].IsFaded() &&
           items_[still].distance == items_[still - 1].distance)
        --still;
    if (last.keptThings > still) last.kept = nullptr;
    if (!last.kept || last.keptThings < items_.size()) DrawShadows(casters);
    if (!last.kept) {
        std::vector<Item> things(items_.begin(), items_.begin() + ptrdiff_t(still));
        PainterSurface& surface = device_.SurfaceFor(view.renderArea.size, view.samples, frame_);
        PaintSmoothly(camera, surface, view, things, camera.background, true);
        last.kept = Picture::Target(view.renderArea.size);
        last.kept->AddDepth();
        last.keptThings = still;
        CopyArea(surface.framebuffer, view.renderArea, *last.kept, view.renderArea, GL_COLOR_BUFFER_BIT);
        const unsigned painted =
            view.smoothsEdges ? surface.ReadablePicture()->Framebuffer() : surface.framebuffer;
        CopyArea(painted, view.renderArea, *last.kept, view.renderArea, GL_DEPTH_BUFFER_BIT);
    }
    const unsigned kept = last.kept->Framebuffer();
    CopyArea(kept, view.renderArea, target, view.area, GL_COLOR_BUFFER_BIT);
    std::vector<Item> rest(items_.begin() + ptrdiff_t(last.keptThings), items_.end());
    if (rest.empty()) return;
    target.AddDepth();
    CopyArea(kept, view.renderArea, target, view.area, GL_DEPTH_BUFFER_BIT);
    Paint(camera, target.Framebuffer(), view.area, rest, Color(0), 0);
    DropDepth();
}

}
