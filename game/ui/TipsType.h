#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// Ids of explanations and tutorials. The player's data say which of them the player has completed.
NAMED_ENUM(TipsType, CharacterUpgradeMenu = 210001, StyleUpgradeMenu = 210002, EquipmentUpgradeMenu = 210003,
           PartyMenu = 210004, AbilityMenu = 210005, EquipMenu = 210006, DailyQuestMenu = 210007,
           MainStoryMenu = 210008, QuestListMenu = 210009, TeamConflictMenu = 210011, ArenaMenu = 210012,
           UnionConflictMenu = 210013, MultiPlay = 210018, TutorialQuestMask = 211002, TutorialParty = 211003,
           TutorialGachaDraw = 212001, TutorialGachaEnd = 212002, TutorialEnd = 212003, TutorialHome = 212004,
           TutorialMove = 212005, TutorialQuestNotice = 212006, TutorialDailyQuestOpen = 213001,
           TutorialDailyQuestEnd = 213002, TutorialArenaOpen = 213003, TutorialArenaEnd = 213004,
           TutorialTeamConflictOpen = 213005, TutorialTeamConflictEnd = 213006, TutorialFreeModeOpen = 214001,
           TutorialFreeModeEnd = 214002, TutorialFreeModeUI = 214003, FreeNpc = 214004, DropItem = 214005,
           FieldShop = 214006, TutorialCharUpgradeOpen = 215001, TutorialCharUpgradeEnd = 215002,
           TutorialStyleUpgradeOpen = 215003, TutorialStyleUpgradeEnd = 215004,
           TutorialSoulEquipOpen = 215005, TutorialSoulEquipEnd = 215006, TutorialBattleGuard = 216003,
           TutorialBattleCombination = 216004)

}
