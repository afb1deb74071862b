#include "engine/render/Painter.h"

#include "engine/core/Global.h"
#include "engine/core/Guarded.h"
#include "engine/core/Phases.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/DrawList.h"
#include "engine/render/Finish.h"
#include "engine/render/Light.h"
#include "engine/render/PicturePace.h"
#include "engine/render/Probe.h"

#include <bit>
#include <epoxy/gl.h>
#include <glm/ext/matrix_clip_space.hpp>
#include <glm/ext/matrix_transform.hpp>

namespace engine {

// What a camera drew last.
struct DrawnSight {
    // Signs of all that the picture depended on: of its light, and of each thing in drawing order.
    std::vector<uint64_t> signs;
    // What its target held then.
    uint64_t content = 0;
    // The first so many things, while they stay as they are.
    std::shared_ptr<Picture> kept;
    size_t keptThings = 0;
};

namespace {

constexpr int mostLamps = 8;
constexpr int shadowSize = 1024;
// How far around the point before the camera shadows reach.
constexpr float shadowReach = 22;

const Probe shadowProbe("Shadows"), solidProbe("Solids"), finishProbe("PostProcess");

const char* solidVertexShader = R"(#version 330 core
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 bones;
layout(location = 5) in vec4 shares;
uniform samplerBuffer things;
uniform samplerBuffer joints;
uniform int first;
uniform mat4 matrix;
out vec3 at;
out vec3 up;
out vec2 fragUv;
out vec4 fragColor;
flat out int thing;
mat3x4 joint(float bone) {
    int i = int(bone) * 3;
    return mat3x4(texelFetch(joints, i), texelFetch(joints, i + 1), texelFetch(joints, i + 2));
}
void main() {
    int i = (first + gl_InstanceID) * 7;
    float bone = texelFetch(things, i + 5).w;
    mat3x4 place;
    if (bone < 0.0)
        place = mat3x4(texelFetch(things, i), texelFetch(things, i + 1), texelFetch(things, i + 2));
    else {
        place = shares.x * joint(bone + bones.x);
        if (shares.x < 1.0)
            place += shares.y * joint(bone + bones.y) + shares.z * joint(bone + bones.z) + shares.w * joint(bone + bones.w);
        place /= shares.x + shares.y + shares.z + shares.w;
    }
    at = vec4(position, 1) * place;
    // Right also for what is stretched.
    mat3 turn = transpose(mat3(place));
    up = mat3(cross(turn[1], turn[2]), cross(turn[2], turn[0]), cross(turn[0], turn[1])) * normal;
    fragUv = uv;
    fragColor = color * texelFetch(things, i + 3);
    thing = i;
    gl_Position = matrix * vec4(at, 1);
}
)";

const char* solidFragmentShader = R"(#version 330 core
in vec3 at;
in vec3 up;
in vec2 fragUv;
in vec4 fragColor;
flat in int thing;
uniform samplerBuffer things;
uniform sampler2D picture;
uniform int drawn;
uniform vec3 eye;
uniform float clearance;
uniform vec3 sky;
uniform vec3 ground;
uniform vec3 fog;
uniform vec2 fogRange;
uniform int lampCount;
uniform vec4 lampPlaces[8];
uniform vec3 lampColors[8];
uniform int shadowLamp;
uniform mat4 shadowMatrix;
uniform sampler2DShadow shadows;
out vec4 result;
float sunlight(vec3 n) {
    vec3 p = (shadowMatrix * vec4(at + n * 0.06, 1)).xyz * 0.5 + 0.5;
    vec2 side = abs(p.xy - 0.5);
    float edge = max(side.x, side.y) * 2.0;
    if (edge >= 1.0 || p.z >= 1.0) return 1.0;
    vec2 step = 0.6 / vec2(textureSize(shadows, 0));
    float seen = 0.5 * (texture(shadows, p + vec3(step, 0)) + texture(shadows, p - vec3(step, 0)));
    return mix(seen, 1.0, smoothstep(0.8, 1.0, edge));
}
void main() {
    vec4 rim = texelFetch(things, thing + 4);
    vec4 look = texelFetch(things, thing + 5);
    vec4 glow = texelFetch(things, thing + 6);
    vec4 color = fragColor;
    if (drawn >= 0) {
        vec4 texel = texture(picture, drawn == 1 ? vec2(fragUv.x, 1.0 - fragUv.y) : fragUv);
        if (drawn == 1) texel.rgb /= max(texel.a, 0.001);
        color *= texel;
    }
    vec3 toEye = eye - at;
    float distance = length(toEye);
    float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
    if (distance < clearance * (0.5 + 0.5 * grain)) discard;
    if (glow.w > 0.0) {
        vec3 n = normalize(gl_FrontFacing ? up : -up);
        vec3 light = mix(ground, sky, n.y * 0.5 + 0.5);
        int lamps = int(look.z);
        for (int i = 0; i < lampCount; ++i) {
            if ((lamps >> i & 1) == 0) continue;
            vec4 place = lampPlaces[i];
            vec3 to = place.xyz;
            float reach = 1.0;
            if (place.w > 0.0) {
                to -= at;
                float far = length(to);
                to /= max(far, 0.001);
                reach = clamp(1.0 - far / place.w, 0.0, 1.0);
                reach *= reach;
            }
            // Reaches a little round the edge, for a soft look.
            float lit = clamp((dot(n, to) + 0.15) / 1.15, 0.0, 1.0) * reach;
            if (lit > 0.0 && i == shadowLamp) lit *= sunlight(n);
            light += lit * lampColors[i];
        }
        color.rgb *= light;
        if (rim.a > 0.0) {
            float edge = pow(1.0 - abs(dot(n, toEye / distance)), mix(6.0, 1.0, clamp(look.x, 0.0, 1.0)));
            vec3 grey = vec3(dot(rim.rgb, vec3(0.3, 0.59, 0.11)));
            color.rgb += mix(grey, rim.rgb, look.y) * rim.a * edge;
        }
    }
    color.rgb += glow.rgb;
    color.rgb = mix(color.rgb, fog, clamp((distance - fogRange.x) * fogRange.y, 0.0, 1.0));
    result = color;
}
)";

