/*
 * Runs full-screen passes in OpenGL over pictures that are already drawn: it smooths edges during
 * a copy, combines a camera's effects in one shader, and applies custom shaders in place. Each
 * pass sets its framebuffer, viewport, textures and program, and then calls Cover to draw one
 * triangle. For depth of field and bloom, DrawWithEffects first lets Blur::Run make small blurred
 * pictures, which the final pass mixes with the sharp one. The shared programs, the vertex array
 * and the small pictures stay in `effectsDevice` between calls. The passes don't restore the
 * OpenGL state that they change.
 */
#include "engine/render/PostProcessing.h"

#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/render/GraphicsDevice.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

// Needs no vertex buffer: the vertex numbers 0, 1 and 2 give the positions (-1, -1), (3, -1) and
// (-1, 3). This one triangle reaches beyond the viewport, and inside the viewport `uv` runs from 0
// to 1.
const char* coverVertexShader = R"(#version 330 core
out vec2 uv;
void main() {
    uv = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0;
    gl_Position = vec4(uv * 2.0 - 1.0, 0, 1);
}
)";

// Takes the mean of four points that lie diagonally `reach` away. A positive `threshold` is then
// subtracted from the brightest channel, and the others shrink in proportion, so the hue stays:
// with a threshold of 0.6, a brightness of 0.8 is multiplied by 0.2 / 0.8 = 0.25 and becomes 0.2.
// Darker pixels become black, and the 0.001 prevents a division by zero.
const char* blurFragmentShader = R"(#version 330 core
in vec2 uv;
uniform sampler2D picture;
uniform vec2 reach;
uniform float threshold;
out vec4 result;
void main() {
    result = 0.25 * (texture(picture, uv + reach) + texture(picture, uv - reach) +
        texture(picture, uv + vec2(reach.x, -reach.y)) + texture(picture, uv + vec2(-reach.x, reach.y)));
    if (threshold > 0.0) {
        float bright = max(result.r, max(result.g, result.b));
        result.rgb *= max(bright - threshold, 0.0) / max(bright, 0.001);
    }
}
)";

// EffectsProgram puts constants in front of this text, which switch the effects on and off: `moves`,
// `focuses`, `shines`, `tints`, `darkens` and `grains`.
const char* effectsFragmentShader = R"(
in vec2 uv;
uniform sampler2D picture;
uniform sampler2D depths;
uniform sampler2D soft;
uniform sampler2D shine;
uniform float shineStrength;
// `focus`: the distance in focus, and the strength of the blur. `range`: the distances of the camera's near
// and far planes. `range.y` is negative if the camera is orthographic.
uniform vec2 focus;
uniform vec2 range;
uniform vec2 motion;
uniform vec3 filterColor;
uniform float saturation;
uniform vec3 vignetteColor;
uniform vec2 vignette;
uniform vec2 grain;
uniform float seed;
out vec4 result;
void main() {
    result = texture(picture, uv);
    if (moves) {
        for (int i = 1; i < 5; ++i) result += texture(picture, uv + motion * (float(i) / 4.0));
        result /= 5.0;
    }
    if (focuses) {
        float depth = texture(depths, uv).r;
        float far = abs(range.y);
        float distance = range.y < 0.0 ? mix(range.x, far, depth)
            : 2.0 * range.x * far / (far + range.x - (depth * 2.0 - 1.0) * (far - range.x));
        result = mix(result, texture(soft, uv), clamp(focus.y * abs(distance - focus.x) / distance, 0.0, 1.0));
    }
    if (shines) result.rgb += texture(shine, uv).rgb * shineStrength;
    const vec3 greys = vec3(0.2126, 0.7152, 0.0722);
    if (tints) {
        result.rgb *= filterColor;
        result.rgb = max(mix(vec3(dot(result.rgb, greys)), result.rgb, saturation), 0.0);
    }
    if (darkens) {
        vec2 out2 = abs(uv - 0.5) * vignette.x;
        float open = pow(clamp(1.0 - dot(out2, out2), 0.0, 1.0), vignette.y);
        result.rgb *= mix(vignetteColor, vec3(1), open);
    }
    if (grains) {
        float grey = dot(result.rgb, greys);
        float noise = fract(sin(dot(gl_FragCoord.xy + seed, vec2(12.9898, 78.233))) * 43758.5453) - 0.5;
        result.rgb += result.rgb * noise * grain.x * (1.0 - grain.y * clamp(sqrt(grey), 0.0, 1.0));
    }
}
)";

