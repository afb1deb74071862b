#include "game/adventure/player/CharacterMove.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventurePresetItemGroup.h"

namespace solvane {

// A tick is a frame.
static float Seconds(float executeTime) { return executeTime * AdventureManager::CalculationFrame / 60; }

// Axes that are ignored keep their angle.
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
    const auto point = [&](const std::string& number) {
        return preset ? preset->GetPresetPotion(number) : nullptr;
    };
    glm::vec3 place = actor->Position();
    for (const auto& stop : record->routePoints) {
        const auto there = point(stop.presetPointID);
        // One that names what there isn't is left out.
        if (!there && !stop.presetPointID.empty()) continue;
        const glm::vec3 to = there ? there->transform.LocalPosition() : stop.point.pos;
        const glm::vec3 goal = place + record->ignoreEndTransformPos.Without(to - place);
        const glm::vec3 way = (goal - place) * glm::vec3(1, 0, 1);
        legs.push_back({goal, LookRotation(way), Seconds(stop.executeTime), true});
        place = goal;
    }
    const auto end = point(record->presetEndPointID);
    const glm::vec3 goal = end ? end->transform.LocalPosition() : record->endTransform.pos;
    legs.push_back({place + record->ignoreEndTransformPos.Without(goal - place),
                    Turned(actor->Rotation(), record->endTransform.angle, record->ignoreEndTransformAngle),
                    Seconds(record->executeTime), false});
    Begin();
}

void CharacterMove::Begin() {
    from = actor->Position();
    turned = actor->Rotation();
    time = 0;
    const Leg& leg = legs.front();
    actor->SetSpeed(leg.seconds > 0 ? glm::distance(from, leg.goal) / leg.seconds : 0);
}

bool CharacterMove::Step(float in_delta_time) {
    if (legs.empty() || !actor->body) return false;
    const Leg& leg = legs.front();
    time += in_delta_time;
    const float part = time < leg.seconds ? time / leg.seconds : 1;
    constexpr float turning = 0.4f;
    const float turn = leg.is_route ? std::min(time / turning, 1.0f) : part;
    actor->Place(glm::mix(from, leg.goal, part), glm::slerp(turned, leg.facing, turn));
    if (part < 1) return true;
    legs.pop_front();
    if (legs.empty())
        actor->SetSpeed(0);
    else
        Begin();
    return !legs.empty();
}

void CharacterMove::Finish() {
    if (legs.empty() || !actor->body) return;
    actor->Place(legs.back().goal, legs.back().facing);
    actor->SetSpeed(0);
    legs.clear();
}

}
