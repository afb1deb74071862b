/*
 * Finds the lesson that the player should get now, or the lesson about a given menu. Both searches
 * go through one constant table and return a pointer into it, so the caller never frees the
 * result.
 */
#include "game/menus/home/MenuLessons.h"

#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

// The last lesson is about the way into the field, and opens no menu.
static constexpr MenuLesson lessons[] = {
    {"CharacterUpgrade", TipsType::TutorialCharUpgradeOpen, TipsType::TutorialCharUpgradeEnd,
     MenuScene::CharacterUpgrade},
    {"StyleUpgrade", TipsType::TutorialStyleUpgradeOpen, TipsType::TutorialStyleUpgradeEnd, MenuScene::Style},
    {"SoulEquip", TipsType::TutorialSoulEquipOpen, TipsType::TutorialSoulEquipEnd, MenuScene::EquipUpgrade},
    {"DailyQuest", TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd, MenuScene::DailyQuest},
    {"Arena", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialArenaEnd, MenuScene::Arena},
    {"TeamConflict", TipsType::TutorialTeamConflictOpen, TipsType::TutorialTeamConflictEnd,
     MenuScene::EventTeamConflict},
    {"FreeMode", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialFreeModeEnd, MenuScene::Quest}};

bool MenuLesson::IsDue() const { return TutorialMaskOrganizer::Utility::IsOpenTutorial(open, end); }

const MenuLesson* MenuLesson::Due() {
    // The order of the table decides when several lessons are due. Arena and FreeMode open at the
    // same step, so FreeMode is returned only once Arena's end step is done.
    const auto due = std::ranges::find_if(lessons, &MenuLesson::IsDue);
    return due == std::end(lessons) ? nullptr : due;
}

const MenuLesson* MenuLesson::About(MenuScene menu) {
    const auto found = std::ranges::find(lessons, menu, &MenuLesson::menu);
    return found == std::end(lessons) ? nullptr : found;
}

}
