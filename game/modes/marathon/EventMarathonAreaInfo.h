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

// How many enemies the player may have around him at once.
struct EventMarathonSettingData {
    int minAppearingEnemyCount = 3, maxAppearingEnemyCount = 8;
    FIELDS(EventMarathonSettingData, minAppearingEnemyCount, maxAppearingEnemyCount)
};

// What awaits the player in a stage, and how many enemies at a time he wants there.
class EventMarathonAreaInfo final : public Behaviour {
public:
    Ref<Label> _nameLabel, _recommendPowerCountLabel, _enemyCountLabel;
    EventStaminaCost _playTicket;
    Ref<DifficultyUI> _difficulty;
    // How it is won, and what is seldom won there.
    Ref<DailyQuestRewardList> _areaInfoScrollView;
    Ref<CountChangeButtons> _enemyCountButtons;
    Ref<CustomButton> _startButton;
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    void Initialize(const BattleEventQuestMasterData& stage);
    void UpdatePeriod(bool inIsEnd) { _startButton->interactable = !inIsEnd; }
    void SetupController(ControllerData& data) const;
    // For this and all later battles.
    void SaveAppearingEnemyCount() const;

private:
    void ShowRewards(const BattleEventQuestMasterData& stage);
};

}
