#pragma once

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/menus/home/HomeScene.h"

namespace solvane {

// Opens a menu over the home screen. When the player has left the menu, sends the event that begins the next
// state.
class HomeMenuState : public HomeState {
protected:
    // Shows or hides the home screen. While the home screen is hidden, the characters there stand still.
    virtual void Show(bool shown);
    // Updates the home screen when the menu closes, before the home screen appears again.
    virtual Task<> Prepare() { co_return; }
    // Continues with the home screen after the menu has closed.
    virtual Task<> Return();
    Task<> ShowMenuModal(MenuScene menu, MenuSceneInitParameterPtr parameter = nullptr, bool fades = false);
    // Like ShowMenuModal, but with a transition, for menus that cover the whole screen.
    void ShowFullScreenMenu(MenuScene menu, MenuSceneInitParameterPtr parameter = nullptr);

    // Set for menus with their own music: when they close, the home screen starts its music again.
    bool restartsMusic_ = false;
};

enum class MenuMusic { OfHome, Own };
template <MenuScene menu, MenuMusic music> class HomeEntranceState : public HomeMenuState {
public:
    HomeEntranceState() { restartsMusic_ = music == MenuMusic::Own; }

private:
    void Enter() override { ShowFullScreenMenu(menu); }
};
using HomeMissionState = HomeEntranceState<MenuScene::Mission, MenuMusic::Own>;
using HomeShopState = HomeEntranceState<MenuScene::Shop, MenuMusic::Own>;
using HomeQuestListState = HomeEntranceState<MenuScene::QuestList, MenuMusic::Own>;
using HomeMemberState = HomeEntranceState<MenuScene::CharacterUpgrade, MenuMusic::OfHome>;
using HomeStyleState = HomeEntranceState<MenuScene::Style, MenuMusic::OfHome>;
using HomeEquipUpgradeState = HomeEntranceState<MenuScene::EquipUpgrade, MenuMusic::OfHome>;

// Opens the party menu. Afterwards loads the home screen's characters again, as the party may have changed.
class HomePartyState : public HomeMenuState {
protected:
    void Enter() override { ShowFullScreenMenu(MenuScene::Party); }
    void Show(bool shown) override {
        if (!shown) HomeMenuState::Show(false);
    }
    Task<> Prepare() override;
};

// Opens the menu of the main story. If the player comes back from a quest, the menu opens at the quest that
// follows it.
class HomeQuestState final : public HomePartyState {
public:
    HomeQuestState() { restartsMusic_ = true; }

private:
    void Enter() override;
};

class HomeEventState final : public HomePartyState {
public:
    HomeEventState() { restartsMusic_ = true; }

private:
    void Enter() override { Open().Forget(); }
    void Exit() override { home()._transitionValue = 0; }
    Task<> Open();
};

class HomeTeamConflictState final : public HomeMenuState {
public:
    HomeTeamConflictState() { restartsMusic_ = true; }

private:
    void Enter() override;
};

// Opens the present box. The home screen stays visible behind it.
class HomePresentState final : public HomeMenuState {
    void Enter() override;
    void Show(bool) override {}
    Task<> Return() override;
};
// Opens the gem shop. Only the canvases of the home screen are hidden meanwhile, not its characters.
class HomeGemShopState : public HomeMenuState {
    void Enter() override;
    void Show(bool shown) override { home().SetCanvasEnabled(shown); }
    Task<> Return() override;
};
class HomeDiaShopState final : public HomeGemShopState {
    void Exit() override;
};

class HomeGachaState final : public HomeState {
    void Enter() override;
};

class HomeContentState final : public HomeState {
    void Enter() override;
};

class HomeSubMenuState final : public HomeState {
    void Enter() override;
    void Exit() override;
};

class HomeInfoState final : public HomeState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
};

class HomeBirthdayEventState final : public HomeState {
    void Enter() override { Show().Forget(); }
    Task<> Show();
    // Plays the birthday's story, which takes place in the field.
    Task<> Watch(int birthday);
};

}
