/*
 * Keeps the developers' menu in step with the game. Each frame compares the scene and the in-field
 * state with those of the frame before and rebuilds the pages if either has changed. After that it
 * checks the input that opens or closes the menu.
 */
#include "game/devtools/DebugMenu.h"

#include "engine/input/Input.h"
#include "game/devtools/debug_menu/MenuView.h"
#include "game/devtools/SceneJump.h"

namespace solvane {

using Scene = SceneManager::Scene;

void DebugMenu::OnStart() { menu_->input_func = &Menu::DefaultInputFunc; }

void DebugMenu::OnFrame() {
    if (!scene_manager_) scene_manager_ = SceneManager::instance();
    if (scene_manager_) {
        // The scene manager doesn't know about scenes that were opened by a SceneJump.
        const Scene scene = SceneJump::IsJumpedSceneOpen()
                                ? Scene::NONE
                                : scene_manager_->GetCurentSceneHistory().scene_design_.scene_;
        const bool is_other = std::exchange(current_scene_, scene) != scene;
        const bool is_in_field = IsInField();
        // The exchange stands left of `||` so that it runs in any case. On the right it would be
        // skipped when the scene changes, and the stale value could cause another rebuild one
        // frame later.
        if (std::exchange(was_in_field_, is_in_field) != is_in_field || is_other) SetMenu(scene);
    }
    Toggle();
}

void DebugMenu::Toggle() {
    constexpr int fingers = 4;
    if (is_pause_) {
        // After a toggle, input is ignored until no finger touches the screen. Otherwise four
        // resting fingers would open and close the menu in turn.
        is_pause_ = Input::TouchCount() > 0;
        return;
    }
    if (!Input::WasPressed("<Keyboard>/f1") && Input::TouchCount() != fingers) return;
    is_pause_ = true;
    IsOpen() ? MenuClose() : MenuOpen();
}

void DebugMenu::MenuOpen() { menu_->Open(); }
void DebugMenu::MenuClose() { menu_->Close(); }
bool DebugMenu::IsOpen() const { return menu_->IsOpen(); }

void DebugMenu::Reset() {
    menu_->root().RemoveAllItem();
    menu_->Reset();
}

void DebugMenu::SetMenu(Scene scene) {
    log::Info("デバッグメニューを切り替えます:{}", EnumName(scene));
    Reset();
    using Builder = Page (DebugMenu::*)(Menu& menu);
    // The order of this list is the order of the pages in the root menu. A new page needs a member
    // function with the `Builder` signature and an entry here.
    for (const Builder add :
         {&DebugMenu::AddSceneJumpDebugMenu, &DebugMenu::AddUserDataDebugMenu,
          &DebugMenu::AddMainSceneDebugMenu, &DebugMenu::AddMasterDataDebugMenu,
          &DebugMenu::AddBattleDataMenu, &DebugMenu::AddDailyQuestMenu, &DebugMenu::AddConsoleCommandMenu,
          &DebugMenu::AddAchievementsMenu, &DebugMenu::AddContentsFlag, &DebugMenu::AddTutorialFlags,
          &DebugMenu::AddFreeNpcSpawnDebugMenu, &DebugMenu::AddFreeTalkSpawnDebugMenu,
          &DebugMenu::AddMotionBoneCheck, &DebugMenu::AddOtherDebugMenu, &DebugMenu::AddFreeSceneDebugMenu})
        menu_->root().AddItem((this->*add)(*menu_));
    // These extra pages follow the common ones. After a SceneJump the scene is `NONE`, so none of
    // them is added.
    if (scene == Scene::TITLE || scene == Scene::TITLE2) _menu_title.AddItem(*menu_);
    if (scene == Scene::MAIN) _menu_adv.AddItem(*menu_);
    if (scene == Scene::Home) _menu_home.AddItem(*menu_);
    // The page that was open no longer exists, so go to the first one.
    if (IsOpen()) menu_->SetCurrent(menu_->root().shared_from_this());
}

}
