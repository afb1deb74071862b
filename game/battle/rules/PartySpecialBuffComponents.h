#pragma once

#include "game/battle/rules/RuleComponent.h"
#include "game/data/MasterTable.h"

namespace solvane {
struct BonusBuffMasterData;
struct EventSpecialEffectMasterData;
}

namespace solvane::Battle::BattleContext {

// What an event gives those who use the styles and the equipment that it names.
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

// The same for the co-op quest that the players have chosen.
class MultiCoopPartySpecialBuffComponent final : public EventPartySpecialBuffComponent {
protected:
    MasterRows<EventSpecialEffectMasterData> FindRows() const override;
};

// What a step of a quest gives some characters for this battle.
class PartySpecialBuffComponent final : public RuleComponent {
public:
    PartySpecialBuffComponent() : RuleComponent(BattleComponentType::Start, Priority::Low) {}

    Task<> Init(Ref<BattleContextDataBase> in_context_data) override;
    Task<> Enter() override;

private:
    MasterRows<BonusBuffMasterData> buff_master_list;
};

}
