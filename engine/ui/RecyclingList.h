#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"

namespace engine {

class RecyclingList;

// One visible row of a recycling list; it is reused for other rows as the list moves.
class ListCell : public Behaviour {
public:
    // Its row, and the item that the row shows: the same unless the list loops.
    int cellIndex = -1;
    int dataIndex = -1;
    bool active = false;
    // The list asks a visible cell to read its item again.
    virtual void RefreshCellView() {}

private:
    friend class RecyclingList;
    const void* template_ = nullptr;
};

// Says what a recycling list shows.
struct ListSource {
    virtual int GetNumberOfCells(RecyclingList& list) = 0;
    virtual float GetCellViewSize(RecyclingList& list, int dataIndex) = 0;
    virtual ListCell& GetCellView(RecyclingList& list, int dataIndex, int cellIndex) = 0;
    // The list's area has a new size, but its cells and scroll position are still those from before.
    virtual void OnViewResized(RecyclingList& list) {}
};

// A list of any length that has objects only for the rows in view. It needs a ScrollView with its content
// beside it.
class RecyclingList final : public Behaviour {
public:
    float spacing = 0;
    Margins padding;
    // After the last item comes the first again. The items together should be longer than the view.
    bool loop = false;
    // Where a jump brings the cell to rest: the point of the view, and the point of the cell, from 0 to 1.
    float snapViewOffset = 0;
    float snapCellOffset = 0;
    bool snapCountsSpacing = true;
    float snapSeconds = 0.25f;

    // With every new cell, once: recycled ones keep what it was given.
    Event<RecyclingList&, ListCell&> cellInstantiated;
    Event<ListCell&> cellVisibilityChanged;
    Event<RecyclingList&, bool> tweeningChanged;
    // With the moved distance and the place of the upper edge.
    Event<RecyclingList&, glm::vec2, float> scrolled;

    void SetSource(Ref<ListSource> source) { source_ = std::move(source); }
    // Asks the source anew and shows the list from this part of its length.
    void ReloadData(float normalizedPosition = 0);
    void RefreshActiveCellViews();
    // Returns every cell, so that nothing shows.
    void ClearActive();

    // For the source: a cell of that template, recycled or new.
    template <class T> T& GetCell(const TemplateOf<T>& cell) {
        const void* key = &*cell.operator->();
        if (ListCell* free = TakeFree(key)) return dynamic_cast<T&>(*free);
        T& made = cell.Instantiate(Content());
        AddNew(made, key);
        return made;
    }

    int NumberOfCells() const { return count_; }
    const std::vector<Ref<ListCell>>& VisibleCells() const { return visible_; }
    // The visible cell of an item; none when it is out of view.
    ListCell* GetCellViewAt(int dataIndex) const;
    // The row at a distance from the start. A looping list has its items in several rows.
    int GetCellIndexAt(float position) const;
    int DataIndexOf(int row) const { return count_ > 0 ? row % count_ : -1; }
    float CellStart(int row) const { return starts_.at(size_t(row)); }
    float CellEnd(int row) const { return starts_.at(size_t(row) + 1) - spacing; }
    float ScrollPosition() const;
    // Whatever is in view there has its cell when these return. The second moves no further than it takes to
    // see the row.
    void SetScrollPosition(float position);
    void KeepInView(int row);
    float ScrollSize() const;
    float ViewSize() const;
    bool IsTweening() const { return tween_.has_value(); }
    // Which way a looping list goes.
    enum class Way : uint8_t { Closest, Up, Down };
    struct Jump {
        float viewOffset = 0;
        float cellOffset = 0;
        bool spacing = true;
        float seconds = 0;
        Way way = Way::Closest;
        std::function<void()> done;
    };
    // Without a time the list is there, with its cells, when this returns.
    void JumpTo(int dataIndex, Jump jump);

protected:
    void OnFrame() override;

private:
    SceneObject& Content();
    ScrollView& View() const { return object().Need<ScrollView>(); }
    int Axis() const { return View().vertical ? 1 : 0; }
    ListCell* TakeFree(const void* key);
    void AddNew(ListCell& cell, const void* key);
    void Release(size_t at);
    void Place(ListCell& cell);
    // A looping list has three rounds of its items, and is brought back into the middle one unseen.
    float Round() const { return loop && count_ > 0 ? starts_[size_t(count_)] - starts_[0] : 0; }
    void ShiftRounds(int rounds);
    int Rows() const { return int(starts_.size()) - 1; }
    void Move();
    void Update();

    Ref<ListSource> source_;
    int count_ = 0;
    // Where each row begins; one more entry tells where one after the last would.
    std::vector<float> starts_;
    std::vector<Ref<ListCell>> visible_;
    std::vector<Ref<ListCell>> free_;
    glm::vec2 shownOffset_ = {-1, -1};
    glm::vec2 shownArea_ = {0, 0};
    // The area's size when the source was last told.
    glm::vec2 toldArea_ = {0, 0};

    struct Tween {
        float from, to, seconds;
        double begin;
        std::function<void()> done;
    };
    std::optional<Tween> tween_;
};

}
