#pragma once

#include "engine/assets/Assets.h"
#include "game/core/SceneManager.h"

namespace engine {
class Light;
}

namespace solvane {

enum class MenuScene {
    Quest,
    CharacterUpgrade,
    Party,
    Equip,
    EquipUpgrade,
    StyleLevelBonus,
    DailyQuest,
    GachaPerformance,
    QuestList,
    Style,
    StyleUpgrade,
    StyleDetail,
    CharacterStatus,
    Map,
    Present,
    LoginBonus,
    Shop,
    Profile,
    Friend,
    Inventory,
    Gallery,
    GemShop,
    AR,
    SerialCode,
    Option,
    Costume,
    Mission,
    CharacterSelect,
    ARFunctionSelect,
    EventMarathon,
    EventTeamConflict,
    EventUnionConflict,
    Arena,
    MultiplayParty,
    MultiplayCoop,
    MultiplayEquip,
    EnemyCooldown
};

// What an opener hands to a menu, and what the menu hands back; each menu derives its own.
struct MenuSceneInitParameter {
    virtual ~MenuSceneInitParameter() = default;
};
struct MenuSceneResultParameter {
    virtual ~MenuSceneResultParameter() = default;
};
using MenuSceneInitParameterRef = std::shared_ptr<const MenuSceneInitParameter>;
using MenuSceneResultParameterRef = std::shared_ptr<const MenuSceneResultParameter>;

// What an opener hears of its menu, in this order.
struct MenuSceneCallbacks {
    Callback<> _onOpenEvent;
    Callback<> _onOpendEvent;
    Callback<> _onCloseEvent;
    Callback<> _onClosedEvent;
    Callback<MenuScene, MenuSceneResultParameterRef> _onEndEvent;
    // Awaited before the screen uncovers what lay below the menu.
    std::function<Task<>()> _beforeShown;
};

// The stack of menu scenes over the current root scene.
class MenuManager final : public SingletonBehaviour<MenuManager> {
public:
    static constexpr int DEAFAULT_SORTING_ORDER = 1000;
    static constexpr int ADD_SORTING_ORDER = 200;

    void Open(MenuScene inMenuScene, MenuSceneCallbacks inCallbacks = {},
              MenuSceneInitParameterRef inMenuSceneInitParameter = nullptr, bool inIsFade = true,
              bool inAlreadyDispWipeSkip = false);
    // The same for who waits until the player has left it, with what it hands back. `inShow` hides what the
    // menu covers, and shows it again.
    Task<MenuSceneResultParameterRef> Visit(MenuScene inMenuScene,
                                            MenuSceneInitParameterRef inMenuSceneInitParameter = nullptr,
                                            Callback<bool> inShow = {}, bool inIsFade = true,
                                            bool inAlreadyDispWipeSkip = false,
                                            std::function<Task<>()> inBeforeShown = {});
    // The parameter of the latest `Open`, when it is a T.
    template <class T> std::shared_ptr<const T> GetSceneInitParameter() const {
        return std::dynamic_pointer_cast<const T>(_menuSceneInitParameter);
    }
    void OnOpendEvent();
    void OnCloseEvent();
    // Ends the topmost menu, or all of them as the lowest one's end.
    void GoBackScene(MenuSceneResultParameterRef inParam = nullptr, bool inIsFade = true);
    void GoRootScene(MenuSceneResultParameterRef inParam = nullptr, bool inIsFade = true);
    // Without a word to their openers.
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
    Task<> OpenCovered(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks,
                       bool inAlreadyDispWipeSkip);
    Task<> Leave(size_t place, MenuSceneResultParameterRef inParam, bool inIsFade);
    Task<> GoRoot(MenuSceneResultParameterRef inParam, bool inIsFade);
    Task<> End(MenuSceneHistory history, MenuSceneResultParameterRef inParam, bool inIsFade);

    // The newest at the end.
    std::vector<MenuSceneHistory> _sceneHistoryStack;
    MenuSceneInitParameterRef _menuSceneInitParameter;
    int _sortingOrder = DEAFAULT_SORTING_ORDER;
    // One covers the screen and loads.
    bool _isOpening = false;
    // Whatever was about to open before all menus went stays away.
    int _round = 0;
};

// On while a menu is open or a root scene that wants it shows.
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
