#include "game/core/MenuManager.h"

#include "engine/core/Error.h"
#include "engine/render/Light.h"
#include "game/core/UIManager.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

constexpr float fadeSeconds = 0.1f;

const std::map<MenuScene, std::string>& ScenePaths() {
    static const std::map<MenuScene, std::string> SCENE_PATHS = [] {
        std::map<MenuScene, std::string> paths = {{MenuScene::Map, "Assets/Scenes/Map"},
                                                  {MenuScene::MultiplayCoop, "Assets/Scenes/MultiCoop"},
                                                  {MenuScene::EventMarathon, "EventMarathonMenu"}};
        for (auto& [menu, file] :
             std::map<MenuScene, const char*>{{MenuScene::Quest, "QuestMenu"},
                                              {MenuScene::CharacterUpgrade, "CharacterUpgradeMenu"},
                                              {MenuScene::Party, "PartyMenu"},
                                              {MenuScene::Equip, "EquipMenu"},
                                              {MenuScene::EquipUpgrade, "EquipUpgradeMenu"},
                                              {MenuScene::DailyQuest, "DailyQuestMenu"},
                                              {MenuScene::GachaPerformance, "GachaPerformanceMenu"},
                                              {MenuScene::QuestList, "QuestListMenu"},
                                              {MenuScene::Style, "StyleMenu"},
                                              {MenuScene::StyleUpgrade, "StyleUpgradeMenu"},
                                              {MenuScene::StyleDetail, "StyleDetailMenu"},
                                              {MenuScene::Present, "PresentMenu"},
                                              {MenuScene::LoginBonus, "LoginBonusMenu"},
                                              {MenuScene::Shop, "ShopMenu"},
                                              {MenuScene::Profile, "ProfileMenu"},
                                              {MenuScene::Friend, "FriendMenu"},
                                              {MenuScene::Inventory, "InventoryMenu"},
                                              {MenuScene::Gallery, "GalleryMenu"},
                                              {MenuScene::GemShop, "GemShopMenu"},
                                              {MenuScene::AR, "ARMenu"},
                                              {MenuScene::SerialCode, "SerialCodeMenu"},
                                              {MenuScene::Option, "OptionMenu"},
                                              {MenuScene::Costume, "CostumeMenu"},
                                              {MenuScene::Mission, "MissionMenu"},
                                              {MenuScene::CharacterSelect, "CharacterSelectMenu"},
                                              {MenuScene::ARFunctionSelect, "ARFunctionSelectMenu"},
                                              {MenuScene::EventTeamConflict, "EventTeamConflict"},
                                              {MenuScene::EventUnionConflict, "UnionDecisiveBattleMenu"},
                                              {MenuScene::Arena, "ArenaMenu"},
                                              {MenuScene::MultiplayParty, "MultiplayPartyMenu"},
                                              {MenuScene::MultiplayEquip, "MultiplayEquipMenu"},
                                              {MenuScene::EnemyCooldown, "MainEnemyListMenu"}})
            paths[menu] = std::string("Assets/Scenes/Menu/") + file;
        return paths;
    }();
    return SCENE_PATHS;
}

}

void MenuManager::Open(MenuScene inMenuScene, MenuSceneCallbacks inCallbacks,
                       MenuSceneInitParameterRef inMenuSceneInitParameter, bool inIsFade,
                       bool inAlreadyDispWipeSkip) {
    // Looked up before anything changes.
    auto path = ScenePaths().find(inMenuScene);
    if (path == ScenePaths().end()) throw Error("the menu {} has no scene", int(inMenuScene));
    _menuSceneInitParameter = std::move(inMenuSceneInitParameter);
    _sortingOrder += ADD_SORTING_ORDER;
    if (inIsFade)
        OpenCovered(inMenuScene, path->second, inCallbacks, inAlreadyDispWipeSkip).Forget();
    else
        OpenScene(inMenuScene, path->second, inCallbacks).Forget();
}

Task<MenuSceneResultParameterRef> MenuManager::Visit(MenuScene inMenuScene,
                                                     MenuSceneInitParameterRef inMenuSceneInitParameter,
                                                     Callback<bool> inShow, bool inIsFade,
                                                     bool inAlreadyDispWipeSkip,
                                                     std::function<Task<>()> inBeforeShown) {
    TaskSource<MenuSceneResultParameterRef> left;
    MenuSceneCallbacks callbacks;
    callbacks._onOpendEvent = [inShow] { inShow(false); };
    callbacks._onCloseEvent = [inShow] { inShow(true); };
    callbacks._beforeShown = std::move(inBeforeShown);
    callbacks._onEndEvent = [left](MenuScene, const MenuSceneResultParameterRef& result) {
        left.SetResult(result);
    };
    Open(inMenuScene, std::move(callbacks), std::move(inMenuSceneInitParameter), inIsFade,
         inAlreadyDispWipeSkip);
    return left.task();
}

