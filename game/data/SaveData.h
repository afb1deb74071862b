/*
 * Defines the record that SaveDataManager writes to the save file as encrypted JSON, with smaller
 * records nested in SaveData. The FIELDS lists decide what is written and read. Before a save,
 * GameToSaveData copies the game state into this record; after a load, SaveToGameData copies it
 * back. A new value therefore needs a member, an entry in FIELDS and a copy in both directions,
 * which CopyShared does if both sides store it in the same form.
 */
#pragma once

#include "game/data/BadgeInfo.h"
#include "game/data/SettingParameters.h"
#include "game/net/api/StruggleRecords.h"

// The contents of the save file. Fields keep their names and their order, so that files of older builds can
// be read.
namespace solvane {

struct VersionSaveData {
    int rom_version = 0, master_version = 0, resource_version = 0, terms_version = 0, policy_version = 0;
    std::string downloaded_resouce_rom_version;
    std::vector<MasterLastUpdatedVersion> master_last_updated_version;
    FIELDS(VersionSaveData, rom_version, master_version, resource_version, terms_version, policy_version,
           downloaded_resouce_rom_version, master_last_updated_version)
};

struct ContinuedSaveData {
    // Saved as false while the player is on the way to another field, because the position there
    // isn't known yet. The other members are still copied then.
    bool valid = false;
    int field_id = 0;
    glm::vec3 player_position = {0, 0, 0};
    // All zeros is not a rotation, so this default is no more than a placeholder.
    glm::quat player_rotation = {0, 0, 0, 0};
    FIELDS(ContinuedSaveData, valid, field_id, player_position, player_rotation)
};

struct UserQuestEventFlag {
    int questEventID = 0;
    int questEventIndex = 0;
    bool questEventFlag = false;
    FIELDS(UserQuestEventFlag, questEventID, questEventIndex, questEventFlag)
};

// The list of these is rebuilt from the game's master data list at each save, so entries that are
// gone there disappear here too.
struct MasterParamSaveData {
    std::string name;
    std::string hash;
    FIELDS(MasterParamSaveData, name, hash)
};

struct ARFavoriteCostumeSaveData {
    int registration_number = 0;
    // Holds the favorite's `another_character_id` from the game state.
    int character_id = 0;
    int style_id = 0;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_data;
    FIELDS(ARFavoriteCostumeSaveData, registration_number, character_id, style_id, costume_data)
};

struct TutorialSaveData {
    bool is_downloaded = false;
    bool is_tutorial_end = false;
    FIELDS(TutorialSaveData, is_downloaded, is_tutorial_end)
};

// The part of the save file that is kept when the player deletes the local data.
struct LeaveSaveData {
    bool is_tutorial_skip = false;
    ReviewInfo review;
    // A vector here, but another container in the game state, so it is copied as a range of
    // elements and not by CopyShared.
    std::vector<std::string> verified_product_transaction_id_list;
    FIELDS(LeaveSaveData, is_tutorial_skip, review, verified_product_transaction_id_list)
};

struct BadgeSaveData {
    // If the game has no badge info, a default one is saved. After a load, the game state
    // therefore has a value.
    BadgeInfo badge_info;
    FIELDS(BadgeSaveData, badge_info)
};

struct SaveData {
    std::string user_id;
    std::string user_name;
    int64_t player_id = 0;
    int64_t friend_code = 0;
    // Below 0 until the server has created the player's starting data.
    int init_type = -1;
    std::string device_token;
    bool is_registry_birthday = false;
    BadgeSaveData badge_save_data;
    VersionSaveData version_data;
    std::vector<UserQuestEventFlag> quest_event_flag_save_data;
    // Loading puts this into both the continued quest and the game's current `quest_id`.
    int continued_quest_id = 0;
    ContinuedSaveData continue_data;
    bool save_valid = false;
    std::vector<MasterParamSaveData> master_param_data;
    // On loading, MendSettings gives the volumes one entry per category and resets each volume
    // outside its range. The quality, brightness and operation settings below get similar range
    // checks.
    SoundParameter sound_data;
    GraphicsParameter graphics_data;
    BrightnessParameter brightness_data;
    OperationParameter operation_data;
    DownloadParameter download_data;
    // Reset to the default on loading if the game doesn't offer the saved language.
    LanguageParameter language_data;
    NoticeParameter notice_data;
    // JSON text, or empty. Text that can't be parsed is cleared on loading, so that it never
    // reaches the game state.
    std::string input_setting;
    bool is_view_info = false;
    std::vector<ARFavoriteCostumeSaveData> ar_favorite_costume_data;
    TutorialSaveData tutorial_data;
    int team_conflict_default_index = 0;
    std::string team_conflict_reset_matching_time;
    std::vector<ClientAPI::IoOpponentInfo> team_conflict_opponent_list;
    int64_t last_login_time = 0;
    MultiplayRoomSetting multiplay_room_setting;
    int multi_channel_id = 0;
    // DeleteSaveData sets this aside, and InitializeSaveData puts it into the fresh record before
    // it calls Load.
    LeaveSaveData leave_data;
    int64_t last_purchase_alart_date = 0;
    std::vector<int> already_read_free_talk;
    int free_mode_display_challenge = 0;
    EventMarathonParameter event_marathon_parameter;
    std::vector<PlayLog> play_log;
    std::vector<SubQuestParameter> subquest_actived_list;
    FIELDS(SaveData, user_id, user_name, player_id, friend_code, init_type, device_token,
           is_registry_birthday, badge_save_data, version_data, quest_event_flag_save_data,
           continued_quest_id, continue_data, save_valid, master_param_data, sound_data, graphics_data,
           brightness_data, operation_data, download_data, language_data, notice_data, input_setting,
           is_view_info, ar_favorite_costume_data, tutorial_data, team_conflict_default_index,
           team_conflict_reset_matching_time, team_conflict_opponent_list, last_login_time,
           multiplay_room_setting, multi_channel_id, leave_data, last_purchase_alart_date,
           already_read_free_talk, free_mode_display_challenge, event_marathon_parameter, play_log,
           subquest_actived_list)
};

}
