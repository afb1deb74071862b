/*
 * Answers every request of the game from one process. The constructor fills `files_` with assets
 * and website pages, publishes the master tables, lets the registered handler sets add their
 * endpoints, and starts the HTTPS server last. From then on `Answer` passes API calls to `api` and
 * serves other paths from `files_`, rendering news pages on the way. After construction, `files_`
 * is used only with `mutex_` locked. Code that needs both locks must lock the API first. Handlers
 * read master rows through `Table`, which caches them until the next publication.
 */
#include "localserver/GameServer.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Error.h"
#include "engine/core/LruCache.h"
#include "engine/files/Cipher.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/files/Settings.h"
#include "game/data/GameClock.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataFiles.h"
#include "localserver/AssetFiles.h"
#include "localserver/Rounds.h"

using namespace solvane;

namespace localserver {

static constexpr const char* readNewsFile = "informed.json";
// The server remembers for this many players which news they have read.
static constexpr size_t newsReadersKept = 100;

// The list is a static inside a function, so it is built on first use. Static `RequestHandlers`
// objects in other source files can therefore register in any order of initialization.
static std::vector<void (*)(GameServer&)>& HandlerSets() {
    static std::vector<void (*)(GameServer&)> sets;
    return sets;
}

// Only remembers the function. The constructor of `GameServer` calls it, so a set that is
// registered later is missing from servers that already exist.
RequestHandlers::RequestHandlers(void (*add)(GameServer&)) { HandlerSets().push_back(add); }

// If the file is missing or unreadable, today in Japan becomes the first day and is saved, so that
// later starts count the rounds from the same day.
static DateTime FirstDay(const std::filesystem::path& file) {
    DateTime day;
    if (std::filesystem::exists(file) && ReadText(ReadFile(file), day)) return day;
    day = Calendar::JapanToday();
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, day.Format("yyyy-MM-dd"));
    return day;
}

// Packs a content folder only once per process: tests start many servers.
static auto PackedAssets(const std::filesystem::path& content) {
    using Files = std::map<std::string, std::string>;
    // The size of an entry is the sum of its files' contents in bytes. Paths aren't counted.
    static LruCache<Files> packed(256 << 20, [](const Files& files) {
        size_t size = 0;
        for (auto& [path, bytes] : files)
            size += bytes.size();
        return size;
    });
    return packed.Get(content.string(), [&] { return PublishAssets(content); });
}

// `accounts` is declared before `data_`, so it is initialized while the parameter `data` still
// holds the path. Keep that order: `data_` then moves the path away, and `calendar_` needs
// `data_`.
GameServer::GameServer(std::filesystem::path data, std::filesystem::path content, int port)
    : accounts(data / "accounts.json"), data_(std::move(data)), content_(std::move(content)),
      troubleToken_(ToHex(RandomBytes(16))), calendar_{.firstStart = FirstDay(data_ / "began.txt")} {
    // Each pointer in `files_` points to one file's bytes but shares ownership of the whole
    // package. The bytes thus stay valid even if the cache drops the package.
    const auto assets = PackedAssets(content_);
    for (auto& [path, bytes] : *assets)
        files_["/assets/" + path] = {assets, &bytes};
    // Paths are relative to `content_`, not to the site folder, so that the keys keep their
    // prefix: site/news.html becomes /site/news.html.
    for (auto& entry : std::filesystem::recursive_directory_iterator(content_ / "site"))
        if (entry.is_regular_file())
            files_["/" + entry.path().lexically_relative(content_).generic_string()] =
                std::make_shared<const std::string>(ReadFile(entry.path()));
    if (std::filesystem::exists(data_ / readNewsFile))
        readNews_ = FromJson<decltype(readNews_)>(ReadJsonFile(data_ / readNewsFile));
    PublishMasterAnew();
    for (auto add : HandlerSets())
        add(*this);
    // Must come last, because requests can call `Answer` as soon as the server runs. `https_` is
    // also the last member, so it is destroyed before the members that `Answer` uses.
    https_ = std::make_unique<HttpsServer>(
        data_, [this](const ServerRequest& request) { return Answer(request); }, port);
}

// Locks `mutex_`, which isn't recursive, so callers must not hold it.
void GameServer::PublishMasterAnew() {
    std::lock_guard lock(mutex_);
    auto settings = LoadSettings<solvane::MasterSettings>("master");
    calendar_.today = JapanTime(Now()).Date();
    // Cached rows contain dates from the old calendar. `Find` returns bare pointers to such rows,
    // so don't keep one across a publication.
    tables_.clear();
    // Version numbers begin with the date, so that the server doesn't use a number again after a restart.
    constexpr int changes_a_day = 100;
    // Uses the real clock, so `clockOffset` doesn't influence the number. Day 20000 gives at least
    // 2000001, and publishing again gives 2000002. The maximum keeps numbers rising within a
    // process even if the clock goes back.
    const int version = std::max(master_.version, int(DayOf(NowMilliseconds())) * changes_a_day) + 1;
    master_ = PublishMaster(content_ / "master", settings.key, version, calendar_);
    api.masterVersion = master_.version;
    // Replaces files whose paths recur. Other master files from earlier publications stay
    // available.
    for (auto& [path, bytes] : master_.files)
        files_["/master/" + path] = std::make_shared<const std::string>(bytes);
}

