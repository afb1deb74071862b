#pragma once

#include "engine/render/Picture.h"
#include "engine/ui/RecyclingList.h"
#include "game/ui/CustomButton.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The data of one item in a CustomScrollView. Menus derive their own types from it.
struct CustomScrollItemData {
    virtual ~CustomScrollItemData() = default;
    std::shared_ptr<const Picture> _texture;
};
using CustomScrollItem = std::shared_ptr<CustomScrollItemData>;

class CustomScrollViewCell : public ListCell {
public:
    Ref<Image> _cell_image;
    Ref<CustomButton> _cell_button;
    // The frame around the selected cell.
    Ref<SceneObject> _selectFlame;

    virtual void UpdateData(const CustomScrollItem& item);
    // `event` gets the cell's index when the cell is clicked.
    virtual void SetButtonEvent(Callback<int> event);
    virtual void RemoveData();
    virtual void ChangeFocusCellEvent(bool focused) {}
    virtual void OnFlame() { ShowFlame(true); }
    virtual void OffFlame() { ShowFlame(false); }
    const Ref<CustomButton>& GetButton() const { return _cell_button; }

private:
    void ShowFlame(bool shown);
};

// The list that menus use. It has cells only for the items in view, and reports clicks. The item at the snap
// position of `scroller` has the focus.
class CustomScrollView : public Behaviour, public ListSource {
public:
    using Items = std::vector<CustomScrollItem>;

    Ref<RecyclingList> scroller;
    TemplateOf<CustomScrollViewCell> _cellTemplate;
    // May be null.
    Ref<UISimpleAnimationPlayer> _animationPlayer;

    // Call it once, before the first UpdateScrollView.
    virtual void InitScrollView(Callback<> focusChanged = {});
    virtual void UpdateScrollView(Items items, Callback<int> clicked = {}, int focus = 0);
    void RemoveItemData();

    int GetItemLastIndex() const { return int(_item_data_list.size()) - 1; }
    int GetFocusIndex() const { return _focus_index; }
    CustomScrollItem GetCellItemData(int index) const;
    // Null while the item is out of view.
    CustomScrollViewCell* GetCellView(int index) const;
    void ChangeFocusCell(int index, bool focused);
    void UpdateFocusIndex(int index);
    void AddUpdateEvent(Callback<> focusChanged);

    // Scrolls to the item, with the snap settings of `scroller`. `callback` runs when the list has stopped
    // there.
    void JumpScrollView(int index, Callback<> callback = {});
    void DetailJumpScrollView(int index, RecyclingList::Jump jump, Callback<> callback = {});
    // Scrolls by `fraction` of the distance between the first and the last scroll position.
    void MoveScrollView(float fraction);
    void Open(Callback<> callback = {}) { Play("In", std::move(callback)); }
    void Close(Callback<> callback = {}) { Play("Out", std::move(callback)); }

    int GetNumberOfCells(RecyclingList&) override { return int(_item_data_list.size()); }
    float GetCellViewSize(RecyclingList&, int) override { return _cell_size; }
    ListCell& GetCellView(RecyclingList& list, int, int) override { return list.GetCell(_cellTemplate); }

protected:
    virtual void CellInstantiatedEvent(ListCell& cell);
    virtual void CellVisibilityChangeEvent(ListCell& cell);
    virtual void ScrollerTweeingChangedEvent(bool tweening);
    virtual void ScrollerScrolledEvent(float position);
    // Fills the list again with the same items and focus.
    void FillAnew() { UpdateScrollView(_item_data_list, _cell_button_event, _focus_index); }

private:
    void Play(std::string_view state, Callback<> callback);

    Callback<int> _cell_button_event;
    Event<> _finishd_tweening_event, _update_focus_event;
    Items _item_data_list;
    int _focus_index = 0;
    int _pre_focus_index = 0;
    float _cell_size = 0;
};

}
