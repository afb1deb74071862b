#pragma once

#include "game/battle/ui/BattleRewardList.h"
#include "game/net/api/FieldRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class QuestResultBattleChallengeCellView;

// A title with a text beside it.
class QuestResultTextCellView final : public QuestRewardTitleCellView {
public:
    Ref<Label> _label;
    void Show(std::string title, std::string text);
};
std::shared_ptr<QuestRewardTitleCellData> ResultTitle(std::string text);

// Base of the pop-ups with a battle's results. It reveals its parts one after the other, and then celebrates
// a new player rank. The player can skip the animation, but can't close the pop-up before the end.
class BattleResultPopupBase : public PopupTransition {
public:
    // The two buttons are at the same place, and only one of them is shown.
    Ref<CustomButton> _skipButton, _closeButton;
    Ref<CustomButton> _backgroundButton;
    Ref<MainBattleResultScrollView> _scrollView;
    // The parts, in the order in which they are revealed.
    std::vector<Ref<IQuestResultAnimation>> _resultAnimations;
    std::string _acb, _resultCueName, _itemIconCueName;

    void Open() override;

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnDisable() override;
    void OnController() override;
    void OnBackKey() override { CloseWhenShown(); }

    void AddReward(const ClientAPI::InsItemData& item, bool first, int challenge, const std::string& cue,
                   bool rare = false);
    // Leaves out tutorial flags, which the server sends as rewards.
    void AddRewards(const ClientAPI::IoItemResult& reward, bool first);

    MainBattleResultScrollView::Rows _datas;
    ExpGain _playerExp;

private:
    Task<> Reveal();
    Task<> PlayParts();
    void OnClickSkip();
    void CloseWhenShown();
    void ShowButtons();

    bool is_skipped = false, is_shown = false;
};

// The results of a battle in a main quest.
class BattleResultPopup final : public BattleResultPopupBase {
public:
    struct InitData {
        int questId = 0;
        ClientAPI::IoItemResult firstReward, questReward;
        std::vector<ClientAPI::BattleChallengeReward> battleChallengeRewardList;
        // A `BattleChallengeStatus` for each of the quest's challenges.
        std::vector<uint8_t> battleChallengeList;
        ExpGain playerExp;
    };

    Ref<QuestResultBattleChallengeCellView> _battleChallengeView;
    Ref<QuestRewardTitleCellView> _rewardTitleView;
    std::string _battleChallengeItemIconCueName;

    void Initialize(const InitData& data);

private:
    void SetupContents(const InitData& data);
    void CreateIconData(const InitData& data);
};

}
