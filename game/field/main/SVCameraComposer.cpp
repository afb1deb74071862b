/*
 * Turns the camera towards its target in two steps. Prepare moves state.lookAt to the offset
 * target point and puts the predicted point in TrackedPoint, and Apply then turns the camera just
 * far enough to bring the point back to the edge of the allowed area. Screen areas are first
 * converted to angles, because the turns are measured in degrees. The fields ending in PrevFrame
 * carry the result of one Apply to the next, so damping continues from there.
 */
#include "game/field/main/SVCameraComposer.h"

namespace solvane {

static constexpr float nearly_nothing = 1e-4f;

// Converts a coordinate in the picture into a viewing angle. Both are numbers from 0 (one edge of the
// picture) to 1 (the opposite edge). `fov` is the field of view in degrees.
static float AsAngle(float part, float fov) {
    // The edges and the middle stay at 0, 1 and 0.5, but points between them shift. With a fov of
    // 90, a part of 0.75 gives atan(0.5) = 26.6 degrees, so 0.795.
    return 0.5f + glm::degrees(std::atan((2 * part - 1) * std::tan(glm::radians(fov) / 2))) / fov;
}

void SVCameraComposer::FovCache::UpdateCache(const CameraLens& lens, const ScreenGuides& guides,
                                             float distance) {
    // An orthographic view has no angle of its own, so this takes the one that its half height
    // spans at the target's distance. Size 5 at distance 10 gives 0.5, a fov of about 53 degrees.
    const float half = lens.orthographic ? std::abs(lens.orthographicSize / distance)
                                         : std::tan(glm::radians(lens.fieldOfView) / 2);
    mFov = 2 * glm::degrees(std::atan(half));
    // The aspect scales the tangent, not the angle: 60 degrees at 16:9 gives about 91.5 degrees,
    // not 106.7.
    mFovH = 2 * glm::degrees(std::atan(half * lens.aspect));
    const auto angles = [&](ScreenArea area) {
        return ScreenArea{AsAngle(area.xMin, mFovH), AsAngle(area.yMin, mFov), AsAngle(area.xMax, mFovH),
                          AsAngle(area.yMax, mFov)};
    };
    mFovSoftGuideRect = angles(guides.SoftGuideRect());
    mFovHardGuideRect = angles(guides.HardGuideRect());
}

bool SVCameraComposer::IsValid() const { return Enabled() && Camera().lookAt; }

glm::vec3 SVCameraComposer::GetLookAtPointAndSetTrackedPoint(glm::vec3 point, float seconds) {
    const VirtualCamera& camera = Camera();
    point += camera.lookAt->transform.Rotation() * m_TrackedObjectOffset;
    TrackedPoint = point;
    if (m_LookaheadTime < nearly_nothing) return point;
    m_Predictor.smoothing = m_LookaheadSmoothing;
    // After a change of target or without a previous state, the distance from the last point says
    // nothing about speed, so -1 replaces the time step.
    m_Predictor.Add(point, camera.LookAtChanged() || !camera.HasPreviousState() ? -1 : seconds);
    glm::vec3 ahead = m_Predictor.DeltaAfter(m_LookaheadTime);
    if (m_LookaheadIgnoreY) ahead.y = 0;
    TrackedPoint += ahead;
    return point;
}

void SVCameraComposer::Prepare(CameraState& state, float seconds) {
    if (IsValid() && state.lookAt) state.lookAt = GetLookAtPointAndSetTrackedPoint(*state.lookAt, seconds);
}

// Keeps TrackedPoint, which runs ahead of the followed `point`, from passing the camera. Otherwise the camera
// would turn round.
void SVCameraComposer::KeepTrackedPointInFront(glm::vec3 camera, glm::vec3 point) {
    const glm::vec3 ahead = TrackedPoint - point, middle = (camera + point) / 2.0f;
    // Acts only if the prediction has crossed the plane halfway between camera and target. With
    // the target 10 m away and a prediction of 8 m towards the camera, `ahead` is cut to 5 m.
    if (glm::length(ahead) < nearly_nothing || glm::dot(point - middle, TrackedPoint - middle) >= 0) return;
    TrackedPoint = point + ahead * std::min(1.0f, glm::distance(point, middle) / glm::length(ahead));
}

// Limits the screen area in which the target is kept. Otherwise the camera could tilt beyond straight up or
// down, and the picture would be upside down.
static ScreenArea ClampVerticalBounds(ScreenArea area, glm::vec3 direction, float fov) {
    // Measured from straight up: 0 is overhead, 180 is straight below.
    const float angle = glm::degrees(std::acos(std::clamp(glm::normalize(direction).y, -1.0f, 1.0f)));
    const float half = fov / 2 + 1;
    if (angle < half) {
        // With a fov of 60 and the target 21 degrees from vertical, `half` is 31 and `top` is
        // 0.83. The target may then sit 20 degrees below the middle, which leaves the view 1
        // degree short of vertical.
        const float top = 1 - (half - angle) / fov;
        if (area.yMax > top)
            return {area.xMin, std::min(area.yMin, top), area.xMax, std::min(area.yMax, top)};
    }
    if (angle > 180 - half) {
        const float bottom = (angle - (180 - half)) / fov;
        if (bottom > area.yMin)
            return {area.xMin, std::max(area.yMin, bottom), area.xMax, std::max(area.yMax, bottom)};
    }
    return area;
}

// Signed degrees by which the angle leaves the range, 0 inside it. For -5 to 5, 8 gives 3 and -9
// gives -4.
static float Outside(float angle, float low, float high) {
    return angle < low ? angle - low : angle > high ? angle - high : 0;
}

glm::quat SVCameraComposer::RotateToScreenBounds(glm::quat rotation, ScreenArea area, glm::vec3 direction,
                                                 float seconds) const {
    area = ClampVerticalBounds(area, direction, mCache.mFov);
    glm::vec2 angles = PitchAndYaw(rotation, direction);
    angles.x = Outside(angles.x, (area.yMin - 0.5f) * mCache.mFov, (area.yMax - 0.5f) * mCache.mFov);
    angles.y = Outside(angles.y, (area.xMin - 0.5f) * mCache.mFovH, (area.xMax - 0.5f) * mCache.mFovH);
    // The -1 for "no damping" bypasses the scaling, since an attachment of 0 would turn it into 0.
    const float step = seconds < 0 ? -1 : seconds * Camera().lookAtAttachment;
    return Turned(rotation,
                  {Damp(angles.x, m_VerticalDamping, step), Damp(angles.y, m_HorizontalDamping, step)});
}

glm::quat SVCameraComposer::PreviousRotation(const CameraState& state) const {
    const glm::vec3 direction = m_LookAtPrevFrame - m_CameraPosPrevFrame;
    if (glm::length(direction) < nearly_nothing) return Upright(m_CameraOrientationPrevFrame);
    // Looks straight along the previous line to the target, then undoes the stored offset, so the
    // target starts where it last stood in the picture.
    return Turned(LookRotation(state.orbitRotation * direction), -m_ScreenOffsetPrevFrame);
}

void SVCameraComposer::Apply(CameraState& state, float seconds) {
    if (!IsValid() || !state.lookAt) return;
    const glm::vec3 camera = state.position, point = *state.lookAt;
    KeepTrackedPointInFront(camera, point);
    const float distance = std::abs(TrackedPoint.x - camera.x) + std::abs(TrackedPoint.z - camera.z);
    const bool isDamped = seconds >= 0 && Camera().HasPreviousState();
    if (distance < nearly_nothing) {
        if (isDamped) state.rotation = m_CameraOrientationPrevFrame;
        // Returns before the fields for the next frame are written, so they still describe the
        // last frame with a usable direction.
        return;
    }
    mCache.UpdateCache(state.lens, *this, distance);
    const ScreenArea dead = mCache.mFovSoftGuideRect;
    if (!isDamped) {
        const ScreenArea goal = m_CenterOnActivate ? dead.Middle() : dead;
        state.rotation = RotateToScreenBounds(Upright(state.rotation), goal, point - camera, -1);
    } else {
        state.rotation = RotateToScreenBounds(PreviousRotation(state), dead, TrackedPoint - camera, seconds);
        // The call above follows the predicted `TrackedPoint`. Keep the target itself inside
        // `mFovHardGuideRect` as well. With a lower `lookAtAttachment`, the camera turns more slowly and may
        // let the target leave this area.
        if (Camera().lookAtAttachment > 0.9999f)
            state.rotation =
                RotateToScreenBounds(state.rotation, mCache.mFovHardGuideRect, point - camera, -1);
    }
    // The result is the start of the next frame's turn, so rounding errors would otherwise build
    // up.
    state.rotation = glm::normalize(state.rotation);
    m_CameraPosPrevFrame = camera;
    m_LookAtPrevFrame = TrackedPoint;
    m_CameraOrientationPrevFrame = state.rotation;
    // Must use the final rotation, after both turns above, or PreviousRotation would start from
    // the wrong offset.
    m_ScreenOffsetPrevFrame = PitchAndYaw(state.rotation, TrackedPoint - camera);
}

void SVCameraComposer::OnTargetWarped(const SceneObject& target, glm::vec3 way) {
    if (Camera().lookAt != &target) return;
    // Moving both ends by the same way keeps the direction between them, so the camera doesn't
    // swing after the target's jump.
    m_CameraPosPrevFrame += way;
    m_LookAtPrevFrame += way;
    m_Predictor.Shift(way);
}

void SVCameraComposer::ForcePosition(glm::vec3 position, glm::quat rotation) {
    m_CameraPosPrevFrame = position;
    m_CameraOrientationPrevFrame = rotation;
}

}
