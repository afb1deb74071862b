#pragma once

#include "game/battle/ui/BattleRewardList.h"
#include "game/net/api/FieldRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

struct QuestResultPopupInitData {
    ClientAPI::IoItemResult first_reward, reward;
};

// What a quest of the day or of the arena brought, one reward after the other. The player may hurry that, and
// close it at any time.
class QuestResultPopup final : public WindowBase<QuestResultPopupInitData, PopupTransition> {
public:
    using InitData = QuestResultPopupInitData;
    static constexpr const char* CONTROLLER_NAME = "QuestResultPopup";

    Ref<Label> _titleLabel;
    Ref<CustomButton> _button, _backgroundButton;
    // There while rewards still come.
    Ref<CustomButton> _skipButton;
    Ref<QuestResultRewardScrollView> _scrollView;
    std::string _acb, _resultCueName, _itemIconCueName;

    // Over the display, until the player has closed it. Without rewards there is nothing to see.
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
