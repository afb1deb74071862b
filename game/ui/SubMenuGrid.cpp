#include "game/ui/SubMenuGrid.h"

namespace solvane {

SubMenuGrid::Rows SubMenuGrid::MakeRows() const {
    std::vector<Data> shown = cells;
    std::erase_if(shown, [](const Data& data) { return !data.cell || !data.cell->object().ActiveSelf(); });
    std::ranges::stable_sort(shown, {}, [](const Data& data) { return std::pair(data.row, data.column); });
    Rows rows;
    for (const Data& data : shown) {
        const auto has_room = [&] { return int(rows.back().size()) < columnMaxCount; };
        const bool is_next = data.row >= int(rows.size());
        const bool moves_up = is_next && data.fillRow && !rows.empty() && has_room();
        if (is_next && !moves_up) rows.resize(data.fillRow ? rows.size() + 1 : size_t(data.row) + 1);
        if (has_room()) rows.back().push_back(data.cell);
    }
    return rows;
}

void SubMenuGrid::Place(const Rows& rows) const {
    const glm::vec2 step = cellSize + spaceing;
    const auto longest = std::ranges::max_element(rows, {}, &Rows::value_type::size)->size();
    const float width = float(longest) * step.x - spaceing.x;
    const float left = (Rect::Of(object())->size.x - width + cellSize.x) / 2;
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].size(); ++column) {
            Rect& cell = *rows[row][column];
            cell.size = cellSize;
            cell.position = {left + float(column) * step.x, -float(row) * step.y - cellSize.y / 2};
        }
}

int SubMenuGrid::CalcVerticalControllerDataCell(const Rows& rows, int row, int step) {
    const int count = int(rows.size());
    int next = row;
    do
        next = (next + step + count) % count;
    while (rows[size_t(next)].empty());
    return next;
}

ListControllerDataCell SubMenuGrid::CreateListControllerDataCell(const Rows& rows, int row, int column) {
    const auto button = [&](int at_row, int at_column) {
        const auto& line = rows[size_t(at_row)];
        return &line[size_t(std::min(at_column, int(line.size()) - 1))]->object();
    };
    ListControllerDataCell cell;
    cell.SetObject(button(row, column));
    if (const int count = int(rows[size_t(row)].size()); count > 1) {
        cell.SetLeftObject(button(row, (column + count - 1) % count));
        cell.SetRightObject(button(row, (column + 1) % count));
    }
    const int up = CalcVerticalControllerDataCell(rows, row, -1);
    if (up == row) return cell;
    cell.SetUpObject(button(up, column));
    cell.SetDownObject(button(CalcVerticalControllerDataCell(rows, row, 1), column));
    return cell;
}

ListControllerData::Cells SubMenuGrid::Adjust() {
    const Rows rows = MakeRows();
    ListControllerData::Cells made;
    if (rows.empty()) return made;
    Place(rows);
    for (int row = 0; row < int(rows.size()); ++row)
        for (int column = 0; column < int(rows[size_t(row)].size()); ++column)
            made.push_back(CreateListControllerDataCell(rows, row, column));
    return made;
}

}
