#pragma once

#include "engine/assets/Catalogue.h"
#include "game/core/SingletonBehaviour.h"

namespace solvane {

struct CommonWindowInitData;

// Downloads the asset catalogue, asset bundles by label, and other files by URL.
class DownloadManager final : public SingletonBehaviour<DownloadManager> {
public:
    enum class UpdateCatalogState { None, IsUpdates = 100, Error = 200, Retry = 300, Finish = 400 };
    enum class ErrorType { None, DownloadError = 100, UnableToWriteData = 200 };

    // Updates the asset catalogue. Tries again until it succeeds.
    static Task<> InitializeAssetCatalog();
    static UpdateCatalogState _updateCatalogState();
    // Tries once to update the asset catalogue. Returns false if that fails.
    static Task<bool> UpdateAssetCatalog();

    // Updates the asset catalogue, and computes how much must be downloaded for the assets with this label.
    // The results are `downloadResourceSize` and `downloadRscourceTotalAmount`. If the update fails,
    // `isDownloadError` is true.
    void CheckUpdateDownloadSize(std::string label = "Download", Callback<> callback = {});
    // Computes how much must be downloaded for the assets with these labels. Doesn't update the catalogue
    // first. The results are `downloadBulkSize` and `downloadBulkCount`.
    void CheckBulkDownloadSize(std::vector<std::string> labels, Callback<> callback = {});
    void CheckBulkDownloadSize(std::string label = "Download", Callback<> callback = {}) {
        CheckBulkDownloadSize(std::vector{std::move(label)}, std::move(callback));
    }

    // Download the missing bundles. The callback also runs after a failure; `isDownloadError` is true then.
    // DownloadResource and DownloadBulkResource may run at the same time: a story downloads its voices while
    // the rest of the game is still being downloaded.
    void DownloadResource(std::string label = "Download", Callback<> callback = {});
    void DownloadBulkResource(std::vector<std::string> labels, Callback<> callback = {});
    // Downloads in the background. The callback runs as soon as the download has begun.
    void DownloadVoiceResource(std::string label = "Download", Callback<> callback = {});
    void CancelDownload() { _isDownloadCancel = true; }
    Task<> DeleteDownloadResource(std::string label = "Download");
    void SaveUnCacheDataList();
    void OpenErrorPopup(Callback<> callback = {});

    // Downloads the file at `url`, and passes the file's content to `callback`. After a failure, `isFailure`
    // is true until `ResetFailure`.
    void DownloadRequest(std::string url, Callback<std::string> callback, Callback<> errorCallback = {});
    void ResetFailure() { failureList.clear(); }
    // Sets the error that OpenErrorPopup shows.
    void NoteError(ErrorType error);

    // Remembers that the voices with this label have been downloaded.
    void SetTempDLLabel(const std::string& label) { _tempDLList.insert(label); }
    // Whether the voices with this label have been downloaded since the game started.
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
    // `_unCacheData` as it is stored in a file.
    struct UnCacheDataList {
        std::vector<std::string> bundleNames;
        std::vector<std::string> hashs;
        FIELDS(UnCacheDataList, bundleNames, hashs)
    };
    using Bundles = std::vector<const BundleLocation*>;
    // Progress and result of one download.
    struct Run {
        bool single = false;
        int64_t bytes = 0;
        ErrorType error = ErrorType::None;
    };
    using RunRef = std::shared_ptr<Run>;

    void ReadUnCacheDataList();
    // Whether the cache lacks the bundle. If the disk can't be read, the answer is true, and a download error
    // is set.
    bool IsMissing(const std::string& name, const std::string& hash);
    // Whether a bundle must be downloaded; false if `seen` contains it already. With `trustList`, the bundles
    // in `_unCacheData` count as present: they were downloaded, but the cache doesn't report them.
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
    // The latest download by DownloadResource, and the latest by DownloadBulkResource.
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
