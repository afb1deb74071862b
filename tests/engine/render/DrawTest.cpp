/*
 * Draws lists of boxes, glyphs, pictures and wipes and compares single pixels of the result with
 * the expected colours. In each test an engine with pictures is created and stepped, a DrawList is
 * filled and drawn, and the screen is read back last. The screen calls are static, so they work on
 * the engine that is current. Positions are in pixels, and y grows downwards.
 */
#include "engine/Engine.h"
#include "engine/render/DrawList.h"
#include "engine/render/GraphicsDevice.h"

using namespace engine;

namespace {

// Returns the x position after the last glyph, so a caller can check the width of the text.
float Write(DrawList& list, glm::vec2 pen, std::u32string_view text, int size, Color color,
            FontWeight weight = {}) {
    for (char32_t c : text) {
        const Glyph& glyph = Font::Get(c, size, weight);
        list.AddGlyph(pen, glyph, color);
        pen.x += glyph.advance;
    }
    return pen.x;
}

}

TEST_CASE("everything in a draw list is drawn at the right pixels") {
    // The second run creates a new engine after the first one is destroyed, so nothing kept from
    // the first may break the drawing.
    for (int run = 0; run < 2; ++run) {
        Engine engine({.pictures = true, .size = {400, 300}});
        engine.Step();
        DrawList list;
        list.AddBox({{0, 0}, {400, 300}}, {.color = {0.1, 0.12, 0.2, 1}, .bottom = Color(0.2, 0.25, 0.4, 1)});
        list.AddBox({{24, 28}, {200, 100}}, {.color = {0, 0, 0, 0.5}, .radius = 16, .blur = 16});
        list.AddBox({{20, 20}, {200, 100}}, {.color = {1, 1, 1, 1}, .radius = 16});
        list.AddBox({{20, 20}, {200, 100}}, {.color = {1, 0, 0, 1}, .radius = 16, .border = 3});
        float end = Write(list, {40, 80}, U"設定 Ag", 32, {0.1, 0.1, 0.2, 1}, FontWeight::Bold);
        CHECK(end > 140);
        CHECK(end < 180);
        list.PushClip({{250, 20}, {50, 50}});
        list.AddBox({{250, 20}, {100, 100}}, {.color = {0, 1, 0, 1}});
        list.PopClip();
        auto picture = std::make_shared<Picture>(Pixels{{2, 1}, {255, 0, 0, 255, 0, 0, 255, 255}});
        list.AddPicture({{20, 150}, {100, 100}}, picture);
        // The colour fills the outside box except for the rounded box, here a circle around (240,
        // 220). The gradient alone is only slightly bluer there than at (160, 160), so the factor
        // of 2 below needs the darkening.
        list.AddBox({{200, 180}, {80, 80}},
                    {.color = {0, 0, 0, 0.7}, .radius = 40, .outside = Box{{150, 150}, {250, 150}}});
        list.Draw(*GraphicsDevice::Screen());
        // Twelve additions, five of them glyphs, must be merged into at most four draw calls.
        CHECK(list.LastCalls() <= 4);

        Pixels pixels = GraphicsDevice::ReadScreen();
        CHECK(pixels.At(120, 100) == glm::u8vec4(255, 255, 255, 255));
        CHECK(pixels.At(120, 21) == glm::u8vec4(255, 0, 0, 255));
        CHECK(pixels.At(21, 21).g < 100);
        CHECK(pixels.At(290, 60) == glm::u8vec4(0, 255, 0, 255));
        CHECK(pixels.At(310, 60).g < 100);
        CHECK(pixels.At(25, 200) == glm::u8vec4(255, 0, 0, 255));
        CHECK(pixels.At(115, 200) == glm::u8vec4(0, 0, 255, 255));
        CHECK(pixels.At(240, 220).b > 2 * pixels.At(160, 160).b);
        GraphicsDevice::SavePng("build/draw.png");
        CHECK(Pixels::FromPng(pixels.ToPng()).bytes == pixels.bytes);
    }
}

