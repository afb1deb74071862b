/*
 * Opens menus as scenes on top of each other and closes them again, keeping each one's callbacks
 * and scene handle in `_sceneHistoryStack`. Open goes through CoverAndOpen, if it fades, to
 * OpenScene, which pushes the entry and waits for the scene. GoBackScene removes the top entry
 * through Leave, and End then hands the result to the opener, which is how the task from
 * ShowMenuModal completes. GoRoot instead empties the whole stack at once. Since these steps
 * overlap across waits, `_isOpening` and `_closeAllCount` tell them what happened meanwhile.
 * MenuLightController keeps a light on for as long as the root scene or a menu needs it.
 */
#include "game/core/MenuManager.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Error.h"
#include "engine/render/Light.h"
#include "game/core/MenuScene.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

constexpr float fadeSeconds = 0.1f;

// The scene of each menu. A new menu needs a line here.
const std::map<MenuScene, const char*>& ScenePaths() {
    static const std::map<MenuScene, const char*> paths = {
        {MenuScene::Map, "Assets/Scenes/Map"},
        {MenuScene::MultiplayCoop, "Assets/Scenes/MultiCoop"},
        {MenuScene::EventMarathon, "EventMarathonMenu"},
        {MenuScene::Quest, "Assets/Scenes/Menu/QuestMenu"},
        {MenuScene::CharacterUpgrade, "Assets/Scenes/Menu/CharacterUpgradeMenu"},
        {MenuScene::Party, "Assets/Scenes/Menu/PartyMenu"},
        {MenuScene::Equip, "Assets/Scenes/Menu/EquipMenu"},
        {MenuScene::EquipUpgrade, "Assets/Scenes/Menu/EquipUpgradeMenu"},
        {MenuScene::DailyQuest, "Assets/Scenes/Menu/DailyQuestMenu"},
        {MenuScene::GachaPerformance, "Assets/Scenes/Menu/GachaPerformanceMenu"},
        {MenuScene::QuestList, "Assets/Scenes/Menu/QuestListMenu"},
        {MenuScene::Style, "Assets/Scenes/Menu/StyleMenu"},
        {MenuScene::StyleUpgrade, "Assets/Scenes/Menu/StyleUpgradeMenu"},
        {MenuScene::StyleDetail, "Assets/Scenes/Menu/StyleDetailMenu"},
        {MenuScene::Present, "Assets/Scenes/Menu/PresentMenu"},
        {MenuScene::LoginBonus, "Assets/Scenes/Menu/LoginBonusMenu"},
        {MenuScene::Shop, "Assets/Scenes/Menu/ShopMenu"},
        {MenuScene::Profile, "Assets/Scenes/Menu/ProfileMenu"},
        {MenuScene::Friend, "Assets/Scenes/Menu/FriendMenu"},
        {MenuScene::Inventory, "Assets/Scenes/Menu/InventoryMenu"},
        {MenuScene::Gallery, "Assets/Scenes/Menu/GalleryMenu"},
        {MenuScene::GemShop, "Assets/Scenes/Menu/GemShopMenu"},
        {MenuScene::AR, "Assets/Scenes/Menu/ARMenu"},
        {MenuScene::SerialCode, "Assets/Scenes/Menu/SerialCodeMenu"},
        {MenuScene::Option, "Assets/Scenes/Menu/OptionMenu"},
        {MenuScene::Costume, "Assets/Scenes/Menu/CostumeMenu"},
        {MenuScene::Mission, "Assets/Scenes/Menu/MissionMenu"},
        {MenuScene::CharacterSelect, "Assets/Scenes/Menu/CharacterSelectMenu"},
        {MenuScene::ARFunctionSelect, "Assets/Scenes/Menu/ARFunctionSelectMenu"},
        {MenuScene::EventTeamConflict, "Assets/Scenes/Menu/EventTeamConflict"},
        {MenuScene::EventUnionConflict, "Assets/Scenes/Menu/UnionDecisiveBattleMenu"},
        {MenuScene::Arena, "Assets/Scenes/Menu/ArenaMenu"},
        {MenuScene::MultiplayParty, "Assets/Scenes/Menu/MultiplayPartyMenu"},
        {MenuScene::MultiplayEquip, "Assets/Scenes/Menu/MultiplayEquipMenu"},
        {MenuScene::EnemyCooldown, "Assets/Scenes/Menu/MainEnemyListMenu"}};
    return paths;
}

}

