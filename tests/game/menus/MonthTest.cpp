#include <malloc.h>

#include "game/data/GameClock.h"
#include "tests/support/Errands.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/Player.h"
#include "tests/support/Possessions.h"

using namespace engine;
using namespace solvane;

namespace {

// How many days the test plays, and how many days lie between two runs of the same errand (a task in the
// game, such as a purchase).
constexpr int days = 30, days_between_runs = 9;
constexpr int64_t night = 24 * 60 * 60 * 1000;

// What happens to a request: it succeeds, it never reaches the server, or the server's reply is lost.
enum class Trouble { None, Unheard, Unanswered };

// Bytes that the whole program has allocated.
extern "C" size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));
int64_t Allocated() {
    if (__sanitizer_get_current_allocated_bytes) return int64_t(__sanitizer_get_current_allocated_bytes());
    const struct mallinfo2 info = mallinfo2();
    return int64_t(info.uordblks + info.hblkhd);
}

// A simulated player who plays for a month, and does the errands that are due on each day.
struct MonthPlayer : ErrandPlayer {
    MonthPlayer(const KeptFolder& folder, int day) : ErrandPlayer({.dataFolder = folder.path}) {
        // The server has only this year's seasons. So the test plays the next 30 days in the first half of
        // the year, and the past 30 days in the second half.
        const bool is_late = JapanTime(localserver::NowMilliseconds()).Month() > 6;
        server.api.clockOffset = (is_late ? day - days : day) * night;
    }

    LoggedErrors errors;
    // Whether the player leaves for the title when a request fails, rather than retrying.
    bool leaves = false;

    void Act() override;
    void RequireHome();
    void Run(const DailyErrand& due, Trouble trouble);
    // Begins the errand, and returns when the server has received the errand's request. The test then ends
    // the program.
    void BeginWithoutFinishing(const DailyErrand& due);
    // Advances the time by a day while the program keeps running.
    void Sleep();
    void CompareWithServer();

private:
    void Pursue(const DailyErrand& due, FunctionRef<bool()> is_done);
};

void MonthPlayer::Act() {
    const CustomButton* out = leaves ? WayOut() : nullptr;
    out ? fingers.Click(*out) : ErrandPlayer::Act();
}

void MonthPlayer::RequireHome() {
    const bool is_home = GoHome();
    REQUIRE_MESSAGE(is_home, "he sees ", DescribeScreen());
}

void MonthPlayer::Pursue(const DailyErrand& due, FunctionRef<bool()> is_done) {
    errand = &due;
    is_at_end = false;
    CHECK_MESSAGE(PlayUntil([&] { return is_done(); }, 400), due.name, ": he sees ", DescribeScreen());
}

void MonthPlayer::Run(const DailyErrand& due, Trouble trouble) {
    const size_t asked = server.api.CountRequests(due.request);
    if (trouble != Trouble::None && *due.request)
        server.api.InjectFault(
            {.path = due.request, .cut = 0, .body = trouble == Trouble::Unheard ? "{}" : ""});
    Pursue(due, [&] {
        return !IsAsking() && (*due.request ? server.api.CountRequests(due.request) > asked : is_at_end);
    });
    server.api.ClearFaults();
    RequireHome();
}

void MonthPlayer::BeginWithoutFinishing(const DailyErrand& due) {
    const size_t asked = server.api.CountRequests(due.request);
    Pursue(due, [&] { return server.api.CountRequests(due.request) > asked; });
    const auto held = server.api.LockCalls();
    server.accounts.Save();
}

void MonthPlayer::Sleep() {
    server.api.clockOffset += night;
    PlayerData().SetResLoginUtcTime(PlayerData().GetNowTime() + night);
    // Request the data of the new day, as menus do when they open. If other events are open now, the game
    // returns to its title to load their master tables.
    const auto info = NewRequest<ClientAPI::GetUserInfoAPI>();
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
    // Days on which the program ends and starts again. The long run from day 13 to 28 shows whether memory
    // use grows.
    const std::set<int> ends = {2, 4, 6, 9, 12, 28};
    KeptFolder folder;
    std::optional<MonthPlayer> player;
    std::vector<double> memory(days + 1);
    for (int day = 1; day <= days; ++day) {
        CAPTURE(day);
        player ? player->Sleep() : void(player.emplace(folder, day));
        day == 1 ? player->BeginStory() : player->RequireHome();
        if (day % days_between_runs == 1) player->SendPresents();
        const std::vector<DailyErrand>& errands = ErrandPlayer::Errands();
        std::vector<const DailyErrand*> due;
        for (size_t i = 0; i < errands.size(); ++i)
            if ((int(i) + day) % days_between_runs == 0 && day >= errands[i].first_day &&
                errands[i].can_be_done())
                due.push_back(&errands[i]);
        player->leaves = day % 2;
        for (const DailyErrand* errand : due)
            player->Run(*errand, Trouble(day % 3));
        player->CompareWithServer();
        memory[size_t(day)] = double(Allocated());
        if (!ends.contains(day)) continue;
        player->BeginWithoutFinishing(*due.back());
        player.reset();
    }
    // Restarts must not make the memory use grow. Compare day 2 with the last day: in both cases, the program
    // was started on the day before.
    CHECK(memory[days] < 1.1 * memory[2]);
    // The program ran without a restart from day 21 to day 28, so growing memory use would be a leak.
    CHECK(memory[28] < 1.05 * memory[21]);
}