// Anti-aliasing for edges with a high contrast. From the distances to both ends of an edge, the shader
// calculates how much of the neighbouring pixel's colour to mix into this pixel.
const char* smoothFragmentShader = R"(#version 330 core
in vec2 uv;
uniform sampler2D picture;
out vec4 result;
float bright(vec4 color) { return dot(color, vec4(0.3, 0.55, 0.15, 0.3)); }
float at(ivec2 pixel) { return bright(texelFetch(picture, pixel, 0)); }
void main() {
    ivec2 size = textureSize(picture, 0), here = ivec2(gl_FragCoord.xy);
    ivec2 low = max(here - 1, 0), high = min(here + 1, size - 1);
    float middle = at(here);
    float up = at(ivec2(here.x, high.y)), down = at(ivec2(here.x, low.y));
    float left = at(ivec2(low.x, here.y)), right = at(ivec2(high.x, here.y));
    float most = max(middle, max(max(up, down), max(left, right)));
    float range = most - min(middle, min(min(up, down), min(left, right)));
    if (range < max(0.06, most * 0.12)) discard;

    float upLeft = at(ivec2(low.x, high.y)), upRight = at(high);
    float downLeft = at(low), downRight = at(ivec2(high.x, low.y));
    float flat_ = abs(upLeft + downLeft - 2.0 * left) + 2.0 * abs(up + down - 2.0 * middle) +
        abs(upRight + downRight - 2.0 * right);
    float steep = abs(upLeft + upRight - 2.0 * up) + 2.0 * abs(left + right - 2.0 * middle) +
        abs(downLeft + downRight - 2.0 * down);
    bool lies = flat_ >= steep;
    float before = lies ? down : left, behind = lies ? up : right;
    bool back = abs(before - middle) >= abs(behind - middle);
    float other = back ? before : behind;
    vec2 pixel = 1.0 / vec2(size);
    vec2 along = lies ? vec2(pixel.x, 0) : vec2(0, pixel.y);
    vec2 across = (lies ? vec2(0, pixel.y) : vec2(pixel.x, 0)) * (back ? -1.0 : 1.0);

    // Follow the line between the two rows of pixels in both directions, until the edge ends: there, the mean
    // brightness of the rows changes.
    float mean = 0.5 * (middle + other), limit = 0.25 * abs(other - middle);
    vec2 edge = uv + 0.5 * across;
    float way1 = 0.0, way2 = 0.0, end1 = 0.0, end2 = 0.0;
    for (int i = 0; i < 10 && (abs(end1) < limit || abs(end2) < limit); ++i) {
        float stride = i < 5 ? 1.0 : 2.0;
        if (abs(end1) < limit) {
            way1 += stride;
            end1 = bright(texture(picture, edge - along * way1)) - mean;
        }
        if (abs(end2) < limit) {
            way2 += stride;
            end2 = bright(texture(picture, edge + along * way2)) - mean;
        }
    }
    float nearest = min(way1, way2), end = way1 < way2 ? end1 : end2;
    // Blend only if the edge turns into this pixel's row at the nearer end. Beyond that turn, both rows are
    // as bright as `other`, so `end` and `middle - mean` have opposite signs.
    float shift = (end < 0.0) != (middle < mean) ? 0.5 - nearest / (way1 + way2) : 0.0;
    // Also blend single points and thin lines, which differ from all pixels around them.
    float around = (2.0 * (up + down + left + right) + upLeft + upRight + downLeft + downRight) / 12.0;
    float lone = clamp(abs(around - middle) / range, 0.0, 1.0);
    lone = lone * lone * (3.0 - 2.0 * lone);
    result = texture(picture, uv + across * max(shift, 0.6 * lone * lone));
}
)";

