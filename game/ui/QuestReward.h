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

// The icon of a quest's reward, with a mark that says why it was given. Result screens reveal rewards one
// after the other. `Data::endAnimation` says whether a reward has been revealed, so that a cell that is
// reused shows it without an animation.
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
        // Index of the challenge that gives this reward; -1 for none.
        int battleChallengeIndex = -1;
        bool rare = false;
        bool isGet = false;
        bool endAnimation = true;
        // The sound of the reward's animation. There is none unless both are set.
        std::string acb, cueName;
    };

    Ref<ItemIcon> _icon;
    // These three objects and `_firstLabel` may be null.
    Ref<SceneObject> _getImageObj, _badge, _rareObj;
    Ref<Label> _firstLabel;
    // The item's name; may be null.
    Ref<Label> _nameLabel;
    std::vector<Ref<BattleChallengeIcon>> _battleChallengeIcons;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // May be null.
    Ref<CanvasGroup> _canvasGroup;

    void SetData(std::shared_ptr<Data> inData);
    void PlayAnimation(Callback<> inCallback = {});
    void SkipAnimation();

private:
    void PlaySE() const;
    std::shared_ptr<Data> _data;
};

// Merges equal items, which several battles may have given, into one with their total count. Items with an
// `itemInsId` stay separate.
std::vector<ClientAPI::InsItemData> MergeRewards(const std::vector<ClientAPI::InsItemData>& items);

// A part of a result screen that is revealed with an animation.
class IQuestResultAnimation {
public:
    virtual ~IQuestResultAnimation() = default;
    // The callback runs at the end of the animation, unless the animation is skipped.
    virtual void PlayAnimation(Callback<> inCallback) = 0;
    virtual void SkipAnimation() = 0;
};

struct QuestRewardCellDataBase {
    virtual ~QuestRewardCellDataBase() = default;
    // Called when the row's animation has ended or was skipped. A row with an animation must remember this:
    // when the player scrolls back to the row, it must be fully visible at once.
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
    // The row's height. Rows whose height depends on their data override SizeOf.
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
    // May be null.
    Ref<CanvasGroup> _canvasGroup;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    void PlayAnimation(Callback<> inCallback = {}) override;
    void SkipAnimation() override;

private:
    std::shared_ptr<QuestRewardTitleCellData> _data;
};

// A row for one of a battle's challenges. Its height grows with the text.
class QuestBattleChallengeCellView : public QuestRewardCellViewBase {
public:
    Ref<BattleChallengeIcon> _icon;
    Ref<Label> _label;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
    float SizeOf(const QuestRewardCellDataBase& row) const override;
    // Returns the height that the row needs for this text. To measure the text, it is put into `_label`, so
    // don't call this for a cell that is on the screen.
    float GetCellSize(const std::string& text) const;
};

class QuestRewardSpaceCellView final : public QuestRewardCellViewBase {
public:
    float SizeOf(const QuestRewardCellDataBase& row) const override;
};

}