// Holds the API lock during both the check and the publication, so that no call sees the tables
// change halfway. A new day within the same round publishes nothing.
void GameServer::PublishIfNewRound() {
    const auto lock = api.LockCalls();
    const Calendar now = {.today = JapanTime(Now()).Date(), .firstStart = calendar_.firstStart};
    if (now.FirstDayOfRound() != calendar_.FirstDayOfRound()) PublishMasterAnew();
}

// Puts in a new string instead of changing the old one, because other servers in the process may
// share it.
void GameServer::SetFile(const std::string& path, std::optional<std::string> bytes) {
    std::lock_guard lock(mutex_);
    if (bytes)
        files_[path] = std::make_shared<const std::string>(std::move(*bytes));
    else
        files_.erase(path);
}

// Returns a copy made under the lock. An unknown path throws std::out_of_range.
std::string GameServer::File(const std::string& path) const {
    std::lock_guard lock(mutex_);
    return *files_.at(path);
}

// `BeginRound` comes first so that the handler works on an account of the current round.
// `CompleteStyles` comes last to finish styles that the handler added. Both are inside `Change`,
// so they are saved together with the handler's changes.
void GameServer::AddForPlayer(std::string path, const ApiServer::Records& records, PlayerHandler handler) {
    api.Add(std::move(path), records,
            [this, handler](const void* request, void* reply, const std::string& session) {
                PlayerAccount& player = accounts.GetBySession(session);
                accounts.Change([&] {
                    BeginRound(*this, player);
                    handler(player, request, reply);
                    CompleteStyles(player);
                });
            });
}

// Goes from the style to its character variant and from there to the character. Either row may be
// missing.
int GameServer::CharacterOfStyle(int styleId) {
    auto* style = Find<&StyleMasterData::style_id>("StyleMaster", styleId);
    auto* variant = style ? Find<&AnotherCharacterMasterData::another_character_id>(
                                "AnotherCharacterMaster", style->another_character_id())
                          : nullptr;
    return variant ? variant->character_id : 0;
}

std::vector<int> GameServer::CompleteStyles(PlayerAccount& player) {
    std::vector<int> characters;
    for (UserInfo::StyleData& style : player.info.styleList) {
        // An empty skill list marks a style as new. Finished styles are skipped, so calling this
        // repeatedly is harmless.
        if (!style.activeSkillList.empty()) continue;
        auto* row = Find<&StyleMasterData::style_id>("StyleMaster", style.styleId);
        if (!row) continue;
        for (auto skill : FindAll<&SkillSetMasterData::skillSetId>("SkillSetMaster", row->skill_set_id))
            if (skill->skillType == 1) style.activeSkillList.push_back({skill->skillId, 1});
        int character = CharacterOfStyle(style.styleId);
        // `known` grows during the loop, so two new styles of one character add and report that
        // character once.
        auto& known = player.info.characterList;
        if (character == 0 ||
            std::ranges::find(known, character, &UserInfo::CharacterData::characterId) != known.end())
            continue;
        known.push_back({.characterId = character});
        characters.push_back(character);
    }
    return characters;
}

// Reads the file at the first request only. `kind` matters just then, so use a table name with the
// same row type everywhere. References stay valid when other tables are added, because std::map
// doesn't move its elements.
const solvane::RowArray& GameServer::Table(const std::string& name, const solvane::RowKind& kind) {
    auto table = tables_.find(name);
    if (table == tables_.end())
        table =
            tables_
                .emplace(name,
                         solvane::ReadRows(ReadTable(content_ / "master" / (name + ".csv"), calendar_), kind))
                .first;
    return table->second;
}

// Compares the rows one by one in table order. The default for `atMost`, -1, becomes the largest
// size_t and thus means no limit.
std::vector<solvane::SharedRow> GameServer::Search(const solvane::RowArray& rows, solvane::ReadKeys key,
                                                   const solvane::KeyValue& wanted, size_t atMost) {
    std::vector<solvane::SharedRow> found;
    for (size_t row = 0; row < rows.count && found.size() < atMost; ++row) {
        solvane::KeyValue value;
        key(rows.At(row), &value);
        if (value == wanted) found.emplace_back(rows.first, rows.At(row));
    }
    return found;
}

std::string GameServer::RenderNews(const std::string& page) const {
    return RenderNewsPage(page, content_ / "master", calendar_, JapanTime(Now()));
}

