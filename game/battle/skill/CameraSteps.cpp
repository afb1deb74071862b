#include "engine/physics/Physics.h"
#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/SkillStep.h"
#include "game/battle/ui/CutInUI.h"
#include "game/battle/ui/SkillCutIn.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/platform/GameDefine.h"

// Cut-ins, and steps that control the player's camera.
namespace solvane::skill {
namespace {

// Plays the skill's own camera. Except for team attacks, first shows the character's cut-in image, and pauses
// the battle's time limit until the cut-in ends.
class CutinStart final : public SkillLayer::State {
    void Enter() override {
        id = skill().GetCutInID();
        if (skill().skip_not_play_cut) {
            skill().SkipTime(GetCutInUITime() + GetCutinTime());
            return NextState();
        }
        is_running = true;
        if (skill().master().skill_type == int(SkillType::TeamAttack)) return PlaySkillCamera();
        BattleManager::instance()->PauseTimeLimit();
        is_time_paused = true;
        PlayCutInUIAnim();
    }

    // Called at the cut-in's end, and when the skill or the battle ends during the cut-in.
    void Exit() override {
        is_running = false;
        auto battle = BattleManager::instance();
        if (std::exchange(is_time_paused, false) && battle) battle->UnPauseTimeLimit();
        if (const auto picture = std::exchange(skill().cut_in_ui, nullptr))
            SceneObject::Remove(&picture->object());
        if (const auto cutIn = std::exchange(skill().skill_camera, nullptr)) cutIn->CutInEnd();
        ShowEnemies();
    }

    bool HasAuthority(BattleController::AuthorityFlag authority) const {
        return layer().owner_battle_contrller().IsAuthorityFlag(authority);
    }

    // Seconds of the skill to skip if the character has no cut-in image; otherwise 0.
    float GetCutInUITime() const {
        const auto& style =
            layer().owner_state_machine().battle_compoment->GetBattleParameter()->style_master_data;
        const std::string name = style ? style->cut_in_image_addressable_name : "";
        if (!name.empty() && name != "none") return 0;
        const auto& made = BattleData().cut_in;
        return made ? made->Prototype().GetRequired<CutInUI>().GetCutinEndTime() : 1.5f;
    }
    float GetCutinTime() const {
        const auto made = BattleData().GetSkillCamera(id);
        return made ? made->Prototype().GetRequired<SkillCutIn>().GetPlayEndTime() : 0;
    }

    void PlayCutInUIAnim() {
        const auto& picture = layer().owner_state_machine().cut_in_image_handle;
        const auto& made = BattleData().cut_in;
        const Ref<SceneObject> canvas = BattleData().GetCutInCanvasTransform();
        const bool isThere = made && canvas && picture.Status() == LoadStatus::Succeeded;
        if (!isThere || !HasAuthority(BattleController::CutinUI)) return PlaySkillCamera();
        auto& shown = made->Instantiate(*canvas).GetRequired<CutInUI>();
        skill().cut_in_ui = &shown;
        shown.PlayCutInAnim(picture.Result(), {this, &CutinStart::PlaySkillCamera});
    }

    void PlaySkillCamera() {
        if (!is_running) return;
        const auto made = BattleData().GetSkillCamera(id);
        if (!made) return NextState();
        PawnObject& owner = layer().owner();
        const bool isSeen = HasAuthority(BattleController::CutinCameraController);
        auto& cutIn = made->Instantiate(*owner.object().scene()).GetRequired<SkillCutIn>();
        skill().skill_camera = &cutIn;
        cutIn.SetLookAt(owner);
        cutIn.SetCameraPriority(isSeen ? GameDefine::MAIN_CAMERA_PRIORITY + 1 : 0);
        cutIn.is_player_ui_canvas_enabled = !isSeen;
        cutIn.Play({this, [this] {
                        // The cut-in also ends when the scene closes. The owner may be gone then.
                        if (skill().owner_state_machine) ShowEnemies();
                        NextState();
                    }});
        if (isSeen) HideEnemies(cutIn);
    }

    void HideEnemies(SkillCutIn& cut_in) {
        const auto camera = PlayerCamera();
        if (!camera) return;
        const std::string enemies = Battle::BattleUtility::GetEnemyLayerName(layer().owner().object().tag);
        main_camera_layers = camera->main_camera->layers;
        camera->main_camera->layers &= ~Layers::Mask({enemies});
        cut_in.SetCullingMask(*camera->main_camera);
    }
    void ShowEnemies() {
        const auto camera = PlayerCamera();
        const auto layers = std::exchange(main_camera_layers, {});
        if (!camera || !layers) return;
        camera->main_camera->layers = *layers;
        BattleManager::instance()->SetObjectGroupAlpha(
            Battle::BattleUtility::GetEnemyObjectGroupType(layer().owner_state_machine().owner_object_group),
            1);
    }

    int id = 0;
    bool is_running = false;
    bool is_time_paused = false;
    // The main camera's layers before the cut-in. Empty if the cut-in hasn't changed them.
    std::optional<uint32_t> main_camera_layers;
};
SKILL_SETUP(CutinStartState) {
    layer.skill->skill_cutIn_id_list.push_back(param.skill_cut_in_id);
    layer.AddState<CutinStart>();
}

// Ends a cut-in that another script of the skill plays. That script then continues with its next step.
SKILL_STEP(CutoutEndState) {
    if (const auto shown = std::exchange(layer.skill->skill_camera, nullptr)) shown->CutInEnd();
}

// The player's camera

// Shakes the camera at the next hit.
SKILL_STEP(CameraShakeSettingState) {
    if (layer.owner_battle_contrller().IsAuthorityFlag(BattleController::CameraShake))
        layer.skill->current_camera_shake_setting =
            BattleData().GetBattleCameraShakeSettingData(param.camera_shake_setting_id);
}

SKILL_STEP(SettingCameraDampingState) {
    if (auto camera = PlayerCamera())
        camera->StartDamping(param.horizontal_damping, param.vertical_damping, param.time);
}

// Selects the camera for the battle's last hit.
SKILL_STEP(SetFinishCameraIdState) {
    BattleController& controller = layer.owner_battle_contrller();
    controller.SetFinishCameraId(param.finish_camera_id);
    layer.AddChange(SkillStateType::SetFinishCameraIdState,
                    {&controller, [&controller] { controller.SetFinishCameraId(0); }});
}

}
}