const char* shadowFragmentShader = R"(#version 330 core
void main() {}
)";

}

// A picture with smoothed edges, on its way to where it belongs.
struct Painter::Surface {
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

const std::shared_ptr<Picture>& Painter::Surface::Smooth() {
    if (smooth) return smooth;
    smooth = Picture::Target(size);
    glGenTextures(1, &depth);
    glBindTexture(GL_TEXTURE_2D, depth);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size.x, size.y, 0, GL_DEPTH_COMPONENT, GL_FLOAT,
                 nullptr);
    glBindFramebuffer(GL_FRAMEBUFFER, smooth->Framebuffer());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
    return smooth;
}

void Painter::Surface::Make() {
    glGenFramebuffers(1, &framebuffer);
    glGenRenderbuffers(2, buffers.data());
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    for (int i = 0; i < 2; ++i) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffers[size_t(i)]);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0,
                                         i == 0 ? GL_RGBA8 : GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, i == 0 ? GL_COLOR_ATTACHMENT0 : GL_DEPTH_ATTACHMENT,
                                  GL_RENDERBUFFER, buffers[size_t(i)]);
    }
}

void Painter::Surface::Free() const {
    glDeleteTextures(1, &depth);
    glDeleteRenderbuffers(2, buffers.data());
    glDeleteFramebuffers(1, &framebuffer);
}

