#include "game/world/AutoBlink.h"

#include "engine/Engine.h"
#include "engine/scene/Scene.h"

using namespace solvane;

namespace {

struct Eyes final : Behaviour, BlendShapes {
    float weight = 0;
    int BlendShapeCount() const override { return 1; }
    int BlendShapeIndex(std::string_view name) const override { return name == "blink" ? 0 : -1; }
    float BlendShapeWeight(int) const override { return weight; }
    void SetBlendShapeWeight(int, float value) override { weight = value; }
};

struct Blinking {
    Engine engine;
    SceneObject& face = Scene::Open("Face").Add("Face");
    Eyes& eyes = face.Add<Eyes>();
    AutoBlink& blink = face.Add<AutoBlink>();

    // A blink closes the eyes within one second, and opens them within another.
    explicit Blinking(float consecutiveRatio) {
        AutoBlinkData data;
        data.autoBlinkCurveDatas = {{"blink", {{{0, 0}, {1, 1}, {2, 0}}}}, {"wings", {{{0, 1}}}}};
        data.intervalMin = data.intervalMax = 4;
        data.consecutiveRatio = consecutiveRatio;
        data.consecutiveInterval = 1;
        blink.Initialize(std::make_shared<AutoBlinkData>(data));
        blink.SetFaceMeshRenderer(&eyes);
        blink.StartBlink();
    }

    // Lets `seconds` seconds pass, and returns the eyelids' weight after each second: 0 is open, 100 closed.
    std::vector<int> Watch(int seconds) {
        std::vector<int> weights;
        for (int i = 0; i < seconds; ++i) {
            engine.Step(1);
            blink.ManualUpdate(1);
            weights.push_back(int(eyes.weight));
        }
        return weights;
    }
};

}

TEST_CASE("a character blinks once or twice every few seconds") {
    const std::vector<int> once = {0, 0, 0, 0, 100, 0}, twice = {0, 0, 0, 0, 100, 0, 0, 100, 0};
    {
        Blinking single(0);
        CHECK(single.Watch(6) == once);
        CHECK(single.Watch(6) == once);
    }
    Blinking often(2);
    CHECK(often.Watch(9) == twice);
    // A single blink must follow the double blink. Only then can the eyes blink twice again.
    CHECK(often.Watch(6) == once);
    CHECK(often.Watch(9) == twice);
}

TEST_CASE("eyes blink automatically or on command, and stay open while blinking is disabled") {
    Blinking face(0);
    face.blink.SetAutoBlinkEnabled(true);
    // Watch also calls ManualUpdate, which must not make automatic blinking twice as fast.
    CHECK(face.Watch(5) == std::vector<int>{0, 0, 0, 0, 100});
    face.blink.SetAutoBlinkEnabled(false);
    CHECK(face.eyes.weight == 0);
    CHECK(face.Watch(5).back() == 100);
    face.blink.SetBlinkEnabled(false);
    CHECK(face.Watch(8) == std::vector<int>(8, 0));
    face.blink.SetBlinkEnabled(true);
    face.blink.SetAutoBlinkEnabled(true);
    face.blink.timeScale = 0;
    CHECK(face.Watch(8) == std::vector<int>(8, 0));
}
