#include "engine/core/Random.h"
#include "tests/support/GachaAnimation.h"
#include "tests/support/Gallery.h"

using namespace solvane;

// An empty scene in place of the menu, which hides itself during the animation.
static const AuthoredScene below("Exhibit/BelowDraw", [](Scene&) {});

struct Moment {
    const char *shot, *name;
    // Frames between the beginning of the camera shot `shot` and the screenshot.
    int frames = 0;
};

static void Watch(Gallery& gallery, const std::vector<int>& styles, std::initializer_list<Moment> pictures) {
    // `visit` is set by the test that presses every button. That test doesn't need this exhibit, because
    // the animation continues without a button.
    if (gallery.visit) return;
    const ShownScene shown(gallery, "Exhibit/BelowDraw");
    // The animation hints at the rarity of the drawn styles, and chooses these hints at random. Use a fixed
    // seed, so that the screenshots show the same hints in every run.
    Random::Seed(2);
    GachaAnimation show(gallery.game, styles);
    for (const auto& [shot, name, frames] : pictures) {
        REQUIRE(show.TapTo(shot));
        gallery.game.StepFrames(frames);
        gallery.Take(name);
    }
}

static const Exhibit r("draw-r", [](Gallery& gallery) {
    Watch(gallery, {1001},
          {{"Gacha_1_1", "waits"}, {"Gacha_2_1", "hint"}, {"Gacha_7_3", "light"}, {"Gacha_10_1", "stands"}});
});
static const Exhibit sr("draw-sr", [](Gallery& gallery) {
    Watch(gallery, {3001}, {{"Gacha_4_1", "answer"}, {"Gacha_7_2", "comes"}, {"Gacha_10_1", "stands"}});
});
static const Exhibit ur("draw-ur", [](Gallery& gallery) {
    Watch(gallery, {4001},
          {{"Gacha_2_1", "hint"},
           {"Gacha_6_1", "halt"},
           {"Gacha_9_1", "line"},
           {"Gacha_09_02 _TL_c401_4001", "entrance", 70},
           {"Gacha_10_1", "stands"}});
});
static const Exhibit ten("draw-ten", [](Gallery& gallery) {
    Watch(gallery, {1001, 2002, 2001, 1001, 1002, 2002, 3001, 1001, 2002, 2001},
          {{"Gacha_7_1", "lights"}, {"Gacha_09_02 _TL_c102_1002", "entrance", 70}, {"Gacha_10_1", "stands"}});
});
