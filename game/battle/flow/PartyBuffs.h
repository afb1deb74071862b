#pragma once

#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct BonusBuffMasterData;
struct BattleSafetyData;
struct EventSpecialEffectMasterData;

// Buffs and minimum HP that a quest gives for its battles.
namespace PartyBuffs {

// The buffs that the quest's current step gives in the battle against the enemy group `in_generate_id`.
MasterRows<BonusBuffMasterData> GetBonusBuffs(int in_generate_id);
// The buffs of the current quest for certain character styles and equipment. Empty unless the quest is an
// event or co-op quest.
MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffects();
// Give each buff to the party members that meet the conditions in its master row. Buffs of events last for
// the whole battle, other buffs for the time in their row.
void AddSpecialBuffs(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
void AddSpecialBuffs(const MasterRows<EventSpecialEffectMasterData>& in_event_effects);
// Returns the opening messages that announce these buffs.
OpeningMessageEvent::Messages GetStartMessages(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
// Sets the `safety_hp` of fighters: no hit lowers a fighter's HP below this value. Ignores entries whose
// conditions don't hold now.
void SetBattleSafety(const std::vector<BattleSafetyData>& in_safety_data_list);

}

}
