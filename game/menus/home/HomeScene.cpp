#include "game/menus/home/HomeScene.h"

#include "game/core/LocalizeManager.h"
#include "game/core/MenuManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/ListControllerData.h"
#include "game/quest/PlayStory.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/SystemUI.h"

namespace solvane {

static constexpr const char* ControllerKeyName = "Home";

Task<> HomeScene::Begin() {
    co_await SystemRootInitializeTask();
    co_await ShowStory();
    _mainStoryButton->AddClickEvent({this, &HomeScene::PlayNextStory});
    _partyButton->AddClickEvent([] { MenuManager::instance()->Open(MenuScene::Party); });
    SetHomeDefaultController();
    const auto ui = UIManager::instance();
    ui->SetButtonEnabled(true);
    ui->SystemUI()->DisplayLoadScreen(false);
    ui->FadeIn(0);
    SoundManager::instance()->PlayStreamCRI("sv_bgm_home", "Sound/bgm_home", true);
}

Task<> HomeScene::ShowStory() {
    const int current = QuestUtility::GetCurrentMainQuest();
    const int next = current != 0 ? current : QuestUtility::GetLatestMainQuest();
    const auto master = MasterDataAccessor::instance();
    const auto quest = master->GetMainQuestMaster(next);
    // What is announced has no steps yet.
    const bool is_there = quest && master->GetQuestStepMaster(next, 1);
    _nextStory = is_there ? next : 0;
    _mainStoryButton->interactable = is_there;
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync("MainStoryQuestName");
    _mainStoryLabel->text = is_there ? texts->GetLocalizedString("MainStoryQuestName", quest->nameId) : "";
}

void HomeScene::PlayNextStory() {
    if (!_leaving || _leaving.IsDone()) _leaving = PlayStory(_nextStory);
}

void HomeScene::SetHomeDefaultController() const {
    auto list = std::make_shared<ListControllerData>();
    list->SetGrid({{&_mainStoryButton->object()}, {&_partyButton->object()}});
    auto data = ControllerData::New(KeyGuideType::None, ControllerKeyName);
    data->SetListControllerData(list);
    data->SetFinished();
}

void HomeScene::OnRemove() {
    if (auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(ControllerKeyName);
    if (auto sound = SoundManager::instance()) sound->StopBGM(true, 1);
}

}
