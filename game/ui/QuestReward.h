#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/RecyclingList.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/BattleChallengeIcon.h"
#include "game/ui/ItemIcon.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

struct BattleChallengeGroupMasterData;
struct FreeSceneData;
struct QuestFirstRewardMasterData;
struct QuestRewardTableMasterData;

// A reward of a quest, with what it was given for. Results reveal rewards one after the other; the record
// keeps whether that is done, so that a recycled row shows it at once.
class QuestRewardIcon final : public Behaviour {
public:
    struct Data {
        Data() = default;
        Data(const BattleChallengeGroupMasterData& reward, int index, bool inIsGet);
        Data(const QuestFirstRewardMasterData& reward, bool inIsGet);
        explicit Data(const QuestRewardTableMasterData& reward);
        Data(const ClientAPI::InsItemData& item, bool first, int challenge = -1, bool inRare = false);
        Data(const ClientAPI::InsItemData& item, int challenge) : Data(item, false, challenge) {}
        explicit Data(const ItemData& item);

        int itemId = 0;
        ItemType itemType{};
        int itemCount = 0;
        bool isFirstReward = false;
        // The challenge that gives it; -1 for none.
        int battleChallengeIndex = -1;
        bool rare = false;
        bool isGet = false;
        bool endAnimation = true;
        // What its animation sounds like; silent without both.
        std::string acb, cueName;
    };

    Ref<ItemIcon> _icon;
    // These four may be missing.
    Ref<SceneObject> _getImageObj, _badge, _rareObj;
    Ref<Label> _firstLabel;
    // What it is called, where there is room for that.
    Ref<Label> _nameLabel;
    std::vector<Ref<BattleChallengeIcon>> _battleChallengeIcons;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // May be missing.
    Ref<CanvasGroup> _canvasGroup;

    void SetData(std::shared_ptr<Data> inData);
    void PlayAnimation(Callback<> inCallback = {});
    void SkipAnimation();

private:
    void PlaySE() const;
    std::shared_ptr<Data> _data;
};

// Several fights may have given the same: it is there once, with its whole count. Only what has a number of
// its own stays by itself.
std::vector<ClientAPI::InsItemData> MergeRewards(const std::vector<ClientAPI::InsItemData>& items);

// A part of a result that is revealed.
class IQuestResultAnimation {
public:
    virtual ~IQuestResultAnimation() = default;
    // Calls back at its end, unless it is skipped before.
    virtual void PlayAnimation(Callback<> inCallback) = 0;
    // Shows how it looks in the end.
    virtual void SkipAnimation() = 0;
};

// The rows of a list of rewards.
struct QuestRewardCellDataBase {
    virtual ~QuestRewardCellDataBase() = default;
    // It needn't be revealed any more.
    virtual void EndAnimation() {}
};
struct QuestRewardListCellData final : QuestRewardCellDataBase {
    std::vector<std::shared_ptr<QuestRewardIcon::Data>> rewards;
};
struct QuestRewardTitleCellData : QuestRewardCellDataBase {
    std::string titleText;
    bool endAnimation = true;
    void EndAnimation() override { endAnimation = true; }
};
struct QuestChapterInfoCellData final : QuestRewardCellDataBase {
    std::shared_ptr<FreeSceneData> chapterData;
};
struct QuestBattleChallengeCellData final : QuestRewardCellDataBase {
    BattleChallengeStatus status = BattleChallengeStatus::None;
    std::string text;
};
struct QuestRewardSpaceCellData final : QuestRewardCellDataBase {
    float cellSize = 5;
};

class QuestRewardCellViewBase : public ListCell {
public:
    // The row's height, for most data.
    float cellSize = 0;
    virtual float SizeOf(const QuestRewardCellDataBase& row) const { return cellSize; }
    virtual void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {}
};

class QuestRewardListCellView : public QuestRewardCellViewBase {
public:
    static constexpr int VIEW_ICON_NUM = 7;
    std::vector<Ref<QuestRewardIcon>> _iconList;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
};

class QuestRewardTitleCellView : public QuestRewardCellViewBase, public IQuestResultAnimation {
public:
    Ref<Label> _titleLabel;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // May be missing.
    Ref<CanvasGroup> _canvasGroup;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    void PlayAnimation(Callback<> inCallback = {}) override;
    void SkipAnimation() override;

private:
    std::shared_ptr<QuestRewardTitleCellData> _data;
};

// A condition of a battle. The row grows with its text.
class QuestBattleChallengeCellView : public QuestRewardCellViewBase {
public:
    Ref<BattleChallengeIcon> _icon;
    Ref<Label> _label;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    float SizeOf(const QuestRewardCellDataBase& row) const override;
    // What the row needs for this text; the template's own instance measures it.
    float GetCellSize(const std::string& text) const;
};

class QuestRewardSpaceCellView final : public QuestRewardCellViewBase {
public:
    float SizeOf(const QuestRewardCellDataBase& row) const override;
};

}
