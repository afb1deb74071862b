/*
 * Sets the outcome of stubbed phone services by name, and checks what the game's wrappers then
 * report to their callers. What reaches a stub is written down as a note, and `Noted` counts notes
 * by their beginning. Wrappers that are components are put into a scene first; the others are
 * called as static functions or on a plain object. Some answers come later, so those tests step
 * the engine until a callback or task is finished.
 */
#include "engine/device/LocalDevice.h"
#include "engine/device/PlatformServices.h"
#include "engine/files/DataFolder.h"
#include "game/platform/GallerySaveUtility.h"
#include "game/platform/PermissionUtility.h"
#include "game/platform/PlayLogger.h"
#include "game/platform/PushNotificationManager.h"
#include "game/platform/SNSShareUtility.h"
#include "game/platform/SVAttribution.h"
#include "game/platform/SystemAchievements.h"
#include "game/platform/SystemUtility.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

// The match is by prefix, so `what` may be a whole note or just its first word; a space after the
// word keeps longer words out.
int Noted(std::string_view what) {
    return int(
        std::ranges::count_if(ServiceStubs::Notes(), [&](auto& note) { return note.starts_with(what); }));
}

// The scene owns the component, so the reference is good only while the engine and this scene
// live.
template <class T> T& AddService() { return Scene::Open("Service").Add("Service").Add<T>(); }

}

TEST_CASE("a permission can be granted, denied once, or denied for good") {
    using enum PermissionStatus;
    // `heard` is the answer to the request and `later` the state found afterwards. They differ
    // where the player may be asked again: a cancelled request is told as denied, but leaves
    // ShouldAsk. A failure does so too at API level 22, which precedes Android's runtime
    // permissions.
    struct {
        Outcome outcome;
        int apiLevel;
        PermissionStatus heard, later;
    } cases[] = {
        {Outcome::Succeed, 33, Granted, Granted},
        {Outcome::Fail, 33, Denied, Denied},
        {Outcome::Cancel, 33, Denied, ShouldAsk},
        {Outcome::Fail, 22, Denied, ShouldAsk},
    };
    for (auto& c : cases)
        for (auto type : {PermissionType::Camera, PermissionType::GarallyWrite}) {
            if (type == PermissionType::GarallyWrite && c.apiLevel < 23) continue;
            CAPTURE(int(c.outcome));
            CAPTURE(int(type));
            Engine engine;
            LocalDevice::SetApiLevel(c.apiLevel);
            ServiceStubs::Set("permission.android.permission.CAMERA", c.outcome);
            ServiceStubs::Set("permission.gallery", c.outcome);
            // This passes in later rounds only if the new engine has forgotten the answer from the
            // round before.
            CHECK(PermissionUtility::CheckPermission(type) == ShouldAsk);
            std::optional<PermissionStatus> heard;
            PermissionUtility::RequestPermission(type, [&](PermissionStatus status) { heard = status; });
            // If no answer comes, `heard` stays empty, which equals no status, so the next check
            // fails.
            engine.StepUntil([&] { return heard.has_value(); });
            CHECK(heard == c.heard);
            CHECK(PermissionUtility::CheckPermission(type) == c.later);
        }
}

TEST_CASE("if the push message service fails at startup, the game subscribes to push messages later") {
    struct {
        const char* broken;
        bool settled;
        size_t topics;
    } cases[] = {{"", true, 1},
                 {"permission.android.permission.POST_NOTIFICATIONS", true, 1},
                 {"network", false, 1},
                 {"push", false, 0}};
    for (auto& c : cases) {
        CAPTURE(c.broken);
        Engine engine;
        auto& push = AddService<PushNotificationManager>();
        if (*c.broken) ServiceStubs::Set(c.broken, Outcome::Fail);
        Task<> start = push.Initilize();
        REQUIRE(engine.StepUntil([&] { return start.IsDone(); }));
        // A broken service must not make the startup task fail; whether something is left to do
        // shows in `is_permission_check`.
        CHECK(!start.HasFailed());
        CHECK(push.is_permission_check == c.settled);
        SystemUtility::SetSystemNotice(true, "ja");
        // The number of steps is fixed, because the "push" row expects no topic and so has nothing
        // to wait for.
        for (int i = 0; i < 10; ++i)
            engine.Step();
        CHECK(PushMessages::Topics().size() == c.topics);
        // After a failure, SetSystemNotice succeeds once the failed service is available again.
        if (*c.broken) ServiceStubs::Set(c.broken, Outcome::Succeed);
        SystemUtility::SetSystemNotice(true, "ja");
        CHECK(engine.StepUntil(
            [&] { return push.is_permission_check && PushMessages::Topics().contains("system_ja"); }));
        SystemUtility::SetSystemNotice(false, "ja");
        CHECK(engine.StepUntil([&] { return PushMessages::Topics().empty(); }));
    }
}

