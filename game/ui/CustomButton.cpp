#include "game/ui/CustomButton.h"

#include "engine/core/RunLocal.h"
#include "engine/core/Time.h"
#include "engine/ui/StateAnimation.h"
#include "game/core/MenuPage.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/WindowBase.h"

namespace solvane {
namespace {

struct InputState {
    Ref<Object> owner;
    bool is_locked = true;
};

struct ButtonGate {
    Ref<CustomButton> _currentButton;
    // Id of the finger or mouse that holds `_currentButton`.
    int pointer = 0;
    // The frame of the last click. No other button can be clicked in the same frame.
    int64_t clickFrame = -1;
    // The states that LockInput and AllowInput have returned, the newest last. The newest state that still
    // exists decides whether buttons react.
    std::vector<std::weak_ptr<const InputState>> states;
    CustomButton::InputLock switched_off;
    bool IsClickable() const { return clickFrame != Time::Frame(); }
};
RunLocal<ButtonGate> buttonGate;

}

// Scales the button while it is pressed, relative to its own scale, so that other animations can scale it at
// the same time.
class CustomButton::PressAnimation final : public Behaviour {
public:
    SheetPtr press, release;

    // If `returns` is true, the release animation follows automatically. This is for clicks by gamepad or
    // keyboard, which have no release.
    void Press(bool returns) {
        returns_ = returns;
        Begin(press, 0, 1);
    }
    void Release() {
        if (!isShown_) return;
        returns_ = true;
        // If press and release have the same animation, the release plays it backwards.
        press == release ? Begin(press, time_, -1) : Begin(release, 0, 1);
    }
    void End() {
        if (std::exchange(isShown_, false) && !HasMoved()) transform().SetLocalScale(size_);
        SetPressScale({1, 1});
        speed_ = 0;
    }

protected:
    void OnFrame() override {
        if (speed_ == 0) return;
        time_ += Time::Delta() * speed_;
        Show();
        if (time_ > 0 && time_ < sheet_->seconds) return;
        if (speed_ < 0 || sheet_ != press)
            End();
        else if (returns_)
            Release();
        else
            speed_ = 0;
    }
    void OnDisable() override { End(); }

private:
    void Begin(const SheetPtr& sheet, float time, float speed) {
        sheet_ = sheet;
        time_ = time;
        speed_ = speed;
        Show();
    }
    void Show() {
        if (!std::exchange(isShown_, true) || HasMoved()) size_ = transform().LocalScale();
        transform().SetLocalScale(glm::vec3(1));
        object().GetOrAdd<StateAnimation>().Show(*sheet_, std::clamp(time_, 0.0f, sheet_->seconds));
        SetPressScale(transform().LocalScale());
        shown_ = transform().LocalScale() * size_;
        transform().SetLocalScale(shown_);
    }
    // Lets a button that shrinks while it is pressed still be hit at its edges.
    void SetPressScale(glm::vec2 scale) {
        if (const auto graphic = object().Get<Graphic>()) graphic->pressScale = scale;
    }
    // Whether anything but this press animation has changed the button's scale.
    bool HasMoved() const { return transform().LocalScale() != shown_; }

