#include <malloc.h>

#include "game/data/GameClock.h"
#include "tests/support/Errands.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"

using namespace engine;
using namespace solvane;

namespace {

// Each comes so often, in days.
constexpr int every = 9, days = 30;
constexpr int64_t night = 24 * 60 * 60 * 1000;

// What becomes of an errand's request.
enum class Trouble { None, Unheard, Unanswered };

// By the whole program, in bytes.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));
int64_t Allocated() {
    if (__sanitizer_get_current_allocated_bytes) return int64_t(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 info = mallinfo2();
    return int64_t(info.uordblks + info.hblkhd);
}

// He plays as he likes, and each day a few errands are due.
struct MonthPlayer : ErrandPlayer {
    MonthPlayer(const KeptFolder& folder, int day) : ErrandPlayer({.dataFolder = folder.path}) {
        // The server has the seasons of this year.
        const bool is_late = JapanTime(localserver::NowMilliseconds()).Month() > 6;
        server.api.ahead = (is_late ? day - days : day) * night;
    }

    LoggedErrors errors;
    // Rather than trying again when an errand goes wrong.
    bool leaves = false;

    void Act() override;
    void ComeHome();
    void Run(const DailyErrand& due, Trouble trouble);
    // He ends the program while the server does it.
    void BreakOff(const DailyErrand& due);
    // The program runs on meanwhile.
    void Sleep();
    void CompareWithServer();

private:
    void Pursue(const DailyErrand& due, FunctionRef<bool()> is_done);
};

void MonthPlayer::Act() {
    const CustomButton* out = leaves ? WayOut() : nullptr;
    out ? fingers.Click(*out) : ErrandPlayer::Act();
}

void MonthPlayer::ComeHome() {
    const bool is_home = ComesHome();
    REQUIRE_MESSAGE(is_home, "he sees ", Sight());
}

void MonthPlayer::Pursue(const DailyErrand& due, FunctionRef<bool()> is_done) {
    errand = &due;
    is_at_end = false;
    CHECK_MESSAGE(PlayUntil([&] { return is_done(); }, 400), due.name, ": he sees ", Sight());
}

void MonthPlayer::Run(const DailyErrand& due, Trouble trouble) {
    const size_t asked = server.api.CountAsked(due.request);
    if (trouble != Trouble::None && *due.request)
        server.api.Make({.path = due.request, .cut = 0, .body = trouble == Trouble::Unheard ? "{}" : ""});
    Pursue(due, [&] {
        return !IsAsking() && (*due.request ? server.api.CountAsked(due.request) > asked : is_at_end);
    });
    server.api.Calm();
    ComeHome();
}

void MonthPlayer::BreakOff(const DailyErrand& due) {
    const size_t asked = server.api.CountAsked(due.request);
    Pursue(due, [&] { return server.api.CountAsked(due.request) > asked; });
    const auto held = server.api.Hold();
    server.accounts.Save();
}

void MonthPlayer::Sleep() {
    server.api.ahead += night;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + night);
    // The new day's tries and points: menus ask for them when they open. With a new round of events come
    // other tables, for which the game goes back to its title.
    const auto info = Asking<ClientAPI::GetUserInfoAPI>();
    info->SetRequestUserData(ClientAPI::GetUserInfoAPI::All);
    ClientAPI::ClientAPIManager::instance()->Send(info, {});
}

void MonthPlayer::CompareWithServer() {
    std::stringstream had(Possessions());
    Refresh(*this);
    std::stringstream has(Possessions());
    for (std::string here, there; std::getline(had, here) && std::getline(has, there);)
        CHECK(here == there);
    replies.clear();
    CHECK(fmt::format("{}", fmt::join(std::exchange(errors.texts, {}), "\n")) == "");
}

}

TEST_CASE("after a month of play, game and server agree on everything that the player owns") {
    // Once he has been everywhere, it runs on for two weeks.
    const std::set<int> ends = {2, 4, 6, 9, 12, 28};
    KeptFolder folder;
    std::optional<MonthPlayer> player;
    std::vector<double> memory(days + 1);
    for (int day = 1; day <= days; ++day) {
        CAPTURE(day);
        player ? player->Sleep() : void(player.emplace(folder, day));
        day == 1 ? player->BeginStory() : player->ComeHome();
        if (day % every == 1) player->SendPresents();
        const std::vector<DailyErrand>& errands = ErrandPlayer::Errands();
        std::vector<const DailyErrand*> due;
        for (size_t i = 0; i < errands.size(); ++i)
            if ((int(i) + day) % every == 0 && day >= errands[i].first_day && errands[i].can_be_done())
                due.push_back(&errands[i]);
        player->leaves = day % 2;
        for (const DailyErrand* errand : due)
            player->Run(*errand, Trouble(day % 3));
        player->CompareWithServer();
        memory[size_t(day)] = double(Allocated());
        if (!ends.contains(day)) continue;
        player->BreakOff(*due.back());
        player.reset();
    }
    // On the second day of a program, and while one goes on.
    CHECK(memory[days] < 1.1 * memory[2]);
    CHECK(memory[28] < 1.05 * memory[21]);
}
