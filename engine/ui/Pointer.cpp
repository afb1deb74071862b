#include "engine/ui/Pointer.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphic.h"

namespace engine {
namespace {

// The time in seconds over which the speed of a pointer is measured. It is slightly shorter than two frames
// at 30 frames per second, so that rounding errors don't add another frame.
constexpr double trailSeconds = 2.0 / 30 - 0.001;

struct PointerState {
    glm::vec2 position = {0, 0};
    glm::vec2 pressPosition = {0, 0};
    // The latest times and positions while the pointer is pressed, from which its speed is calculated.
    std::vector<std::pair<double, glm::vec2>> trail;
    bool pressed = false;
    bool dragging = false;
    bool mayClick = false;
    // Whether the press is meant for a stick: it began on one, or nothing has reacted to it. If the press has
    // no stick now, a stick that appears later may take it.
    bool isForStick = false;
    Ref<SceneObject> press, click, drag;
    std::vector<Ref<SceneObject>> hovered;
};

RunLocal<std::map<int, PointerState>> pointerStates;
RunLocal<Ref<SceneObject>> selected;

template <class Handler> SceneObject* FindHandler(SceneObject* object) {
    auto hears = [](auto& behaviour) {
        return behaviour->IsActive() && dynamic_cast<Handler*>(behaviour.Get());
    };
    for (; object; object = object->Parent())
        if (std::ranges::any_of(object->Behaviours(), hears)) return object;
    return nullptr;
}

// Calls every handler of the object, even if one of them throws.
template <class Handler, class... Wanted, class... Args>
void Send(SceneObject* object, void (Handler::*call)(Wanted...), const Args&... args) {
    if (!object) return;
    const auto& behaviours = object->Behaviours();
    for (size_t i = 0; i < behaviours.size(); ++i)
        if (auto* handler = dynamic_cast<Handler*>(behaviours[i].Get()); handler && behaviours[i]->IsActive())
            CatchAndLog(*behaviours[i], [&] { (handler->*call)(args...); });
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

// Whether the object reacts to presses. If not, a press may go to a button nearby. Disabled controls count,
// too, so that a press on a disabled control doesn't go to another button.
bool Reacts(SceneObject* object) {
    return FindHandler<PointerDownHandler>(object) || FindHandler<PointerClickHandler>(object) ||
           (object && object->GetInParents<Control>());
}

// Returns the button that a finger has narrowly missed, or null. Many buttons are smaller than a fingertip,
// so near misses count as hits.
SceneObject* MissedButton(glm::vec2 point) {
    // How far a finger may miss a button, in pixels: 2 mm on a phone whose screen is 65 mm high.
    const float reach = float(GraphicsDevice::Size().y) * 2 / 65;
    for (const NearHit& near : HitsAround(point, reach)) {
        SceneObject* control = FindHandler<PointerDownHandler>(&near.graphic->object());
        const auto hits = control ? HitsAt(near.point) : std::vector<Graphic*>();
        const bool isCovered =
            hits.empty() || FindHandler<PointerDownHandler>(&hits.front()->object()) != control;
        if (isCovered) continue;
        // A touch beside a control hits only buttons: sticks and sliders would jump to the finger.
        const bool isButton = control->Get<Control>() && FindHandler<PointerClickHandler>(control) == control;
        return isButton ? control : nullptr;
    }
    return nullptr;
}

void AddToTrail(PointerState& state, glm::vec2 position) {
    const double now = Time::UnscaledNow();
    state.trail.emplace_back(now, position);
    while (state.trail.size() > 1 && state.trail[1].first <= now - trailSeconds)
        state.trail.erase(state.trail.begin());
}

glm::vec2 Speed(const PointerState& state) {
    const auto& [begin, from] = state.trail.front();
    const auto& [end, to] = state.trail.back();
    return end > begin ? (to - from) / float(end - begin) : glm::vec2(0);
}

bool IsOnMovingList(SceneObject* object) {
    SceneObject* dragged = FindHandler<DragHandler>(object);
    const auto list = dragged ? dragged->Get<ScrollView>() : Ref<ScrollView>();
    return list && list->IsMoving();
}

// Whether the object is a stick, such as the one that moves the character, even if the stick is disabled now.
bool IsStick(const SceneObject* object) {
    return object && std::ranges::any_of(object->Behaviours(), [](const auto& behaviour) {
               return dynamic_cast<PointerDownHandler*>(behaviour.Get()) &&
                      dynamic_cast<DragHandler*>(behaviour.Get()) && !dynamic_cast<Control*>(behaviour.Get());
           });
}

// Whether the object belongs to a page or window, as opposed to a loading screen, for example.
bool IsOnPage(const SceneObject* object) {
    const auto canvas = object ? object->GetInParents<Canvas>() : nullptr;
    return canvas && canvas->object().GetInChildren<Control>();
}

// Sends the press to `hit`, and prepares a drag of `under`, the object under the pointer. If a finger has
// narrowly missed a button, `hit` is that button.
void Press(PointerState& state, SceneObject* hit, SceneObject* under, const PointerEvent& event) {
    state.pressPosition = event.position;
    state.mayClick = true;
    state.dragging = false;
    state.trail.clear();
    AddToTrail(state, event.position);
    state.drag = FindHandler<DragHandler>(under);
    // Rows of a moving list are near the finger only by chance, so don't press them. A finger just outside
    // the list may have narrowly missed a row, so check `hit` as well as `under`.
    if (IsOnMovingList(under) || IsOnMovingList(hit)) hit = nullptr;
    state.press = FindHandler<PointerDownHandler>(hit);
    state.click = FindHandler<PointerClickHandler>(hit);
    state.isForStick = !state.click && (IsStick(under) || (!state.drag && !state.press && !IsOnPage(under)));
    SceneObject* control = FindHandler<SelectHandler>(hit);
    if (control != selected->Get()) Selection::Select(control);
    Send(state.drag.Get(), &PossibleDragHandler::OnPossibleDrag, event);
    Send(state.press.Get(), &PointerDownHandler::OnPointerDown, event);
}

// Gives the press to the stick at its position, if there is one now. Players put their thumbs down while the
// sticks are still hidden or disabled, or hold a stick while another field loads, and expect the new sticks
// to work as soon as possible. Buttons need a new press.
void OfferToStick(PointerState& state, const PointerEvent& event) {
    const auto hits = HitsAt(state.pressPosition);
    SceneObject* stick = hits.empty() ? nullptr : FindHandler<DragHandler>(&hits.front()->object());
    if (!IsStick(stick)) return;
    state.press = state.drag = stick;
    state.dragging = false;
    Send(stick, &PointerDownHandler::OnPointerDown, event);
}

void Drag(PointerState& state, const PointerEvent& event) {
    if (!state.drag) return;
    // How far a pointer must move to begin a drag, as fractions of the screen's height. The distance is
    // longer on lists, because a finger may slip while it taps a row. Sticks and sliders don't need
    // clicks, so a shorter distance is enough for them.
    constexpr float ofLists = 1.0f / 40, ofSticks = 1.0f / 108;
    const bool dragsPressedObject = state.drag == state.press;
    const float threshold = float(GraphicsDevice::Size().y) * (dragsPressedObject ? ofSticks : ofLists);
    if (!state.dragging && glm::distance(event.position, state.pressPosition) >= threshold) {
        state.dragging = true;
        // The player drags a different object than the pressed one, such as the list around a button. Release
        // the button without a click.
        if (!dragsPressedObject) {
            Send(state.press.Get(), &PointerUpHandler::OnPointerUp, event);
            state.press = nullptr;
            state.mayClick = false;
        }
        Send(state.drag.Get(), &BeginDragHandler::OnBeginDrag, event);
    }
    if (state.dragging && event.delta != glm::vec2(0)) Send(state.drag.Get(), &DragHandler::OnDrag, event);
}

void Release(PointerState& state, SceneObject* hit, PointerEvent event) {
    // The finger was lifted at an unknown time since the last frame, so its last position makes the speed
    // inexact. Use that position only if the flick was too short to measure the speed without it.
    if (state.trail.back().first - state.trail.front().first < trailSeconds)
        AddToTrail(state, event.position);
    // The pointer may have moved since the previous frame. Send that movement before the release.
    Drag(state, event);
    Send(state.press.Get(), &PointerUpHandler::OnPointerUp, event);
    if (state.mayClick && state.click && FindHandler<PointerClickHandler>(hit) == state.click.Get())
        Send(state.click.Get(), &PointerClickHandler::OnPointerClick, event);
    event.delta = Speed(state) * PointerEvent::endSeconds;
    if (state.dragging) Send(state.drag.Get(), &EndDragHandler::OnEndDrag, event);
    state.press = state.click = state.drag = nullptr;
    state.dragging = false;
}

}

void HandlePointers(std::span<const Pointer> pointers) {
    for (const Pointer& pointer : pointers) {
        // Handlers may destroy scene objects, but never pointer states, so this reference stays valid.
        PointerState& state = (*pointerStates)[pointer.id];
        std::vector<Graphic*> hits = HitsAt(pointer.position);
        SceneObject* under = hits.empty() ? nullptr : &hits.front()->object();
        SceneObject* missed =
            pointer.id == Pointer::mouse || Reacts(under) ? nullptr : MissedButton(pointer.position);
        SceneObject* hit = missed ? missed : under;
        PointerEvent event{pointer.id, pointer.position, pointer.position - state.position,
                           state.pressPosition, pointer.scroll};
        state.position = pointer.position;
        Hover(state, hit, event);
        if (pointer.pressed && !state.pressed) {
            event.pressPosition = pointer.position;
            Press(state, hit, under, event);
        } else if (pointer.pressed) {
            AddToTrail(state, event.position);
            if (state.isForStick && !state.press) OfferToStick(state, event);
            Drag(state, event);
        } else if (state.pressed)
            Release(state, hit, event);
        state.pressed = pointer.pressed;
        if (pointer.scroll != 0) Send(FindHandler<ScrollHandler>(under), &ScrollHandler::OnScroll, event);
    }
    // Remove the states of fingers that have left the screen.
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
        // Prefer controls that lie straight ahead.
        float distance = forward + 2 * glm::length(way - direction * forward);
        if (distance < least) {
            least = distance;
            best = control.Get();
        }
    }
    if (best) Select(&best->object());
}

}
