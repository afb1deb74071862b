/*
 * Tests how the result of a gacha draw is presented: first the choice of hints for a list of
 * rarities, which needs no running game, then the animation itself. The animation tests start a
 * Game and a GachaAnimation with a list of style ids, then take turns stepping frames or tapping
 * and reading the current shot. Menu() becomes null once the animation is over, and the loops use
 * that as their end condition.
 */
#include "engine/ui/Label.h"
#include "game/menus/gacha/GachaHints.h"
#include "game/menus/gacha/GachaMoveNameTag.h"
#include "game/ui/CustomButton.h"
#include "tests/support/GachaAnimation.h"

using namespace solvane;

TEST_CASE("the hints of a gacha draw never promise a higher rarity than the result") {
    constexpr int R = GachaHints::R, SR = GachaHints::SR, UR = GachaHints::UR;
    // In each table only one hint has a weight, so that the choice isn't random.
    const std::vector<GachaHints::RatioData> low = {{2, SR, {1}}, {2, UR, {1}}, {4, SR, {1}},
                                                    {4, UR, {1}}, {7, SR, {1}}, {7, UR, {0, 1}}};
    std::vector<GachaHints::RatioData> sign = low;
    // Index 3 is the row {4, UR}. Its weight moves from the first entry to the second, and the
    // cases that use this table expect sky pattern 2 instead of 1.
    sign[3].table = {0, 1};
    struct Case {
        const char* name;
        std::vector<GachaHints::RatioData> ratios;
        std::vector<int> rarities, lights, promotions;
        int sky = 1;
    };
    for (const Case& c : std::vector<Case>{
             {"only R needs no tables", {}, {R, R, R}, {R, R, R}, {1, 0, 0}},
             {"without tables lights are true", {}, {R, UR, SR}, {R, UR, SR}, {1, 1, 0}},
             {"three SR lights may be lower", low, {SR, SR, SR, SR, R}, {R, R, R, SR, R}, {4, 4, 4, 0, 0}},
             {"UR lights may be lower", low, {UR, R}, {SR, R}, {6, 0}},
             {"the first UR keeps the promise", sign, {SR, UR, UR}, {R, UR, SR}, {4, 1, 6}, 2},
             {"so does whoever is alone", sign, {UR}, {UR}, {1}, 2}}) {
        INFO(c.name);
        const GachaHints hints(c.ratios, c.rarities);
        CHECK(hints.flow_4_pattern == c.sky);
        CHECK(hints.style_rarity_list == c.lights);
        for (size_t i = 0; i < c.rarities.size(); ++i)
            CHECK(hints.PromotionPattern(i) == c.promotions[i]);
    }
}

TEST_CASE("the animation of a gacha draw shows every character style that the player has won") {
    Game game;
    GachaAnimation show(game, {1001, 4001, 1001});
    std::vector<std::string> names;
    // The condition also does the work: each poll looks for a name tag, records the name and taps.
    // If a tap left the tag in place, the next poll would record the same name again and the
    // comparison at the end would fail.
    REQUIRE(game.Until([&] {
        if (!show.Menu()) return true;
        // The character stays until the player taps.
        if (const auto* tag = Game::Find<GachaMoveNameTag>()) {
            names.push_back(tag->_character_name_label->text);
            game.StepFrames(200);
            CHECK(show.Shot() == "Gacha_10_1");
            show.Tap();
        }
        return false;
    }));
    CHECK(fmt::format("{}", fmt::join(names, " ")) == "ハル ミオ ハル");
}

TEST_CASE("a tap always skips to the next scene in the animation of a gacha draw") {
    Game game;
    GachaAnimation show(game, {1001, 4001});
    // Wait until the opening transition no longer covers the screen.
    game.StepFrames(20);
    std::vector<std::string> shots;
    while (show.Menu()) {
        shots.push_back(show.Shot());
        show.Tap();
        // Each shot lasts longer than these 50 frames, so if the shot ends here, the tap has ended it.
        for (int frame = 0; frame < 50 && show.Shot() == shots.back(); ++frame)
            game.StepFrames(1);
        REQUIRE(show.Shot() != shots.back());
    }
    CHECK(shots.size() >= 12);
    CHECK(shots.back() == "Gacha_10_1");
}

TEST_CASE("the skip button ends the animation of a gacha draw at any time") {
    Game game;
    const char* when = nullptr;
    // doctest runs the whole test case once per subcase, so each run sets the shot once and starts
    // a new animation.
    SUBCASE("the animation has just begun") { when = "Gacha_1_1"; }
    SUBCASE("the animation shows a UR character in close-up") { when = "Gacha_9_1"; }
    SUBCASE("the animation shows the name of a drawn character") { when = "Gacha_10_1"; }
    GachaAnimation show(game, {4001, 1001});
    REQUIRE(show.TapTo(when));
    // Wait until the opening transition no longer covers the button.
    game.StepFrames(20);
    game.fingers.Click(*show.Menu()->_skip_button);
    for (int frame = 0; frame < 30 && show.Menu(); ++frame) {
        // As long as the menu is still there, the shot must stay the same: skipping has to end the
        // animation directly, not run through the remaining scenes.
        CHECK(show.Shot() == when);
        game.StepFrames(1);
    }
    CHECK(game.Until([&] { return !show.Menu(); }));
}
