#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/SaveData.h"

namespace solvane {

// Stores records in local files, as JSON that is encrypted with AES. The key and the initialisation vector
// are in the setting "save".
class SaveDataAccesser {
public:
    static bool Exists(const std::string& name);
    static void Delete(const std::string& name);
    template <class T> static void Save(const std::string& name, const T& record) {
        SaveRecord(name, TypeInfoOf<T>::type, &record);
    }
    // Returns an empty record if there is no such file, or if it can't be read. An unreadable file is renamed
    // to NAME.damaged. If that fails, the next save under this name tries to rename the file again, and
    // throws if it can't.
    template <class T> static T Load(const std::string& name) {
        T record;
        return TryLoadInto(name, TypeInfoOf<T>::type, &record) ? record : T();
    }
    // Like Load, but throws if the disk can neither read nor rename the file. Load returns an empty record in
    // this case, although the file may be intact.
    template <class T> static T LoadOrThrowOnDiskError(const std::string& name) {
        T record;
        return LoadInto(name, TypeInfoOf<T>::type, &record) ? record : T();
    }

private:
    static void SaveRecord(const std::string& name, const TypeInfo& type, const void* record);
    // Both functions return false if the file is missing or unreadable, and rename an unreadable file to
    // NAME.damaged. If the disk can neither read nor rename the file, only LoadInto throws an error. After a
    // failure, `record` may be partly filled.
    static bool LoadInto(const std::string& name, const TypeInfo& type, void* record);
    static bool TryLoadInto(const std::string& name, const TypeInfo& type, void* record);
};

// Saves the game state to the save file, and loads it. Each kind of server has a save file of its own.
class SaveDataManager final : public SingletonBehaviour<SaveDataManager> {
public:
    // "_stg" and "_review" for servers other than production.
    std::string save_name_suffix;

    std::string SAVE_FILE_NAME() const { return "sv_save" + save_name_suffix; }
    // The name of the file with the rewards of the story quest in progress.
    std::string StoryFile() const { return SAVE_FILE_NAME() + "_story"; }
    bool IsExistsSaveData() const { return SaveDataAccesser::Exists(SAVE_FILE_NAME()); }
    // If the file can't be written, the game goes on. Load then uses the data in memory in place of the older
    // file.
    void Save();
    void Load();
    void DeleteSaveData();
    // Returns false while a file is left that DeleteSaveData could not delete. Overwriting the file counts as
    // deleting.
    bool IsDeleted() const { return undeleted_files.empty(); }
    // Resets all data except LeaveSaveData.
    void InitializeSaveData();
    void GameToSaveDataDMM();

private:
    void GameToSaveData();
    void SaveToGameData(SaveData save);

    SaveData save_data;
    // The name of the file from which `save_data` was loaded, or to which it was saved last. If the name
    // changes, Load drops `save_data`, as one server's data must not reach another server's file.
    std::string save_data_name;
    // If set, Load uses `save_data` and doesn't read the save file. Set by DeleteSaveData, and by Save if the
    // file could not be written.
    bool is_save_file_outdated = false;
    std::set<std::string> undeleted_files;
    std::optional<LeaveSaveData> leave_save_data;
    // The player's id and its signature, from the portal that started the PC version. They aren't saved.
    std::string dmm_game_id;
    std::string dmm_game_id_signature;
};

}
