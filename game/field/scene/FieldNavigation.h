#pragma once

#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

enum class QuestTypes;
struct CurrentQuestParameter;

// Shows markers at the places of this field where quests continue. A marker is visible only while the player
// is near its place.
class FieldNavigation final : public Object {
public:
    struct NavigationInfo {
        // The marker's position relative to the marked place.
        glm::vec3 offset = {0, 0, 0};
        // For exits: all fields that can be reached through this exit, also those behind the next field.
        std::vector<int> field_ids;
    };

    // Set by the object's template in content/. AddNavigationInfo selects a marker's offset from this list.
    std::vector<glm::vec3> field_navigation_offset_list;
    std::string main_quest_ui_addressable_name, sub_quest_ui_addressable_name;
    // False during battles, when all markers are hidden.
    bool is_update = true;

    // Registers a place where a quest marker can appear. If `in_offset_index` isn't 0, `in_info.offset` is
    // set to that entry of `field_navigation_offset_list`, counted from 1.
    void AddNavigationInfo(Ref<SceneObject> in_place, NavigationInfo& in_info, int in_quest_id,
                           int in_quest_step, int in_offset_index);
    void ClearNavigationInfo();
    // Marks the places of the quests in progress, except main, event and co-op quests. The markers appear
    // later, when EventManager has loaded the objects of the quest steps. To mark the places again, call
    // ClearNavigationInfo first.
    void CreateValidNavigationList() { MarkQuests().Forget(); }
    // Marks the places of this quest, and forgets all other places. Does nothing for main, event and co-op
    // quests.
    Task<> UpdateFieldNavigationInfo(CurrentQuestParameter in_quest, QuestTypes in_quest_type);
    // Updates the markers. Called once per frame.
    void UpdateFieldNavigation(glm::vec3 in_player_position);
    // Returns Sub if UpdateFieldNavigationInfo has found no place to mark for a quest, and None otherwise.
    // Main quests aren't marked, so the result is never Main.
    QuestTypes GetOffFieldQuestType() const;

private:
    struct NavigationEntity {
        Ref<SceneObject> place;
        NavigationInfo info;
        int quest_id, quest_step;
    };
    Task<> MarkQuests();
    // Forgets all places except those of this quest's step and the exits to the field `field_id`.
    void KeepPlaces(const CurrentQuestParameter& quest, int field_id);

    std::vector<NavigationEntity> navigation_info;
    std::vector<WorldSpaceUI::ObjectDataPtr> ui_object_list;
    // The types of the quests for which UpdateFieldNavigationInfo found no place to mark in this field.
    std::vector<QuestTypes> off_field_list;
    // The number of calls of ClearNavigationInfo. If this number changes while a marker loads, the marker is
    // dropped.
    int clear_count = 0;
};

// Lets FieldNavigation put a quest marker on the object that has this component. An object with a
// QuestEventObject is marked during the quest step of the QuestEventObject. An exit is marked if a quest
// continues in one of the exit's `field_ids`.
class AddFieldNavigationMarker final : public Behaviour {
public:
    // The number of this object's offset in `field_navigation_offset_list`, counted from 1. If 0, the offset
    // in `navigation_info` is used.
    int offset_index = 0;
    FieldNavigation::NavigationInfo navigation_info;

protected:
    void OnStart() override;
};

}
