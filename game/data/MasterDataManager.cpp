#include "game/data/MasterDataManager.h"

#include "engine/files/DataFolder.h"
#include "game/core/DownloadManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/MasterTable.h"
#include "game/data/ReviewInfoManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/SystemAPI.h"

namespace solvane {
namespace {

// Reads a table's rows on a worker thread, from `bytes` if given, otherwise from the table's file. The
// returned function stores the rows in the table, and must be called on the main thread.
std::function<void()> PrepareTable(const std::string& masterName, const std::optional<std::string>& bytes,
                                   bool compress, const std::string& key) {
    std::string text = ReadMasterTable(bytes ? *bytes : DataFolder::Read(masterName), key, compress);
    ConvertMasterData* table = ConvertMasterData::Find(masterName);
    return table ? table->Convert(text) : [] {};
}

}

void MasterDataManager::OnStart() { log::Info("Master Server : {}", GetMasterBaseUrl()); }

std::string MasterDataManager::GetMasterBaseUrl() {
    const MasterSettings& settings = MasterSettings::Get();
    return ReviewInfoManager::instance().server_api.empty() ? settings.productionUrl : settings.stagingUrl;
}

bool MasterDataManager::IsDifferentVersion(int version) const {
    return version != GameDataAccessor::instance()->system->version.master_version;
}

void MasterDataManager::OpenErrorPopup(Callback<> callback) {
    if (isPlayerInformed_) return callback();
    DownloadManager::instance()->OpenErrorPopup(std::move(callback));
}

void MasterDataManager::RequestMasterDataIndex() { lastUpdate_ = Run(lastUpdate_); }

Task<> MasterDataManager::Run(Task<> before) {
    if (before) co_await std::exchange(before, {});
    _isFailure = isPlayerInformed_ = false;
    unstoredTables_.clear();
    try {
        co_await Update();
    } catch (const std::exception& error) {
        // Also catches Cancelled, which Update throws if the player leaves for the title. The tables are
        // incomplete then, so the update has failed.
        log::Warning("the master data can't be updated: {}", error.what());
        _isFailure = true;
    }
}

Task<> MasterDataManager::Update() {
    std::string name = co_await AskForIndexName();
    std::string url = fmt::format("{}index/{}.dat", GetMasterBaseUrl(), name);
    log::Info("url:{}", url);
    std::string file = co_await Download(url);
    MasterIndex index = ReadMasterIndex(file, MasterSettings::Get().key);
    std::vector<Task<>> tables;
    for (const MasterIndexLine& table : GetUpdateMasterList(index))
        tables.push_back(DownloadMaster(table));
    try {
        co_await WhenAll(std::move(tables));
    } catch (const Cancelled&) {
        throw;
    } catch (const Error& error) {
        // Go on with the tables that could be downloaded.
        log::Warning("{}", error.what());
        _isFailure = true;
    }
    co_await SetMasterIndex(std::move(index));
}

Task<std::string> MasterDataManager::AskForIndexName() {
    auto api = std::make_shared<ClientAPI::GetMasterIndexAPI>();
    auto answer = co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true);
    isPlayerInformed_ = answer.playerInformed;
    if (!answer)
        throw Error("the server did not send the name of the master index: error {}", answer.error->code);
    co_return api->response()->masterIndexName;
}

Task<std::string> MasterDataManager::Download(std::string url) {
    TaskSource<std::string> body;
    DownloadManager::instance()->DownloadRequest(
        url, [body](std::string bytes) { body.SetResult(std::move(bytes)); },
        [body, url] { body.SetError(std::make_exception_ptr(Error("{} can't be fetched", url))); });
    return body.task();
}

