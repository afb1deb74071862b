/*
 * Tests two development tools: the scene that loads objects and logs the time and memory this
 * takes, and the tool that fills a box with a grid of points. The first test clicks through the
 * rows of the scene and waits for the matching log line after each action, because loading spans
 * several frames. Later steps count on what earlier ones loaded or unloaded. The second test needs
 * no game, only an engine with a box collider and the tool on one object.
 */
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "game/core/SceneManager.h"
#include "game/devtools/LevelTools.h"
#include "game/devtools/verification/VerificationScene.h"
#include "game/devtools/verification/VerificationStats.h"
#include "game/ui/CustomButton.h"
#include "tests/support/Playground.h"

using namespace solvane;

TEST_CASE("the verification scene measures the time and memory for loading the selected objects") {
    Game game;
    UseFieldContent();
    UseMasterContent({"FieldMaster"});
    SceneManager::instance()->SetNextScene(SceneManager::Scene::DEBUG_VERIFICATION);
    REQUIRE(game.Until([] { return Game::Find<VerificationScene>(); }));
    game.StepFrames(10);
    VerificationScene& scene = *Game::Find<VerificationScene>();
    const auto log = [&] { return scene.log_text_mesh->text; };
    // Waits for a text to appear in the log. The log is read again on every try, since it grows
    // while objects load.
    const auto has = [&](const char* text) {
        return game.Until([&] { return log().find(text) != std::string::npos; });
    };
    const auto loaded = [&] { return scene.object_parent->Children().size(); };

    const auto& character = scene.rows.at(0);
    // The amount starts at 0 and must not become negative.
    game.fingers.Click(*character.minus);
    CHECK(character.param->text == "追加する数:0");
    // Eleven clicks lead to "p:11" in the log and eleven children under the parent. The position
    // of the last one pins down how the objects are laid out.
    for (int i = 0; i < 11; ++i)
        game.fingers.Click(*character.plus);
    game.fingers.Click(*character.action);
    REQUIRE(has("character⇒p:11 t:"));
    CHECK(loaded() == 11);
    CHECK(scene.object_parent->Children().back()->transform.LocalPosition() == glm::vec3(-5, 0, -4));
    game.fingers.Click(*character.enable);
    game.fingers.Click(*character.disable);
    // Unloading is logged as a memory line, and by then the characters must be gone from the
    // parent.
    REQUIRE(has("character⇒mem:"));
    CHECK(loaded() == 0);

    game.fingers.Click(*scene.rows.at(1).action);
    REQUIRE(has("name:Field/Sakuramachi"));
    game.fingers.Click(*scene.rows.at(1).disable);
    REQUIRE(has("map⇒mem:"));
    CHECK_FALSE(engine::Scene::FindOpen("Field/Sakuramachi"));
    game.fingers.Click(*scene.rows.at(2).action);
    // An amount of 0 is still a valid run: it loads nothing but must write its line all the same.
    REQUIRE(has("parts⇒p:0 t:"));
    game.fingers.Click(*scene.rows.at(2).disable);
    REQUIRE(has("parts⇒mem:"));
    game.fingers.Click(*scene.rows.at(3).action);
    REQUIRE(has("bg chara⇒p:0 t:"));
    game.fingers.Click(*scene.rows.at(4).action);
    REQUIRE(has("Label⇒FirstDL"));
    game.fingers.Click(*scene.rows.at(4).enable);
    CHECK(scene.sample->IsActive());
    // The log drops old lines instead of growing without end, so after all these actions it has at
    // most 22 line breaks.
    CHECK(std::ranges::count(log(), '\n') <= 22);

    // The keyboard's keys do the same as the buttons.
    engine::Input::Set("<Keyboard>/2", 1);
    game.StepFrames(2);
    CHECK_FALSE(scene.log->IsActive());
    engine::Input::Set("<Keyboard>/4", 1);
    game.StepFrames(2);
    // The grid has 13 by 13 points, 169 in all, and the object has one more child besides them.
    CHECK(Game::Find<LDToolSetRootPoint>()->object().Children().size() == 1 + 13 * 13);
    engine::Input::Set("<Keyboard>/5", 1);
    game.StepFrames(2);
    CHECK(game.Find<VerificationStats>()->text_mesh->text.starts_with("----- Stats -----\nfps:"));
    // Each click on this button loads the scene of a field (a place in the game's world), and closes the
    // field's scene from the previous click. Leaving the verification scene also closes the field's scene.
    game.fingers.Click(*scene.rows.at(1).action);
    game.StepFrames(5);
    // Counted with one field already open. Two more clicks replace it twice, so the number must
    // come out the same.
    const size_t scenes = engine::Scene::All().size();
    for (int i = 0; i < 2; ++i)
        game.fingers.Click(*scene.rows.at(1).action);
    game.StepFrames(30);
    CHECK(engine::Scene::All().size() == scenes);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TITLE);
    CHECK(game.Until([] { return !Game::Find<VerificationScene>(); }));
    // The field is a scene of its own, so it gets a few frames to close after the verification
    // scene is gone.
    game.StepFrames(5);
    CHECK_FALSE(engine::Scene::FindOpen("Field/Sakuramachi"));
}

TEST_CASE("a grid of points fills the whole box, even if the box is rotated or scaled") {
    engine::Engine engine;
    SceneObject& object = engine::Scene::Open("Grid").Add("Grid");
    auto& volume = object.Add<BoxCollider>();
    auto& tool = object.Add<LDToolSetRootPoint>();
    tool.pointTemplate = AuthoredTemplate::Find("DevTools/RootPoint");
    // Points lie one unit apart around the center, so each side holds half the length rounded
    // down. A length of 3.5 gives 1 per side and 3 in all, 4.0 gives 2 per side and 5 in all, and
    // 0.5 leaves only the center.
    for (const auto& [length, points] : {std::pair(3.5f, 3), {4.0f, 5}, {0.5f, 1}}) {
        volume.size = {length, 1, 0.5f};
        tool.RotePointCreate();
        // The tool runs again on the same object, so this also shows that old points are removed
        // first. The 1 is the child that isn't a point.
        CHECK(int(object.Children().size()) == 1 + points);
        // The first point stands at the positive end. The integer division gives its distance from
        // the center: 3 / 2 is 1, 5 / 2 is 2, 1 / 2 is 0.
        CHECK(object.Children().at(1)->transform.Position().x == float(points / 2));
    }
    // The grid turns with its object, and grows with the scale of the object's parent.
    SceneObject& room = engine::Scene::Open("Room").Add("Room");
    room.transform.SetLocalScale(glm::vec3(2));
    object.SetParent(&room);
    object.transform.SetLocalRotation(glm::angleAxis(glm::half_pi<float>(), glm::vec3(0, 1, 0)));
    // The parent doubles the length from 3.5 to 7. Half of that rounds down to 3, so there are 7
    // points. The quarter turn moves the row from the x axis to the z axis, with the first point
    // at z = 3.
    volume.size = {3.5f, 1, 0.5f};
    tool.RotePointCreate();
    CHECK(object.Children().size() == 1 + 7);
    CHECK(object.Children().at(1)->transform.Position().z == doctest::Approx(3));
}
