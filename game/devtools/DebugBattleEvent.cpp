/*
 * Runs a developer's battle as an event of the field. `Start` refuses or creates the event, and
 * `Begin` then writes spawn points, registers the enemy group and waits for the enemies to be
 * created before it starts the battle. Until then `Proc` holds back the base class, and `Exit`
 * finally removes the marker object.
 */
#include "game/devtools/DebugBattleEvent.h"

#include "engine/core/RunLocal.h"
#include "engine/scene/Scene.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

static RunLocal<Ref<DebugBattleEvent>> running;

bool DebugBattleEvent::Start(std::vector<int> in_enemy_ids, glm::vec3 in_place) {
    // CheckEvent also covers stories, during which no battle may begin.
    const auto events = EventManager::instance();
    if (*running || BattleManager::instance()->IsBattle() || events->CheckEvent()) return false;
    *running = events->CreateEvent<DebugBattleEvent>(EventData("debugbattle"));
    (*running)->begin_task = (*running)->Begin(std::move(in_enemy_ids), in_place);
    return true;
}

// Writes the enemies' spawn points into the master table: side by side, facing the player.
void DebugBattleEvent::WritePoints(size_t count, glm::vec3 place) {
    constexpr float gap = 1.5f;
    const auto add = [](std::string& text, const GenerateDynamicPointMasterData& row) {
        text += fmt::format("\n{},{},{},{},{},{},{}", row.group_id, row.position_x, row.position_y,
                            row.position_z, row.rotation_x, row.rotation_y, row.rotation_z);
    };
    std::string table = "groupId,positionX,positionY,positionZ,rotationX,rotationY,rotationZ";
    // The text has to describe the whole table, so the rows of other groups are copied. Points
    // left from an earlier debug battle are dropped.
    for (const auto& row : MasterDataAccessor::instance()->GetGetGenerateDynamicPointMaster())
        if (row.group_id != pos_id) add(table, row);
    glm::vec3 ahead = PlayerUI::instance()->GetPlayerTransform()->transform.Position() - place;
    // Without the height, the enemies turn on the ground plane only. If the player stands almost
    // exactly at `place`, there is no usable direction to normalize, so the z axis is taken.
    ahead.y = 0;
    ahead = glm::length(ahead) > 0.01f ? glm::normalize(ahead) : glm::vec3(0, 0, 1);
    const glm::vec3 aside = {ahead.z, 0, -ahead.x};
    for (size_t i = 0; i < count; ++i) {
        // Centres the row on `place`: three enemies stand at -1.5, 0 and 1.5, two at -0.75 and
        // 0.75. These are offsets, since the marker itself stands at `place`.
        const glm::vec3 at = aside * gap * (float(i) - float(count - 1) / 2);
        // The angle is measured from the z axis, so a direction of (0, 0, 1) gives 0 degrees and
        // (1, 0, 0) gives 90.
        add(table, {pos_id, at.x, at.y, at.z, 0, glm::degrees(std::atan2(ahead.x, ahead.z)), 0});
    }
    ConvertMasterData::Find("GenerateDynamicPointMaster")->ConvertMaster(table);
}

Task<> DebugBattleEvent::Begin(std::vector<int> enemy_ids, glm::vec3 place) {
    WritePoints(enemy_ids.size(), place);
    SceneObject& owner = Scene::Active()->Add("Debug_battle");
    owner.transform.SetPosition(place);
    marker = &owner;
    auto& groups = GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas;
    // Removes the group of an earlier debug battle, or the list would hold two groups with the
    // same id.
    std::erase_if(groups, [](const auto& group) { return group.generateId == generate_id; });
    groups.push_back({generate_id, std::move(enemy_ids)});
    co_await ObjectManager::instance()->object_generator->CreateObject({generate_id, pos_id, marker}, {},
                                                                       true, {});
    StartEvent(*marker, generate_id);
}

MainStateEvent DebugBattleEvent::Proc() {
    return begin_task.IsDone() ? FieldBattleEvent::Proc() : MainStateEvent::None;
}

void DebugBattleEvent::Exit() {
    FieldBattleEvent::Exit();
    if (marker) SceneObject::Remove(marker.Get());
}

}
