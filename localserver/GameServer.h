#pragma once

#include "localserver/ApiServer.h"
#include "localserver/MasterFiles.h"

namespace localserver {

// Everything that the game fetches from outside, on this machine: the game server below /api, the asset host
// below /assets, the master-data host below /master.
class GameServer {
public:
    // Keeps its certificate and the players' accounts in `data`.
    GameServer(std::filesystem::path data, std::filesystem::path content, int port = 0);

    ApiServer api;
    std::string Url() const { return https_->Url(); }
    std::filesystem::path Certificate() const { return https_->Certificate(); }
    // Reads the authored tables again, as a new version.
    void PublishMasterAnew();
    // Replaces a file of the asset or master host, or takes it away.
    void SetFile(const std::string& path, std::optional<std::string> bytes);
    const std::string& File(const std::string& path) const;
    // The settings that lead a game here, as environment variables.
    std::map<std::string, std::string> Environment() const;

private:
    ServerReply Answer(const ServerRequest& request);
    void AddAccountAnswers();

    const std::filesystem::path data_;
    const std::filesystem::path content_;
    mutable std::mutex mutex_;
    std::map<std::string, std::string> files_;
    PublishedMaster master_;
    std::unique_ptr<HttpsServer> https_;
};

}
