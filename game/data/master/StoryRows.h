#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

NAMED_ENUM(BodySize, S, M, L, X, G)
NAMED_ENUM(RelationshipChartDisplayType, None, Character, Group, Relationship, Decoration)
NAMED_ENUM(RelationshipChartAlignment, Center, Left, Right)

struct AdventureScriptMasterData {
    int id = 0;
    std::string addressableName, addressablePrefabName;
    FIELDS(AdventureScriptMasterData, id, addressableName, addressablePrefabName)
};

// A picture, a film or a background that stories show.
struct AdventureResourceMasterData {
    int id = 0;
    std::string addressableName;
    FIELDS(AdventureResourceMasterData, id, addressableName)
};

// A birthday story.
struct BirthdayAdvMasterData {
    int birthdayAdvId = 0, birthdayAdvRewardId = 0;
    std::string imageId;
    int playAdvId = 0;
    std::string birthdayText;
    int birthday = 0;
    FIELDS(BirthdayAdvMasterData, birthdayAdvId, birthdayAdvRewardId, imageId, playAdvId, birthdayText,
           birthday)
};

// An item in a set of rewards for watching a birthday story.
struct BirthdayAdvRewardMasterData {
    int birthdayAdvRewardId = 0, rewardIndex = 0, itemType = 0, itemId = 0, itemNum = 0;
    FIELDS(BirthdayAdvRewardMasterData, birthdayAdvRewardId, rewardIndex, itemType, itemId, itemNum)
};

// A line of the character on the home screen, with motions and expressions.
struct HomeTalkMasterData {
    int system_voice_id = 0, costume_id = 0;
    std::string text_id, motion_id_1;
    int motion_wait = 0;
    std::string motion_id_2;
    int face_id_1 = 0, face_wait = 0, face_id_2 = 0;

    int another_character_id() const { return character_id; }

private:
    int character_id = 0;

public:
    FIELDS(HomeTalkMasterData, character_id, system_voice_id, costume_id, text_id, motion_id_1, motion_wait,
           motion_id_2, face_id_1, face_wait, face_id_2)
};

// How a character is shown at one of the places on the home screen: the position of the camera, and the
// character's rotation, motion and face.
struct HomeActionMasterData {
    int position_id = 0;
    float camera_pos_x = 0, camera_pos_y = 0, camera_pos_z = 0, chara_rotate = 0;
    std::string motion_id;
    int face_id = 0;

    int another_character_id() const { return character_id; }

private:
    int character_id = 0;

public:
    FIELDS(HomeActionMasterData, character_id, position_id, camera_pos_x, camera_pos_y, camera_pos_z,
           chara_rotate, motion_id, face_id)
};

struct CharacterGalleryMasterData {
    int character_gallery_id = -1;
    std::string profile_text_id;
    int display_order = 0;
    BodySize bodySize{};
    int costumeId = 0;

    int another_character_id() const { return character_id; }

private:
    int character_id = -1;

public:
    FIELDS(CharacterGalleryMasterData, character_gallery_id, character_id, profile_text_id, display_order,
           bodySize, costumeId)
};

// A film or a scene for the gallery, and the quest that unlocks it. Unused: the gallery shows no films or
// scenes.
struct GalleryMovieAndSceneMasterData {
    int gallery_movie_and_scene_id = -1, open_condition_quest_id = -1;
    std::string thumbnail_addressable_name, content_addressable_name;
    int view_type = 0;
    FIELDS(GalleryMovieAndSceneMasterData, gallery_movie_and_scene_id, open_condition_quest_id,
           thumbnail_addressable_name, content_addressable_name, view_type)
};

// A cell of the chart that shows the characters' relationships.
struct CharacterRelationshipChartMasterData {
    int character_relationship_chart_id = -1, open_condition_quest_id = -1, index_x = 0;
    int index_y = 0;
    float offset_x = 0, offset_y = 0;
    RelationshipChartDisplayType display_type{};
    std::string texture_addressable_name;
    float image_scale_x = 1, image_scale_y = 1;
    std::string group_frame_color_code = "#C8C8C8", group_title_color_code = "#3E3E3E";
    RelationshipChartAlignment text_alignment{};
    float text_offset_x = 0, text_offset_y = 0;
    std::string text_id;
    FIELDS(CharacterRelationshipChartMasterData, character_relationship_chart_id, open_condition_quest_id,
           index_x, index_y, offset_x, offset_y, display_type, texture_addressable_name, image_scale_x,
           image_scale_y, group_frame_color_code, group_title_color_code, text_alignment, text_offset_x,
           text_offset_y, text_id)
};

// The facts in a character's profile in the gallery.
struct CharacterProfileMasterData {
    std::string character_voice, hegiht, body_weight, birthday, blood_type;

    int another_character_id() const { return character_id; }

private:
    int character_id = 0;

public:
    FIELDS(CharacterProfileMasterData, character_id, character_voice, hegiht, body_weight, birthday,
           blood_type)
};

// A page of the tips window.
struct TipsMasterData {
    int tipsId = 0, tipsGroupId = 0, pageNum = 0;
    std::string textId, textureId;
    FIELDS(TipsMasterData, tipsId, tipsGroupId, pageNum, textId, textureId)
};

}
