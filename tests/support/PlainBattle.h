/*
 * Brings a battle manager into its fighting state with rules that only count pauses, and takes it
 * out again. Both ways step the manager with updates of zero seconds until its state has changed,
 * so no battle time passes.
 */
#pragma once

#include "game/battle/flow/BattleManager.h"
#include "game/battle/rules/BattleContext2.h"

// A battle whose rules do nothing. It ends with `End`, or when this object is destroyed.
class PlainBattle {
public:
    explicit PlainBattle(solvane::BattleManager& battle) : battle_(battle) {
        auto rules = engine::Make<Rules>(data_);
        // Keeps a reference, because the next line moves the ownership to the manager.
        rules_ = rules;
        battle.StartBattle(std::move(rules));
        while (!battle.IsBattleState())
            battle.PlayableUpdate(0);
    }
    ~PlainBattle() { End(); }
    PlainBattle(const PlainBattle&) = delete;

    void End() {
        battle_.Retire();
        while (battle_.IsBattle())
            battle_.PlayableUpdate(0);
    }

    bool IsTimeLimitPaused() const { return rules_->pauses > 0; }

private:
    struct Rules final : solvane::BattleManager::BattleContext2 {
        explicit Rules(engine::Ref<solvane::BattleContextDataBase> data) : BattleContext2(data, {}) {}
        void PauseTimeLimit() override { ++pauses; }
        // Pauses are counted, so they can nest: after two pauses and one release the limit still
        // counts as paused.
        void UnPauseTimeLimit() override { --pauses; }
        int pauses = 0;
    };

    solvane::BattleManager& battle_;
    engine::Ref<Rules> rules_;
    engine::Own<solvane::BattleContextDataBase> data_ = engine::Make<solvane::BattleContextDataBase>();
};
