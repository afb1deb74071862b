#include "game/menus/daily/DailyQuestSkipPopup.h"

#include "game/core/SoundManager.h"
#include "game/menus/daily/DailyQuestRewardList.h"

namespace solvane {

// The question

void DailyQuestSkipPopup::Initialize(const DailyQuestSkipPopupInitData& data) {
    CommonWindowInitData window;
    window._titleTableName = "DailyQuestMenu";
    window._titleKey = "DAILY_QUEST_SKIP_CHECK_TITLE";
    window._bodyText = GetDailyQuestText("DAILY_QUEST_IS_SKIP", {data._skipCount});
    window._button1Parameter._cueName = window._backButtonParameter._cueName = "se_sys_menu_cancel";
    Initialize(window);
    _tryCount.Show(data._maxSkipCount, data._skipCount);
    _skipTicketCount.Show(data._skipTicketCount, data._skipCount);
}

// The answer

void DailyQuestSkipResultPopup::Initialize(const std::vector<ClientAPI::IoItemResult>& rewards) {
    CommonWindowInitData window;
    window._titleTableName = "DailyQuestMenu";
    window._titleKey = "DAILY_QUEST_SKIP_RESULT_TITLE";
    window._button1Parameter._key = "CLOSE";
    window._button2Parameter._enable = false;
    window._controller_button1 = ControllerData::UICommonType::Decide;
    Initialize(window);
    ClientAPI::IoItemResult all;
    for (size_t i = 0; i < rewards.size(); ++i) {
        AddRewards(fmt::format("{}回目", i + 1), rewards[i].addItemList);
        all.Add(rewards[i]);
    }
    AddRewards("合計", all.addItemList);
}

void DailyQuestSkipResultPopup::AddRewards(std::string title,
                                           const std::vector<ClientAPI::InsItemData>& items) {
    _resultList->AddTitle(std::move(title));
    DailyQuestRewardList::Rewards icons;
    for (const ClientAPI::InsItemData& item : MergeRewards(items))
        icons.push_back(std::make_shared<QuestRewardIcon::Data>(item, false));
    if (!icons.empty()) _resultList->AddRewards(icons);
}

void DailyQuestSkipResultPopup::Open() {
    SoundManager::instance()->PlayCRI("se_sys_stt_kyouka_resault", "Sound/status", false);
    CommonWindow::Open();
    _resultList->Show();
}

void DailyQuestSkipResultPopup::FinishOpen() {
    _resultList->ShowLastTitle();
    CommonWindow::FinishOpen();
}

void DailyQuestSkipResultPopup::SetupController(ControllerData& data) {
    data.SetScrollArea(_resultList->object().Get<ScrollView>());
}

}
