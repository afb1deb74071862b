#include "game/devtools/multiplayer/MultiplaySelectMenuScene.h"

#include "engine/render/Camera.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"

namespace solvane {

static void GoTo(SceneManager::Scene scene) { SceneManager::instance()->SetNextScene(scene); }

Task<> MultiplaySelectMenuScene::Begin() {
    co_await Prepare(KeyGuideType::MultiPlayMenu, {"Multiplay"}, "LABEL_MULTI_COOP");
    _stageSelectCoopButton->AddClickEvent({this, [] { GoTo(SceneManager::Scene::DEBUG_MULTIPLAY); }});
    // No other camera draws here, so the UI camera must not be an overlay.
    UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
    Open();
}

// This menu has replaced the root scene, so open a root scene again.
void MultiplaySelectMenuScene::OnClosed() { GoTo(SceneManager::Scene::Home); }

}