void MenuManager::Open(MenuScene inMenuScene, MenuSceneCallbacks inCallbacks,
                       MenuSceneInitParameterPtr inMenuSceneInitParameter, bool inIsFade,
                       bool inAlreadyDispWipeSkip) {
    // Look up the scene first: if it is missing, this throws before anything has changed.
    auto path = ScenePaths().find(inMenuScene);
    if (path == ScenePaths().end()) throw Error("the menu {} has no scene", int(inMenuScene));
    // There is one slot for all menus, so the next call of Open replaces this parameter.
    _menuSceneInitParameter = std::move(inMenuSceneInitParameter);
    // Each opening adds one step and Leave takes one off, so two menus opened from the default
    // stand two steps above it.
    _sortingOrder += ADD_SORTING_ORDER;
    // Only an opening with a fade sets the flag, which makes ShowMenuModal refuse further menus
    // until the scene has opened or failed.
    _isOpening = inIsFade;
    if (inIsFade)
        CoverAndOpen(inMenuScene, path->second, inCallbacks, inAlreadyDispWipeSkip).Forget();
    else
        OpenScene(inMenuScene, path->second, inCallbacks).Forget();
}

Task<MenuSceneResultParameterPtr>
MenuManager::ShowMenuModal(MenuScene inMenuScene, MenuSceneInitParameterPtr inMenuSceneInitParameter,
                           Callback<bool> inShow, bool inIsFade, bool inAlreadyDispWipeSkip,
                           std::function<Task<>()> inBeforeShown) {
    // Completed by `_onEndEvent` below, whose lambda keeps its own copy, so the source outlives
    // this function.
    TaskSource<MenuSceneResultParameterPtr> left;
    // Return null if another menu is still opening. This happens if the player presses two buttons at the
    // same time.
    if (_isOpening) {
        left.SetResult(nullptr);
        return left.task();
    }
    // If `inShow` fails, the menu must still open and close.
    const auto show = [inShow, inMenuScene](bool is_shown) {
        CatchAndLog(fmt::format("the screen below the menu {}", int(inMenuScene)), [&] { inShow(is_shown); });
    };
    MenuSceneCallbacks callbacks;
    // The flag says whether the screen below should be visible: false once the menu reports that
    // it has opened, true when it begins to close.
    callbacks._onOpendEvent = [show] { show(false); };
    callbacks._onCloseEvent = [show] { show(true); };
    callbacks._beforeShown = std::move(inBeforeShown);
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterPtr& result) {
        left.SetResult(result);
    };
    Open(inMenuScene, std::move(callbacks), std::move(inMenuSceneInitParameter), inIsFade,
         inAlreadyDispWipeSkip);
    return left.task();
}

Task<> MenuManager::CoverAndOpen(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks,
                                 bool inAlreadyDispWipeSkip) {
    auto ui = UIManager::instance();
    // During the cover the menu isn't on the stack yet, so UnLoadAllScene can't remove it. The
    // count is the only trace: if it was 3 and is 4 after the wait, all menus were closed and this
    // opening is cancelled.
    const int countBefore = _closeAllCount;
    co_await ui->Cover(fadeSeconds);
    // If all menus were closed meanwhile, don't open this menu any more.
    if (countBefore != _closeAllCount) throw Cancelled();
    ui->SystemUI()->DisplayLoadScreen(true, nullptr, false, inAlreadyDispWipeSkip);
    co_await OpenScene(inMenuScene, key, inCallbacks);
}

Task<> MenuManager::OpenScene(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks) {
    SceneHandle handle = LoadScene(key);
    // Pushed before the scene has loaded, so that UnLoadAllScene can unload it while it is still
    // loading and the failure branch below can find it. The callbacks are copied, not moved,
    // because the next line still uses them.
    _sceneHistoryStack.push_back({inMenuScene, inCallbacks, handle});
    inCallbacks._onOpenEvent();
    try {
        co_await handle.WhenOpened();
        _isOpening = false;
    } catch (const Cancelled&) {
        // All menus were closed meanwhile, which has reset `_isOpening` already.
        throw;
    } catch (const std::exception&) {
        _isOpening = false;
        // Close the menu that failed to load. Otherwise its opener would wait forever, and the screen would
        // stay dark.
        auto failed = std::ranges::find(_sceneHistoryStack, LoadStatus::Failed,
                                        [](auto& menu) { return menu._sceneHandle.Status(); });
        // The search goes by status because another menu may have been pushed on top during the
        // wait. With three menus and a failure in the middle, Leave removes place 1 and keeps the
        // others. The opener gets a null result, and the fade uncovers the screen.
        if (failed != _sceneHistoryStack.end())
            Leave(size_t(failed - _sceneHistoryStack.begin()), nullptr, true).Forget();
        UIManager::instance()->ShowInoperableMessage();
        throw;
    }
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
}

void MenuManager::OnOpendEvent() {
    if (!_sceneHistoryStack.empty()) _sceneHistoryStack.back()._callbacks._onOpendEvent();
}

// Reaches whichever menu is on top, so it must come before GoBackScene: Leave removes the entry,
// and the call would then go to the menu below.
void MenuManager::OnCloseEvent() {
    if (!_sceneHistoryStack.empty()) _sceneHistoryStack.back()._callbacks._onCloseEvent();
}

