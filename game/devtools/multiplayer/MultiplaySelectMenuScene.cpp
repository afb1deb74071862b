#include "game/devtools/multiplayer/MultiplaySelectMenuScene.h"

#include "engine/render/Camera.h"
#include "game/core/SceneManager.h"
#include "game/core/UIManager.h"

namespace solvane {

static void GoTo(SceneManager::Scene scene) { SceneManager::instance()->SetNextScene(scene); }

Task<> MultiplaySelectMenuScene::Begin() {
    co_await Prepare(KeyGuideType::MultiPlayMenu, {"Multiplay"}, "LABEL_MULTI_COOP");
    _stageSelectCoopButton->AddClickEvent({this, [] { GoTo(SceneManager::Scene::DEBUG_MULTIPLAY); }});
    // It lies over nothing.
    UIManager::instance()->uiCamera()->renderType = Camera::RenderType::Base;
    Open();
}

// It has taken the root scene's place.
void MultiplaySelectMenuScene::OnClosed() { GoTo(SceneManager::Scene::Home); }

}
