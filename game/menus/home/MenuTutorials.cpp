/*
 * Picks the tutorial that should run next from the home screen, or the one that belongs to a given
 * menu. The results point into a constant table that lives as long as the program, so they can be
 * kept and compared by address.
 */
#include "game/menus/home/MenuTutorials.h"

#include "game/core/MenuScene.h"
#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

// Each tutorial leads the player from the home screen to a menu, except the last one, which is about free
// mode.
static constexpr MenuTutorial tutorials[] = {
    {"CharacterUpgrade", TipsType::TutorialCharUpgradeOpen, TipsType::TutorialCharUpgradeEnd,
     MenuScene::CharacterUpgrade},
    {"StyleUpgrade", TipsType::TutorialStyleUpgradeOpen, TipsType::TutorialStyleUpgradeEnd, MenuScene::Style},
    {"SoulEquip", TipsType::TutorialSoulEquipOpen, TipsType::TutorialSoulEquipEnd, MenuScene::EquipUpgrade},
    {"DailyQuest", TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd, MenuScene::DailyQuest},
    {"Arena", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialArenaEnd, MenuScene::Arena},
    {"TeamConflict", TipsType::TutorialTeamConflictOpen, TipsType::TutorialTeamConflictEnd,
     MenuScene::EventTeamConflict},
    {"FreeMode", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialFreeModeEnd, MenuScene::Quest}};

bool MenuTutorial::IsDue() const { return TutorialMaskOrganizer::Utility::IsOpenTutorial(open, end); }

const MenuTutorial* MenuTutorial::Due() {
    // The first match wins, so the table's order is the priority. After the style upgrade both
    // Arena and FreeMode can be due, and Arena is returned.
    const auto due = std::ranges::find_if(tutorials, &MenuTutorial::IsDue);
    return due == std::end(tutorials) ? nullptr : due;
}

const MenuTutorial* MenuTutorial::About(MenuScene menu) {
    const auto found = std::ranges::find(tutorials, menu, &MenuTutorial::menu);
    // Null for a menu that has no tutorial.
    return found == std::end(tutorials) ? nullptr : found;
}

}
