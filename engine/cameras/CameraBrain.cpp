#include "engine/cameras/CameraBrain.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"

namespace engine {

static RunLocal<std::vector<CameraBrain*>> brains;

// Runs after all objects have moved, and before the behaviours that follow the cameras.
static const PhaseStep moveCameras(
    Phase::LateFrame,
    [] {
        for (CameraBrain* brain : std::vector(*brains))
            CatchAndLog(*brain, [&] { brain->Step(Time::Delta()); });
    },
    -100);

void CameraBrain::OnEnable() { brains->push_back(this); }
void CameraBrain::OnDisable() { std::erase(*brains, this); }

float CameraBrain::Blend::At(float part) const {
    // The curve's slopes at its start and end, for each BlendStyle.
    static constexpr std::pair<float, float> slopes[] = {{0, 0}, {0, 0}, {1, 0}, {0, 1},
                                                         {0, 3}, {3, 0}, {1, 1}};
    if (style == BlendStyle::Custom) return custom.At(part);
    const auto [first, last] = slopes[size_t(style)];
    return Curve{{{0, 0, 0, first}, {1, 1, last, 0}}}.At(part);
}

void CameraBrain::Change(const Ref<VirtualCamera>& next) {
    liveCamera_ = next;
    liveCamera_->Begin(lastView_ ? &*lastView_ : nullptr);
    runningBlend_.reset();
    const bool isCut = defaultBlend.style == BlendStyle::Cut || defaultBlend.seconds <= 0;
    if (lastView_ && !isCut) runningBlend_ = {defaultBlend, *lastView_};
}

// Returns the rotation for a camera at `place` that shows the look-at point at the same position on the
// screen as `state` does.
static glm::quat AimedFrom(glm::vec3 place, const CameraState& state) {
    if (!state.lookAt) return state.rotation;
    const glm::vec3 old = *state.lookAt - state.position, now = *state.lookAt - place;
    if (glm::length(old) < 0.1f || glm::length(now) < 0.1f) return state.rotation;
    return LookRotation(now) * glm::inverse(LookRotation(old)) * state.rotation;
}

static float HeadingOf(glm::vec3 way) { return std::atan2(way.x, way.z); }

void CameraBrain::RunningBlend::Begin(const CameraState& state) {
    const glm::vec3 place = before.position + before.evasion;
    from = place - state.follow.value_or(state.position);
    turn = before.rotation * glm::inverse(AimedFrom(place, state));
}

// Returns the camera's position when the blend's progress is `part`. The camera moves around its target,
// never through it.
glm::vec3 CameraBrain::RunningBlend::PlaceAt(float part, const CameraState& state) {
    if (!state.follow) return state.position + from * (1 - part);
    const glm::vec3 to = state.position - *state.follow;
    // Begin with the shorter way around the target, and then keep to that side, even if the other way becomes
    // shorter.
    orbitAngle += std::remainder(HeadingOf(to) - HeadingOf(from) - orbitAngle, 2 * glm::pi<float>());
    const float heading = HeadingOf(from) + orbitAngle * part;
    const float radius = glm::mix(std::hypot(from.x, from.z), std::hypot(to.x, to.z), part);
    return *state.follow +
           glm::vec3(std::sin(heading) * radius, glm::mix(from.y, to.y, part), std::cos(heading) * radius);
}

void CameraBrain::AddBlend(CameraState& state, float seconds) {
    if (!runningBlend_) return;
    RunningBlend& running = *runningBlend_;
    // Blend the positions that the cameras have after avoiding the walls.
    state.position += std::exchange(state.evasion, {0, 0, 0});
    if (running.time == 0) running.Begin(state);
    running.time += seconds;
    if (running.time >= running.blend.seconds) return runningBlend_.reset();
    const float part = running.blend.At(running.time / running.blend.seconds);
    const glm::vec3 place = running.PlaceAt(part, state);
    state.rotation = glm::slerp(running.turn, glm::quat(1, 0, 0, 0), part) * AimedFrom(place, state);
    state.position = place;
    state.lens.fieldOfView = glm::mix(running.before.lens.fieldOfView, state.lens.fieldOfView, part);
}

void CameraBrain::Show(Camera& camera, const CameraState& state, float seconds) {
    glm::vec3 moved = {0, 0, 0}, turned = {0, 0, 0};
    for (RunningShake& running : shakes_) {
        running.time += seconds;
        moved += running.shake.Position(running.time);
        turned += running.shake.Rotation(running.time);
    }
    std::erase_if(shakes_, [](const RunningShake& running) { return running.shake.IsOver(running.time); });
    camera.transform().SetPosition(state.position + state.evasion + state.rotation * moved);
    camera.transform().SetRotation(state.rotation * FromDegrees(turned));
    camera.fieldOfView = state.lens.fieldOfView;
    camera.orthographic = state.lens.orthographic;
    camera.orthographicSize = state.lens.orthographicSize;
}

void CameraBrain::Step(float seconds) {
    const Ref<VirtualCamera> highest = VirtualCamera::Highest();
    if (!highest) return;
    if (highest != liveCamera_) Change(highest);
    auto& camera = object().GetRequired<Camera>();
    CameraState state = liveCamera_->Step(seconds, camera.Aspect());
    AddBlend(state, seconds);
    lastView_ = state;
    Show(camera, state, seconds);
}

}
