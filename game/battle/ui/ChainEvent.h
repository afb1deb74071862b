#pragma once

#include "game/data/MasterTable.h"
#include "game/field/events/EventBase.h"

namespace solvane {

class BattleController;
struct ChainBoostBuffMasterData;
struct ChainBuffMasterData;
namespace Battle {
class ChainUI;
}

// Turns the players' hits in a row into buffs: some for all, and boosts for those whose style they suit. It
// is told the count, which never falls, and runs until its owner ends it.
class ChainEvent final : public EventBase {
public:
    ChainEvent();

    EventType GetEventType() const override { return EventType::Playable; }
    MainStateEvent Proc() override;
    void Exit() override;

    Task<> CreateChainUI(std::string in_address, Ref<SceneObject> in_parent);
    void SetChainCount(int in_count) { chain_count = std::max(chain_count, in_count); }

private:
    template <class Row> using Tiers = std::map<int, MasterRows<Row>>;
    // What a row shows of itself; none for one that doesn't.
    struct Shown {
        int effect_type = 0, reference_value = 0, effect_value = 0;
        // 0 for as long as nothing else takes its place.
        float seconds = 0;
    };
    template <class Row> static Shown Look(const Row& row);
    template <class Row> bool TakeTier(const Tiers<Row>& tiers, int& current) const;

    Task<> Follow();
    void AddChainBuff();
    void GiveChainBuff(const Ref<BattleController>& member) const;
    // Whoever falls loses his effects, but this buff is there for as long as the battle.
    void FollowFallen();
    void AddChainBoostBuff();
    Task<> ShowBoost(Shown boost);
    Task<> ShowBuff();
    void HideBoostInTime();
    static Task<Sprite> IconOf(Shown shown);

    const Tiers<ChainBuffMasterData> chain_buff_data_dic;
    const Tiers<ChainBoostBuffMasterData> chain_boost_buff_data_dic;
    int chain_count = 0;
    // That were looked at.
    int followed_count = 0;
    bool is_following = false;
    int current_chain_buff_num = 0, current_chain_boost_buff_num = 0;
    // They get the present buff again when they stand up.
    std::vector<Ref<BattleController>> fallen;
    std::optional<Shown> visible_chain_buff, visible_chain_boost_buff;
    // Scaled time at which the boost is hidden; none for one that stays.
    std::optional<double> boost_end;
    Ref<Battle::ChainUI> chain_ui;
};

}
