/*
 * Packs the visible cells into rows and then computes their positions. Adjust passes the result of
 * MakeRows to Place only if there is a row, because Place dereferences the longest one.
 */
#include "game/ui/SubMenuGrid.h"

namespace solvane {

SubMenuGrid::Rows SubMenuGrid::MakeRows() const {
    std::vector<Data> shown = cells;
    std::erase_if(shown, [](const Data& data) { return !data.cell || !data.cell->object().ActiveSelf(); });
    // Stable, so cells with the same row and column keep their order in `cells`.
    std::ranges::stable_sort(shown, {}, [](const Data& data) { return std::pair(data.row, data.column); });
    Rows rows;
    for (const Data& data : shown) {
        const auto has_room = [&] { return int(rows.back().size()) < columnMaxCount; };
        const bool is_next = data.row >= int(rows.size());
        const bool moves_up = is_next && data.fillRow && !rows.empty() && has_room();
        // A cell with fillRow opens just the next row, while others open their own: with one row
        // so far, row 3 gives four rows, two of them empty.
        if (is_next && !moves_up) rows.resize(data.fillRow ? rows.size() + 1 : size_t(data.row) + 1);
        if (has_room()) rows.back().push_back(data.cell);
    }
    return rows;
}

void SubMenuGrid::Place(const Rows& rows) const {
    const glm::vec2 step = cellSize + spaceing;
    const auto longest = std::ranges::max_element(rows, {}, &Rows::value_type::size)->size();
    const float width = float(longest) * step.x - spaceing.x;
    // The middle of the first column: three cells of 100 with gaps of 10 are 320 wide, so a width
    // of 500 gives 140.
    const float left = (Rect::Of(object())->size.x - width + cellSize.x) / 2;
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].size(); ++column) {
            Rect& cell = *rows[row][column];
            cell.size = cellSize;
            cell.position = {left + float(column) * step.x, -float(row) * step.y - cellSize.y / 2};
        }
}

void SubMenuGrid::Adjust() const {
    if (const Rows rows = MakeRows(); !rows.empty()) Place(rows);
}

}
