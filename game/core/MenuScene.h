/*
 * Numbers the menus from 0 in this order, so a name inserted in the middle shifts all later
 * values. The type must stay int to match the declaration in MenuManager.h.
 */
#pragma once

namespace solvane {

enum class MenuScene : int {
    Quest,
    CharacterUpgrade,
    Party,
    Equip,
    EquipUpgrade,
    StyleLevelBonus,
    DailyQuest,
    GachaPerformance,
    QuestList,
    Style,
    StyleUpgrade,
    StyleDetail,
    CharacterStatus,
    Map,
    Present,
    LoginBonus,
    Shop,
    Profile,
    Friend,
    Inventory,
    Gallery,
    GemShop,
    AR,
    SerialCode,
    Option,
    Costume,
    Mission,
    CharacterSelect,
    ARFunctionSelect,
    EventMarathon,
    EventTeamConflict,
    EventUnionConflict,
    Arena,
    MultiplayParty,
    MultiplayCoop,
    MultiplayEquip,
    EnemyCooldown
};

}
