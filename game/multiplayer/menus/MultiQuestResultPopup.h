#pragma once

#include "game/battle/rules/coop/CoopQuestEnd.h"
#include "game/battle/ui/BattleResultPopup.h"

namespace solvane {

class MultiQuestResultBattleChallengeCellView;

// Shows the result of a co-op quest and its rewards.
class MultiQuestResultPopup : public BattleResultPopupBase, public Battle::BattleContext::CoopResultPopup {
public:
    using Result = Battle::BattleContext::IAPIMultiCoopQuestEnd;

    Ref<MultiQuestResultBattleChallengeCellView> _rankView;
    Ref<QuestResultTextCellView> _timeView;
    Ref<QuestRewardTitleCellView> _rewardTitleView;

    Task<> Show(Ref<Result> in_quest_end) override;

protected:
    virtual Task<> SetupContents(Ref<Result> result);
};

// The result of an event's battle, with the number of defeated enemies and the event's points.
class EventMultiQuestResultPopup final : public MultiQuestResultPopup {
public:
    Ref<QuestResultTextCellView> _knockDownView, _pointView;

protected:
    Task<> SetupContents(Ref<Result> result) override;
};

}
