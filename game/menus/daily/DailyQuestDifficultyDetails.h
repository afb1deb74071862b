#pragma once

#include "game/input/ControllerData.h"
#include "game/menus/daily/DailyQuestTexts.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class CountChangeButtons;
class DailyQuestRewardList;
struct DailyQuestMasterData;
struct DailyQuestTries;

// Shows the rewards of the selected difficulty, and how often the player can still fight today. The player
// can also choose how many fights to skip: a skipped fight gives its rewards without fighting.
class DailyQuestDifficultyDetails final : public Behaviour {
public:
    Ref<DailyQuestRewardList> _rewardList;
    // Hidden if the number of tries isn't limited.
    Ref<SceneObject> _remainingRoot;
    Ref<Label> _clearMaxLabel, _clearRemainingCountLabel, _clearRemainingResetTime;
    Ref<CustomButton> _decideButton, _skipButton, _buybutton;
    Ref<CountChangeButtons> _skipCountButtons;
    Ref<Label> _skipCountLabel;
    HoldingLabels _skipTicketCount;

    void SetData(const DailyQuestMasterData& quest, const DailyQuestTries& tries, bool is_clear);
    int GetSkipCount() const;
    void SetupController(ControllerData& data) const;

private:
    void ShowRewards(const DailyQuestMasterData& quest, bool is_clear);
    void UpdateSkipCount(int count);
};

}
