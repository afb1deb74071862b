#include "game/adventure/player/AdventureMenu.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"

namespace solvane {

static constexpr const char* controller_key = "Adv";

void AdventureMenu::OnCreate() {
    Adv_TapArea->AddClickEvent({this, &AdventureMenu::TapAreaAction});
    SkipButton->AddClickEvent({this, &AdventureMenu::SkipButtonAction});
}

void AdventureMenu::Begin(const AdventureScriptBlock&) {
    if (!controller) SetController();
}

void AdventureMenu::SetController() {
    using Input = ControllerData::UICommonType;
    controller = ControllerData::New(KeyGuideType::ADV, controller_key);
    controller->SetUICommonButton(Input::Decide, Adv_TapArea);
    controller->SetUICommonButton(Input::Sort, SkipButton);
    controller->SetFinished();
}

void AdventureMenu::End() {
    if (controller)
        SolvaneActionsAssessor::instance()->RemoveControllerData(std::exchange(controller, nullptr));
}

// Not while the picture changes, or the story leads on by itself.
static bool IsTapIgnored() {
    const auto fade = UIManager::instance()->GetFadeState();
    return fade == Fade::State::FadeIn || fade == Fade::State::FadeOut ||
           AdventureManager::instance()->IsIgnoreTap() || AdventureSkipController::instance()->IsSkipPopup;
}

void AdventureMenu::TapAreaAction() {
    if (IsTapIgnored()) return;
    const BlockRef block = AdventureManager::instance()->CurrentBlockData();
    if (!block) return;
    const auto window = object().GetInParents<AdventureMessageWindow>();
    if (block->autoNextBlock.enable) return window->RefuseTap();
    if (window->messageWindow->IsActive())
        SoundManager::instance()->PlayCRI("se_scn_dialogue", "Sound/scn", false);
    object().GetInParents<AdventureSceneProcessController>()->NextScript();
}

void AdventureMenu::SkipButtonAction() {
    const auto manager = AdventureManager::instance();
    if (!manager->CurrentBlockData() || manager->IsIgnoreUpdate || manager->IsIgnoreTap()) return;
    if (!AdventureSkipController::instance()->IsSkipPopup) AskToSkip().Forget();
}

Task<> AdventureMenu::AskToSkip() {
    const auto skip = AdventureSkipController::instance();
    skip->IsSkipPopup = true;
    CommonWindowInitData data;
    data._titleText = "スキップ";
    data._bodyText = "このストーリーをスキップしますか？";
    // The story may be seen over everything else.
    data._override_sorting_order = true;
    const Choice choice =
        co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
    if (IsDestroyed()) co_return;
    skip->IsSkipPopup = false;
    if (choice == Choice::Ok) object().GetInParents<AdventureSceneProcessController>()->Skip();
}

}
