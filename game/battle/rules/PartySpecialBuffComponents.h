#pragma once

#include "game/battle/rules/RuleComponent.h"
#include "game/data/MasterTable.h"

namespace solvane {
struct BonusBuffMasterData;
struct EventSpecialEffectMasterData;
}

namespace solvane::Battle::BattleContext {

// Buffs of an event for party members with certain styles or equipment.
class EventPartySpecialBuffComponent : public RuleComponent {
public:
    EventPartySpecialBuffComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;

protected:
    virtual MasterRows<EventSpecialEffectMasterData> FindRows() const;

private:
    MasterRows<EventSpecialEffectMasterData> event_buff_master_data_list;
};

// The same for the co-op quest that the players have selected.
class MultiCoopPartySpecialBuffComponent final : public EventPartySpecialBuffComponent {
protected:
    MasterRows<EventSpecialEffectMasterData> FindRows() const override;
};

// Buffs of a quest's step for certain characters in this battle.
class PartySpecialBuffComponent final : public RuleComponent {
public:
    PartySpecialBuffComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;

private:
    MasterRows<BonusBuffMasterData> buff_master_list;
};

}
