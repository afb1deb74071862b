#pragma once

#include "game/core/SingletonBehaviour.h"
#include "game/data/MasterDataFiles.h"

namespace solvane {

// Brings the master tables up to date: asks the game server for the index, fetches the tables that have
// changed, and converts all that are there.
class MasterDataManager final : public SingletonBehaviour<MasterDataManager> {
public:
    // Begins a run; the two flags tell how it goes.
    void RequestMasterDataIndex();
    bool isConfirmingMaster() const { return _isConfirmingMaster; }
    bool isFailure() const { return _isFailure; }
    // Only calls back when the player has been told already.
    void OpenErrorPopup(Callback<> callback);

    static std::string GetMasterBaseUrl();
    bool IsDifferentVersion(int version) const;

protected:
    void OnStart() override;

private:
    Task<> Run();
    Task<> Update();
    Task<std::string> AskForIndexName();
    Task<std::string> Download(std::string url);
    // The tables to fetch: new, changed, or older than the server's data.
    std::vector<MasterIndexLine> GetUpdateMasterList(const MasterIndex& index);
    void DownloadMaster(const MasterIndexLine& table);
    Task<> SetMasterIndex(MasterIndex index);
    void Forget(const std::string& masterName);
    void Record(const std::string& masterName, int version);

    bool _isConfirmingMaster = false;
    bool _isFailure = false;
    bool isTold_ = false;
    // Of the tables now fetched.
    bool tableFailed_ = false;
    // What has come of the tables whose files could not be written. The next run fetches them again.
    std::map<std::string, std::string> unstored_;
};

}
