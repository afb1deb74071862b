#include "game/field/scene/InteractionPrompt.h"
#include "engine/render/Camera.h"
#include "game/field/main/CameraController.h"
#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/SuggestIcon.h"
#include "tests/support/FieldGame.h"

using namespace solvane;

TEST_CASE("two interaction prompts can be active at once, and each is withdrawn separately") {
    FieldGame game;
    std::string taken;
    const auto offer = [&](const char* name, const char* icon) -> InteractionPrompt& {
        InteractionPrompt& made = Scene::FindOpen("Field")->Add(name).Add<InteractionPrompt>();
        made.Offer({.icon_addresable_name = icon}, {&made, [&taken, name] { taken += name; }});
        return made;
    };
    InteractionPrompt &talk = offer("talk ", "UI/Suggest/TalkIcon"),
                      &door = offer("door ", "UI/Suggest/CheckPointIcon");
    const auto text = [&] { return game.hud.buttons->attack_button_text->text; };
    game.Play(30);
    const std::string enter = text();
    CHECK(enter != "");
    // After the older prompt (`talk`) is withdrawn, the button still shows the newer prompt (`door`).
    talk.Withdraw();
    game.Play();
    CHECK(text() == enter);
    CHECK(game.hud.buttons->attack_button->button->IsUsable());
    offer("check ", "UI/Suggest/CheckIcon");
    game.Play(30);
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(taken == "check ");
    CHECK(text() == enter);
    // When the door is removed from the field, its prompt disappears, and the prompt's event ends.
    SceneObject::Remove(&door.object());
    game.Play(2);
    CHECK(text() == "");
    CHECK_FALSE(game.events.SearchEvent("check point"));
}

TEST_CASE(
    "if an interaction prompt is withdrawn while the prompt's icon is loading, the icon doesn't appear") {
    FieldGame game;
    InteractionPrompt& prompt = Scene::FindOpen("Field")->Add("Door").Add<InteractionPrompt>();
    for (int pass = 0; pass < 2; ++pass) {
        prompt.Offer({.icon_addresable_name = "UI/Suggest/CheckIcon"}, {});
        prompt.Withdraw();
    }
    game.Play(30);
    CHECK_FALSE(Game::Find<SuggestIcon>());
    CHECK(game.hud.buttons->attack_button_text->text == "");
}

TEST_CASE("an interaction icon that can't be tapped doesn't block camera swipes") {
    FieldGame game;
    SceneObject& way = Scene::FindOpen("Field")->Add("Way");
    const Transform& eye = game.hud.camera_controller->main_camera->transform();
    way.transform.SetPosition(eye.Position() + 5.0f * eye.Forward() + eye.Right());
    const auto made =
        game.hud.world_space_ui->CreateFollwingSuggestUI("UI/Suggest/MapChangeIcon", &way, {0, 0, 0});
    REQUIRE(game.PlayUntil([&] { return made.IsDone(); }));
    game.Play(30);
    auto& sign = made.Result()->created_object->GetRequired<SuggestIcon>();
    const auto turns = [&] {
        const glm::vec2 point = Fingers::MiddleOf(sign.button->object());
        bool is_turned = false;
        // The finger moves too slowly for a flick.
        for (int frame = 0; frame < 60; ++frame) {
            Input::SetPointer({0, point + glm::vec2(2 * frame, 0), true});
            game.Play();
            is_turned = is_turned || game.hud.camera_horizontal != 0;
        }
        Input::SetPointer({0, point, false});
        game.Play(2);
        return is_turned;
    };
    CHECK(turns());
    sign.AddClickEvent({&sign, [] {}});
    CHECK_FALSE(turns());
    sign.Close();
    game.Play(30);
    CHECK(turns());
}

TEST_CASE("during a battle, interaction prompts are hidden and the attack button only attacks") {
    FieldGame game;
    const int id = game.Temp().field_move_parameter.enemyDatas.at(0).generateId;
    int taken = 0;
    const auto offer = [&] {
        InteractionPrompt& made = Scene::FindOpen("Field")->Add("Door").Add<InteractionPrompt>();
        made.Offer({.icon_addresable_name = "UI/Suggest/CheckIcon"}, {&made, [&taken] { ++taken; }});
    };
    const auto is_shown = [&] {
        return Game::Find<SuggestIcon>() && game.hud.buttons->attack_button_text->text != "";
    };
    const auto strikes = [&] {
        return game.hud.ResolveAction(ButtonActionMapping::Take) == ButtonActionMapping::AttackStarted;
    };
    offer();
    REQUIRE(game.PlayUntil(is_shown));
    CHECK_FALSE(strikes());
    game.AddEnemies(id, {0, 0, 4});
    game.Fight(id);
    // During the battle, the player comes near a second door that can be used.
    offer();
    game.Play(30);
    CHECK_FALSE(Game::Find<SuggestIcon>());
    CHECK(strikes());
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(taken == 0);
    game.Temp().debug_parameter.battle_end = true;
    CHECK(game.PlayUntil(is_shown));
    CHECK_FALSE(strikes());
    game.events.Reaction(ButtonActionMapping::Check);
    CHECK(taken == 1);
}
