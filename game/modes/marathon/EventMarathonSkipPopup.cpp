/*
 * Shows the price of skipping a stage, lets the player set a count and returns that count.
 * Initialize has to run before AskCount, because it stores the data that later updates read and
 * sets the limits of the count buttons. Each change of the count goes through OnChangeSkipCount,
 * which rewrites the texts and both costs.
 */
#include "game/modes/marathon/EventMarathonSkipPopup.h"

#include "game/core/LocalizeManager.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/ItemRows.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/ItemHoldings.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

void EventMarathonSkipPopup::Initialize(const EventMarathonSkipPopupInitData& data) {
    _data = data;
    const BattleEventQuestMasterData& stage = *data.battleQuest;
    CommonWindowInitData window;
    window._titleTableName = "DailyQuestMenu";
    window._titleKey = "DAILY_QUEST_SKIP_CHECK_TITLE";
    window._key_guide_type = KeyGuideType::EventMarathonSkip;
    Initialize(window);
    _nameLabel->text = LocalizeManager::instance()->GetLocalizedString("MarathonEvent", stage.name);
    _difficulty->SetDifficulty(stage.difficulty);
    const auto name = [](int item_id, int type) {
        return SystemUtility::GetItemName(item_id, ItemType(type));
    };
    _skipTickets.caption->text = name(stage.skipConsumeItemId, stage.skipConsumeItemType);
    _stamina.caption->text = name(data.staminaItemId, int(ItemType::QuestConsump));
    // The highest count is the smallest of the stage's limit, the tickets held and the battles
    // that the stamina pays for. With a limit of 10, 7 tickets and 45 stamina at 10 a battle, it
    // is 4.
    int most = std::min(stage.maxSkip, SystemUtility::GetItemNum(stage.skipConsumeItemId));
    // A stage that costs no stamina must not reach the division by its cost.
    if (stage.consumeStamina > 0)
        most = std::min(most, SystemUtility::GetItemNum(data.staminaItemId) / stage.consumeStamina);
    const int least = std::min(most, 1);
    _countChangeButtons->SetOnChangeValue({this, &EventMarathonSkipPopup::OnChangeSkipCount});
    _countChangeButtons->Initialize(least, 0, most);
}

Task<int> EventMarathonSkipPopup::AskCount() {
    co_return co_await Ask() == Choice::Ok ? _countChangeButtons->GetValue() : 0;
}

void EventMarathonSkipPopup::OnChangeSkipCount(int count) {
    const auto texts = LocalizeManager::instance();
    const BattleEventQuestMasterData& stage = *_data.battleQuest;
    _skipCountLabel->text = std::to_string(count);
    _bodyLabel->text = texts->GetLocalizedString("DailyQuestMenu", "DAILY_QUEST_IS_SKIP", {count});
    _skipTickets.Show(SystemUtility::GetItemNum(stage.skipConsumeItemId), count);
    _stamina.Show(SystemUtility::GetItemNum(_data.staminaItemId), count * stage.consumeStamina);
    // A count of 0 can't be confirmed, which leaves 0 free to mean "cancelled" in AskCount.
    _button2->interactable = count > 0;
}

void EventMarathonSkipPopup::SetupController(ControllerData& data) {
    _countChangeButtons->SetController(data.shared_from_this());
}

}