namespace {

using Surface = Painter::Surface;

struct PainterDevice {
    unsigned solids = 0, shadows = 0;
    // Of things and of bones.
    std::array<unsigned, 2> buffers = {}, textures = {};
    unsigned shadowMap = 0, shadowFramebuffer = 0;
    // One for each size that cameras draw in.
    std::vector<Surface> surfaces;
};

Global<PainterDevice> painterDevice;
Global<Painter> painter;

Surface& SurfaceFor(glm::ivec2 size, int samples, int64_t frame) {
    std::vector<Surface>& surfaces = painterDevice->surfaces;
    std::erase_if(surfaces, [&](const Surface& surface) {
        bool old = frame - surface.lastFrame > 60;
        if (old) surface.Free();
        return old;
    });
    auto at = std::ranges::find_if(
        surfaces, [&](const Surface& surface) { return surface.size == size && surface.samples == samples; });
    if (at == surfaces.end()) {
        surfaces.push_back({.size = size, .samples = samples});
        at = std::prev(surfaces.end());
        at->Make();
    }
    at->lastFrame = frame;
    return *at;
}

void PreparePainter() {
    PainterDevice& device = *painterDevice;
    if (device.solids) return;
    device.solids = Device::MakeShader(solidVertexShader, solidFragmentShader);
    device.shadows = Device::MakeShader(solidVertexShader, shadowFragmentShader);
    glGenBuffers(2, device.buffers.data());
    glGenTextures(2, device.textures.data());
    glGenTextures(1, &device.shadowMap);
    glBindTexture(GL_TEXTURE_2D, device.shadowMap);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, shadowSize, shadowSize, 0, GL_DEPTH_COMPONENT,
                 GL_FLOAT, nullptr);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &device.shadowFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, device.shadowFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, device.shadowMap, 0);
    glDrawBuffer(GL_NONE);
}

// Gives a buffer new contents and binds the texture through which shaders read it.
void Fill(size_t index, GLenum unit, const void* data, size_t size) {
    glBindBuffer(GL_TEXTURE_BUFFER, painterDevice->buffers[index]);
    glBufferData(GL_TEXTURE_BUFFER, GLsizeiptr(std::max<size_t>(size, 16)), size ? data : nullptr,
                 GL_STREAM_DRAW);
    glActiveTexture(unit);
    glBindTexture(GL_TEXTURE_BUFFER, painterDevice->textures[index]);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, painterDevice->buffers[index]);
}

struct Sign {
    uint64_t value = 14695981039346656037u;

    template <class T> void Add(const T& part) {
        for (uint32_t word : std::bit_cast<std::array<uint32_t, sizeof(T) / 4>>(part))
            value = (value ^ word) * 1099511628211u;
    }
};

int Place(unsigned program, const char* name) { return glGetUniformLocation(program, name); }

void Copy(unsigned framebuffer, const Painter::Area& from, const Picture& to, const Painter::Area& area,
          unsigned what) {
    const glm::ivec2 end = from.corner + from.size, high = area.corner + area.size;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.Framebuffer());
    glBlitFramebuffer(from.corner.x, from.corner.y, end.x, end.y, area.corner.x, area.corner.y, high.x,
                      high.y, what,
                      from.size == area.size || what == GL_DEPTH_BUFFER_BIT ? GL_NEAREST : GL_LINEAR);
}

void SetBackground(Color background) {
    glDepthMask(true);
    glClearColor(background.r * background.a, background.g * background.a, background.b * background.a,
                 background.a);
}

void DrawCameras() {
    if (Camera::All().empty()) return;
    Camera::FrameBegins().Raise();
    std::vector<Ref<Camera>> bases;
    for (Camera* camera : Camera::All())
        if (camera->renderType == Camera::RenderType::Base) bases.push_back(camera);
    std::ranges::stable_sort(bases, {}, [](const Ref<Camera>& camera) { return camera->depth; });
    painter->BeginFrame();
    auto draw = [](const Ref<Camera>& camera, const Ref<Camera>& base) {
        if (!camera || !camera->IsActive()) return;
        painter->Follow(*camera, base.Get());
        Camera::Begins().Raise(*camera);
        if (Device::Draws()) Guarded(*camera, [&] { painter->Draw(*camera); });
        Camera::Ends().Raise(*camera);
    };
    for (const Ref<Camera>& base : bases) {
        draw(base, nullptr);
        if (!base) continue;
        for (const Ref<Camera>& overlay : std::vector(base->stack))
            if (overlay && overlay->renderType == Camera::RenderType::Overlay) draw(overlay, base);
    }
}

