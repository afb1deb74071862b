#pragma once

#include "engine/core/Error.h"
#include "game/core/SceneManager.h"
#include "game/title/Title2AccountStates.h"
#include "tests/support/Game.h"

// Runs the game from the title screen on, with helpers to use the title screen like a player.
struct TitlePlayer : Game {
    explicit TitlePlayer(engine::EngineOptions options = {}) : Game(std::move(options)) { PlayTitle(); }

    static solvane::Title2Scene& Title() { return *Find<solvane::Title2Scene>(); }
    static bool IsAtTitle() {
        auto* title = Find<solvane::Title2Scene>();
        return title && title->state_machine &&
               title->state_machine->IsCurrentState<solvane::Title2MainState>();
    }
    // Waits until the title screen accepts a tap, and until all windows that are closing have disappeared.
    void WaitForTitle() {
        if (!Until(&IsAtTitle)) throw engine::Error("the title screen did not open");
        StepFrames(30);
    }
    static solvane::SceneManager::Scene CurrentScene() {
        return solvane::SceneManager::instance()->GetCurentSceneHistory().scene_design_.scene_;
    }
    // Presses a key or button such as "<Keyboard>/enter".
    void Press(std::string_view control) {
        engine::Input::Set(control, 1);
        StepFrames(3);
        engine::Input::Set(control, 0);
        StepFrames(3);
    }
};
