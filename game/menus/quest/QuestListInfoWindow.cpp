/*
 * Fills the panel beside the quest list. The panel has two states that replace each other:
 * UpdateQuestInfo describes a quest, and DisplayNonQuestContent explains an empty tab. Each sets
 * the visibility of both parts and the state of the move button, so they can be called in any
 * order. Initialize sets up what doesn't depend on a quest.
 */
#include "game/menus/quest/QuestListInfoWindow.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/menus/quest/RewardItemScrollView.h"
#include "game/quest/QuestUtility.h"

namespace solvane {

static std::string Text(const char* key) {
    return LocalizeManager::instance()->GetLocalizedString("QuestListMenu", key);
}

void QuestListInfoWindow::Initialize() {
    _reward_item_text->text = Text("QUEST_LIST_REWARD_TITLE");
    _reward_item_scroll_view->InitScrollView();
}

std::string QuestListInfoWindow::GetPeriodText(int quest_id) {
    const auto master = MasterDataAccessor::instance();
    const auto quest = master->GetMainQuestMaster(quest_id);
    // Episodes that aren't released yet have no name.
    if (!quest || quest->episodeName.empty()) return "";
    const auto episode = master->GetMainQuestIds(quest->mainStoryGroupId, quest->mainEpisodeId);
    // The number is the quest's position among the quests of its episode, counted from 1. If the
    // episode has the quests {101, 102, 103}, quest 102 is at index 1 and is shown as number 2.
    const auto place = std::ranges::find(episode, quest_id) - episode.begin();
    return LocalizeManager::instance()->GetLocalizedString("QuestListMenu", "QUEST_LIST_PERIOD_TEXT",
                                                           {std::to_string(quest->mainStoryGroupId),
                                                            std::to_string(quest->mainEpisodeId),
                                                            std::to_string(place + 1)});
}

void QuestListInfoWindow::UpdateQuestInfo(const QuestListData& quest, ContractType type) {
    _quest_info_content->SetActive(true);
    _non_quest_toast->SetActive(false);
    const auto master = MasterDataAccessor::instance();
    const auto texts = LocalizeManager::instance();
    _quest_name_text->text = quest.quest_name;
    // The lookup decides here, not `quest_type`. A side quest shows the span between two story
    // quests, and any other quest shows its own position. If one end of the span has no text yet,
    // the "～" remains with that side empty.
    if (const auto sub = master->GetSubQuestMaster(quest.quest_id))
        _quest_period_text->text =
            GetPeriodText(sub->limitedQuestIdMin) + "～" + GetPeriodText(sub->limitedQuestIdMax);
    else
        _quest_period_text->text = GetPeriodText(quest.quest_id);
    _quest_info_text->text = texts->GetLocalizedString(
        quest.quest_type == QuestTypes::Sub ? "SubQuestExplanation" : "MainQuestExplanation",
        QuestUtility::GetQuestExplanation(quest.quest_id));
    // A destination without master data leaves the text empty rather than keeping the previous
    // quest's field.
    const auto field = master->GetFieldMaster(quest.destination_field_id);
    _quest_destination_text->text = field ? texts->GetLocalizedString("FieldName", field->name) : "";
    const bool is_over = type == ContractType::Impossible;
    // Must be set for every quest, because DisplayNonQuestContent turns the button off. An expired
    // quest can still be read, but the player can't go there.
    _move_button->interactable = !is_over;
    _move_button_text->text = Text(is_over ? "QUEST_LIST_MOVE_TIMEOVER" : "QUEST_LIST_MOVE");
    const auto [first, always] = QuestUtility::GetQuestRewardData(quest.quest_id, quest.quest_type);
    _reward_item_scroll_view->UpdateRewardItemScrollView(first, always);
}

void QuestListInfoWindow::DisplayNonQuestContent(ContractType type) {
    // In the order of `ContractType`, as the tab's number is the index: Possible is 1 and gives
    // QUEST_LIST_NON_QUEST_POSSIBLE. `type` must be a real tab, so not Max.
    static constexpr const char* keys[] = {"QUEST_LIST_NON_QUEST_ACCEPT", "QUEST_LIST_NON_QUEST_POSSIBLE",
                                           "QUEST_LIST_NON_QUEST_IMPOSSIBLE"};
    _quest_info_content->SetActive(false);
    _non_quest_toast->SetActive(true);
    _non_quest_toast_text->text = Text(keys[size_t(type)]);
    // The button is hidden, but the gamepad's shortcut could still press it.
    _move_button->interactable = false;
}

}
