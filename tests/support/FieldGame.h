#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/PlayerUI.h"
#include "tests/support/Player.h"

// A new player with his party in a small field, with the whole interface and the game's server. It is stepped
// as the main scene steps its field.
struct FieldGame : Game {
    explicit FieldGame(engine::EngineOptions options = {});

    solvane::EventManager& events;
    solvane::BattleManager& battle;
    solvane::ObjectManager& objects;
    solvane::PlayerUI& hud;
    // What the last event said that stopped the world.
    solvane::MainStateEvent sent{};
    // How long one lasts, in seconds.
    float frame = 1.0f / 60;

    void Play(int frames = 1);
    // False when it takes longer than that in the game.
    bool PlayUntil(engine::FunctionRef<bool()> condition, double seconds = 20);
    // Those whom the server has at a place of the field, around a new object.
    engine::SceneObject& AddEnemies(int generate_id, glm::vec3 position);
    std::vector<engine::Ref<solvane::BattleController>> Enemies(int generate_id) const;
    // From the first enemy's notice to the fight.
    void Fight(int generate_id);

    static solvane::TempParameters& Temp() { return *solvane::GameDataAccessor::instance()->temp; }
};
