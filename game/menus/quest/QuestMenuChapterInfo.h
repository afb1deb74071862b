#pragma once

#include "engine/assets/Assets.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CustomScrollView.h"
#include "game/ui/QuestReward.h"

// The scenes of an episode: the quests of the story, one by one.
namespace solvane {

class LevelCapMask;

struct FreeSceneData final : CustomScrollItemData {
    int questId = 0, mainEpisodeId = 0;
    // Its place in the episode, from 1.
    int step = 0;
    // Holds the picture, so that all panels show the same one.
    AssetHandle<Picture> banner;
    QuestStatusType statusType = QuestStatusType::Unopened;
    // One that has challenges, and so is fought by a party of the player's choice.
    bool battle = false;
    bool isBoss = false;
    int needLevel = 0;
    std::vector<uint8_t> battleChallengeStatusList;
};

// Describes a scene, in lists and in questions.
class QuestMenuChapterInfo final : public Behaviour {
public:
    // What is different about a kind of scenes.
    struct Detail {
        // In the table "MainStoryMenu".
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
    Latest banner_;
};

class FreeSceneScrollCell final : public CustomScrollViewCell {
public:
    Ref<QuestMenuChapterInfo> _chapterInfo;

    void UpdateData(const CustomScrollItem& item) override;
    void ChangeFocusCellEvent(bool focused) override { _chapterInfo->SetFocus(focused); }
};

// The same as a row of what a battle is about.
class QuestChapterInfoCellView final : public QuestRewardCellViewBase {
public:
    Ref<QuestMenuChapterInfo> _chapterInfo;

    void SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) override;
};

}
