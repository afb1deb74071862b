#include "tests/support/Arena.h"

using namespace engine;
using namespace solvane;

TEST_CASE("whoever has struck hears the next button until he stands again") {
    using Button = ButtonActionMapping;
    Arena arena;
    auto& hero = arena.AddMember(1001, {0, 0, 0});
    arena.Start();
    const auto& machine = *hero.GetStateMachine();
    const auto strike = [&] {
        arena.Press(Button::AttackStarted);
        arena.Press(Button::AttackHoldEnd);
    };
    for (double pause = 0.35; pause < 0.8; pause += 0.1) {
        for (bool isDodge : {false, true}) {
            CAPTURE(pause);
            CAPTURE(isDodge);
            arena.Fight(2);
            strike();
            arena.Fight(pause);
            const int first = machine.current_skill_index;
            if (isDodge)
                arena.Press(Button::Avoid);
            else
                strike();
            arena.Fight(0.05);
            if (isDodge)
                CHECK(hero.IsCurrentState("PawnAvoidActionState"));
            else
                CHECK((hero.IsAttack() && machine.current_skill_index != first));
        }
    }
}
