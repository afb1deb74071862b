/*
 * Keeps the queue of field events, gives each frame to the right ones, and loads and removes the
 * templates whose objects create events. FrameUpdate runs a single pausing event if there is one,
 * and otherwise the playable ones. DestroyEvent ends an event with its `Exit`, whereas
 * DestroyQuest and UnLoadEvent drop events from the queue without it. Loaded templates are
 * remembered in `event_object_list` until one of the UnLoadEvent functions removes them.
 */
#include "game/field/events/EventManager.h"

#include "engine/assets/AssetRef.h"
#include "engine/core/Ranges.h"
#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/data/BirthdayData.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/QuestBaseEvent.h"
#include "game/field/scene/FieldEvent.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/platform/SceneHelpers.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/Notices.h"

namespace solvane {

// Both flags are needed: an event that has finished but still awaits its `Exit` stays in the queue
// and returns None.
MainStateEvent EventBase::Proc() {
    if (!fin_event || !delete_event_flag) return MainStateEvent::None;
    EventManager::instance()->DestroyEvent(this);
    return fin_main_quest ? MainStateEvent::Menu : MainStateEvent::Next;
}

void EventManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    // Notices wait while an event named "quest" is in the queue. The `||` keeps a true that
    // another listener has set before.
    if (auto notices = NoticeManager::instance())
        notices->asks_to_wait.Add(this, [this](bool& wait) { wait = wait || SearchEvent("quest"); });
}

// Does nothing for a null reference. `Exit` runs while the event and the others of its quest are
// still in the queue; only then are those removed, and the event itself last.
void EventManager::DestroyEvent(Ref<IEvent> in_event) {
    if (!in_event) return;
    log::Info("destroy in_event:{}", ClassName(*in_event));
    const int quest = in_event->GetEventData().quest_id;
    in_event->Exit();
    DestroyQuest(quest, in_event);
    std::erase_if(event_list, [&](const Own<IEvent>& event) { return in_event == event.Get(); });
}

void EventManager::DestroyQuest(int in_quest_id, const Ref<IEvent>& in_except) {
    // 0 means "no quest". Without this check, the end of one such event would remove all other
    // events without a quest.
    if (in_quest_id == 0) return;
    std::erase_if(event_list, [&](const Own<IEvent>& event) {
        return event->GetEventData().quest_id == in_quest_id && in_except != event.Get();
    });
}

// Playable events get no frame while a pausing event exists. If one of them starts a pausing
// event, the result is None instead of empty, so the field already stands still in this frame, and
// the new event first runs in the next one.
std::optional<MainStateEvent> EventManager::FrameUpdate() {
    if (CheckEvent()) return EventUpdate();
    PlayableUpdate();
    // Check again, because PlayableUpdate may have started an event that pauses the field.
    return CheckEvent() ? std::optional(MainStateEvent::None) : std::nullopt;
}

bool EventManager::IsAny(FunctionRef<bool(const IEvent&)> in_kind) const {
    return std::ranges::any_of(event_list, [&](const Own<IEvent>& event) { return in_kind(*event); });
}

bool EventManager::CheckEvent() const {
    return IsAny([](const IEvent& event) { return event.GetEventType() == EventType::Event; });
}

MainStateEvent EventManager::EventUpdate() {
    IEvent* chosen = nullptr;
    // The strict comparison lets the older event win a tie: with the priorities Low, High, Middle,
    // High in the queue, the second event is chosen.
    for (const Own<IEvent>& event : event_list)
        if (event->GetEventType() == EventType::Event &&
            (!chosen || event->GetEventData().priority > chosen->GetEventData().priority))
            chosen = event.Get();
    return chosen ? chosen->Proc() : MainStateEvent::None;
}

void EventManager::ForEachPlayable(const std::function<bool(IEvent&)>& call) {
    // Use a copy of the list, because each call may create and destroy events.
    std::vector<Ref<IEvent>> events(event_list.rbegin(), event_list.rend());
    // An earlier call may have destroyed an event of the copy or changed its type, so both are
    // checked just before each call. Events created meanwhile aren't in the copy and wait for the
    // next round.
    for (const Ref<IEvent>& event : events)
        if (event && event->GetEventType() == EventType::Playable && call(*event)) return;
}

void EventManager::PlayableUpdate() {
    // Returning false keeps the loop going, so one playable event can't take the frame from the
    // others.
    ForEachPlayable([](IEvent& event) {
        event.Proc();
        return false;
    });
}

