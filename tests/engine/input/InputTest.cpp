#include "engine/input/Input.h"
#include "engine/Engine.h"
#include "engine/files/Json.h"
#include "engine/input/InputActions.h"

using namespace engine;

namespace {

const char* asset = R"json({"name": "Test", "maps": [{"name": "Main",
    "actions": [{"name": "Take", "type": "Button"}, {"name": "Move", "type": "Value"}, {"name": "Team", "type": "Button"}],
    "bindings": [
        {"action": "Take", "path": "<Keyboard>/#(Z)"
},
        {"action": "Take", "path": "<Gamepad>/buttonWest", "id": "one"},
        {"action": "Move", "path": "2DVector", "isComposite": true},
        {"action": "Move", "name": "up", "path": "<Keyboard>/w", "isPartOfComposite": true},
        {"action": "Move", "name": "right", "path": "<Keyboard>/d", "isPartOfComposite": true},
        {"action": "Move", "path": "<Gamepad>/leftStick", "processors": "StickDeadzone"},
        {"action": "Team", "path": "OneModifier", "isComposite": true},
        {"action": "Team", "name": "modifier", "path": "<Gamepad>/rightTrigger", "isPartOfComposite": true},
        {"action": "Team", "name": "binding", "path": "<Gamepad>/dpad/up", "isPartOfComposite": true}]
}]
})json";
}

TEST_CASE("actions tell when they begin, change and end, whichever device does it") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    std::string heard;
    for (auto& action : actions->Map("Main"))
        action->changed.Add([&](const ActionContext& context) {
            heard += fmt::format("{}{} ", context.action.name, int(context.phase));
        });
    auto after = [&](std::string_view control, float value) {
        Input::Set(control, value);
        engine.Step();
        return std::exchange(heard, "");
    };
    CHECK(after("<Keyboard>/z", 1) == "");
    actions->SetMapEnabled("Main", true);
    CHECK(after("<Keyboard>/z", 1) == "Take1 Take2 ");
    CHECK(after("<Gamepad>/buttonWest", 1) == "");
    CHECK(after("<Keyboard>/z", 0) == "");
    CHECK(after("<Gamepad>/buttonWest", 0) == "Take3 ");

    CHECK(after("<Keyboard>/w", 1) == "Move1 Move2 ");
    CHECK(after("<Keyboard>/d", 1) == "Move2 ");
    CHECK(actions->Find("Move")->Value().x == doctest::Approx(0.7071));
    CHECK(after("<Gamepad>/dpad/up", 1) == "");
    CHECK(after("<Gamepad>/rightTrigger", 1) == "Team1 Team2 ");
    actions->SetMapEnabled("Main", false);
    CHECK(heard == "Move3 Team3 ");
}

TEST_CASE("a player's own buttons survive as text") {
    Engine engine;
    auto actions = Make<InputActions>(FromJson<ActionAssetData>(asset));
    actions->SetMapEnabled("Main", true);
    actions->Find("Take")->bindings[1].overridePath = "<Gamepad>/buttonNorth";
    std::string saved = actions->SaveOverrides();
    CHECK(
        saved ==
        R"({"bindings":[{"action":"Main/Take","id":"one","path":"<Gamepad>/buttonNorth","interactions":"null","processors":"null"}]})");
    actions->RemoveOverrides();
    CHECK(actions->SaveOverrides() == R"({"bindings":[]})");
    actions->LoadOverrides(saved);
    Input::Set("<Gamepad>/buttonNorth", 1);
    engine.Step();
    CHECK(actions->Find("Main/Take")->IsPressed());
    CHECK(Input::LastDevice() == "Gamepad");
}