TEST_CASE("an attribution event without a token isn't sent to the attribution service") {
    Engine engine;
    auto& attribution = AddService<SVAttribution>();
    using enum AttributionEvent;
    attribution.settings.event_list = {
        {{"", Mission, "m1", 1001}, {"", Mission, "m2", 1003}, {"", Download, "", 0}}};
    CHECK(attribution.GetToken(Mission) == "m1");
    CHECK(attribution.GetEvents(Mission).size() == 2);
    // Counting from here leaves out notes that are already there.
    int before = Noted("attribution ");
    attribution.trackEvent(Download);
    attribution.trackEvent(NameInput);
    attribution.trackBillingEvent(120, "JPY");
    CHECK(Noted("attribution ") == before);
    // Billing had no entry in the list until now, so the same call as above now sends one note.
    attribution.settings.event_list->events.push_back({"", Billing, "b", 0});
    attribution.trackBillingEvent(120, "JPY");
    CHECK(Noted("attribution b 120 JPY") == 1);
    for (const char* level : {"suppress", "info"}) {
        attribution.settings.logLevel = level;
        CHECK(attribution.CreateConfig().allowSuppressLogLevel == (std::string(level) == "suppress"));
    }
}

TEST_CASE("PlayLogger calls the registered callbacks with the new count when an event is logged") {
    GameState state;
    auto& logger = AddService<PlayLogger>();
    std::vector<std::string> heard;
    logger.SetChangedCallBack("Home", [&](int count) { heard.push_back(fmt::format("first {}", count)); });
    // A second callback for the same name joins the first and runs after it.
    logger.SetChangedCallBack("Home", [&](int count) { heard.push_back(fmt::format("second {}", count)); });
    logger.AddLog("Home", 1);
    logger.AddLog("Click", 5);
    // 1 - 3 gives -2: a count may go below zero.
    logger.AddLog("Home", -3);
    CHECK(heard == std::vector<std::string>{"first 1", "second 1", "first -2", "second -2"});
    CHECK(logger.GetLog("home") == 0);
    logger.ResetLog();
    CHECK(logger.GetLog("Click") == 0);
    // The callbacks survive the reset, but the count doesn't: it becomes 0 + 2 = 2, where the old
    // -2 would have given 0.
    logger.AddLog("Home", 2);
    CHECK(heard.back() == "second 2");
}

TEST_CASE("cleared missions are reported as achievements on the current platform") {
    GameState state;
    UseMasterContent({"AchievementMaster", "LeaderboardMaster"});
    PlatformAchivements achievements;
    achievements.ClearMission(100101);
    LocalDevice::SetPlatform(LocalDevice::Platform::Android);
    achievements.ClearMission(100101);
    CHECK(Noted("achievement ") == 0);
    auto signIn = SignIn::Start("google");
    REQUIRE(state.engine.StepUntil([&] { return signIn.IsDone(); }));
    achievements.ClearMission(100101);
    achievements.ClearMission(1);
    // The two calls before signing in aren't caught up on, and mission 1 yields no note, so the
    // count is one.
    CHECK(Noted("achievement ") == 1);
    CHECK(Noted("achievement solvane_first_step 100") == 1);
    LocalDevice::SetPlatform(LocalDevice::Platform::IPhone);
    achievements.ClearMission(100102);
    CHECK(Noted("achievement solvane.brawler 100") == 1);
}

TEST_CASE("sharing opens the phone's share dialog and reports whether the player shared the content") {
    struct {
        const char *file, *subject, *url;
        Outcome outcome;
        bool opens, shared;
    } cases[] = {
        {"", "", "https://example.com/room", Outcome::Succeed, true, true},
        {"", "", "https://example.com/room", Outcome::Cancel, true, false},
        {"no-such-photo.png", "", "", Outcome::Succeed, false, false},
        {"no-such-photo.png", " ", "", Outcome::Succeed, true, true},
    };
    for (auto& c : cases) {
        CAPTURE(c.file);
        CAPTURE(c.subject);
        Engine engine;
        ServiceStubs::Set("share", c.outcome);
        std::optional<bool> shared;
        SNSShareUtility::Share(nullptr, c.file, c.subject, "", c.url,
                               [&](bool done, const std::string&) { shared = done; });
        engine.StepUntil([&] { return shared.has_value(); });
        CHECK(shared == c.shared);
        // Cancelling still leaves a note, since the dialog did open. Notes from the previous round
        // must be gone with its engine, or the counts would add up.
        CHECK(Noted("share ") == int(c.opens));
    }
}

TEST_CASE("pictures are saved in the phone's gallery, and a failure is reported") {
    Engine engine;
    std::vector<bool> saved;
    auto hear = [&](bool done) { saved.push_back(done); };
    // No engine step follows, so the file and the callback's answer must be there as soon as
    // `Save` returns.
    GallerySaveUtility::Save("PNG", "Solvane", "photo.png", hear);
    CHECK(DataFolder::Read("gallery/Solvane/photo.png") == "PNG");
    // A name without an extension gets one, and if the file exists already, also a number.
    GallerySaveUtility::Save("first", "album", "file", hear);
    GallerySaveUtility::Save("second", "album", "file", hear);
    CHECK(DataFolder::Read("gallery/album/file.png") == "first");
    CHECK(DataFolder::Read("gallery/album/file 2.png") == "second");
    ServiceStubs::Set("gallery", Outcome::Fail);
    GallerySaveUtility::Save("PNG", "Solvane", "refused.png", hear);
    CHECK(saved == std::vector{true, true, true, false});
}
