#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SceneManager.h"

namespace engine {
class Light;
}

namespace solvane {

// Include MenuScene.h to name a menu. That header is separate, as few files need to be compiled again for a
// new menu then.
enum class MenuScene : int;

// Base classes for the parameter that a menu gets from its opener, and for the result that it returns. Each
// menu derives its own classes from these.
struct MenuSceneInitParameter {
    virtual ~MenuSceneInitParameter() = default;
};
struct MenuSceneResultParameter {
    virtual ~MenuSceneResultParameter() = default;
};
using MenuSceneInitParameterPtr = std::shared_ptr<const MenuSceneInitParameter>;
using MenuSceneResultParameterPtr = std::shared_ptr<const MenuSceneResultParameter>;

// The callbacks that can be passed when a menu is opened, in the order in which they run.
struct MenuSceneCallbacks {
    Callback<> _onOpenEvent;
    Callback<> _onOpendEvent;
    Callback<> _onCloseEvent;
    Callback<> _onClosedEvent;
    Callback<MenuScene, MenuSceneResultParameterPtr> _onEndEvent;
    // Runs before `_onEndEvent`. The screen stays covered until this task has ended.
    std::function<Task<>()> _beforeShown;
};

// Opens and closes the menus over the current root scene. Menus can lie on top of each other.
class MenuManager final : public SingletonBehaviour<MenuManager> {
public:
    static constexpr int DEAFAULT_SORTING_ORDER = 1000;
    static constexpr int ADD_SORTING_ORDER = 200;

    void Open(MenuScene inMenuScene, MenuSceneCallbacks inCallbacks = {},
              MenuSceneInitParameterPtr inMenuSceneInitParameter = nullptr, bool inIsFade = true,
              bool inAlreadyDispWipeSkip = false);
    // Opens a menu, waits until the player has left it, and returns its result. `inShow` is called with false
    // to hide what the menu covers, and with true to show it again; its errors are logged. Returns null at
    // once if another menu is still opening.
    Task<MenuSceneResultParameterPtr>
    ShowMenuModal(MenuScene inMenuScene, MenuSceneInitParameterPtr inMenuSceneInitParameter = nullptr,
                  Callback<bool> inShow = {}, bool inIsFade = true, bool inAlreadyDispWipeSkip = false,
                  std::function<Task<>()> inBeforeShown = {});
    // The parameter of the latest `Open`; null if it has another type than T.
    template <class T> std::shared_ptr<const T> GetSceneInitParameter() const {
        return std::dynamic_pointer_cast<const T>(_menuSceneInitParameter);
    }
    void OnOpendEvent();
    void OnCloseEvent();
    // GoBackScene closes the topmost menu. GoRootScene closes all menus, but runs only the callbacks of the
    // code that opened the lowest menu.
    void GoBackScene(MenuSceneResultParameterPtr inParam = nullptr, bool inIsFade = true);
    void GoRootScene(MenuSceneResultParameterPtr inParam = nullptr, bool inIsFade = true);
    // Closes all menus without running the callbacks of the code that opened them.
    Task<> UnLoadAllScene();
    bool IsEnableMenuScene(MenuScene checkMenuScene) const;
    int GetSortingOrder() const { return _sortingOrder; }

private:
    struct MenuSceneHistory {
        MenuScene _menuScene;
        MenuSceneCallbacks _callbacks;
        SceneHandle _sceneHandle;
    };
    Task<> OpenScene(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks);
    Task<> CoverAndOpen(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks,
                        bool inAlreadyDispWipeSkip);
    Task<> Leave(size_t place, MenuSceneResultParameterPtr inParam, bool inIsFade);
    Task<> GoRoot(MenuSceneResultParameterPtr inParam, bool inIsFade);
    Task<> End(MenuSceneHistory history, MenuSceneResultParameterPtr inParam, bool inIsFade);

    // The topmost menu is at the end.
    std::vector<MenuSceneHistory> _sceneHistoryStack;
    MenuSceneInitParameterPtr _menuSceneInitParameter;
    int _sortingOrder = DEAFAULT_SORTING_ORDER;
    // Whether a menu that opens with a fade is still loading. `ShowMenuModal` opens no other menu meanwhile.
    bool _isOpening = false;
    // Counts the calls of UnLoadAllScene. If the count changes while the screen fades out for a new menu,
    // `CoverAndOpen` doesn't open the new menu any more.
    int _closeAllCount = 0;
};

// Switches the light on while any menu is open, and in the scenes of `_lightOnScenes`.
class MenuLightController final : public SingletonBehaviour<MenuLightController> {
public:
    Ref<Light> _light;
    std::vector<SceneManager::Scene> _lightOnScenes;

    void SetRootSceneLightEnabled(SceneManager::Scene inScene);
    void SetMenuSceneLightEnabled(bool inEnabled);

private:
    void UpdateLight();
    bool _rootSceneLightEnabled = false;
    bool _menuSceneLightEnabled = false;
};

}
