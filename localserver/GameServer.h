#pragma once

#include "game/data/MasterTable.h"
#include "localserver/ApiServer.h"
#include "localserver/MasterFiles.h"
#include "localserver/PlayerAccount.h"

namespace localserver {

// Everything that the game fetches from outside, on this machine: the game server below /api, the asset host
// below /assets, the master-data host below /master.
class GameServer {
public:
    // Keeps its certificate and the players' accounts in `data`.
    GameServer(std::filesystem::path data, std::filesystem::path content, int port = 0);

    ApiServer api;
    Accounts accounts;

    // Calls answer(PlayerAccount&, const Req&, Res&) for a player who is logged in; what it changes in the
    // account is kept, unless it refuses.
    template <class Req, class Res, class F> void OnPlayer(std::string path, F answer) {
        AddForPlayer(std::move(path), ApiServer::recordsOf<Req, Res>,
                     [answer](PlayerAccount& player, const void* request, void* reply) {
                         answer(player, *static_cast<const Req*>(request), *static_cast<Res*>(reply));
                     });
    }
    // The authored rows of a master table.
    template <class Row> const std::vector<Row>& Rows(const std::string& table) {
        std::shared_ptr<void>& rows = tables_[table];
        if (!rows) {
            auto read = engine::NewValue<std::vector<Row>>();
            ReadRows(table, engine::FieldTypeOf<std::vector<Row>>::type, read.get());
            rows = read;
        }
        return *static_cast<std::vector<Row>*>(rows.get());
    }
    template <class Row, class Member, class Value>
    const Row* Find(const std::string& table, Member member, const Value& value) {
        for (const Row& row : Rows<Row>(table))
            if (std::invoke(member, row) == value) return &row;
        return nullptr;
    }
    template <class Row, class Member, class Value>
    std::vector<const Row*> FindAll(const std::string& table, Member member, const Value& value) {
        std::vector<const Row*> found;
        for (const Row& row : Rows<Row>(table))
            if (std::invoke(member, row) == value) found.push_back(&row);
        return found;
    }
    // Gives new styles their first skills, and the player the characters that they bring; returns these.
    std::vector<int> CompleteStyles(PlayerAccount& player);
    // Whom a style belongs to; 0 for nobody.
    int CharacterOfStyle(int styleId);

    std::string Url() const { return https_->Url(); }
    std::filesystem::path Certificate() const { return https_->Certificate(); }
    const PublishedMaster& Master() const { return master_; }
    // Reads the authored tables again, as a new version.
    void PublishMasterAnew();
    // Replaces a file of the asset or master host, or takes it away.
    void SetFile(const std::string& path, std::optional<std::string> bytes);
    std::string File(const std::string& path) const;
    // The settings that lead a game here, as environment variables.
    std::map<std::string, std::string> Environment() const;

private:
    using PlayerAnswerer = engine::Callback<PlayerAccount&, const void*, void*>;
    void AddForPlayer(std::string path, const ApiServer::Records& records, PlayerAnswerer answer);
    ServerReply Answer(const ServerRequest& request);
    void ReadRows(const std::string& table, const engine::FieldType& type, void* rows) const;

    const std::filesystem::path data_;
    const std::filesystem::path content_;
    mutable std::mutex mutex_;
    std::map<std::string, std::string> files_;
    std::map<std::string, std::shared_ptr<void>> tables_;
    PublishedMaster master_;
    std::unique_ptr<HttpsServer> https_;
};

// The answers of one family of endpoints, in a file of their own:
//
//     static const AnswerSet mission([](GameServer& server) {
//         server.OnPlayer<RequestMissionGetData, ResponseMissionGetData>("/challenge/get", [](PlayerAccount&
//         player, …) { … });
//     });
struct AnswerSet {
    explicit AnswerSet(void (*add)(GameServer&));
};

}