void MenuManager::GoBackScene(MenuSceneResultParameterPtr inParam, bool inIsFade) {
    if (!_sceneHistoryStack.empty())
        Leave(_sceneHistoryStack.size() - 1, std::move(inParam), inIsFade).Forget();
}

Task<> MenuManager::Leave(size_t place, MenuSceneResultParameterPtr inParam, bool inIsFade) {
    // Copied because the erase destroys the entry, while the callbacks and the handle are needed
    // until the end. The entry goes before the first wait, so a second GoBackScene during the
    // unloading closes the next menu, not this one again.
    MenuSceneHistory history = _sceneHistoryStack.at(place);
    _sceneHistoryStack.erase(_sceneHistoryStack.begin() + ptrdiff_t(place));
    history._callbacks._onClosedEvent();
    co_await history._sceneHandle.Unload();
    // Checked after the unloading, so a menu that was opened meanwhile keeps the light on.
    if (_sceneHistoryStack.empty()) MenuLightController::instance()->SetMenuSceneLightEnabled(false);
    // All menus may have been closed meanwhile, which resets the sorting order. Don't go below the default.
    _sortingOrder = std::max(_sortingOrder - ADD_SORTING_ORDER, DEAFAULT_SORTING_ORDER);
    co_await End(history, inParam, inIsFade);
}

Task<> MenuManager::End(MenuSceneHistory history, MenuSceneResultParameterPtr inParam, bool inIsFade) {
    // Awaited before the load screen goes away, so that the screen below can be prepared while
    // still hidden.
    if (const auto& prepare = history._callbacks._beforeShown) co_await prepare();
    if (inIsFade) {
        auto ui = UIManager::instance();
        ui->SystemUI()->DisplayLoadScreen(false);
        // Only fade in if the screen is covered.
        if (ui->GetFadeState() != Fade::State::Idle) ui->FadeIn(fadeSeconds);
        // Also waits for a fade-in that was already running, so the opener gets its result only
        // when that fade is over. On an uncovered screen there is nothing to wait for.
        co_await Until([ui] { return ui->GetFadeState() != Fade::State::FadeIn; });
    }
    history._callbacks._onEndEvent(history._menuScene, inParam);
}

void MenuManager::GoRootScene(MenuSceneResultParameterPtr inParam, bool inIsFade) {
    GoRoot(std::move(inParam), inIsFade).Forget();
}

Task<> MenuManager::GoRoot(MenuSceneResultParameterPtr inParam, bool inIsFade) {
    if (_sceneHistoryStack.empty()) co_return;
    _sortingOrder = DEAFAULT_SORTING_ORDER;
    // Copied before UnLoadAllScene empties the stack. Only this lowest menu gets `_onClosedEvent`
    // and `_onEndEvent`; those above it are unloaded without them.
    MenuSceneHistory lowest = _sceneHistoryStack.front();
    log::Warning("GoRootScene: {}", int(lowest._menuScene));
    lowest._callbacks._onClosedEvent();
    co_await UnLoadAllScene();
    co_await End(lowest, inParam, inIsFade);
}

Task<> MenuManager::UnLoadAllScene() {
    // Counted before the first wait, so that a CoverAndOpen still covering the screen notices it
    // when it resumes.
    ++_closeAllCount;
    _isOpening = false;
    std::vector<Task<>> unloading;
    // Starts all the unloads from the top down and waits for them together afterwards. The stack
    // is therefore already empty during the wait, and GoBackScene then does nothing.
    while (!_sceneHistoryStack.empty()) {
        unloading.push_back(_sceneHistoryStack.back()._sceneHandle.Unload());
        _sceneHistoryStack.pop_back();
    }
    co_await WhenAll(unloading);
    _sortingOrder = DEAFAULT_SORTING_ORDER;
}

// True from the moment OpenScene pushes the menu, even while its scene is loading, until the entry
// is removed. It is still false while CoverAndOpen covers the screen.
bool MenuManager::IsEnableMenuScene(MenuScene checkMenuScene) const {
    return std::ranges::find(_sceneHistoryStack, checkMenuScene, &MenuSceneHistory::_menuScene) !=
           _sceneHistoryStack.end();
}

void MenuLightController::SetRootSceneLightEnabled(SceneManager::Scene inScene) {
    _rootSceneLightEnabled = std::ranges::find(_lightOnScenes, inScene) != _lightOnScenes.end();
    UpdateLight();
}

void MenuLightController::SetMenuSceneLightEnabled(bool inEnabled) {
    _menuSceneLightEnabled = inEnabled;
    UpdateLight();
}

void MenuLightController::UpdateLight() {
    // Both setters store their flag and then come here, so their order doesn't matter. If the root
    // scene isn't in `_lightOnScenes` but a menu is open, the light is on; closing the last menu
    // through Leave turns it off again.
    _light->SetEnabled(_rootSceneLightEnabled || _menuSceneLightEnabled);
}

}
