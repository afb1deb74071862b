/*
 * Checks which of several competing lights determines a character's brightness, and how one light
 * fades into the next. Entries with priorities are given to a CharacterLimLight, time is advanced
 * by hand, and the result is read from the property block that the light shares with the test. The
 * last test reads the preset list from the game's content instead.
 */
#include "engine/assets/AssetRef.h"
#include "engine/Engine.h"
#include "game/world/CharacterLimLightData.h"

using namespace solvane;

namespace {

// Creates an entry for a character light. The tests recognise an entry by the light's strength, `power`.
CharacterLimLight::DataRef Entry(float power, int priority, bool loops = true) {
    // The curve is constant, so the strength in the block doesn't depend on the entry's age. The
    // id is the same number, so RemoveLimLightData(20) removes Entry(20, ...).
    return std::make_shared<CharacterLimLight::Data>(
        CharacterLimLight::Data{.priority = priority,
                                .time = 0.5f,
                                .lim_power_curve = Curve::Linear(power, power),
                                .is_loop = loops,
                                .lim_light_id = int(power)});
}

struct Lit {
    std::shared_ptr<Properties> block = std::make_shared<Properties>();
    CharacterLimLight light;
    Lit() {
        light.Init(block, {}, 0.5f);
        // The default has strength 1, so a result of 1 means that no temporary light is left.
        light.SetDefaultLimData(Entry(1, 0));
    }
    float Step(float seconds) {
        light.PlayableUpdate(seconds);
        return block->GetFloat("_LimPower");
    }
    // Waits for the end of a fade, and returns the light's strength.
    float Settle() {
        for (int i = 0; i < 3; ++i)
            Step(0.25f);
        return Step(0.25f);
    }
};

}

TEST_CASE("when a temporary light on a character ends, the light with the next lower priority takes over") {
    Lit lit;
    CHECK_FALSE(lit.light.ChangeLimData(nullptr));
    lit.light.ChangeLimData(Entry(20, 2));
    lit.light.ChangeLimData(Entry(10, 1));
    lit.light.ChangeLimData(Entry(30, 3, false));
    // Entry 10 waits behind stronger priorities and is still known.
    CHECK(lit.light.IsLimLightData(10));
    CHECK(lit.Step(0.25f) == 30);
    CHECK(lit.Step(0.25f) == 30);
    lit.Step(0.25f);
    // Halfway through the fade from 30 to 20 the strength is 25.
    CHECK(lit.Step(0.25f) == doctest::Approx(25));
    CHECK_FALSE(lit.light.IsLimLightData(20));
    CHECK(lit.Settle() == 20);
    lit.light.RemoveLimLightData(20);
    CHECK(lit.Settle() == 10);
    // A new entry replaces an earlier one of the same priority for good.
    lit.light.ChangeLimData(Entry(11, 1, false));
    lit.Step(0.5f);
    lit.Step(0.5f);
    // Entry 11 has ended. A result of 10 would mean that the replaced entry had come back.
    CHECK(lit.Settle() == 1);
}

TEST_CASE("removing a character's light during the light's fade-in restores the default light") {
    Lit lit;
    lit.light.ChangeLimData(Entry(10, 1));
    lit.light.ChangeLimData(Entry(20, 2));
    lit.light.RemoveLimLightData(20);
    lit.Step(0.25f);
    lit.light.RemoveLimLightData(10);
    CHECK(lit.Settle() == 1);
}

TEST_CASE("a looping light on a character repeats the same brightness changes in every loop") {
    Lit lit;
    CharacterLimLight::Data data{.time = 2, .lim_power_curve = Curve::Linear(0, 1)};
    lit.light.ChangeLimData(std::make_shared<CharacterLimLight::Data>(data));
    CHECK(lit.Step(1.5f) == doctest::Approx(0.75));
    // The curve rises from 0 to 1 in 2 s. After 3 s the light shows the end value 1, and the extra
    // second is dropped: the next 0.5 s give 0.5 / 2 = 0.25. If the second were carried over, the
    // result would be 0.75.
    CHECK(lit.Step(1.5f) == 1);
    CHECK(lit.Step(0.5f) == doctest::Approx(0.25));
    // The light holds its own copy of `data`, so this changes just the next entry. A duration of 0
    // must give the end of the curve at once.
    data.time = 0;
    lit.light.ChangeLimData(std::make_shared<CharacterLimLight::Data>(data));
    CHECK(lit.Step(0.1f) == 1);
}

TEST_CASE("if a light preset has no entry for a character's style type, the preset's first entry is used") {
    Engine engine;
    AssetRef<CharacterLimLightDataList> presets("character/CharacterLimLightDataList");
    CHECK(presets->default_data->is_loop);
    auto blue = presets->GetData(3, 2), first = presets->GetData(3, 77);
    CHECK(blue->color.At(0).b > blue->color.At(0).r);
    CHECK(first->color.At(0).r > first->color.At(0).b);
    CHECK(first->lim_light_id == 3);
    CHECK(first == presets->GetData(3, 1));
    // The fallback covers an unknown style type. An unknown preset id gives null, so callers have
    // to check for it.
    CHECK(presets->GetData(77, 1) == nullptr);
}
