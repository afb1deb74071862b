#pragma once

#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace solvane {

class CustomScrollView;

// The cursor of a window's menu. It shows while the gamepad or the keyboard drives the game.
class MenuCursor {
public:
    // What the cursor can rest on, in the menu's order: objects with a ControllerBase.
    using Items = std::vector<Ref<SceneObject>>;
    template <class TList> static Items ItemsOf(const std::vector<Ref<TList>>& list) {
        Items items;
        for (const Ref<TList>& item : list)
            items.push_back(&item->object());
        return items;
    }

    // The selected item, which can also be the window's answer.
    int SelectItemIndex() const { return _select_item_index; }
    void SetSelectItemIndex(int index) { _select_item_index = index; }
    // Where a step leads in a menu of that length; -1 when it is empty.
    static int GetMenuIndex(int currentIndex, int menuCount, bool isNext, int step = 1, bool isLoop = true);

protected:
    ~MenuCursor() = default;

    // The directions are (0, 1) for up, (0, -1) for down, (-1, 0) for left and (1, 0) for right.
    void OnSelectChangeMenuItemUpDown(glm::ivec2 input_value, const Items& select_button_items);
    void OnSelectChangeMenuItemGrid(glm::ivec2 velocity, const Items& select_button_items);
    // Shows the cursor on the selected item alone.
    void InitEnableCursor(const Items& select_button_items);
    void SelectedPrevCursor(const Items& select_button_items, int before_index, int affter_index);
    // False when there is no such item.
    virtual bool EnableCursor(const Items& select_button_items, int index, bool is_enable);

    // Bring the list's next item into focus and tell its index.
    virtual void PrevSlideScroll(CustomScrollView& customScrollView, const Callback<int>& index_action,
                                 bool is_loop);
    virtual void NextSlideScroll(CustomScrollView& customScrollView, const Callback<int>& index_action,
                                 bool is_loop);
    static void SelectCellIndexView(const CustomScrollView& customScrollView, int index);

    int _select_item_index = 0;
    // Of a grid.
    int _select_item_max_col = 0;

private:
    void MoveTo(const Items& select_button_items, int index);
    static void SlideTo(CustomScrollView& customScrollView, const Callback<int>& index_action, int index);
};

}
