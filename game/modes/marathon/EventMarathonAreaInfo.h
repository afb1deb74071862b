#pragma once

#include "engine/ui/Label.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

class ControllerData;
class CountChangeButtons;
class DailyQuestRewardList;
class DifficultyUI;
struct BattleEventQuestMasterData;

// The limits for the number of enemies that appear at once.
struct EventMarathonSettingData {
    int minAppearingEnemyCount = 3, maxAppearingEnemyCount = 8;
    FIELDS(EventMarathonSettingData, minAppearingEnemyCount, maxAppearingEnemyCount)
};

// Shows the conditions and rewards of a stage. The player chooses how many enemies appear at once, and goes
// on to the party menu, which starts the battle.
class EventMarathonAreaInfo final : public Behaviour {
public:
    Ref<Label> _nameLabel, _recommendPowerCountLabel, _enemyCountLabel;
    EventStaminaCost _playTicket;
    Ref<DifficultyUI> _difficulty;
    // Lists the rare rewards, the conditions for victory and the time limit.
    Ref<DailyQuestRewardList> _areaInfoScrollView;
    Ref<CountChangeButtons> _enemyCountButtons;
    Ref<CustomButton> _startButton;
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    void Initialize(const BattleEventQuestMasterData& stage);
    void UpdatePeriod(bool inIsEnd) { _startButton->interactable = !inIsEnd; }
    void SetupController(ControllerData& data) const;
    // Saves the chosen number of enemies for this and all later battles.
    void SaveAppearingEnemyCount() const;

private:
    void ShowRewards(const BattleEventQuestMasterData& stage);
};

}
