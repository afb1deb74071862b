/*
 * Ties the player camera to the course of a battle: Init creates the lock-on marker display, Enter
 * starts the battle camera and adjusts its rig to the number of living enemies, and Exit ends the
 * battle mode and deletes the marker. Because the priority is low, Enter and Exit wait until the
 * rules with higher priorities have finished the same step.
 */
#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/BattleSteps.h"
#include "game/battle/rules/BattleContextData.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/rules/RuleComponent.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane::Battle::BattleContext {

// Switches the player camera to its battle settings after the start animation, and back at the end.
class BattleCameraComponent final : public RuleComponent {
public:
    BattleCameraComponent()
        : RuleComponent(BattleComponentType::Start | BattleComponentType::End, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override {
        data = in_context_data;
        return PlayerCamera()->CreateLockOnMarkerUI();
    }
    Task<> Enter() override {
        BattleSteps::StartCamera();
        BattleManager::instance()->CameraRigParameterChange(EnemyCount());
        co_return;
    }
    Task<> Exit() override {
        const auto camera = PlayerCamera();
        camera->BattleEnd();
        camera->DeleteLockOnMarkerUI();
        co_return;
    }

private:
    // Counts at the moment of the call, so enemies created later aren't included. Of three created
    // enemies with one dead, it returns 2.
    int EnemyCount() const {
        const auto enemies =
            ObjectManager::instance()->object_generator->GetCreateObjectController<BattleController>(
                data->battle_enemy_group_id);
        return int(
            std::ranges::count_if(enemies, [](const auto& enemy) { return BattleUtility::IsAlive(*enemy); }));
    }

    Ref<BattleContextDataBase> data;
};

}
