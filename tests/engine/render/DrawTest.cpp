#include "engine/Engine.h"
#include "engine/render/Device.h"
#include "engine/render/DrawList.h"

using namespace engine;

namespace {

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

TEST_CASE("shapes, letters, clips and pictures reach the pixels they should") {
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
        list.AddBox({{200, 180}, {80, 80}},
                    {.color = {0, 0, 0, 0.7}, .radius = 40, .outside = Box{{150, 150}, {250, 150}}});
        list.Draw(*Device::Screen());
        CHECK(list.LastCalls() <= 4);

        Pixels pixels = Device::ReadScreen();
        CHECK(pixels.At(120, 100) == glm::u8vec4(255, 255, 255, 255));
        CHECK(pixels.At(120, 21) == glm::u8vec4(255, 0, 0, 255));
        CHECK(pixels.At(21, 21).g < 100);
        CHECK(pixels.At(290, 60) == glm::u8vec4(0, 255, 0, 255));
        CHECK(pixels.At(310, 60).g < 100);
        CHECK(pixels.At(25, 200) == glm::u8vec4(255, 0, 0, 255));
        CHECK(pixels.At(115, 200) == glm::u8vec4(0, 0, 255, 255));
        CHECK(pixels.At(240, 220).b > 2 * pixels.At(160, 160).b);
        Device::SavePng("build/draw.png");
        CHECK(Pixels::FromPng(pixels.ToPng()).bytes == pixels.bytes);
    }
}
