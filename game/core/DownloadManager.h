#pragma once

#include "engine/assets/Catalogue.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

struct CommonWindowInitData;

// Fetches what the game needs from outside: the asset catalogue, its bundles by label, and plain files.
class DownloadManager final : public SingletonBehaviour<DownloadManager> {
public:
    enum class UpdateCatalogState { None, IsUpdates = 100, Error = 200, Retry = 300, Finish = 400 };
    enum class ErrorType { None, DownloadError = 100, UnableToWriteData = 200 };

    // Brings the catalogue up to date; tries again until it works.
    static Task<> InitializeAssetCatalog();
    static UpdateCatalogState _updateCatalogState();
    // Tries once.
    static Task<bool> UpdateAssetCatalog();

    // How much a label still needs. Both kinds of check tell through their flags, and call back; the first
    // also looks for a newer catalogue, and notes a download error when there is no asking for it.
    void CheckUpdateDownloadSize(std::string label = "Download", Callback<> callback = {});
    void CheckBulkDownloadSize(std::vector<std::string> labels, Callback<> callback = {});
    void CheckBulkDownloadSize(std::string label = "Download", Callback<> callback = {}) {
        CheckBulkDownloadSize(std::vector{std::move(label)}, std::move(callback));
    }

    // Fetches the bundles that are not there yet. The callback runs after a failure too, of which
    // `isDownloadError` then tells. Both kinds may run at once: a story fetches its voices while the rest of
    // the game comes.
    void DownloadResource(std::string label = "Download", Callback<> callback = {});
    void DownloadBulkResource(std::vector<std::string> labels, Callback<> callback = {});
    // In the background; calls back as soon as it has begun.
    void DownloadVoiceResource(std::string label = "Download", Callback<> callback = {});
    void CancelDownload() { _isDownloadCancel = true; }
    Task<> DeleteDownloadResource(std::string label = "Download");
    void SaveUnCacheDataList();
    void OpenErrorPopup(Callback<> callback = {});

    // A plain file; a failure is also remembered until `ResetFailure`.
    void DownloadRequest(std::string url, Callback<std::string> callback, Callback<> errorCallback = {});
    void ResetFailure() { failureList.clear(); }
    // What the error pop-up then tells.
    void NoteError(ErrorType error);

    // Voices whose download was begun in this run.
    void SetTempDLLabel(const std::string& label) { _tempDLList.insert(label); }
    bool CheckDoneTempData(const std::string& label) const { return _tempDLList.contains(label); }

    int64_t downloadResourceSize() const { return _downloadResourceSize; }
    int64_t downloadBulkSize() const { return _downloadBulkSize; }
    int64_t downloadBulkCount() const { return _downloadBulkCount; }
    int64_t downloadRscourceTotalAmount() const { return _downloadRscourceTotalAmount; }
    int64_t downloadResourceCount() const { return _downloadResourceCount; }
    int64_t downloadedResouceCount() const { return _downloadedResouceCount; }
    int64_t downloadingSize() const { return resource_->bytes; }
    int64_t downloadingBulkSize() const { return bulk_->bytes; }
    bool checkedDownloadData() const { return _checkedDownloadData; }
    bool checkingDownloadData() const { return _checkingDownloadData; }
    bool isDownloading() const { return downloadCount > 0 || isResoureceDownloading > 0; }
    bool isDownloadError() const { return _isDownloadError; }
    bool isNoData() const { return _isNoData; }
    bool isFailure() const { return !failureList.empty(); }
    ErrorType errorType() const { return _errorType; }

private:
    // Bundles by name and hash.
    struct UnCacheDataList {
        std::vector<std::string> bundleNames;
        std::vector<std::string> hashs;
        FIELDS(UnCacheDataList, bundleNames, hashs)
    };
    using Bundles = std::vector<const BundleLocation*>;
    // What one download has brought.
    struct Run {
        bool single = false;
        int64_t bytes = 0;
        ErrorType error = ErrorType::None;
    };
    using RunRef = std::shared_ptr<Run>;

    void ReadUnCacheDataList();
    // Also when the disk doesn't tell, which is noted as an error.
    bool IsMissing(const std::string& name, const std::string& hash);
    // A bundle that has to be fetched, met for the first time. Size checks trust the list of those that the
    // cache does not report although they were fetched.
    bool IsWanted(const BundleLocation& bundle, std::set<const BundleLocation*>& seen, bool trustList);
    void AddSizes(const std::string& label, std::set<const BundleLocation*>& seen, int64_t& size,
                  int64_t& count);
    Task<> CheckSize(std::string label, Callback<> callback);
    Task<> RunDownload(std::vector<std::string> labels, bool single, Callback<> callback);
    Task<bool> DownloadLabel(std::string label, RunRef run);
    Task<bool> DownloadGroup(Bundles bundles, RunRef run);
    Task<> Fetch(std::string url, Callback<std::string> callback, Callback<> errorCallback);

    std::map<std::string, std::string> _unCacheData;
    int64_t _downloadResourceSize = 0, _downloadBulkSize = 0, _downloadBulkCount = 0,
            _downloadRscourceTotalAmount = 0;
    int64_t _downloadResourceCount = 0, _downloadedResouceCount = 0;
    // The last of each kind.
    RunRef resource_ = std::make_shared<Run>(), bulk_ = std::make_shared<Run>();
    bool _checkedDownloadData = true;
    bool _checkingDownloadData = false;
    int isResoureceDownloading = 0;
    bool _isDownloadError = false;
    bool _isNoData = false;
    bool _isDownloadCancel = false;
    ErrorType _errorType = ErrorType::None;
    int downloadCount = 0;
    std::vector<std::string> failureList;
    std::set<std::string> _tempDLList;
};

}
