#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/SaveData.h"

namespace solvane {

// The store of the enciphered local files: JSON under AES, with key and vector from the setting "save".
class SaveDataAccesser {
public:
    static bool Exists(const std::string& name);
    static void Delete(const std::string& name);
    template <class T> static void Save(const std::string& name, const T& record) {
        SaveRecord(name, FieldTypeOf<T>::type, &record);
    }
    // A new record when there is no such file. One that can't be read is reported and set aside as
    // NAME.damaged: at the latest by the next save under its name, which throws where that is impossible.
    template <class T> static T Load(const std::string& name) {
        T record;
        return TryLoadInto(name, FieldTypeOf<T>::type, &record) ? record : T();
    }
    // The same for what would be lost with its file. It throws as long as the disk neither gives the file nor
    // lets it make way: it may still be whole.
    template <class T> static T LoadSurely(const std::string& name) {
        T record;
        return LoadInto(name, FieldTypeOf<T>::type, &record) ? record : T();
    }

private:
    static void SaveRecord(const std::string& name, const FieldType& type, const void* record);
    // False when there is none that can be read; the record may then be half filled.
    static bool LoadInto(const std::string& name, const FieldType& type, void* record);
    static bool TryLoadInto(const std::string& name, const FieldType& type, void* record);
};

// Copies the game state to and from the save file; one file for each kind of server.
class SaveDataManager final : public SingletonBehaviour<SaveDataManager> {
public:
    // "_stg" and "_review" for servers other than production.
    std::string save_name_suffix;

    std::string SAVE_FILE_NAME() const { return "sv_save" + save_name_suffix; }
    // What the story has brought the player so far.
    std::string StoryFile() const { return SAVE_FILE_NAME() + "_story"; }
    bool IsExistsSaveData() const { return SaveDataAccesser::Exists(SAVE_FILE_NAME()); }
    // Where nothing can be written, the game goes on, and what it knows counts for more than the old file.
    void Save();
    void Load();
    void DeleteSaveData();
    // False as long as something that it should have deleted is on the disk, and no save has taken its place.
    bool IsDeleted() const { return undeleted.empty(); }
    // Everything begins anew but for what survives a deletion.
    void InitializeSaveData();
    void GameToSaveDataDMM();

private:
    void GameToSaveData();
    void SaveToGameData(SaveData save);

    SaveData save_data;
    // The name under which `save_data` was last saved or loaded: it must not reach another server's file.
    std::string save_data_name;
    // `save_data` is newer than the file of that name. Never so before that has been read: it may hold an
    // account.
    bool is_ahead = false;
    std::set<std::string> undeleted;
    std::optional<LeaveSaveData> leave_save_data;
    // The portal's ids, for the run only.
    std::string dmm_game_id;
    std::string dmm_game_id_signature;
};

}
