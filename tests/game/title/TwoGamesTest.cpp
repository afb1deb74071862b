#include "engine/async/Scheduler.h"
#include "game/data/GameDataAccessor.h"
#include "tests/support/TitlePlayer.h"

using namespace solvane;

TEST_CASE("two games in one process each reach their own title") {
    LoggedErrors errors;
    for (bool endsFirst : {false, true}) {
        auto a = std::make_unique<TitlePlayer>(), b = std::make_unique<TitlePlayer>();
        auto bothAreThere = [&] {
            b->engine.Step();
            bool there = TitlePlayer::IsAtTitle();
            a->engine.MakeCurrent();
            return there && TitlePlayer::IsAtTitle();
        };
        REQUIRE(a->Until(bothAreThere));
        auto& left = endsFirst ? b : a;
        (endsFirst ? a : b) = nullptr;
        left->Frames(10);
        CHECK(TitlePlayer::IsAtTitle());
        left = nullptr;
        CHECK(engine::Scheduler::Waiting() == 0);
    }
    CHECK(errors.texts.empty());
}
