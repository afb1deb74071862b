#include "game/adventure/player/AdventureMenu.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/AdventureSkipController.h"
#include "game/adventure/player/AdventureAutoNext.h"
#include "game/adventure/player/AdventureMessageWindow.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/SoundOptionPopup.h"

namespace solvane {

static void PlayChoose() { SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Choose); }

void AdventureMenu::OnCreate() {
    Adv_TapArea->AddClickEvent({this, &AdventureMenu::TapAreaAction});
    AutoButton->AddClickEvent({this, &AdventureMenu::AutoButtonAction});
    SkipButton->AddClickEvent({this, &AdventureMenu::SkipButtonAction});
    VolumeOption->AddClickEvent({this, &AdventureMenu::VolumeOptionButtonAction});
    FullScreenButton->AddClickEvent({this, &AdventureMenu::FullScreenButtonAction});
    CloseButton->AddClickEvent({this, &AdventureMenu::MenuCloseAction});
    auto_mark->SetActive(false);
    ShowMenu(false);
}

void AdventureMenu::Begin(const AdventureScriptBlock&) {
    if (!controller) SetController();
}

void AdventureMenu::End() {
    RemoveController();
    ShowMenu(false);
    uiCanvas->SetActive(false);
}

// Going on

void AdventureMenu::TapAreaAction() {
    if (fullScreen) return fullScreenAction(false);
    const auto fade = UIManager::instance()->GetFadeState();
    const auto manager = AdventureManager::instance();
    const BlockRef block = manager->CurrentBlockData();
    // Not while the picture changes, or the story leads on by itself.
    if (!block || fade == Fade::State::FadeIn || fade == Fade::State::FadeOut || IsMenuIgnored()) return;
    const auto window = object().GetInParents<AdventureMessageWindow>();
    if (block->autoNextBlock.enable) return window->RefuseTap();
    if (window->messageWindow->IsActive())
        SoundManager::instance()->PlayCRI("se_scn_dialogue", "Sound/scn", false);
    manager->adventureSceneController->NextScript();
}

void AdventureMenu::AutoButtonAction() {
    if (IsMenuIgnored()) return;
    PlayChoose();
    bool& is_auto = object().GetInParents<AdventureAutoNext>()->autoNextText;
    is_auto = !is_auto;
    auto_mark->SetActive(is_auto);
}

// The menu

bool AdventureMenu::IsMenuIgnored() const {
    const auto manager = AdventureManager::instance();
    return manager->IsIgnoreUpdate || manager->IsIgnoreTap() || !manager->CurrentBlockData() ||
           AdventureSkipController::instance()->IsSkipPopup;
}

void AdventureMenu::ShowMenu(bool in_open) {
    closeMenu = in_open;
    for (const auto& button : {VolumeOption, FullScreenButton})
        button->object().SetActive(closeMenu);
}

void AdventureMenu::MenuCloseAction() {
    PlayChoose();
    ShowMenu(!closeMenu);
    SetController();
}

void AdventureMenu::fullScreenAction(bool in_full) {
    if (in_full && IsMenuIgnored()) return;
    PlayChoose();
    fullScreen = AdventureManager::instance()->IsIgnoreUpdate = in_full;
    uiCanvas->SetActive(!in_full);
    SetController();
}

void AdventureMenu::SkipButtonAction() {
    if (!IsMenuIgnored()) AskToSkip().Forget();
}

Task<> AdventureMenu::AskToSkip() {
    const auto skip = AdventureSkipController::instance();
    skip->IsSkipPopup = true;
    PlayChoose();
    CommonWindowInitData data;
    data._titleText = "スキップ";
    data._bodyText = "このストーリーをスキップしますか？";
    // The story may be seen over everything else.
    data._override_sorting_order = true;
    const Choice choice =
        co_await UIManager::instance()->Ask(std::move(data), CommonWindow::WindowType::Small);
    if (IsDestroyed()) co_return;
    skip->IsSkipPopup = false;
    if (choice == Choice::Ok) AdventureManager::instance()->adventureSceneController->Skip();
}

void AdventureMenu::VolumeOptionButtonAction() {
    if (!IsMenuIgnored()) SetVolume().Forget();
}

Task<> AdventureMenu::SetVolume() {
    PlayChoose();
    CommonWindowInitData data;
    data._titleText = "サウンド設定";
    const auto popup = co_await CreatePopup<SoundOptionPopup>("Adventure/SoundPopup", uiCanvas, data);
    const auto manager = AdventureManager::instance();
    manager->IsIgnoreUpdate = true;
    co_await popup->Ask();
    if (manager) manager->IsIgnoreUpdate = false;
}

// Gamepad and keyboard

void AdventureMenu::SetController() {
    using Input = ControllerData::UICommonType;
    RemoveController();
    controller = ControllerData::New(fullScreen  ? KeyGuideType::None
                                     : closeMenu ? KeyGuideType::ADVMenu
                                                 : KeyGuideType::ADV,
                                     "Adv");
    if (fullScreen) {
        controller->SetUICommonButton(Input::Cancel, Adv_TapArea);
    } else if (closeMenu) {
        auto list = std::make_shared<ListControllerData>();
        list->SetGrid({{&AutoButton->object(), &SkipButton->object(), &VolumeOption->object(),
                        &FullScreenButton->object()}});
        controller->SetListControllerData(std::move(list));
    } else {
        controller->SetUICommonButton(Input::Decide, Adv_TapArea);
        controller->SetUICommonButton(Input::Filter, AutoButton);
        controller->SetUICommonButton(Input::Sort, SkipButton);
    }
    if (!fullScreen) controller->SetUICommonButton(Input::North, CloseButton);
    controller->SetFinished();
}

void AdventureMenu::RemoveController() {
    const auto input = SolvaneActionsAssessor::instance();
    if (auto old = std::exchange(controller, nullptr); old && input) input->RemoveControllerData(old);
}

}
