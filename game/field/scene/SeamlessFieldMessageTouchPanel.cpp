/*
 * Leads taps, the back key and the gamepad to two actions: advancing the talk and asking whether
 * to skip it. OnCreate binds the ways to skip, while AddEvent and SetController bind the rest.
 * AddEvent must run before a skip is confirmed, because AskForSkip then calls `_skipEvent`.
 */
#include "game/field/scene/SeamlessFieldMessageTouchPanel.h"

#include "game/core/AndroidBackKeyManager.h"
#include "game/core/UIManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

void SeamlessFieldMessageTouchPanel::OnCreate() {
    const Callback<> skip(this, &SeamlessFieldMessageTouchPanel::SkipPopup);
    AndroidBackKeyManager::instance()->AddEvent(skip);
    skip_button->AddClickEvent(skip);
}

void SeamlessFieldMessageTouchPanel::OnRemove() {
    if (const auto keys = AndroidBackKeyManager::instance()) keys->RemoveEvent(this);
    // The name is empty if SetController was never called, and then there is no gamepad data to
    // remove.
    const auto input = SolvaneActionsAssessor::instance();
    if (input && !controller_name.empty()) input->RemoveControllerData(controller_name);
}

void SeamlessFieldMessageTouchPanel::AddEvent(Callback<> in_touch, Callback<> in_skip) {
    _button->AddClickEvent(std::move(in_touch));
    _skipEvent = std::move(in_skip);
}

void SeamlessFieldMessageTouchPanel::SetController(std::string in_name, ControllerData::UICommonType in_input,
                                                   Callback<> in_touch) {
    // Keep the name, because OnRemove needs it to remove the same data.
    controller_name = std::move(in_name);
    const auto data = ControllerData::New(KeyGuideType::None, controller_name);
    // The confirm button always advances the talk, too.
    for (const auto input : {in_input, ControllerData::UICommonType::Decide})
        data->SetUICommonAction(input, in_touch);
    data->SetUICommonButton(ControllerData::UICommonType::Cancel, skip_button);
    data->SetFinished();
}

Task<> SeamlessFieldMessageTouchPanel::AskForSkip() {
    CommonWindowInitData data("Menu", "SEAMLESS_MESSAGE_SKIP_TITLE", "SEAMLESS_MESSAGE_SKIP_BODY");
    data._button1Parameter._key = "NO";
    data._button2Parameter._key = "YES";
    // The panel may be removed while the window waits for an answer, so check that before using
    // `_skipEvent`.
    if (co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok && !IsDestroyed()) _skipEvent();
}

}