    SheetPtr sheet_;
    // The button's own scale, and that scale combined with the press animation.
    glm::vec3 size_ = {1, 1, 1}, shown_ = {1, 1, 1};
    float time_ = 0, speed_ = 0;
    bool isShown_ = false, returns_ = false;
};

static CustomButton::InputLock Take(const Ref<Object>& owner, bool is_locked) {
    auto state = std::make_shared<const InputState>(owner, is_locked);
    buttonGate->states.push_back(state);
    return state;
}

CustomButton::InputLock CustomButton::LockInput(const Ref<Object>& holder) { return Take(holder, true); }
CustomButton::InputLock CustomButton::AllowInput(const Ref<Object>& asker) { return Take(asker, false); }

void CustomButton::SetInputEnable(bool enabled) {
    buttonGate->switched_off = enabled ? nullptr : LockInput(UIManager::instance());
}

bool CustomButton::InputEnabled() {
    auto& states = buttonGate->states;
    std::erase_if(states, [](const auto& given) {
        const auto state = given.lock();
        return !state || !state->owner;
    });
    return states.empty() || !states.back().lock()->is_locked;
}

void CustomButton::RemoveAllEvent() {
    for (Event<>* event :
         {&clicked, &_onDownEvent, &_onUpEvent, &_onLongTapEvent, &_onSelectEvent, &_onDeselectEvent})
        event->Clear();
}

// A held button also reacts a little beyond its edges, because a thumb rolls while pressing.
void CustomButton::SetHeld(bool held) {
    // How far beyond its edges the held button reacts: about 4 mm on a phone.
    constexpr float margin = 66;
    buttonGate->_currentButton = held ? this : nullptr;
    if (const auto graphic = object().Get<Graphic>()) graphic->hitMargin = held ? margin : 0;
}

void CustomButton::OnPointerDown(const PointerEvent& event) {
    if (!InputEnabled() || !buttonGate->IsClickable() || !IsActiveAndInteractable() ||
        buttonGate->_currentButton)
        return;
    SetHeld(true);
    buttonGate->pointer = event.id;
    _click = false;
    if (auto* animation = Animation()) animation->Press(false);
    Button::OnPointerDown(event);
    _longTapTimer = 0;
    _longTapped = false;
    _onDownEvent.Raise();
}

void CustomButton::OnPointerUp(const PointerEvent& event) {
    // Ignore a second finger: if it presses a neighbouring button, it may also hit the enlarged area of this
    // one.
    if (buttonGate->_currentButton != this || buttonGate->pointer != event.id) return;
    // Do this even if the button is inactive by now. Otherwise no other button could be pressed any more.
    SetHeld(false);
    _longTapTimer = -1;
    Button::OnPointerUp(event);
    if (auto* animation = Animation()) animation->Release();
    if (!IsActiveAndInteractable()) return;
    _click = true;
    _onUpEvent.Raise();
}

void CustomButton::OnPointerExit(const PointerEvent& event) {
    Button::OnPointerExit(event);
    // Ignore a pointer that leaves without having pressed the button.
    if (buttonGate->_currentButton != this || buttonGate->pointer != event.id) return;
    OnPointerUp(event);
    _click = false;
}

void CustomButton::OnPointerClick(const PointerEvent&) {
    if (!std::exchange(_click, false) || _longTapped) return;
    if (InputEnabled() && buttonGate->IsClickable() && IsActiveAndInteractable()) Fire();
}

void CustomButton::ClickEventController() {
    if (!InputEnabled() || !buttonGate->IsClickable() || !IsActiveAndInteractable()) return;
    // If a finger still holds the button, its release must not count as a second click.
    _click = false;
    if (auto* animation = Animation()) animation->Press(true);
    Fire();
}

void CustomButton::Fire() {
    buttonGate->clickFrame = Time::Frame();
    std::string cue = cueName, sheet = acbAssetAddress;
    if (cue.empty() && !_isSilent &&
        (object().GetInParents<MenuPage>() || object().GetInParents<WindowTransition>())) {
        sheet = SoundManager::MENU_SHEET;
        cue = "se_sys_menu_choose_01";
    }
    clicked.Raise();
    const auto sound = SoundManager::instance();
    if (!sound || cue.empty() || sheet.empty() || sound->HasPlayedMenuSound()) return;
    sound->PlayCRI(cue, sheet, false);
}

void CustomButton::OnFrame() {
    Button::OnFrame();
    if (!_enabledLongTap || _longTapTimer < 0 || _longTapped) return;
    _longTapTimer += Time::Delta();
    if (_longTapTimer < _longTapTime) return;
    _longTapped = true;
    // Input may be locked by now, for example if the page is closing while the finger is still down.
    if (InputEnabled() && buttonGate->IsClickable() && IsActiveAndInteractable()) _onLongTapEvent.Raise();
}

void CustomButton::OnDisable() {
    Button::OnDisable();
    if (buttonGate->_currentButton == this) SetHeld(false);
    _click = false;
    _longTapTimer = -1;
}

void CustomButton::OnSelect() {
    Button::OnSelect();
    _onSelectEvent.Raise();
}

void CustomButton::OnDeselect() {
    Button::OnDeselect();
    _onDeselectEvent.Raise();
}

void CustomButton::ShowTint(Color tint, float seconds) {
    Button::ShowTint(tint, seconds);
    for (auto& graphic : _subGraphics)
        if (graphic) graphic->CrossFade(tint, seconds);
}

CustomButton::PressAnimation* CustomButton::Animation() {
    if (!_buttonAnimation || !UIManager::instance()) return nullptr;
    if (const auto animation = object().Get<PressAnimation>()) return animation.Get();
    const SheetPtr common = UIManager::instance()->commonButtonAnim();
    auto& animation = object().Add<PressAnimation>();
    animation.press = _pressAnimation ? _pressAnimation : common;
    animation.release = _releaseAnimation ? _releaseAnimation : common;
    return &animation;
}

void CustomButton::SetButtonReleaseAnimationLastFrame() {
    if (auto* animation = Animation()) animation->End();
}

}