// Whether `news` has lines that `known` lacks. Removed lines don't count.
static bool HasUnreadLines(const std::string& news, const std::string& known) {
    // A line counts as known if it occurs anywhere in the old text, so empty lines don't count as
    // unread. If the player knows A and B, a page with B and C is unread because of C. For a new
    // player `known` is empty, so any line with text is unread.
    std::istringstream lines(news);
    for (std::string line; std::getline(lines, line);)
        if (known.find(line) == known.npos) return true;
    return false;
}

// The caller must hold `mutex_`. `query` is a copy because operator[] adds missing keys; requests
// without an id share the entry of the empty id.
std::optional<std::string> GameServer::NewsFor(std::map<std::string, std::string> query) {
    const std::string& id = query["id"];
    // This may add an entry. The loop below spares the entry of `id`, and erasing others from a
    // std::map leaves the reference `known` valid.
    std::string& known = readNews_[id];
    // Forget other players if there are too many: the pages need no login, so anyone can invent ids.
    while (readNews_.size() > newsReadersKept)
        readNews_.erase(readNews_.begin()->first == id ? std::prev(readNews_.end()) : readNews_.begin());
    // Compares this one page whichever news page was requested, so that asking and reading refer
    // to the same text. `File` would lock `mutex_` a second time.
    const std::string news = RenderNews(*files_.at("/site/info/update/index.html"));
    // Asking leaves `known` unchanged. Reading replaces it, and the file is written only if the
    // text differs from the previous one.
    if (query["rest_route"].ends_with("/custom/home-new"))
        return fmt::format("{{\"new_flg\":{}}}", HasUnreadLines(news, known) ? 1 : 0);
    // If the server can't save that the player has read the news, only log the error: the player can still
    // read the news.
    if (std::exchange(known, news) != news)
        CatchAndLog("the news", [&] { WriteFile(data_ / readNewsFile, ToJson(readNews_)); });
    return {};
}

ServerReply GameServer::Answer(const ServerRequest& request) {
    if (request.path.starts_with("/api/")) {
        // After new tables have been published, the client rejects the reply to the current call and returns
        // to the title. So publish them only during calls that change nothing.
        if (request.path == "/api/system/index" || request.path == "/api/user/getBadge") PublishIfNewRound();
        // Cuts off "/api" but keeps the next slash, as handlers are registered with paths like
        // /gacha/draw.
        return api.Answer(request, request.path.substr(4));
    }
    if (request.path == "/trouble") {
        const auto sent = request.headers.find("authorization");
        if (sent == request.headers.end() || !SameSecret(sent->second, "Bearer " + troubleToken_))
            return {.status = 401};
        api.InjectFault(FromJson<Fault>(request.body));
        return {};
    }
    // Stays locked until the reply is complete, because `file` points into `files_` and `SetFile`
    // could erase that entry.
    std::unique_lock lock(mutex_);
    const std::string path = request.path.substr(0, request.path.find('?'));
    const bool is_news = path.starts_with("/site/info/");
    ServerReply reply;
    auto file = files_.find(path);
    // Lets a folder stand for its index page: both /site and /site/ find /site/index.html.
    if (file == files_.end()) file = files_.find(path + (path.ends_with('/') ? "" : "/") + "index.html");
    // Runs even if a file was found, because it also marks the news as read.
    const auto news = is_news ? NewsFor(request.query) : std::nullopt;
    if (file != files_.end()) {
        reply.body = is_news ? RenderNews(*file->second) : *file->second;
        // Checks the key that was found, not the requested path, so that /site/ is also sent as
        // HTML.
        if (file->first.ends_with(".html")) reply.type = "text/html; charset=utf-8";
    } else if (news)
        reply.body = *news;
    else
        reply.status = 404;
    // ApplyFault locks the API. PublishIfNewRound locks the API before `mutex_`, so calling ApplyFault with
    // `mutex_` locked could deadlock.
    lock.unlock();
    return api.ApplyFault(path, std::move(reply));
}

std::map<std::string, std::string> GameServer::Environment() const {
    // GAME_API_HOST takes the host and port without the scheme; the other addresses keep it.
    std::string host = Url().substr(Url().find("://") + 3);
    return {{"GAME_API_HOST", host + "/api"},
            {"GAME_API_SIGNATUREKEY", LoadSettings<ApiSettings>("api").signatureKey},
            {"GAME_API_STOREPAGE", Url() + "/site/store/"},
            {"GAME_ASSETS_ADDRESS", Url() + "/assets/"},
            {"GAME_MASTER_PRODUCTIONURL", Url() + "/master/"},
            {"GAME_WEB_PRODUCTSITE", Url() + "/site"},
            {"GAME_WEB_LEGALHOST", Url() + "/site"},
            {"GAME_WEB_SOCIALPAGE", Url() + "/site/news.html"},
            {"GAME_WEB_VIDEOPAGE", Url() + "/site/videos.html"},
            {"GAME_HTTP_CERTIFICATE", Certificate().string()},
            {"TROUBLE_TOKEN", troubleToken_}};
}

}