const PhaseStep drawCameras(Phase::Picture, &DrawCameras);

}

void Painter::BeginFrame() {
    ++frame_;
    bones_.clear();
}

void Painter::Follow(Camera& camera, const Camera* base) {
    camera.base_ = base;
    // A frame may be drawn later, or never.
    if (!camera.postProcessing || std::exchange(camera.lastFrame_, Time::Frame()) == Time::Frame()) return;
    camera.before_ = std::exchange(camera.now_, camera.Projection() * camera.View());
}

void Painter::Look(const glm::mat4& view, const glm::mat4& projection) {
    matrix_ = projection * view;
    facing_ = glm::transpose(glm::mat3(view));
    glm::mat4 rows = glm::transpose(matrix_);
    for (int i = 0; i < 3; ++i) {
        planes_[size_t(2 * i)] = rows[3] + rows[i];
        planes_[size_t(2 * i + 1)] = rows[3] - rows[i];
    }
    for (glm::vec4& plane : planes_)
        plane /= glm::length(glm::vec3(plane));
    items_.clear();
}

bool Painter::Sees(const glm::mat4& place, glm::vec3 center, float radius) const {
    glm::vec4 at = place * glm::vec4(center, 1);
    auto square = [&](int axis) { return glm::dot(glm::vec3(place[axis]), glm::vec3(place[axis])); };
    radius *= std::sqrt(std::max({square(0), square(1), square(2)}));
    return std::ranges::all_of(planes_,
                               [&](const glm::vec4& plane) { return glm::dot(plane, at) >= -radius; });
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
    const Properties* block = drawn_->properties.get();
    glm::mat4 rows = glm::transpose(place);
    for (const std::shared_ptr<Material>& material : drawn_->materials) {
        if (!material) continue;
        auto get = [&](uint32_t name, Color otherwise) {
            if (block && block->Has(name)) return block->GetColor(name);
            return material->GetColor(name, otherwise);
        };
        Color painted = get(color, {1, 1, 1, 1}) * tint;
        painted.a *= get(alpha, {1, 0, 0, 0}).r * (shadows_ ? 1 : drawn_->opacity);
        if (painted.a <= 0) continue;
        bool solid = material->blend == Material::Blend::Solid;
        bool blends = !solid || painted.a < 1;
        if (shadows_ && (!solid || painted.a < 0.5f)) continue;

        Item& item = items_.emplace_back();
        item.mesh = &mesh;
        item.picture =
            block && block->GetPicture(map) ? block->GetPicture(map).get() : material->GetPicture(map).get();
        item.queue = blends ? std::max(material->queue, 3000) : material->queue;
        item.blend = solid && blends ? Material::Blend::Transparent : material->blend;
        item.doubleSided = material->doubleSided;
        item.solid = solid;
        item.distance = (matrix_ * (place * glm::vec4(mesh.Center(), 1))).w;
        Color sent = get(emission, {0, 0, 0, 0}) * Properties::Everywhere().GetFloat(night, 1);
        item.thing = {
            {rows[0], rows[1], rows[2]},
            painted,
            {glm::vec3(get(rimColor, {1, 1, 1, 1})), get(rimPower, {0, 0, 0, 0}).r},
            {get(rimSoftness, {0.5f, 0, 0, 0}).r, get(rimChroma, {1, 0, 0, 0}).r, drawnLamps_, bones},
            {glm::vec3(sent), material->lit}};
    }
}

