/*
 * Turns a list one page at a time, on a countdown, an arrow, the mouse wheel or the end of a drag.
 * They all go through Scroll, which stores the target page in _currentIndex before the list starts
 * moving. Initialize has to come first: it sets the callback and the start page, and until then
 * scrolling is disabled. A turn also restarts the countdown, so a page turned by hand stays for a
 * full interval.
 */
#include "game/ui/CarouselScroller.h"

#include "engine/core/Time.h"

namespace solvane {

void CarouselScroller::Initialize(int index, Callback<int> activeCellChanged) {
    _activeCellChanged = std::move(activeCellChanged);
    _currentIndex = index;
    _isDragging = false;
    _scroller->JumpTo(index, {});
    SetEnableScroll(true);
    StartAutoScrolling();
}

void CarouselScroller::SetEnableScroll(bool enabled) {
    // The cell count is read only here, so a list that later grows from one cell to several stays
    // still until this is called again.
    _enableScroll = enabled && _scroller->NumberOfCells() > 1;
}

void CarouselScroller::SetPaused(bool paused) {
    _isPaused = paused;
    StartAutoScrolling();
}

void CarouselScroller::OnFrame() {
    if (!_autoScrollingEnabled || !_enableScroll || _isDragging || _isPaused) return;
    untilNext_ -= Time::Delta();
    if (untilNext_ > 0) return;
    StartAutoScrolling();
    Scroll(_currentIndex + 1, Way::Down);
}

void CarouselScroller::IncrementScroll() {
    if (!MayTurn()) return;
    Scroll(_currentIndex + 1, Way::Down);
    StartAutoScrolling();
}

void CarouselScroller::DecrementScroll() {
    if (!MayTurn()) return;
    Scroll(_currentIndex - 1, Way::Closest);
    StartAutoScrolling();
}

void CarouselScroller::OnEndDrag(const PointerEvent& event) {
    _isDragging = false;
    if (!_enableScroll) return;
    // If the list is still scrolling to a page, continue from that page rather than from the nearest one.
    int index = IsTurning() ? _currentIndex : NearestIndex();
    // The drag ended nearest to the page it began on, so its final speed decides. With a threshold
    // of 3, a last movement of -5 on page 2 leads to page 3, while -2 snaps back to page 2.
    if (index == _currentIndex) {
        bool vertical = object().GetRequired<ScrollView>().vertical;
        float last = vertical ? event.delta.y : event.delta.x;
        if (std::abs(last) > _threshold) index += last > 0 ? -1 : 1;
    }
    Scroll(index, Way::Closest);
    StartAutoScrolling();
}

void CarouselScroller::OnScroll(const PointerEvent& event) {
    event.scroll > 0 ? DecrementScroll() : IncrementScroll();
}

int CarouselScroller::NearestIndex() const {
    int count = _scroller->NumberOfCells();
    if (count == 0) return 0;
    float position = _scroller->ScrollPosition();
    int row = _scroller->GetCellIndexAt(position);
    // From the middle of a cell on, the next one counts as nearest: in a cell from 200 to 400,
    // position 300 gives the next row. The remainder below turns the row after the last into 0.
    if (position >= (_scroller->CellStart(row) + _scroller->CellEnd(row)) / 2) ++row;
    return row % count;
}

void CarouselScroller::Scroll(int index, Way way) {
    int count = _scroller->NumberOfCells();
    if (count == 0) return;
    // Adding count keeps the step back from page 0 positive: with five pages, (-1 + 5) % 5 is 4.
    // Without looping, the index stops at either end.
    _currentIndex = _scroller->loop ? (index + count) % count : std::clamp(index, 0, count - 1);
    Ref<CarouselScroller> self = this;
    _scroller->JumpTo(_currentIndex, {.seconds = _snapTweenTime, .way = way, .whenDone = [self] {
                                          // The scroller may be gone when the tween ends, so check
                                          // it before using its members.
                                          if (self) self->_activeCellChanged(self->_currentIndex);
                                      }});
}

int CarouselScroller::CalcDuplicationCount(int dataCount, float cellSize, float canvasSize, bool looping) {
    if (dataCount < 2 || !looping) return 1;
    int covering = int(std::ceil(canvasSize / cellSize));
    // Rounds the division up. A canvas of 1000 with cells of 300 needs 4 cells, so 3 pages give (4
    // + 2) / 3 = 2 copies.
    int copies = (covering + dataCount - 1) / dataCount;
    return dataCount == 2 ? std::max(copies, 2) : copies;
}

}
