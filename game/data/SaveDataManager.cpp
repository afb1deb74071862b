#include "game/data/SaveDataManager.h"

#include "engine/core/Error.h"
#include "engine/core/Global.h"
#include "engine/core/Phases.h"
#include "engine/files/Cipher.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "engine/localisation/Localisation.h"
#include "game/core/SoundManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/SystemUtility.h"

namespace solvane {
namespace {

struct SaveSettings {
    // 16 bytes each, as Base64 text.
    std::string key;
    std::string vector;
    FIELDS(SaveSettings, key, vector)
};

Global<SaveSettings> saveSettings;
const PhaseStep readSaveSettings(Phase::Start, [] { *saveSettings = LoadSettings<SaveSettings>("save"); });

}

bool SaveDataAccesser::Exists(const std::string& name) { return DataFolder::Exists(name); }
void SaveDataAccesser::Delete(const std::string& name) { DataFolder::Delete(name); }
std::string SaveDataAccesser::WriteText(const FieldType& type, const void* record) {
    return WriteJson(type, record, false);
}

void SaveDataAccesser::SaveText(const std::string& name, const std::string& text) {
    DataFolder::Write(name, Encipher(text, FromBase64(saveSettings->key), FromBase64(saveSettings->vector)));
}

// A file of another kind would read as an empty record, and be lost with the next save.
static void CheckKind(const std::string& text, const RecordInfo& record) {
    auto holds = [&](const Field& field) {
        return text.find(fmt::format("\"{}\":", field.name)) != text.npos;
    };
    if (std::ranges::none_of(record.fields, holds)) throw Error("it holds no {}", record.name);
}

void SaveDataAccesser::LoadInto(const std::string& name, const FieldType& type, void* record,
                                void (*reset)(void*)) {
    if (!Exists(name)) return;
    try {
        std::string text =
            Decipher(DataFolder::Read(name), FromBase64(saveSettings->key), FromBase64(saveSettings->vector));
        CheckKind(text, type.record());
        ReadJson(text, type, record);
    } catch (const Error& error) {
        reset(record);
        // It may hold the only login of an account, so it is kept for whoever can repair it.
        std::string aside = name + ".damaged";
        for (int i = 2; Exists(aside); ++i)
            aside = fmt::format("{}.damaged{}", name, i);
        DataFolder::Rename(name, aside);
        log::Warning("{} can't be read and was set aside as {}: {}", name, aside, error.what());
    }
}

void SaveDataManager::Save() {
    GameToSaveData();
    save_data_name = SAVE_FILE_NAME();
    try {
        SaveDataAccesser::Save(SAVE_FILE_NAME(), save_data);
    } catch (const Error& error) {
        // The old file is still whole, and the next save holds everything. Whoever saves is in the middle of
        // something that must not end half done.
        log::Error("the game could not be saved: {}", error.what());
    }
}

void SaveDataManager::Load() {
    if (IsExistsSaveData()) {
        SaveData loaded = SaveDataAccesser::Load<SaveData>(SAVE_FILE_NAME());
        save_data_name = SAVE_FILE_NAME();
        return SaveToGameData(loaded);
    }
    if (!save_data_name.empty() && save_data_name != SAVE_FILE_NAME()) save_data = {};
    save_data_name = SAVE_FILE_NAME();
    SaveToGameData(SaveData(save_data));
}

void SaveDataManager::DeleteSaveData() {
    if (!IsExistsSaveData()) return;
    leave_save_data = save_data.leave_data;
    SaveDataAccesser::Delete(SAVE_FILE_NAME());
    for (const std::string& file : DataFolder::List(""))
        if (file.starts_with(SAVE_FILE_NAME() + ".damaged")) DataFolder::Delete(file);
}

void SaveDataManager::InitializeSaveData() {
    if (auto data = GameDataAccessor::instance()) data->GameDataInitialize();
    save_data = {};
    if (leave_save_data) save_data.leave_data = *std::exchange(leave_save_data, std::nullopt);
    Load();
}

void SaveDataManager::GameToSaveDataDMM() {
    dmm_game_id = GameDataAccessor::instance()->system->dmm_game_id;
    dmm_game_id_signature = GameDataAccessor::instance()->system->dmm_game_id_signature;
}

void SaveDataManager::GameToSaveData() {
    Ref<GameDataAccessor> data = GameDataAccessor::instance();
    const SystemParameters& system = *data->system;
    const GameParameters& game = *data->game;
    SaveData& save = save_data;
    save.user_id = system.user.user_id;
    save.user_name = system.user.user_name;
    save.player_id = system.user.player_id;
    save.friend_code = system.user.friend_code;
    save.init_type = system.user.init_type;
    save.is_registry_birthday = system.user.is_registry_birthday;
    save.device_token = system.web.device_token;
    save.badge_save_data.badge_info = data->badge->info.value_or(BadgeInfo());
    const VersionParameter& version = system.version;
    save.version_data = {version.rom_version,
                         version.master_version,
                         version.resource_version,
                         version.terms_version,
                         version.policy_version,
                         version.downloaded_resouce_rom_version,
                         version.master_last_updated_version};
    save.continued_quest_id = game.quest_id;
    save.continue_data = {game.continued.valid, game.continued.field_id, game.continued.player_position,
                          game.continued.player_rotation};
    save.save_valid = game.save_valid;
    save.master_param_data.clear();
    for (const MasterDataParameter& table : system.l_master_data)
        save.master_param_data.push_back({table.name, table.hash});
    save.sound_data = system.sound_data;
    save.graphics_data = system.graphics_data;
    save.brightness_data = system.brightness_data;
    save.operation_data = system.operation_data;
    save.download_data = system.download_data;
    save.language_data = system.language_data;
    save.notice_data = system.notice_data;
    save.input_setting = system.input;
    save.is_view_info = system.is_view_info;
    save.ar_favorite_costume_data.clear();
    for (const ARFavoriteCharacterParameter& favorite : system.ar_favorite_data)
        save.ar_favorite_costume_data.push_back({favorite.registration_number, favorite.another_character_id,
                                                 favorite.style_id, favorite.costume_data});
    save.tutorial_data = {system.tutorial_data.is_downlodead, system.tutorial_data.is_tutorial_end};
    save.team_conflict_default_index = system.team_conflict_index;
    save.team_conflict_reset_matching_time = system.team_conflict_reset_matching_time;
    save.team_conflict_opponent_list = system.team_conflict_opponent_list;
    save.last_login_time = system.last_login_time;
    save.multiplay_room_setting = system.multiplay_room_setting;
    save.multi_channel_id = system.multi_channel_id;
    save.leave_data.is_tutorial_skip = system.tutorial_skip;
    save.leave_data.review = system.review;
    save.leave_data.verified_product_transaction_id_list = {
        system._verified_product_transaction_id_list.begin(),
        system._verified_product_transaction_id_list.end()};
    save.last_purchase_alart_date = system.purchase_alart_date.last_update_timestamp;
    save.already_read_free_talk = system.already_read_free_talk;
    save.free_mode_display_challenge = system.free_mode_display_challenge;
    save.event_marathon_parameter = system.event_marathon_parameter;
    save.play_log = system.play_log;
}

void SaveDataManager::SaveToGameData(const SaveData& save) {
    Ref<GameDataAccessor> data = GameDataAccessor::instance();
    SystemParameters& system = *data->system;
    GameParameters& game = *data->game;
    system.user.user_id = save.user_id;
    system.user.user_name = save.user_name;
    system.user.player_id = save.player_id;
    system.user.friend_code = save.friend_code;
    system.user.init_type = save.init_type;
    system.user.is_registry_birthday = save.is_registry_birthday;
    system.web.device_token = save.device_token;
    data->badge->info = save.badge_save_data.badge_info;
    VersionParameter& version = system.version;
    version.rom_version = save.version_data.rom_version;
    version.master_version = save.version_data.master_version;
    version.resource_version = save.version_data.resource_version;
    version.terms_version = save.version_data.terms_version;
    version.policy_version = save.version_data.policy_version;
    version.downloaded_resouce_rom_version = save.version_data.downloaded_resouce_rom_version;
    version.master_last_updated_version = save.version_data.master_last_updated_version;
    game.quest_id = save.continued_quest_id;
    game.continued.valid = save.continue_data.valid;
    game.continued.field_id = save.continue_data.field_id;
    game.continued.player_position = save.continue_data.player_position;
    game.continued.player_rotation = save.continue_data.player_rotation;
    game.save_valid = save.save_valid;
    system.l_master_data.clear();
    for (const MasterParamSaveData& table : save.master_param_data)
        system.l_master_data.push_back({table.name, table.hash});
    system.sound_data = save.sound_data;
    system.graphics_data = save.graphics_data;
    system.brightness_data = save.brightness_data;
    system.operation_data = save.operation_data;
    system.download_data = save.download_data;
    system.language_data = save.language_data;
    system.notice_data = save.notice_data;
    system.input = save.input_setting;
    system.is_view_info = save.is_view_info;
    system.ar_favorite_data.clear();
    for (const ARFavoriteCostumeSaveData& favorite : save.ar_favorite_costume_data)
        system.ar_favorite_data.push_back({favorite.registration_number, favorite.character_id,
                                           favorite.style_id, false, false, favorite.costume_data});
    system.tutorial_data = {save.tutorial_data.is_downloaded, save.tutorial_data.is_tutorial_end};
    system.team_conflict_index = save.team_conflict_default_index;
    system.team_conflict_reset_matching_time = save.team_conflict_reset_matching_time;
    system.team_conflict_opponent_list = save.team_conflict_opponent_list;
    system.last_login_time = save.last_login_time;
    system.multiplay_room_setting = save.multiplay_room_setting;
    system.multi_channel_id = save.multi_channel_id;
    system.tutorial_skip = save.leave_data.is_tutorial_skip;
    system._verified_product_transaction_id_list = {
        save.leave_data.verified_product_transaction_id_list.begin(),
        save.leave_data.verified_product_transaction_id_list.end()};
    system.purchase_alart_date.last_update_timestamp = save.last_purchase_alart_date;
    system.already_read_free_talk = save.already_read_free_talk;
    system.free_mode_display_challenge = save.free_mode_display_challenge;
    system.event_marathon_parameter = save.event_marathon_parameter;
    system.play_log = save.play_log;
    system.dmm_game_id = dmm_game_id;
    system.dmm_game_id_signature = dmm_game_id_signature;

    if (auto sound = SoundManager::instance()) sound->ReloadSoundVolume();
    if (auto brightness = BrightnessManager::instance())
        brightness->SetBrightnessSwatchParams(system.brightness_data.brightness);
    SystemUtility::SetQuality(system.graphics_data.quality);
    SystemUtility::SetSystemNotice(system.notice_data.is_send_notice, Localisation::SelectedLocale());
}

}
