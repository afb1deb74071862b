#pragma once

#include "game/core/SceneManager.h"
#include "game/devtools/DebugSubMenus.h"

namespace solvane {

enum class TipsType : int;

namespace debug_menu::view {
class Menu;
}

// The developers' menu, opened with F1 or four fingers. Its pages are rebuilt for every scene.
class DebugMenu final : public SingletonBehaviour<DebugMenu> {
public:
    using Menu = debug_menu::Menu;
    using Page = std::shared_ptr<debug_menu::Group>;
    using Completion = Callback<bool>;

    // Set by the object's template in content/.
    Ref<debug_menu::view::Menu> menu_;

    // Switches and values that the menu sets, but nothing in the game reads yet.
    int addTimeValue = 0;
    bool isTutorialSkip = false, isTutorialCancel = false;
    bool isUnSupportedDevice = false, isInquiryNoParam = false;
    bool none_background_npc = false, tetrahedralize_off = false;
    bool forceConnectError = false;
    bool service_warning = false, service_end = false;
    // Whether the developer has chosen a field, and the index of that field in FieldMaster.
    bool override_field_id = false;
    int override_field_idx = 0;

    // An action that the current scene offers for testing. The page "その他" runs it.
    Callback<> debugAction;

    void MenuOpen();
    void MenuClose();
    void OnButtonClick() { MenuOpen(); }
    bool IsOpen() const;
    void SetSceneManager(Ref<SceneManager> scenes) { scene_manager_ = std::move(scenes); }
    void SetMenu(SceneManager::Scene scene);
    void Reset();

    // `line` is a command's name or short name, followed by its arguments.
    void ComandFunc(std::string line, Completion completion = {});

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void Toggle();
    void SetNextScene(Menu& menu, SceneManager::Scene scene);

    Page AddSceneJumpDebugMenu(Menu& menu);
    Page AddUserDataDebugMenu(Menu& menu);
    Page AddMainSceneDebugMenu(Menu& menu);
    Page AddMasterDataDebugMenu(Menu& menu);
    Page AddBattleDataMenu(Menu& menu);
    Page AddDailyQuestMenu(Menu& menu);
    Page AddConsoleCommandMenu(Menu& menu);
    Page AddAchievementsMenu(Menu& menu);
    Page AddContentsFlag(Menu& menu);
    Page AddTutorialFlags(Menu& menu);
    Page AddFreeNpcSpawnDebugMenu(Menu& menu);
    Page AddFreeTalkSpawnDebugMenu(Menu& menu);
    Page AddMotionBoneCheck(Menu& menu);
    Page AddOtherDebugMenu(Menu& menu);
    Page AddGemShopLog(Menu& menu);
    Page AddFreeSceneDebugMenu(Menu& menu);

    void AddHours(int hours);
    void StepField(int by);
    static void OpenTutorialAPI(TipsType type, Menu& menu);

    Ref<SceneManager> scene_manager_;
    SceneManager::Scene current_scene_ = SceneManager::Scene::NONE;
    // Pages that spawn characters are empty outside a field, so all pages are rebuilt when IsInField()
    // changes.
    static bool IsInField();
    bool was_in_field_ = false;
    // Set when the menu opens or closes, and cleared when no finger touches the screen any more. Otherwise
    // one long touch would open and close the menu again and again.
    bool is_pause_ = false;
    debug_sub_menu::MenuTitle _menu_title;
    debug_sub_menu::MenuHome _menu_home;
    debug_sub_menu::MenuAdv _menu_adv;
};

}
