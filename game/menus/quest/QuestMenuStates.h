#pragma once

#include "game/menus/quest/QuestMenuScene.h"

// What leads to the pages of the menu, and from them into the game.
namespace solvane {

class QuestMenuBattleInfoPopup;

class QuestMenuInitializeState final : public QuestMenuState {
    void Enter() override { Load().Forget(); }
    Task<> Load();
};

// Tells of the chosen battle, and asks whether the player goes there.
class QuestMenuBattleInfoState final : public QuestMenuState {
    void Enter() override { Show().Forget(); }
    Task<> Show();

    Ref<QuestMenuBattleInfoPopup> _questMenuBattleInfoPopup;
};

// The party gets ready for it, and starts it.
class QuestMenuBattleStartState final : public QuestMenuState {
    void Enter() override;
};

// Shows what the quest has brought from which the player comes.
class QuestMenuStoryResultState final : public QuestMenuState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
};

// That may have been the way into another menu, which the home teaches.
class QuestMenuCheckTutorialState final : public QuestMenuState {
    void Enter() override;
    static void SetTutorialItem();
};

// Home again, or into the chosen scene.
class QuestMenuCloseState final : public QuestMenuState {
    void Enter() override { Leave().Forget(); }
    Task<> Leave();
};

}
