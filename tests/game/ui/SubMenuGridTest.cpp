#include "game/ui/SubMenuGrid.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"
#include "game/ui/CustomButton.h"
#include "tests/support/GameState.h"

using namespace solvane;

// Each button by its letter, as "row column" and its neighbours (left, right, up, down).
TEST_CASE("the buttons of a menu stand in rows, and the cursor finds them all") {
    GameState state;
    struct Wish {
        int row, column;
        bool fillRow = false;
    };
    struct Case {
        const char* what;
        std::vector<Wish> wishes;
        const char* expected;
    };
    const Case cases[] = {{"one", {{0, 0}}, "a 0 0 ----"},
                          {"too many",
                           {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}},
                           "a 0 0 db--, b 0 1 ac--, c 0 2 bd--, d 0 3 ca--"},
                          {"a gap", {{0, 0}, {0, 1}, {2, 0}}, "a 0 0 bbcc, b 0 1 aacc, c 2 0 --aa"},
                          {"moves up", {{0, 0}, {0, 1}, {1, 0, true}}, "a 0 0 cb--, b 0 1 ac--, c 0 2 ba--"},
                          {"no room above",
                           {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {3, 0, true}},
                           "a 0 0 dbee, b 0 1 acee, c 0 2 bdee, d 0 3 caee, e 1 0 --aa"}};
    for (const Case& test : cases) {
        CAPTURE(test.what);
        auto& canvas = ui::Screen(Scene::Open("Grid"), "Screen");
        Rect& place = ui::Area(canvas, "Grid");
        place.size = {430, 100};
        auto& grid = place.object().Add<SubMenuGrid>();
        grid.cellSize = {100, 50};
        grid.spaceing = {10, 10};
        for (const Wish& wish : test.wishes) {
            auto& button =
                ui::PushButton<CustomButton>(place, std::string(1, char('a' + grid.cells.size())), "");
            grid.cells.push_back({Rect::Of(button.object()), wish.row, wish.column, wish.fillRow});
        }
        const auto name = [](const Ref<ControllerBase>& element) {
            const auto* button = dynamic_cast<CustomButton*>(element.Get());
            return button ? button->object().name : "-";
        };
        std::vector<std::string> found;
        for (const auto& cell : grid.Adjust()) {
            const glm::vec2 off =
                Rect::Of(*cell.GetMainObject())->position - grid.cells.front().cell->position;
            found.push_back(fmt::format("{} {} {} {}{}{}{}", name(cell.Object()), int(-off.y / 60),
                                        int(off.x / 110), name(cell.LeftObject()), name(cell.RightObject()),
                                        name(cell.UpObject()), name(cell.DownObject())));
        }
        CHECK(fmt::format("{}", fmt::join(found, ", ")) == test.expected);
        Scene::Close(*Scene::FindOpen("Grid"));
    }
}
