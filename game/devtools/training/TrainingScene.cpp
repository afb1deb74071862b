/*
 * Prepares the training scene behind a fade whose text tells what happens next, then drives the
 * events, the battle and the objects from the frame loop.
 */
#include "game/devtools/training/TrainingScene.h"

#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane::Battle::Training {

Task<> TrainingScene::Begin() {
    Time::SetScale(1);
    FadeText("初期化中");
    co_await SystemRootInitializeTask();
    co_await BattleManager::instance()->battle_data_assessor->LoadAsyncAssets();
    FadeText("パーティーを生成してください");
    PlayerUI::instance()->camera_controller = camera_controller;
    co_await camera_controller->CreateLockOnMarkerUI();
}

void TrainingScene::OnFrame() {
    // Frames already arrive while Begin is still waiting for the system root.
    if (!systemroot_info().is_initialize) return;
    // When this returns true, the battle and the objects stand still for the frame.
    if (EventManager::instance()->FrameUpdate()) return;
    BattleManager::instance()->PlayableUpdate(Time::Delta());
    ObjectManager::instance()->PlayableUpdate(Time::Delta());
}

}
