#pragma once

#include "game/battle/control/AllyNPCContoroller.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/EnemyGroupAI.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/pawn/BattlePawnActionStateMachine.h"
#include "tests/support/PlainBattle.h"
#include "tests/support/Playground.h"

// A fight between two sides in a small field. Equal seeds lead to equal fights:
//
//     Arena arena(7);
//     arena.AddMember(1001, {0, 0, 0});
//     arena.AddEnemies({501}, {0, 0, 3});
//     arena.Start();
//     arena.Press(ButtonActionMapping::AttackStarted);
//     arena.Fight(2);
//     CHECK(arena.record == …);
struct Arena : Playground {
    explicit Arena(uint64_t seed = 1, engine::EngineOptions options = {});

    // The level of all skills of the party members that are added from now on.
    int skill_level = 1;
    // Adds a party member with the skills of its style. The player controls the first one. With `is_auto` the
    // member fights by itself.
    solvane::PlayerController& AddMember(int style_id, glm::vec3 position, bool is_auto = false);
    // Adds a party member to the rear guard, where it waits until the player switches to it or calls it for
    // an attack.
    solvane::AllyNPCContoroller& AddReserve(int style_id);
    // Adds a group of enemies, side by side, with the EnemyGroupAI that coordinates them.
    std::vector<engine::Ref<solvane::EnemyController>> AddEnemies(std::vector<int> enemy_ids,
                                                                  glm::vec3 position);
    // Turns the two sides towards each other and starts the battle.
    void Start();

    // Presses a button for the leader. The action begins in the next frame.
    void Press(solvane::ButtonActionMapping button);
    // Runs one frame.
    void Step();
    void Fight(double seconds);
    // Steps until one side is defeated. False if that takes longer than `seconds`.
    bool FightToTheEnd(double seconds);
    // Ends the battle. The surviving fighters then behave as they do outside battles.
    void End();
    // Removes all fighters, and releases the assets that the fight has loaded.
    void Clear();

    // The events of the fight, in lines such as "3.25 1001 PawnFlinchActionState" and "3.25 1001 -120": the
    // time, the fighter, and the fighter's new state or change of HP.
    std::vector<std::string> record;
    struct Fighter {
        std::string name, action;
        int hp = 0;
        // False for a boss without HP that still has another HP gauge.
        bool is_dead = false;
    };
    // The fighters that are still in the field, as they were in the last frame of `Fight`.
    std::vector<Fighter> Fighters() const;
    // A line for each fighter that stayed in one state for 30 seconds, such as "42.00 1001 waits in
    // PawnFlinchActionState with 30 HP". This line begins with the time at which the 30 seconds were over.
    std::vector<std::string> stuck_reports;
    solvane::BattleManager& battle;
    solvane::BattleStatus member_status = {.hp = 2000,
                                           .atk = 200,
                                           .def = 50,
                                           .cri = 10,
                                           .cri_damage = 50,
                                           .skill = 50,
                                           .resist_knockback = 5,
                                           .guard_back_angle = 270,
                                           .guard_reset_heal = 20,
                                           .guard_release_heal = 40,
                                           .max_guard_gauge = 300,
                                           .guard_gauge_cust = 10,
                                           .step_guard_gauge_cost = 60};

protected:
    std::shared_ptr<solvane::BattleParameter> JoinParty(int style_id);
    solvane::PlayerController& Lead(solvane::PlayerController& member,
                                    std::shared_ptr<solvane::BattleParameter> parameter, bool is_auto);

private:
    struct Seen : Fighter {
        engine::Ref<solvane::PawnObject> pawn;
        engine::Ref<solvane::BattleController> controller;
        // When `action` began, or was last reported as stuck.
        double since = 0;
    };
    void RecordChanges();
    void LookForStuck(Seen& seen);
    void Remember(solvane::BattleController& fighter, std::string name);
    bool HasFallen(solvane::ObjectGroup side) const;

    std::vector<Seen> fighters;
    engine::Ref<solvane::EnemyGroupAI> group;
    std::unique_ptr<PlainBattle> plainBattle;
    engine::Ref<engine::SceneObject> slot;
    double begin = 0;
};
