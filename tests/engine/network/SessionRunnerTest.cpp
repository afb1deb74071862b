/*
 * Plays whole multiplayer sessions between several peers, mostly within one process, and checks
 * what the peers report, hold and log. A `Peer` joins an engine, a session runner and a list of
 * noted events; `EngineGroup` steps several engines together, and stepping one alone makes the
 * others look silent. Acting on a peer often needs `MakeCurrent` first, since calls such as
 * `FindAll` or `Transport::SetFilter` work on the current engine. `Post` objects carry the values
 * and remote calls whose arrival is checked, while filters drop, delay or alter messages.
 */
#include "engine/core/Random.h"
#include "engine/device/ServiceStubs.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Json.h"
#include "engine/network/SessionDirectory.h"
#include "engine/network/SessionService.h"
#include "engine/network/Transport.h"
#include "tests/engine/network/Peer.h"
#include "tests/support/KeptFolder.h"

#include <thread>
#include <unistd.h>

using namespace engine;

using Lines = std::vector<std::string>;

namespace {

class Post final : public NetworkedBehaviour {
public:
    Replicated<int> letters{*this, "letters"};
    Replicated<NetworkedRef<Post>> next{*this, "next"};
    RemoteCall<FixedText<16>, int> RpcDeliver{*this, "RpcDeliver", Senders::Anyone, Receivers::Everyone,
                                              &Post::Deliver};
    RemoteCall<> RpcClose{*this, "RpcClose", Senders::Anyone, Receivers::Everyone, &Post::Close};

private:
    void Close() {
        if (HasStateAuthority()) runner().Despawn(networkedObject());
    }
    // Every receiver runs this, but only the peer with state authority adds the count; the others
    // get the sum by replication. Without the condition, a client would count a delivery on top of
    // the replicated value.
    void Deliver(FixedText<16>, int count) {
        if (HasStateAuthority()) letters = letters + count;
    }
};

const AuthoredTemplate post("Test/Post", [](SceneObject& root) { root.Add<Post>(); });

}

TEST_CASE("a session starts, or reports the reason why it can't") {
    // The host has room for two players and stays open during the loop, so "inn" exists in each
    // case, while "barn" doesn't. Hosting "inn" again fails, and `HostOrClient` joins "inn" but
    // creates "barn".
    Peer host(Hosting(2));
    host.engine.Step();
    REQUIRE(host.started.Result().IsOk());
    struct Case {
        SessionMode mode;
        const char* session;
        ShutdownReason reason;
    };
    for (auto [mode, session, reason] : {Case{SessionMode::Host, "inn", ShutdownReason::SessionExists},
                                         {SessionMode::Client, "../inn", ShutdownReason::SessionNotFound},
                                         {SessionMode::Client, "inn", ShutdownReason::Ok},
                                         {SessionMode::HostOrClient, "inn", ShutdownReason::Ok},
                                         {SessionMode::HostOrClient, "barn", ShutdownReason::Ok}}) {
        Peer peer({.mode = mode, .session = session, .playerMax = 3});
        EngineGroup both(host.engine, peer.engine);
        both.StepFrames(5);
        CAPTURE(session);
        CHECK(peer.started.Result().reason == reason);
        CHECK(peer.runner->IsHost() == (session == std::string("barn")));
        // Host and peer now fill both places, so a third player must be refused. The peer's own
        // `playerMax` of 3 has no effect on a session that it joins.
        if (peer.runner->IsRunning() && !peer.runner->IsHost()) {
            Peer tooMany(Joining());
            EngineGroup(host.engine, peer.engine, tooMany.engine).StepFrames(5);
            CHECK(tooMany.started.Result().reason == ShutdownReason::SessionFull);
        }
        peer.engine.MakeCurrent();
        peer.runner->Shutdown().Forget();
        both.StepFrames(3);
        CHECK(host.runner->Players().size() == 1);
    }
    Peer stranger;
    ServiceStubs::Set("session.authenticate", Outcome::Fail);
    stranger.Start(Joining());
    stranger.engine.Step();
    CHECK(stranger.started.Result().reason == ShutdownReason::NotAuthenticated);
    CHECK(stranger.notes.heard == Lines{"failed NotAuthenticated"});

    std::string noFolder = DataFolder::Path("file").string();
    // A regular file takes the place of the sessions folder, so no session entry can be created
    // there. The variable is set just while the peer is constructed, and the failure arrives as a
    // result instead of an exception.
    DataFolder::Write("file", "");
    setenv("GAME_SESSIONS_FOLDER", noFolder.c_str(), 1);
    Peer unlucky(Hosting());
    unsetenv("GAME_SESSIONS_FOLDER");
    unlucky.engine.Step();
    CHECK(unlucky.started.Result().reason == ShutdownReason::Error);
}

