/*
 * Creates and owns the OpenGL objects behind the painter: shader programs, a shadow map, two
 * texture buffers and a pool of framebuffers for cameras. Prepare has to run first with a current
 * context, because Fill and ResizeShadowMap use the names that it generates. For a frame, object
 * and bone data go through Fill into texture buffers, where the shaders look them up by instance
 * and bone number. SurfaceFor hands out a framebuffer to draw into, and CopyArea moves the result
 * into a Picture. Most functions here leave their textures or framebuffers bound, so callers must
 * bind what they need afterwards.
 */
#include "engine/render/PainterDevice.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

// Seven texels of `things` describe one object: 0 to 2 are the rows of its placement, 3 its
// colour, 4 the rim, 5 the look and 6 the glow. With `first` 2, instance 1 starts at texel 21.
// Code that fills the buffer must keep this layout, because the fragment shader reads it too.
// Texel 5 holds the first bone in w, negative without bones, and the lamps in z: bit 0 is lamp 0,
// then three bits name each further lamp until the rest is zero. So 87 means lamps 0, 3 and 5.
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
    // Transform the normal by the cofactor matrix, which is also correct for stretched objects.
    mat3 turn = transpose(mat3(place));
    up = mat3(cross(turn[1], turn[2]), cross(turn[2], turn[0]), cross(turn[0], turn[1])) * normal;
    fragUv = uv;
    fragColor = color * texelFetch(things, i + 3);
    thing = i;
    gl_Position = matrix * vec4(at, 1);
}
)";

// Prepare puts `lit` and `near` in front of this text as constants, so that the compiler can drop unused
// branches. Some graphics devices would otherwise execute every branch.
const char* solidFragmentShader = R"(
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
uniform vec3 characterLight;
uniform vec3 fog;
uniform vec2 fogRange;
uniform vec4 lampPlaces[8];
uniform vec3 lampColors[8];
uniform bool casts;
uniform mat4 shadowMatrix;
uniform sampler2DShadow shadows;
out vec4 result;
float sunlight(vec3 n) {
    vec3 p = (shadowMatrix * vec4(at + n * 0.06, 1)).xyz * 0.5 + 0.5;
    vec2 side = abs(p.xy - 0.5);
    float edge = max(side.x, side.y) * 2.0;
    if (edge >= 1.0 || p.z >= 1.0) return 1.0;
    // Four samples around the point. Each sample is a mix of the four nearest pixels.
    vec2 a = vec2(0.9, 0.4) / vec2(textureSize(shadows, 0)), b = vec2(-a.y, a.x);
    float seen = texture(shadows, p + vec3(a, 0)) + texture(shadows, p - vec3(a, 0)) +
                 texture(shadows, p + vec3(b, 0)) + texture(shadows, p - vec3(b, 0));
    return mix(0.25 * seen, 1.0, smoothstep(0.8, 1.0, edge));
}
vec3 shine(int lamp, vec3 n) {
    vec4 place = lampPlaces[lamp];
    vec3 to = place.xyz;
    float reach = 1.0;
    if (place.w > 0.0) {
        to -= at;
        float far = length(to);
        to /= max(far, 0.001);
        reach = clamp(1.0 - far / place.w, 0.0, 1.0);
        reach *= reach;
    }
    // Also light surfaces that are turned slightly away from the lamp, so that the shading is soft.
    return clamp((dot(n, to) + 0.15) / 1.15, 0.0, 1.0) * reach * lampColors[lamp];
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
    if (near) {
        float grain = fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715))));
        if (distance < clearance * (0.5 + 0.5 * grain)) discard;
    }
    if (lit) {
        vec3 n = normalize(gl_FrontFacing ? up : -up);
        vec3 light = mix(ground, sky, n.y * 0.5 + 0.5);
        // Only the first lamp casts shadows. Looking up shadows within the loop would cost time for every
        // lamp.
        int lamps = int(look.z);
        if ((lamps & 1) != 0) light += shine(0, n) * (casts ? sunlight(n) : 1.0);
        for (lamps >>= 1; lamps != 0; lamps >>= 3) light += shine(lamps & 7, n);
        if (look.w >= 0.0) light += characterLight * (0.4 + 0.6 * abs(dot(n, toEye / distance)));
        color.rgb *= light;
        // Limit the brightness of the colour as a whole: limiting each channel by itself would change the hue.
        float most = max(color.r, max(color.g, color.b)), over = max(most - 0.8, 0.0);
        color.rgb *= (most - over + over / (1.0 + 5.0 * over)) / max(most, 0.001);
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

// Depth is written without any help from the fragment shader, and the shadow framebuffer has no
// colours to fill.
const char* shadowFragmentShader = R"(#version 330 core
void main() {}
)";

}

