#pragma once

#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerView.h"

namespace solvane::Battle::BattleContext {

// Gives the camera to the battle once its beginning was shown, and back after its end.
class BattleCameraComponent final : public RuleComponent {
public:
    BattleCameraComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        return PlayerCamera()->CreateLockOnMarkerUI();
    }
    Task<> Enter() override {
        BattleSteps::StartCamera();
        co_return;
    }
    Task<> Exit() override {
        const auto camera = PlayerCamera();
        camera->BattleEnd();
        camera->DeleteLockOnMarkerUI();
        co_return;
    }
};

}
