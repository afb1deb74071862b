#pragma once

#include "game/data/MasterTable.h"
#include "localserver/ApiServer.h"
#include "localserver/MasterFiles.h"
#include "localserver/PlayerAccount.h"

namespace localserver {

// Runs on this machine in place of all servers that the game connects to: the game server below /api, the
// asset host below /assets, the master-data host below /master, and the website below /site.
class GameServer {
public:
    // `data` is the folder for the certificate, the players' accounts and the date of the first start.
    GameServer(std::filesystem::path data, std::filesystem::path content, int port = 0);

    ApiServer api;
    Accounts accounts;

    // Registers handler(PlayerAccount&, const Req&, Res&) for calls of players who are logged in. Its changes
    // to the account are saved, unless it throws.
    template <class Req, class Res, class F> void AddPlayerHandler(std::string path, F handler) {
        AddForPlayer(std::move(path), ApiServer::recordsOf<Req, Res>,
                     [handler](PlayerAccount& player, const void* request, void* reply) {
                         handler(player, *static_cast<const Req*>(request), *static_cast<Res*>(reply));
                     });
    }
    // Does the same for a handler that is a plain function.
    template <class Req, class Res>
    void AddPlayerHandler(std::string path, void (*handler)(GameServer&, PlayerAccount&, const Req&, Res&)) {
        AddPlayerHandler<Req, Res>(std::move(path),
                                   [this, handler](PlayerAccount& player, const Req& request, Res& reply) {
                                       handler(*this, player, request, reply);
                                   });
    }
    // Rows returns all rows of a master table. FindAll returns only the rows whose column `Key` has this
    // value. Find returns the first of these rows, or null.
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
    // Gives new styles their first skills. Also gives the player the characters to whom these styles belong,
    // and returns the ids of new characters.
    std::vector<int> CompleteStyles(PlayerAccount& player);
    // The id of the style's character; 0 if there is none.
    int CharacterOfStyle(int styleId);

    std::string Url() const { return https_->Url(); }
    std::filesystem::path Certificate() const { return https_->Certificate(); }
    const PublishedMaster& Master() const { return master_; }
    // Reads the master tables again and publishes them as a new version.
    void PublishMasterAnew();
    // If a new round of events has begun, publishes the master tables again, because the tables contain the
    // events' dates.
    void PublishIfNewRound();
    int64_t Now() const { return NowMilliseconds() + api.clockOffset; }
    // The first day of the current round of events. Events that open on or after this day belong to the
    // round. They open again in the next round, and players start them from the beginning.
    DateTime FirstDayOfRound() const { return calendar_.FirstDayOfRound(); }
    // Adds or replaces a file that clients can download. Removes the file if `bytes` is nullopt.
    void SetFile(const std::string& path, std::optional<std::string> bytes);
    std::string File(const std::string& path) const;
    // Environment variables that make a client use this server. They also contain TROUBLE_TOKEN, which tests
    // must send with requests to /trouble to inject faults.
    std::map<std::string, std::string> Environment() const;

private:
    using PlayerHandler = engine::Callback<PlayerAccount&, const void*, void*>;
    void AddForPlayer(std::string path, const ApiServer::Records& records, PlayerHandler handler);
    ServerReply Answer(const ServerRequest& request);
    // If the client asks whether there is unread news, returns the answer. If the client requests a page of
    // the news, marks the news as read and returns nullopt: the caller then sends the page.
    std::optional<std::string> NewsFor(std::map<std::string, std::string> query);
    std::string RenderNews(const std::string& page) const;
    const solvane::RowArray& Table(const std::string& name, const solvane::RowKind& kind);
    static std::vector<solvane::SharedRow> Search(const solvane::RowArray& rows, solvane::ReadKeys key,
                                                  const solvane::KeyValue& wanted, size_t atMost = -1);

    const std::filesystem::path data_;
    const std::filesystem::path content_;
    // Requests to /trouble, which make the server inject faults, must contain this token. So other users of
    // this machine can't send them.
    const std::string troubleToken_;
    // The event dates in the published master tables are calculated from this calendar.
    Calendar calendar_;
    mutable std::mutex mutex_;
    // The contents of all files that clients can download, by path. If a process has several servers, they
    // share the contents of the asset files.
    std::map<std::string, std::shared_ptr<const std::string>> files_;
    // Maps each player's id to the text of the news page that the player read last.
    std::map<std::string, std::string> readNews_;
    std::map<std::string, solvane::RowArray> tables_;
    PublishedMaster master_;
    std::unique_ptr<HttpsServer> https_;
};

// Registers the handlers of a family of endpoints. Each family has a file of its own:
//
//     const RequestHandlers gachaHandlers([](GameServer& server) {
//         server.AddPlayerHandler("/gacha/draw", &DrawGacha);
//     });
struct RequestHandlers {
    explicit RequestHandlers(void (*add)(GameServer&));
};

}
