#pragma once

#include "engine/assets/Assets.h"
#include "game/ui/QuestReward.h"

// Rows of the result pop-ups that show a battle's challenges, which are optional goals.
namespace solvane {

struct QuestResultBattleChallengeCellData final : QuestRewardCellDataBase {
    std::string titleText;
    std::vector<QuestBattleChallengeCellData> battleChallengeDatas;
    // Whether the row has been revealed.
    bool endAnimation = false;
};

// Shows one challenge. The icon is lit if the player had completed the challenge before this battle. If the
// player completed the challenge for the first time in this battle, the stamp `_clearIcon` appears instead.
class QuestResultBattleChallengeInfo final : public Behaviour {
public:
    Ref<BattleChallengeIcon> _challengeIcon;
    Ref<Label> _conditionLabel;
    Ref<Image> _clearIcon;

    void SetData(const QuestBattleChallengeCellData& inData);
};

class QuestResultBattleChallengeCellView final : public QuestRewardCellViewBase,
                                                 public IQuestResultAnimation {
public:
    Ref<Label> _titleLabel;
    // Each object shows one of the battle's challenges. Surplus objects are hidden.
    std::vector<Ref<QuestResultBattleChallengeInfo>> _battleChallenges;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    Ref<CanvasGroup> _canvasGroup;
    std::string _acb, _cueName;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    void PlayAnimation(Callback<> inCallback) override;
    void SkipAnimation() override;

private:
    void PlaySE() const;

    std::shared_ptr<QuestResultBattleChallengeCellData> _data;
};

// Shows the result of a co-op quest as an image: the rank that was reached, or victory or defeat if there is
// no rank.
class MultiQuestResultBattleChallengeCellView final : public ListCell, public IQuestResultAnimation {
public:
    struct Data {
        bool is_clear = false;
        int rank = 0;
        bool end_anim = false;
    };

    Ref<Image> rank_icon;
    Ref<UISimpleAnimationPlayer> animation_player;
    Ref<CanvasGroup> canvas_group;

    Task<> Initialize(std::shared_ptr<Data> in_data);
    void PlayAnimation(Callback<> in_callback) override;
    void SkipAnimation() override;

private:
    std::shared_ptr<Data> data;
};

}
