#pragma once

#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct BonusBuffMasterData;
struct BattleSafetyData;
struct EventSpecialEffectMasterData;

// What a quest gives the player's party for its battles.
namespace PartyBuffs {

// Of the current quest's step against the enemies of a slot.
MasterRows<BonusBuffMasterData> GetBonusBuffs(int in_generate_id);
// Of the current quest, when it is one of an event: for styles and equipment that it names.
MasterRows<EventSpecialEffectMasterData> GetEventSpecialEffects();
// Each to those whom its row means, for the whole battle.
void AddSpecialBuffs(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
void AddSpecialBuffs(const MasterRows<EventSpecialEffectMasterData>& in_event_effects);
// How the rows are announced.
OpeningMessageEvent::Messages GetStartMessages(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
// Leaves the sides that the rules name as many HP as these say.
void SetBattleSafety(const std::vector<BattleSafetyData>& in_safety_data_list);

}

}
