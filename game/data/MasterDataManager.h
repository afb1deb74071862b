#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/MasterDataFiles.h"

namespace solvane {

// Brings the master tables up to date: asks the game server for the index, downloads the tables that have
// changed, and reads all tables into memory.
class MasterDataManager final : public SingletonBehaviour<MasterDataManager> {
public:
    // Starts an update of the master data, once the previous update has ended. isConfirmingMaster tells
    // whether it still runs, and isFailure whether it has failed.
    void RequestMasterDataIndex();
    bool isConfirmingMaster() const { return lastUpdate_ && !lastUpdate_.IsDone(); }
    bool isFailure() const { return _isFailure; }
    // Shows an error message after a failed update, unless the player has seen one already. Then calls back.
    void OpenErrorPopup(Callback<> callback);

    static std::string GetMasterBaseUrl();
    bool IsDifferentVersion(int version) const;

protected:
    void OnStart() override;

private:
    Task<> Run(Task<> before);
    Task<> Update();
    Task<std::string> AskForIndexName();
    Task<std::string> Download(std::string url);
    // Returns the tables that are missing or outdated on this device, and must be downloaded.
    std::vector<MasterIndexLine> GetUpdateMasterList(const MasterIndex& index);
    Task<> DownloadMaster(MasterIndexLine table);
    Task<> SetMasterIndex(MasterIndex index);
    void Forget(const std::string& masterName);
    void Record(const std::string& masterName, int version);

    // The latest update. The next update waits until this task has ended, because two updates at the same
    // time would mix the tables of two versions.
    Task<> lastUpdate_;
    bool _isFailure = false;
    bool isPlayerInformed_ = false;
    // The contents of downloaded tables that could not be written to disk. The next run downloads them again.
    std::map<std::string, std::string> unstoredTables_;
};

}