void EventManager::Reaction(ButtonActionMapping in_button_action_id) {
    // Ignore buttons while the screen is dark or fading: the player wouldn't see an event that begins now.
    if (const auto ui = UIManager::instance(); ui && ui->GetFadeState() != Fade::State::Idle) return;
    ForEachPlayable([&](IEvent& event) { return event.Reaction(in_button_action_id); });
}

// The result points into data that the event holds, so don't keep it beyond the event's life.
const EventData* EventManager::SearchEvent(std::string_view event_name) const {
    for (const Own<IEvent>& event : event_list)
        if (event->GetEventData().name == event_name) return &event->GetEventData();
    return nullptr;
}

// Loading events

Task<> EventManager::LoadEvent(std::string in_addressable_name, bool in_field_event, int quest_id, int step) {
    // Finished loads are dropped only here, so the list doesn't grow with every template.
    std::erase_if(load_tasks, [](const Task<>& task) { return task.IsDone(); });
    return load_tasks.emplace_back(Load(std::move(in_addressable_name), in_field_event, quest_id, step));
}

Task<> EventManager::WhenLoaded() const {
    // The list is read again at each check, so loads that begin during the wait are waited for
    // too. An empty list counts as finished.
    co_await Until([this] { return std::ranges::all_of(load_tasks, &Task<>::IsDone); });
}

Task<> EventManager::Load(std::string addressable_name, bool is_field_event, int quest_id, int step) {
    // If the count is 3 here and UnLoadEvent raises it to 4 during the wait, the new object
    // belongs to a field already left: it is removed and the load ends with Cancelled.
    const int before = unload_count;
    const auto made = co_await SystemUtility::CreateAssetObject(addressable_name, nullptr);
    if (!made) throw Error("there is no event template {}", addressable_name);
    if (before != unload_count) {
        SceneObject::Remove(made.Get());
        throw Cancelled();
    }
    event_object_list.push_back(made);
    if (is_field_event) field_event = made->Get<FieldEvent>();
    if (quest_id == 0) co_return;
    // Disabled places are passed over and get no quest data.
    for (const auto& place : made->GetAllInChildren<QuestEventObject>())
        if (place->Enabled()) place->SetData(quest_id, step);
}

void EventManager::UnLoadEvent(Ref<SceneObject> event_object) {
    // Only an object still in the list is removed, so a second call with the same root does
    // nothing.
    if (std::erase(event_object_list, event_object) > 0) SceneObject::Remove(event_object.Get());
}

void EventManager::UnLoadEvent() {
    ++unload_count;
    // Quest steps that haven't begun belong to places in this field, and must not begin in the next one.
    std::erase_if(event_list, [](const Own<IEvent>& event) {
        // Steps that have begun stay in the queue, and so do events of other types.
        const auto* step = dynamic_cast<const QuestBaseEvent*>(event.Get());
        return step && !step->HasBegun();
    });
    // Remove the objects now, not at the end of the frame: the world that they use may be gone by then.
    for (const auto& made : std::exchange(event_object_list, {}))
        SceneObject::RemoveNow(made.Get());
}

void EventManager::SetMapjumpList() {
    const auto data = GameDataAccessor::instance();
    // Outside free mode the list keeps what it held before.
    if (!data->IsFreeMode()) return;
    const int quest = data->game->quest_id;
    map_2d_master_data_list =
        MasterDataAccessor::instance()->GetOpenMap2DMasterDatas(quest, QuestUtility::GetStep(quest));
}

std::optional<BirthdayEventData> EventManager::GetBirthdayData(int in_birthday_id) {
    const auto all = AssetRef<BirthdayData>("field/BirthdayData").Get();
    const auto& list = all->birthday_event_data;
    const auto found = std::ranges::find(list, in_birthday_id, &BirthdayEventData::birthday_id);
    // The entry is copied, so the caller doesn't depend on the asset reference that ends with this
    // function.
    return found == list.end() ? std::nullopt : std::optional(*found);
}

void EventManager::PlayFieldEventBgm() const {
    const bool is_quest =
        IsAny([](const IEvent& event) { return dynamic_cast<const QuestBaseEvent*>(&event) != nullptr; });
    // `field_event` is null until a field's own template has been loaded.
    if (is_quest || !field_event) return;
    // During a battle the kept music is left alone.
    if (auto battle = BattleManager::instance(); battle && !battle->IsBattle()) battle->music.StopKeptMusic();
    field_event->PlaySounds();
}

}
