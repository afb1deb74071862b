/*
 * Updates the asset catalogue, measures and downloads the bundles behind labels, and fetches texts
 * over HTTP. The usual path is a size check, which sets _checkedDownloadData, then a download,
 * which skips its own catalogue update if that flag is set and clears it at the end. RunDownload
 * works through labels, groups and bundles, and reports through a shared Run and member fields,
 * which are settled before the callback. Bundles that the cache doesn't report after a successful
 * download go into _unCacheData, so that later size checks leave them out.
 */
#include "game/core/DownloadManager.h"

#include "engine/core/RunLocal.h"
#include "engine/http/Http.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/SaveDataManager.h"

namespace solvane {
namespace {

const std::string UNCACHE_DATA_LIST = "UNCACHE_DATA_LIST";
constexpr double failurePause = 5, retryPause = 0.1;

RunLocal<DownloadManager::UpdateCatalogState> updateCatalogState_;

}

DownloadManager::UpdateCatalogState DownloadManager::_updateCatalogState() { return *updateCatalogState_; }

// Returns only after an update has succeeded, and retries without limit. After one failure the
// state goes from IsUpdates to Error for failurePause, then to Retry, which lasts through the
// second attempt, and then to Finish.
Task<> DownloadManager::InitializeAssetCatalog() {
    *updateCatalogState_ = UpdateCatalogState::IsUpdates;
    co_await Catalogue::Initialize();
    while (!co_await UpdateAssetCatalog()) {
        *updateCatalogState_ = UpdateCatalogState::Error;
        co_await Delay(failurePause);
        *updateCatalogState_ = UpdateCatalogState::Retry;
        co_await Delay(retryPause);
    }
    *updateCatalogState_ = UpdateCatalogState::Finish;
}

Task<bool> DownloadManager::UpdateAssetCatalog() {
    try {
        auto names = co_await Catalogue::CheckForUpdates();
        if (!names.empty()) {
            co_await Catalogue::Update(names);
            co_await LocalizeManager::Reinitialize();
        }
        co_return true;
    } catch (const Cancelled&) {
        // Passed on so that a cancellation doesn't count as a failed update, which
        // InitializeAssetCatalog would retry.
        throw;
    } catch (const std::exception& error) {
        log::Warning("the asset catalogue can't be updated: {}", error.what());
        co_return false;
    }
}

// Reads the saved list of bundles that were downloaded but aren't found in the cache. A damaged file counts
// as an empty list. If the disk can't read the file, `_unCacheData` doesn't change.
void DownloadManager::ReadUnCacheDataList() {
    UnCacheDataList list;
    try {
        if (!SaveDataAccesser::Exists(UNCACHE_DATA_LIST)) return;
        list = SaveDataAccesser::LoadOrThrowOnDiskError<UnCacheDataList>(UNCACHE_DATA_LIST);
    } catch (const Error& error) {
        return log::Warning("{}", error.what());
    }
    _unCacheData.clear();
    for (size_t i = 0; i < std::min(list.bundleNames.size(), list.hashs.size()); ++i)
        _unCacheData.emplace(list.bundleNames[i], list.hashs[i]);
}

void DownloadManager::SaveUnCacheDataList() {
    UnCacheDataList list;
    for (auto& [name, hash] : _unCacheData) {
        list.bundleNames.push_back(name);
        list.hashs.push_back(hash);
    }
    log::Info("---- SaveUnCacheDataList data count:{0} ----", _unCacheData.size());
    try {
        SaveDataAccesser::Save(UNCACHE_DATA_LIST, list);
    } catch (const Error& error) {
        // Most likely the disk is full. At worst, bundles are downloaded again.
        log::Warning("{}", error.what());
    }
}

bool DownloadManager::IsMissing(const std::string& name, const std::string& hash) {
    try {
        return !Catalogue::IsCached(name, hash);
    } catch (const Error& error) {
        log::Warning("{}", error.what());
        NoteError(ErrorType::DownloadError);
        return true;
    }
}

bool DownloadManager::IsWanted(const BundleLocation& bundle, std::set<const BundleLocation*>& seen,
                               bool trustList) {
    // Also records bundles that turn out not to be wanted, so `seen` ends up holding each bundle
    // looked at, and one shared by several assets is counted once.
    if (!seen.insert(&bundle).second) return false;
    // A listed bundle is skipped just while its hash is the listed one; when the catalogue brings
    // a new hash, the cache decides again.
    if (trustList)
        if (auto listed = _unCacheData.find(bundle.name);
            listed != _unCacheData.end() && listed->second == bundle.hash)
            return false;
    return IsMissing(bundle.name, bundle.hash);
}

void DownloadManager::AddSizes(const std::string& label, std::set<const BundleLocation*>& seen, int64_t& size,
                               int64_t& count) {
    auto locations = Catalogue::Locate(label);
    // Callers set _isNoData to true first. It stays true only while no label has had a location:
    // labels with 0, 3 and 0 locations give true, false, false.
    if (_isNoData) _isNoData = locations.empty();
    for (const AssetLocation* location : locations)
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*location))
            if (IsWanted(*bundle, seen, true)) {
                size += bundle->size;
                ++count;
            }
}

