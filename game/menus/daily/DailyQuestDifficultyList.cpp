#include "game/menus/daily/DailyQuestDifficultyList.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/menus/daily/DailyQuestDifficultyDetails.h"
#include "game/menus/daily/DailyQuestTexts.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/BackButton.h"

namespace solvane {

static bool IsCleared(int quest_id) {
    const auto* status = GameDataAccessor::instance()->GetQuestStatusParameter(quest_id);
    return status && status->status == int(QuestStatusType::Clear);
}

// The cell of a difficulty

void DailyQuestDifficultyListCellView::UpdateData(const CustomScrollItem& item) {
    const auto& data = dynamic_cast<const DailyQuestDifficultyListCellData&>(*item);
    _difficultyStars->text = GetDifficultyStars(data._masterData->difficultyType);
    _clearImage->SetActive(data._isClear);
    const bool is_closed = bool(data._openConditionsMasterData);
    _mask->SetActive(is_closed);
    if (is_closed)
        _maskLabel->text =
            GetDailyQuestText("DAILY_QUEST_OPEN_CONDITION", {data._openConditionsMasterData->difficultyType});
    _cell_button->interactable = !is_closed;
    // Record that the player has seen this difficulty: the home screen shows a badge while there are unseen
    // ones.
    if (auto& seen = GameDataAccessor::instance()->badge->info)
        seen->daily_quest.AddConfirmed(data._masterData->dailyQuestId);
}

void DailyQuestDifficultyListCellView::ChangeFocusCellEvent(bool focused) {
    _buttonImage->color = focused ? _selectColor : _normalColor;
    focused ? OnFlame() : OffFlame();
}

// The list of difficulties

void DailyQuestDifficultyList::OnCreate() {
    // The page needs no cursor for gamepad and keyboard: up and down select a difficulty, and each button has
    // a key of its own.
    _hasCursor = false;
    _scrollView->InitScrollView({this, &DailyQuestDifficultyList::ShowSelected});
}

Task<> DailyQuestDifficultyList::Show(MasterRow<DailyQuestGroupMasterData> group, int daily_quest_id) {
    co_await Prepare(KeyGuideType::DailyBattleTop, {"DailyQuestMenu"}, "DAILY_QUEST_TITLE");
    _backButton->SetText(GetDailyQuestGroupName(*group));
    // Activate the page first: the list creates its cells only while the page is active.
    object().SetActive(true);
    SetData(*group, daily_quest_id);
}

void DailyQuestDifficultyList::SetData(const DailyQuestGroupMasterData& group, int daily_quest_id) {
    _tries = DailyQuestTries(group);
    CustomScrollView::Items items;
    int selected = 0;
    for (const auto& quest : MasterDataAccessor::instance()->GetDailyQuestMasters(group.dailyQuestGroupId)) {
        if (quest->dailyQuestId == daily_quest_id) selected = int(items.size());
        items.push_back(Describe(quest));
    }
    _scrollView->UpdateScrollView(std::move(items), {}, selected);
}

DailyQuestDifficultyList::Item
DailyQuestDifficultyList::Describe(const MasterRow<DailyQuestMasterData>& quest) {
    auto item = std::make_shared<DailyQuestDifficultyListCellData>();
    item->_masterData = quest;
    item->_isClear = IsCleared(quest->dailyQuestId);
    const auto before = MasterDataAccessor::instance()->GetDailyQuestMaster(quest->startConditionQuestId);
    if (item->_isClear || !before || IsCleared(before->dailyQuestId)) return item;
    item->_openConditionsMasterData = before;
    // Mark the quest that unlocks this difficulty as in progress.
    const bool is_new = !GameDataAccessor::instance()->GetQuestStatusParameter(before->dailyQuestId);
    QuestUtility::UpdateQuestStatus(before->dailyQuestId, QuestTypes::Daily, QuestStatusType::InProgress);
    if (is_new) SaveDataManager::instance()->Save();
    return item;
}

DailyQuestDifficultyList::Item DailyQuestDifficultyList::Get(int index) const {
    return std::dynamic_pointer_cast<DailyQuestDifficultyListCellData>(_scrollView->GetCellItemData(index));
}

void DailyQuestDifficultyList::ShowSelected() {
    if (const Item item = Get(_scrollView->GetFocusIndex()))
        _details->SetData(*item->_masterData, _tries, item->_isClear);
}

void DailyQuestDifficultyList::Move(int step) {
    const int count = _scrollView->GetItemLastIndex() + 1, from = _scrollView->GetFocusIndex();
    for (int i = 1; i < count; ++i) {
        const int index = (from + step * i + count * i) % count;
        if (Get(index)->_openConditionsMasterData) continue;
        // Scroll to the cell of the difficulty and click the cell's button, as a tap would.
        _scrollView->DetailJumpScrollView(index, {});
        _scrollView->UpdateFocusIndex(index);
        return _scrollView->GetCellView(index)->GetButton()->ClickEventController();
    }
}

void DailyQuestDifficultyList::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    _details->SetupController(data);
    data.SetUICommonAction(Type::MoveUp, {this, [this] { Move(-1); }});
    data.SetUICommonAction(Type::MoveDown, {this, [this] { Move(1); }});
}

}
