#pragma once

#include "game/core/MenuManager.h"
#include "game/menus/home/HomeScene.h"

namespace solvane {

// Leads to a menu over the home, and on when the player has left it.
class HomeMenuState : public HomeState {
protected:
    // Nothing of the home shows or moves below the menu.
    virtual void Show(bool shown);
    // Before the home shows again.
    virtual Task<> Prepare() { co_return; }
    virtual Task<> Return();
    Task<> Visit(MenuScene menu, MenuSceneInitParameterRef parameter = nullptr, bool fades = false);
    // The same for menus that take the whole screen.
    void Leave(MenuScene menu, MenuSceneInitParameterRef parameter = nullptr);

    // Menus with a music of their own leave the home to start its own again.
    bool restartsMusic_ = false;
};

enum class MenuMusic { OfHome, Own };
template <MenuScene menu, MenuMusic music> class HomeEntranceState : public HomeMenuState {
public:
    HomeEntranceState() { restartsMusic_ = music == MenuMusic::Own; }

private:
    void Enter() override { Leave(menu); }
};
using HomeMissionState = HomeEntranceState<MenuScene::Mission, MenuMusic::Own>;
using HomeShopState = HomeEntranceState<MenuScene::Shop, MenuMusic::Own>;
using HomeQuestListState = HomeEntranceState<MenuScene::QuestList, MenuMusic::Own>;
using HomeMemberState = HomeEntranceState<MenuScene::CharacterUpgrade, MenuMusic::OfHome>;
using HomeStyleState = HomeEntranceState<MenuScene::Style, MenuMusic::OfHome>;
using HomeEquipUpgradeState = HomeEntranceState<MenuScene::EquipUpgrade, MenuMusic::OfHome>;

// The party may be another one afterwards.
class HomePartyState : public HomeMenuState {
protected:
    void Enter() override { Leave(MenuScene::Party); }
    void Show(bool shown) override {
        if (!shown) HomeMenuState::Show(false);
    }
    Task<> Prepare() override;
};

// The main story, at once where it goes on for who comes back from a quest.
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

// These three stand over the home, which stays as it is, or loses its display only.
class HomePresentState final : public HomeMenuState {
    void Enter() override;
    void Show(bool) override {}
    Task<> Return() override;
};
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
    // The story plays in the field.
    Task<> Watch(int birthday);
};

}
