#pragma once

#include "engine/core/FunctionRef.h"
#include "engine/scene/Template.h"
#include "engine/ui/RecyclingList.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Shows one thing of a list. It is used again for others as the list scrolls, so what loads late goes through
// a `Latest`, as `ShowPicture` does.
class ItemCellBase : public Behaviour {
public:
    // A tap on it chooses the thing.
    Ref<CustomButton> _button;
    // Does something else with the thing; may be missing. In a single column the cursor goes there to the
    // right.
    Ref<CustomButton> _sideButton;
    // Shown on the chosen one; may be missing.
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

// What a list does whatever its things are.
class ItemListBase : public Control, public SubmitHandler, private ListSource {
public:
    Ref<RecyclingList> _scroller;
    std::shared_ptr<const Template> _cellTemplate;
    // Side by side. A single one is as broad as the list; a grid has more where the list has room for them.
    int _columns = 1;
    float _columnSpacing = 12;
    // They share the list's breadth.
    bool _fillsRow = false;
    // A grid's rows begin at the left edge of the list, and not in its middle.
    bool _fromLeft = false;
    // Below the last thing of a single column, the cursor comes to the first again; to the sides it leaves.
    bool _goesRound = false;
    // Shown when there is nothing else.
    Ref<SceneObject> _empty;
    // The cursor chooses what it comes to, as a tap does. Decide then presses this button, if it is on.
    bool _choosesByMoving = false;
    Ref<CustomButton> _decideButton;
    // Pressed to the left and to the right of a single column; may be missing.
    Ref<CustomButton> _previousPage, _nextPage;

    // Of the thing that the cursor is on; -1 in an empty list, or while the cursor is away.
    int CursorIndex() const { return cursor_; }
    // While the cursor is away, the frame shows where it comes back.
    int FramedIndex() const { return std::max(cursor_, 0); }
    // Brings the thing into view without choosing it. -1 takes the cursor away, until the player moves it.
    void MoveCursor(int index);
    // To its first thing, or to its last.
    void MoveCursorToEnd(bool is_last) { MoveCursor(is_last ? Count() - 1 : 0); }
    void ShowCursor(bool shown);
    // Scrolls no further than it takes to see the thing.
    void KeepInView(int index) const { _scroller->KeepInView(index / columns_); }
    // None while the thing is out of view.
    ItemCellBase* CellAt(int index) const;
    // When the things look otherwise, but are the same.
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
    virtual void Pass(int index) = 0;
    glm::vec2 CellSize() const { return Rect::Of(_cellTemplate->Prototype())->Area(); }
    // With the cursor there, or at the nearest place that there still is.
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
    // As many as fit into the list.
    int columns_ = 1;
    int cursor_ = -1;
    bool framed_ = false;
    // On the side button.
    bool is_aside_ = false;
};

// Things to choose from, as a list or a grid, by finger, gamepad or keyboard. Only those in view have cells.
template <class Item> class ItemList final : public ItemListBase {
public:
    Callback<const Item&> chosen;
    // Pressed for long.
    Callback<const Item&> held;
    // The cursor of gamepad and keyboard has come to it, and doesn't choose by that.
    Callback<const Item&> passed;
    // Tells the things apart, so that the cursor stays on its own when others come and go.
    std::function<int64_t(const Item&)> id;
    // Of its cell, where they differ.
    std::function<float(const Item&)> height;

    // It stays where the player has scrolled; after it was empty it begins at its top.
    void Set(std::vector<Item> items) {
        int cursor = std::max(CursorIndex(), 0);
        if (const Item* before = Current(); before && id)
            cursor = IndexOf(id(*before), items).value_or(cursor);
        items_ = std::move(items);
        Reload(cursor);
    }
    // The same things, of which some look otherwise now.
    void Change(FunctionRef<void(Item&)> change) {
        std::ranges::for_each(items_, change);
        Refresh();
    }
    const std::vector<Item>& Items() const { return items_; }
    // The one that the cursor is on, if there is one.
    const Item* Current() const { return CursorIndex() < 0 ? nullptr : &items_.at(size_t(CursorIndex())); }
    // False when it isn't there.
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
    // With a copy: what follows may fill the list anew.
    void Choose(int index) override { chosen(Item(items_.at(size_t(index)))); }
    void Hold(int index) override { held(Item(items_.at(size_t(index)))); }
    void Pass(int index) override { passed(Item(items_.at(size_t(index)))); }

private:
    std::optional<int> IndexOf(int64_t wanted, const std::vector<Item>& items) const {
        const auto found = std::ranges::find(items, wanted, id);
        return found == items.end() ? std::nullopt : std::optional(int(found - items.begin()));
    }

    std::vector<Item> items_;
};

}
