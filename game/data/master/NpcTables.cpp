/*
 * Looks up rows by key and, for content that comes and goes, drops those that don't apply now.
 * Open filters by period, and MostUrgent picks a single winner by priority; the methods combine
 * them with tests on quest progress, costume or field. The clock is read anew on each such call,
 * so two calls with the same arguments can differ. For a talk, the ids from
 * GetFreeTalkMessageGroupMaster go into GetFreeTalkMessageMasterDatas, which returns the lines.
 * Rows with a `weight` are returned as they are, and the random choice is left to the caller.
 */
#include "game/data/master/NpcTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/NpcRows.h"

namespace solvane {
namespace {

MasterTable<BackgroundNpcGroupMasterData> background_npc_group_master("BackgroundNpcGroupMaster");
MasterTable<BackgroundNpcMasterData> background_npc_master("BackgroundNpcMaster");
MasterTable<BackgroundNpcCharacterMasterData> background_npc_character_master("BackgroundNpcCharacterMaster");
MasterTable<FreeNpcGroupMasterData> free_npc_group_master("FreeNpcGroupMaster");
MasterTable<FreeNpcMasterData> free_npc_master("FreeNpcMaster");
MasterTable<FreeNpcSeamlessGroupMasterData> free_seamless_group_master("FreeNpcSeamlessGroupMaster");
MasterTable<FreeNpcSeamlessMessageMasterData> free_seamless_message_master("FreeNpcSeamlessMessageMaster");
MasterTable<FreeNpcSpecifiedStyleMasterData> free_npc_specified_style_master("FreeNpcSpecifiedStyleMaster");
MasterTable<FreeTalkTableMasterData> free_talk_table_master("FreeTalkTableMaster");
MasterTable<FreeTalkMasterData> free_talk_master("FreeTalkMaster");
MasterTable<FreeTalkMessageGroupMasterData> free_talk_message_group_master("FreeTalkMessageGroupMaster");
MasterTable<FreeTalkMessageMasterData> free_talk_message_master("FreeTalkMessageMaster");
MasterTable<FreeModeStartingMasterData> freemode_starting_master("FreeModeStartingMaster");
MasterTable<FreemodeItemEffectMasterData> freemode_item_effect_master("FreemodeItemEffectMaster");

// Removes the rows whose period isn't now.
template <class Row> MasterRows<Row> Open(MasterRows<Row> rows) {
    // Read once, so that the whole list is judged by the same moment. A period includes its start
    // but not its end: a row that closes at 15:00 is already gone at exactly 15:00.
    DateTime now = JapanNow();
    rows.EraseIf([&](auto& row) { return !IsWithin(row.open_date, row.close_date, now); });
    return rows;
}

// The row with the highest priority. If several rows have the same priority, returns the first of them.
template <class Row> MasterRow<Row> MostUrgent(const MasterRows<Row>& rows) {
    // Stays null if the list is empty, and the callers pass that null on.
    MasterRow<Row> found;
    // The first row is taken whatever its priority, so negative values work too. After that only a
    // strictly higher one wins: with the priorities 5, 9, 9 the result is the second row. Using >=
    // would pick the third.
    for (auto row : rows)
        if (!found || row->priority > found->priority) found = row;
    return found;
}
}

// The first step towards a field's crowd. The row's `background_npc_group_id` goes into
// GetBackgroundNpcMaster, and the `npc_addressable` of a model found there goes into
// GetBackgroundNpcCharacterMaster for its speeds.
MasterRow<BackgroundNpcGroupMasterData>
NpcTables::GetBackgroundNpcGroupMaster(int in_background_npc_id) const {
    return background_npc_group_master.First<&BackgroundNpcGroupMasterData::background_npc_id>(
        in_background_npc_id);
}

MasterRows<BackgroundNpcMasterData> NpcTables::GetBackgroundNpcMaster(int in_group_id) const {
    return background_npc_master.All<&BackgroundNpcMasterData::background_npc_group_id>(in_group_id);
}

MasterRows<FreeNpcGroupMasterData> NpcTables::GetFreeNpcGroupMaster(int in_group_id) const {
    return free_npc_group_master.All<&FreeNpcGroupMasterData::free_npc_group_id>(in_group_id);
}

// The rows aren't sorted here because their order is the order of speech. Sorting by
// `seamless_field_massage_index` could change what the NPC says first.
MasterRows<FreeNpcSeamlessMessageMasterData>
NpcTables::GetFreeNpcSeamlessMessageMasterMaster(const std::string& in_group_id) const {
    return free_seamless_message_master
        .All<&FreeNpcSeamlessMessageMasterData::seamless_field_message_group_id>(in_group_id);
}

MasterRow<FreeNpcSpecifiedStyleMasterData> NpcTables::GetFreeNpcSpecifiedStyleMaster(int in_message_id,
                                                                                     int in_style_id) const {
    return free_npc_specified_style_master.First<&FreeNpcSpecifiedStyleMasterData::free_npc_message_id,
                                                 &FreeNpcSpecifiedStyleMasterData::style_id>(in_message_id,
                                                                                             in_style_id);
}

// `open_mission_id` isn't compared with the player's progress here, unlike in GetFreeNpcMaster, so
// callers also get talks that aren't unlocked yet.
MasterRows<FreeTalkTableMasterData> NpcTables::GetFreeTalkTableMaster(int in_group_id) const {
    return free_talk_table_master.All<&FreeTalkTableMasterData::free_talk_group_id>(in_group_id);
}

MasterRow<FreeTalkMasterData> NpcTables::GetFreeTalkMasters(int in_talk_id) const {
    return free_talk_master.First<&FreeTalkMasterData::talk_message_id>(in_talk_id);
}

MasterRows<FreeTalkMasterData> NpcTables::GetFreeTalkMasters() const { return free_talk_master.AllRows(); }

// Includes starting points whose period is over or hasn't begun. GetOpenFreemodeStartingMaster is
// the one that chooses a valid row.
TableRows<FreeModeStartingMasterData> NpcTables::GetFreemodeStartingMaster() const {
    return freemode_starting_master.data();
}

MasterRow<BackgroundNpcCharacterMasterData>
NpcTables::GetBackgroundNpcCharacterMaster(const std::string& in_addressable) const {
    auto find = [](const std::string& address) {
        return background_npc_character_master.First<&BackgroundNpcCharacterMasterData::npc_addressable>(
            address);
    };
    if (auto own = find(in_addressable)) return own;
    auto has = [&](const char* part) { return in_addressable.find(part) != std::string::npos; };
    // The tests for women must come first, since "women" contains "men" and "woman" contains
    // "man". A model called "npc_women_01" would otherwise get the row for men. The result is null
    // if the chosen default row is absent from the table as well.
    return find(has("women") || has("woman") ? "Default_women"
                : has("men") || has("man")   ? "Default_men"
                                             : "Default");
}

MasterRows<FreeNpcMasterData> NpcTables::GetFreeNpcMaster(int in_character_id, int in_main_quest_id) const {
    auto rows = Open(free_npc_master.All<&FreeNpcMasterData::character_id>(in_character_id));
    // A row unlocks once the main quest id reaches its `open_mission_id`. For a player at 120,
    // rows with 0 or 120 stay and one with 121 is removed. This relies on quest ids growing as the
    // story advances.
    rows.EraseIf([&](auto& row) { return row.open_mission_id > in_main_quest_id; });
    return rows;
}

MasterRow<FreeNpcSeamlessGroupMasterData>
NpcTables::GetFreeNpcSeamlessGroupMasterData(int in_message_id) const {
    // The period is checked before the first row is taken, so an expired row can't hide a valid
    // one with the same message id further down.
    auto rows = Open(
        free_seamless_group_master.All<&FreeNpcSeamlessGroupMasterData::free_npc_message_id>(in_message_id));
    return rows.empty() ? nullptr : rows.front();
}

MasterRows<FreeNpcSeamlessGroupMasterData>
NpcTables::GetFreeNpcSeamlessGroupMasterData(int in_character_id, int in_costume_id,
                                             int in_main_quest_id) const {
    auto rows =
        Open(free_seamless_group_master.All<&FreeNpcSeamlessGroupMasterData::character_id>(in_character_id));
    rows.EraseIf([&](auto& row) {
        // A `dedicated_costume_id` of 0 fits any costume. For costume 3, rows with 0 and 3 stay
        // and a row with 5 is removed.
        bool wears = row.dedicated_costume_id == 0 || row.dedicated_costume_id == in_costume_id;
        return !wears || row.open_mission_id > in_main_quest_id;
    });
    return rows;
}

// Neither the period nor the quest progress is checked, so the list can hold rows that the methods
// above would leave out.
MasterRows<FreeNpcSeamlessGroupMasterData>
NpcTables::GetFreeNpcSeamlessGroupMasterDataWithCharaIdSortCostume(int in_character_id) const {
    auto rows =
        free_seamless_group_master.All<&FreeNpcSeamlessGroupMasterData::character_id>(in_character_id);
    rows.SortBy<&FreeNpcSeamlessGroupMasterData::dedicated_costume_id>();
    return rows;
}

MasterRow<FreemodeItemEffectMasterData> NpcTables::GetFreemodeItemEffectMaster(int in_field_id) const {
    DateTime now = JapanNow();
    return MostUrgent(freemode_item_effect_master.AllWhere([&](const FreemodeItemEffectMasterData& row) {
        // Rows for this field and rows for all fields compete on priority alone. A general row
        // with priority 3 beats a row made for this field with priority 1.
        return (row.field_id == in_field_id || row.field_id == 0) &&
               IsWithin(row.open_date, row.close_date, now);
    }));
}

MasterRow<FreeModeStartingMasterData> NpcTables::GetOpenFreemodeStartingMaster() const {
    DateTime now = JapanNow();
    return MostUrgent(freemode_starting_master.AllWhere([&](const FreeModeStartingMasterData& row) {
        // The dates count only if `condition` is 1. A row with condition 0 and a low priority can
        // thus serve as the normal start: a dated row with a higher priority takes over during its
        // period, and afterwards the normal one wins again.
        return row.condition == 0 || (row.condition == 1 && IsWithin(row.open_date, row.close_date, now));
    }));
}

// Copies the ids out, so the caller can keep them without holding on to any row. A talk without
// groups gives an empty list, for which GetFreeTalkMessageMasterDatas returns no lines.
std::vector<std::string> NpcTables::GetFreeTalkMessageGroupMaster(int in_talk_id) const {
    std::vector<std::string> groups;
    for (auto row :
         free_talk_message_group_master.All<&FreeTalkMessageGroupMasterData::talk_message_id>(in_talk_id))
        groups.push_back(row->talk_message_group_id);
    return groups;
}

MasterRows<FreeTalkMessageMasterData>
NpcTables::GetFreeTalkMessageMasterDatas(const std::vector<std::string>& in_group_ids) const {
    MasterRows<FreeTalkMessageMasterData> lines;
    // Looping over the groups on the outside is what keeps the lines in the caller's order. For
    // the groups B, A, the lines of B come first even if A stands earlier in the table. An unknown
    // group adds nothing, and a group given twice has its lines repeated.
    for (const std::string& group : in_group_ids)
        for (auto line :
             free_talk_message_master.All<&FreeTalkMessageMasterData::talk_message_group_id>(group))
            lines.push_back(line);
    return lines;
}

}
