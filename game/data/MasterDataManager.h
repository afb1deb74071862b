#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/MasterDataFiles.h"

namespace solvane {

// Brings the master tables up to date: asks the game server for the index, fetches the tables that have
// changed, and converts all that are there.
class MasterDataManager final : public SingletonBehaviour<MasterDataManager> {
public:
    // Starts an update, once the previous one has ended. isConfirmingMaster and isFailure tell its state.
    void RequestMasterDataIndex();
    bool isConfirmingMaster() const { return last_ && !last_.IsDone(); }
    bool isFailure() const { return _isFailure; }
    // Only calls back if the player has seen an error message already.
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
    // The tables to fetch: new, changed, older than the server's data, or no longer on the device.
    std::vector<MasterIndexLine> GetUpdateMasterList(const MasterIndex& index);
    Task<> DownloadMaster(MasterIndexLine table);
    Task<> SetMasterIndex(MasterIndex index);
    void Forget(const std::string& masterName);
    void Record(const std::string& masterName, int version);

    // The latest update. The next one waits for it, as two at the same time would mix the tables of two
    // indexes.
    Task<> last_;
    bool _isFailure = false;
    bool isPlayerInformed_ = false;
    // The contents of downloaded tables that could not be written to disk. The next run downloads them again.
    std::map<std::string, std::string> unstored_;
};

}
