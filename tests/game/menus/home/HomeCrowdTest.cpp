/*
 * Places background figures in a street and checks how they change pictures. Stand creates a
 * figure, Play advances the engine in steps of 0.1 seconds, and Shown lists the images that are
 * enabled at that moment.
 */
#include "engine/ui/SpriteAtlas.h"
#include "game/menus/home/HomeBackgroundMobController.h"
#include "tests/support/GameState.h"

using namespace solvane;

namespace {

struct Street {
    GameState state;
    SceneObject& root = Scene::Open("Street").Add("Root");
    std::vector<Sprite> sprites;

    HomeBackgroundMob& Stand(size_t pictures) {
        // The shared list only grows, so create figures in rising order of pictures: Stand(1)
        // after Stand(4) would pass four.
        while (sprites.size() < pictures)
            sprites.push_back(Paint({.width = int(4 + sprites.size())}));
        auto& mob =
            AuthoredTemplate::Find("Home/CrowdFigure")->Instantiate(root).GetRequired<HomeBackgroundMob>();
        mob.Initialize({.showTime = 2, .offset = {30, 0}}, sprites);
        return mob;
    }
    void Play(double seconds) {
        // The small tolerance keeps rounding errors from adding a step, so 0.2 seconds are two
        // steps.
        for (double end = Time::Now() + seconds; Time::Now() < end - 1e-6;)
            state.engine.Step(0.1);
    }
};

// The visible images, from the back to the front.
std::vector<const Image*> Shown(const HomeBackgroundMob& mob) {
    std::vector<const Image*> shown;
    for (const auto& image : mob.object().GetAllInChildren<Image>())
        if (image->Enabled()) shown.push_back(image.Get());
    return shown;
}

}

TEST_CASE("on the home screen, background characters with several pictures cross-fade between the pictures") {
    Street street;
    const HomeBackgroundMob &alone = street.Stand(1), &busy = street.Stand(4);
    CHECK(Rect::Of(busy.object())->position.x == 30);
    street.Play(0.2);
    const Picture* before = nullptr;
    for (int change = 0; change < 8; ++change) {
        const auto one = Shown(busy);
        REQUIRE(one.size() == 1);
        CHECK(one[0]->sprite.picture.get() != before);
        CHECK(one[0]->color.a == 1);
        before = one[0]->sprite.picture.get();
        // Waits for the start of the next fade, so the samples below fall inside it.
        while (Shown(busy).size() == 1)
            street.Play(0.1);
        street.Play(0.2);
        const auto both = Shown(busy);
        REQUIRE(both.size() == 2);
        // The new picture fades in behind the old one.
        CHECK(both[1]->sprite.picture.get() == before);
        CHECK(both[0]->color.a + both[1]->color.a == doctest::Approx(1));
        // Lets the fade end, so the next pass starts with one image.
        street.Play(0.5);
        CHECK(Shown(alone).size() == 1);
    }
}
