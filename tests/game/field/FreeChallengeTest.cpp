#include "engine/async/Scheduler.h"
#include "engine/ui/Canvas.h"
#include "game/field/free/FreeChallengeList.h"
#include "game/net/api/SystemAPI.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

TEST_CASE("the HUD shows the town's challenges one after the other") {
    constexpr int talks = 100051, more_talks = 100053, fights = 100052, more_fights = 100054;
    FieldGame game;
    UseMasterContent({"ChallengeMaster"});
    PlayerData().current_quest.clear();
    GameDataAccessor::instance()->game->quest_id = 0;
    REQUIRE(GameDataAccessor::instance()->IsFreeMode());
    FreeChallengeList& list = *game.hud.challenge_list;
    auto& player = game.server.accounts.GetBySession(PlayerData().web.session_token);
    const int& chosen = PlayerData().free_mode_display_challenge;
    const auto shows = [&](const char* text) {
        return game.PlayUntil([&] { return list.challenge_cell->mission_text->text == text; }, 6);
    };
    // The saved challenge doesn't exist any more.
    PlayerData().free_mode_display_challenge = 999;
    list.Initialize();
    CHECK(shows("「！」マークの人と2回話す (0/2)"));
    CHECK(chosen == talks);
    // While a reply is handled, the story's quest is among the current quests for a moment. That must not
    // hide the list.
    PlayerData().current_quest = {{1001, int(QuestTypes::Main), 1, 0}};
    Refresh(game);
    PlayerData().current_quest.clear();
    CHECK(list.object().ActiveSelf());
    const auto reach = [&](int id, int64_t progress, bool is_done) {
        const auto held = game.server.api.LockCalls();
        auto& missions = player.rewards.missions;
        auto mission = std::ranges::find(missions, id, &ClientAPI::MissionData::challengeId);
        REQUIRE(mission != missions.end());
        mission->progress = progress;
        mission->clearStatus = is_done;
    };
    // Changes a challenge's progress on the server, and sends a request with `Refresh`. After the reply to
    // any request, the list of challenges fetches the progress.
    const auto advance = [&](int id, int64_t progress, bool is_done) {
        reach(id, progress, is_done);
        Refresh(game);
    };
    advance(talks, 1, false);
    CHECK(shows("「！」マークの人と2回話す (1/2)"));
    // If the reply to another request arrives while the list waits for its own reply, the list sends its
    // request again, as its own reply may be outdated.
    auto& requests = *ClientAPI::ClientAPIManager::instance();
    requests.apiSuccessAvtion.Raise({});
    REQUIRE(game.PlayUntil([&] { return requests.isRequestExist(); }, 6));
    Scheduler::WaitForPost(std::chrono::seconds(10));
    reach(talks, 2, false);
    requests.apiSuccessAvtion.Raise({});
    // A completed challenge is followed by the one that it unlocks, or else by the next open one.
    CHECK(shows("「！」マークの人とさらに2回話す (0/2)"));
    advance(more_talks, 2, true);
    CHECK(shows("敵を10人倒す (0/10)"));
    CHECK(chosen == fights);
    advance(fights, 10, true);
    // A reply that arrives while the completed challenge slides out must not mark the next challenge as
    // completed.
    REQUIRE(game.PlayUntil([&] { return chosen == more_fights; }));
    requests.apiSuccessAvtion.Raise({});
    CHECK(shows("敵をさらに30人倒す (0/30)"));
    game.Play(60);
    const auto is_seen = [](const Behaviour& part) {
        return part.object().GetRequired<CanvasGroup>().alpha > 0;
    };
    CHECK(is_seen(*list.challenge_cell));
    CHECK_FALSE(is_seen(*list.challenge_cell->clear_animation_player));
    advance(more_fights, 30, true);
    // When all challenges are completed, a general hint takes their place.
    CHECK(shows("「再戦」で相手を選び、腕をみがく"));
    CHECK(chosen == 0);
}
