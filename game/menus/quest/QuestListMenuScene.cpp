#include "game/menus/quest/QuestListMenuScene.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/input/ScrollControllerSetting.h"
#include "game/input/TabControllerSetting.h"
#include "game/menus/quest/QuestListInfoWindow.h"
#include "game/menus/quest/QuestListScrollView.h"
#include "game/ui/BackButton.h"
#include "game/ui/TipsButton.h"
#include "game/ui/TipsType.h"

namespace solvane {

static constexpr const char* CONTROLLER_NAME = "QuestList";

static Task<> LoadTexts() {
    std::vector<Task<>> tables;
    for (const char* table : {"QuestListMenu", "MainStoryQuestName", "MainQuestExplanation", "SubQuestName",
                              "SubQuestExplanation", "FieldName"})
        tables.push_back(LocalizeManager::instance()->LoadStringTableAsync(table));
    return WhenAll(tables);
}

Task<> QuestListMenuScene::Begin() {
    const auto sound = SoundManager::instance();
    const std::string sheet = "Sound/bgm_quest";
    sound->LoadCRI(sheet);
    sound->PlayStreamCRI("sv_bgm_quest", sheet, true, true, 1);
    co_await LoadTexts();
    const auto text = [](const char* key) {
        return LocalizeManager::instance()->GetLocalizedString("QuestListMenu", key);
    };
    _backButton->SetText(text("QUEST_LIST_BACK_BUTTON"));
    LeadBack(_backButton);
    _tipsButton->Initialize(TipsType::QuestListMenu,
                            [sound] { sound->CommonPlayCRI(SoundManager::CommonSEType::Close); });
    _quest_list_scroll_view->InitScrollView();
    _info_window->Initialize();
    _tab_bar->SetTextList(
        {text("QUEST_LIST_TAB_ACCEPT"), text("QUEST_LIST_TAB_POSSIBLE"), text("QUEST_LIST_TAB_IMPOSSIBLE")});
    _tab_bar->SetCallback({this, &QuestListMenuScene::ContractTabEvent});
    SetController();
    _tab_bar->Select(int(ContractType::Now));
    UIManager::instance()->OpenTipsWindow(TipsType::QuestListMenu, true);
    Open();
}

void QuestListMenuScene::ContractTabEvent(int tab) {
    const auto type = ContractType(tab);
    _quest_data = GetQuestList(type);
    CustomScrollView::Items items;
    for (const QuestListData& quest : _quest_data) {
        auto item = std::make_shared<QuestListScrollItemData>();
        item->_quest_id = quest.quest_id;
        item->_quest_name = quest.quest_name;
        items.push_back(std::move(item));
    }
    _quest_list_scroll_view->UpdateScrollView(std::move(items),
                                              {this, &QuestListMenuScene::UpdateQuestInfoWindow});
    cursor_->SetIndex(0);
    if (_quest_data.empty())
        _info_window->DisplayNonQuestContent(type);
    else
        UpdateQuestInfoWindow(0);
}

void QuestListMenuScene::UpdateQuestInfoWindow(int index) {
    cursor_->SetIndex(index);
    _info_window->UpdateQuestInfo(_quest_data.at(size_t(index)), ContractType(_tab_bar->GetIndex()));
}

void QuestListMenuScene::SetController() {
    using Type = ControllerData::UICommonType;
    const auto data = ControllerData::New(KeyGuideType::QuestList, CONTROLLER_NAME);
    const auto press = [&](Type type, const Ref<CustomButton>& button) {
        data->SetUICommonButton(type, button, &button->object());
    };
    press(Type::Cancel, _backButton->GetButton());
    press(Type::West, _info_window->_move_button);
    press(Type::Option, _tipsButton->_button);
    tabs_ = Make<TabControllerSetting>(_tab_bar);
    data->SetUICommonAction(Type::ChangeTabRight, {this, [this] { tabs_->SelectNextTab(); }});
    data->SetUICommonAction(Type::ChangeTabLeft, {this, [this] { tabs_->SelectBackTab(); }});
    cursor_ = std::make_shared<ScrollControllerSetting>(_quest_list_scroll_view, data.get());
    cursor_->ClickEachCell();
    data->SetScrollController(cursor_);
    data->SetFinished();
}

void QuestListMenuScene::OnRemove() {
    if (const auto input = SolvaneActionsAssessor::instance()) input->RemoveControllerData(CONTROLLER_NAME);
}

}