void Painter::Gather(uint32_t layers, bool shadows) {
    shadows_ = shadows;
    const std::vector<Renderer*>& all = Renderer::All();
    for (size_t i = 0; i < all.size(); ++i) {
        Renderer& renderer = *all[i];
        uint32_t layer = 1u << (renderer.object().layer & 31);
        if (!(layers & layer) || !renderer.renderingLayers || (shadows && !renderer.castsShadow)) continue;
        drawn_ = &renderer;
        drawnLamps_ = 0;
        for (size_t lamp = 0; lamp < lamps_.size(); ++lamp)
            if (lamps_[lamp].layers & layer) drawnLamps_ |= 1u << lamp;
        try {
            renderer.Draw(*this);
        } catch (...) {
            LogThrown(renderer.DebugName());
        }
    }
    // Solids from the nearest on, so that little is drawn in vain; what blends from the farthest on.
    std::ranges::sort(items_, [](const Item& a, const Item& b) {
        if (a.queue != b.queue) return a.queue < b.queue;
        if (a.queue >= 3000 && a.distance != b.distance) return a.distance > b.distance;
        if (a.mesh != b.mesh)
            return a.mesh->Radius() != b.mesh->Radius() ? a.mesh->Radius() < b.mesh->Radius()
                                                        : a.mesh < b.mesh;
        return std::tie(a.picture, a.doubleSided, a.distance) <
               std::tie(b.picture, b.doubleSided, b.distance);
    });
}

void Painter::GatherLamps(glm::vec3 eye, uint32_t layers) {
    std::vector<Light*> nearest = Light::All();
    std::erase_if(nearest, [&](Light* light) { return !(light->layers & layers); });
    const Ref<Light>& sun = RenderSettings::Get().sun;
    // The sun first, then what shines everywhere, on the most layers before others, then the nearest lamps.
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
    const bool casts = !nearest.empty() && nearest[0]->range <= 0 && nearest[0]->castsShadow;
    shadowLamp_ = Device::Quality() > 0 && casts ? 0 : -1;
}

std::vector<Painter::Item> Painter::GatherCasters(const Camera& camera) {
    if (shadowLamp_ < 0 || items_.empty()) return {};
    const auto seen = std::exchange(items_, {});
    const auto matrix = matrix_;
    const auto facing = facing_;
    glm::vec3 toSun = glm::vec3(lamps_[0].place);
    glm::vec3 up = std::abs(toSun.y) > 0.99f ? glm::vec3(0, 0, 1) : glm::vec3(0, 1, 0);
    glm::mat4 view = glm::lookAtLH(glm::vec3(0), -toSun, up);
    glm::vec3 middle = glm::vec3(
        view *
        glm::vec4(camera.transform().Position() + camera.transform().Forward() * shadowReach * 0.8f, 1));
    // Moves by whole pixels, so that edges don't tremble while the camera goes.
    float pixel = 2 * shadowReach / shadowSize;
    middle = glm::floor(middle / pixel) * pixel;
    Look(view,
         glm::orthoLH_NO(middle.x - shadowReach, middle.x + shadowReach, middle.y - shadowReach,
                         middle.y + shadowReach, middle.z - 3 * shadowReach, middle.z + 2 * shadowReach));
    Gather(camera.layers & lamps_[0].layers, true);
    shadowMatrix_ = std::exchange(matrix_, matrix);
    facing_ = facing;
    auto casters = std::exchange(items_, seen);
    if (casters.empty()) shadowLamp_ = -1;
    return casters;
}

void Painter::DrawShadows(std::vector<Item>& casters) {
    if (casters.empty()) return;
    const auto measured = shadowProbe.Measure();
    glBindFramebuffer(GL_FRAMEBUFFER, painterDevice->shadowFramebuffer);
    glViewport(0, 0, shadowSize, shadowSize);
    glDisable(GL_SCISSOR_TEST);
    glDepthMask(true);
    glClear(GL_DEPTH_BUFFER_BIT);
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(1.5f, 2);
    DrawItems(painterDevice->shadows, casters, shadowMatrix_);
    glDisable(GL_POLYGON_OFFSET_FILL);
}

