/*
 * Feeds invented frame loads to DynamicResolution and checks the samples and the scale that it
 * chooses. No frame is rendered: each test creates an Engine first, gets the object through the
 * static Get, and then adds the loads one frame at a time.
 */
#include "engine/render/DynamicResolution.h"
#include "engine/Engine.h"
#include "engine/render/GraphicsDevice.h"

using namespace engine;

// Counts 60 frames per second, so AddFrames(1.5, 10) adds the load 1.5 600 times.
static void AddFrames(double load, int seconds) {
    for (int frame = 0; frame < seconds * 60; ++frame)
        DynamicResolution::Get().Add(load);
}

TEST_CASE("the resolution drops while frames are slow, and rises again when frames are fast") {
    // Pairs of a quality setting and the smallest scale that slow frames may lead to at that
    // quality.
    const std::pair<int, float> smallest[] = {{0, 0.5f}, {1, 0.75f}, {2, 1}};
    for (auto [quality, scale] : smallest) {
        Engine engine;
        GraphicsDevice::SetQuality(quality);
        DynamicResolution& resolution = DynamicResolution::Get();
        // A single long frame doesn't reduce the samples per pixel, which would drop before the resolution.
        resolution.Add(100);
        AddFrames(0.5, 1);
        CHECK(resolution.CurrentStep().samples == 4);
        AddFrames(1.5, 10);
        CHECK(resolution.CurrentStep().samples == 1);
        CHECK(resolution.CurrentStep().scale == scale);
        AddFrames(1, 60);
        CHECK(resolution.CurrentStep().samples == 4);
        CHECK(resolution.CurrentStep().scale == 1);
    }
}

TEST_CASE("a resolution that was too slow for the machine is retried less and less often") {
    Engine engine;
    DynamicResolution& resolution = DynamicResolution::Get();
    int tries = 0;
    for (int frame = 0; frame < 60 * 600; ++frame) {
        const int before = resolution.CurrentStep().samples;
        // More than one sample is always too slow here and one sample is fast enough, so each rise
        // is followed by a drop.
        resolution.Add(before > 1 ? 2 : 0.9);
        tries += resolution.CurrentStep().samples > before;
    }
    CHECK(tries >= 3);
    CHECK(tries < 10);
}

TEST_CASE("at unplayable frame rates the resolution drops at once, even below the quality setting's limit") {
    Engine engine;
    DynamicResolution& resolution = DynamicResolution::Get();
    for (int frame = 0; frame < 10; ++frame)
        resolution.Add(6);
    CHECK(resolution.CurrentStep().scale == 0.75f);
    for (int frame = 0; frame < 10; ++frame)
        resolution.Add(3);
    CHECK(resolution.CurrentStep().scale == 0.5f);
}