TEST_CASE("a session with a password admits only clients that send the password") {
    SessionStart hosting = Hosting();
    hosting.password = "0417";
    Peer host(hosting);
    host.engine.Step();
    // "041" is the start of the right password, so this case fails if the comparison stops at the
    // end of the shorter text.
    for (const auto& [password, reason] : {std::pair("", ShutdownReason::WrongPassword),
                                           {"041", ShutdownReason::WrongPassword},
                                           {"0417", ShutdownReason::Ok}}) {
        CAPTURE(password);
        SessionStart joining = Joining();
        joining.password = password;
        Peer guest(joining);
        EngineGroup(host.engine, guest.engine).StepFrames(5);
        CHECK(guest.started.Result().reason == reason);
    }
    // The session's public information doesn't contain the password.
    host.engine.MakeCurrent();
    CHECK(ToJson(FindSession("inn")->info).find("0417") == std::string::npos);
}

TEST_CASE("players and objects can be removed from a running session") {
    Peer host(Hosting());
    host.engine.Step();
    Peer first(Joining("first")), second(Joining("second"));
    EngineGroup all(host.engine, first.engine, second.engine);
    all.StepFrames(4);
    CHECK(host.notes.Take() == Lines{"joined 1", "joined 2", "joined 3"});
    CHECK(first.notes.Take() == Lines{"connected", "joined 1", "joined 2", "joined 3"});
    second.notes.Take();
    CHECK(host.runner->Token({2}) == "first");
    CHECK(first.runner->Info()->playerCount == 3);

    host.engine.MakeCurrent();
    host.runner->Disconnect({2});
    all.StepFrames(2);
    CHECK(first.notes.Take() == Lines{"lost Kicked"});
    CHECK(host.notes.Take() == Lines{"left 2"});
    CHECK(second.notes.Take() == Lines{"left 2"});

    SUBCASE("when the host leaves, clients still receive the host's final remote call") {
        host.engine.MakeCurrent();
        Post& post = host.runner->Spawn<Post>("Test/Post");
        all.StepFrames(1);
        // The value, the call and the shutdown follow each other without a step in between, so all
        // three must still go out. The client ends with 4 + 1 = 5, and keeps its copy of the
        // object and the session information after the session has ended.
        post.letters = 4;
        post.RpcDeliver("goodbye", 1);
        Task<> closed = host.runner->Shutdown();
        all.StepFrames(3);
        CHECK(closed.IsDone());
        CHECK(second.notes.Take() == Lines{"host left"});
        CHECK(*second.Find<Post>()->letters == 5);
        CHECK(second.runner->Info()->name == "inn");
    }
    SUBCASE("an object despawns itself during a client's remote call") {
        host.engine.MakeCurrent();
        host.runner->Spawn<Post>("Test/Post");
        all.StepFrames(1);
        // The host runs `Close`, so the object removes itself while its own remote call is being
        // handled. Both players must stay connected.
        second.Find<Post>()->RpcClose();
        all.StepFrames(2);
        CHECK_FALSE(host.Find<Post>());
        CHECK_FALSE(second.Find<Post>());
        CHECK(host.runner->Players().size() == 2);
    }
    SUBCASE("a peer that sends nothing for ten seconds is removed") {
        // At 60 frames per second, 600 frames are ten seconds, and the 601st passes the limit.
        // First the host is stepped alone and drops player 3, then the client is stepped alone and
        // notes a single event.
        for (int i = 0; i < 601; ++i)
            host.engine.Step();
        CHECK(host.notes.Take() == Lines{"left 3"});
        for (int i = 0; i < 601; ++i)
            second.engine.Step();
        CHECK(second.notes.heard.size() == 1);
    }
}

