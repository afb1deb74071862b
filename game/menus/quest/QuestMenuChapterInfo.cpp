/*
 * Fills the panel for one story scene, used in the list of scenes and in the windows that ask
 * about a scene. SetData sets all parts of the panel from the scene, including the challenge icons
 * through SetupBattleChallenge. The two cell classes only unpack their item and choose which
 * extras the panel shows.
 */
#include "game/menus/quest/QuestMenuChapterInfo.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/menus/quest/QuestMenuCells.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

void QuestMenuChapterInfo::SetData(const FreeSceneData& scene, bool button, bool clear) {
    _button->SetEnabled(button);
    SetFocus(false);
    // `clear` only permits the mark. The scene must also be cleared for it to appear.
    _clearImage->SetActive(clear && scene.statusType == QuestStatusType::Clear);
    _bossLogoImage->SetActive(scene.battle && scene.isBoss);
    _LevelCapMask->Show(scene.needLevel);
    // Not awaited, so the texts below are set without waiting for the picture.
    ShowPicture(bannerRequest_, scene.banner.Key(), _banner).Forget();
    // The scene's kind is tested before `isBoss`, so the boss style is used for battles only.
    const Detail& detail = !scene.battle ? _storyDetail : scene.isBoss ? _bossBattleDetail : _battleDetail;
    const auto texts = LocalizeManager::instance();
    _titleObj->color = detail.color;
    _titleLabel->text = texts->GetLocalizedString("MainStoryMenu", detail._titleKey);
    // Episode 3 with step 2 is shown as "3-2".
    _chapterLabel->text = fmt::format("{}-{}", scene.mainEpisodeId, scene.step);
    _nameLabel->text =
        texts->GetLocalizedString("MainStoryQuestName", QuestUtility::GetQuestNameId(scene.questId));
    _explanationLabel->text = texts->GetLocalizedString(
        "MainQuestShortExplanation", fmt::format("MAIN_QUEST_SHORT_EXPLANATION_{}", scene.questId));
    SetupBattleChallenge(scene);
}

void QuestMenuChapterInfo::SetupBattleChallenge(const FreeSceneData& scene) {
    const auto& all = scene.battleChallengeStatusList;
    // Goes through the icons and not the statuses, so that icons without a status are reset to
    // None. Statuses beyond the last icon aren't shown.
    for (size_t i = 0; i < _battleCharengeIcons.size(); ++i) {
        _battleCharengeIcons[i]->SetEnabled(scene.battle);
        _battleCharengeIcons[i]->SetClear(i < all.size() ? BattleChallengeStatus(all[i])
                                                         : BattleChallengeStatus::None);
    }
}

void FreeSceneScrollCell::UpdateData(const CustomScrollItem& item) {
    // In the list, the panel itself is the button and cleared scenes are marked, unlike in the
    // windows.
    _chapterInfo->SetData(dynamic_cast<const FreeSceneData&>(*item), true, true);
}

void QuestChapterInfoCellView::SetData(const std::shared_ptr<QuestRewardCellDataBase>& inData) {
    const auto row = std::dynamic_pointer_cast<QuestChapterInfoCellData>(inData);
    // Reached for a null row as well as for one of another type, since the cast gives null for
    // both.
    if (!row) throw Error("a row with a scene was given data of another type");
    _chapterInfo->SetData(*row->chapterData, false, false);
}

}
