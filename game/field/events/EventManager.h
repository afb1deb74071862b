#pragma once

#include "engine/core/FunctionRef.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/MasterTable.h"
#include "game/field/events/EventBase.h"

namespace solvane {

class FieldEvent;
struct BirthdayEventData;
struct Map2DMasterData;

// Holds the field's events, and loads the templates of the scene objects that create events. In each frame,
// the main scene updates the events first, and then characters and battles.
class EventManager final : public SingletonBehaviour<EventManager> {
public:
    template <class T, std::derived_from<EventData> Data = EventData> Ref<T> CreateEvent(Data in_data) {
        Own<T> made = Make<T>();
        Ref<T> event = made;
        event_list.push_back(std::move(made));
        event->Init(std::make_shared<const Data>(std::move(in_data)));
        return event;
    }
    // Calls the event's `Exit` and removes it. The other events of its quest are removed too, without their
    // `Exit`.
    void DestroyEvent(Ref<IEvent> in_event);
    // Removes all events of the quest except `in_except`, without calling their `Exit`.
    void DestroyQuest(int in_quest_id, const Ref<IEvent>& in_except);
    // Runs one frame. While an event pauses the field, the result says where the main scene goes next;
    // otherwise it is empty.
    std::optional<MainStateEvent> FrameUpdate();
    // Whether the field is paused now, because an event of the type `EventType::Event` exists.
    bool CheckEvent() const;
    // Runs one of the events that pause the field (`EventType::Event`): the event with the highest priority,
    // or the oldest of several with the same priority.
    MainStateEvent EventUpdate();
    void PlayableUpdate();
    void Reaction(ButtonActionMapping in_button_action_id);
    bool IsAny(FunctionRef<bool(const IEvent&)> in_kind) const;
    // The data of the oldest event with that name, or null.
    const EventData* SearchEvent(std::string_view event_name) const;

    // The FieldEvent at the root of the current field's event template.
    Ref<FieldEvent> field_event;
    // Adds the objects of a template to the field, where they stay until UnLoadEvent removes them.
    // `in_field_event` is true only for the field's own template, whose root has a FieldEvent component. If a
    // template belongs to a quest step, its QuestEventObjects get `quest_id` and `step`.
    Task<> LoadEvent(std::string in_addressable_name, bool in_field_event = false, int quest_id = 0,
                     int step = 0);
    // Waits until all calls of LoadEvent have finished.
    Task<> WhenLoaded() const;
    void UnLoadEvent();
    // Removes the objects of one event. `event_object` is their root.
    void UnLoadEvent(Ref<SceneObject> event_object);

    // The maps to which the player can jump in free mode.
    MasterRows<Map2DMasterData> map_2d_master_data_list;
    void SetMapjumpList();
    // The positions of this field's exits, without those that are still closed to the player.
    std::vector<glm::vec3> mapjump_marker_position_list;

    // Empty for an unknown id.
    static std::optional<BirthdayEventData> GetBirthdayData(int in_birthday_id);

    // Starts the field's music, unless a quest step is among the events: quest steps play music of their own.
    void PlayFieldEventBgm() const;

protected:
    void OnCreate() override;
    void OnRemove() override { UnLoadEvent(); }

private:
    // Calls the function for each event that doesn't pause the field (`Playable`), the newest first, until a
    // call returns true.
    void ForEachPlayable(const std::function<bool(IEvent&)>& call);
    std::vector<Own<IEvent>> event_list;
    std::vector<Ref<SceneObject>> event_object_list;
    Task<> Load(std::string addressable_name, bool is_field_event, int quest_id, int step);
    std::vector<Task<>> load_tasks;
    // Counts calls of UnLoadEvent, so that `Load` drops templates for a field that was left meanwhile.
    int unload_count = 0;
};

}
