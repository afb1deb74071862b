#pragma once

#include "engine/core/FunctionRef.h"
#include "game/core/SingletonBehaviour.h"
#include "game/data/MasterTable.h"
#include "game/field/events/EventBase.h"

namespace solvane {

class FieldEvent;
struct BirthdayEventData;
struct Map2DMasterData;

// The queue of what happens over the field, and the templates that it comes from. The scene steps it before
// the world.
class EventManager final : public SingletonBehaviour<EventManager> {
public:
    template <class T, std::derived_from<EventData> Data = EventData> Ref<T> CreateEvent(Data in_data) {
        Own<T> made = Make<T>();
        Ref<T> event = made;
        event_list.push_back(std::move(made));
        event->Init(std::make_shared<const Data>(std::move(in_data)));
        return event;
    }
    // The other events of its quest go with it, without an exit of their own.
    void DestroyEvent(Ref<IEvent> in_event);
    // All of that quest but one, without their exit.
    void DestroyQuest(int in_quest_id, const Ref<IEvent>& in_except);
    // A frame. While an event stops the world it says where the scene goes next.
    std::optional<MainStateEvent> FrameUpdate();
    // Whether one exists that stops the world.
    bool CheckEvent() const;
    // Steps the oldest of those with the highest priority.
    MainStateEvent EventUpdate();
    void PlayableUpdate();
    void Reaction(ButtonActionMapping in_button_action_id);
    bool IsAny(FunctionRef<bool(const IEvent&)> in_kind) const;
    // Of the oldest event of that name; none when there is none.
    const EventData* SearchEvent(std::string_view event_name) const;

    // Of the field that the player is in.
    Ref<FieldEvent> field_event;
    // Adds what a template holds to the field, as long as the player stays there. One of them is the field's
    // own; others belong to a step of a quest, and their objects are told so.
    Task<> LoadEvent(std::string in_addressable_name, bool in_field_event = false, int quest_id = 0,
                     int step = 0);
    // Goes on when none of them is under way.
    Task<> Loaded() const;
    void UnLoadEvent();
    // Only what that template has brought.
    void UnLoadEvent(Ref<SceneObject> event_object);

    // The maps that the step of the quest lets the player jump to, in free mode.
    MasterRows<Map2DMasterData> map_2d_master_data_list;
    void SetMapjumpList();
    // Where this field has ways to others.
    std::vector<glm::vec3> mapjump_marker_position_list;

    // None when nobody has it.
    static std::optional<BirthdayEventData> GetBirthdayData(int in_birthday_id);

    // A quest's event brings music of its own.
    void PlayFieldEventBgm() const;

protected:
    void OnCreate() override;
    void OnRemove() override { UnLoadEvent(); }

private:
    // For each that runs beside the world, the newest first, until one says true.
    void Beside(const std::function<bool(IEvent&)>& call);
    std::vector<Own<IEvent>> event_list;
    std::vector<Ref<SceneObject>> event_object_list;
    Task<> Load(std::string addressable_name, bool is_field_event, int quest_id, int step);
    std::vector<Task<>> loading;
    // To tell what still loads for a field that was left.
    int left_fields = 0;
};

}
