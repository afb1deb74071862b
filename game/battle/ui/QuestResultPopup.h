#pragma once

#include "game/battle/ui/BattleRewardList.h"
#include "game/net/api/FieldRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct QuestResultPopupInitData {
    ClientAPI::IoItemResult first_reward, reward;
};

// Shows the rewards of a daily quest or an arena battle one after the other. The player can reveal all
// rewards at once, and can close the pop-up at any time.
class QuestResultPopup final : public WindowBase<QuestResultPopupInitData, PopupTransition> {
public:
    using InitData = QuestResultPopupInitData;
    static constexpr const char* CONTROLLER_NAME = "QuestResultPopup";

    Ref<Label> _titleLabel;
    Ref<CustomButton> _button, _backgroundButton;
    // Shown until all rewards are revealed.
    Ref<CustomButton> _skipButton;
    Ref<QuestResultRewardScrollView> _scrollView;
    std::string _acb, _resultCueName, _itemIconCueName;

    // Shows the pop-up over the HUD and waits until the player has closed it. Does nothing if there are no
    // rewards.
    static Task<> Show(InitData in_rewards);
    void Initialize(const InitData& data) override;
    void Open() override;

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;
    void OnDisable() override;

private:
    void AddRewards(ResultScrollViewBase::Rows& rows, const ClientAPI::IoItemResult& reward,
                    bool first) const;
    void OnClickSkip();
    void OnEndScrollAnimation();
};

}