// Needs a current OpenGL context. The shadow map gets no storage here, so ResizeShadowMap must run
// before anything is drawn into it.
void PainterDevice::Prepare() {
    const auto samplers = {"picture", "things", "joints", "shadows"};
    for (size_t kind = 0; kind < solidPrograms.size(); ++kind) {
        // The constants must follow the #version line, which is why the fragment text has none of
        // its own. Kind 3 (Unlit and Near) yields `lit = false` and `near = true`. Without the
        // conversion to bool, Near would be printed as the number 2, which GLSL doesn't accept for
        // a bool.
        const std::string text =
            fmt::format("#version 330 core\nconst bool lit = {};\nconst bool near = {};{}", !(kind & Unlit),
                        bool(kind & Near), solidFragmentShader);
        solidPrograms[kind] = Shader(solidVertexShader, text.c_str(), samplers);
    }
    // Uses the same vertex shader as the visible pass, so that shadows follow the bones exactly as
    // the objects do.
    shadowPrograms[0] = Shader(solidVertexShader, shadowFragmentShader, samplers);
    glGenBuffers(2, buffers.data());
    glGenTextures(2, textures.data());
    glGenTextures(1, &shadowMap);
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    // The texture has a single level. The default filter expects mipmaps and would leave the
    // texture incomplete.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    // Makes a lookup return the result of a depth comparison, as sampler2DShadow requires.
    // Together with linear filtering, neighbouring results are blended into a softer edge.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    glGenFramebuffers(1, &shadowFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, shadowFramebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, shadowMap, 0);
    // There is no colour attachment to draw to. The setting is stored in the framebuffer object,
    // so once is enough.
    glDrawBuffer(GL_NONE);
}

void PainterDevice::ResizeShadowMap(int size) {
    // Stores the new size and compares the old one in a single step. Changing from 0 to 1024
    // allocates, and a second call with 1024 returns here.
    if (std::exchange(shadowSize, size) == size) return;
    glBindTexture(GL_TEXTURE_2D, shadowMap);
    // Gives the same texture new storage, so it stays attached to the shadow framebuffer. The
    // depths are undefined until something clears or draws them.
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size, size, 0, GL_DEPTH_COMPONENT, GL_FLOAT,
                 nullptr);
}

// Finds or creates the surface for a size and sample count. The reference is valid until the next
// call, which may erase or move elements of the vector.
PainterSurface& PainterDevice::SurfaceFor(glm::ivec2 size, int samples, int64_t frame) {
    std::erase_if(surfaces, [&](const PainterSurface& surface) {
        // A surface last used in frame 40 survives frame 100 and is freed in frame 101.
        bool old = frame - surface.lastFrame > 60;
        // PainterSurface has no destructor that deletes its OpenGL objects, so Free has to come
        // before each removal from the vector.
        if (old) surface.Free();
        return old;
    });
    auto at = std::ranges::find_if(surfaces, [&](const PainterSurface& surface) {
        return surface.size == size && surface.samples == samples;
    });
    if (at == surfaces.end()) {
        if (surfaces.size() == mostSurfaces) {
            // When the pool is full, the surface that has gone unused the longest makes room.
            const auto oldest = std::ranges::min_element(surfaces, {}, &PainterSurface::lastFrame);
            oldest->Free();
            surfaces.erase(oldest);
        }
        surfaces.push_back({.size = size, .samples = samples});
        // push_back may move the elements and invalidates the earlier iterator. Make runs on the
        // stored element, so that the generated names end up in the vector.
        at = std::prev(surfaces.end());
        at->Make();
    }
    at->lastFrame = frame;
    return *at;
}

