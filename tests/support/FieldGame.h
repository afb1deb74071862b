#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/Player.h"

// A new player with a party in a small field, with the whole interface and the game's server. `Play` runs the
// field as the main scene does.
struct FieldGame : Game {
    explicit FieldGame(engine::EngineOptions options = {});

    solvane::EventManager& events;
    solvane::BattleManager& battle;
    solvane::ObjectManager& objects;
    solvane::PlayerUI& hud;
    // The last state change that an event has requested from the main scene, such as `Title`.
    solvane::MainStateEvent lastSentEvent{};
    // The length of a frame in seconds.
    float frameSeconds = 1.0f / 60;

    void Play(int frames = 1);
    // Plays until the condition is true. False if that takes longer than `seconds` of game time.
    bool PlayUntil(engine::FunctionRef<bool()> condition, double seconds = 20);
    // Presses and releases a key or a button of the gamepad, such as "<Keyboard>/enter".
    void Press(const std::string& control);
    // Creates an object, spawns the enemy group `generate_id` around the object, and returns the object. The
    // server lists enemies in groups, each with a generate id.
    engine::SceneObject& AddEnemies(int generate_id, glm::vec3 position);
    std::vector<engine::Ref<solvane::BattleController>> Enemies(int generate_id) const;
    // Lets the first enemy of the group `generate_id` notice the player, and waits until the fight has begun.
    void Fight(int generate_id);

    static solvane::TempParameters& Temp() { return *solvane::GameDataAccessor::instance()->temp; }
};