// Two small pictures. Each pass of the blur reads one and writes the other.
struct Blur {
    std::array<std::shared_ptr<Picture>, 2> pictures;

    // Returns the texture written last. It belongs to `pictures`, so the next run of the same Blur
    // may overwrite it.
    unsigned Run(const Picture& source, int downscale, int iterations, float threshold);
};

// The effects that a shader for post-processing combines.
struct EffectSet {
    bool moves = false, focuses = false, shines = false, tints = false, darkens = false, grains = false;
    // The order lets a set of effects be the key of `programs`.
    auto operator<=>(const EffectSet&) const = default;
};

struct EffectsDevice {
    // Filled by EffectsProgram on demand. The references that it returns stay valid, because a map
    // doesn't move its elements when it grows.
    std::map<EffectSet, Shader> programs;
    Shader blur, smooth;
    unsigned array = 0;
    // Each effect has its own pictures, because the final pass reads both results at once.
    Blur soft, shine;
};

RunLocal<EffectsDevice> effectsDevice;

// Draws with the current program, framebuffer and viewport, which the caller has to set first. The
// vertex array has no attributes, but OpenGL's core profile doesn't draw unless one is bound.
void Cover() {
    if (!effectsDevice->array) glGenVertexArrays(1, &effectsDevice->array);
    glBindVertexArray(effectsDevice->array);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

// Each set of effects has a program of its own, since some graphics devices execute every branch of a shader,
// even if it isn't needed.
const Shader& EffectsProgram(const EffectSet& steps) {
    // A set that is asked for the first time gets an empty entry here, which is filled at the end.
    Shader& program = effectsDevice->programs[steps];
    if (program) return program;
    // GLSL wants `#version` before everything else, so it stands here and not in
    // `effectsFragmentShader`.
    std::string text = "#version 330 core\n";
    for (const auto& [name, does] : {std::pair("moves", steps.moves),
                                     {"focuses", steps.focuses},
                                     {"shines", steps.shines},
                                     {"tints", steps.tints},
                                     {"darkens", steps.darkens},
                                     {"grains", steps.grains}})
        text += fmt::format("const bool {} = {};\n", name, does);
    // The samplers have the same order as `textures` in DrawWithEffects, which binds them to the
    // units 0 to 3. Change both together.
    return program = Shader(coverVertexShader, (text + effectsFragmentShader).c_str(),
                            {"picture", "depths", "soft", "shine"});
}

void LinkEffectsShaders() {
    if (!GraphicsDevice::IsOpen()) return;
    effectsDevice->blur = Shader(coverVertexShader, blurFragmentShader, {"picture"});
    effectsDevice->smooth = Shader(coverVertexShader, smoothFragmentShader, {"picture"});
    // Link the programs for the effects that stories use: a blurred background and changed colours. Programs
    // for other effects are linked when they are first used.
    for (const bool focuses : {false, true})
        for (const bool tints : {false, true})
            EffectsProgram({.focuses = focuses, .tints = tints});
}

// SmoothEdges and Blur::Run rely on `smooth` and `blur`, which are linked nowhere else, so this
// step has to come before the first pass.
const PhaseStep linkEffectsShaders(Phase::Start, &LinkEffectsShaders, -800);

// Each pass reads what the previous one wrote and spreads it further. Textures are bound to the
// active unit, which DrawWithEffects has set to 0. The framebuffer and the viewport of the small
// pictures stay set, so the caller has to set its own afterwards.
unsigned Blur::Run(const Picture& source, int downscale, int iterations, float threshold) {
    // The limits prevent a division by zero and keep at least one pixel per side: 1920 x 3 pixels
    // with a downscale of 8 become 240 x 1.
    glm::ivec2 size = glm::max(source.Size() / std::clamp(downscale, 1, 8), 1);
    for (auto& picture : pictures)
        if (!picture || picture->Size() != size) picture = Picture::Target(size);
    const Shader& shader = effectsDevice->blur;
    unsigned texture = source.Texture();
    shader.Use();
    glViewport(0, 0, size.x, size.y);
    for (int i = 0; i < std::clamp(iterations, 1, 8); ++i) {
        // The pictures alternate, because a pass mustn't read the texture that it draws to: pass 0
        // writes picture 0, pass 1 reads it and writes picture 1, and pass 2 writes picture 0
        // again.
        const Picture& next = *pictures[size_t(i) % 2];
        glBindFramebuffer(GL_FRAMEBUFFER, next.Framebuffer());
        glBindTexture(GL_TEXTURE_2D, texture);
        // The distance grows by one small pixel per pass: 0.5, 1.5, 2.5 and 3.5 pixels in four
        // passes. The division converts it to the units of `uv`.
        shader.Set("reach", (float(i) + 0.5f) / glm::vec2(size));
        // Only the first pass removes the dark parts. Subtracting the threshold again would dim
        // what has already passed it.
        shader.Set("threshold", i == 0 ? threshold : 0.0f);
        Cover();
        texture = next.Texture();
    }
    return texture;
}

}

