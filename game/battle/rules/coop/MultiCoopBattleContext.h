#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/rules/BattleContextController.h"

namespace solvane {

namespace Battle {
class MultiPlayBattleUI;
}

// A co-op battle. Its rules are components of the object with the MultiCoopBattleContextComponent. Every
// client runs them, but only the host decides the result, and then all clients end the battle together.
class MultiCoopBattleContext final : public BattleContext {
public:
    using Controller = Battle::BattleContext::BattleContextController;
    using Data = Battle::BattleContext::CoopBattleContextData;
    MultiCoopBattleContext(BattleSetup in_setup, Own<Data> in_data, Controller::Components in_context_comps);

    // Prepares the battle and creates the first wave. The fight begins later, when the host announces the
    // start.
    Task<> Enter() override;
    void Update(float in_delta_time) override;
    void Exit() override {}
    // The battle ends only when the host announces the end, so these functions have no effect.
    bool IsEnd() override { return false; }
    bool IsPartyDead() override { return false; }
    void BattleEnd(BattleResult in_result) override {}

    // Returns the group id of the newest wave's enemies.
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    bool IsLastEnemy() override { return IsLast(nullptr); }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override { return IsLast(&in_dead_enemy); }
    void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) override;
    void DebugBattleEnd() override;
    void PlayerDead() override {}

private:
    void MultiCoopBattleStart() { is_started = true; }
    // The HUD's additional display for this battle; may be null.
    Ref<Battle::MultiPlayBattleUI> Display() const;
    // Tells the player to wait for the other clients, if the battle hasn't started after two seconds.
    Task<> TellToWait();
    Task<> Begin();
    // On the host, stores the result and announces it to all clients. Does nothing on the other clients,
    // because these clients wait for the host's announcement. A client that has lost its room only stores the
    // result.
    void Decide(BattleResult result);
    void ShowResult();
    bool IsForgotten(float delta_time);
    bool IsLast(const BattleController* dead) const;

    const Own<Data> data;
    const Own<Controller> rules;
    enum class Phase { Waiting, Beginning, Fighting, Decided };
    Phase phase = Phase::Waiting;
    // Whether the host has announced the battle's start (`is_started`) and its end (`is_announced`). Stored
    // because this client may not be ready yet when an announcement arrives.
    bool is_started = false, is_announced = false;
    // Seconds that this client has waited for the host to announce the end, after the time was up.
    float silence = 0;
};

// Starts a MultiCoopBattleContext with the rule components that are attached to the same object, and creates
// the data for these rules.
class MultiCoopBattleContextComponent : public BattleContextComponent {
public:
    // Set by the object's template in content/: the seconds in which new enemies fade in, and the asset keys
    // of the battle's UI.
    float enemy_visible_time = 1.5f;
    std::string battle_ui_addressable_name = "EventQuestBattleUI";
    std::string battle_result_ui_addressable_name = "MultiQuestResultPopup";
    std::string chain_ui_addressable_name = "ChainUI";

    static BattleInfoData CreateBattleInfoData();

protected:
    bool HasEnemies(const BattleContext&) const override { return true; }
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
    virtual Own<MultiCoopBattleContext::Data> NewData() const;
    // Loads the text tables for the HUD and the messages of co-op battles. OnRemove unloads the tables.
    static Task<> LoadTexts();
    // Creates the data for the rules from `setup`, the room's waves and the quest's time limit.
    Own<MultiCoopBattleContext::Data> CreateData(const BattleSetup& setup) const;
    void OnRemove() override;
};

// Starts co-op battles of event quests, which also count points and dead enemies.
class EventMultiCoopBattleContextComponent final : public MultiCoopBattleContextComponent {
public:
    EventMultiCoopBattleContextComponent() { battle_ui_addressable_name = "MultiEventQuestBattleUI"; }

protected:
    Own<MultiCoopBattleContext::Data> NewData() const override;
};

}
