/*
 * Collects places where quests can continue and puts markers on them. AddFieldNavigationMarker
 * registers its object in OnStart. MarkQuests waits for the event objects and then hands the
 * current quests one by one to UpdateFieldNavigationInfo, which narrows the list of places and
 * loads the markers. UpdateFieldNavigation shows or hides the loaded markers by distance. Loading
 * takes time, so the coroutines compare `clear_count` with its earlier value and stop if
 * ClearNavigationInfo ran in between.
 */
#include "game/field/scene/FieldNavigation.h"

#include "engine/core/Ranges.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/MapJumpObjects.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestEventObject.h"

namespace solvane {

void AddFieldNavigationMarker::OnStart() {
    const auto quest = object().Get<QuestEventObject>();
    PlayerUI::instance()->field_navigation->AddNavigationInfo(
        &object(), navigation_info, quest ? quest->quest_id : 0, quest ? quest->quest_step : 0, offset_index);
}

void FieldNavigation::AddNavigationInfo(Ref<SceneObject> in_place, NavigationInfo& in_info, int in_quest_id,
                                        int in_quest_step, int in_offset_index) {
    if (in_offset_index > int(field_navigation_offset_list.size()))
        return log::Error("PlayerUIにあるFieldNavigationに指定されたナビゲーションオフセットが存在しません:"
                          "index={}",
                          in_offset_index);
    // `in_info` belongs to the caller, so the chosen offset is stored there as well. This has to
    // happen before the entry below takes its copy.
    if (in_offset_index > 0) in_info.offset = field_navigation_offset_list[size_t(in_offset_index) - 1];
    navigation_info.push_back({std::move(in_place), in_info, in_quest_id, in_quest_step});
}

void FieldNavigation::ClearNavigationInfo() {
    ++clear_count;
    navigation_info.clear();
    off_field_list.clear();
    for (const auto& marker : std::exchange(ui_object_list, {}))
        if (marker->created_object) PlayerUI::instance()->world_space_ui->deleteUI(marker);
}

Task<> FieldNavigation::MarkQuests() {
    const int before = clear_count;
    co_await EventManager::instance()->WhenLoaded();
    // The places in the loaded templates register themselves in `OnStart`, which runs in the next frame.
    co_await NextFrame();
    // This is a copy, because the loop suspends at each quest and the shared list may change in
    // the meantime.
    const auto quests = GameDataAccessor::instance()->system->current_quest;
    for (const CurrentQuestParameter& quest : quests) {
        if (IsDestroyed() || before != clear_count) co_return;
        co_await UpdateFieldNavigationInfo(quest, QuestTypes(quest.questType));
    }
}

static bool IsMarked(const CurrentQuestParameter& quest, QuestTypes type) {
    using enum QuestTypes;
    if (Contains(std::array{None, Main, Event, Multi}, type)) return false;
    if (type != Sub) return true;
    const auto row = MasterDataAccessor::instance()->GetSubQuestMaster(quest.questId);
    if (!row) log::Error("サブクエストが登録されていません");
    // With a `maxStep` of 3, a sub-quest is still marked at step 3 but no longer at step 4.
    return row && quest.step <= row->maxStep;
}

Task<> FieldNavigation::UpdateFieldNavigationInfo(CurrentQuestParameter in_quest, QuestTypes in_quest_type) {
    if (!IsMarked(in_quest, in_quest_type)) co_return;
    const auto step = MasterDataAccessor::instance()->GetQuestStepMaster(in_quest.questId, in_quest.step);
    KeepPlaces(in_quest, step ? step->fieldId : 0);
    if (navigation_info.empty()) {
        off_field_list.push_back(in_quest_type);
        co_return;
    }
    const std::string icon =
        in_quest_type == QuestTypes::Main ? main_quest_ui_addressable_name : sub_quest_ui_addressable_name;
    const int before = clear_count;
    // Works on a copy, since `navigation_info` can be cleared or narrowed by another call while a
    // marker loads.
    const auto places = navigation_info;
    for (const NavigationEntity& entity : places) {
        const auto layer = PlayerUI::instance()->world_space_ui;
        const auto marker = co_await layer->CreateFollwingSuggestUI(icon, entity.place, entity.info.offset);
        if (!marker) continue;
        // This marker isn't in `ui_object_list` yet, so ClearNavigationInfo couldn't delete it. It
        // has to be deleted here.
        if (IsDestroyed() || before != clear_count) co_return layer->deleteUI(marker);
        ui_object_list.push_back(marker);
    }
}

void FieldNavigation::KeepPlaces(const CurrentQuestParameter& quest, int field_id) {
    std::erase_if(navigation_info, [&](const NavigationEntity& entity) {
        // An exit is judged by its `field_ids` alone, even if it carries the quest's id and step.
        // An exit with the fields 3 and 4 is kept for a step in field 4 and dropped for one in
        // field 5.
        const bool is_way = entity.place && entity.place->Get<MapJumpEventObject>();
        if (!is_way && entity.quest_id == quest.questId && entity.quest_step == quest.step) return false;
        if (!Contains(entity.info.field_ids, field_id)) return true;
        PlayerUI::instance()->minimap->OutMapQuestIcon(false);
        return false;
    });
}

void FieldNavigation::UpdateFieldNavigation(glm::vec3 in_player_position) {
    // `reach` is compared with the squared distance, so markers show up to about 22.4 units away.
    // At 20 units the square is 400 and passes, at 25 it is 625 and doesn't.
    constexpr float reach = 500;
    for (const auto& marker : ui_object_list) {
        if (!marker->created_object || !marker->following_target) continue;
        const glm::vec3 way = marker->following_target->transform.Position() - in_player_position;
        // Places that the player has visited are deactivated, so hide their markers.
        const bool is_there = marker->following_target->IsActive();
        marker->created_object->SetActive(is_update && is_there && glm::dot(way, way) <= reach);
    }
}

QuestTypes FieldNavigation::GetOffFieldQuestType() const {
    if (Contains(off_field_list, QuestTypes::Main)) return QuestTypes::Main;
    // Other types in the list are reported as Sub too, whatever they are.
    return off_field_list.empty() ? QuestTypes::None : QuestTypes::Sub;
}

}
