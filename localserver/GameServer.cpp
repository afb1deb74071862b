#include "localserver/GameServer.h"

#include "engine/core/Error.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "game/data/MasterDataFiles.h"
#include "localserver/AssetFiles.h"

namespace localserver {

GameServer::GameServer(std::filesystem::path data, std::filesystem::path content, int port)
    : data_(std::move(data)), content_(std::move(content)) {
    for (auto& [path, bytes] : PublishAssets(content_))
        files_["/assets/" + path] = std::move(bytes);
    PublishMasterAnew();
    AddAccountAnswers();
    https_ = std::make_unique<HttpsServer>(
        data_, [this](const ServerRequest& request) { return Answer(request); }, port);
}

void GameServer::PublishMasterAnew() {
    std::lock_guard lock(mutex_);
    auto settings = LoadSettings<solvane::MasterSettings>("master");
    master_ = PublishMaster(content_ / "master", settings.key, master_.version + 1);
    api.masterVersion = master_.version;
    for (auto& [path, bytes] : master_.files)
        files_["/master/" + path] = bytes;
}

void GameServer::SetFile(const std::string& path, std::optional<std::string> bytes) {
    std::lock_guard lock(mutex_);
    if (bytes)
        files_[path] = std::move(*bytes);
    else
        files_.erase(path);
}

const std::string& GameServer::File(const std::string& path) const {
    std::lock_guard lock(mutex_);
    return files_.at(path);
}

ServerReply GameServer::Answer(const ServerRequest& request) {
    if (request.path.starts_with("/api/")) return api.Answer(request, request.path.substr(4));
    if (request.path == "/trouble") {
        api.Make(FromJson<Trouble>(request.body));
        return {};
    }
    std::lock_guard lock(mutex_);
    auto file = files_.find(request.path);
    return file == files_.end() ? ServerReply{.status = 404} : ServerReply{.body = file->second};
}

std::map<std::string, std::string> GameServer::Environment() const {
    std::string host = Url().substr(Url().find("://") + 3);
    return {{"GAME_API_HOST", host + "/api"},
            {"GAME_ASSETS_ADDRESS", Url() + "/assets/"},
            {"GAME_MASTER_PRODUCTIONURL", Url() + "/master/"},
            {"GAME_HTTP_CERTIFICATE", Certificate().string()}};
}

}
