#include "engine/ui/RecyclingList.h"

#include "engine/core/Time.h"

namespace engine {

SceneObject& RecyclingList::Content() { return View().content->object(); }

ListCell* RecyclingList::TakeFree(const void* key) {
    auto at = std::ranges::find_if(free_, [&](auto& cell) { return cell && cell->template_ == key; });
    if (at == free_.end()) return nullptr;
    ListCell* cell = at->Get();
    free_.erase(at);
    return cell;
}

void RecyclingList::AddNew(ListCell& cell, const void* key) {
    cell.template_ = key;
    cellInstantiated.Raise(*this, cell);
}

void RecyclingList::Release(size_t at) {
    Ref<ListCell> cell = visible_[at];
    visible_.erase(visible_.begin() + std::ptrdiff_t(at));
    if (!cell) return;
    cell->active = false;
    cell->object().SetActive(false);
    free_.push_back(cell);
    cellVisibilityChanged.Raise(*cell);
}

void RecyclingList::ClearActive() {
    while (!visible_.empty())
        Release(visible_.size() - 1);
    starts_.clear();
    tween_.reset();
}

void RecyclingList::ReloadData(float normalizedPosition) {
    ClearActive();
    int axis = Axis();
    float at = axis ? padding.top : padding.left;
    int count = source_ ? source_->GetNumberOfCells(*this) : 0;
    starts_.reserve(size_t(count) + 1);
    for (int i = 0; i < count; ++i) {
        starts_.push_back(at);
        at += source_->GetCellViewSize(*this, i) + spacing;
    }
    if (count > 0) at -= spacing;
    starts_.push_back(at);
    Rect& content = *View().content;
    glm::vec2 area = object().Need<Rect>().Area();
    area[axis] = at + (axis ? padding.bottom : padding.right);
    glm::vec2 offset = View().Offset();
    content.At({0, 1}, {0, 1}, {-offset.x, offset.y});
    content.size = area;
    View().Stop();
    SetScrollPosition(normalizedPosition * ScrollSize());
    Update();
}

void RecyclingList::RefreshActiveCellViews() {
    for (size_t i = 0; i < visible_.size(); ++i)
        if (visible_[i]) visible_[i]->RefreshCellView();
}

ListCell* RecyclingList::GetCellViewAt(int dataIndex) const {
    auto at =
        std::ranges::find_if(visible_, [&](auto& cell) { return cell && cell->dataIndex == dataIndex; });
    return at == visible_.end() ? nullptr : at->Get();
}

int RecyclingList::GetCellIndexAt(float position) const {
    int count = NumberOfCells();
    auto after = std::upper_bound(starts_.begin(), starts_.begin() + count, position);
    return std::clamp(int(after - starts_.begin()) - 1, 0, std::max(count - 1, 0));
}

float RecyclingList::ScrollPosition() const { return View().Offset()[Axis()]; }

void RecyclingList::SetScrollPosition(float position) {
    glm::vec2 offset = View().Offset();
    offset[Axis()] = std::clamp(position, 0.0f, ScrollSize());
    View().SetOffset(offset);
}

float RecyclingList::ScrollSize() const { return View().MaxOffset()[Axis()]; }
float RecyclingList::ViewSize() const { return object().Need<Rect>().Area()[Axis()]; }

void RecyclingList::JumpTo(int dataIndex, Jump jump) {
    if (dataIndex < 0 || dataIndex >= NumberOfCells()) return;
    size_t row = size_t(dataIndex);
    float size = starts_[row + 1] - starts_[row];
    if (!jump.spacing && dataIndex + 1 < NumberOfCells()) size -= spacing;
    float to = starts_[row] + size * jump.cellOffset - ViewSize() * jump.viewOffset;
    View().Stop();
    tween_ = Tween{ScrollPosition(), std::clamp(to, 0.0f, ScrollSize()), jump.seconds, Time::UnscaledNow(),
                   jump.done};
    tweeningChanged.Raise(*this, true);
    if (jump.seconds <= 0) Move();
}

void RecyclingList::OnFrame() {
    Move();
    Update();
}

void RecyclingList::Move() {
    if (!tween_) return;
    float done = tween_->seconds > 0 ? float(Time::UnscaledNow() - tween_->begin) / tween_->seconds : 1;
    done = std::clamp(done, 0.0f, 1.0f);
    float eased = 1 - (1 - done) * (1 - done);
    SetScrollPosition(tween_->from + (tween_->to - tween_->from) * eased);
    if (done < 1) return;
    auto finished = std::exchange(tween_, std::nullopt)->done;
    // Whoever waited finds the cells there.
    Update();
    if (finished) finished();
    tweeningChanged.Raise(*this, false);
}

void RecyclingList::Update() {
    if (starts_.empty() || !source_) return;
    int axis = Axis();
    glm::vec2 offset = View().Offset();
    glm::vec2 area = object().Need<Rect>().Area();
    if (offset == shownOffset_ && area == shownArea_ && !visible_.empty()) return;
    glm::vec2 moved = offset - shownOffset_;
    shownOffset_ = offset;
    shownArea_ = area;

    int count = NumberOfCells();
    int first = GetCellIndexAt(offset[axis]);
    int last = count == 0 ? -1 : GetCellIndexAt(offset[axis] + area[axis]);
    for (size_t i = visible_.size(); i-- > 0;)
        if (!visible_[i] || visible_[i]->cellIndex < first || visible_[i]->cellIndex > last) Release(i);
    for (int row = first; row <= last && count > 0; ++row) {
        if (GetCellViewAt(row)) continue;
        ListCell& cell = source_->GetCellView(*this, row, row);
        cell.cellIndex = cell.dataIndex = row;
        float size = starts_[size_t(row) + 1] - starts_[size_t(row)] - (row + 1 < count ? spacing : 0);
        Box box;
        box.min[axis] = starts_[size_t(row)];
        box.min[1 - axis] = axis ? padding.left : padding.top;
        box.size[axis] = size;
        box.size[1 - axis] = area[1 - axis] - padding.Sum()[1 - axis];
        cell.object().Need<Rect>().Place(box);
        visible_.push_back(&cell);
        cell.active = true;
        cell.object().SetActive(true);
        cellVisibilityChanged.Raise(cell);
    }
    if (moved != glm::vec2(0)) scrolled.Raise(*this, moved, ScrollPosition());
}

}
