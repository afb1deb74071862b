#pragma once

#include "engine/render/Camera.h"
#include "game/field/free/BackgroundNpcManager.h"
#include "game/field/free/BackgroundNpcObject.h"
#include "tests/support/GameState.h"

// A field with passers-by only. The camera follows the empty object `player` instead of a real player.
struct Street : GameState {
    explicit Street(const std::string& field, engine::EngineOptions options = {});

    engine::Scene& scene;
    engine::SceneObject& player;
    engine::Camera& camera;
    solvane::BackgroundNpcManager& crowd;

    void Play(double seconds) {
        for (double end = engine::Time::Now() + seconds; engine::Time::Now() < end;)
            engine.Step();
    }
    // The passers-by that haven't faded out, even if they are outside the camera's view.
    std::vector<engine::Ref<solvane::BackgroundNpcObject>> PassersBy() const;
};
