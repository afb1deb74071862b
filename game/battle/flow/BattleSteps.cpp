#include "game/battle/flow/BattleSteps.h"

#include "game/battle/flow/BattleArea.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/main/PlayerUI.h"
#include "game/platform/GameDefine.h"
#include "game/ui/TipsType.h"

namespace solvane {

// Explains how to switch auto battle off, by key or by the button on the screen.
static std::string AutoBattleMessage() {
    const auto texts = LocalizeManager::instance();
    return SolvaneActionsAssessor::ShowsKeys() ? texts->GetControllerString("Battle", "AUTO_BATTLE")
                                               : texts->GetLocalizedString("Battle", "AUTO_BATTLE");
}

std::string BattleSteps::SetAutoBattle() {
    using Flag = OperationParameter::Flag;
    const auto data = GameDataAccessor::instance();
    if (!data->IsEndTutorial(TipsType::TutorialEnd)) return {};
    OperationParameter& operation = data->system->operation_data;
    const bool is_first = !operation.IsAutoFlag(Flag::FirstBattleCheck);
    if (is_first) {
        operation.AddAutoFlag(Flag::FirstBattleCheck);
        operation.AddAutoFlag(Flag::Battle);
    }
    if (operation.IsAutoFlag(Flag::Battle) != data->temp->is_auto_battle) PlayerUI::instance()->AutoBattle();
    return is_first ? AutoBattleMessage() : "";
}

void BattleSteps::ShowArea(glm::vec3 in_center, float in_range) {
    const auto area = BattleManager::instance()->battle_data_assessor->GetBattleArea();
    area->object().SetActive(true);
    area->transform().SetPosition(in_center);
    area->SetAreaRange(in_range);
}

void BattleSteps::HideArea() {
    if (auto area = BattleManager::instance()->battle_data_assessor->battle_area)
        area->object().SetActive(false);
}

void BattleSteps::SetBystandersHidden(bool in_hidden) {
    const auto hud = PlayerUI::instance();
    if (hud && hud->owner && hud->owner->background_npc_manager) {
        const auto crowd = hud->owner->background_npc_manager;
        if (in_hidden) crowd->DissembleObject();
        crowd->SetCreateEnables(!in_hidden);
    }
    ObjectManager::instance()->SetObjectsActive(!in_hidden, GameDefine::FIELD_OBJECT_TAG);
    if (hud) hud->SetFieldMessagesActive(!in_hidden);
}

void BattleSteps::StartCamera() {
    const auto data = BattleManager::instance()->battle_data_assessor;
    PlayerUI::instance()->camera_controller->BattleStart();
    FollowPlayer(data->GetCameraParameters(data->battle_camera_parameter_index));
}

void BattleSteps::FollowPlayer(const CameraParameters& in_parameters) {
    const auto hud = PlayerUI::instance();
    const BattleParameter* player = hud->battle_parameter();
    hud->camera_controller->SetTarget(
        hud->GetPlayerTransform(),
        player ? in_parameters.GetOffset(PawnSize(player->character_size())) : glm::vec3(0), false);
}

void BattleSteps::TargetPlayer(const std::vector<Ref<BattleController>>& in_enemies) {
    const SceneObject* player = PlayerUI::instance()->GetPlayerTransform();
    if (!player) return;
    const Ref<FieldObject> target = player->Get<FieldObject>();
    for (const auto& enemy : in_enemies)
        enemy->SetTargetObj(target);
}

static std::vector<Ref<BattleController>> WithParty(std::vector<Ref<BattleController>> enemies) {
    std::ranges::copy(
        ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Player),
        std::back_inserter(enemies));
    return enemies;
}

void BattleSteps::StartNotice(const std::vector<Ref<BattleController>>& in_enemies) {
    for (const auto& fighter : WithParty(in_enemies)) {
        fighter->BattleStart();
        fighter->battle_component->damege_flag = true;
    }
}

void BattleSteps::EndNotice(const std::vector<Ref<BattleController>>& in_enemies) {
    for (const auto& fighter : WithParty(in_enemies)) {
        // Skip enemies that are still being created.
        if (!fighter->battle_component) continue;
        fighter->BattleEnd(false);
        fighter->battle_component->damege_flag = false;
    }
}

void BattleSteps::LeaveFieldBattle() {
    const auto data = GameDataAccessor::instance();
    data->game->continued.valid = false;
    data->temp->is_before_connect_field_move = true;
    data->game->last_quest_type = 0;
    if (data->IsFreeMode()) PlayerUI::instance()->TemporarySaveFreemode();
}

}
