#pragma once

#include "engine/ui/Rect.h"

namespace solvane {

// Lays out the buttons that a menu shows. Its own width is that in whose middle they stand.
class SubMenuGrid final : public Behaviour {
public:
    struct Data {
        Ref<Rect> cell;
        // Where the button would like to be.
        int row = 0, column = 0;
        // It may end the row above when there is room.
        bool fillRow = false;
    };

    std::vector<Data> cells;
    glm::vec2 cellSize = {0, 0};
    glm::vec2 spaceing = {0, 0};
    int columnMaxCount = 4;

    // Hidden buttons take no room.
    void Adjust() const;

private:
    // Those in between that hold no button keep their room.
    using Rows = std::vector<std::vector<Ref<Rect>>>;
    Rows MakeRows() const;
    void Place(const Rows& rows) const;
};

}
