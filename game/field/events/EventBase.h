#pragma once

#include "engine/core/Object.h"
#include "game/battle/control/ButtonActionMapping.h"
#include "game/data/TempParameters.h"
#include "game/field/main/MainStateEvent.h"

namespace solvane {

// While an `Event` exists, the field is paused: characters and battles stand still. A `Playable` event
// doesn't pause the field.
enum class EventType { None, Event, Playable };
enum class EventPriority { Low, Middle, High };

// The parameters of an event. Some events derive a struct with further parameters.
struct EventData {
    explicit EventData(std::string in_name = "", int in_quest_id = 0, int in_quest_type = 0, int in_step = 1)
        : name(std::move(in_name)), quest_id(in_quest_id), quest_type(in_quest_type), step(in_step) {}
    virtual ~EventData() = default;

    EventPriority priority = EventPriority::Low;
    // For EventManager::SearchEvent, such as "quest" or "field_battle".
    std::string name;
    // 0 if the event belongs to no quest.
    int quest_id;
    int quest_type;
    int step;

    // Where the player goes after the event: to the start point `start_index` of the field `field_id`, or
    // with `map_warp_2d` to the position and rotation below, in whole metres and degrees.
    int field_id = 0, start_index = 0;
    bool map_warp_2d = false;
    int position_x = 0, position_y = 0, position_z = 0, rotation = 0;
    // Whether the player's character walks into the field on arrival, and where to.
    MapChangeParameter map_in_parameter;
    // For MenuEvent: the `MenuScene` to open, or 0 to go home.
    int menu_id = 0;
};

// Something that happens in the field, such as a story, a menu or a quest step. EventManager keeps all events
// in a queue.
class IEvent : public Object {
public:
    // May change while the event runs, so EventManager asks for it in every frame.
    virtual EventType GetEventType() const = 0;
    virtual const EventData& GetEventData() const = 0;
    // Called once, after the event has been added to the queue.
    virtual void Init(std::shared_ptr<const EventData> in_event_data) = 0;
    // Runs one frame. If the event has the type `Event`, the result says where the main scene goes next. If
    // the type is `Playable`, the result is ignored.
    virtual MainStateEvent Proc() = 0;
    // Handles a button press. Only called for events of the type `Playable`. Returns true if the event has
    // used the press, so that no other event gets it.
    virtual bool Reaction(ButtonActionMapping in_button_action_id) = 0;
    // Restores what the event has changed, such as buttons and the HUD.
    virtual void Exit() = 0;
};

// The base of most events. `Proc` destroys the event once `fin_event` is set and `Exit` was called.
class EventBase : public IEvent {
public:
    EventType GetEventType() const override { return EventType::Event; }
    const EventData& GetEventData() const final { return *event_data; }
    void Init(std::shared_ptr<const EventData> in_event_data) override {
        event_data = std::move(in_event_data);
    }
    MainStateEvent Proc() override;
    bool Reaction(ButtonActionMapping) override { return false; }
    void Exit() override { delete_event_flag = true; }

protected:
    std::shared_ptr<const EventData> event_data;
    bool fin_event = false;
    // Set if the event finishes the main quest. The player then leaves the field. Otherwise the field is
    // built again after the event.
    bool fin_main_quest = false;
    bool delete_event_flag = false;
};

}
