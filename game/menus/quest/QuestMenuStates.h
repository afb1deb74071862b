#pragma once

#include "game/menus/quest/QuestMenuScene.h"

// The states of the quest menu that aren't pages: loading, battles, results and closing.
namespace solvane {

class QuestMenuBattleInfoPopup;

class QuestMenuInitializeState final : public QuestMenuState {
    void Enter() override { Load().Forget(); }
    Task<> Load();
};

// Shows the chosen battle's challenges and rewards, and asks whether the player wants to fight it.
class QuestMenuBattleInfoState final : public QuestMenuState {
    void Enter() override { Show().Forget(); }
    Task<> Show();

    Ref<QuestMenuBattleInfoPopup> _questMenuBattleInfoPopup;
};

// Opens the party menu, which starts the battle.
class QuestMenuBattleStartState final : public QuestMenuState {
    void Enter() override;
};

// Shows the rewards of the quest that the player has just played.
class QuestMenuStoryResultState final : public QuestMenuState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
};

// Runs after a quest's result. If the quest has unlocked a menu whose tutorial begins on the home screen,
// closes the quest menu, so that the tutorial can begin.
class QuestMenuCheckTutorialState final : public QuestMenuState {
    void Enter() override;
    static void SetTutorialItem();
};

// Starts the quest that the player has chosen, or closes the menu if no quest was chosen.
class QuestMenuCloseState final : public QuestMenuState {
    void Enter() override { Leave().Forget(); }
    Task<> Leave();
};

}
