/*
 * Looks up camera settings: orbits for a number of enemies, shake presets, turning speeds and
 * target offsets. A missing speed or offset gets a fallback value, while a missing shake gives an
 * empty result.
 */
#include "game/battle/pawn/BattleCameraSettings.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

// The curve's value for a number of enemies, rounded to two decimals. Numbers beyond the last key give the
// last key's value.
static float ForCount(const Curve& curve, int count) {
    return std::round(curve.At(float(std::min(count, int(curve.Length())))) * 100) / 100;
}

BattleCameraDistanceSetting::CameraRigData
BattleCameraDistanceSetting::BattleCameraDistanceData::At(int in_enemy_count) const {
    const int counts = std::max(int(radius_curve.Length()), int(height_curve.Length()));
    // The longer curve sets the limit. With lengths 4 and 6, 9 enemies become 5, and ForCount
    // lowers that to 4 for the shorter curve. The inner max keeps the range valid if both curves
    // are empty.
    const int count = std::clamp(in_enemy_count, 0, std::max(counts - 1, 0));
    return {ForCount(height_curve, count), ForCount(radius_curve, count)};
}

BattleCameraDistanceSetting::CameraRigRadius
BattleCameraDistanceSetting::GetCameraRigRadius(int in_enemy_count) const {
    return {top_rig.At(in_enemy_count), middle_rig.At(in_enemy_count), bottom_rig.At(in_enemy_count)};
}

std::optional<BattleCameraShakeSettingData> BattleCameraShakeSetting::GetData(int in_id) const {
    const int strength = GameDataAccessor::instance()->system->operation_data.camera_shake_id;
    const auto group = std::ranges::find(group_datas, strength, &GroupData::id);
    if (group == group_datas.end()) return {};
    const auto preset = std::ranges::find(group->data, in_id, &BattleCameraShakeSettingData::id);
    if (preset == group->data.end()) return {};
    BattleCameraShakeSettingData shake = *preset;
    // Changes the copy, so the stored preset keeps its negative marker.
    if (shake.cool_time < 0) shake.cool_time = default_cool_time;
    return shake;
}

float CameraXAxisParameters::GetSpeed(int in_id) const {
    auto entry = std::ranges::find(Speed, in_id, &SpeedData::id);
    if (entry == Speed.end()) entry = Speed.begin();
    // Still at the end only if the list is empty.
    return entry == Speed.end() ? 0 : entry->speed;
}

glm::vec3 CameraParameters::GetOffset(PawnSize in_size) const {
    const auto entry = std::ranges::find(offset, in_size, &CameraTargetOffset::size);
    return entry == offset.end() ? glm::vec3(0, 1, 0) : entry->offset;
}

}
