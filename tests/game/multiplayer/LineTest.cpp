#include "engine/core/Random.h"
#include "engine/network/Transport.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/multiplayer/core/MultiplayEnemyController.h"
#include "game/world/ObjectManager.h"
#include "tests/support/CoopQuest.h"

using namespace engine;
using namespace solvane;

namespace {

// A slow connection that loses some of the messages to one game. Lost messages are sent again and arrive
// later, except those that a newer message replaces.
struct BadLine {
    static constexpr double delay = 0.15, again = 0.3;
    static constexpr int lost_percent = 5;

    struct Kept {
        double due;
        Transport::Event event;
    };
    std::vector<Kept> kept;
    double last_reliable = 0;
    // The size of all messages sent to this game, with headers.
    size_t bytes = 0;

    std::vector<Transport::Event> Pass(Transport::Event event) {
        constexpr uint32_t report = 1, properties = 6;
        const double now = Time::UnscaledNow();
        const bool is_newest =
            !event.words.empty() && (event.words[0] == report || event.words[0] == properties);
        const bool is_lost = Random::Below(100) < lost_percent;
        constexpr size_t headers = 40;
        bytes += event.words.size() * 4 + headers;
        if (!is_newest) last_reliable = std::max(last_reliable, now + delay + (is_lost ? again : 0));
        if (!is_newest || !is_lost) kept.push_back({is_newest ? now + delay : last_reliable, event});
        std::vector<Transport::Event> arrived;
        for (auto& one : kept)
            if (one.due <= now) arrived.push_back(std::move(one.event));
        std::erase_if(kept, [&](const Kept& one) { return one.due <= now; });
        return arrived;
    }
};

}

TEST_CASE("three players can fight a boss over a slow connection that loses messages") {
    CoopQuest quest(3);
    quest.Begin();
    REQUIRE(quest.Until([&] { return quest.Room(0).current_time_value > 0; }));
    std::array<BadLine, 3> lines;
    for (size_t i = 0; i < 3; ++i) {
        quest[i];
        Transport::SetFilter([&line = lines[i]](Transport::Event event) { return line.Pass(event); });
        quest[i].hud.GetPlayerController()->is_auto = true;
    }
    const auto hp = [&](size_t i) {
        quest[i];
        std::map<std::string, int> left;
        for (const auto& enemy :
             ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy))
            left[enemy->GetBattleParameter()->user_id] = enemy->GetBattleParameter()->current_hp();
        return left;
    };
    const auto full = hp(0);
    std::array<glm::vec3, 3> before;
    // The farthest that a player's character moves in one frame: in the player's own game (`own`), and in the
    // other players' games (`shown`).
    float own = 0, shown = 0;
    constexpr int seconds = 16;
    for (int frame = 0; frame < seconds * 60; ++frame) {
        quest.Step();
        for (size_t i = 0; i < 3; ++i) {
            quest[i];
            const auto& all =
                ObjectManager::instance()->GetObjectControllerGroup<PlayerController>(ObjectGroup::Player);
            const glm::vec3 now = all.at(2)->GetOwner()->transform().Position();
            float& most = i == 2 ? own : shown;
            if (frame > 0) most = std::max(most, glm::distance(now, before[i]));
            before[i] = now;
        }
    }
    CHECK(shown < 2 * own);
    // The host sends or receives every message, so the host's traffic is the sum of all lines.
    const size_t host = lines[0].bytes + lines[1].bytes + lines[2].bytes;
    CHECK(host / seconds < 20'000);
    // End the automatic fighting, and wait until all messages have arrived. Then the enemies must have the
    // same HP in all games.
    for (size_t i = 0; i < 3; ++i)
        (quest[i], quest[i].hud.GetPlayerController()->is_auto = false);
    for (int frame = 0; frame < 90; ++frame)
        quest.Step();
    CHECK(std::ranges::any_of(full, [&](const auto& enemy) { return hp(0)[enemy.first] < enemy.second; }));
    CHECK(hp(1) == hp(0));
    CHECK(hp(2) == hp(0));
}
