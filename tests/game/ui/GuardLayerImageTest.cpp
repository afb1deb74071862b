/*
 * Places a black guard over a scene with two buttons and checks that only the target button can
 * still be pressed, while other clicks are reported as refused. After SetTargetObject or a change
 * of the margin, a frame must pass before the hole is up to date. The final check reads pixels
 * from the rendered screen, so the engine runs with pictures on.
 */
#include "game/ui/GuardLayerImage.h"
#include "engine/Engine.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/ui/Build.h"
#include "engine/ui/Controls.h"
#include "tests/support/Fingers.h"

using namespace solvane;

TEST_CASE("highlighting a control darkens and disables everything around the control") {
    Engine engine({.pictures = true, .size = {400, 400}});
    Button *round = nullptr, *other = nullptr;
    GuardLayerImage* guard = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        auto& screen = ui::Screen(scene, "Screen");
        ui::Fill(screen, "Ground", Color(1)).hittable = false;
        // The left half of the button's picture is transparent.
        Pixels half{{2, 1}, {255, 0, 0, 0, 255, 0, 0, 255}};
        auto& picture = ui::Picture(screen, "Round", {400, 400}, {std::make_shared<Picture>(half)});
        round = &picture.object().Add<Button>();
        other = &ui::PushButton(screen, "Other", "OK");
        Rect::Of(other->object())->AnchorAt({0, 0}, {0, 0}, {20, 20});
        guard = &ui::Area(screen, "Guard").object().Add<GuardLayerImage>();
        guard->color = {0, 0, 0, 1};
    });
    int presses = 0, refusals = 0;
    for (Button* button : {round, other})
        button->clicked.Add([&] { ++presses; });
    guard->onClickAction.Add([&] { ++refusals; });
    Fingers fingers(engine);
    engine.Step();
    fingers.Click(*other);
    CHECK(presses == 1);

    guard->SetTargetObject(&round->object());
    engine.Step();
    fingers.Click(*round);
    CHECK(presses == 2);
    fingers.Click(*other);
    CHECK(presses == 2);
    CHECK(refusals == 1);
    const glm::vec2 middle = glm::vec2(400) / 2.0f, size = guard->hole.size;
    guard->margin = {10, 0};
    engine.Step();
    // The margin applies on both sides, so 10 units make the hole 20 wider.
    CHECK(guard->hole.size.x == doctest::Approx(size.x + 20));

    const Pixels screen = GraphicsDevice::ReadScreen();
    const auto at = [&](float x) { return screen.At(int(middle.x + x), int(middle.y)); };
    // The opaque right half of the button stays bright. Behind the transparent left half the
    // ground is white, so a dark pixel there shows that the hole follows the picture's shape and
    // not its rectangle.
    CHECK(at(40).r > 200);
    CHECK(at(-40).r < 50);
    CHECK(at(-190).r < 50);
}
