#include "game/adventure/engine/AdventureSelectController.h"

#include "game/adventure/engine/AdventureLogController.h"
#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureMenu.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"

namespace solvane {

static constexpr const char* controller_key = "AdvSelect";

void AdventureSelectController::PlayableUpdate(float in_delta_time) {
    const auto manager = AdventureManager::instance();
    waited_seconds += in_delta_time;
    if (selectedMessage) {
        // Keep the choice on the screen for a moment, so that the player sees it.
        constexpr float stay = 1;
        if (waited_seconds < stay) return;
        const ScriptSelectMessage said = *std::exchange(selectedMessage, std::nullopt);
        manager->adventureLogController->AddLog("", said.MES);
        DeleteSelectBottuns();
        manager->StartScriptTask(said.ID).Forget();
        return;
    }
    const BlockPtr block = manager->CurrentBlockData();
    if (!block || block->select.empty() || IsSelecting()) return;
    // Don't wait for the voice: the player may answer while the question is still spoken.
    const auto player = manager->adventureSceneController;
    if (!player->IsStepping() && !player->IsBlockRunning()) CreateSelectButtonList(block->select);
}

void AdventureSelectController::CreateSelectButtonList(const std::vector<ScriptSelectMessage>& choices) {
    buttonRoot->SetActive(true);
    waited_seconds = 0;
    for (const ScriptSelectMessage& choice : choices) {
        AdventureManager::instance()->LoadAhead(choice.ID);
        AdventureSelectButton& made = button.Instantiate(*buttonRoot);
        made.MessageText->text = choice.MES;
        made.picked->SetActive(false);
        made.button->AddClickEvent({this, [this, choice, &made] { selectedButton(choice, made); }});
        buttons.emplace_back(&made);
    }
    SetController();
}

void AdventureSelectController::SetController() const {
    if (!IsSelecting()) return;
    auto data = ControllerData::New(KeyGuideType::PopupCursol, controller_key);
    buttonRoot->GetOrAdd<PageCursor>().BindInputs(*data);
    data->SetUICommonButton(ControllerData::UICommonType::North,
                            object().GetInParents<AdventureMenu>()->CloseButton);
    data->SetFinished();
}

void AdventureSelectController::DeleteSelectBottuns() {
    selectedMessage.reset();
    if (!IsSelecting()) return;
    for (const auto& choice : std::exchange(buttons, {}))
        if (choice) SceneObject::Remove(&choice->object());
    buttonRoot->SetActive(false);
    SolvaneActionsAssessor::instance()->RemoveControllerData(controller_key);
}

void AdventureSelectController::OnRemove() {
    if (const auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(controller_key);
}

void AdventureSelectController::selectedButton(ScriptSelectMessage choice, AdventureSelectButton& taken) {
    // Ignore taps right after the choices appear: the player may still be tapping through the talk.
    constexpr float unseen = 0.4f;
    if (!selectedMessage && waited_seconds < unseen) return;
    // Mark only the newest choice: the player can change the answer while the buttons are shown.
    for (const auto& other : buttons)
        other->picked->SetActive(other == &taken);
    if (!selectedMessage) waited_seconds = 0;
    selectedMessage = std::move(choice);
}

}
