#include "game/field/events/EventManager.h"

#include "game/ui/Notices.h"

namespace solvane {

MainStateEvent EventBase::Proc() {
    if (!fin_event || !delete_event_flag) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    return fin_main_quest ? MainStateEvent::Menu : MainStateEvent::Next;
}

void EventManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    if (auto notices = NoticeManager::instance())
        notices->asks_to_wait.Add(this, [this](bool& wait) { wait = wait || SearchEvent("quest"); });
}

void EventManager::DestroyEvent(Ref<IEvent> in_event) {
    if (!in_event) return;
    log::Info("destroy in_event:{}", ClassName(*in_event));
    int quest = in_event->GetEventData().quest_id;
    in_event->Exit();
    std::erase_if(event_list, [&](const Own<IEvent>& event) {
        return in_event == event.Get() || (quest != 0 && event->GetEventData().quest_id == quest);
    });
}

bool EventManager::CheckEvent() const {
    return std::ranges::any_of(event_list,
                               [](auto& event) { return event->GetEventType() == EventType::Event; });
}

MainStateEvent EventManager::EventUpdate() {
    IEvent* chosen = nullptr;
    for (const Own<IEvent>& event : event_list)
        if (event->GetEventType() == EventType::Event &&
            (!chosen || event->GetEventData().priority > chosen->GetEventData().priority))
            chosen = event.Get();
    return chosen ? chosen->Proc() : MainStateEvent::None;
}

void EventManager::Beside(const std::function<void(IEvent&)>& call) {
    // Each may make and destroy others.
    std::vector<Ref<IEvent>> events(event_list.rbegin(), event_list.rend());
    for (const Ref<IEvent>& event : events)
        if (event && event->GetEventType() == EventType::Playable) call(*event);
}

void EventManager::PlayableUpdate() {
    Beside([](IEvent& event) { event.Proc(); });
}

void EventManager::Reaction(ButtonActionMapping in_button_action_id) {
    Beside([&](IEvent& event) { event.Reaction(in_button_action_id); });
}

const EventData* EventManager::SearchEvent(std::string_view event_name) const {
    for (const Own<IEvent>& event : event_list)
        if (event->GetEventData().name == event_name) return &event->GetEventData();
    return nullptr;
}

}
