#pragma once

#include "game/battle/rules/RuleComponent.h"
#include "game/data/MasterTable.h"

namespace solvane {
struct BonusBuffMasterData;
struct EventSpecialEffectMasterData;
}

namespace solvane::Battle::BattleContext {

// Gives the buffs of an event to party members with certain styles or equipment.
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

// Gives the party the event buffs of the selected co-op quest.
class MultiCoopPartySpecialBuffComponent final : public EventPartySpecialBuffComponent {
protected:
    MasterRows<EventSpecialEffectMasterData> FindRows() const override;
};

// Gives certain characters the buffs that the current step of the quest has for this battle.
class PartySpecialBuffComponent final : public RuleComponent {
public:
    PartySpecialBuffComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;

private:
    MasterRows<BonusBuffMasterData> buff_master_list;
};

}
