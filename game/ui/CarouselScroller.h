#pragma once

#include "engine/ui/RecyclingList.h"

namespace solvane {

// Scrolls its object's list page by page: automatically after some time, and when the player drags, turns the
// mouse wheel or presses an arrow.
class CarouselScroller final : public Behaviour,
                               public BeginDragHandler,
                               public EndDragHandler,
                               public ScrollHandler {
public:
    bool _autoScrollingEnabled = true;
    float _autoScrollingInterval = 3;
    // A short drag turns the page only if the finger is still fast when the drag ends: more than `_threshold`
    // pixels in 1/30 second (PointerEvent::endSeconds).
    float _threshold = 3;
    float _snapTweenTime = 0.3f;

    // `activeCellChanged` gets the index of the new page each time that the list has scrolled.
    void Initialize(int index, Callback<int> activeCellChanged);
    void SetEnableScroll(bool enabled);
    // While `paused` is true, the list doesn't scroll automatically.
    void SetPaused(bool paused);
    bool IsTurning() const { return _scroller->IsTweening(); }
    void IncrementScroll();
    void DecrementScroll();
    // Index of the cell whose start is nearest to the start of the view.
    int NearestIndex() const;

    // How often the pages must be repeated so that a looping list covers its canvas.
    static int CalcDuplicationCount(int dataCount, float cellSize, float canvasSize, bool looping);

    void OnBeginDrag(const PointerEvent&) override { _isDragging = true; }
    void OnEndDrag(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnCreate() override { _scroller = object().Get<RecyclingList>(); }
    void OnFrame() override;

private:
    using Way = RecyclingList::Way;
    void Scroll(int index, Way way);
    void StartAutoScrolling() { untilNext_ = _autoScrollingInterval; }
    bool MayTurn() const { return !_isDragging && !_scroller->IsTweening() && _enableScroll; }

    Ref<RecyclingList> _scroller;
    bool _isDragging = false;
    bool _enableScroll = false;
    bool _isPaused = false;
    int _currentIndex = -1;
    float untilNext_ = 0;
    Callback<int> _activeCellChanged;
};

}
