/*
 * Runs the quest list menu. Begin starts the music, prepares the texts, connects the tabs, the
 * list and the info window, and then opens the scene. A tab change goes through ShowTab, which
 * builds the rows anew from the player's data and shows the first one. Choosing a row updates the
 * info window, whose button starts Move. The current tab isn't stored here but read from the tab
 * bar whenever it is needed.
 */
#include "game/menus/quest/QuestListMenuScene.h"

#include "game/adventure/engine/AdventureDownloadVoice.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/quest/GoToQuest.h"
#include "game/ui/CommonTabBar.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

void QuestListCell::Show(const QuestListData& quest) {
    _quest_text->text = quest.quest_name;
    const auto game = GameDataAccessor::instance();
    const auto state = game->GetQuestStatusParameter(quest.quest_id);
    // A quest without a saved state counts as unopened, so it gets the badge for new quests.
    const auto status = state ? QuestStatusType(state->status) : QuestStatusType::Unopened;
    _badge_image->SetActive(status == QuestStatusType::Unopened);
    _clear_badge_image->SetActive(status == QuestStatusType::Clear);
    // This doesn't change the badge set above, which follows the quest's status and not whether
    // the player has seen it. Without badge data, nothing is recorded.
    if (auto& seen = game->badge->info) seen->quest_list.AddConfirmed(quest.quest_id);
}

Task<> QuestListMenuScene::Begin() {
    const auto sound = SoundManager::instance();
    const std::string sheet = "Sound/bgm_quest";
    sound->LoadCRI(sheet);
    sound->PlayStreamCRI("sv_bgm_quest", sheet, true, true, 1);
    // Has to finish before a tab is shown, because the rows and the info window take their texts
    // from these tables.
    co_await Prepare(KeyGuideType::QuestList,
                     {"QuestListMenu", "MainStoryQuestName", "MainQuestExplanation", "SubQuestName",
                      "SubQuestExplanation", "FieldName"},
                     "QUEST_LIST_BACK_BUTTON");
    _tipsButton->Initialize(TipsType::QuestListMenu,
                            [sound] { sound->CommonPlayCRI(SoundManager::CommonSEType::Close); });
    _info_window->Initialize();
    _info_window->_move_button->AddClickEvent({this, [this] { RunExclusive([this] { return Move(); }); }});
    _list->chosen = {this,
                     [this](const QuestListData& quest) { _info_window->UpdateQuestInfo(quest, Tab()); }};
    _tab_bar->SetTextList(
        {Text("QUEST_LIST_TAB_ACCEPT"), Text("QUEST_LIST_TAB_POSSIBLE"), Text("QUEST_LIST_TAB_IMPOSSIBLE")});
    _tab_bar->SetCallback({this, [this](int) { ShowTab(); }});
    // Comes after SetCallback, because the first list is filled by ShowTab, which is reached only
    // through that callback.
    _tab_bar->Select(int(ContractType::Now));
    Open();
}

void QuestListMenuScene::OnOpened() {
    MenuSceneBase::OnOpened();
    UIManager::instance()->OpenTipsWindow(TipsType::QuestListMenu, true);
}

ContractType QuestListMenuScene::Tab() const { return ContractType(_tab_bar->GetIndex()); }

void QuestListMenuScene::ShowTab() {
    _list->Set(GetQuestList(Tab()));
    _list->MoveCursor(0);
    // An empty tab has no current row, so the info window shows its message instead.
    if (const QuestListData* quest = _list->Current())
        _info_window->UpdateQuestInfo(*quest, Tab());
    else
        _info_window->DisplayNonQuestContent(Tab());
}

Task<> QuestListMenuScene::Move() {
    log::Info("目的地に遷移");
    // A copy, not a reference into the list: the quest stays valid while this coroutine waits,
    // even if the rows are replaced meanwhile.
    const QuestListData quest = _list->RequireCurrent();
    AdventureVoiceDLInfoSetting::SettingDL();
    co_await GoToQuest(quest.quest_id, quest.quest_type, quest.destination_field_id);
}

void QuestListMenuScene::SetupController(ControllerData& data) {
    data.SetTabs(_tab_bar);
    data.SetUICommonButton(ControllerData::UICommonType::West, _info_window->_move_button,
                           &_info_window->_move_button->object());
}

}
