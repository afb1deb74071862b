/*
 * Applies the developers' switches to the running story: PlayableUpdate copies canvas alphas and
 * drives a requested block jump, while two camera hooks take post effects away just for the time a
 * camera renders.
 */
#include "game/adventure/player/AdventureDebug.h"

#include "game/adventure/engine/AdventureManager.h"
#include "game/adventure/player/AdventureSceneProcessController.h"
#include "game/data/DebugSwitches.h"

namespace solvane {

using debug_sub_menu::AdvSwitches;

void AdventureDebug::OnCreate() {
    Camera::BeforeRender().Add(this, &AdventureDebug::BeforeCamera);
    Camera::AfterRender().Add(this, &AdventureDebug::AfterCamera);
}

void AdventureDebug::BeforeCamera(Camera& camera) {
    // `has_effects` carries the camera's old setting to AfterCamera, so a camera that had no post
    // effects doesn't get them switched on afterwards.
    if (AdvSwitches::Get().post_effect_off) has_effects = std::exchange(camera.postProcessing, false);
}

void AdventureDebug::AfterCamera(Camera& camera) {
    if (std::exchange(has_effects, false)) camera.postProcessing = true;
}

void AdventureDebug::PlayableUpdate(float in_delta_time) {
    const AdvSwitches& switches = AdvSwitches::Get();
    // Only change the alpha, so that taps still reach the buttons.
    for (const auto& canvas : uiDebugAdvCanvas)
        canvas->alpha = switches.AdvrntuerCanvasActive;
    uiDebugCanvas->alpha = switches.AdvrntuerUICanvasActive;
    uiCanvas->alpha = switches.AdvrntuerUIFrontCanvasActive;
    DebugBlockJumpCheck();
}

void AdventureDebug::End() { AdvSwitches::Get().AdvrntuerJumpBlock = false; }

void AdventureDebug::DebugBlockJumpCheck() {
    AdvSwitches& switches = AdvSwitches::Get();
    if (!switches.AdvrntuerJumpBlock) return;
    // The jump ends only past the wanted block: with number 5, block 5 still asks for the next
    // script, and block 6 clears the switch.
    if (switches.AdvrntuerJumpBlockNumber < AdventureManager::instance()->CurrentBlockID())
        switches.AdvrntuerJumpBlock = false;
    else if (!debugJump || debugJump.IsDone())
        debugJump = StartNextScript();
}

Task<> AdventureDebug::StartNextScript() {
    co_await Delay(0.01);
    // The story may have ended meanwhile.
    if (const auto manager = AdventureManager::instance())
        co_await manager->adventureSceneController->NextScriptAsync();
}

}
