#pragma once

#include "engine/core/Object.h"
#include "game/battle/control/ButtonActionMapping.h"
#include "game/data/TempParameters.h"
#include "game/field/main/MainStateEvent.h"

namespace solvane {

// An `Event` stops the world while it exists, a `Playable` one runs beside it.
enum class EventType { None, Event, Playable };
enum class EventPriority { Low, Middle, High };

// What an event was made for; some events derive their own.
struct EventData {
    explicit EventData(std::string in_name = "", int in_quest_id = 0, int in_quest_type = 0, int in_step = 1)
        : name(std::move(in_name)), quest_id(in_quest_id), quest_type(in_quest_type), step(in_step) {}
    virtual ~EventData() = default;

    EventPriority priority = EventPriority::Low;
    // Others find the event by it: "quest", "field_battle".
    std::string name;
    // 0 for none.
    int quest_id;
    int quest_type;
    int step;

    // Where the player is led afterwards: a start of that field, or with `map_warp_2d` this place in whole
    // metres and degrees.
    int field_id = 0, start_index = 0;
    bool map_warp_2d = false;
    int position_x = 0, position_y = 0, position_z = 0, rotation = 0;
    // How he walks into it.
    MapChangeParameter map_in_parameter;
    // A `MenuManager::MenuScene`.
    int menu_id = 0;
};

// Something that happens over the field, in the queue of EventManager.
class IEvent : public Object {
public:
    // Asked anew at every step.
    virtual EventType GetEventType() const = 0;
    virtual const EventData& GetEventData() const = 0;
    // Once, when the event is in the queue.
    virtual void Init(std::shared_ptr<const EventData> in_event_data) = 0;
    // One step; an `Event` may send the main scene on.
    virtual MainStateEvent Proc() = 0;
    // A button, for `Playable` ones. True when it has done its work and others needn't hear of it.
    virtual bool Reaction(ButtonActionMapping in_button_action_id) = 0;
    // Gives back what the event took.
    virtual void Exit() = 0;
};

// Most events. It destroys itself in the step after `fin_event` and its exit.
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
    // The main scene then leaves the field.
    bool fin_main_quest = false;
    bool delete_event_flag = false;
};

}
