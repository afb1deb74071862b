/*
 * Runs two title screens side by side in one process, then destroys one and steps the other, in
 * both orders, to check that neither depends on the other and that no waiting task or logged error
 * remains.
 */
#include "engine/async/Scheduler.h"
#include "tests/support/EngineGroup.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

TEST_CASE("two games in one process each reach their own title screen") {
    LoggedErrors errors;
    for (bool endsFirst : {false, true}) {
        auto a = std::make_unique<TitlePlayer>(), b = std::make_unique<TitlePlayer>();
        EngineGroup both{a->engine, b->engine};
        REQUIRE(both.Until(a->engine, &TitlePlayer::IsAtTitle));
        REQUIRE(both.Until(b->engine, &TitlePlayer::IsAtTitle));
        // A reference to the surviving pointer, so that resetting `left` later destroys the second
        // game too.
        auto& left = endsFirst ? b : a;
        (endsFirst ? a : b) = nullptr;
        left->StepFrames(10);
        CHECK(TitlePlayer::IsAtTitle());
        left = nullptr;
        CHECK(engine::Scheduler::WaitingCount() == 0);
    }
    CHECK(errors.texts.empty());
}