Task<> MenuManager::OpenCovered(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks,
                                bool inAlreadyDispWipeSkip) {
    auto ui = UIManager::instance();
    const int round = _round;
    co_await ui->Cover(fadeSeconds);
    // It belongs to a root scene that has gone.
    if (round != _round) throw Cancelled();
    ui->SystemUI()->DisplayLoadScreen(true, nullptr, false, inAlreadyDispWipeSkip);
    co_await OpenScene(inMenuScene, key, inCallbacks);
}

Task<> MenuManager::OpenScene(MenuScene inMenuScene, std::string key, MenuSceneCallbacks inCallbacks) {
    SceneHandle handle = LoadScene(key);
    _sceneHistoryStack.push_back({inMenuScene, inCallbacks, handle});
    inCallbacks._onOpenEvent();
    try {
        co_await handle.Opened();
    } catch (const Cancelled&) {
        // A root scene took its place meanwhile.
        throw;
    } catch (const std::exception&) {
        // The opener waits for its menu to end, and the screen is dark.
        auto failed = std::ranges::find(_sceneHistoryStack, LoadStatus::Failed,
                                        [](auto& menu) { return menu._sceneHandle.Status(); });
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

void MenuManager::OnCloseEvent() {
    if (!_sceneHistoryStack.empty()) _sceneHistoryStack.back()._callbacks._onCloseEvent();
}

void MenuManager::GoBackScene(MenuSceneResultParameterRef inParam, bool inIsFade) {
    if (!_sceneHistoryStack.empty())
        Leave(_sceneHistoryStack.size() - 1, std::move(inParam), inIsFade).Forget();
}

Task<> MenuManager::Leave(size_t place, MenuSceneResultParameterRef inParam, bool inIsFade) {
    MenuSceneHistory history = _sceneHistoryStack.at(place);
    _sceneHistoryStack.erase(_sceneHistoryStack.begin() + ptrdiff_t(place));
    history._callbacks._onClosedEvent();
    co_await history._sceneHandle.Unload();
    if (_sceneHistoryStack.empty()) MenuLightController::instance()->SetMenuSceneLightEnabled(false);
    // A root scene that opened meanwhile has begun anew.
    _sortingOrder = std::max(_sortingOrder - ADD_SORTING_ORDER, DEAFAULT_SORTING_ORDER);
    co_await End(history, inParam, inIsFade);
}

Task<> MenuManager::End(MenuSceneHistory history, MenuSceneResultParameterRef inParam, bool inIsFade) {
    if (const auto& prepare = history._callbacks._beforeShown) co_await prepare();
    if (inIsFade) {
        auto ui = UIManager::instance();
        ui->SystemUI()->DisplayLoadScreen(false);
        ui->FadeIn(fadeSeconds);
        co_await Until([ui] { return ui->GetFadeState() != Fade::State::FadeIn; });
    }
    history._callbacks._onEndEvent(history._menuScene, inParam);
}

void MenuManager::GoRootScene(MenuSceneResultParameterRef inParam, bool inIsFade) {
    GoRoot(std::move(inParam), inIsFade).Forget();
}

Task<> MenuManager::GoRoot(MenuSceneResultParameterRef inParam, bool inIsFade) {
    if (_sceneHistoryStack.empty()) co_return;
    _sortingOrder = DEAFAULT_SORTING_ORDER;
    MenuSceneHistory lowest = _sceneHistoryStack.front();
    log::Warning("GoRootScene: {}", int(lowest._menuScene));
    lowest._callbacks._onClosedEvent();
    co_await UnLoadAllScene();
    co_await End(lowest, inParam, inIsFade);
}

Task<> MenuManager::UnLoadAllScene() {
    ++_round;
    std::vector<Task<>> unloading;
    while (!_sceneHistoryStack.empty()) {
        unloading.push_back(_sceneHistoryStack.back()._sceneHandle.Unload());
        _sceneHistoryStack.pop_back();
    }
    co_await WhenAll(unloading);
    _sortingOrder = DEAFAULT_SORTING_ORDER;
}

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
    _light->SetEnabled(_rootSceneLightEnabled || _menuSceneLightEnabled);
}

}