void Painter::SetLight(unsigned program, glm::vec3 eye) const {
    const RenderSettings& settings = RenderSettings::Get();
    auto set = [&](const char* name, glm::vec3 value) {
        glUniform3f(Place(program, name), value.x, value.y, value.z);
    };
    set("eye", eye);
    set("sky", settings.sky);
    set("ground", settings.ground);
    set("fog", settings.fog);
    float depth = settings.fogEnd - settings.fogStart;
    glUniform2f(Place(program, "fogRange"), settings.fogStart, depth > 0 ? 1 / depth : 0);
    std::array<glm::vec4, mostLamps> places = {};
    std::array<glm::vec3, mostLamps> colors = {};
    for (size_t i = 0; i < lamps_.size(); ++i) {
        places[i] = lamps_[i].place;
        colors[i] = lamps_[i].color;
    }
    glUniform1i(Place(program, "lampCount"), int(lamps_.size()));
    glUniform4fv(Place(program, "lampPlaces"), mostLamps, &places[0].x);
    glUniform3fv(Place(program, "lampColors"), mostLamps, &colors[0].x);
    glUniform1i(Place(program, "shadowLamp"), shadowLamp_);
    glUniformMatrix4fv(Place(program, "shadowMatrix"), 1, false, &shadowMatrix_[0].x);
    glUniform1i(Place(program, "shadows"), 3);
    glActiveTexture(GL_TEXTURE3);
    glBindTexture(GL_TEXTURE_2D, painterDevice->shadowMap);
}

void Painter::DrawItems(unsigned program, std::vector<Item>& items, const glm::mat4& matrix) {
    std::vector<Thing> things(items.size());
    for (size_t i = 0; i < items.size(); ++i)
        things[i] = items[i].thing;
    Fill(0, GL_TEXTURE1, things.data(), things.size() * sizeof(Thing));
    Fill(1, GL_TEXTURE2, bones_.data(), bones_.size() * sizeof(glm::vec4));
    glActiveTexture(GL_TEXTURE0);

    glUseProgram(program);
    glUniform1i(Place(program, "picture"), 0);
    glUniform1i(Place(program, "things"), 1);
    glUniform1i(Place(program, "joints"), 2);
    glUniformMatrix4fv(Place(program, "matrix"), 1, false, &matrix[0].x);
    int firstPlace = Place(program, "first"), drawnPlace = Place(program, "drawn");
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glFrontFace(GL_CW);
    DrawingCount& count = DrawingCount::Get();
    for (size_t begin = 0, end = 0; begin < items.size(); begin = end) {
        const Item& item = items[begin];
        auto alike = [&](const Item& other) {
            return other.mesh == item.mesh && other.picture == item.picture && other.blend == item.blend &&
                   other.doubleSided == item.doubleSided && other.solid == item.solid;
        };
        do
            ++end;
        while (count.batches && end < items.size() && alike(items[end]));
        count.things += int(end - begin);
        ++count.calls;
        bool blends = item.blend != Material::Blend::Solid;
        blends ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
        if (item.blend == Material::Blend::Additive)
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE, GL_ZERO, GL_ONE);
        else
            glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        // What fades as a whole still hides its own inside.
        glDepthMask(item.solid);
        item.doubleSided ? glDisable(GL_CULL_FACE) : glEnable(GL_CULL_FACE);
        glUniform1i(firstPlace, int(begin));
        glUniform1i(drawnPlace, !item.picture ? -1 : item.picture->Framebuffer() ? 1 : 0);
        if (item.picture) glBindTexture(GL_TEXTURE_2D, item.picture->Texture());
        glBindVertexArray(item.mesh->Array());
        glDrawElementsInstanced(GL_TRIANGLES, GLsizei(item.mesh->Data().triangles.size()), GL_UNSIGNED_INT,
                                nullptr, GLsizei(end - begin));
    }
    glDepthMask(true);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
}

