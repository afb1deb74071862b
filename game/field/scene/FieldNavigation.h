#pragma once

#include "game/field/scene/WorldSpaceUI.h"

namespace solvane {

enum class QuestTypes;
struct CurrentQuestParameter;

// Marks the places of this field where quests go on, as long as the player is near them.
class FieldNavigation final : public Object {
public:
    struct NavigationInfo {
        // Of the marker, from its place.
        glm::vec3 offset = {0, 0, 0};
        // Of a way out: the fields that it leads towards.
        std::vector<int> field_ids;
    };

    // Set by the template. Places may choose an offset from the list, by its number from 1.
    std::vector<glm::vec3> field_navigation_offset_list;
    std::string main_quest_ui_addressable_name, sub_quest_ui_addressable_name;
    // Off during battles, which hides all markers.
    bool is_update = true;

    // A place is known until the next clear. Its info then has the offset that was chosen.
    void AddNavigationInfo(Ref<SceneObject> in_place, NavigationInfo& in_info, int in_quest_id,
                           int in_quest_step, int in_offset_index);
    void ClearNavigationInfo();
    // Marks the places of all quests in progress, once their templates have brought them to the field.
    // Whoever builds the marks anew clears before.
    void CreateValidNavigationList() { MarkQuests().Forget(); }
    Task<> UpdateFieldNavigationInfo(CurrentQuestParameter in_quest, QuestTypes in_quest_type);
    // Once a frame.
    void UpdateFieldNavigation(glm::vec3 in_player_position);
    // Of a quest that goes on in another field: a main quest before others, None without one.
    QuestTypes GetOffFieldQuestType() const;

private:
    struct NavigationEntity {
        Ref<SceneObject> place;
        NavigationInfo info;
        int quest_id, quest_step;
    };
    Task<> MarkQuests();
    // Forgets all places but those of this quest's step and the ways there.
    void KeepPlaces(const CurrentQuestParameter& quest, int field_id);

    std::vector<NavigationEntity> navigation_info;
    std::vector<WorldSpaceUI::ObjectDataRef> ui_object_list;
    // Of quests that have nothing to show here.
    std::vector<QuestTypes> off_field_list;
    // To tell what still loads for places that were forgotten.
    int clears = 0;
};

// Marks its object as a place where a quest goes on: that of the quest object there, or any that leads on
// from here.
class AddFieldNavigationMarker final : public Behaviour {
public:
    // From 1 in the display's list of offsets; 0 keeps the offset below.
    int offset_index = 0;
    FieldNavigation::NavigationInfo navigation_info;

protected:
    void OnStart() override;
};

}