// Index 0 is for objects and 1 for bones. `unit` is an OpenGL constant such as GL_TEXTURE0, not a
// plain number.
void PainterDevice::Fill(size_t index, unsigned unit, const void* data, size_t size) const {
    glBindBuffer(GL_TEXTURE_BUFFER, buffers[index]);
    // Empty data still gets room for one texel of 16 bytes, with undefined contents. If `size`
    // isn't zero, `data` must hold at least 16 bytes, because that many are copied. Allocating
    // anew lets the driver keep the old contents for draws that are still pending.
    glBufferData(GL_TEXTURE_BUFFER, GLsizeiptr(std::max<size_t>(size, 16)), size ? data : nullptr,
                 GL_STREAM_DRAW);
    // The unit must be active before the texture is bound, since binding affects the active unit.
    glActiveTexture(unit);
    glBindTexture(GL_TEXTURE_BUFFER, textures[index]);
    glTexBuffer(GL_TEXTURE_BUFFER, GL_RGBA32F, buffers[index]);
}

const std::shared_ptr<Picture>& PainterSurface::ReadablePicture() {
    // Later calls return here and bind nothing, whereas the first call leaves the picture's
    // framebuffer bound.
    if (readable) return readable;
    readable = Picture::Target(size);
    glGenTextures(1, &depth);
    glBindTexture(GL_TEXTURE_2D, depth);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_DEPTH_COMPONENT24, size.x, size.y, 0, GL_DEPTH_COMPONENT, GL_FLOAT,
                 nullptr);
    glBindFramebuffer(GL_FRAMEBUFFER, readable->Framebuffer());
    // Picture doesn't know about this depth texture. Calling AddDepth on the picture would replace
    // the attachment with a renderbuffer that shaders can't read.
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
    return readable;
}

// Expects `size` and `samples` to be set, and must run once per surface: a second call would
// overwrite the names and leak the first objects.
void PainterSurface::Make() {
    glGenFramebuffers(1, &framebuffer);
    glGenRenderbuffers(2, buffers.data());
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    for (int i = 0; i < 2; ++i) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffers[size_t(i)]);
        // A sample count of 0 requests ordinary storage, so `samples` of 0 and 1 both mean no
        // multisampling. Both buffers need the same count, or the framebuffer is incomplete.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0,
                                         i == 0 ? GL_RGBA8 : GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, i == 0 ? GL_COLOR_ATTACHMENT0 : GL_DEPTH_ATTACHMENT,
                                  GL_RENDERBUFFER, buffers[size_t(i)]);
    }
}

// OpenGL ignores the name 0, so `depth` may be unset if ReadablePicture was never called. The
// names aren't reset, so the surface must be discarded afterwards. `readable` is released with its
// last owner.
void PainterSurface::Free() const {
    glDeleteTextures(1, &depth);
    glDeleteRenderbuffers(2, buffers.data());
    glDeleteFramebuffers(1, &framebuffer);
}

void CopyArea(unsigned framebuffer, const PictureArea& from, const Picture& to, const PictureArea& area,
              unsigned what) {
    // glBlitFramebuffer takes opposite corners instead of sizes: corner (10, 20) with size (100,
    // 50) ends at (110, 70).
    const glm::ivec2 end = from.corner + from.size, high = area.corner + area.size;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.Framebuffer());
    // OpenGL allows linear filtering for colours only. If the sizes differ, copy depths in a call
    // of their own, since combined bits would select GL_LINEAR. Multisampled sources need equal
    // sizes.
    glBlitFramebuffer(from.corner.x, from.corner.y, end.x, end.y, area.corner.x, area.corner.y, high.x,
                      high.y, what,
                      from.size == area.size || what == GL_DEPTH_BUFFER_BIT ? GL_NEAREST : GL_LINEAR);
}

void DropDepth() {
    // Looked up once, by the first call, which therefore needs a current context. Without support
    // the function does nothing.
    static const bool can_drop =
        epoxy_gl_version() >= 43 || epoxy_has_gl_extension("GL_ARB_invalidate_subdata");
    constexpr GLenum depth = GL_DEPTH_ATTACHMENT;
    // This attachment name is valid for framebuffer objects; the window's own framebuffer would
    // need GL_DEPTH.
    if (can_drop) glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &depth);
}

}
