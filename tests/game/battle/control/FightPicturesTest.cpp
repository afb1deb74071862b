/*
 * Plays a scripted fight at two screen sizes and saves ten pictures of each, named like
 * fight-pc-01.png. The pictures aren't compared with anything: the test fails only if an error was
 * logged meanwhile. They are left in the gallery folder for people to look at.
 */
#include "engine/device/LocalDevice.h"
#include "engine/render/GraphicsDevice.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/pawn/BattleParameter.h"
#include "tests/support/FieldGame.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane;

TEST_CASE("a fight is rendered without errors on a PC screen and on a phone screen") {
    const struct {
        const char* name;
        glm::ivec2 size;
        std::vector<int> enemies;
    } fights[] = {{"pc", {1280, 720}, {501, 501}}, {"phone", {1600, 720}, {503, 511}}};
    for (const auto& [name, size, enemies] : fights) {
        CAPTURE(name);
        // Must be declared before the game, so that it is already there while the game starts and
        // still there while the game is destroyed.
        const LoggedErrors errors;
        FieldGame game({.pictures = true, .size = size});
        // Only the phone, 1600 wide, gets insets. The PC screen is exactly 1280 wide and keeps its
        // whole area.
        if (size.x > 1280) LocalDevice::SetSafeInsets({48, 0, 48, 20});
        auto& group = game.Temp().field_move_parameter.enemyDatas.at(0);
        group.enemyIds = enemies;
        const int id = group.generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.Fight(id);
        // Hide the title's scene, which would cover the field.
        FindObject("Title2Scene")->SetActive(false);
        std::filesystem::create_directories("build/gallery");
        for (const auto& member : GameDataAccessor::instance()->game->party)
            member->special_gauge = 100;
        for (int second = 1; second <= 10; ++second) {
            if (second == 2) {
                game.hud.PushActionButton(ButtonActionMapping::Special);
                game.Play(2);
            }
            for (int blow = 0; blow < 3; ++blow) {
                // All three pushes of round 6 ask for a change of character.
                game.hud.PushActionButton(second == 6 ? ButtonActionMapping::OnCharacterChangeUp
                                                      : ButtonActionMapping::Take);
                game.hud.PushActionButton(ButtonActionMapping::AttackHoldEnd);
                game.Play(20);
            }
            GraphicsDevice::SavePng(fmt::format("build/gallery/fight-{}-{:02}.png", name, second));
        }
        CHECK(errors.texts == std::vector<std::string>());
    }
}
