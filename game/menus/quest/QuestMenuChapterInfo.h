#pragma once

#include "engine/assets/Assets.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CustomScrollView.h"
#include "game/ui/QuestReward.h"

// Parts of the quest menu that show the scenes of the main story. The story has chapters, a chapter has
// episodes, and an episode has scenes. Each scene is a quest.
namespace solvane {

class LevelCapMask;

// The quest menu's data about one scene of the main story.
struct FreeSceneData final : CustomScrollItemData {
    int questId = 0, mainEpisodeId = 0;
    // The number of this story scene within its episode, counted from 1.
    int step = 0;
    // Keeps the scene's image loaded, so that it isn't loaded again for each panel that shows the scene.
    AssetHandle<Picture> banner;
    QuestStatusType statusType = QuestStatusType::Unopened;
    // Whether this scene has a battle for which the player chooses the party. Only such battles have
    // challenges.
    bool battle = false;
    bool isBoss = false;
    int needLevel = 0;
    std::vector<uint8_t> battleChallengeStatusList;
};

// Shows one scene of a chapter, with image, title, description and battle challenges. Used in lists and in
// pop-ups.
class QuestMenuChapterInfo final : public Behaviour {
public:
    // Caption and colour for one kind of scene.
    struct Detail {
        // Key of the caption in the text table "MainStoryMenu".
        std::string _titleKey;
        Color color;
    };
    Ref<Image> _banner;
    Ref<CustomButton> _button;
    Ref<SceneObject> _focusImage, _clearImage, _bossLogoImage;
    std::vector<Ref<BattleChallengeIcon>> _battleCharengeIcons;
    Ref<Image> _titleObj;
    Ref<Label> _titleLabel, _chapterLabel, _nameLabel, _explanationLabel;
    Detail _storyDetail, _battleDetail, _bossBattleDetail;
    Ref<LevelCapMask> _LevelCapMask;

    void SetData(const FreeSceneData& scene, bool button, bool clear);
    void SetFocus(bool focused) { _focusImage->SetActive(focused); }

private:
    void SetupBattleChallenge(const FreeSceneData& scene);
    LatestRequest bannerRequest_;
};

class FreeSceneScrollCell final : public CustomScrollViewCell {
public:
    Ref<QuestMenuChapterInfo> _chapterInfo;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override { _chapterInfo->SetFocus(focused); }
};

// The row of QuestMenuBattleInfoPopup that shows the story scene to which the battle belongs.
class QuestChapterInfoCellView final : public QuestRewardCellViewBase {
public:
    Ref<QuestMenuChapterInfo> _chapterInfo;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
};

}
