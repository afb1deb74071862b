/*
 * Holds the player's account as plain data: possessions, versions, quests, settings and the game's
 * clock. `SystemParameters` owns one value or list of each record type declared here. Other code
 * reads and writes its public fields directly, so rules that link two fields hold only if the
 * writer keeps them. Where a setter exists, as for the clock, the downloaded version or a piece of
 * equipment, it updates the linked fields together.
 */
#pragma once

#include "game/data/PartyParameters.h"
#include "game/data/SettingParameters.h"
#include "game/data/StruggleParameters.h"

namespace solvane {

struct MasteryBonusMasterData;
struct PlayerRankMasterData;
enum class CostumeType;

enum class FunctionReleaseType : uint8_t { None, DailyQuest, Gacha, MainQuest, MultiPlay, Max };

struct UserParameter {
    std::string user_id;
    std::string user_name;
    int favorite_style_id = 0;
    int rental_style_id = 0;
    std::string comment;
    int title_id = 0;
    int rank = 0;
    int exp = 0;
    int party_index = 0;
    int home_background_id = 1;
    int64_t player_id = 0;
    bool is_registry_birthday = false;
    std::vector<int> time_sale_list_;
    int64_t friend_code = 0;
    // Below 0 until the server has created the player's starting data.
    int init_type = -1;
    std::vector<ClientAPI::UserInfo::IoItemExpiry> passport_;
    std::vector<ClientAPI::UserInfo::IoItemExpiry> daily_;

    // 0 already counts as created; only negative values don't.
    bool IsCreateUserData() const { return init_type >= 0; }
};

// Both tokens are secrets, which must never appear in a log.
struct WebParameter {
    std::string device_token;
    std::string session_token;
};

struct VersionParameter {
    int rom_version = 0;
    int master_version = 0;
    int resource_version = 0;
    int tutorial_resource_version = 0;
    int terms_version = 0;
    int policy_version = 0;
    // The app version of the build that downloaded `resource_version`. `SetDownloadedVersion`
    // writes both, since one is only meaningful with the other.
    std::string downloaded_resouce_rom_version;
    std::vector<MasterLastUpdatedVersion> master_last_updated_version;
    int server_master_version = 0;
    int server_resource_version = 0;

    // Stores that this build has downloaded all resources of `version`.
    void SetDownloadedVersion(int version);
};

// The level of one skill, used for a character's abilities as well as for a style's active skills.
// The upgrade badges treat a skill that isn't in the list as level 0.
struct SkillParameter {
    int skill_id = 0;
    int level = 0;
};

struct CharacterParameter {
    int character_id = 0;
    int level = 0;
    // The total experience, not the part gained since the current level began. The upgrade badges
    // compare it with the total at which the next level starts.
    int exp = 0;
    // How many potential releases are done. The next one is looked up in the master data as
    // `migrate_num + 1`.
    uint8_t migrate_num = 0;
    // These belong to the character, while active skills are stored with each style.
    std::vector<SkillParameter> abilities;
};

struct StyleParameter {
    StyleParameter() = default;
    // A style that the player has just got starts at level 1. A default-constructed one has level
    // 0 and id 0.
    StyleParameter(int id, int64_t date) : style_id(id), level(1), acquisition_date(date) {}

    int style_id = 0;
    int level = 0;
    // A total, like the experience of a character.
    int64_t exp = 0;
    // The highest level of a style depends on this value and on the style's rarity.
    uint8_t awakening = 0;
    int costume_tops = 0;
    int costume_bottoms = 0;
    std::vector<SkillParameter> active_skill;
    int64_t acquisition_date = 0;
};

// The sum of the levels of the player's styles of one type, and the bonuses for this sum.
struct StyleLevelBonusParameter {
    uint8_t style_type = 0;
    uint32_t level = 0;
    int hp = 0, atk = 0, def = 0;

    // Clears the level sum and the bonuses but keeps the type: type 2 with level 30 and 100 hp
    // becomes type 2 with zeros. The right side is built completely before the assignment, so
    // reading `style_type` here works.
    void Reset() { *this = {.style_type = style_type}; }
    void SetData(const MasteryBonusMasterData* data);
};

struct PlayerRankBonusParameter {
    int hp = 0, atk = 0, def = 0;

    void Reset() { *this = {}; }
    void SetData(const PlayerRankMasterData* data);
};

struct EquipParameter {
    // Identifies this one piece. Several pieces can have the same `equip_id`, which names their
    // row in the master data, so compare `instance_id` to tell two pieces apart.
    int64_t instance_id = 0;
    int equip_id = 0;
    // Not copied from the server's data. `SetEquipData` has it calculated after the other fields
    // are set.
    uint8_t level = 0;
    int64_t exp = 0;
    uint8_t extra_ability_release_num = 0;
    uint8_t level_release_num = 0;
    bool locked = false;
    // The parties that use the piece, without empty entries. If the list is empty, the piece is
    // free to be used up as material.
    std::vector<std::string> partyUseStatus;
    int64_t acquisition_date = 0;

