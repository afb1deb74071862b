#pragma once

#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct BonusBuffMasterData;
struct BattleSafetyData;
struct EventSpecialEffectMasterData;

// Buffs and minimum HP that a quest gives for its battles.
namespace PartyBuffs {

// The buffs that the current step of the quest gives for the battle against the enemies of a spawn slot.
MasterRows<BonusBuffMasterData> GetBonusBuffs(int in_generate_id);
// The buffs of the current quest for certain styles and equipment; empty unless it is an event or co-op
// quest.
MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffects();
// Give each buff to the party members for whom its master row is meant. Buffs of events last for the whole
// battle.
void AddSpecialBuffs(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
void AddSpecialBuffs(const MasterRows<EventSpecialEffectMasterData>& in_event_effects);
// Returns the opening messages that announce these buffs.
OpeningMessageEvent::Messages GetStartMessages(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
// Sets the minimum HP of fighters for each entry whose conditions hold now.
void SetBattleSafety(const std::vector<BattleSafetyData>& in_safety_data_list);

}

}
