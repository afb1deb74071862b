#pragma once

#include "engine/core/Reflection.h"

namespace solvane {

// The set of button hints that a screen shows in the key guide.
NAMED_ENUM(KeyGuideType, None = 0, Title, Home, Info, Present, Mission, HomeSubMenu, Inventory, Profile,
           Profile_CharacterChange, EventFull, Sort, Filter, PartyUpgrade, StyleBonus, PopUp_TextChange,
           Gallery, Friend, QuestList, TitlePopup, ADV, ADVMenu, Demo, DemoPause, Log_Popup, Main, MiniMap,
           MiniMapMapIcon, MainQuestInfo_Popup, FieldShop_Popup, Field, EnemyCooldown, MultiPlayMenu = 700,
           MultiPlayMenuStageSelect, MultiPlayMenuStageDetail, MultiPlayMenuCreateTeam, MultiPlayMenuMenuTop,
           MultiPlaySubMenu, MultiPlayMenuCreateTeamClient, MultiPlayPopup = 750,
           MultiPlayPopupConditionSetting, MultiPlayMemberSelect, BattleSubMenu,
           MultiPlayMenuStageSelectStamina, DataLink_Popup = 1000, Datalink_Popup2, SetPass_Popup,
           AccountDelete_Popup, GemShopPopup, SoundOption_Popup, VoiceDownLoad_Popup,
           GemShopMenuCheckPurchaseWindow, ItemSalePopup, AwakeningPopup, DataLink_Method_Popup,
           SetPass_Popup2, GemShopResult, PartyTop = 2000, PartyTopDetail, PartyMemberSelect, AbilitySetTop,
           AbilitySelect, AbilityLevelUp, Member, Style, StyleDetail, EquipChangeTop = 2100,
           EquipChangeSelect, EquipList, EquipUpgrate, Equip_Enhancement, Equip_Performance_enhancement,
           EquipAwaking, EquipDetail, EquipRemoveAll, EquipChangeSelect2, EquipList2, EquipRemoveAll2,
           EquipNoChangeTop, EquipChangeSelect3, CostumeSelect = 2200, CostumeViewMode,
           EventMarathonTop = 2300, EventMarathonQuestInfo, EventMarathonPopup, EventMarathonSkip,
           EventMarathonPopup2, ArenaTop = 2400, ArenaTicketList, ArenaTicketFriend, ArenaTicketShare,
           ArenaTicketShareRemove, ArenaTicketFieldShare, Profile_Title = 2500, CharaPotentialUp,
           Firiend_AwaitApproval = 2600, Firiend_Request, Firiend_Search, Firiend_Recommend, Firiend_Block,
           Setting_Sound = 2700, Setting_Graphic, Setting_Operation, Setting_DL, Setting, Setting_Brightmess,
           DropDown, ADVSettingSound, Content = 2800, Gacha = 2900, GachaResult, GachaNotEnoughGems,
           GachaDetail, GachaRate, GachaExchangeLineUp, GachaTicket, CharaLevelUp = 3000, Shop = 3100,
           ShopItemSelect, ItemInfo, ShopExchange, ShopDontDisplayGem, MissionEvent = 3200,
           PresentHistory = 3300, MemorySoulGallery = 3400, GalleryView, DailyBattleTop = 4000,
           DailyBattleTryCount, TeamConflictMenuTop = 4500, TeamConflictMenuAddStamina,
           TeamConflictMenuCheckReward, TeamConflictMenuPrepare, TeamConflictMenuTeamNameChange,
           TeamConflictPrepareParty, TeamConflictPrepareFormation, TeamConflictPrepareAbility,
           TeamConflictPrepareAbilitySelect, TeamConflictPrepareEquip, TeamConflictPrepareEquipSelect,
           TeamConflictBattleStart, TeamConflictBattleResult, UnionDecisiveBattleThemeSelect = 4600,
           UnionDecisiveBattleThemeSelectConfirmation, UnionDecisiveBattleThemeSelectConfirmationPopup,
           UnionDecisiveBattleTop, UnionDecisiveBattlePastResult, UnionDecisiveBattleReceiveReward,
           UnionDecisiveBattleResultAnnouncement, UnionDecisiveBattleMenuPrepare,
           UnionDecisiveBattlePrepareParty, UnionDecisiveBattlePrepareFormation,
           UnionDecisiveBattlePrepareAbility, UnionDecisiveBattlePrepareAbilitySelect,
           UnionDecisiveBattlePrepareEquip, UnionDecisiveBattlePrepareEquipSelect,
           UnionDecisiveBattleBattleStart, UnionDecisiveBattleBattleResult, PopupCancel = 9000, PopupOKCancel,
           PopupScroll, PopupInputField, PopupCursol, PopupOKCancelCursol, Tips, TutorialMask = 10000)

}
