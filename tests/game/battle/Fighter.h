/*
 * Lets tests work with a battle state without a model. `Fighter` adds a `BattleComponent` to the
 * scene "State", which must be open, and connects it with a `BattleParameter` and a `Listener`.
 * Calls that reach the `Listener` are kept in `calls` as text, in the order of their arrival, so
 * that a test can compare them with what it expects.
 */
#pragma once

#include "game/battle/control/BattleController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/ActingStatusEffects.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/ReferenceStatusType.h"
#include "tests/support/GameState.h"
#include "tests/support/MasterRows.h"

// A controller that does nothing by itself, and records the calls that it receives.
struct Listener final : solvane::BattleController {
    std::vector<std::string> calls;
    bool is_battle = false;

    using BattleController::Initialize;
    // Does nothing in place of the base class's version. The using-declarations here keep the
    // base's other overloads visible, which an override of the same name would hide.
    void Initialize() override {}
    using BattleController::AddStatusEffect;
    using BattleController::DeleteStatusEffect;
    bool IsBattle() const override { return is_battle; }
    void SkillCoolTimeGain(float value) override { calls.push_back(fmt::format("longer {}", value)); }
    void SkillCoolTimeFall(float value) override { calls.push_back(fmt::format("shorter {}", value)); }
    // Type 3 with value 5 and direct type 0 is recorded as "shows 3 5 0".
    void AddStatusEffect(solvane::StatusEffectType type, int value, int direct_type) override {
        calls.push_back(fmt::format("shows {} {} {}", int(type), value, direct_type));
    }
    void DeleteStatusEffect(solvane::StatusEffectType type, int value, bool icon) override {
        calls.push_back(fmt::format("hides {} {} {}", int(type), value, icon));
    }
    void SendStatusEffect(const solvane::StatusEffect& effect) override {
        calls.push_back("sends " + effect.skill_guid);
    }
    void SendDeleteStatusEffect(const std::string& guid, int base_type) override {
        calls.push_back(fmt::format("sends the end of {} {}", guid, base_type));
    }
};

// A character with a battle state, but without a model.
struct Fighter {
    explicit Fighter(const solvane::BattleStatus& status)
        : Fighter(std::make_shared<solvane::BattleParameter>(status)) {}
    // `parameter` is bound to the object before `its` is moved away in the body, so the reference
    // doesn't depend on the emptied pointer.
    explicit Fighter(std::shared_ptr<solvane::BattleParameter> its) : parameter(*its) {
        // A manager is added only if there is none yet, and it then sits on this fighter's own
        // scene object.
        if (!solvane::BattleManager::instance()) {
            auto& battle = component.object().Add<solvane::BattleManager>();
            battle.battle_data_assessor = &component.object().Add<solvane::BattleDataAssessor>();
        }
        component.SetBattleParameter(*controller, std::move(its));
    }

    // Returns the same effect that was passed in, or null if the component didn't accept it.
    std::shared_ptr<solvane::StatusEffect> AddStatusEffect(std::shared_ptr<solvane::StatusEffect> effect) {
        return component.AddStatusEffect(100, effect) ? effect : nullptr;
    }
    std::shared_ptr<solvane::StatusEffect> AddStatusEffect(const solvane::StatusEffect::Values& values) {
        return AddStatusEffect(std::make_shared<solvane::StatusEffect>(values));
    }

    engine::Own<Listener> controller = engine::Make<Listener>();
    solvane::BattleComponent& component =
        engine::Scene::FindOpen("State")->Add("Fighter").Add<solvane::BattleComponent>();
    solvane::BattleParameter& parameter;
};
