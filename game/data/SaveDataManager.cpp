#include "game/data/SaveDataManager.h"

#include "engine/core/Error.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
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
    // The key and the initialisation vector for encrypting saved files: 16 bytes each, as Base64 text.
    std::string key;
    std::string vector;
    FIELDS(SaveSettings, key, vector)
};

RunLocal<SaveSettings> saveSettings;
const PhaseStep readSaveSettings(Phase::Start, [] { *saveSettings = LoadSettings<SaveSettings>("save"); });

// The names of files that could not be read. A save renames such a file instead of overwriting it.
RunLocal<std::set<std::string>> unreadable;

// Renames an unreadable file, so that a save doesn't overwrite the file. The file may contain the only login
// of an account, and may still be repaired.
void SetAsideUnreadable(const std::string& name) {
    if (!unreadable->contains(name)) return;
    if (DataFolder::Exists(name)) {
        const std::string aside = DataFolder::SetAside(name);
        log::Warning("the unreadable file {} was renamed to {}", name, aside);
    }
    unreadable->erase(name);
}

}

bool SaveDataAccesser::Exists(const std::string& name) { return DataFolder::Exists(name); }

void SaveDataAccesser::Delete(const std::string& name) {
    // If the deletion below fails, the next save must overwrite the file. If the file were still listed in
    // `unreadable`, the save would rename the file in order to keep it.
    unreadable->erase(name);
    DataFolder::Delete(name);
}

void SaveDataAccesser::SaveRecord(const std::string& name, const TypeInfo& type, const void* record) {
    SetAsideUnreadable(name);
    DataFolder::Write(name, Encipher(WriteJson(type, record), FromBase64(saveSettings->key),
                                     FromBase64(saveSettings->vector)));
}

// Throws if the file holds none of the record's fields. Without this check, such a file would be read as an
// empty record, and the next save would overwrite it.
static void CheckKind(const std::string& text, const RecordInfo& record) {
    auto holds = [&](const Field& field) {
        return text.find(fmt::format("\"{}\":", field.name)) != text.npos;
    };
    if (std::ranges::none_of(record.fields, holds)) throw Error("the file has no field of {}", record.name);
}

bool SaveDataAccesser::LoadInto(const std::string& name, const TypeInfo& type, void* record) {
    std::optional<Bytes> bytes;
    try {
        if (!Exists(name)) return false;
        bytes = DataFolder::Read(name);
        std::string text = Decipher(*bytes, FromBase64(saveSettings->key), FromBase64(saveSettings->vector));
        CheckKind(text, type.record());
        ReadJson(text, type, record);
        unreadable->erase(name);
        return true;
    } catch (const Error& error) {
        log::Warning("{} can't be read: {}", name, error.what());
    }
    unreadable->insert(name);
    try {
        SetAsideUnreadable(name);
    } catch (const Error& error) {
        // If the disk couldn't read the file, rethrow the error: the file may be intact, so
        // LoadOrThrowOnDiskError must not return an empty record.
        if (!bytes) throw;
        log::Warning("{} can't be set aside: {}", name, error.what());
    }
    return false;
}

bool SaveDataAccesser::TryLoadInto(const std::string& name, const TypeInfo& type, void* record) {
    try {
        return LoadInto(name, type, record);
    } catch (const Error& error) {
        log::Warning("{} can't be set aside: {}", name, error.what());
        return false;
    }
}

void SaveDataManager::Save() {
    GameToSaveData();
    try {
        SaveDataAccesser::Save(SAVE_FILE_NAME(), save_data);
        save_data_name = SAVE_FILE_NAME();
        is_save_file_outdated = false;
        undeleted_files.erase(save_data_name);
    } catch (const Error& error) {
        // The old file is intact, and the next save will contain everything. Don't throw, because the caller
        // may be in the middle of something that must not stop halfway.
        log::Error("the game could not be saved: {}", error.what());
        // The data in memory is newer than the file now, so Load must not read the file. But if the file was
        // never loaded (`save_data_name` differs), Load must read it, because the file may contain the
        // player's account.
        is_save_file_outdated = save_data_name == SAVE_FILE_NAME();
    }
}