// The copy has to come first: the shader then replaces only pixels at edges and discards the
// others, which keep the copied colour.
void SmoothEdges(const Picture& picture, unsigned framebuffer) {
    const glm::ivec2 size = picture.Size();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, picture.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glDisable(GL_BLEND);
    glViewport(0, 0, size.x, size.y);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, picture.Texture());
    effectsDevice->smooth.Use();
    Cover();
}

// The blurred pictures come first, since Blur::Run changes the framebuffer, the viewport and
// texture unit 0. Only then are the textures, the target and the area set for the final pass.
void DrawWithEffects(const DrawnView& view, const EffectsProfile& effects, const Picture& target,
                     glm::ivec2 corner, glm::ivec2 size, bool over) {
    EffectsDevice& device = *effectsDevice;
    // The blur passes have to replace the whole contents of their pictures, so neither blending
    // nor a scissor area may apply to them.
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glActiveTexture(GL_TEXTURE0);

    const Bloom bloom = effects.bloom.value_or(Bloom());
    // Without depth of field, the focal length of 0 makes `blur` and `softness` 0, so `focuses`
    // becomes false.
    const DepthOfField depthOfField = effects.depthOfField.value_or(DepthOfField{.focalLength = 0});
    const MotionBlur motion = effects.motionBlur.value_or(MotionBlur());
    const ColorAdjustments colors = effects.colorAdjustments.value_or(ColorAdjustments());
    const Vignette vignette = effects.vignette.value_or(Vignette());
    const FilmGrain grain = effects.filmGrain.value_or(FilmGrain());
    // `blur` is the diameter of the circle of confusion of a distant point, in metres.
    const float length = depthOfField.focalLength / 1000, aperture = std::max(depthOfField.aperture, 0.1f);
    // A 50 mm lens with aperture 2, focused at 5.05 m, gives 0.0025 / (2 * 5) = 0.00025 m, and so
    // a softness of about 1.04. The lower limits prevent a division by zero and a negative result
    // if the focus is nearer than the focal length.
    const float blur = length * length / (aperture * std::max(depthOfField.focusDistance - length, 0.01f));
    // Distant points show a mix of the sharp picture and the blurred picture (`device.soft`). `softness` is
    // the blurred picture's share: 1 if `blur` is 1 % of the film's height (24 mm).
    const float softness = blur / 0.024f / 0.01f;
    const bool focuses = softness > 0.01f, shines = bloom.intensity > 0;
    // The index is the texture unit. The sharp picture takes the place of a blurred one that isn't
    // needed.
    const std::array<unsigned, 4> textures = {
        view.picture->Texture(), view.depth,
        focuses ? device.soft.Run(*view.picture, 2, 4, 0) : view.picture->Texture(),
        shines ? device.shine.Run(*view.picture, bloom.downscale, bloom.iterations, bloom.threshold)
               : view.picture->Texture()};
    // Counts down from 3, so that unit 0 is bound last and stays active.
    for (size_t i = textures.size(); i-- > 0;) {
        glActiveTexture(GLenum(GL_TEXTURE0 + i));
        glBindTexture(GL_TEXTURE_2D, textures[i]);
    }

    glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
    glViewport(corner.x, corner.y, size.x, size.y);
    if (over) {
        glEnable(GL_BLEND);
        // Expects colours that are already multiplied by their alpha: they are added in full, and
        // at an alpha of 0.25 the target keeps 75 % of its own colour.
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    // Colour adjustments count as soon as they are present, whatever their values. The other
    // effects need a strength above their limit.
    const Shader& program = EffectsProgram({.moves = motion.intensity > 0,
                                            .focuses = focuses,
                                            .shines = shines,
                                            .tints = effects.colorAdjustments.has_value(),
                                            .darkens = vignette.intensity > 0,
                                            .grains = grain.intensity > 0});
    program.Use();
    program.Set("shineStrength", bloom.intensity);
    // The shader multiplies `softness` by |distance - focus| / distance. With the focus at 5 m and
    // a softness of 1, a point at 10 m is half blurred, and a very distant one almost fully.
    program.Set("focus", glm::vec2(depthOfField.focusDistance, softness));
    program.Set("range", glm::vec2(view.nearPlane, view.orthographic ? -view.farPlane : view.farPlane));
    const glm::vec2 moved = view.motion * motion.intensity;
    // Shortens the motion to at most `clamp` and keeps its direction: (0.1, 0) with a clamp of
    // 0.05 becomes (0.05, 0). The 1e-6 prevents a division by zero while the picture stands still.
    program.Set("motion", moved * std::min(1.0f, motion.clamp / std::max(glm::length(moved), 1e-6f)));
    // An exposure of 1 doubles the colours, and -1 halves them.
    program.Set("filterColor", glm::vec3(colors.colorFilter) * std::exp2(colors.postExposure));
    // -100 becomes 0 and leaves only greys, 0 becomes 1 and changes nothing, and 100 becomes 2.
    program.Set("saturation", 1 + colors.saturation / 100);
    program.Set("vignetteColor", glm::vec3(vignette.color));
    // An intensity of 0.4 and a smoothness of 0.2 give 1.2 and 1. In a corner, the shader then
    // gets 1 - 2 * 0.6 * 0.6 = 0.28, so 28 % of the light stays white and the rest takes the
    // vignette's colour. The exponent stays above 0, since GLSL doesn't define pow(0, 0).
    program.Set("vignette", glm::vec2(vignette.intensity * 3, std::max(vignette.smoothness * 5, 0.01f)));
    program.Set("grain", glm::vec2(grain.intensity, grain.response));
    // The grain changes with the frame and repeats after 64 frames. Small numbers keep the sine in
    // the shader precise.
    program.Set("seed", float(Time::Frame() % 64));
    Cover();
    glActiveTexture(GL_TEXTURE0);
}

PictureFilter::PictureFilter(const std::string& shader)
    : program_(coverVertexShader, shader.c_str(), {"picture"}) {}

// Copies the target to `before_` and draws back from there, because a shader mustn't read the
// texture that it draws to.
void PictureFilter::Apply(const Picture& target) {
    const glm::ivec2 size = target.Size();
    // The copy is kept for later calls, and replaced only if the size changes.
    if (!before_ || before_->Size() != size) before_ = Picture::Target(size);
    // A scissor area would cut off both the copy and the drawing.
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, target.Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, before_->Framebuffer());
    glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
    glViewport(0, 0, size.x, size.y);
    glDisable(GL_BLEND);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, before_->Texture());
    program_.Use();
    Cover();
    target.MarkChanged();
}

}
