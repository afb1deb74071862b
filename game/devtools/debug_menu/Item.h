#pragma once

#include "engine/core/Event.h"

namespace solvane::debug_menu {

class Group;
class Menu;

// Returns the text that logs and pages show for a flag.
inline const char* TrueOrFalse(bool value) { return value ? "True" : "False"; }

// The keys that control the menu. The values are flags and can be combined.
enum class Input : int {
    None = 0,
    Left = 1,
    Right = 2,
    Up = 4,
    Down = 8,
    Decide = 16,
    Cancel = 32,
    // The number of keys.
    BitSize = 6
};
constexpr Input operator|(Input a, Input b) { return Input(int(a) | int(b)); }
constexpr Input operator&(Input a, Input b) { return Input(int(a) & int(b)); }
constexpr Input operator~(Input a) { return Input(~int(a)); }
constexpr bool Has(Input set, Input flags) { return (set & flags) != Input::None; }

// An entry of the developers' menu. The classes in MenuView.h draw it.
class Item {
public:
    explicit Item(std::string name) : name(std::move(name)) {}
    Item(const Item&) = delete;
    virtual ~Item() = default;

    // The caption. Group::FindItem searches for it.
    std::string name;
    // The group that holds this item, or null.
    Group* parent() const { return parent_; }
    // Called in every frame while this is the selected item of the current group.
    virtual void Update(Menu& menu) {}

private:
    friend class Group;
    Group* parent_ = nullptr;
};

// A page of items. A page can be an item of another page, and opens when that item is chosen. To fill a page:
//
//     page->AddItem(NewValue<Func>("無敵", [] { … })).AddItem(…);
class Group final : public Item, public std::enable_shared_from_this<Group> {
public:
    using Item::Item;
    ~Group() override;

    // If the item belongs to another group, it is removed from that group.
    Group& AddItem(std::shared_ptr<Item> item);
    void RemoveItem(const Item& item);
    void RemoveAllItem();
    std::shared_ptr<Item> FindItem(std::string_view name) const;

    const std::vector<std::shared_ptr<Item>>& items() const { return items_; }
    // Set when items were added or removed. The view resets it.
    bool update_item = false;

    // The item under the cursor. Null only in an empty group.
    Item* selected() const { return selected_; }
    void Select(Item* item);
    // The index of the selected item, or -1.
    int GetSelectItem() const;

    // Update listeners are called in every frame while this is the current group, Decide listeners when the
    // developer opens the group from its parent, and Cancel listeners when the developer goes back to the
    // parent.
    Group& AddUpdateEventListener(Callback<> listener);
    Group& AddDecideEventListener(Callback<> listener);
    Group& AddCancelEventListener(Callback<> listener);
    void Reset();
    // `action` is called with true when this becomes the menu's current group, and with false when it no
    // longer is.
    Group& OnSetCurrentAction(Callback<Group&, bool> action);
    void OnSetCurrent(bool is_current) { on_set_current(*this, is_current); }

    // `repeat` is true if the button is held: the cursor then stops at the first or last item. A new press
    // wraps around.
    void OnUp(bool repeat) { Move(-1, repeat); }
    void OnDown(bool repeat) { Move(1, repeat); }
    void OnDecide(Menu& menu);
    void OnCancel(Menu& menu);
    void Update(Menu& menu) override;

private:
    void Move(int by, bool repeat);

    std::vector<std::shared_ptr<Item>> items_;
    Item* selected_ = nullptr;
    Callback<Group&, bool> on_set_current;
    Event<> update_group, decide_group, cancel_group;
};

}