TEST_CASE("if a session loses its host, a client becomes the new host and keeps the session's objects") {
    Peer host(Hosting());
    host.engine.Step();
    Peer first(Joining("first")), second(Joining("second"));
    EngineGroup all(host.engine, first.engine, second.engine);
    all.StepFrames(4);
    host.engine.MakeCurrent();
    host.runner->UpdateProperties({{"un", "Anna"}});
    // Player 1 is the host, and player 3 is `second`. Of the three posts, the checks after the
    // change of host expect just `kept`, which was spawned for player 3. `kept.next` points to a
    // post that doesn't survive, and `last.next` makes a post that doesn't survive point to
    // `kept`.
    Post &gone = host.runner->Spawn<Post>("Test/Post", host.runner->Host()),
         &kept = host.runner->Spawn<Post>("Test/Post", {3});
    kept.letters = 7;
    kept.next = &gone;
    Post& last = host.runner->Spawn<Post>("Test/Post");
    last.next = &kept;
    const int id = kept.networkedObject().Id();
    all.StepFrames(30);
    bool hasCrashed = false;
    SUBCASE("the old host leaves") {
        host.engine.MakeCurrent();
        host.runner->Shutdown().Forget();
        all.StepFrames(3);
    }
    SUBCASE("the old host crashes without a message") {
        hasCrashed = true;
        // The filters discard whatever reaches the clients, including the host's goodbye, so the
        // shutdown looks like a crash to them. They have to notice it by ten seconds of silence,
        // hence the 601 frames.
        for (Peer* peer : {&first, &second}) {
            peer->engine.MakeCurrent();
            Transport::SetFilter([](auto) { return std::vector<Transport::Event>(); });
        }
        host.engine.MakeCurrent();
        host.runner->Shutdown().Forget();
        EngineGroup(first.engine, second.engine).StepFrames(601);
    }
    std::vector<std::unique_ptr<Peer>> others;
    // `second` restarts first and is expected to become the host, although `first` has the lower
    // player number. Each peer reuses its old token and passes on the snapshot that it holds
    // itself.
    for (Peer* peer : {&second, &first}) {
        CHECK(peer->notes.heard.back() == "host left");
        const auto snapshot = (peer->engine.MakeCurrent(), peer->runner->Snapshot());
        others.push_back(std::make_unique<Peer>());
        others.back()->notes.owner = 3;
        others.back()->Start({.session = snapshot->info.name,
                              .token = peer == &first ? "first" : "second",
                              .snapshot = snapshot});
    }
    Peer &next = *others[0], &guest = *others[1];
    EngineGroup both(next.engine, guest.engine);
    both.StepFrames(hasCrashed ? 10 : 5);
    CHECK(next.runner->IsHost());
    REQUIRE(guest.runner->IsRunning());
    // The new session has run for at most ten frames, so a tick above 30 shows that it continues
    // from the snapshot's tick instead of starting at zero.
    CHECK(next.runner->Tick() > 30);
    CHECK(guest.runner->Info()->Text("un") == "Anna");
    for (Peer* peer : {&next, &guest}) {
        peer->engine.MakeCurrent();
        CHECK(FindAll<Post>().size() == 1);
        CHECK(*peer->Find<Post>()->letters == 7);
        CHECK_FALSE(*peer->Find<Post>()->next);
        CHECK(peer->Find<Post>()->networkedObject().Id() == id);
        CHECK_FALSE(peer->Find<Post>()->networkedObject().InputAuthority());
    }
    next.engine.MakeCurrent();
    next.Find<Post>()->networkedObject().GiveTo(guest.runner->LocalPlayer());
    CHECK(next.runner->Spawn<Post>("Test/Post").networkedObject().Id() > id);
    both.StepFrames(2);
    const auto* own = guest.runner->Find(id);
    REQUIRE(own);
    CHECK(own->HasInputAuthority());
}

