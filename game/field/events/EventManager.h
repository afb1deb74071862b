#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/field/events/EventBase.h"

namespace solvane {

// The queue of what happens over the field. A frame of the main scene:
//
//     if (events->CheckEvent()) return SendEvent(events->EventUpdate());
//     events->PlayableUpdate();
//     if (!events->CheckEvent()) UpdateWorld();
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
    // Whether one exists that stops the world.
    bool CheckEvent() const;
    // Steps the oldest of those with the highest priority.
    MainStateEvent EventUpdate();
    void PlayableUpdate();
    void Reaction(ButtonActionMapping in_button_action_id);
    // Of the oldest event of that name; none when there is none.
    const EventData* SearchEvent(std::string_view event_name) const;

protected:
    void OnCreate() override;

private:
    // For each that runs beside the world, the newest first.
    void Beside(const std::function<void(IEvent&)>& call);
    std::vector<Own<IEvent>> event_list;
};

}
