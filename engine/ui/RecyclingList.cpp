/*
 * Shows the rows of a source with a few reused cells. ReloadData turns the item sizes into row
 * positions in `starts_`, and Update gives each row in view a cell and releases the others to
 * `freeCells_`, from which GetCell takes them again. SetScrollPosition calls Update itself, while
 * OnFrame picks up movements of the ScrollView. JumpTo only sets up a tween, which Move advances
 * in each frame.
 */
#include "engine/ui/RecyclingList.h"

#include "engine/core/Time.h"

namespace engine {

SceneObject& RecyclingList::Content() { return View().content->object(); }

// The key is the template's address, so a cell is reused only for the template it was made from.
// Removing it from the free cells keeps it from being handed out twice.
ListCell* RecyclingList::TakeFree(const void* key) {
    auto at = std::ranges::find_if(freeCells_, [&](auto& cell) { return cell && cell->template_ == key; });
    if (at == freeCells_.end()) return nullptr;
    ListCell* cell = at->Get();
    freeCells_.erase(at);
    return cell;
}

void RecyclingList::AddNew(ListCell& cell, const void* key) {
    cell.template_ = key;
    cellInstantiated.Raise(*this, cell);
}

void RecyclingList::Release(size_t at) {
    // Copy the reference, because erasing destroys the entry. The cell keeps its indices, so
    // listeners can still see which row it showed.
    Ref<ListCell> cell = visibleCells_[at];
    visibleCells_.erase(visibleCells_.begin() + std::ptrdiff_t(at));
    if (!cell) return;
    cell->active = false;
    cell->object().SetActive(false);
    freeCells_.push_back(cell);
    cellVisibilityChanged.Raise(*cell);
}

void RecyclingList::ClearActive() {
    while (!visibleCells_.empty())
        Release(visibleCells_.size() - 1);
    // Without row positions, Update does nothing until ReloadData fills them again.
    starts_.clear();
    count_ = 0;
    tween_.reset();
}

void RecyclingList::ReloadData(float normalizedPosition) {
    ClearActive();
    int axis = Axis();
    count_ = source_ ? source_->GetNumberOfCells(*this) : 0;
    std::vector<float> sizes;
    for (int i = 0; i < count_; ++i)
        sizes.push_back(source_->GetCellViewSize(*this, i));
    float at = axis ? padding.top : padding.left;
    for (int round = 0; round < (loop ? 3 : 1); ++round) {
        for (float size : sizes) {
            starts_.push_back(at);
            at += size + spacing;
        }
    }
    // With a padding of 5, a spacing of 10 and three items of 100, `starts_` is 5, 115, 225, 335.
    // The last entry includes the spacing, as CellEnd subtracts it for each row; the content's
    // length doesn't.
    starts_.push_back(at);
    if (count_ > 0) at -= spacing;
    Rect& content = *View().content;
    toldArea_ = object().GetRequired<Rect>().ActualSize();
    glm::vec2 area = toldArea_;
    area[axis] = at + (axis ? padding.bottom : padding.right);
    glm::vec2 offset = View().Offset();
    content.AnchorAt({0, 1}, {0, 1}, {-offset.x, offset.y});
    content.size = area;
    View().Stop();
    // A looping list starts in the middle round, so that it can scroll both ways at once.
    SetScrollPosition(loop ? RoundLength() * (1 + normalizedPosition) : normalizedPosition * ScrollSize());
    Update();
}

void RecyclingList::RefreshActiveCellViews() {
    for (size_t i = 0; i < visibleCells_.size(); ++i)
        if (visibleCells_[i]) visibleCells_[i]->RefreshCellView();
}

ListCell* RecyclingList::GetCellViewAt(int dataIndex) const {
    auto at =
        std::ranges::find_if(visibleCells_, [&](auto& cell) { return cell && cell->dataIndex == dataIndex; });
    return at == visibleCells_.end() ? nullptr : at->Get();
}

int RecyclingList::GetCellIndexAt(float position) const {
    if (count_ == 0) return 0;
    // The spacing after a row belongs to that row. With starts at 5, 115 and 225, position 112
    // gives row 0 and 115 gives row 1. Positions before the first row give row 0.
    auto after = std::upper_bound(starts_.begin(), starts_.end() - 1, position);
    return std::clamp(int(after - starts_.begin()) - 1, 0, Rows() - 1);
}

float RecyclingList::ScrollPosition() const { return View().Offset()[Axis()]; }

void RecyclingList::SetScrollPosition(float position) {
    glm::vec2 offset = View().Offset();
    offset[Axis()] = std::clamp(position, 0.0f, ScrollSize());
    View().SetOffset(offset);
    Update();
}

float RecyclingList::ScrollSize() const { return View().MaxOffset()[Axis()]; }
float RecyclingList::ViewSize() const { return object().GetRequired<Rect>().ActualSize()[Axis()]; }

void RecyclingList::ShiftRounds(int rounds) {
    if (rounds == 0) return;
    glm::vec2 by(0);
    by[Axis()] = RoundLength() * float(rounds);
    View().Shift(by);
    // Move the remembered offset too. Otherwise Update would take the shift for scrolling and
    // raise `scrolled`.
    shownOffset_ += by;
    for (auto& cell : visibleCells_) {
        if (!cell) continue;
        // The item stays the same, since rows a whole round apart show the same item. Rows outside
        // the three rounds have no entry in `starts_`, so such cells can't be placed.
        cell->cellIndex += rounds * count_;
        if (cell->cellIndex >= 0 && cell->cellIndex < Rows()) Place(*cell);
    }
}

void RecyclingList::KeepInView(int row) {
    if (row < 0 || row >= Rows()) return;
    const float before = row == 0 ? CellStart(0) : 0, after = row + 1 == Rows() ? padding.Sum()[Axis()] : 0;
    Box part{{0, 0}, {0, 0}};
    part.min[Axis()] = CellStart(row) - before;
    part.size[Axis()] = CellEnd(row) - CellStart(row) + before + after;
    View().KeepInView(part);
    Update();
}

void RecyclingList::JumpTo(int dataIndex, Jump jump) {
    if (dataIndex < 0 || dataIndex >= count_) return;
    size_t row = size_t(dataIndex);
    float size = starts_[row + 1] - starts_[row];
    if (!jump.countsSpacing || int(row) + 1 == Rows()) size -= spacing;
    // For a cell of 100 at 115 and a view of 200, offsets of 0.5 without spacing give 115 + 50 -
    // 100 = 65, which centres the cell.
    float to = starts_[row] + size * jump.cellOffset - ViewSize() * jump.viewOffset;
    if (float round = RoundLength(); round > 0) {
        // A looping list repeats its items in several rounds. Start in the round that leaves enough room to
        // scroll in the wanted direction.
        int wanted = jump.way == Way::Down ? 0 : 1;
        ShiftRounds(wanted - int(std::floor(ScrollPosition() / round)));
        float from = ScrollPosition();
        // With a round of 330 and the view at 400, a target of 225 becomes 555 for Closest, as 225
        // is more than half a round away. Up then takes it back to 225.
        while (jump.way == Way::Down ? to < from : to + round / 2 < from)
            to += round;
        if (jump.way == Way::Up)
            while (to > from)
                to -= round;
    }
    View().Stop();
    tween_ = Tween{ScrollPosition(), std::clamp(to, 0.0f, ScrollSize()), jump.seconds, Time::UnscaledNow(),
                   jump.whenDone};
    tweeningChanged.Raise(*this, true);
    if (jump.seconds <= 0) Move();
}

void RecyclingList::OnFrame() {
    Move();
    // Don't call OnViewResized during a jump: the source may then reload the list, which would end the jump
    // early.
    if (source_ && !visibleCells_.empty() && !tween_) {
        const glm::vec2 area = object().GetRequired<Rect>().ActualSize();
        // The new size is stored before the call, so each change is reported once.
        if (std::exchange(toldArea_, area) != area) source_->OnViewResized(*this);
    }
    Update();
}

void RecyclingList::Move() {
    if (!tween_) return;
    float done = tween_->seconds > 0 ? float(Time::UnscaledNow() - tween_->begin) / tween_->seconds : 1;
    done = std::clamp(done, 0.0f, 1.0f);
    // Starts fast and slows down: halfway through the time, three quarters of the distance are
    // done.
    float eased = 1 - (1 - done) * (1 - done);
    SetScrollPosition(tween_->from + (tween_->to - tween_->from) * eased);
    if (done < 1) return;
    // Clear the tween first, so that Update may shift rounds again and `finished` may start
    // another jump.
    auto finished = std::exchange(tween_, std::nullopt)->done;
    // Create the cells before `finished` runs, as it may use them.
    Update();
    if (finished) finished();
    tweeningChanged.Raise(*this, false);
}

void RecyclingList::Place(ListCell& cell) {
    int axis = Axis();
    Box box;
    box.min[axis] = CellStart(cell.cellIndex);
    box.min[1 - axis] = axis ? padding.left : padding.top;
    box.size[axis] = CellEnd(cell.cellIndex) - CellStart(cell.cellIndex);
    box.size[1 - axis] = object().GetRequired<Rect>().ActualSize()[1 - axis] - padding.Sum()[1 - axis];
    cell.object().GetRequired<Rect>().Place(box);
}

void RecyclingList::Update() {
    if (starts_.empty() || !source_) return;
    int axis = Axis();
    // Keep the position between half a round and two rounds: with rounds of 330, 160 becomes 490
    // and 660 becomes 330. Not during a jump, whose start and end are absolute positions.
    if (float round = RoundLength(); round > 0 && !tween_) {
        if (ScrollPosition() < round / 2) ShiftRounds(1);
        if (ScrollPosition() >= round * 2) ShiftRounds(-1);
    }
    glm::vec2 offset = View().Offset();
    glm::vec2 area = object().GetRequired<Rect>().ActualSize();
    // Without visible cells, go on even if nothing has moved, as after ReloadData.
    if (offset == shownOffset_ && area == shownArea_ && !visibleCells_.empty()) return;
    glm::vec2 moved = offset - shownOffset_;
    shownOffset_ = offset;
    const bool resized = std::exchange(shownArea_, area) != area;

    int first = GetCellIndexAt(offset[axis]);
    int last = count_ == 0 ? -1 : GetCellIndexAt(offset[axis] + area[axis]);
    // Release before asking for new cells, so that these can be reused at once. Going backwards
    // keeps the remaining indices valid when Release erases an entry.
    for (size_t i = visibleCells_.size(); i-- > 0;)
        if (!visibleCells_[i] || visibleCells_[i]->cellIndex < first || visibleCells_[i]->cellIndex > last)
            Release(i);
        else if (resized)
            Place(*visibleCells_[i]);
    for (int row = first; row <= last; ++row) {
        if (std::ranges::any_of(visibleCells_, [&](auto& cell) { return cell && cell->cellIndex == row; }))
            continue;
        // A reused cell still has the indices of its old row here, so the source must rely on the
        // arguments.
        ListCell& cell = source_->GetCellView(*this, DataIndexOf(row), row);
        cell.cellIndex = row;
        cell.dataIndex = DataIndexOf(row);
        Place(cell);
        // New rows are appended, so the visible cells aren't sorted by row.
        visibleCells_.push_back(&cell);
        cell.active = true;
        cell.object().SetActive(true);
        cellVisibilityChanged.Raise(cell);
    }
    if (moved != glm::vec2(0)) scrolled.Raise(*this, moved, ScrollPosition());
}

}
