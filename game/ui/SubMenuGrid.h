#pragma once

#include "engine/ui/Rect.h"

namespace solvane {

// Arranges the buttons of a menu in a grid, which is centred within the width of this object. Shorter rows
// begin at the left edge of the grid.
class SubMenuGrid final : public Behaviour {
public:
    struct Data {
        Ref<Rect> cell;
        // The preferred position of the button.
        int row = 0, column = 0;
        // Whether the button moves to the end of the row above, if there is room.
        bool fillRow = false;
    };

    std::vector<Data> cells;
    glm::vec2 cellSize = {0, 0};
    glm::vec2 spaceing = {0, 0};
    int columnMaxCount = 4;

    // Places all visible buttons. Hidden ones take no room.
    void Adjust() const;

private:
    using Rows = std::vector<std::vector<Ref<Rect>>>;
    Rows MakeRows() const;
    // An empty row between others takes as much room as any other row.
    void Place(const Rows& rows) const;
};

}
