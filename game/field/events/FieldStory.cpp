/*
 * Hands the input and the screen over to a story and takes them back afterwards. Start switches
 * the input map, hides the HUD and loads the story; End reverses this. `keep_action_map_id` is
 * filled between the two, which marks the story as open.
 */
#include "game/field/events/FieldStory.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/engine/StoryFailure.h"
#include "game/adventure/player/AdventureSceneInstance.h"
#include "game/core/UIManager.h"
#include "game/field/main/PlayerUI.h"

namespace solvane {

using ActionMapID = SolvaneActionsAssessor::ActionMapID;

Task<> FieldStory::WaitForField() {
    constexpr float timeoutValue = 10;
    // Unscaled time goes on even if the game time is slowed or stopped. A wait begun at 50 ends
    // after 60 at the latest, and the caller can't tell a timeout from success.
    const double end = Time::UnscaledNow() + timeoutValue;
    co_await Until([end] {
        return SolvaneActionsAssessor::instance()->GetCurrentActionMapID() == ActionMapID::Main ||
               Time::UnscaledNow() > end;
    });
}

Task<> FieldStory::Load(int script_id, Ref<FieldObject> talker, bool ignore_turn) {
    // The scene has to be there before the script starts in it.
    co_await AdventureSceneInstance::LoadScene();
    co_await AdventureManager::instance()->StartScriptTask(script_id, talker, false, ignore_turn);
}

Task<> FieldStory::Start(int script_id, Ref<FieldObject> talker, bool ignore_turn) {
    keep_action_map_id = SolvaneActionsAssessor::instance()->SetCurrentActionMap(ActionMapID::System);
    if (const auto hud = PlayerUI::instance()) {
        hud->Out();
        // `Out` takes some frames, but the HUD has to be hidden at once.
        hud->SetCanvasEnabled(false);
    }
    // Each try calls Load anew, so the scene is requested again as well as the script.
    while (!co_await StoryFailure::Succeeds(Load(script_id, talker, ignore_turn)))
        // If `keep_action_map_id` is empty, `End` has closed the story meanwhile, so don't try again.
        if (!keep_action_map_id || !co_await StoryFailure::AskToTryAgain()) throw Cancelled();
}

bool FieldStory::IsOver() const {
    // A manager that no longer exists counts as over; otherwise `Play` would wait forever.
    const auto manager = AdventureManager::instance();
    return !manager || manager->IsFinalize();
}

Task<> FieldStory::End(bool stays_dark) {
    // Emptied before the first wait, so a second call returns at once, even while the first one is
    // still unloading the scene.
    const auto map = std::exchange(keep_action_map_id, std::nullopt);
    if (!map) co_return;
    if (const auto hud = PlayerUI::instance()) {
        hud->SetCanvasEnabled(true);
        hud->In();
    }
    co_await AdventureSceneInstance::UnloadScene();
    // The input comes back only after the scene is gone, so the player can't move the character
    // behind the story.
    SolvaneActionsAssessor::instance()->SetCurrentActionMap(*map);
    if (stays_dark) co_return;
    // The story may have left the screen dark.
    const auto fade = UIManager::instance()->GetFadeState();
    if (fade == Fade::State::Fade || fade == Fade::State::FadeOut) UIManager::instance()->FadeIn();
}

Task<> FieldStory::Play(int script_id, Ref<FieldObject> talker, bool ignore_turn) {
    co_await Start(script_id, talker, ignore_turn);
    co_await Until([this] { return IsOver(); });
    co_await End();
}

}