void SaveDataManager::Load() {
    const std::string name = SAVE_FILE_NAME();
    is_save_file_outdated = is_save_file_outdated && save_data_name == name;
    // If the disk can't be read, LoadOrThrowOnDiskError throws. `save_data` is still unchanged then, so the
    // caller can try again.
    std::optional<SaveData> saved;
    if (!is_save_file_outdated && IsExistsSaveData())
        saved = SaveDataAccesser::LoadOrThrowOnDiskError<SaveData>(name);
    if (!save_data_name.empty() && save_data_name != name) save_data = {};
    save_data_name = name;
    SaveToGameData(saved.value_or(save_data));
}

void SaveDataManager::DeleteSaveData() {
    leave_save_data = save_data.leave_data;
    // Load must not read the save file any more, even if the deletion below fails.
    is_save_file_outdated = true;
    undeleted_files = {SAVE_FILE_NAME()};
    for (const std::string& file : DataFolder::List(""))
        if (file.starts_with(SAVE_FILE_NAME() + ".damaged") || file.starts_with(StoryFile()))
            undeleted_files.insert(file);
    std::erase_if(undeleted_files, [](const std::string& file) {
        try {
            SaveDataAccesser::Delete(file);
            return true;
        } catch (const Error& error) {
            log::Warning("{}", error.what());
            return false;
        }
    });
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

// Copies all values that the save file and the game state store in the same form. `copy` gets the saved value
// and the current one.
template <class Copy>
static void CopyShared(SaveData& save, SystemParameters& system, GameParameters& game, Copy copy) {
    copy(save.user_id, system.user.user_id);
    copy(save.user_name, system.user.user_name);
    copy(save.player_id, system.user.player_id);
    copy(save.friend_code, system.user.friend_code);
    copy(save.init_type, system.user.init_type);
    copy(save.is_registry_birthday, system.user.is_registry_birthday);
    copy(save.device_token, system.web.device_token);
    VersionSaveData& version = save.version_data;
    copy(version.rom_version, system.version.rom_version);
    copy(version.master_version, system.version.master_version);
    copy(version.resource_version, system.version.resource_version);
    copy(version.terms_version, system.version.terms_version);
    copy(version.policy_version, system.version.policy_version);
    copy(version.downloaded_resouce_rom_version, system.version.downloaded_resouce_rom_version);
    copy(version.master_last_updated_version, system.version.master_last_updated_version);
    copy(save.continued_quest_id, game.continued.quest_id);
    copy(save.continue_data.valid, game.continued.valid);
    copy(save.continue_data.field_id, game.continued.field_id);
    copy(save.continue_data.player_position, game.continued.player_position);
    copy(save.continue_data.player_rotation, game.continued.player_rotation);
    copy(save.save_valid, game.save_valid);
    copy(save.sound_data, system.sound_data);
    copy(save.graphics_data, system.graphics_data);
    copy(save.brightness_data, system.brightness_data);
    copy(save.operation_data, system.operation_data);
    copy(save.download_data, system.download_data);
    copy(save.language_data, system.language_data);
    copy(save.notice_data, system.notice_data);
    copy(save.input_setting, system.input);
    copy(save.is_view_info, system.is_view_info);
    copy(save.tutorial_data.is_downloaded, system.tutorial_data.is_downlodead);
    copy(save.tutorial_data.is_tutorial_end, system.tutorial_data.is_tutorial_end);
    copy(save.team_conflict_default_index, system.team_conflict_index);
    copy(save.team_conflict_reset_matching_time, system.team_conflict_reset_matching_time);
    copy(save.team_conflict_opponent_list, system.team_conflict_opponent_list);
    copy(save.last_login_time, system.last_login_time);
    copy(save.multiplay_room_setting, system.multiplay_room_setting);
    copy(save.multi_channel_id, system.multi_channel_id);
    copy(save.leave_data.is_tutorial_skip, system.tutorial_skip);
    copy(save.last_purchase_alart_date, system.purchase_alart_date.last_update_timestamp);
    copy(save.already_read_free_talk, system.already_read_free_talk);
    copy(save.free_mode_display_challenge, system.free_mode_display_challenge);
    copy(save.event_marathon_parameter, system.event_marathon_parameter);
    copy(save.play_log, system.play_log);
    copy(save.subquest_actived_list, system.subquest_actived_list);
}

void SaveDataManager::GameToSaveData() {
    Ref<GameDataAccessor> data = GameDataAccessor::instance();
    const SystemParameters& system = *data->system;
    SaveData& save = save_data;
    CopyShared(save, *data->system, *data->game, [](auto& saved, const auto& present) { saved = present; });
    // While the player is on the way to another field (`is_need_pos`), the position there isn't known yet, so
    // don't save a position.
    if (data->game->continued.is_need_pos) save.continue_data.valid = false;
    save.badge_save_data.badge_info = data->badge->info.value_or(BadgeInfo());
    save.master_param_data.clear();
    for (const MasterDataParameter& table : system.l_master_data)
        save.master_param_data.push_back({table.name, table.hash});
    save.ar_favorite_costume_data.clear();
    for (const ARFavoriteCharacterParameter& favorite : system.ar_favorite_data)
        save.ar_favorite_costume_data.push_back({favorite.registration_number, favorite.another_character_id,
                                                 favorite.style_id, favorite.costume_data});
    save.leave_data.review = system.review;
    save.leave_data.verified_product_transaction_id_list = {
        system._verified_product_transaction_id_list.begin(),
        system._verified_product_transaction_id_list.end()};
}

template <class T> static void KeepWithin(T& value, T lowest, T highest, T initial) {
    if (!(value >= lowest && value <= highest)) value = initial;
}

// Resets settings that this version doesn't offer. A save of another version may contain them.
static void MendSettings(SaveData& save) {
    save.sound_data.volume.resize(SoundParameter::CATEGORY_NUM);
    for (SoundParameter::Volume& volume : save.sound_data.volume)
        KeepWithin(volume.volume_value, 0.0f, SoundParameter::DEFAULT_VOLUME, SoundParameter::DEFAULT_VOLUME);
    KeepWithin(save.graphics_data.quality, 0, GraphicsParameter::QUALITY_NUM - 1,
               GraphicsParameter().quality);
    KeepWithin(save.brightness_data.brightness, 0, BrightnessParameter::BRIGHTNESS_NUM - 1,
               BrightnessParameter().brightness);
    OperationParameter& operation = save.operation_data;
    const OperationParameter initial;
    KeepWithin(operation.use_device, 0, OperationParameter::DEVICE_NUM - 1, initial.use_device);
    KeepWithin(operation.camera_shake_id, 0, OperationParameter::CAMERA_SHAKE_NUM - 1,
               initial.camera_shake_id);
    KeepWithin(operation.camera_rotaion_id, 0, OperationParameter::CAMERA_ROTATION_NUM - 1,
               initial.camera_rotaion_id);
    if (std::ranges::count(Localisation::Locales(), save.language_data.lang) == 0) save.language_data = {};
    try {
        if (!save.input_setting.empty()) CheckJson(save.input_setting);
    } catch (const Error& error) {
        log::Warning("the player's buttons can't be read: {}", error.what());
        save.input_setting.clear();
    }
}

void SaveDataManager::SaveToGameData(SaveData save) {
    MendSettings(save);
    Ref<GameDataAccessor> data = GameDataAccessor::instance();
    SystemParameters& system = *data->system;
    CopyShared(save, system, *data->game, [](const auto& saved, auto& present) { present = saved; });
    data->game->quest_id = save.continued_quest_id;
    data->badge->info = save.badge_save_data.badge_info;
    system.l_master_data.clear();
    for (const MasterParamSaveData& table : save.master_param_data)
        system.l_master_data.push_back({table.name, table.hash});
    system.ar_favorite_data.clear();
    for (const ARFavoriteCostumeSaveData& favorite : save.ar_favorite_costume_data)
        system.ar_favorite_data.push_back({favorite.registration_number, favorite.character_id,
                                           favorite.style_id, false, false, favorite.costume_data});
    system._verified_product_transaction_id_list = {
        save.leave_data.verified_product_transaction_id_list.begin(),
        save.leave_data.verified_product_transaction_id_list.end()};
    system.dmm_game_id = dmm_game_id;
    system.dmm_game_id_signature = dmm_game_id_signature;

    if (auto sound = SoundManager::instance()) sound->ReloadSoundVolume();
    if (auto brightness = BrightnessManager::instance())
        brightness->SetBrightnessSwatchParams(system.brightness_data.brightness);
    SystemUtility::SetQuality(system.graphics_data.quality);
    SystemUtility::SetSystemNotice(system.notice_data.is_send_notice, Localisation::SelectedLocale());
}

}
