/*
 * Fills the page of one stage and keeps the player's choice of how many enemies appear at once.
 * Initialize is called for each stage the player selects and replaces the previous stage's texts,
 * rewards and count limits. The count starts from the saved value and goes back to the save data
 * through SaveAppearingEnemyCount, which the menu calls before leaving the page or starting.
 */
#include "game/modes/marathon/EventMarathonAreaInfo.h"

#include "engine/assets/AssetRef.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EventRows.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/daily/DailyQuestRewardList.h"
#include "game/platform/DisplayNames.h"
#include "game/ui/CountChangeButtons.h"
#include "game/ui/SmallIcons.h"

namespace solvane {

// Returns a reference into the game data, so the same function serves to read and to overwrite the
// count. Writing through it changes memory alone; SaveAppearingEnemyCount also calls Save.
static int& SavedEnemyCount() {
    return GameDataAccessor::instance()->system->event_marathon_parameter.appearingEnemyCount;
}

void EventMarathonAreaInfo::Initialize(const BattleEventQuestMasterData& stage) {
    const auto texts = LocalizeManager::instance();
    _nameLabel->text = texts->GetLocalizedString("MarathonEvent", stage.name);
    _difficulty->SetDifficulty(stage.difficulty);
    _recommendPowerCountLabel->text = texts->ToStringInteger(stage.combatPower);
    _playTicket.Show(stage);
    ShowRewards(stage);
    const auto settings = AssetRef<EventMarathonSettingData>("battle/EventMarathonSettingData").Get();
    const int least = settings->minAppearingEnemyCount, most = settings->maxAppearingEnemyCount;
    // Connected before the buttons get their first value, so that the label can follow from the
    // start.
    _enemyCountButtons->SetOnChangeValue(
        {this, [this](int count) {
             _enemyCountLabel->text = LocalizeManager::instance()->GetLocalizedString(
                 "EventQuestMenu", "MARATHON_EVENT_APPEARING_ENEMY_COUNT", {count});
         }});
    // The saved count may lie outside the current limits. With limits 3 and 8, a saved 0 becomes 3
    // and a saved 10 becomes 8. The minimum must not exceed the maximum, or std::clamp is
    // undefined.
    _enemyCountButtons->Initialize(std::clamp(SavedEnemyCount(), least, most), least, most);
}

void EventMarathonAreaInfo::ShowRewards(const BattleEventQuestMasterData& stage) {
    const auto master = MasterDataAccessor::instance();
    DailyQuestRewardList::Rewards rewards;
    // Ranks can share rewards. The same type, id and amount is listed once, at its first place,
    // while the same item in another amount gets an entry of its own.
    std::set<std::tuple<int, int, int>> known;
    for (const auto& rank : master->GetMarathonEventEvaluationMasterDatas(stage.evaluationGroupId))
        for (const auto& reward : master->GetRareRewards(rank->rareDropRewardGroupId))
            if (known.emplace(reward->itemType, reward->itemId, reward->itemNum).second)
                rewards.push_back(std::make_shared<QuestRewardIcon::Data>(*reward));
    DailyQuestRewardList& list = *_areaInfoScrollView;
    using SystemUtility::GetMenuName;
    // The list is reused from stage to stage, so the previous entries have to go first.
    list.Clear();
    list.AddConditions(GetMenuName("CLEAR_CONDITION"), GetMenuName("MARATHON_EVENT_AREA_CLEAR_CONDITION"));
    // The limit is split into minutes and seconds: 90 becomes 01:30, and 6000 becomes 100:00, as
    // the width is a minimum.
    list.AddConditions(GetMenuName("TIME_LIMIT"),
                       fmt::format("{:02}:{:02}", stage.timeLimit / 60, stage.timeLimit % 60));
    list.AddTitle(GetMenuName("REWARD_JAPAN_CONQUEST"));
    if (!rewards.empty()) list.AddRewards(rewards);
    list.Show();
}

void EventMarathonAreaInfo::SetupController(ControllerData& data) const {
    data.SetUICommonButton(ControllerData::UICommonType::Decide, _startButton, &_startButton->object());
    // shared_from_this needs `data` to be owned by a shared_ptr already; otherwise it throws.
    _enemyCountButtons->SetController(data.shared_from_this());
}

void EventMarathonAreaInfo::SaveAppearingEnemyCount() const {
    // std::exchange stores the new count and returns the old one. Going from 3 to 5 stores 5,
    // compares 5 with 3 and saves; an unchanged count skips the save.
    if (_enemyCountButtons->GetValue() == std::exchange(SavedEnemyCount(), _enemyCountButtons->GetValue()))
        return;
    SaveDataManager::instance()->Save();
}

}
