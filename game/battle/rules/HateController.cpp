/*
 * Keeps a list of fighters with two kinds of hate and picks the fighter with the highest sum.
 * Action hate grows and shrinks through calls by id, while distance hate is recalculated from
 * positions at intervals that PlayableUpdate measures. That update also sorts the list by
 * distance, and GetHighHatePawn relies on this order for ties.
 */
#include "game/battle/rules/HateController.h"

#include "game/battle/rules/BattleUtility.h"

namespace solvane::Battle {

static bool IsNotActive(const Ref<BattleController>& controller) {
    return !controller || !BattleUtility::IsAlive(*controller);
}

static glm::vec3 PositionOf(const BattleController& controller) {
    const Transform* place = controller.GetPawnTransform();
    return place ? place->Position() : glm::vec3(0);
}

// The stored values stay untouched, so a fighter who is revived counts with them again.
float HateController::Data::Hate() const { return IsNotActive(controller) ? 0 : action_hate + distance_hate; }

HateController::Data* HateController::Find(const std::string& id) {
    auto data = std::ranges::find(hate_list, id, &Data::id);
    return data != hate_list.end() ? &*data : nullptr;
}

void HateController::AddData(std::string in_id, Ref<BattleController> in_battle_controller, float hate) {
    // `hate` becomes the initial action_hate, so the next reset clears it too.
    if (!Find(in_id)) hate_list.push_back({std::move(in_battle_controller), std::move(in_id), hate});
}

bool HateController::AddActionHate(const std::string& in_id, float in_action_hate) {
    Data* data = Find(in_id);
    if (data) data->action_hate += in_action_hate;
    return data;
}

void HateController::DecreaseActionHate(const std::string& in_id, float in_action_hate) {
    // Never falls below 0: taking 8 from 5 leaves 0.
    if (Data* data = Find(in_id)) data->action_hate = std::max(0.0f, data->action_hate - in_action_hate);
}

void HateController::ResetActionHate() {
    for (Data& data : hate_list)
        data.action_hate = 0;
}

void HateController::PlayableUpdate(float in_delta_time) {
    // The time is tested before it is increased. With an interval of 1 and frames of 0.4 seconds,
    // it reaches 1.2 in the third call, and the fourth call updates.
    if (distance_hate_time > setting.distance_hate_interval)
        ForceDistanceHateUpdate();
    else if (!setting.distance_hate_list.empty())
        distance_hate_time += in_delta_time;

    if (reset_hate_time >= setting.reset_hate_interval) {
        reset_hate_time = 0;
        ResetActionHate();
    } else {
        reset_hate_time += in_delta_time;
    }
}

void HateController::ForceDistanceHateUpdate() {
    distance_hate_time = 0;
    std::erase_if(hate_list, [](const Data& data) { return !data.controller; });
    const glm::vec3 here = PositionOf(*owner);
    const auto distance = [&](const Data& data) {
        return glm::distance(here,
                             IsNotActive(data.controller) ? glm::vec3(0) : PositionOf(*data.controller));
    };
    std::ranges::stable_sort(hate_list, {}, distance);
    const auto& ranks = setting.distance_hate_list;
    // With ranks {30, 10} and three fighters, the nearest gets 30, the next 10 and the last 0,
    // each plus the curve's value.
    for (size_t rank = 0; rank < hate_list.size(); ++rank)
        hate_list[rank].distance_hate = (rank < ranks.size() ? ranks[rank] : 0) +
                                        setting.distance_hate_anim_cuve.At(distance(hate_list[rank]));
}

Ref<BattleController> HateController::GetHighHatePawn() const {
    const auto most = std::ranges::max_element(hate_list, {}, &Data::Hate);
    return most != hate_list.end() ? most->controller : nullptr;
}

}