    void SetEquipData(const ClientAPI::UserInfo::EquipData& data);
};

struct PossessionItem {
    int item_type = 0;
    int item_id = 0;
    int count = 0;
};

struct CurrentQuestParameter {
    // The arguments begin with the id, but the members begin with the type. Both are `int`, so the
    // compiler doesn't notice if a caller swaps them.
    CurrentQuestParameter(int id, int type, int questStep, int param)
        : questType(type), questId(id), step(questStep), questParam(param) {}
    int questType;
    int questId;
    int step;
    int64_t questParam;
};

struct QuestStatusParameter {
    // Takes the id before the type, as `CurrentQuestParameter` does, and takes over the list of
    // challenges.
    QuestStatusParameter(int id, int type, int questStatus, std::vector<uint8_t> challenges)
        : questType(type), questId(id), status(questStatus),
          battleChallengeStatusList(std::move(challenges)) {}
    int questType;
    int questId;
    int status;
    std::vector<uint8_t> battleChallengeStatusList;
};

// One part of a character's costume, for example the glasses.
struct CostumeParameter {
    CostumeType costume_type{};
    int id = 0;
    bool dress = false;

    // Takes off the part and forgets its id, but keeps which part it is.
    void ResetValue() { *this = {.costume_type = costume_type}; }
};

struct DailyQuestParameter {
    int daily_quest_group_id = 0;
    int remaining_num = 0;
    int recover_num = 0;
};

struct ARFavoriteCharacterParameter {
    int registration_number = 0;
    int another_character_id = 0;
    int style_id = 0;
    bool style_mode = false;
    bool fashion_mode = false;
    std::vector<ClientAPI::UserInfo::CostumeData> costume_data;
};

struct FieldBuffItem {
    int item_id = 0;
    int effect_type = 0;
    int64_t effect_limit = 0;
};

struct TutorialParameter {
    bool is_downlodead = false;
    bool is_tutorial_end = false;
};

struct PurchaseAlartDate {
    bool is_alart = false;
    int64_t last_update_timestamp = 0;
};

// The name of a master table, and the table's hash from the server's list of master tables.
struct MasterDataParameter {
    std::string name;
    std::string hash;
};

// The player's possessions and unlocked features from the server's latest replies, and the settings and
// records from the save file.
class SystemParameters {
public:
    std::vector<PartyParameter> party;
    std::vector<CharacterParameter> character;
    std::vector<StyleParameter> style;
    std::map<int, StyleLevelBonusParameter> style_level_bonus;
    std::vector<EquipParameter> equipments;
    std::vector<int> costume;
    PlayerRankBonusParameter player_rank_bonus;
    int paid_stone = 0;
    int free_stone = 0;
    int currency = 0;
    std::vector<PossessionItem> item;
    std::vector<int> title;
    std::vector<SubQuestParameter> subquest_actived_list;
    UserParameter user;
    std::vector<int> tutorial;
    bool tutorial_skip = false;
    std::vector<DailyQuestParameter> daily_quest;
    std::vector<FunctionReleaseType> function_release_types;
    std::vector<PlayLog> play_log;
    WebParameter web;
    ReviewInfo review;
    VersionParameter version;
    std::vector<CurrentQuestParameter> current_quest;
    std::vector<QuestStatusParameter> quest_status;
    std::vector<MasterDataParameter> l_master_data;
    SoundParameter sound_data;
    GraphicsParameter graphics_data;
    BrightnessParameter brightness_data;
    OperationParameter operation_data;
    DownloadParameter download_data;
    LanguageParameter language_data;
    NoticeParameter notice_data;
    bool is_input_reflect = false;
    bool is_all_download = false;
    std::string input;
    bool is_view_info = false;
    int home_center_another_character_id = 1001;
    std::vector<ARFavoriteCharacterParameter> ar_favorite_data;
    bool daily_create_ticket = false;
    std::vector<ClientAPI::ArenaTicketInfo> arena_ticket_infos;
    TeamConflictParameter team_conflict_data;
    TutorialParameter tutorial_data;
    int team_conflict_index = 0;
    std::string team_conflict_reset_matching_time;
    std::vector<ClientAPI::IoOpponentInfo> team_conflict_opponent_list;
    ClientAPI::CoopQuestData coop_quest_data;
    bool isLink = false;
    bool isError = false;
    bool is_platform_login = false;
    int64_t last_login_time = 0;
    MultiplayRoomSetting multiplay_room_setting;
    int multi_channel_id = 0;
    std::string multiplay_deeplink_url;
    bool no_stop_sound = false;
    UnionStruggleParameter union_struggle_data;
    ChallengeParameter challenge_parameter;
    // The server's time at the last accepted login reply, in milliseconds, and below it the value
    // of `UpTime` at that moment, in seconds. Always change both together, or `GetNowTime` jumps.
    int64_t res_login_utc_time = 0;
    double res_login_app_real_time = 0;
    PurchaseAlartDate purchase_alart_date;
    std::vector<int> already_read_free_talk;
    int free_mode_display_challenge = 0;
    EventMarathonParameter event_marathon_parameter;
    std::string dmm_game_id;
    std::string dmm_game_id_signature;
    std::set<std::string> _verified_product_transaction_id_list;

    // Sets the game's clock to the server's time from a login reply, in milliseconds since 1970.
    void SetResLoginUtcTime(int64_t time);
    // The current time in milliseconds, on the server's clock. Before the first accepted login
    // reply, both base values are 0, so the result is only the time that `UpTime` has counted.
    int64_t GetNowTime() const;
    // Tells only whether a device token is stored. It doesn't look at `session_token` or ask the
    // server.
    bool IsActiveAccount() const { return !web.device_token.empty(); }
};

}
