/*
 * Feeds the service manager a status file built as text, then reads its answers or looks for the
 * popups that it opens. The first two tests need just an engine and a scene, since they ask about
 * dates and errors. The last one runs a whole game, because the popups need its UI. There, the
 * platform set before a call decides which popup appears.
 */
#include "engine/device/LocalDevice.h"
#include "game/core/SceneRootBase.h"
#include "game/data/GameClock.h"
#include "game/platform/GameServiceManager.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ServiceEndPopup.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

std::string StatusFile(std::string_view warning, std::string_view end, std::string_view rest) {
    // The data sits in the second line, between a header and a line that must be ignored.
    return fmt::format("header\r\n{},{},{}\r\nmore", warning, end, rest);
}

}

TEST_CASE("the end of service is announced by a status file with dates in Japan time") {
    Engine engine;
    auto& service = Scene::Open("Service").Add("Service").Add<GameServiceManager>();
    int64_t now = SystemUtility::GetUnixTime();
    // The offset is in seconds and the clock in milliseconds, so -1 gives a moment 1000 ms ago,
    // written as Japan time.
    auto at = [&](int seconds) { return ToText(JapanTime(now + seconds * 1000)); };
    CHECK(!service.CheckWarningPopup());
    struct {
        std::string warning, end, rest;
        bool warns, ended;
    } cases[] = {
        {at(-1), at(3600), "1,1,w,e,0,text,a ninth field", true, false},
        {at(3600), at(7200), "1,1,w,e,0,", false, false},
        {"", at(0), "1,2,w,e,0,", true, true},
    };
    for (auto& c : cases) {
        CAPTURE(c.warning);
        service.SetServiceStatus(StatusFile(c.warning, c.end, c.rest));
        CHECK(service.CheckWarningPopup() == c.warns);
        CHECK(service.CheckEndPopup() == c.ended);
    }
}

TEST_CASE("an invalid service status file is reported as an error, and doesn't announce the end of service") {
    // With the two dates, the first row has seven fields, one fewer than the valid files above.
    // The second has eight, but a letter where those have a number. Dates long past make sure that
    // the error, not the calendar, keeps the end unannounced.
    for (const char* rest : {"1,1,w,e,0", "1,x,w,e,0,"}) {
        Engine engine;
        LoggedErrors errors;
        auto& service = Scene::Open("Service").Add("Service").Add<GameServiceManager>();
        service.SetServiceStatus(StatusFile("2020-01-01 00:00:00", "2020-01-01 00:00:00", rest));
        CHECK(!service.CheckEndPopup());
        REQUIRE(errors.texts.size() == 1);
        CHECK(errors.texts[0].starts_with("service end csv error:"));
    }
}

TEST_CASE("the notices about the end of service look different on phones and PCs") {
    Game game;
    REQUIRE(game.Until([] { return SceneRootBase::systemroot_info().is_initialize; }));
    auto service = GameServiceManager::instance();
    service->SetServiceStatus(StatusFile("", "",
                                         "1,0,https://localhost:7443/site/news.html,"
                                         "https://localhost:7443/site/news.html,0,"));
    bool closed = false;
    LocalDevice::SetPlatform(LocalDevice::Platform::Android);
    service->OpenWarningPopup([&] { closed = true; });
    REQUIRE(game.Until([] { return Game::Find<WebViewPopup>(); }));
    auto& window = *Game::Find<WebViewPopup>()->_common_window;
    REQUIRE(game.Until([&] { return !window.IsOpening(); }));
    window.Close();
    REQUIRE(game.Until([&] { return closed; }));
    // The callback may come before the popup is removed, so two more frames pass before the
    // search.
    game.StepFrames(2);
    CHECK(!Game::Find<WebViewPopup>());

    service->OpenEndPopup();
    REQUIRE(game.Until([] { return Game::Find<ServiceEndPopup2>(); }));
    LocalDevice::SetPlatform(LocalDevice::Platform::Desktop);
    service->OpenEndPopup();
    auto& popup = game.WaitForWindow<ServiceEndPopupForPC>();
    CHECK(popup.infoButton->object().IsActive());
    CHECK(!popup.inquiryButton->object().IsActive());
}
