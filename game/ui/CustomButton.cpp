#include "game/ui/CustomButton.h"

#include "engine/core/Global.h"
#include "engine/core/Time.h"
#include "game/core/MenuPage.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/ui/UISimpleAnimationPlayer.h"
#include "game/ui/WindowBase.h"

namespace solvane {
namespace {

struct Turn {
    Ref<Object> owner;
    bool is_hold = true;
};

struct ButtonGate {
    Ref<CustomButton> _currentButton;
    // No button answers in the frame of a click.
    int64_t clickFrame = -1;
    // The newest at the end.
    std::vector<std::weak_ptr<const Turn>> turns;
    CustomButton::InputTurn switched_off;
    bool IsClickable() const { return clickFrame != Time::Frame(); }
};
Global<ButtonGate> buttonGate;

}

static CustomButton::InputTurn Take(const Ref<Object>& owner, bool is_hold) {
    auto turn = std::make_shared<const Turn>(owner, is_hold);
    buttonGate->turns.push_back(turn);
    return turn;
}

CustomButton::InputTurn CustomButton::HoldInput(const Ref<Object>& holder) { return Take(holder, true); }
CustomButton::InputTurn CustomButton::LetAnswer(const Ref<Object>& asker) { return Take(asker, false); }

void CustomButton::SetInputEnable(bool enabled) {
    buttonGate->switched_off = enabled ? nullptr : HoldInput(UIManager::instance());
}

bool CustomButton::InputEnabled() {
    auto& turns = buttonGate->turns;
    std::erase_if(turns, [](const auto& given) {
        const auto turn = given.lock();
        return !turn || !turn->owner;
    });
    return turns.empty() || !turns.back().lock()->is_hold;
}

void CustomButton::RemoveAllEvent() {
    for (Event<>* event :
         {&clicked, &_onDownEvent, &_onUpEvent, &_onLongTapEvent, &_onSelectEvent, &_onDeselectEvent})
        event->Clear();
}

void CustomButton::OnPointerDown(const PointerEvent& event) {
    if (!InputEnabled() || !buttonGate->IsClickable() || !IsActiveAndInteractable() ||
        buttonGate->_currentButton)
        return;
    buttonGate->_currentButton = this;
    _click = false;
    if (auto* player = Animations()) player->Play("press");
    Button::OnPointerDown(event);
    _longTapTimer = 0;
    _longTapped = false;
    _onDownEvent.Raise();
}

void CustomButton::OnPointerUp(const PointerEvent& event) {
    if (buttonGate->_currentButton != this) return;
    // Whatever has become of the button under the finger, the next one may be pressed.
    buttonGate->_currentButton = nullptr;
    _longTapTimer = -1;
    Button::OnPointerUp(event);
    if (auto* player = Animations()) player->Play("release");
    if (!IsActiveAndInteractable()) return;
    _click = true;
    _onUpEvent.Raise();
}

void CustomButton::OnPointerExit(const PointerEvent& event) {
    Button::OnPointerExit(event);
    if (buttonGate->_currentButton != this) return;
    OnPointerUp(event);
    _click = false;
}

void CustomButton::OnPointerClick(const PointerEvent&) {
    if (!std::exchange(_click, false) || _longTapped) return;
    if (InputEnabled() && buttonGate->IsClickable() && IsActiveAndInteractable()) Fire();
}

void CustomButton::ClickEventController() {
    if (!InputEnabled() || !buttonGate->IsClickable() || !IsActiveAndInteractable()) return;
    // A finger that is still on it doesn't click once more.
    _click = false;
    if (auto* player = Animations()) player->Play("press", {this, [player] { player->Play("release"); }});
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
    _onLongTapEvent.Raise();
}

void CustomButton::OnDisable() {
    Button::OnDisable();
    if (buttonGate->_currentButton == this) buttonGate->_currentButton = nullptr;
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

void CustomButton::ShowState(State state, bool atOnce) {
    Button::ShowState(state, atOnce);
    for (auto& graphic : _subGraphics)
        if (graphic) graphic->CrossFade(tints[size_t(state)], atOnce ? 0 : fadeSeconds);
}

UISimpleAnimationPlayer* CustomButton::Animations() {
    if (!_buttonAnimation || !UIManager::instance()) return nullptr;
    auto states = object().Get<StateAnimation>();
    if (!states) states = &object().Add<StateAnimation>();
    if (!states->Find("press")) {
        SheetRef common = UIManager::instance()->commonButtonAnim();
        SheetRef press = _pressAnimation ? _pressAnimation : common;
        SheetRef release = _releaseAnimation ? _releaseAnimation : common;
        // The way back on the same one runs backwards.
        states->AddState("press", press).AddState("release", release, press == release ? -1 : 1);
    }
    auto player = object().Get<UISimpleAnimationPlayer>();
    return player ? player.Get() : &object().Add<UISimpleAnimationPlayer>();
}

void CustomButton::SetButtonReleaseAnimationLastFrame() {
    if (auto* player = Animations()) player->SetLastFrame("release");
}

}
