/*
 * Declares const lookups that take integer ids and hand back rows of the master tables. The return
 * type tells how much to expect: `MasterRow` stands for one row, `MasterRows` for the rows that
 * match an id, and `TableRows`, on the functions without a parameter, for a whole table.
 */
#pragma once

#include "game/data/MasterTable.h"

namespace solvane {

// The names alone are enough to declare the functions below. Code that reads a row's fields also
// needs the struct's definition.
struct AdventureResourceMasterData;
struct AdventureScriptMasterData;
struct BirthdayAdvMasterData;
struct BirthdayAdvRewardMasterData;
struct CharacterGalleryMasterData;
struct CharacterProfileMasterData;
struct CharacterRelationshipChartMasterData;
struct GalleryMovieAndSceneMasterData;
struct HomeActionMasterData;
struct HomeTalkMasterData;
struct TipsMasterData;

// Queries on stories, the home screen, the gallery and the tips; a part of MasterDataAccessor.
class StoryTables {
public:
    MasterRow<AdventureScriptMasterData> GetAdventureScriptMaster(int in_key) const;
    TableRows<AdventureScriptMasterData> GetAdventureScriptMaster() const;
    // This function and the next three share one row type and an int key, so the compiler can't
    // notice when the id of a movie is passed to the wrong one.
    MasterRow<AdventureResourceMasterData> GetAdventureStillMaster(int in_key) const;
    MasterRow<AdventureResourceMasterData> GetAdventureCharacterMaster(int in_key) const;
    MasterRow<AdventureResourceMasterData> GetAdventureMovieMaster(int in_key) const;
    MasterRow<AdventureResourceMasterData> GetAdventureBGImageMaster(int in_key) const;
    MasterRow<BirthdayAdvMasterData> GetBirthdayAdvMaster(int in_key) const;
    MasterRows<BirthdayAdvRewardMasterData> GetBirthdayRewardMaster(int in_key) const;
    MasterRows<HomeTalkMasterData> GetHomeTalkMasterDataArray(int in_another_character_id) const;
    // Both ids are plain ints, so swapped arguments would still compile.
    MasterRow<HomeActionMasterData> GetHomeActionMasterData(int in_another_character_id,
                                                            int in_position_id) const;
    TableRows<HomeActionMasterData> GetHomeActionMaster() const;
    MasterRow<CharacterGalleryMasterData> GetCharacterGalleryMaster(int in_another_character_id) const;
    MasterRows<GalleryMovieAndSceneMasterData> GetGalleryMovieAndSceneMasterDataList(int in_quest_id) const;
    MasterRows<CharacterRelationshipChartMasterData>
    GetCharacterRelationshipChartMaster(int in_quest_id) const;
    MasterRow<CharacterProfileMasterData> GetCharacterProfileMaster(int in_another_character_id) const;
    MasterRows<TipsMasterData> GetTipsMaster(int in_tips_group_id) const;
};

}