TEST_CASE("a lobby doesn't list hidden sessions or sessions of other lobbies and applications") {
    Peer watcher;
    SessionService::SetApplication("game");
    Task<SessionResult> entered = watcher.runner->JoinLobby("town", {{"key", "secret"}});
    for (int i = 0; i < 16; ++i)
        watcher.engine.Step();
    CHECK(entered.Result().IsOk());
    CHECK(ServiceStubs::Notes() == Lines{"session.authenticate key"});
    auto heard = [&](auto... others) {
        EngineGroup(watcher.engine, others->engine...).StepFrames(20);
        return watcher.notes.Take();
    };
    auto open = [](std::string name, std::string lobby, std::string application) {
        auto peer = std::make_unique<Peer>();
        SessionService::SetApplication(application);
        peer->Start(
            {.session = name, .lobby = lobby, .playerMax = 3, .properties = {{"un", "Anna"}, {"po", 5}}});
        return peer;
    };
    CHECK(heard() == Lines{"list"});
    // The watcher is in lobby "town" of application "game". "barn" differs in the lobby and "ship"
    // in the application, so only "inn" is listed, with one of three players and its property
    // "un".
    auto inn = open("inn", "town", "game"), barn = open("barn", "village", "game"),
         ship = open("ship", "town", "other");
    CHECK(heard(inn.get(), barn.get(), ship.get()) == Lines{"list inn 1/3 Anna"});
    auto mill = open("mill", "town", "game");
    CHECK(heard(inn.get(), mill.get()) == Lines{"list inn 1/3 Anna mill 1/3 Anna"});
    inn->engine.MakeCurrent();
    inn->runner->SetVisible(false);
    mill->engine.MakeCurrent();
    // Updating one property leaves the others alone: "po" is still 5 afterwards.
    mill->runner->UpdateProperties({{"un", "Bert"}});
    CHECK(mill->runner->Info()->Number("po") == 5);
    CHECK(heard(inn.get(), mill.get()) == Lines{"list mill 1/3 Bert"});
    mill = nullptr;
    CHECK(heard() == Lines{"list"});
}

TEST_CASE("if a session can't save its lobby entry, the session tries again until saving succeeds") {
    Peer watcher;
    watcher.runner->JoinLobby("town", {}).Forget();
    watcher.engine.Step();
    // Learns the path of the entry's file from a session that is closed before the next one of the
    // same name opens. A non-empty folder at that path plus ".writing" then makes saving fail,
    // because no file can be written there and plain deletion fails too.
    std::filesystem::path full;
    {
        Peer former(Hosting());
        former.engine.Step();
        for (const auto& file : std::filesystem::directory_iterator(SessionService::Settings().folder))
            if (!file.path().has_extension()) full = file.path();
    }
    full += ".writing";
    std::filesystem::create_directories(full / "inside");
    LoggedErrors warnings(LogLevel::Warning);
    Peer host(Hosting());
    EngineGroup all(watcher.engine, host.engine);
    all.StepFrames(200);
    CHECK(host.runner->IsRunning());
    CHECK(watcher.notes.Take() == Lines{"list"});
    // The failure is logged once, not on each new attempt, and the session itself goes on.
    CHECK(warnings.texts.size() == 1);
    std::filesystem::remove_all(full);
    all.StepFrames(80);
    CHECK(watcher.notes.Take() == Lines{"list inn 1/3 "});

    std::filesystem::create_directories(full / "inside");
    Peer guest(Joining());
    EngineGroup both(host.engine, guest.engine);
    both.StepFrames(5);
    host.engine.MakeCurrent();
    host.runner->UpdateProperties({{"un", "Anna"}});
    both.StepFrames(2);
    REQUIRE(guest.runner->IsRunning());
    CHECK(guest.runner->Info()->Text("un") == "Anna");
    // The guest got the new property directly from the host, while the lobby entry is still the
    // old one. The guest isn't stepped for these 160 frames, which is less than the ten seconds
    // that would remove it. Both changes then arrive in a single list.
    all.StepFrames(80);
    CHECK(watcher.notes.Take().empty());
    std::filesystem::remove_all(full);
    all.StepFrames(80);
    CHECK(watcher.notes.Take() == Lines{"list inn 2/3 Anna"});
}

TEST_CASE("a session can open while another process deletes the empty sessions folder") {
    Engine engine;
    // `rmdir` removes only empty folders, so it can strike between the creation of the folder and
    // that of the first file in it. The thread works on a copy of the path; `jthread` asks it to
    // stop and joins it at the end of the test.
    std::jthread others([folder = SessionService::Settings().folder](const std::stop_token& end) {
        while (!end.stop_requested())
            rmdir(folder.c_str());
    });
    for (int i = 0; i < 100; ++i)
        REQUIRE_NOTHROW(SessionEntry::Open("inn"));
}

