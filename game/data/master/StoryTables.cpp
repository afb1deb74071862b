/*
 * Looks up the data behind stories, birthday rewards, the home screen, the gallery and the tips
 * window. Each table is local to this source file, and the methods either compare one or two
 * columns with their arguments or hand out a whole table. The class keeps no results between
 * calls. Some rows lead to another query, as a birthday story does to its rewards.
 */
#include "game/data/master/StoryTables.h"

#include "game/data/GameClock.h"
#include "game/data/master/StoryRows.h"

namespace solvane {
namespace {

MasterTable<AdventureScriptMasterData> adventure_script("AdventureScriptMaster");
// This table and the next three share one row type, so only the choice of table tells a still from
// a character, a film or a background. An ID must be looked up in the table that it was meant for.
MasterTable<AdventureResourceMasterData> adventure_still("AdventureStillMaster");
MasterTable<AdventureResourceMasterData> adventure_character("AdventureCharacterMaster");
MasterTable<AdventureResourceMasterData> adventure_movie("AdventureMovieMaster");
MasterTable<AdventureResourceMasterData> adventure_bgimage("AdventureBGImageMaster");
MasterTable<BirthdayAdvMasterData> birthday_master("BirthdayAdvMaster");
MasterTable<BirthdayAdvRewardMasterData> birthday_reward_master("BirthdayAdvRewardMaster");
MasterTable<HomeTalkMasterData> home_talk_master("HomeTalkMaster");
MasterTable<HomeActionMasterData> home_action_master("HomeActionMaster");
MasterTable<CharacterGalleryMasterData> character_gallery("CharacterGalleryMaster");
MasterTable<GalleryMovieAndSceneMasterData> gallery_movie_and_scene("GalleryMovieAndSceneMaster");
MasterTable<CharacterRelationshipChartMasterData>
    character_relationship_chart("CharacterRelationshipChartMaster");
MasterTable<CharacterProfileMasterData> character_profile("CharacterProfileMaster");
MasterTable<TipsMasterData> tips("TipsMaster");

}

MasterRow<AdventureScriptMasterData> StoryTables::GetAdventureScriptMaster(int in_key) const {
    return adventure_script.First<&AdventureScriptMasterData::id>(in_key);
}

// Gives the whole table as TableRows, not as the MasterRows of the filtered queries.
TableRows<AdventureScriptMasterData> StoryTables::GetAdventureScriptMaster() const {
    return adventure_script.data();
}

MasterRow<AdventureResourceMasterData> StoryTables::GetAdventureStillMaster(int in_key) const {
    return adventure_still.First<&AdventureResourceMasterData::id>(in_key);
}

MasterRow<AdventureResourceMasterData> StoryTables::GetAdventureCharacterMaster(int in_key) const {
    return adventure_character.First<&AdventureResourceMasterData::id>(in_key);
}

MasterRow<AdventureResourceMasterData> StoryTables::GetAdventureMovieMaster(int in_key) const {
    return adventure_movie.First<&AdventureResourceMasterData::id>(in_key);
}

MasterRow<AdventureResourceMasterData> StoryTables::GetAdventureBGImageMaster(int in_key) const {
    return adventure_bgimage.First<&AdventureResourceMasterData::id>(in_key);
}

MasterRow<BirthdayAdvMasterData> StoryTables::GetBirthdayAdvMaster(int in_key) const {
    return birthday_master.First<&BirthdayAdvMasterData::birthdayAdvId>(in_key);
}

// The key is the `birthdayAdvRewardId` of a birthday story, not its `birthdayAdvId`. Each row is
// one item of the reward.
MasterRows<BirthdayAdvRewardMasterData> StoryTables::GetBirthdayRewardMaster(int in_key) const {
    return birthday_reward_master.All<&BirthdayAdvRewardMasterData::birthdayAdvRewardId>(in_key);
}

// The column `character_id` is private in the row, so the query names its accessor
// another_character_id() instead. The other queries by character do the same.
MasterRows<HomeTalkMasterData> StoryTables::GetHomeTalkMasterDataArray(int in_another_character_id) const {
    return home_talk_master.All<&HomeTalkMasterData::another_character_id>(in_another_character_id);
}

// Both the character and the place must match, since a character can have a row for each place.
MasterRow<HomeActionMasterData> StoryTables::GetHomeActionMasterData(int in_another_character_id,
                                                                     int in_position_id) const {
    return home_action_master
        .First<&HomeActionMasterData::another_character_id, &HomeActionMasterData::position_id>(
            in_another_character_id, in_position_id);
}

TableRows<HomeActionMasterData> StoryTables::GetHomeActionMaster() const { return home_action_master.data(); }

// The key is the character, not the `character_gallery_id` of the entry.
MasterRow<CharacterGalleryMasterData>
StoryTables::GetCharacterGalleryMaster(int in_another_character_id) const {
    return character_gallery.First<&CharacterGalleryMasterData::another_character_id>(
        in_another_character_id);
}

MasterRows<GalleryMovieAndSceneMasterData>
StoryTables::GetGalleryMovieAndSceneMasterDataList(int in_quest_id) const {
    return gallery_movie_and_scene.All<&GalleryMovieAndSceneMasterData::open_condition_quest_id>(in_quest_id);
}

// Gives the cells tied to exactly this quest. To build a chart that spans several quests, call it
// once for each quest ID and join the results.
MasterRows<CharacterRelationshipChartMasterData>
StoryTables::GetCharacterRelationshipChartMaster(int in_quest_id) const {
    return character_relationship_chart.All<&CharacterRelationshipChartMasterData::open_condition_quest_id>(
        in_quest_id);
}

MasterRow<CharacterProfileMasterData>
StoryTables::GetCharacterProfileMaster(int in_another_character_id) const {
    return character_profile.First<&CharacterProfileMasterData::another_character_id>(
        in_another_character_id);
}

// The key is the group, not a `tipsId`. The pages aren't sorted here, so callers that need them in
// order should go by `pageNum`.
MasterRows<TipsMasterData> StoryTables::GetTipsMaster(int in_tips_group_id) const {
    return tips.All<&TipsMasterData::tipsGroupId>(in_tips_group_id);
}

}
