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
    // Keeps its certificate, the players' accounts and its first day in `data`.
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
    // The same for an answer that is long enough for a function of its own.
    template <class Req, class Res>
    void OnPlayer(std::string path, void (*answer)(GameServer&, PlayerAccount&, const Req&, Res&)) {
        OnPlayer<Req, Res>(std::move(path),
                           [this, answer](PlayerAccount& player, const Req& request, Res& reply) {
                               answer(*this, player, request, reply);
                           });
    }
    // The authored rows of a master table: all, or those with this value under a key.
    template <class Row> solvane::TableRows<Row> Rows(const std::string& table) {
        return solvane::TableRows<Row>(Table(table, solvane::rowKind<Row>));
    }
    template <auto Key> auto FindAll(const std::string& table, const solvane::KeyValue& value) {
        using Row = solvane::RowOf<Key>;
        return solvane::MasterRows<Row>(
            Search(Table(table, solvane::rowKind<Row>), &solvane::ReadKeysOf<Row, Key>, value));
    }
    template <auto Key> auto* Find(const std::string& table, const solvane::KeyValue& value) {
        using Row = solvane::RowOf<Key>;
        auto found = Search(Table(table, solvane::rowKind<Row>), &solvane::ReadKeysOf<Row, Key>, value, 1);
        return found.empty() ? nullptr : static_cast<const Row*>(found[0].get());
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
    // Each round of events has tables of its own.
    void KeepUp();
    int64_t Now() const { return NowMilliseconds() + api.ahead; }
    // What opens from then on comes round: in each round players begin it anew.
    DateTime RoundBegan() const { return calendar_.RoundBegan(); }
    // Replaces a file of the asset or master host, or takes it away.
    void SetFile(const std::string& path, std::optional<std::string> bytes);
    std::string File(const std::string& path) const;
    // The settings that lead a game here, and the token that /trouble asks for, as environment variables.
    std::map<std::string, std::string> Environment() const;

private:
    using PlayerAnswerer = engine::Callback<PlayerAccount&, const void*, void*>;
    void AddForPlayer(std::string path, const ApiServer::Records& records, PlayerAnswerer answer);
    ServerReply Answer(const ServerRequest& request);
    // Whether there is news that the player hasn't read; nothing for the pages themselves.
    std::optional<std::string> NewsFor(std::map<std::string, std::string> query);
    std::string Told(const std::string& page) const;
    const solvane::RowArray& Table(const std::string& name, const solvane::RowKind& kind);
    static std::vector<solvane::SharedRow> Search(const solvane::RowArray& rows, solvane::ReadKeys key,
                                                  const solvane::KeyValue& wanted, size_t atMost = -1);

    const std::filesystem::path data_;
    const std::filesystem::path content_;
    // Keeps other users of this machine from /trouble.
    const std::string troubleToken_;
    // As of the day on which the tables were published.
    Calendar calendar_;
    mutable std::mutex mutex_;
    // By path. Servers of one process share the packed assets.
    std::map<std::string, std::shared_ptr<const std::string>> files_;
    // What was news when a player read it.
    std::map<std::string, std::string> informed_;
    std::map<std::string, solvane::RowArray> tables_;
    PublishedMaster master_;
    std::unique_ptr<HttpsServer> https_;
};

// The answers of one family of endpoints, in a file of their own:
//
//     const AnswerSet gachaAnswers([](GameServer& server) {
//         server.OnPlayer("/gacha/draw", &DrawGacha);
//     });
struct AnswerSet {
    explicit AnswerSet(void (*add)(GameServer&));
};

}
