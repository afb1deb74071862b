#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"

namespace engine {

class RecyclingList;

// The object that shows one visible row of a recycling list. It is reused for other rows when the list moves.
class ListCell : public Behaviour {
public:
    // The index of the row, and the index of the item that the row shows. They differ only if the list loops.
    int cellIndex = -1;
    int dataIndex = -1;
    bool active = false;
    // Called for visible cells when their item may have changed.
    virtual void RefreshCellView() {}

private:
    friend class RecyclingList;
    const void* template_ = nullptr;
};

// Provides the items of a recycling list: their number, their sizes and their cells.
struct ListSource {
    virtual int GetNumberOfCells(RecyclingList& list) = 0;
    virtual float GetCellViewSize(RecyclingList& list, int dataIndex) = 0;
    virtual ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) = 0;
    // Called when the list's area has a new size. The cells and the scroll position haven't been adapted yet.
    virtual void OnViewResized(RecyclingList& list) {}
};

// A list of any length that has objects only for the rows in view. It needs a ScrollView on the same object.
class RecyclingList final : public Behaviour {
public:
    float spacing = 0;
    Margins padding;
    // Whether the first item follows the last again. The items together should be longer than the view.
    bool loop = false;
    // A jump aligns the point `snapCellOffset` of the cell with the point `snapViewOffset` of the view. Both
    // are fractions: 0 is the beginning of the cell or view, and 1 the end.
    float snapViewOffset = 0;
    float snapCellOffset = 0;
    bool snapCountsSpacing = true;
    float snapSeconds = 0.25f;

    // Raised when a new cell is created, but not when a cell is reused. Reused cells keep all settings that
    // the event's listeners have made.
    Event<RecyclingList&, ListCell&> cellInstantiated;
    Event<ListCell&> cellVisibilityChanged;
    Event<RecyclingList&, bool> tweeningChanged;
    // Raised with the distance by which the list has moved, and its new scroll position.
    Event<RecyclingList&, glm::vec2, float> scrolled;

    void SetSource(Ref<ListSource> source) { source_ = std::move(source); }
    // Reads all items from the source again, and scrolls to a position between 0, the start, and 1, the end.
    void ReloadData(float normalizedPosition = 0);
    void RefreshActiveCellViews();
    // Hides all cells, and keeps them so that they can be reused.
    void ClearActive();

    // Returns a recycled or new cell of the template `cell`. A ListSource calls this in GetCellView.
    template <class T> T& GetCell(const TemplateOf<T>& cell) {
        const void* key = &*cell.operator->();
        if (ListCell* free = TakeFree(key)) return dynamic_cast<T&>(*free);
        T& made = cell.Instantiate(Content());
        AddNew(made, key);
        return made;
    }

    int NumberOfCells() const { return count_; }
    const std::vector<Ref<ListCell>>& VisibleCells() const { return visibleCells_; }
    // The visible cell of an item. Null if the item is out of view.
    ListCell* GetCellViewAt(int dataIndex) const;
    // Returns the row at this distance from the start of the list.
    int GetCellIndexAt(float position) const;
    // Returns the index of the item that a row shows. A looping list shows each item in several rows.
    int DataIndexOf(int row) const { return count_ > 0 ? row % count_ : -1; }
    float CellStart(int row) const { return starts_.at(size_t(row)); }
    float CellEnd(int row) const { return starts_.at(size_t(row) + 1) - spacing; }
    float ScrollPosition() const;
    // Both functions return after creating the cells that come into view. KeepInView scrolls just far enough
    // to show the row.
    void SetScrollPosition(float position);
    void KeepInView(int row);
    float ScrollSize() const;
    float ViewSize() const;
    bool IsTweening() const { return tween_.has_value(); }
    // The direction in which a looping list moves to an item.
    enum class Way : uint8_t { Closest, Up, Down };
    struct Jump {
        float viewOffset = 0;
        float cellOffset = 0;
        bool countsSpacing = true;
        float seconds = 0;
        Way way = Way::Closest;
        std::function<void()> whenDone;
    };
    // Scrolls to an item. If `jump.seconds` is 0, the list shows the item as soon as this function returns.
    void JumpTo(int dataIndex, Jump jump);

protected:
    void OnFrame() override;

private:
    SceneObject& Content();
    ScrollView& View() const { return object().GetRequired<ScrollView>(); }
    int Axis() const { return View().vertical ? 1 : 0; }
    ListCell* TakeFree(const void* key);
    void AddNew(ListCell& cell, const void* key);
    void Release(size_t at);
    void Place(ListCell& cell);
    // Returns the length of one round of a looping list, or 0 for other lists. A looping list repeats its
    // items in three equal rounds, so that it can jump by a round without a visible change.
    float RoundLength() const { return loop && count_ > 0 ? starts_[size_t(count_)] - starts_[0] : 0; }
    void ShiftRounds(int rounds);
    int Rows() const { return int(starts_.size()) - 1; }
    void Move();
    void Update();

    Ref<ListSource> source_;
    int count_ = 0;
    // The start position of each row, and the position at which another row would follow.
    std::vector<float> starts_;
    std::vector<Ref<ListCell>> visibleCells_;
    std::vector<Ref<ListCell>> freeCells_;
    glm::vec2 shownOffset_ = {-1, -1};
    glm::vec2 shownArea_ = {0, 0};
    // The size of the list's visible area at the last call of ReloadData or OnViewResized.
    glm::vec2 toldArea_ = {0, 0};

    struct Tween {
        float from, to, seconds;
        double begin;
        std::function<void()> done;
    };
    std::optional<Tween> tween_;
};

}
