#pragma once

#include "game/modes/union/UnionThemes.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/HoldingLabels.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class ItemIcon;
class TitleIcon;

// Base of the windows that show a success or a reward until the player taps anywhere.
class UnionTapWindow : public PopupTransition {
public:
    Ref<CustomButton> _screenButton;
    Ref<Label> _screenButtonLabel;

    void Open() override;

protected:
    explicit UnionTapWindow(KeyGuideType guide) : guide_(guide) {}
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;

private:
    const KeyGuideType guide_;
};

// Shows the union that the player has joined.
class UnionDecisiveBattleDetermine final : public UnionTapWindow {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionDecisiveBattleDetermine";

    UnionLook _look;

    UnionDecisiveBattleDetermine()
        : UnionTapWindow(KeyGuideType::UnionDecisiveBattleThemeSelectConfirmationPopup) {}
    void Initialize(int theme_id) { _look.Show(theme_id); }
};

struct UnionDecisiveBattleReceiveRewardData {
    int _themeId = 0;
    // The union's points now, and at the beginning of the day for which the player gets the reward. The
    // window also shows the difference.
    int64_t _score = 0, _beforeThemaPoint = 0;
    std::vector<ClientAPI::InsItemData> _getItems;
};

// Shows the player's rewards for the last day on which the player took part, and the points that the union
// has won since that day began.
class UnionDecisiveBattleReceiveReward final : public UnionTapWindow {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionDecisiveBattleReceiveReward";

    // Seconds for which the points count up, and the delay before that.
    float _incrementScoreTime = 1, _incrementScoreWaitTime = 0.5f;
    UnionLook _look;
    Ref<Label> _score, _scoreIncrease;
    std::vector<Ref<ItemIcon>> _itemList;

    UnionDecisiveBattleReceiveReward() : UnionTapWindow(KeyGuideType::UnionDecisiveBattleReceiveReward) {}
    void Initialize(const UnionDecisiveBattleReceiveRewardData& data);

protected:
    void OnFrame() override;
    bool IsFinishOpenAnimation() const override;

private:
    UnionDecisiveBattleReceiveRewardData data_;
    float countSeconds_ = 0;
};

// Shows an honorary title that the player has won in a contest.
class UnionDecisiveBattleResultReward final : public UnionTapWindow {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionDecisiveBattleResultReward";

    Ref<TitleIcon> _titleIcon;

    UnionDecisiveBattleResultReward() : UnionTapWindow(KeyGuideType::UnionDecisiveBattleResultAnnouncement) {}
    void Initialize(int title_id);
};

// Shows the player's stamina after a purchase.
class UnionStaminaResultPopup final : public CommonWindow {
public:
    static constexpr const char* address = "Event/UnionDecisiveBattle/UnionAddStaminaResultPopup";

    HoldingLabels _stamina;
    Ref<Label> _remainingStaminaText;

    using CommonWindow::Initialize;
    void Initialize(int before);
};

}
