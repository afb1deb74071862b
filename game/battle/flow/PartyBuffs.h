#pragma once

#include "game/battle/ui/OpeningMessageEvent.h"
#include "game/data/MasterTable.h"

namespace solvane {

struct BonusBuffMasterData;
struct BattleSafetyData;

// What a quest gives the player's party for its battles.
namespace PartyBuffs {

// Of the current quest's step against the enemies of a slot.
MasterRows<BonusBuffMasterData> GetBonusBuffs(int in_generate_id);
// Styles and equipment that an event names, and then the characters of these rows.
void AddSpecialBuffs(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
// How the rows are announced.
OpeningMessageEvent::Messages GetStartMessages(const MasterRows<BonusBuffMasterData>& in_bonus_buffs);
// Leaves the sides that the rules name as many HP as these say.
void SetBattleSafety(const std::vector<BattleSafetyData>& in_safety_data_list);

}

}
