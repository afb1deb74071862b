/*
 * Saves ten pictures of a running fight, one for each second, to build/gallery as fight-01.png to
 * fight-10.png.
 */
#include "engine/render/Device.h"
#include "tests/support/Arena.h"

using namespace solvane;

TEST_CASE("A fight in progress can be looked at, in a picture for every second") {
    Arena arena(5, {.pictures = true, .size = {1280, 720}});
    arena.AddMember(1001, {0, 0, -2});
    arena.AddEnemies({501, 502, 501}, {0, 0, 3});
    arena.Start();
    std::filesystem::create_directories("build/gallery");
    for (int second = 1; second <= 10; ++second) {
        // Only the last frame of each is drawn.
        arena.camera.SetEnabled(false);
        for (int blow = 0; blow < 3; ++blow) {
            arena.Press(ButtonActionMapping::AttackStarted);
            arena.Fight(0.32);
        }
        arena.camera.SetEnabled(true);
        // The three blows took 3 × 0.32 = 0.96 seconds, so 0.04 seconds complete the second.
        arena.Fight(0.04);
        Device::SavePng(fmt::format("build/gallery/fight-{:02}.png", second));
    }
}
