#pragma once

#include "engine/core/DateTime.h"

namespace solvane {

// The settings of a field's crowd: a group of models, and the maximum number of pedestrians.
struct BackgroundNpcGroupMasterData {
    int background_npc_id = 0, background_npc_group_id = 0, background_npc_max = 50;
    FIELDS(BackgroundNpcGroupMasterData, background_npc_id, background_npc_group_id, background_npc_max)
};

// A model for the pedestrians of a field. Each field uses the models of one group.
struct BackgroundNpcMasterData {
    int background_npc_group_id = 0;
    std::string npc_addressable;
    FIELDS(BackgroundNpcMasterData, background_npc_group_id, npc_addressable)
};

// How fast pedestrians with a certain model walk and run.
struct BackgroundNpcCharacterMasterData {
    std::string npc_addressable;
    // In hundredths of a metre per second.
    int walk_speed = 100, run_speed = 300;
    FIELDS(BackgroundNpcCharacterMasterData, npc_addressable, walk_speed, run_speed)
};

// A member of a group of NPCs in free mode. The game chooses the members at random, by `weight`.
struct FreeNpcGroupMasterData {
    int free_npc_group_id = 0, weight = 0, character_id = 0;
    FIELDS(FreeNpcGroupMasterData, free_npc_group_id, weight, character_id)
};

// A costume in which an NPC of free mode can appear, with its weight in the random choice.
struct FreeNpcMasterData {
    int character_id = 0, weight = 0, costume_Id = 0, open_mission_id = 0, message_group_id = 0;
    DateTime open_date, close_date;
    FIELDS(FreeNpcMasterData, character_id, weight, costume_Id, open_mission_id, message_group_id, open_date,
           close_date)
};

// The behaviour of an NPC in free mode: an idle animation, and up to three groups of messages in speech
// balloons. If an NPC has several rows, the game chooses a row at random, by `weight`.
struct FreeNpcSeamlessGroupMasterData {
    int character_id = 0, free_npc_message_id = 0, dedicated_costume_id = 0, weight = 0;
    int open_mission_id = 0;
    // What the character says after the messages of the last group: the same messages again (0), or those of
    // the first group (1).
    int message_type = 0;
    std::string idle_motion_addressable, idle_text_key, seamless_field_message_group1_id;
    std::string seamless_field_message_group2_id, seamless_field_message_group3_id;
    std::string idle_motion_clip_addressable;
    int idle_facial_id = 0;
    DateTime open_date, close_date;
    FIELDS(FreeNpcSeamlessGroupMasterData, character_id, free_npc_message_id, dedicated_costume_id, weight,
           open_mission_id, message_type, idle_motion_addressable, idle_text_key,
           seamless_field_message_group1_id, seamless_field_message_group2_id,
           seamless_field_message_group3_id, idle_motion_clip_addressable, idle_facial_id, open_date,
           close_date)
};

// A line that an NPC says. The NPC says the lines of a group in the order of the rows.
// `seamless_field_massage_index` only selects the line's text.
struct FreeNpcSeamlessMessageMasterData {
    std::string seamless_field_message_group_id;
    int seamless_field_massage_index = 0;
    std::string addressable_name, cue_name, addressable_motion_name, motion_id;
    int loop_flag = 0, face_id = 0;
    FIELDS(FreeNpcSeamlessMessageMasterData, seamless_field_message_group_id, seamless_field_massage_index,
           addressable_name, cue_name, addressable_motion_name, motion_id, loop_flag, face_id)
};

// The groups of messages that an NPC in free mode says if the player's character has the style `style_id`.
// They replace the NPC's other messages.
struct FreeNpcSpecifiedStyleMasterData {
    int free_npc_message_id = 0, style_id = 0;
    std::string seamless_field_message_group1_id, seamless_field_message_group2_id;
    std::string seamless_field_message_group3_id;
    FIELDS(FreeNpcSpecifiedStyleMasterData, free_npc_message_id, style_id, seamless_field_message_group1_id,
           seamless_field_message_group2_id, seamless_field_message_group3_id)
};

// A talk between NPCs that can take place at a point of the field, with its weight in the random choice.
struct FreeTalkTableMasterData {
    int free_talk_group_id = 0, weight = 0, talk_id = 0, open_mission_id = 0, chara_id1 = 0;
    int chara_id2 = 0, chara_id3 = 0;
    FIELDS(FreeTalkTableMasterData, free_talk_group_id, weight, talk_id, open_mission_id, chara_id1,
           chara_id2, chara_id3)
};

// A talk between NPCs: the characters, their costumes and their idle poses.
struct FreeTalkMasterData {
    int talk_message_id = 0, character_id1 = 0, costume_id1 = 0;
    std::string idle_text_key1, idle_motion_clip_addressable1;
    int idle_facial_id1 = 0, character_id2 = 0, costume_id2 = 0;
    std::string idle_text_key2, idle_motion_clip_addressable2;
    int idle_facial_id2 = 0, character_id3 = 0, costume_id3 = 0;
    std::string idle_text_key3, idle_motion_clip_addressable3;
    int idle_facial_id3 = 0;
    std::string talk_message_group_id;
    FIELDS(FreeTalkMasterData, talk_message_id, character_id1, costume_id1, idle_text_key1,
           idle_motion_clip_addressable1, idle_facial_id1, character_id2, costume_id2, idle_text_key2,
           idle_motion_clip_addressable2, idle_facial_id2, character_id3, costume_id3, idle_text_key3,
           idle_motion_clip_addressable3, idle_facial_id3, talk_message_group_id)
};

// Assigns a group of messages to a talk. `talk_message_id` is the id of the talk.
struct FreeTalkMessageGroupMasterData {
    int talk_message_id = 0;
    std::string talk_message_group_id;
    FIELDS(FreeTalkMessageGroupMasterData, talk_message_id, talk_message_group_id)
};

// A line of a talk. The lines of a group are said in the order of the rows. `talk_message_index` only
// selects the line's text.
struct FreeTalkMessageMasterData {
    std::string talk_message_group_id;
    int talk_message_index = 0;
    std::string talker_text, choices_text1, choices_message_group_id1, choices_text2;
    std::string choices_message_group_id2, choices_text3, choices_message_group_id3, motion_id1;
    int loop_flag1 = 0, face_id1 = 0;
    std::string addressable_name1, cue_name1, motion_id2;
    int loop_flag2 = 0, face_id2 = 0;
    std::string addressable_name2, cue_name2, motion_id3;
    int loop_flag3 = 0, face_id3 = 0;
    std::string addressable_name3, cue_name3;
    FIELDS(FreeTalkMessageMasterData, talk_message_group_id, talk_message_index, talker_text, choices_text1,
           choices_message_group_id1, choices_text2, choices_message_group_id2, choices_text3,
           choices_message_group_id3, motion_id1, loop_flag1, face_id1, addressable_name1, cue_name1,
           motion_id2, loop_flag2, face_id2, addressable_name2, cue_name2, motion_id3, loop_flag3, face_id3,
           addressable_name3, cue_name3)
};

// Where free mode starts.
struct FreeModeStartingMasterData {
    int field_id = 0, start_index = 0, priority = 0;
    // 0 if the row is always valid, 1 if it is valid from `open_date` (included) to `close_date` (excluded).
    // With other values, it is never valid.
    int condition = 0;
    DateTime open_date, close_date;
    FIELDS(FreeModeStartingMasterData, field_id, start_index, priority, condition, open_date, close_date)
};

// The effect shown on items placed in free mode.
struct FreemodeItemEffectMasterData {
    int field_id = 0;
    std::string effect_addressable;
    int priority = 0;
    DateTime open_date, close_date;
    FIELDS(FreemodeItemEffectMasterData, field_id, effect_addressable, priority, open_date, close_date)
};

}
