#include "engine/device/Phone.h"
#include "engine/render/Device.h"
#include "game/battle/control/PlayerController.h"
#include "tests/support/FieldGame.h"
#include "tests/support/LoggedErrors.h"

using namespace solvane;

// As players on a phone and on a PC see it.
TEST_CASE("A fight in progress can be looked at, in a picture for every second") {
    for (auto [name, size] : {std::pair("pc", glm::ivec2(1280, 720)), {"phone", glm::ivec2(1600, 720)}}) {
        CAPTURE(name);
        const LoggedErrors errors;
        FieldGame game({.pictures = true, .size = size});
        if (size.x > 1280) Phone::SetSafeInsets({48, 0, 48, 20});
        const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
        game.AddEnemies(id, {0, 0, 4});
        game.Fight(id);
        // It would lie over the field.
        FindObject("Title2Scene")->SetActive(false);
        std::filesystem::create_directories("build/gallery");
        for (int second = 1; second <= 10; ++second) {
            for (int blow = 0; blow < 3; ++blow) {
                game.hud.PushActionButton(second == 6 ? ButtonActionMapping::OnCharacterChangeUp
                                                      : ButtonActionMapping::Take);
                game.hud.PushActionButton(ButtonActionMapping::AttackHoldEnd);
                game.Play(20);
            }
            Device::SavePng(fmt::format("build/gallery/fight-{}-{:02}.png", name, second));
        }
        CHECK(errors.texts == std::vector<std::string>());
    }
}