void DownloadManager::CheckUpdateDownloadSize(std::string label, Callback<> callback) {
    CheckSize(std::move(label), std::move(callback)).Forget();
}

Task<> DownloadManager::CheckSize(std::string label, Callback<> callback) {
    _isDownloadCancel = _isDownloadError = false;
    _errorType = ErrorType::None;
    _downloadResourceSize = _downloadResourceCount = 0;
    _checkedDownloadData = false;
    _checkingDownloadData = true;
    ReadUnCacheDataList();
    // Must come before AddSizes: `seen` holds pointers to the catalogue's bundle records, and the
    // sizes then come from the updated catalogue.
    bool current = co_await UpdateAssetCatalog();
    _downloadRscourceTotalAmount = 0;
    _isNoData = true;
    std::set<const BundleLocation*> seen;
    if (current)
        AddSizes(label, seen, _downloadResourceSize, _downloadRscourceTotalAmount);
    else
        NoteError(ErrorType::DownloadError);
    log::Info("SizeCheck!! fileAmount:{0} downloadAmount:{1} downloadResourceSize:{2}", seen.size(),
              _downloadRscourceTotalAmount, _downloadResourceSize);
    co_await NextFrame();
    _checkedDownloadData = true;
    _checkingDownloadData = false;
    callback();
}

// Unlike CheckUpdateDownloadSize, works with the catalogue as it is and runs the callback before
// it returns.
void DownloadManager::CheckBulkDownloadSize(std::vector<std::string> labels, Callback<> callback) {
    _isDownloadError = false;
    ReadUnCacheDataList();
    _isNoData = true;
    _downloadBulkSize = _downloadBulkCount = 0;
    std::set<const BundleLocation*> seen;
    for (const std::string& label : labels)
        AddSizes(label, seen, _downloadBulkSize, _downloadBulkCount);
    _checkedDownloadData = true;
    callback();
}

void DownloadManager::DownloadResource(std::string label, Callback<> callback) {
    RunDownload({std::move(label)}, true, std::move(callback)).Forget();
}

void DownloadManager::DownloadBulkResource(std::vector<std::string> labels, Callback<> callback) {
    RunDownload(std::move(labels), false, std::move(callback)).Forget();
}

void DownloadManager::NoteError(ErrorType error) {
    _isDownloadError = true;
    _errorType = error;
}

Task<> DownloadManager::RunDownload(std::vector<std::string> labels, bool single, Callback<> callback) {
    // The run keeps its own record, so a later one that replaces resource_ or bulk_ doesn't mix
    // its bytes and error with these.
    const RunRef run = (single ? resource_ : bulk_) = std::make_shared<Run>(single);
    ++isResoureceDownloading;
    _errorType = ErrorType::None;
    _isDownloadCancel = false;
    _downloadResourceCount = _downloadedResouceCount = 0;
    try {
        if (!_checkedDownloadData && !co_await UpdateAssetCatalog())
            throw Error("the asset catalogue can't be updated");
        for (const std::string& label : labels)
            if (!co_await DownloadLabel(label, run)) break;
    } catch (const Cancelled&) {
        throw;
    } catch (const std::exception& error) {
        // Don't return here: the caller waits for the callback after a failure, too.
        log::Warning("Failure Download: {}", error.what());
        run->error = ErrorType::DownloadError;
    }
    --isResoureceDownloading;
    _checkedDownloadData = _isDownloadCancel = false;
    _downloadResourceCount = 0;
    if (single) {
        _downloadResourceSize = 0;
        SaveUnCacheDataList();
    }
    // A cancelled run has no error of its own, so it reaches the callback with _isDownloadError
    // false.
    _isDownloadError = run->error != ErrorType::None;
    if (_isDownloadError) _errorType = run->error;
    // Runs last because the callback may start another download or open the error pop-up, which
    // read and change these fields.
    callback();
}

// Downloads the bundles of all assets with this label. Assets with the same dependencies form a group, whose
// bundles are downloaded together. Returns false after an error or a cancellation.
Task<bool> DownloadManager::DownloadLabel(std::string label, RunRef run) {
    std::vector<Bundles> groups;
    std::map<uint64_t, size_t> places;
    std::set<const BundleLocation*> seen;
    for (const AssetLocation* location : Catalogue::Locate(label)) {
        // try_emplace returns the existing index of a known hash or stores the next free one.
        // Hashes A, B, A give places 0, 1, 0, and a new group is appended just for the first two.
        size_t place =
            places.try_emplace(Catalogue::DependencyHashCode(*location), groups.size()).first->second;
        if (place == groups.size()) groups.emplace_back();
        // A bundle shared by two groups goes into the first alone, so the second may end up empty.
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*location))
            if (seen.insert(bundle).second) groups[place].push_back(bundle);
    }
    for (Bundles& group : groups) {
        // Find the missing bundles only now, as another download may have fetched some of them meanwhile.
        std::erase_if(group, [this](const auto* bundle) { return !IsMissing(bundle->name, bundle->hash); });
        if (!group.empty() && !co_await DownloadGroup(group, run)) co_return false;
    }
    co_return true;
}