std::vector<uint64_t> Painter::SignAll(const Camera& camera, const std::vector<Item>& casters,
                                       const Area& area, int samples) const {
    const RenderSettings& settings = RenderSettings::Get();
    Sign light;
    for (const Color& color : {settings.sky, settings.ground, settings.fog, camera.background})
        light.Add(color);
    light.Add(glm::vec4(settings.fogStart, settings.fogEnd, camera.clearance, shadowLamp_));
    light.Add(matrix_);
    light.Add(std::array{area.size.x, area.size.y, samples});
    for (const Lamp& lamp : lamps_) {
        light.Add(lamp.place);
        light.Add(lamp.color);
    }
    const auto add = [&](Sign& sign, const Item& item) {
        sign.Add(item.mesh->Number());
        sign.Add(item.picture ? item.picture->Number() : 0);
        sign.Add(std::array{item.queue, int(item.blend), int(item.doubleSided), int(item.solid)});
        Thing thing = item.thing;
        // Where its bones stand doesn't matter, but how.
        const auto bone = int(std::exchange(thing.look.w, 0.0f));
        sign.Add(thing);
        for (size_t row = 0; bone >= 0 && row < 3 * item.mesh->Data().bones.size(); ++row)
            sign.Add(bones_[size_t(3 * bone) + row]);
    };
    for (const Item& caster : casters)
        add(light, caster);
    std::vector<uint64_t> signs = {light.value};
    for (const Item& item : items_) {
        Sign sign;
        add(sign, item);
        signs.push_back(sign.value);
    }
    return signs;
}

void Painter::Paint(const Camera& camera, unsigned framebuffer, const Area& area, std::vector<Item>& items,
                    Color background, unsigned clears) {
    const auto measured = solidProbe.Measure();
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(area.corner.x, area.corner.y, area.size.x, area.size.y);
    glScissor(area.corner.x, area.corner.y, area.size.x, area.size.y);
    glEnable(GL_SCISSOR_TEST);
    SetBackground(background);
    if (clears) glClear(clears);
    if (!items.empty()) {
        glUseProgram(painterDevice->solids);
        SetLight(painterDevice->solids, camera.transform().Position());
        glUniform1f(Place(painterDevice->solids, "clearance"), camera.clearance);
        DrawItems(painterDevice->solids, items, matrix_);
    }
    glDisable(GL_SCISSOR_TEST);
}

void Painter::Draw(Camera& camera) {
    const Picture* canvas = camera.Canvas();
    const Picture& target = canvas ? *canvas : *Device::Screen();
    if (!target.Framebuffer()) throw Error("it draws into a picture that was not made for it");
    bool clears = camera.clear == Camera::Clear::Color;
    const glm::vec4 part = camera.Part();
    glm::vec2 size = target.Size(), corner1 = glm::vec2(part), corner2 = corner1 + glm::vec2(part.z, part.w);
    glm::ivec2 low = glm::round(corner1 * size), high = glm::round(corner2 * size);
    low = glm::clamp(low, glm::ivec2(0), target.Size());
    high = glm::clamp(high, low, target.Size());
    const Area area{low, high - low};
    if (area.size.x <= 0 || area.size.y <= 0) return;

    PreparePainter();
    GatherLamps(camera.transform().Position(), camera.layers);
    Look(camera.View(), camera.Projection());
    Gather(camera.layers, false);
    if (items_.empty() && !clears) return;
    // What is new is drawn all the same, so that nothing stutters when it shows.
    const DrawList& over = DrawList::Interface();
    if (camera.occlusionCulling && (canvas ? over.Covers(*canvas) : over.Covers()) &&
        std::ranges::all_of(items_, &Mesh::IsOnDevice, &Item::mesh))
        return;
    std::vector<Item> casters = GatherCasters(camera);

    const RenderSettings& settings = RenderSettings::Get();
    const PicturePace::Step pace = PicturePace::Get().Now();
    // Pictures within the picture stay whole.
    float scale = std::clamp(settings.scale * (canvas ? 1 : pace.scale), 0.1f, 2.0f);
    int samples = std::min(settings.samples, pace.samples);
    EffectsProfile effects = camera.postProcessing ? EffectsVolume::Mixed() : EffectsProfile();
    bool changes = effects.bloom || effects.depthOfField || effects.vignette || effects.colorAdjustments ||
                   effects.filmGrain || effects.motionBlur;
    const Area scaled{{0, 0}, glm::max(glm::ivec2(glm::round(glm::vec2(area.size) * scale)), 1)};

    const View view{area, scaled, samples, samples <= 1 && settings.samples > 1};

    if (!camera.drawn_) camera.drawn_ = std::make_shared<DrawnSight>();
    DrawnSight& last = *camera.drawn_;
    const auto before = std::exchange(
        last.signs, clears && !changes ? SignAll(camera, casters, scaled, samples) : std::vector<uint64_t>());
    const size_t same = size_t(std::ranges::mismatch(last.signs, before).in1 - last.signs.begin());
    if (canvas && same > 0 && last.signs.size() == before.size() && same == before.size() &&
        target.Number() == last.content)
        return;
    const auto solids =
        size_t(std::ranges::count_if(items_, [](const Item& item) { return item.queue < 3000; }));
    if (!canvas && same > solids && solids > 0) return DrawOverKept(camera, target, view, casters, same - 1);
    last.kept = nullptr;

    DrawShadows(casters);
    const unsigned everything = GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT;
    if (!changes && (items_.empty() || (scale == 1 && samples <= 1 && !view.smooths))) {
        Paint(camera, target.Framebuffer(), area, items_, camera.background,
              clears ? everything : GL_DEPTH_BUFFER_BIT);
        last.content = target.Change();
        return;
    }
    Surface& surface = SurfaceFor(scaled.size, samples, frame_);
    PaintSmoothly(camera, surface, view, items_, clears ? camera.background : Color(0));
    if (clears && !changes && (scale == 1 || samples <= 1))
        Copy(surface.framebuffer, scaled, target, area, GL_COLOR_BUFFER_BIT);
    else {
        const bool has_depth = !effects.depthOfField || view.smooths;
        Copy(surface.framebuffer, scaled, *surface.Smooth(), scaled,
             has_depth ? GL_COLOR_BUFFER_BIT : everything);
        // Where what is before the camera now was a frame ago.
        glm::vec4 past = camera.before_ * glm::vec4(camera.transform().Position() + facing_[2] * 10.0f, 1);
        const auto measured = finishProbe.Measure();
        glm::vec2 motion = past.w > 0 ? glm::vec2(past) / past.w * 0.5f : glm::vec2(0);
        Finish(
            {surface.Smooth(), surface.depth, camera.nearest, camera.farthest, camera.orthographic, motion},
            effects, target, area.corner, area.size, !clears);
    }
    last.content = target.Change();
}

