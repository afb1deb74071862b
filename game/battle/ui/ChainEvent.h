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

// Gives the party buffs for a chain of hits: some for all members, and others (boosts) only for members of a
// certain rarity or type. The event runs until its owner ends it.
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
    // The values from a buff's master row that the HUD shows.
    struct BuffDisplay {
        int effect_type = 0, reference_value = 0, effect_value = 0;
        // How long the buff is shown; 0 if it stays until another buff replaces it.
        float seconds = 0;
    };
    template <class Row> static BuffDisplay DisplayOf(const Row& row);
    template <class Row> bool TakeTier(const Tiers<Row>& tiers, int& current) const;

    Task<> Follow();
    void AddChainBuff();
    void GiveChainBuff(const Ref<BattleController>& member) const;
    // Gives the chain's buff again to members that are revived. They lose all effects when they die, but this
    // buff lasts for the whole battle.
    void FollowFallen();
    void AddChainBoostBuff();
    Task<> ShowBoost(BuffDisplay boost);
    Task<> ShowBuff();
    void HideBoostInTime();
    static Task<Sprite> IconOf(BuffDisplay shown);

    const Tiers<ChainBuffMasterData> chain_buff_data_dic;
    const Tiers<ChainBoostBuffMasterData> chain_boost_buff_data_dic;
    int chain_count = 0;
    // The value of `chain_count` at the last call of Follow, which gives the buffs.
    int followed_count = 0;
    bool is_following = false;
    int current_chain_buff_num = 0, current_chain_boost_buff_num = 0;
    // Dead members. They get the current buff again when they are revived.
    std::vector<Ref<BattleController>> fallen_members;
    std::optional<BuffDisplay> visible_chain_buff, visible_chain_boost_buff;
    // The game time at which the HUD hides the current boost. Empty if the boost stays visible.
    std::optional<double> boost_end;
    Ref<Battle::ChainUI> chain_ui;
};

}