TEST_CASE("the game refuses a multiplayer session folder that other users can change") {
    namespace fs = std::filesystem;
    Engine engine;
    const fs::path folder = DataFolder::Path("sessions"), link = DataFolder::Path("link");
    struct Case {
        fs::path path;
        fs::perms access;
        bool isTrusted;
    };
    const auto use = [](const fs::path& path) { setenv("GAME_SESSIONS_FOLDER", path.c_str(), 1); };
    use(folder);
    Peer inn(Hosting());
    inn.engine.Step();
    REQUIRE(inn.runner->IsRunning());
    CHECK((fs::status(folder).permissions() & fs::perms::all) == fs::perms::owner_all);
    fs::create_directory_symlink(folder, link);
    // Write access for everyone or just for the group is enough for a refusal. The link is refused
    // although the folder behind it has the accepted access 0700, which is set again for that
    // case.
    for (const auto& [path, access, isTrusted] :
         {Case{folder, fs::perms::owner_all, true},
          {folder, fs::perms::all, false},
          {folder, fs::perms::owner_all | fs::perms::group_write, false},
          {link, fs::perms::owner_all, false}}) {
        CAPTURE(path);
        CAPTURE(int(access));
        fs::permissions(folder, access);
        use(path);
        Engine visitor;
        // In a refused folder, searching finds nothing, as if no session existed, while opening an
        // entry throws. In the accepted folder, "inn" is the one session.
        CHECK(ListSessions().size() == size_t(isTrusted));
        CHECK(FindSession("inn").has_value() == isTrusted);
        if (isTrusted)
            CHECK(SessionEntry::Open("barn"));
        else
            CHECK_THROWS_AS(SessionEntry::Open("barn"), Error);
    }
    unsetenv("GAME_SESSIONS_FOLDER");
}

TEST_CASE("the host receives every player's input") {
    Peer host(Hosting()), guest(Joining());
    host.runner->providesInput = guest.runner->providesInput = true;
    EngineGroup both(host.engine, guest.engine);
    both.StepFrames(4);
    host.notes.input = {1, 2};
    guest.notes.input = {3, 4.5};
    both.StepFrames(4);
    CHECK(host.runner->Input<glm::vec2>({1}) == glm::vec2(1, 2));
    CHECK(host.runner->Input<glm::vec2>({2}) == glm::vec2(3, 4.5));
    CHECK_FALSE(host.runner->Input<glm::vec3>({2}));
    CHECK_FALSE(guest.runner->Input<glm::vec2>({1}));
    host.notes.Take();
    // Half a second without the guest is far below the removal limit. The host notes the missing
    // input once, not in each frame, and goes on using the last one.
    for (int i = 0; i < 30; ++i)
        host.engine.Step();
    CHECK(host.notes.heard == Lines{"no input 2"});
    CHECK(host.runner->Input<glm::vec2>({2}) == glm::vec2(3, 4.5));
}

TEST_CASE("networked values arrive although messages are lost, late or duplicated") {
    Peer host(Hosting()), guest(Joining());
    EngineGroup both(host.engine, guest.engine);
    both.StepFrames(4);
    host.engine.MakeCurrent();
    Post& post = host.runner->Spawn<Post>("Test/Post");
    both.StepFrames(2);
    for (Peer* peer : {&host, &guest}) {
        peer->engine.MakeCurrent();
        // Each peer's filter has its own list of held messages. On average, one call in four
        // releases them, one drops them together with the new message, and two just hold it. With
        // a, b, c held, the release is c, b, a, c, so old values arrive after newer ones.
        Transport::SetFilter([kept = std::vector<Transport::Event>()](Transport::Event event) mutable {
            kept.push_back(event);
            std::vector<Transport::Event> arrive;
            switch (Random::Below(4)) {
            case 0:
                // Deliver all messages that were held back, newest first, and the newest one twice.
                std::swap(arrive, kept);
                std::ranges::reverse(arrive);
                arrive.push_back(arrive.front());
                break;
            case 1:
                kept.clear();
                break;
            default:
                break;
            }
            return arrive;
        });
    }
    for (int i = 1; i <= 100; ++i) {
        post.letters = i;
        both.StepFrames(1);
    }
    // Even if the message with 100 was lost, the value must arrive later, without another change
    // to trigger it.
    auto hasAll = [&] { return *guest.Find<Post>()->letters == 100; };
    CHECK(both.Until(guest.engine, hasAll));
    CHECK(host.runner->Players().size() == 2);
}

