/*
 * Drives a real banner list in a test scene and checks how time, arrows, flicks and the wheel turn
 * its pages, and which banner a tap chooses. The fixture waits for the UI camera, creates the list
 * from its authored template and collects the chosen indices. Tests fill the list with Show, send
 * input, let frames pass so that scrolling can end, and then read the page. The last test calls
 * the repeat calculation directly, without a scene.
 */
#include "engine/ui/Build.h"
#include "game/core/UIManager.h"
#include "game/ui/BannerList.h"
#include "tests/support/Game.h"

using namespace solvane;

namespace {

struct Carousel {
    Game game;
    BannerList* list = nullptr;
    std::vector<int> chosen;

    Carousel() {
        REQUIRE(game.Until([] { return UIManager::instance() && UIManager::instance()->uiCamera(); }));
        auto& screen = ui::Screen(Scene::Open("test", nullptr), "Screen", 900).object();
        list = &AuthoredTemplate::Find("UI/Common/BannerList")->Instantiate(screen).GetRequired<BannerList>();
        game.StepFrames(1);
    }
    // Can be called again to replace the banners of a list in use. `chosen` isn't cleared here, so
    // choices add up over several calls.
    void Show(int count) {
        BannerList::Banners banners(size_t(count), BannerMasterData{.banner_image_id = "Banner_Info_1"});
        game.Run(list->Initialize(banners, [this](int index, auto&) { chosen.push_back(index); }));
        game.StepFrames(2);
    }
    int Page() { return list->GetIndex(); }
    // Whether the list shows one banner, rather than parts of two.
    bool Rests() {
        // Looks up the cell one unit past the scroll position, so that a place just before a
        // cell's start, such as 299.8 for a start of 300, still finds that cell. The tolerance
        // then accepts the difference of 0.2.
        const RecyclingList& scroller = *list->_scroller;
        const float place = scroller.ScrollPosition();
        return std::abs(scroller.CellStart(scroller.GetCellIndexAt(place + 1)) - place) < 0.5f;
    }
    // Swipes over the banners, with a last move of `last` pixels, and then waits for `rest` frames.
    void Flick(float last, int rest = 30) {
        glm::vec2 at = Fingers::MiddleOf(list->object());
        game.fingers.Press(at);
        game.fingers.Press(at + glm::vec2(last * 8, 0));
        game.fingers.Press(at + glm::vec2(last * 9, 0));
        game.fingers.Move(at + glm::vec2(last * 10, 0), false);
        game.StepFrames(rest);
    }
};

}

TEST_CASE("the banner list turns its pages by itself, by arrows and by flicks, and wraps around") {
    Carousel carousel;
    carousel.Show(2);
    // Two banners are repeated to four cells, so the page number can go past 1 before it wraps.
    CHECK(carousel.list->GetNumberOfCells(*carousel.list->_scroller) == 4);
    CHECK(carousel.Page() == 0);
    carousel.game.StepFrames(60 * 3 + 30);
    CHECK(carousel.Page() == 1);
    carousel.game.fingers.Click(*carousel.list->_rightButton);
    carousel.game.StepFrames(30);
    CHECK(carousel.Page() == 2);
    // An arrow button also reacts to taps above it, beside the banner.
    const Rect& arrow = *Rect::Of(carousel.list->_leftButton->object());
    carousel.game.fingers.Click(arrow.ToScreen() * glm::vec3(arrow.ActualSize().x / 2, -60, 1));
    carousel.game.StepFrames(30);
    CHECK(carousel.Page() == 1);
    carousel.Flick(5);
    CHECK(carousel.Page() == 0);
    carousel.Flick(-5);
    carousel.Flick(-5);
    carousel.Flick(-5);
    CHECK(carousel.Page() == 3);
    // The four pages show the banners 0, 1, 0 and 1. So on the last page, both a tap and the gamepad's decide
    // button choose banner 1.
    carousel.game.fingers.Click(*carousel.list->_scroller);
    carousel.list->SelectController();
    CHECK(carousel.chosen == std::vector{1, 1});
}

TEST_CASE("each flick moves the banner list by one page, even if the flicks follow each other quickly") {
    Carousel carousel;
    constexpr int pages = 3;
    carousel.Show(pages);
    // With a rest of 0, the second flick starts without a pause after the first.
    for (const int rest : {0, 3, 8, 14, 20}) {
        CAPTURE(rest);
        const int before = carousel.Page();
        carousel.Flick(-5, rest);
        carousel.Flick(-5);
        CHECK(carousel.Page() == (before + 2) % pages);
        CHECK(carousel.Rests());
    }
    for (const float turn : {-1.0f, 1.0f}) {
        const int before = carousel.Page();
        Input::SetPointer({0, Fingers::MiddleOf(carousel.list->object()), false, turn});
        carousel.game.StepFrames(30);
        // A wheel turn of -1 goes one page forward. A turn of 1 goes one page back, written as + 2
        // to avoid a negative remainder: from page 2, (2 + 2) % 3 is 1.
        CHECK(carousel.Page() == (before + (turn < 0 ? 1 : 2)) % pages);
        CHECK(carousel.Rests());
    }
}

TEST_CASE("a banner list with a single banner doesn't scroll, and an empty banner list ignores input") {
    Carousel carousel;
    carousel.Show(3);
    CHECK(carousel.list->_rightButton->IsActive());
    carousel.Show(1);
    CHECK_FALSE(carousel.list->_rightButton->IsActive());
    carousel.game.StepFrames(60 * 4);
    carousel.Flick(-20);
    CHECK(carousel.Page() == 0);
    CHECK_FALSE(carousel.list->_dotIndicator->object().ActiveSelf());
    carousel.chosen.clear();
    carousel.Show(0);
    carousel.game.StepFrames(60 * 4);
    carousel.list->SelectController();
    CHECK(carousel.chosen.empty());
}

TEST_CASE("a carousel's pages are repeated until they fill the canvas") {
    struct {
        int count;
        float cell;
        bool looping;
        int copies;
    } cases[] = {{2, 200, true, 5}, {3, 200, true, 4},  {5, 200, true, 2},  {10, 200, true, 1},
                 {1, 200, true, 1}, {2, 1000, true, 2}, {5, 200, false, 1}, {0, 200, true, 1}};
    // On a canvas 1920 wide, three cells of 200 make 600, so three copies (1800) fall short and
    // four are needed. Two cells of 1000 are repeated although they already cover the canvas.
    for (auto& [count, cell, looping, copies] : cases)
        CHECK(CarouselScroller::CalcDuplicationCount(count, cell, 1920, looping) == copies);
}
