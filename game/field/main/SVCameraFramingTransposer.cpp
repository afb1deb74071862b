/*
 * Shifts the camera along its own axes until the followed point is back in the allowed area and
 * distance range. Apply picks the point, either on the followed object or at the front of a group,
 * adds the prediction and hands over to Place. For a group, ComputeGroupBounds must come first,
 * because GroupHeight reads the LastBounds that it fills, and Zoom must come after Place, because
 * it measures from the new position. The previous position, rotation and zoom are kept between
 * frames as the starting point for damping.
 */
#include "game/field/main/SVCameraFramingTransposer.h"

namespace solvane {

// The view direction in the camera's own space, where z is therefore the distance in front of the
// camera.
static constexpr glm::vec3 ahead = {0, 0, 1};

glm::vec3 SVCameraFramingTransposer::PointOf(const Ref<SceneObject>& target) const {
    return target->transform.Position() + target->transform.Rotation() * m_TrackedObjectOffset;
}

// Overwrites the settings themselves, so a value set from outside is lost at the next call if its
// curve has keys. Runs before Place, which uses the new values in the same frame.
void SVCameraFramingTransposer::UpdateSqrMagnitudeParameter(float distance) {
    const auto set = [&](float& value, const Curve& curve) {
        if (!curve.keys.empty()) value = curve.At(distance);
    };
    set(m_XDamping, m_x_damping_curve);
    set(m_YDamping, m_y_damping_curve);
    set(m_ZDamping, m_z_damping_curve);
    set(m_DeadZoneHeight, m_dead_zone_height_curve);
    set(m_DeadZoneWidth, m_dead_zone_width_curve);
}

void SVCameraFramingTransposer::Begin(const CameraState& state) {
    m_PreviousCameraPosition = state.position;
    // Holds half a height for an orthographic lens and degrees otherwise, matching what Zoom
    // changes.
    m_prevFOV = state.lens.orthographic ? state.lens.orthographicSize : state.lens.fieldOfView;
    m_prevRotation = state.rotation;
    if (!m_InheritingPosition && m_CenterOnActivate && Camera().follow)
        m_PreviousCameraPosition =
            Camera().follow->transform.Position() - state.rotation * ahead * m_CameraDistance;
}

void SVCameraFramingTransposer::Apply(CameraState& state, float seconds) {
    const VirtualCamera& camera = Camera();
    if (camera.follow && camera.lookAt) {
        const glm::vec3 way = PointOf(camera.lookAt) - PointOf(camera.follow);
        UpdateSqrMagnitudeParameter(std::abs(way.x) + std::abs(way.z));
    }
    const bool isDamped = seconds >= 0 && camera.HasPreviousState();
    // From here on, a negative time alone tells the predictor, Place and Zoom to start afresh.
    if (!isDamped) seconds = -1;
    // The way from the old target to a new one would otherwise count as movement and throw the
    // prediction off.
    if (!isDamped || camera.FollowChanged()) m_Predictor.Reset();
    if (!isDamped) Begin(state);
    if (IsValid()) {
        const auto group = Group();
        const glm::vec3 target = group ? ComputeGroupBounds(*group, state) : PointOf(camera.follow);
        TrackedPoint = target;
        if (m_LookaheadTime > 1e-4f) {
            m_Predictor.smoothing = m_LookaheadSmoothing;
            m_Predictor.Add(target, seconds);
            TrackedPoint +=
                m_Predictor.DeltaAfter(m_LookaheadTime) * glm::vec3(1, m_LookaheadIgnoreY ? 0 : 1, 1);
        }
        if (!state.lookAt) state.lookAt = target;
        const float height = group ? GroupHeight(state.lens) : kMinimumGroupSize;
        Place(state, target, group ? GroupDistance(height, state.lens) : m_CameraDistance, seconds);
        if (group) Zoom(state, target, height, seconds);
    }
    // Begin and Place have read the flag by now. Clearing it limits the effect of TakeOver to one
    // Apply.
    m_InheritingPosition = false;
}

// Converts an area of the screen to metres from the middle of the camera's view, measured at the target's
// distance. `size` is half the height of the view at that distance, in metres.
static ScreenArea ScreenToOrtho(ScreenArea area, float size, float aspect) {
    // Screen y grows downwards and camera y upwards, so yMax gives the lower bound. With size 5,
    // aspect 2 and an area from 0.4 to 0.6, x runs from -2 to 2 and y from -1 to 1.
    return {2 * size * aspect * (area.xMin - 0.5f), 2 * size * (0.5f - area.yMax),
            2 * size * aspect * (area.xMax - 0.5f), 2 * size * (0.5f - area.yMin)};
}

// Returns how far the camera must move to bring the point to the edge of the area: x = 3 with a
// limit of 2 gives 1. A point inside gives 0.
static glm::vec3 OrthoOffsetToScreenBounds(glm::vec3 point, ScreenArea area) {
    const glm::vec2 inside = glm::clamp(glm::vec2(point), {area.xMin, area.yMin}, {area.xMax, area.yMax});
    return {glm::vec2(point) - inside, 0};
}

void SVCameraFramingTransposer::Place(CameraState& state, glm::vec3 target, float distance, float seconds) {
    const bool isDamped = seconds >= 0;
    // Swings the old position round the target by the camera's turn since the last frame, so that
    // only the target's own movement is left to damp. This needs the old m_prevRotation, which is
    // therefore updated afterwards.
    if (isDamped && m_TargetMovementOnly)
        m_PreviousCameraPosition = TrackedPoint + state.rotation * glm::inverse(m_prevRotation) *
                                                      (m_PreviousCameraPosition - TrackedPoint);
    m_prevRotation = state.rotation;

    const glm::quat toCamera = glm::inverse(state.rotation);
    const glm::vec3 camera = toCamera * m_PreviousCameraPosition;
    const glm::vec3 seen = toCamera * TrackedPoint - camera;
    const float nearest = std::max(kMinimumCameraDistance, distance - m_DeadZoneDepth / 2);
    const float farthest = std::max(nearest, distance + m_DeadZoneDepth / 2);
    // With distance 10 and a dead zone depth of 2, the range is 9 to 11. A target 13 m ahead gives
    // an offset of 2, so the camera moves forward.
    glm::vec3 offset = {0, 0, seen.z - std::clamp(seen.z, nearest, farthest)};
    // The view's height grows with distance, so it is taken at the corrected distance, 11 in the
    // example above.
    const float size = state.lens.orthographic
                           ? state.lens.orthographicSize
                           : std::tan(glm::radians(state.lens.fieldOfView) / 2) * (seen.z - offset.z);
    const ScreenArea dead = ScreenToOrtho(SoftGuideRect(), size, state.lens.aspect);
    if (!isDamped) {
        const bool isCentered = m_CenterOnActivate && !m_InheritingPosition;
        offset += OrthoOffsetToScreenBounds(seen, isCentered ? dead.Middle() : dead);
    } else {
        const VirtualCamera& own = Camera();
        offset = Damp(offset + OrthoOffsetToScreenBounds(seen, dead), {m_XDamping, m_YDamping, m_ZDamping},
                      seconds * own.followAttachment);
        // Keep not only the predicted `TrackedPoint` but also the target itself inside HardGuideRect().
        if (!m_UnlimitedSoftZone && own.followAttachment > 0.9999f)
            offset += OrthoOffsetToScreenBounds(toCamera * target - camera - offset,
                                                ScreenToOrtho(HardGuideRect(), size, state.lens.aspect));
    }
    // Turns the camera-space result back into world space and keeps it as the start of the next
    // frame's damping.
    state.position = m_PreviousCameraPosition = state.rotation * (camera + offset);
}

void SVCameraFramingTransposer::TakeOver(const CameraState& other) {
    m_PreviousCameraPosition = other.position;
    m_prevRotation = other.rotation;
    // Keeps the next Apply, if it is undamped, from centring the target: the camera then moves
    // only as far as the edge of the dead zone.
    m_InheritingPosition = true;
}

void SVCameraFramingTransposer::OnTargetWarped(const SceneObject& target, glm::vec3 way) {
    if (Camera().follow != &target) return;
    // The camera jumps along with its target, so no damped glide across the gap follows.
    m_PreviousCameraPosition += way;
    m_Predictor.Shift(way);
}

void SVCameraFramingTransposer::ForcePosition(glm::vec3 position, glm::quat rotation) {
    m_PreviousCameraPosition = position;
    m_prevRotation = rotation;
}

// Groups

Ref<CameraTargetGroup> SVCameraFramingTransposer::Group() const {
    // Needs a followed object, which Apply checks first through IsValid. A null result, also for
    // an empty group, makes Apply treat the target as a single object.
    const auto group = Camera().follow->Get<CameraTargetGroup>();
    return group && m_GroupFramingMode != FramingMode::None && !group->IsEmpty() ? group : nullptr;
}

glm::vec3 SVCameraFramingTransposer::ComputeGroupBounds(const CameraTargetGroup& group,
                                                        const CameraState& state) {
    GroupView& seen = LastBounds;
    seen = {group.Box(state.position, state.rotation), state.position, state.rotation};
    const float depth = seen.bounds.Size().z / 2;
    const glm::vec3 forward = state.rotation * ahead;
    if (!state.lens.orthographic) {
        const glm::vec3 center = seen.bounds.Center();
        // Puts the viewpoint on the group's centre line and far enough back even if the camera is
        // inside the group. With center.z = 1 and depth = 3, it ends up 6 m before the centre and
        // 3 m before the front.
        seen.position += state.rotation * center - forward * (std::max(center.z, depth) + depth);
        GetScreenSpaceGroupBoundingBox(group);
    }
    // Steps back from the centre by half the depth, so the camera keeps its distance from the
    // front of the group.
    return seen.position + state.rotation * seen.bounds.Center() - forward * depth;
}

// Moves `LastBounds.position` so that the group is in the middle of the view, and stores the group's bounding
// box, as seen from that position, in `LastBounds.bounds`.
void SVCameraFramingTransposer::GetScreenSpaceGroupBoundingBox(const CameraTargetGroup& group) {
    GroupView& view = LastBounds;
    const auto off = group.AnglesFrom(view.position, view.rotation);
    const glm::vec2 shift = (off.lowest + off.highest) / 2.0f;
    glm::vec3 way = Turned({1, 0, 0, 0}, {-shift.x, shift.y}) * ahead * ((off.nearest + off.farthest) / 2);
    // Only the sideways and vertical parts count, so the viewpoint doesn't come closer to the
    // group.
    way.z = 0;
    view.position += view.rotation * way;

    // The tangent grows without limit towards 90 degrees. This keeps the bounds finite.
    constexpr float steepest = 89.5f;
    const auto seen = group.AnglesFrom(view.position, view.rotation);
    // If part of the group is level with the viewpoint or behind it, its angles are of no use, so
    // the widest view is assumed.
    const glm::vec2 angles = seen.nearest <= 0
                                 ? glm::vec2(steepest)
                                 : glm::min(glm::max(seen.highest, glm::abs(seen.lowest)), steepest);
    const float middle = (seen.nearest + seen.farthest) / 2;
    // The angles hold pitch in x and yaw in y, so the width comes from y and the height from x.
    const glm::vec2 half = {middle * std::tan(glm::radians(angles.y)),
                            middle * std::tan(glm::radians(angles.x))};
    view.bounds = {{-half, seen.nearest}, {half, seen.farthest}};
}

// Converts the width to the view height that shows it. A size of 8 by 3 with aspect 2 needs max(4,
// 3) = 4.
float SVCameraFramingTransposer::GetTargetHeight(glm::vec2 size, float aspect) const {
    switch (m_GroupFramingMode) {
    case FramingMode::Horizontal:
        return size.x / aspect;
    case FramingMode::Vertical:
        return size.y;
    default:
        return std::max(size.x / aspect, size.y);
    }
}

float SVCameraFramingTransposer::GroupHeight(const CameraLens& lens) const {
    const glm::vec3 size = LastBounds.bounds.Size();
    // A group 4 m high that should fill 0.8 of the screen needs a view 5 m high. The lower limit
    // of 0.001 prevents a division by zero.
    const float height =
        std::max(GetTargetHeight(glm::vec2(size) / std::max(m_GroupFramingSize, 0.001f), lens.aspect),
                 kMinimumGroupSize);
    const float depth = size.z / 2, middle = LastBounds.bounds.Center().z;
    const bool isBefore = !lens.orthographic && middle > depth;
    // The size was measured at the middle of the group, but the camera distance counts to its
    // front. With the middle at 10 and a depth of 2, a height of 5 becomes 4.
    return isBefore ? height * std::clamp((middle - depth) / middle, 0.0f, 1.0f) : height;
}

float SVCameraFramingTransposer::GroupDistance(float height, const CameraLens& lens) const {
    if (lens.orthographic || m_AdjustmentMode == AdjustmentMode::ZoomOnly) return m_CameraDistance;
    const float needed = std::clamp(height / (2 * std::tan(glm::radians(lens.fieldOfView) / 2)),
                                    m_MinimumDistance, m_MaximumDistance);
    // The limits apply to the change from m_CameraDistance. If that is 10, `needed` is 5 and
    // m_MaxDollyIn is 3, the result is 7.
    return m_CameraDistance + std::clamp(needed - m_CameraDistance, -m_MaxDollyIn, m_MaxDollyOut);
}

void SVCameraFramingTransposer::Zoom(CameraState& state, glm::vec3 target, float height, float seconds) {
    const auto damped = [&](float wanted) {
        // Also stores the value, so the next frame's damping starts from it.
        return m_prevFOV = seconds >= 0 ? m_prevFOV + Damp(wanted - m_prevFOV, m_ZDamping, seconds) : wanted;
    };
    if (state.lens.orthographic) {
        state.lens.orthographicSize = damped(std::clamp(height / 2, m_MinimumOrthoSize, m_MaximumOrthoSize));
        return;
    }
    if (m_AdjustmentMode == AdjustmentMode::DollyOnly) return;
    const float distance = (glm::inverse(state.rotation) * (target - state.position)).z;
    // A height of 10 at distance 5 needs 90 degrees, which the default maximum cuts to 60. A
    // target level with the camera or behind it gets 179, so the widest view that the limits
    // allow.
    const float needed = distance > 1e-4f ? 2 * glm::degrees(std::atan(height / (2 * distance))) : 179;
    state.lens.fieldOfView = damped(std::clamp(needed, m_MinimumFOV, m_MaximumFOV));
}

}