TEST_CASE("corrupted messages don't crash a peer, but may end the connection") {
    LoggedErrors warnings(LogLevel::Warning);
    int cutOff = 0;
    for (uint64_t seed = 1; seed <= 60; ++seed) {
        Peer host(Hosting()), guest(Joining());
        EngineGroup both(host.engine, guest.engine);
        both.StepFrames(4);
        host.engine.MakeCurrent();
        host.runner->Spawn<Post>("Test/Post");
        both.StepFrames(2);
        // Damage some messages of one of the two peers: change a few words, or cut the message off.
        Peer& victim = seed % 2 ? host : guest;
        victim.engine.MakeCurrent();
        // The seed makes each of the 60 runs repeatable; odd seeds damage the host's messages,
        // even ones the guest's.
        Random::Seed(seed);
        Transport::SetFilter([](Transport::Event event) {
            auto& words = event.words;
            if (words.empty() || Random::Below(4) > 0) return std::vector{event};
            // Changes one to three words. About half of the new values are below 12 and can look
            // plausible, the others are arbitrary bits. The new length is drawn below the old one,
            // so a cut removes at least one word, and maybe all.
            for (int changes = Random::Below(3) + 1; changes > 0; --changes)
                words[size_t(Random::Below(int(words.size())))] =
                    Random::Below(2) ? uint32_t(Random::Below(12)) : uint32_t(Random::Bits());
            if (Random::Below(4) == 0) words.resize(size_t(Random::Below(int(words.size()))));
            return std::vector{event};
        });
        for (int i = 0; i < 30; ++i) {
            if (Post* post = guest.Find<Post>()) post->RpcDeliver("letter", 1);
            if (Post* post = host.Find<Post>()) post->RpcDeliver("parcel", 1);
            both.StepFrames(1);
        }
        // Counts the runs in which the host ended alone. More than 10 of 60 must end this way,
        // which proves that the damage has an effect, and there must be at least as many warnings.
        cutOff += host.runner->Players().size() == 1;
        CHECK(host.runner->IsRunning());
        CHECK(host.Find<Post>());
    }
    CHECK(cutOff > 10);
    CHECK(warnings.texts.size() >= size_t(cutOff));
}

TEST_CASE("a client that receives an invalid message leaves the session, and the host removes the client") {
    // A message of an unknown kind, and messages with ticks that no session ever reaches.
    for (const auto& lie : {std::vector<uint32_t>{999}, {6, 1000, 0xFFFFFF00, 0}, {6, 1000, INT_MAX, 0}}) {
        LoggedErrors warnings(LogLevel::Warning);
        Peer host(Hosting()), guest(Joining());
        EngineGroup both(host.engine, guest.engine);
        both.StepFrames(4);
        REQUIRE(host.runner->Players().size() == 2);
        guest.engine.MakeCurrent();
        Transport::SetFilter([lie](Transport::Event event) {
            event.words = lie;
            return std::vector{event};
        });
        both.StepFrames(4);
        CHECK(host.runner->Players().size() == 1);
        CHECK(warnings.texts.size() == 1);
    }
}

TEST_CASE("a client leaves a host that spawns too many objects") {
    Peer host(Hosting()), guest(Joining());
    EngineGroup both(host.engine, guest.engine);
    both.StepFrames(4);
    host.engine.MakeCurrent();
    LoggedErrors warnings(LogLevel::Warning);
    for (int i = 0; i < 1000; ++i)
        host.runner->Spawn<Post>("Test/Post");
    both.StepFrames(5);
    guest.engine.MakeCurrent();
    CHECK(guest.notes.heard.back() == "lost Incompatible");
    CHECK(FindAll<Post>().size() < 200);
}

TEST_CASE("no client can join under the identity of a player who is in the session") {
    Peer host(Hosting()), guest(Joining("guest"));
    EngineGroup(host.engine, guest.engine).StepFrames(10);
    REQUIRE(guest.runner->IsRunning());
    for (const char* taken : {"host", "guest"}) {
        Peer liar(Joining(taken));
        EngineGroup(host.engine, guest.engine, liar.engine).StepFrames(10);
        CHECK(liar.started.Result().reason == ShutdownReason::NotAuthenticated);
        CHECK(host.runner->Players().size() == 2);
    }
}

