#pragma once

#include "content/world/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/core/ResidentResourcesManager.h"
#include "game/field/main/PlayerUI.h"
#include "game/world/ObjectManager.h"
#include "tests/support/GameState.h"

// Opens the test field as a scene in the running game.
engine::Scene& OpenPlayField();
// From now on the field's camera follows the player's character.
void UseCameraRig();

// Loads the master tables of all characters that may be in a field.
void UseFieldContent();

// A small field of stone, wood and grass for characters to stand in, with the managers of a world, and a HUD.
struct Playground : GameState {
    explicit Playground(engine::EngineOptions options = {});

    // Runs one frame, which lasts this many seconds.
    void Play(double seconds = 1.0 / 60);
    void PlayFor(double seconds) {
        for (double end = engine::Time::Now() + seconds; engine::Time::Now() < end;)
            Play();
    }
    template <class T> T Run(engine::Task<T> task) {
        for (int i = 0; !task.IsDone() && i < 2000; ++i)
            Play();
        return task.Result();
    }

    // Adds a party member with the model of a character style, and waits until the model has loaded.
    solvane::PawnObject& AddCharacter(int style_id, glm::vec3 position = {0, 0, 0});

    solvane::ObjectManager& objects;
    solvane::ObjectGenerator& spawner;
    engine::Camera& camera;
};