std::vector<MasterIndexLine> MasterDataManager::GetUpdateMasterList(const MasterIndex& index) {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    std::set<std::string> current;
    for (const MasterLastUpdatedVersion& updated : system.version.master_last_updated_version)
        if (updated.version >= system.version.server_master_version && DataFolder::Exists(updated.name))
            current.insert(updated.name);
    auto& parameters = system.l_master_data;
    std::map<std::string, size_t> known;
    for (size_t i = 0; i < parameters.size(); ++i)
        known.emplace(parameters[i].name, i);
    std::vector<MasterIndexLine> tables;
    for (const MasterIndexLine& line : index.tables) {
        auto [place, isNew] = known.try_emplace(line.masterName, parameters.size());
        if (isNew) parameters.push_back({line.masterName, ""});
        std::string& hash = parameters[place->second].hash;
        // If the index lists a table twice with the same hash, fetch the table only once.
        bool isCurrent = !current.insert(line.masterName).second;
        if (isCurrent && hash == line.hash) continue;
        hash = line.hash;
        tables.push_back(line);
        // The table counts as missing until it was downloaded and read.
        Forget(line.masterName);
    }
    return tables;
}

Task<> MasterDataManager::DownloadMaster(MasterIndexLine table) {
    std::string bytes = co_await Download(fmt::format("{}master/{}.dat", GetMasterBaseUrl(), table.fileName));
    if (bytes.empty()) throw Error("the downloaded master table {} is empty", table.masterName);
    try {
        // Write on a worker thread: on a slow disk, each write takes up to 0.2 seconds, and the first start
        // downloads 180 tables.
        co_await RunInBackground([&] { DataFolder::Write(table.masterName, bytes); });
    } catch (const Error& error) {
        log::Warning("the master table {} can't be saved: {}", table.masterName, error.what());
        // Most likely the disk is full. This is an error only for new players who have no older file. All
        // others play with the downloaded table in memory.
        std::error_code none;
        if (!GameDataAccessor::instance()->system->user.IsCreateUserData() &&
            !std::filesystem::is_regular_file(DataFolder::Path(table.masterName), none)) {
            DownloadManager::instance()->NoteError(DownloadManager::ErrorType::UnableToWriteData);
            throw;
        }
        unstoredTables_[table.masterName] = std::move(bytes);
    }
}

Task<> MasterDataManager::SetMasterIndex(MasterIndex index) {
    GameDataAccessor::instance()->system->version.master_version = index.version;
    // Read the tables in parallel, and put them in place in the order of the index.
    std::vector<std::pair<std::string, Task<std::function<void()>>>> tables;
    for (const MasterIndexLine& line : index.tables) {
        std::optional<std::string> bytes;
        if (const auto unstored = unstoredTables_.find(line.masterName); unstored != unstoredTables_.end())
            bytes = unstored->second;
        tables.emplace_back(line.masterName,
                            RunInBackground([name = line.masterName, bytes = std::move(bytes),
                                             compress = line.compress, key = MasterSettings::Get().key] {
                                return PrepareTable(name, bytes, compress, key);
                            }));
    }
    std::exception_ptr firstError;
    for (auto& [name, table] : tables) {
        try {
            std::function<void()> put = co_await table;
            put();
            if (!_isFailure && !firstError && !unstoredTables_.contains(name)) Record(name, index.version);
        } catch (const Cancelled&) {
            throw;
        } catch (const std::exception& error) {
            log::Warning("the master table {} can't be read: {}", name, error.what());
            // Let the next update of the master data download the table again.
            Forget(name);
            if (!firstError) firstError = std::current_exception();
        }
    }
    if (firstError) std::rethrow_exception(firstError);
}

void MasterDataManager::Forget(const std::string& masterName) {
    std::erase_if(GameDataAccessor::instance()->system->version.master_last_updated_version,
                  [&](auto& updated) { return updated.name == masterName; });
}

void MasterDataManager::Record(const std::string& masterName, int version) {
    auto& updated = GameDataAccessor::instance()->system->version.master_last_updated_version;
    auto found = std::ranges::find(updated, masterName, &MasterLastUpdatedVersion::name);
    if (found == updated.end())
        updated.push_back({masterName, version});
    else
        found->version = version;
}

}
