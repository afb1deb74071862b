#pragma once

#include "game/battle/ui/BattleResultPopup.h"

namespace solvane {

// What a quest of the day, of an event or of the arena brought.
class QuestResultPopup final : public BattleResultPopupBase {
public:
    struct InitData {
        ClientAPI::IoItemResult first_reward, reward;
    };

    Ref<QuestRewardTitleCellView> _rewardTitleView;

    // Over the display, until the player has closed it. Without rewards there is nothing to see.
    static Task<> Show(InitData in_rewards);
    void Initialize(const InitData& data);
};

}
