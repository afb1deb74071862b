#pragma once

#include "game/battle/flow/BattleContextComponent.h"
#include "game/battle/rules/BattleContextController.h"

namespace solvane {

namespace Battle {
class MultiPlayBattleUI;
}

// A battle of several players. Its rules are the components of the place where it is; each game has its own
// and steps them, but the host alone decides how it ends, and all of them end it together.
class MultiCoopBattleContext final : public BattleContext {
public:
    using Controller = Battle::BattleContext::BattleContextController;
    using Data = Battle::BattleContext::CoopBattleContextData;
    MultiCoopBattleContext(BattleSetup in_setup, Own<Data> in_data, Controller::Components in_context_comps);

    // Done once every game has the first wave; the room then begins the fight.
    Task<> Enter() override;
    void Update(float in_delta_time) override;
    void Exit() override {}
    // It ends by the room's word only.
    bool IsEnd() override { return false; }
    bool IsPartyDead() override { return false; }
    void BattleEnd(BattleResult in_result) override {}

    // Those of the newest wave.
    int GetBattleEnemyGroupId() const override { return data->battle_enemy_group_id; }
    bool IsLastEnemy() override { return IsLast(nullptr); }
    bool IsLastEnemy(const BattleController& in_dead_enemy) override { return IsLast(&in_dead_enemy); }
    void PlayLastHit(LastHit in_last_hit, Callback<bool> in_end_action) override;
    void DebugBattleEnd() override;
    void PlayerDead() override {}

private:
    void MultiCoopBattleStart() { is_started = true; }
    // May be missing.
    Ref<Battle::MultiPlayBattleUI> Display() const;
    // If the others take longer.
    Task<> TellToWait();
    Task<> Begin();
    // By the host, or by whoever is left alone.
    void Decide(BattleResult result);
    void ShowResult();
    bool IsForgotten(float delta_time);
    bool IsLast(const BattleController* dead) const;

    const Own<Data> data;
    const Own<Controller> rules;
    enum class Phase { Waiting, Beginning, Fighting, Decided };
    Phase phase = Phase::Waiting;
    // The room's words, which may come before this game is ready for them.
    bool is_started = false, is_announced = false;
    // Seconds since the time was up, and the host has said nothing.
    float silence = 0;
};

// Starts it. The place carries the rules, and this makes their data from the room and its quest.
class MultiCoopBattleContextComponent : public BattleContextComponent {
public:
    // Set by the place: seconds until new enemies are fully seen, and what stands over the fight.
    float enemy_visible_time = 1.5f;
    std::string battle_ui_addressable_name = "EventQuestBattleUI";
    std::string battle_result_ui_addressable_name = "MultiQuestResultPopup";
    std::string chain_ui_addressable_name = "ChainUI";

    static BattleInfoData CreateBattleInfoData();

protected:
    bool HasEnemies(const BattleContext&) const override { return true; }
    Task<Own<BattleContext>> CreateBattleContext(int in_generate_id) override;
    virtual Own<MultiCoopBattleContext::Data> NewData() const;
    // Those of its display and its messages, for as long as the place is there.
    static Task<> LoadTexts();
    // From the room and its quest.
    Own<MultiCoopBattleContext::Data> CreateData(const BattleSetup& setup) const;
    void OnRemove() override;
};

// Of an event, whose points and dead are counted.
class EventMultiCoopBattleContextComponent final : public MultiCoopBattleContextComponent {
public:
    EventMultiCoopBattleContextComponent() { battle_ui_addressable_name = "MultiEventQuestBattleUI"; }

protected:
    Own<MultiCoopBattleContext::Data> NewData() const override;
};

}
