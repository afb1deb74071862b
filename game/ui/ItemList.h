#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/scene/Template.h"
#include "engine/ui/RecyclingList.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// A cell that shows one item of a list. Cells are reused while the list scrolls, so pictures and other data
// that load later must use a `LatestRequest`, as in `ShowPicture`.
class ItemCellBase : public Behaviour {
public:
    // A tap on this button chooses the item.
    Ref<CustomButton> _button;
    // A second button, for another action on the item; may be null. If the list has a single column, Right
    // moves the cursor to this button.
    Ref<CustomButton> _sideButton;
    // Shown while the cursor is on this item; may be null.
    Ref<SceneObject> _chosenMark;

private:
    friend class ItemListBase;
    int index_ = -1;
    Ref<SceneObject> frame_;
};

template <class Item> class ItemCell : public ItemCellBase {
public:
    virtual void Show(const Item& item) = 0;
};

// The part of ItemList that doesn't depend on the type of its items.
class ItemListBase : public Control, public SubmitHandler, private ListSource {
public:
    Ref<RecyclingList> _scroller;
    std::shared_ptr<const Template> _cellTemplate;
    // With 1, the list has a single column of its full width. With more, the list is a grid with at least
    // this number of columns, and gets further ones if there is room.
    int _columns = 1;
    float _columnSpacing = 12;
    // Whether the columns share the full width of the list.
    bool _fillsRow = false;
    // Whether the rows of a grid begin at the left edge of the list instead of being centred.
    bool _fromLeft = false;
    // Whether the cursor moves down from the last item to the first, and up from the first to the last. Only
    // for lists with a single column.
    bool _wrapsAround = false;
    // Shown while the list is empty.
    Ref<SceneObject> _empty;
    // Whether moving the cursor to an item chooses the item, as a tap does. If true, the Decide key presses
    // `_decideButton`, if that button is enabled.
    bool _choosesOnFocus = false;
    Ref<CustomButton> _decideButton;
    // In a single column, Left and Right press these buttons; may be null.
    Ref<CustomButton> _previousPage, _nextPage;

    // Index of the item that the cursor is on; -1 in an empty list, or after the cursor was removed.
    int CursorIndex() const { return cursor_; }
    // Like CursorIndex, but 0 if there is no cursor, because the cursor begins at the first item.
    int FramedIndex() const { return std::max(cursor_, 0); }
    // Moves the cursor to an item and scrolls it into view, without choosing it. -1 removes the cursor until
    // the player moves it or the list gets new items.
    void MoveCursor(int index);
    // Moves the cursor to the first or to the last item.
    void MoveCursorToEnd(bool is_last) { MoveCursor(is_last ? Count() - 1 : 0); }
    void ShowCursor(bool shown);
    // Scrolls only as far as needed to show the item.
    void KeepInView(int index) const { _scroller->KeepInView(index / columns_); }
    // Null while the item is out of view.
    ItemCellBase* CellAt(int index) const;
    // Updates the visible cells. Call it when items have changed, but none was added or removed.
    void Refresh();

    bool MoveInside(glm::vec2 direction) override;
    void OnSubmit() override;

protected:
    ItemListBase();
    virtual int Count() const = 0;
    virtual float Height(int index) const = 0;
    virtual void Fill(ItemCellBase& cell, int index) const = 0;
    virtual void Choose(int index) = 0;
    virtual void Hold(int index) = 0;
    virtual void OnCursorMoved(int index) = 0;
    glm::vec2 CellSize() const { return Rect::Of(_cellTemplate->Prototype())->ActualSize(); }
    // Fills the list again, and moves the cursor to this index, or to the last item if the list has become
    // too short.
    void Reload(int cursor);

private:
    struct Row final : ListCell {
        std::vector<Ref<ItemCellBase>> cells;
        void RefreshCellView() override { list->FillRow(*this); }
        Ref<ItemListBase> list;
    };
    int GetNumberOfCells(RecyclingList&) override { return (Count() + columns_ - 1) / columns_; }
    float GetCellViewSize(RecyclingList&, int row) override { return Height(row * columns_); }
    ListCell& GetCellView(RecyclingList& scroller, int row, int) override;
    void OnViewResized(RecyclingList&) override;
    int FittingColumns() const;
    void MakeCells(Row& row);
    void PlaceCell(Rect& cell, int column) const;
    void FillRow(Row& row) const;
    void ShowPlace(ItemCellBase& cell) const;
    void Frame(SceneObject& place, Ref<SceneObject>& frame, bool is_framed) const;
    bool MoveAside(bool is_aside);
    void Press(int index);

    TemplateOf<Row> rowTemplate_;
    // The current number of columns, which depends on the list's width.
    int columns_ = 1;
    int cursor_ = -1;
    bool framed_ = false;
    // Whether the cursor is on the `_sideButton` of its cell.
    bool is_aside_ = false;
};

// A list or grid in which the player chooses an item by finger, gamepad or keyboard. Only items in view have
// cells.
template <class Item> class ItemList final : public ItemListBase {
public:
    Callback<const Item&> chosen;
    // Called after a long press on an item.
    Callback<const Item&> held;
    // Called when gamepad or keyboard have moved the cursor to an item without choosing it.
    Callback<const Item&> cursorMoved;
    // Identifies an item, so that the cursor stays on it when other items are added or removed.
    std::function<int64_t(const Item&)> id;
    // The height of an item's cell. Needed only if the heights differ.
    std::function<float(const Item&)> height;

    // Replaces the items. The list keeps its scroll position, but begins at the top if it was empty.
    void Set(std::vector<Item> items) {
        int cursor = std::max(CursorIndex(), 0);
        if (const Item* before = Current(); before && id)
            cursor = IndexOf(id(*before), items).value_or(cursor);
        items_ = std::move(items);
        Reload(cursor);
    }
    void Change(FunctionRef<void(Item&)> change) {
        std::ranges::for_each(items_, change);
        Refresh();
    }
    const std::vector<Item>& Items() const { return items_; }
    // The item that the cursor is on, or null.
    const Item* Current() const { return CursorIndex() < 0 ? nullptr : &items_.at(size_t(CursorIndex())); }
    // Like Current, but throws if there is no such item. For code that can't go on without one.
    const Item& RequireCurrent() const {
        if (const Item* item = Current()) return *item;
        throw Error("{} has no current item", DebugName());
    }
    // Moves the cursor to the item with this id. Returns false if there is none.
    bool MoveTo(int64_t wanted) {
        const auto index = IndexOf(wanted, items_);
        if (index) MoveCursor(*index);
        return bool(index);
    }

protected:
    int Count() const override { return int(items_.size()); }
    float Height(int index) const override {
        return height ? height(items_.at(size_t(index))) : CellSize().y;
    }
    void Fill(ItemCellBase& cell, int index) const override {
        static_cast<ItemCell<Item>&>(cell).Show(items_.at(size_t(index)));
    }
    // Callbacks get a copy of the item, as they may replace the list's items.
    void Choose(int index) override { chosen(Item(items_.at(size_t(index)))); }
    void Hold(int index) override { held(Item(items_.at(size_t(index)))); }
    void OnCursorMoved(int index) override { cursorMoved(Item(items_.at(size_t(index)))); }

private:
    std::optional<int> IndexOf(int64_t wanted, const std::vector<Item>& items) const {
        const auto found = std::ranges::find(items, wanted, id);
        return found == items.end() ? std::nullopt : std::optional(int(found - items.begin()));
    }

    std::vector<Item> items_;
};

}
