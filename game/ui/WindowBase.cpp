#include "game/ui/WindowBase.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"

namespace solvane {

std::string TextOrEntry(const std::string& text, const std::string& tableName, const std::string& key) {
    return !text.empty() || tableName.empty()
               ? text
               : LocalizeManager::instance()->GetLocalizedString(tableName, key);
}

void WindowTransition::PlayAnimation(std::string_view state) {
    if (!_animationPlayer) return;
    _isPlayAnim = true;
    // Also when the interface is hidden meanwhile: the buttons must not stay off.
    _animationPlayer->Play(state, {this, [this] { _isPlayAnim = false; }}, true);
}

void WindowTransition::Open() {
    object().SetActive(true);
    PlayAnimation("In");
    UIManager::instance()->SetButtonEnabled(false);
    _open_event.Raise();
    OnController();
    _is_open = true;
}

void WindowTransition::Close() {
    if (!IsActive() || _is_close) return;
    PlayAnimation("Out");
    UIManager::instance()->SetButtonEnabled(false);
    _close_event.Raise();
    _is_close = true;
}

void WindowTransition::OnFrame() {
    if (_is_open && IsFinishOpenAnimation()) FinishOpen();
    if (_is_close && IsFinishCloseAnimation()) FinishClose();
}

void WindowTransition::FinishOpen() {
    UIManager::instance()->SetButtonEnabled(true);
    _is_open = false;
    _finish_open_event.Raise();
}

void WindowTransition::FinishClose() {
    object().SetActive(false);
    UIManager::instance()->SetButtonEnabled(true);
    OffController();
    _is_close = false;
    _finish_close_event.Raise();
}

void WindowTransition::RemoveControllerData(bool removeOnly) {
    auto data = std::exchange(_controllerData, nullptr);
    if (auto owner = SolvaneActionsAssessor::instance(); owner && data)
        owner->RemoveControllerData(data, removeOnly);
}

void WindowTransition::RemoveAllEvent() {
    for (Event<>* event : {&_open_event, &_close_event, &_finish_open_event, &_finish_close_event})
        event->Clear();
}

void WindowTransition::InitializeButton(const Ref<CustomButton>& button,
                                        const WindowButtonParameter& parameter) {
    if (!button) return;
    UIManager::instance()->OpenPopupKeyGuide(&object());
    button->object().SetActive(parameter._enable);
    if (!parameter._enable) return;
    if (Rect* rect = Rect::Of(button->object()); rect && glm::length(parameter._size) >= 1e-5f)
        rect->size = parameter._size;
    if (auto label = button->object().GetInChildren<Label>())
        label->text = TextOrEntry(parameter._text, parameter._tableName, parameter._key);
    button->acbAssetAddress = parameter._cueSheetAddress;
    button->cueName = parameter._cueName;
}

}
