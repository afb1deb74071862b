/*
 * Collects the boxes and glyphs of a grid of cells in one DrawList and draws them once per
 * iteration, so building the list is timed along with drawing it.
 */
#include "engine/Engine.h"
#include "engine/render/DrawList.h"
#include "engine/render/GraphicsDevice.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

using namespace engine;

// Measures drawing the shapes of a list screen, without a window: 200 cells, each with a shadow, an icon and
// a line of text.
static void DrawCells(benchmark::State& state) {
    Engine engine({.pictures = true, .size = {1280, 720}});
    engine.Step();
    DrawList list;
    for (auto _ : state) {
        for (int i = 0; i < 200; ++i) {
            // Ten columns and twenty rows fill the picture: cell 199 starts at (1152, 684), and
            // its box ends at (1277, 717), within 1280 × 720.
            glm::vec2 at(float(i % 10) * 128, float(i / 10) * 36);
            Box cell{at + 3.0f, {122, 30}};
            list.AddBox(cell, {.color = {0, 0, 0, 0.3}, .radius = 6, .blur = 6});
            list.AddBox(cell, {.color = {1, 1, 1, 1}, .bottom = Color(0.9, 0.9, 1, 1), .radius = 6});
            list.AddBox({at + 7.0f, {22, 22}}, {.color = {0.3, 0.5, 1, 1}, .radius = 11});
            glm::vec2 pen = at + glm::vec2(34, 23);
            for (char32_t c : std::u32string_view(U"経験値の巻物 12")) {
                const Glyph& glyph = Font::Get(c, 12);
                list.AddGlyph(pen, glyph, {0.1, 0.1, 0.2, 1});
                pen.x += glyph.advance;
            }
        }
        list.Draw(*GraphicsDevice::Screen());
        // Without this wait, the time would leave out drawing that OpenGL has queued but not
        // finished.
        glFinish();
    }
    GraphicsDevice::SavePng("build/cells.png");
}
BENCHMARK(DrawCells)->Unit(benchmark::kMillisecond);