Task<bool> DownloadManager::DownloadGroup(Bundles bundles, RunRef run) {
    // Copy names and hashes: the catalogue owns the bundles' records, and may be updated meanwhile.
    std::vector<std::pair<std::string, std::string>> wanted;
    for (const BundleLocation* bundle : bundles)
        wanted.emplace_back(bundle->name, bundle->hash);
    const int64_t before = run->bytes;
    auto download = Catalogue::Download(bundles);
    while (!download->done.IsDone()) {
        // downloadedBytes covers this group alone: with 300 before and readings of 50 and 120, the
        // run shows 350 and 420.
        run->bytes = before + download->downloadedBytes;
        co_await NextFrame();
    }
    // Takes the final value, which the loop may have missed after its last wait.
    run->bytes = before + download->downloadedBytes;
    ++_downloadResourceCount;
    if (run->single) ++_downloadedResouceCount;
    if (!download->Succeeded()) {
        log::Warning("Failure Download: {}", download->error);
        // The text must match exactly; any other error leads to the default message in
        // OpenErrorPopup.
        run->error = download->error == "Unable to write data" ? ErrorType::UnableToWriteData
                                                               : ErrorType::DownloadError;
        co_return false;
    }
    // A cancellation takes effect here, after the running group has finished, and no further group
    // starts.
    if (_isDownloadCancel) co_return false;
    // Remembers what the cache still doesn't report, or each size check would count these bundles
    // again.
    for (auto& [name, hash] : wanted)
        if (IsMissing(name, hash)) _unCacheData[name] = hash;
    co_return true;
}

// The callback runs as soon as the download has started, not when it ends. Bundles in _unCacheData
// are downloaded too, as IsWanted is told to ignore that list.
void DownloadManager::DownloadVoiceResource(std::string label, Callback<> callback) {
    std::set<const BundleLocation*> seen;
    Bundles bundles;
    for (const AssetLocation* location : Catalogue::Locate(label))
        for (const BundleLocation* bundle : Catalogue::BundlesOf(*location))
            if (IsWanted(*bundle, seen, false)) bundles.push_back(bundle);
    // Gets its values as parameters because a coroutine keeps copies of those, while captures
    // would be gone with the lambda once this method returns.
    auto finish = [](Ref<DownloadManager> manager, std::shared_ptr<BundleDownload> download) -> Task<> {
        co_await download->done;
        manager->bulk_->bytes += download->downloadedBytes;
        ++manager->_downloadResourceCount;
    };
    if (!bundles.empty()) finish(this, Catalogue::Download(bundles)).Forget();
    callback();
}

Task<> DownloadManager::DeleteDownloadResource(std::string label) {
    Bundles bundles;
    for (const AssetLocation* location : Catalogue::Locate(label))
        std::ranges::copy(Catalogue::BundlesOf(*location), std::back_inserter(bundles));
    // Nothing is filtered, so bundles that assets with other labels share are cleared as well.
    Catalogue::ClearCache(bundles);
    co_return;
}

void DownloadManager::OpenErrorPopup(Callback<> callback) {
    // Reading the error also resets it, so it decides the text of one pop-up; values other than
    // UnableToWriteData give the default text.
    bool full = std::exchange(_errorType, ErrorType::None) == ErrorType::UnableToWriteData;
    CommonWindowInitData data(
        "Menu", full ? "DOWNLOAD_ERROR_UNABLE_TO_WRITE_DATA_TITLE" : "DOWNLOAD_ERROR_DEFAULT_TITLE",
        full ? "DOWNLOAD_ERROR_UNABLE_TO_WRITE_DATA_BODY" : "DOWNLOAD_ERROR_DEFAULT_BODY");
    data._button1Parameter._key = full ? "OK" : "CLOSE";
    data._button2Parameter._enable = false;
    data._bodyTextAlignment = CommonWindowInitData::MiddleLine;
    data._selectButtonEvent = [callback](int) { callback(); };
    UIManager::instance()->OpenPopup(std::move(data));
}

void DownloadManager::DownloadRequest(std::string url, Callback<std::string> callback,
                                      Callback<> errorCallback) {
    ++downloadCount;
    Fetch(std::move(url), std::move(callback), std::move(errorCallback)).Forget();
}

Task<> DownloadManager::Fetch(std::string url, Callback<std::string> callback, Callback<> errorCallback) {
    HttpReply reply = co_await HttpGet(url);
    // Lowered before either callback runs, so the callbacks see a count without this request.
    --downloadCount;
    if (reply.result == HttpResult::Success) {
        callback(std::move(reply.body));
        co_return;
    }
    log::Warning("Failure Download: {}\n{}", url, reply.error);
    failureList.push_back(url);
    errorCallback();
}

}
