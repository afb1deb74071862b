#include "game/battle/flow/LastHitDirection.h"

#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/FinishCameraCancelEvent.h"
#include "game/battle/pawn/BattleActionData.h"
#include "game/battle/ui/BattleBanners.h"
#include "game/battle/ui/BattleEvent.h"
#include "game/core/SoundManager.h"
#include "game/core/UIManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

// Waits in real time. A stop request ends the wait early, but doesn't cancel the caller.
static Task<> WaitOrStop(double seconds, std::stop_token stop) {
    try {
        co_await Delay(seconds, stop);
    } catch (const Cancelled&) {
    }
}

// Whether the HUD must stay hidden after the fight, because the quest's BattleEvent is still running. The
// event may still have to report the victory to the server, for example.
static bool MustHudStayHidden() {
    const auto events = EventManager::instance();
    const auto battle = BattleManager::instance();
    if (!events || !battle || battle->IsBattleState()) return false;
    // While a fade covers the whole screen, the HUD can't be seen and needn't be hidden.
    if (UIManager::instance()->GetFadeState() == Fade::State::Fade) return false;
    return events->IsAny([](const IEvent& event) { return dynamic_cast<const BattleEvent*>(&event); });
}

// Shows the HUD again. After a victory, first waits until the victory banner has gone and the quest's
// BattleEvent has ended.
static Task<> ShowDisplay(Ref<PlayerUI> hud) {
    const auto isWon = [hud] { return hud && hud->resultParent->GetInChildren<BattleResultClear>(true); };
    if (isWon()) {
        co_await Until([] {
            const auto battle = BattleManager::instance();
            return !battle || !battle->IsBattleState();
        });
        co_await Until([isWon] { return !isWon() && !MustHudStayHidden(); });
    }
    if (hud) hud->SetCanvasAlpha(1);
}

// Restores the time for blending between cameras after two frames. Until then it is 0, so that the picture
// cuts back to the player's camera.
static Task<> SwingAgain(Ref<PlayerUI> hud) {
    for (int frame = 0; frame < 2; ++frame)
        co_await NextFrame();
    if (hud && hud->camera_controller) hud->camera_controller->ResetBlendTime();
}

// Returns the point at which the finish camera looks. `root` is the player's character or the dead enemy,
// `fallen` always the dead enemy. If both are a few metres apart, the camera looks at the midpoint, otherwise
// at `root`.
static glm::vec3 PlaceToShow(glm::vec3 root, glm::vec3 fallen) {
    constexpr float near = 2.2f, far = 4.5f;
    const float distance = glm::distance(root, fallen);
    return distance > near && distance < far ? (root + fallen) / 2.0f : root;
}

Task<> LastHitDirection::Stage(IEventBattleEnd::LastHit in_last_hit, Callback<> show) {
    const auto hud = PlayerUI::instance();
    SceneObject& fallen = in_last_hit.dead_battle_controller->GetOwner()->object();
    const Ref<SceneObject> root =
        in_last_hit.is_player_root_trans && hud ? hud->GetPlayerTransform() : &fallen;
    const glm::vec3 fallen_place = fallen.transform.Position();
    // Set this before the first wait, so that a second death in the same frame doesn't start its own slow
    // motion.
    is_last_hit_direction = true;
    finish_camra_cancel_token.request_stop();
    const std::stop_source running = finish_camra_cancel_token = std::stop_source();
    co_await NextFrame();
    const auto manager = BattleManager::instance();
    const auto data = manager->battle_data_assessor->battle_action_data_obj;
    FinishCameraChange(root, fallen_place, running.get_token()).Forget();
    if (hud) hud->SetCanvasAlpha(0);
    show();
    Time::SetScale(data->last_hit_stop_scale);
    co_await WaitOrStop(data->last_hit_stop_time, running.get_token());
    // Stop here if the death of another enemy is being shown by now.
    if (IsDestroyed() || running != finish_camra_cancel_token) co_return;
    Time::SetScale(1);
    is_last_hit_direction = false;
    ShowDisplay(hud).Forget();
    manager->battle_data_assessor->DisableFinishCamera();
    SwingAgain(hud).Forget();
}

Task<> LastHitDirection::FinishCameraChange(Ref<SceneObject> in_root, glm::vec3 in_fallen,
                                            std::stop_token stop) {
    const auto data = BattleManager::instance()->battle_data_assessor;
    if (auto hud = PlayerUI::instance()) hud->camera_controller->SetBlendTime(0);
    const Transform& root = in_root->transform;
    data->EnableFinishCamera(finish_camera_id, PlaceToShow(root.Position(), in_fallen), root.Rotation());
    if (const auto sound = SoundManager::instance(); sound && !data->finish_camera_cue_name.empty())
        sound->PlayCRI(data->finish_camera_cue_name,
                       data->GetAcbFile(data->finish_camera_acb_file.empty() ? data->default_se_acb_file
                                                                             : data->finish_camera_acb_file),
                       false);
    DelayFinishCameraCancel(stop).Forget();
    co_await WaitOrStop(data->battle_action_data_obj->finish_camera_time, stop);
    // FinishCameraCancel also ends the slow motion. After a stop request, that could be the slow motion for
    // the death of another enemy.
    if (!stop.stop_requested()) FinishCameraCancel();
}

Task<> LastHitDirection::DelayFinishCameraCancel(std::stop_token stop) {
    const auto data = BattleManager::instance()->battle_data_assessor->battle_action_data_obj;
    co_await WaitOrStop(data->finish_camera_cancel_time, stop);
    if (!stop.stop_requested() && !finish_camera_cancel_event)
        finish_camera_cancel_event =
            EventManager::instance()->CreateEvent<FinishCameraCancelEvent>(EventData());
}

void LastHitDirection::FinishCameraCancel() {
    if (auto skip = std::exchange(finish_camera_cancel_event, nullptr))
        EventManager::instance()->DestroyEvent(skip);
    finish_camra_cancel_token.request_stop();
}

void LastHitDirection::OnDestroyed() {
    if (!is_last_hit_direction) return;
    finish_camra_cancel_token.request_stop();
    Time::SetScale(1);
}

}