TEST_CASE("drawing a render target as a picture doesn't flip or recolour the target's contents") {
    Engine engine({.pictures = true, .size = {200, 100}});
    engine.Step();
    DrawList list;
    auto drawn = Picture::Target({50, 50});
    // Over the white box below, half-transparent white must stay 255. If the colour were
    // multiplied by its alpha a second time, it would be about 191.
    list.AddBox({{0, 0}, {50, 25}}, {.color = {1, 1, 1, 0.5}});
    list.AddBox({{0, 25}, {50, 25}}, {.color = {0, 0, 1, 1}});
    list.Draw(*drawn);

    constexpr Color white = {1, 1, 1, 1};
    list.AddBox({{0, 0}, {200, 100}}, {.color = white});
    list.AddPicture({{0, 0}, {50, 50}}, drawn);
    // The texture coordinates reach 2 over 100 pixels, so the picture appears at its own size of
    // 50 pixels, and the same rows can be checked at x = 25 and x = 110.
    list.AddTriangles(
        std::array<DrawVertex, 3>{
            {{{100, 0}, {0, 0}, white}, {{200, 0}, {2, 0}, white}, {{100, 100}, {0, 2}, white}}},
        std::array<uint16_t, 3>{0, 1, 2}, drawn);
    // The clip runs from 60.3 to 80.3 and is rounded to the whole rows 60 to 79.
    list.PushClip({{0, 60.3f}, {50, 20}});
    list.AddBox({{0, 0}, {200, 100}}, {.color = {1, 0, 0, 1}});
    list.PopClip();
    list.Draw(*GraphicsDevice::Screen());
    Pixels pixels = GraphicsDevice::ReadScreen();
    for (int x : {25, 110}) {
        CHECK(pixels.At(x, 10) == glm::u8vec4(255, 255, 255, 255));
        CHECK(pixels.At(x, 40) == glm::u8vec4(0, 0, 255, 255));
    }
    for (auto [y, inside] : {std::pair(59, false), {60, true}, {79, true}, {80, false}})
        CHECK((pixels.At(25, y).g == 0) == inside);
}

TEST_CASE("a glyph stays intact when hundreds of other glyphs are loaded") {
    Engine engine({.pictures = true, .size = {100, 100}});
    engine.Step();
    DrawList list;
    list.AddGlyph({0, 88}, Font::Get(U'■', 100), {1, 1, 1, 1});
    // The list already refers to the square when these glyphs are loaded, and is drawn only
    // afterwards.
    for (char32_t c = 0x4e00; c < 0x4e00 + 600; ++c)
        Font::Get(c, 100);
    list.Draw(*GraphicsDevice::Screen());
    Pixels pixels = GraphicsDevice::ReadScreen();
    for (int at = 20; at < 80; ++at)
        CHECK(pixels.At(at, at) == glm::u8vec4(255, 255, 255, 255));
}

TEST_CASE("a wipe transition begins where the mask image is darkest") {
    Engine engine({.pictures = true, .size = {400, 100}});
    engine.Step();
    // The mask's red values are 0.2 and 0.8, so at 0.5 the wipe covers only the left side.
    auto mask = std::make_shared<Picture>(Pixels{{2, 1}, {51, 0, 0, 255, 204, 0, 0, 255}});
    for (auto [covered, left, right] : {std::tuple(0.0f, 0, 0), {0.5f, 255, 0}, {1.0f, 255, 255}}) {
        CAPTURE(covered);
        DrawList list;
        list.AddBox({{0, 0}, {400, 100}}, {.color = {0, 0, 0, 1}});
        list.AddWipe({{0, 0}, {400, 100}}, mask, {1, 1, 1, 1}, covered);
        list.Draw(*GraphicsDevice::Screen());
        Pixels pixels = GraphicsDevice::ReadScreen();
        CHECK(pixels.At(20, 50).r == left);
        CHECK(pixels.At(380, 50).r == right);
    }
}

TEST_CASE("two engines that run at the same time draw to separate screens") {
    Engine red({.pictures = true, .size = {20, 10}}), blue({.pictures = true, .size = {30, 10}});
    auto paint = [](Engine& engine, Color color) {
        // Blue was created last, so the step must make red current again before the screen is
        // used.
        engine.Step();
        DrawList list;
        list.AddBox({{0, 0}, {30, 10}}, {.color = color});
        list.Draw(*GraphicsDevice::Screen());
    };
    paint(red, {1, 0, 0, 1});
    paint(blue, {0, 0, 1, 1});
    red.MakeCurrent();
    CHECK(GraphicsDevice::ReadScreen().size == glm::ivec2(20, 10));
    CHECK(GraphicsDevice::ReadScreen().At(5, 5) == glm::u8vec4(255, 0, 0, 255));
    blue.MakeCurrent();
    CHECK(GraphicsDevice::ReadScreen().At(25, 5) == glm::u8vec4(0, 0, 255, 255));
}