// Leaves the picture in the surface's framebuffer.
void Painter::PaintSmoothly(const Camera& camera, Surface& surface, const View& view,
                            std::vector<Item>& items, Color background) {
    Paint(camera, view.smooths ? surface.Smooth()->Framebuffer() : surface.framebuffer, view.scaled, items,
          background, GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    if (view.smooths) SmoothEdges(*surface.Smooth(), surface.framebuffer);
}

void Painter::DrawOverKept(Camera& camera, const Picture& target, const View& view,
                           std::vector<Item>& casters, size_t still) {
    DrawnSight& last = *camera.drawn_;
    if (last.keptThings > still) last.kept = nullptr;
    if (!last.kept || last.keptThings < items_.size()) DrawShadows(casters);
    if (!last.kept) {
        std::vector<Item> things(items_.begin(), items_.begin() + ptrdiff_t(still));
        Surface& surface = SurfaceFor(view.scaled.size, view.samples, frame_);
        PaintSmoothly(camera, surface, view, things, camera.background);
        last.kept = Picture::Target(view.scaled.size);
        last.keptThings = still;
        Copy(surface.framebuffer, view.scaled, *last.kept, view.scaled, GL_COLOR_BUFFER_BIT);
        const unsigned painted = view.smooths ? surface.Smooth()->Framebuffer() : surface.framebuffer;
        Copy(painted, view.scaled, *last.kept, view.scaled, GL_DEPTH_BUFFER_BIT);
    }
    const unsigned kept = last.kept->Framebuffer();
    Copy(kept, view.scaled, target, view.area, GL_COLOR_BUFFER_BIT);
    std::vector<Item> rest(items_.begin() + ptrdiff_t(last.keptThings), items_.end());
    if (rest.empty()) return;
    Copy(kept, view.scaled, target, view.area, GL_DEPTH_BUFFER_BIT);
    Paint(camera, target.Framebuffer(), view.area, rest, Color(0), 0);
}

}
