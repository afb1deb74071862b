/*
 * Starts twenty battle effects at once in a grid and joins three screen pictures into one tall
 * sheet. The effects run freely between the pictures, so the sheet shows them early, in the middle
 * and late. The test fails if an effect is missing or an error is logged.
 */
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/scene/Template.h"
#include "tests/support/GameState.h"

using namespace solvane;

// Draws the effects listed below side by side, at three moments after their start.
TEST_CASE("all battle effects can be drawn on a sheet of pictures without errors") {
    GameState state({}, {.pictures = true, .size = {1400, 660}});
    LoggedErrors errors;
    Scene& scene = Scene::Open("Effects");
    auto& camera = scene.Add("Camera").Add<Camera>();
    camera.background = ParseColor("#28324A");
    camera.orthographic = true;
    camera.orthographicSize = 3.3f;
    camera.transform().SetLocalPosition({0, 0, 20});
    camera.transform().LookAt({0, 0, 0});
    int count = 0;
    for (const char* name :
         {"HitLight",   "HitHeavy",   "HitCritical", "Guard",  "GuardBreak", "Charge", "ChargeComplete",
          "Shockwave",  "Dash",       "Special",     "Swoon",  "Injured",    "Anger",  "AngerEnd",
          "SuperArmor", "Invincible", "Buff",        "Debuff", "Heal",       "Revival"}) {
        const auto effect = AuthoredTemplate::Find(fmt::format("Effect/Battle/{}", name));
        REQUIRE_MESSAGE(effect, name);
        // Seven effects fit in a row. The tenth has `count` 9, so it is in column 2 of row 1, at x
        // = 2 and y = 0. x falls from 6 because the camera looks along -Z.
        effect->Instantiate(scene).transform.SetLocalPosition(
            {6 - 2.0f * float(count % 7), 2.2f - 2.2f * float(count / 7), 0});
        ++count;
    }
    Pixels sheet;
    for (int frame = 1; frame <= 36; ++frame) {
        state.engine.Step();
        if (frame != 5 && frame != 14 && frame != 36) continue;
        const Pixels picture = GraphicsDevice::ReadScreen();
        // All pictures have the same width, so appending the bytes stacks them. Three pictures of
        // 660 rows give 1980 rows.
        sheet.size = {picture.size.x, sheet.size.y + picture.size.y};
        sheet.bytes.insert(sheet.bytes.end(), picture.bytes.begin(), picture.bytes.end());
    }
    WriteFile("build/gallery/effects.png", sheet.ToPng());
    CHECK(errors.texts.empty());
}
