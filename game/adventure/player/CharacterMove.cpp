#include "game/adventure/player/CharacterMove.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// Returns a movement's duration in seconds: twice the `executeTime`, as `CalculationFrame` is 120.
static float Seconds(float executeTime) { return executeTime * AdventureManager::CalculationFrame / 60; }

// Ignored axes keep their angle.
static glm::quat Turned(glm::quat from, glm::vec3 to, const ScriptCharaModelInfo::IgnoreMove& ignored) {
    if (ignored.All()) return from;
    const glm::vec3 now = ToDegrees(from);
    return FromDegrees(now + ignored.Without(to - now));
}

CharacterMove::CharacterMove(Ref<AdventureActor> in_actor,
                             std::shared_ptr<const ScriptCharaModelInfo> in_record,
                             const Ref<AdventurePresetItemGroup>& preset)
    : actor(std::move(in_actor)), record(std::move(in_record)) {
    if (record->executeTime <= 0 && record->routePoints.empty()) return;
    way.from = actor->Position();
    end_rotation = Turned(actor->Rotation(), record->endTransform.angle, record->ignoreEndTransformAngle);
    const auto add = [&](const Ref<SceneObject>& point, const TransformParam& authored, float seconds) {
        const glm::vec3 to = point ? point->transform.LocalPosition() : authored.pos;
        way.legs.push_back(
            {way.from + record->ignoreEndTransformPos.Without(to - way.from), Seconds(seconds)});
    };
    for (const auto& stop : record->routePoints) {
        const auto point = preset ? preset->GetPresetPotion(stop.presetPointID) : nullptr;
        // Skip a stop that names a point which the preset doesn't have.
        if (point || stop.presetPointID.empty()) add(point, stop.point, stop.executeTime);
    }
    add(preset ? preset->GetPresetPotion(record->presetEndPointID) : nullptr, record->endTransform,
        record->executeTime);
    Begin();
}

void CharacterMove::Begin() {
    const auto& [goal, seconds] = way.legs.front();
    start_rotation = actor->Rotation();
    section_rotation =
        way.legs.size() > 1 ? LookRotation((goal - way.from) * glm::vec3(1, 0, 1)) : end_rotation;
    actor->SetSpeed(seconds > 0 ? glm::distance(way.from, goal) / seconds : 0);
}

bool CharacterMove::Step(float in_delta_time) {
    if (way.legs.empty() || !actor->body) return false;
    const size_t legs = way.legs.size();
    if (!way.Step(in_delta_time)) return Arrive(), false;
    if (way.legs.size() < legs) Begin();
    // On the route, the character quickly turns to the direction in which it walks. On the last leg, it turns
    // slowly to its final rotation, until it arrives.
    constexpr float turning = 0.4f;
    const float turn = way.legs.size() > 1 ? std::min(way.time / turning, 1.0f) : way.Part();
    actor->Place(way.Place(), glm::slerp(start_rotation, section_rotation, turn));
    return true;
}

void CharacterMove::Finish() {
    if (way.legs.empty() || !actor->body) return;
    way.Finish();
    Arrive();
}

void CharacterMove::Arrive() const {
    actor->Place(way.Place(), end_rotation);
    actor->SetSpeed(0);
}

}
