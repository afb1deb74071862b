#include "game/field/main/ChoicesManager.h"

#include "engine/ui/Label.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

static constexpr const char* controllerName = "FreeTalkChoices";

Task<> ChoicesManager::InitChoicesData(Choices choiceData) {
    RemoveController();
    ClickEventRemove();
    for (size_t place = 0; place < rows.size(); ++place) {
        const Row& row = rows[place];
        const bool isOffered = place < choiceData.size();
        row.button->object().SetActive(isOffered);
        if (!isOffered) continue;
        row.text->text = choiceData[place].first;
        row.button->AddClickEvent({this, [this, action = choiceData[place].second] { Choose(action); }});
    }
    // Wait a frame: the caller activates this object only after calling this function.
    if (!co_await showRequest_.Await(NextFrame())) co_return;
    SetController();
    pressLock_ = CustomButton::LockInput(this);
    debounce_.emplace();
}

void ChoicesManager::OnFrame() {
    if (pressLock_ && debounce_->IsOver()) pressLock_ = nullptr;
}

void ChoicesManager::Choose(const Callback<>& action) {
    ClickEventRemove();
    // Remove the controller before the action, which may show the next choices.
    RemoveController();
    action();
}

void ChoicesManager::SetController() {
    auto data = ControllerData::New(KeyGuideType::None, controllerName);
    auto& cursor = object().GetOrAdd<PageCursor>();
    // Begin on the first row, not on the one that was chosen last.
    cursor.MoveTo(rows.front().button);
    cursor.BindInputs(*data);
    data->SetFinished();
}

void ChoicesManager::RemoveController() {
    showRequest_.Clear();
    pressLock_ = nullptr;
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(controllerName);
}

void ChoicesManager::ClickEventRemove() {
    for (const Row& row : rows)
        row.button->RemoveAllEvent();
}

}