TEST_CASE("connections that send nothing are closed, so that other clients can join") {
    Peer host(Hosting());
    host.engine.Step();
    const ListedSession inn = *FindSession("inn");
    // Keeps the transports alive, so that the connections aren't closed from their own side. Each
    // one is established before the next, and then 660 frames, eleven seconds, pass without a
    // message from them.
    std::vector<std::unique_ptr<Transport>> silent;
    for (int i = 0; i < 11; ++i) {
        silent.push_back(Transport::Connect(inn.address, inn.port));
        REQUIRE(host.engine.StepUntil([&] { return !silent.back()->Receive().empty(); }, 10));
    }
    for (int i = 0; i < 11 * 60; ++i)
        host.engine.Step();
    const auto joins = [&] {
        Peer guest(Joining());
        EngineGroup(host.engine, guest.engine).StepFrames(10);
        return guest.runner->IsRunning();
    };
    CHECK(host.engine.StepUntil(joins, 10));
}

TEST_CASE("a flood of invalid messages gets a client cut off once, and is spread over several frames") {
    constexpr int messages = 2500, mostInFrame = 1000;
    Peer host(Hosting());
    host.engine.Step();
    const ListedSession inn = *FindSession("inn");
    const auto stranger = Transport::Connect(inn.address, inn.port);
    REQUIRE(host.engine.StepUntil([&] { return !stranger->Receive().empty(); }, 10));
    int inFrame = 0;
    // Counts the events that the host takes in. A single step must handle exactly 1000 of the 2500
    // messages and leave the rest for later frames, and 1000 invalid messages must give one
    // warning.
    Transport::SetFilter([&](Transport::Event event) { return (++inFrame, std::vector{event}); });
    const LoggedErrors warnings(LogLevel::Warning);
    for (int i = 0; i < messages; ++i)
        stranger->Send(1, std::vector<uint32_t>{999}, Transport::Delivery::Newest);
    stranger->Flush();
    host.engine.Step();
    CHECK(inFrame == mostInFrame);
    CHECK(warnings.texts.size() == 1);
}

// Steps a peer whose counterpart runs in another process. Without the pause, many frames would pass between
// the messages of the counterpart, and the peer would consider the connection broken.
static bool StepBesideProcess(Peer& peer, const std::function<bool()>& condition, double longestSeconds) {
    const auto pause = [&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return condition();
    };
    return peer.engine.StepUntil(pause, longestSeconds);
}

// Run by the next test in a process of its own.
TEST_CASE("a host process runs until the client has left the session" * doctest::skip()) {
    Peer host(Hosting());
    host.engine.Step();
    host.runner->Spawn<Post>("Test/Post").letters = 7;
    auto isLeft = [&] { return std::ranges::find(host.notes.heard, "left 2") != host.notes.heard.end(); };
    CHECK(StepBesideProcess(host, isLeft, 60));
}

TEST_CASE("peers in different processes can share a session") {
    const KeptFolder temporary;
    const auto folder = temporary.path / "sessions";
    // The child process inherits this variable, and the two peers are constructed while it is set.
    // It can be unset after `popen`, because the child has its own copy by then.
    setenv("GAME_SESSIONS_FOLDER", folder.c_str(), 1);
    Peer watcher, guest;
    watcher.engine.MakeCurrent();
    Task<SessionResult> lobby = watcher.runner->JoinLobby("town", {});
    REQUIRE(watcher.engine.StepUntil([&] { return watcher.notes.heard == Lines{"list"}; }));
    // The shell started by `popen` would resolve `/proc/self` to itself, so the path names this
    // process by number. `--no-skip` is needed to run a skipped test, and the quotes hold the name
    // with spaces together.
    std::string command = fmt::format(
        "/proc/{}/exe --minimal --no-skip -tc='a host process runs until the client has left the session'",
        getpid());
    FILE* host = popen(command.c_str(), "r");
    unsetenv("GAME_SESSIONS_FOLDER");
    CHECK(StepBesideProcess(
        watcher, [&] { return watcher.notes.heard == Lines{"list", "list inn 1/3 "}; }, 60));
    guest.Start(Joining());
    CHECK(StepBesideProcess(
        guest, [&] { return guest.Find<Post>() && *guest.Find<Post>()->letters == 7; }, 10));
    // One step sends the farewell, on which the host process ends. `pclose` waits for that, so the
    // folder is checked after the host is gone.
    guest.runner->Shutdown().Forget();
    guest.engine.Step();
    CHECK(pclose(host) == 0);
    CHECK_FALSE(std::filesystem::exists(folder));
}
