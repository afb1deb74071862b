#include "engine/ui/Pointer.h"

#include "engine/core/Global.h"
#include "engine/core/Guarded.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

constexpr float dragThreshold = 10;

struct PointerState {
    glm::vec2 position = {0, 0};
    glm::vec2 pressPosition = {0, 0};
    glm::vec2 lastDrag = {0, 0};
    bool pressed = false;
    bool dragging = false;
    bool mayClick = false;
    Ref<SceneObject> press, click, drag;
    std::vector<Ref<SceneObject>> hovered;
};

Global<std::map<int, PointerState>> pointerStates;
Global<Ref<SceneObject>> selected;

template <class Handler> SceneObject* FindHandler(SceneObject* object) {
    auto hears = [](auto& behaviour) {
        return behaviour->IsActive() && dynamic_cast<Handler*>(behaviour.Get());
    };
    for (; object; object = object->Parent())
        if (std::ranges::any_of(object->Behaviours(), hears)) return object;
    return nullptr;
}

// Every handler of the object hears it; what one throws ends only its own call.
template <class Handler, class... Wanted, class... Args>
void Send(SceneObject* object, void (Handler::*call)(Wanted...), const Args&... args) {
    if (!object) return;
    const auto& behaviours = object->Behaviours();
    for (size_t i = 0; i < behaviours.size(); ++i)
        if (auto* handler = dynamic_cast<Handler*>(behaviours[i].Get()); handler && behaviours[i]->IsActive())
            Guarded(*behaviours[i], [&] { (handler->*call)(args...); });
}

void Hover(PointerState& state, SceneObject* hit, const PointerEvent& event) {
    std::vector<Ref<SceneObject>> now;
    for (SceneObject* object = hit; object; object = object->Parent())
        now.push_back(object);
    auto before = std::exchange(state.hovered, now);
    for (auto& object : before)
        if (object && std::ranges::find(now, object) == now.end())
            Send(object.Get(), &PointerExitHandler::OnPointerExit, event);
    for (auto& object : now)
        if (std::ranges::find(before, object) == before.end())
            Send(object.Get(), &PointerEnterHandler::OnPointerEnter, event);
}

void Press(PointerState& state, SceneObject* hit, const PointerEvent& event) {
    state.pressPosition = event.position;
    state.mayClick = true;
    state.dragging = false;
    state.press = FindHandler<PointerDownHandler>(hit);
    state.click = FindHandler<PointerClickHandler>(hit);
    state.drag = FindHandler<DragHandler>(hit);
    SceneObject* control = FindHandler<SelectHandler>(hit);
    if (control != selected->Get()) Selection::Select(control);
    Send(state.drag.Get(), &MayDragHandler::OnMayDrag, event);
    Send(state.press.Get(), &PointerDownHandler::OnPointerDown, event);
}

void Drag(PointerState& state, const PointerEvent& event) {
    if (!state.drag) return;
    state.lastDrag = event.delta;
    if (!state.dragging && glm::distance(event.position, state.pressPosition) >= dragThreshold) {
        state.dragging = true;
        // Whoever began to drag a list does not mean its button.
        if (!(state.drag == state.press)) {
            Send(state.press.Get(), &PointerUpHandler::OnPointerUp, event);
            state.press = nullptr;
            state.mayClick = false;
        }
        Send(state.drag.Get(), &BeginDragHandler::OnBeginDrag, event);
    }
    if (state.dragging && event.delta != glm::vec2(0)) Send(state.drag.Get(), &DragHandler::OnDrag, event);
}

void Release(PointerState& state, SceneObject* hit, PointerEvent event) {
    Send(state.press.Get(), &PointerUpHandler::OnPointerUp, event);
    if (state.mayClick && state.click && FindHandler<PointerClickHandler>(hit) == state.click.Get())
        Send(state.click.Get(), &PointerClickHandler::OnPointerClick, event);
    event.delta = state.lastDrag;
    if (state.dragging) Send(state.drag.Get(), &EndDragHandler::OnEndDrag, event);
    state.press = state.click = state.drag = nullptr;
    state.dragging = false;
}

}

void HandlePointers(std::span<const Pointer> pointers) {
    for (const Pointer& pointer : pointers) {
        // A handler may end the run's objects but not these states.
        PointerState& state = (*pointerStates)[pointer.id];
        std::vector<Graphic*> hits = HitsAt(pointer.position);
        SceneObject* hit = hits.empty() ? nullptr : &hits.front()->object();
        PointerEvent event{pointer.id, pointer.position, pointer.position - state.position,
                           state.pressPosition, pointer.scroll};
        state.position = pointer.position;
        Hover(state, hit, event);
        if (pointer.pressed && !state.pressed) {
            event.pressPosition = pointer.position;
            Press(state, hit, event);
        } else if (pointer.pressed)
            Drag(state, event);
        else if (state.pressed)
            Release(state, hit, event);
        state.pressed = pointer.pressed;
        if (pointer.scroll != 0) Send(FindHandler<ScrollHandler>(hit), &ScrollHandler::OnScroll, event);
    }
    // Fingers that were lifted are gone.
    for (auto at = pointerStates->begin(); at != pointerStates->end();) {
        auto& [id, state] = *at;
        if (std::ranges::find(pointers, id, &Pointer::id) != pointers.end()) {
            ++at;
            continue;
        }
        Hover(state, nullptr, PointerEvent{id, state.position, {}, {}});
        at = pointerStates->erase(at);
    }
}

SceneObject* Selection::Current() { return selected->Get(); }

void Selection::Select(SceneObject* object) {
    if (selected->Get() == object) return;
    SceneObject* before = selected->Get();
    *selected = object;
    Send(before, &DeselectHandler::OnDeselect);
    Send(object, &SelectHandler::OnSelect);
}

void Selection::Submit() { Send(FindHandler<SubmitHandler>(Current()), &SubmitHandler::OnSubmit); }

void Selection::Move(glm::vec2 direction) {
    auto center = [](Control& control) { return glm::vec2(control.transform().Position()); };
    auto current = Current() ? Current()->Get<Control>() : nullptr;
    if (current && current->MoveInside(direction)) return;
    Control* best = nullptr;
    float least = std::numeric_limits<float>::max();
    for (auto& control : FindAll<Control>()) {
        if (control == current || !control->IsActive() || !control->IsUsable()) continue;
        if (!current) {
            best = control.Get();
            break;
        }
        glm::vec2 way = center(*control) - center(*current);
        float forward = glm::dot(way, direction);
        if (forward <= 1) continue;
        // Straight ahead is nearer than aside.
        float distance = forward + 2 * glm::length(way - direction * forward);
        if (distance < least) {
            least = distance;
            best = control.Get();
        }
    }
    if (best) Select(&best->object());
}

}
