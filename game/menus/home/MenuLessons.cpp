#include "game/menus/home/MenuLessons.h"

#include "game/ui/TutorialMaskOrganizer.h"

namespace solvane {

// The last is about the way into the field, and opens no menu.
static constexpr MenuLesson lessons[] = {
    {"CharacterUpgrade", TipsType::TutorialCharUpgradeOpen, TipsType::TutorialCharUpgradeEnd,
     MenuScene::CharacterUpgrade},
    {"StyleUpgrade", TipsType::TutorialStyleUpgradeOpen, TipsType::TutorialStyleUpgradeEnd, MenuScene::Style},
    {"SoulEquip", TipsType::TutorialSoulEquipOpen, TipsType::TutorialSoulEquipEnd, MenuScene::Equip},
    {"DailyQuest", TipsType::TutorialDailyQuestOpen, TipsType::TutorialDailyQuestEnd, MenuScene::DailyQuest},
    {"Arena", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialArenaEnd, MenuScene::Arena},
    {"TeamConflict", TipsType::TutorialTeamConflictOpen, TipsType::TutorialTeamConflictEnd,
     MenuScene::EventTeamConflict},
    {"FreeMode", TipsType::TutorialStyleUpgradeEnd, TipsType::TutorialFreeModeEnd, MenuScene::Quest}};

const MenuLesson* MenuLesson::Due() {
    for (const MenuLesson& lesson : lessons)
        if (MenuManager::IsThere(lesson.menu) &&
            TutorialMaskOrganizer::Utility::IsOpenTutorial(lesson.open, lesson.end))
            return &lesson;
    return nullptr;
}

}
