/*
 * Checks where SubMenuGrid puts buttons that ask for a certain row and column. Each case fills the
 * grid's cells, calls Adjust once after the last one, and turns the resulting positions back into
 * rows and columns, which are compared as one text. The scene is closed after each case, so that
 * the next can open it again under the same name.
 */
#include "game/ui/SubMenuGrid.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"
#include "game/ui/CustomButton.h"
#include "tests/support/GameState.h"

using namespace solvane;

TEST_CASE("a row of the side menu shows at most four buttons, and leaves out further buttons") {
    GameState state;
    struct Wish {
        int row, column;
        // Lets the button move up to the first row that still has room. Without it, a button keeps
        // its row even if rows above are empty.
        bool fillRow = false;
    };
    struct Case {
        const char* what;
        std::vector<Wish> wishes;
        // The letter, row and column of each button that is shown, such as "b 0 1".
        const char* expected;
    };
    const Case cases[] = {
        {"one", {{0, 0}}, "a 0 0"},
        {"too many", {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {0, 4}}, "a 0 0, b 0 1, c 0 2, d 0 3"},
        {"a gap", {{0, 0}, {0, 1}, {2, 0}}, "a 0 0, b 0 1, c 2 0"},
        {"moves up", {{0, 0}, {0, 1}, {1, 0, true}}, "a 0 0, b 0 1, c 0 2"},
        {"no room above",
         {{0, 0}, {0, 1}, {0, 2}, {0, 3}, {3, 0, true}},
         "a 0 0, b 0 1, c 0 2, d 0 3, e 1 0"}};
    for (const Case& test : cases) {
        CAPTURE(test.what);
        auto& canvas = ui::Screen(Scene::Open("Grid"), "Screen");
        Rect& place = ui::Area(canvas, "Grid");
        // Four cells and three gaps fill the width exactly: 4 * 100 + 3 * 10 = 430.
        place.size = {430, 100};
        auto& grid = place.object().Add<SubMenuGrid>();
        grid.cellSize = {100, 50};
        grid.spaceing = {10, 10};
        for (const Wish& wish : test.wishes) {
            auto& button =
                ui::PushButton<CustomButton>(place, std::string(1, char('a' + grid.cells.size())), "");
            grid.cells.push_back({Rect::Of(button.object()), wish.row, wish.column, wish.fillRow});
        }
        grid.Adjust();
        std::vector<std::string> found;
        for (const auto& data : grid.cells) {
            // Skip buttons for which there is no room: they keep their old size.
            if (data.cell->size != grid.cellSize) continue;
            // Positions are taken relative to the first button, which is at row 0 and column 0 in
            // each case. Heights grow upwards, hence the minus sign, and a step is cell plus gap:
            // 60 down or 110 across.
            const glm::vec2 off = data.cell->position - grid.cells.front().cell->position;
            found.push_back(
                fmt::format("{} {} {}", data.cell->object().name, int(-off.y / 60), int(off.x / 110)));
        }
        CHECK(fmt::format("{}", fmt::join(found, ", ")) == test.expected);
        Scene::Close(*Scene::FindOpen("Grid"));
    }
}
