#include "game/menus/home/HomeScene.h"

#include "engine/ui/Canvas.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/menus/home/HomeBadges.h"
#include "game/menus/home/HomeBanners.h"
#include "game/menus/home/MenuLessons.h"
#include "game/menus/home/PlayerStatus.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/PlayLogger.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CounterWidgets.h"
#include "game/ui/SystemUI.h"
#include "game/ui/TutorialMaskOrganizer.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {
namespace {

using UICommonType = ControllerData::UICommonType;

constexpr const char* ControllerKeyName = "Home";

}

Task<> HomeScene::Begin() {
    SetCanvasEnabled(false);
    co_await SystemRootInitializeTask();
    PlayLogger::instance()->AddLog("Home", 1);
    const auto ui = UIManager::instance();
    ui->SetButtonEnabled(false);
    ui->FadeOut(0);
    BrightnessManager::instance()->SetBrightnessEnabled(false);
    // This scene enters the history only once it has loaded.
    IsBackFromContentMenu = SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_ ==
                            SceneManager::Scene::MULTI_COOP;
    SetCanvasEnabled(true);
    _playerStatus->Update();
    _badges->SetButtonBadgeInactive();
    _mainStoryLabel->Setup();
    FreeModeButtonLock();
    _mainStoryButton->AddClickEvent({this, &HomeScene::PlayNextStory});
    _partyButton->AddClickEvent([] { MenuManager::instance()->Open(MenuScene::Party); });
    _partyUpgradeMenuAnimationPlayer->object().SetActive(false);
    _partyUpgradeButton->AddClickEvent({this, [this] {
                                            SetActivePartyAndUpgradeButtonGroup(
                                                !_partyUpgradeMenuAnimationPlayer->object().ActiveSelf());
                                        }});
    SetHomeDefaultController();
    ui->SetButtonEnabled(true);
    ui->SystemUI()->DisplayLoadScreen(false);
    ui->FadeIn(0);
    PlayBgm();
}

void HomeScene::PlayNextStory() {
    const int current = QuestUtility::GetCurrentMainQuest();
    const int next = current != 0 ? current : QuestUtility::GetLatestMainQuest();
    // What is announced has no steps yet.
    if (!MasterDataAccessor::instance()->GetQuestStepMaster(next, 1)) return;
    if (!_leaving || _leaving.IsDone()) _leaving = PlayStory(next);
}

void HomeScene::OnFrame() {
    if (state_machine) state_machine->Update();
}

void HomeScene::OnRemove() {
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(ControllerKeyName);
    const auto data = GameDataAccessor::instance();
    const auto sound = SoundManager::instance();
    if (!data || !sound) return;
    if (!std::exchange(data->system->no_stop_sound, false)) sound->StopCRI(true, 1);
}

void HomeScene::SetCanvasEnabled(bool enabled) {
    for (const auto& canvas : _canvasList)
        canvas->SetEnabled(enabled);
}

void HomeScene::SetRootCanvasEnabled(bool enabled) { _rootCanvas->SetEnabled(enabled); }

void HomeScene::PlayBgm() {
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true, true, 1);
}

void HomeScene::SetActivePartyAndUpgradeButtonGroup(bool shown) {
    SceneObject& group = _partyUpgradeMenuAnimationPlayer->object();
    if (group.ActiveSelf() == shown) return;
    const auto ui = UIManager::instance();
    ui->SetButtonEnabled(false);
    if (shown) {
        group.SetActive(true);
        _partyUpgradeMenuAnimationPlayer->Play("In", {this, [this] {
                                                          UIManager::instance()->SetButtonEnabled(true);
                                                          _tutorialMaskOrganizer->NextStep();
                                                      }});
        SetPartyUpgradeController();
    } else {
        _partyUpgradeMenuAnimationPlayer->Play(
            "Out", {this, [this] {
                        _partyUpgradeMenuAnimationPlayer->object().SetActive(false);
                        UIManager::instance()->SetButtonEnabled(true);
                    }});
        SetHomeDefaultController();
    }
}

void HomeScene::SetHomeDefaultController() {
    const auto place = [](const auto& part) { return Ref<SceneObject>(&part->object()); };
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid({{place(_infoButton), place(_diaShopButton), place(_questListButton)},
                   {place(_presentButton), place(_partyUpgradeButton), place(_gachaButton)},
                   {place(_missionButton), place(_shopButton), place(_contentButton)},
                   {place(_banners->_eventBannerList), place(_storyContinuationButton)},
                   {place(_banners->_bannerList), place(_mainStoryButton)}});
    list->OnSelecte(Ref<ControllerBase>(_mainStoryButton));
    auto data = ControllerData::New(KeyGuideType::Home, ControllerKeyName);
    data->SetListControllerData(list);
    data->SetUICommonButton(UICommonType::North, _subMenuButton);
    data->SetUICommonAction(UICommonType::ChangeTabRight, {this, [this] { ScrollBanners(1); }});
    data->SetUICommonAction(UICommonType::ChangeTabLeft, {this, [this] { ScrollBanners(-1); }});
    data->SetUICommonButton(UICommonType::RightStickPress, _playerStatus->_moneyAndGemInfo->GetButton());
    data->SetFinished();
}

void HomeScene::ScrollBanners(int by) {
    const auto data = SolvaneActionsAssessor::instance()->GetCurrentControllerData();
    const auto list = data ? data->ListControllData() : nullptr;
    const auto* banners = list ? dynamic_cast<BannerList*>(list->GetCurrentBase().Get()) : nullptr;
    if (banners) (by > 0 ? banners->_rightButton : banners->_leftButton)->ClickEventController();
}

void HomeScene::SetPartyUpgradeController() {
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid({{&_memberButton->object()},
                   {&_styleButton->object()},
                   {&_equipButton->object()},
                   {&_partyButton->object()}});
    auto data = ControllerData::New(KeyGuideType::PartyUpgrade, ControllerKeyName);
    data->SetListControllerData(list);
    data->SetUICommonButton(UICommonType::Cancel, _partyUpgradeButton);
    data->SetFinished();
}

bool HomeScene::IsUnlockFreeMode() const {
    const auto data = GameDataAccessor::instance();
    return data->IsEndTutorial(TipsType::TutorialStyleUpgradeEnd) ||
           data->IsEndTutorial(TipsType::TutorialFreeModeEnd);
}

// It can be pressed all the same, and tells why it is locked.
void HomeScene::FreeModeButtonLock() {
    _freeModeLockAnimationPlayer->object().SetActive(!IsUnlockFreeMode());
}

void HomeScene::TutorialStart() {
    const MenuLesson* lesson = MenuLesson::Due();
    if (!lesson) return;
    _tutorialMaskOrganizer->Open(lesson->id);
    if (lesson->end != TipsType::TutorialFreeModeEnd) return;
    _freeModeLockAnimationPlayer->object().SetActive(true);
    _freeModeLockAnimationPlayer->Play("Release", {this, &HomeScene::FreeModeButtonLock});
    SoundManager::instance()->PlayCRI("se_sys_menu_content_release", SoundManager::MENU_SHEET, false);
}

Task<> HomeScene::TutorialEnd() {
    // That lesson is only told.
    const MenuLesson* lesson = MenuLesson::Due();
    if (lesson && lesson->end == TipsType::TutorialFreeModeEnd)
        co_await TutorialMaskOrganizer::Utility::TutorialComplete(TipsType::TutorialFreeModeEnd);
    _tutorialMaskOrganizer->Release();
}

}
