#pragma once

#include "engine/core/Event.h"

namespace solvane::debug_menu {

class Group;
class Menu;

// As logs and pages say it.
inline const char* TrueOrFalse(bool value) { return value ? "True" : "False"; }

// The logical buttons of a frame, as a set of flags.
enum class Input : int {
    None = 0,
    Left = 1,
    Right = 2,
    Up = 4,
    Down = 8,
    Decide = 16,
    Cancel = 32,
    // How many there are.
    BitSize = 6
};
constexpr Input operator|(Input a, Input b) { return Input(int(a) | int(b)); }
constexpr Input operator&(Input a, Input b) { return Input(int(a) & int(b)); }
constexpr Input operator~(Input a) { return Input(~int(a)); }
constexpr bool Has(Input set, Input flags) { return (set & flags) != Input::None; }

// An entry of the developers' menu. How it looks is the view's affair.
class Item {
public:
    explicit Item(std::string name) : name(std::move(name)) {}
    Item(const Item&) = delete;
    virtual ~Item() = default;

    // Also what Group::FindItem looks for.
    std::string name;
    // The group that holds it; none while it belongs to no group.
    Group* parent() const { return parent_; }
    // What it does in a frame in which it is the selected item of the current group.
    virtual void Update(Menu& menu) {}

private:
    friend class Group;
    Group* parent_ = nullptr;
};

// A page of items, itself an item of the page above:
//
//     page->AddItem(NewValue<Func>("無敵", [] { … })).AddItem(…);
class Group final : public Item, public std::enable_shared_from_this<Group> {
public:
    using Item::Item;
    ~Group() override;

    // Takes the item out of the group that held it.
    Group& AddItem(std::shared_ptr<Item> item);
    void RemoveItem(const Item& item);
    void RemoveAllItem();
    std::shared_ptr<Item> FindItem(std::string_view name) const;

    const std::vector<std::shared_ptr<Item>>& items() const { return items_; }
    // Whether items came or went, until the view has seen to it.
    bool update_item = false;

    // The one under the cursor; none only in an empty group.
    Item* selected() const { return selected_; }
    void Select(Item* item);
    // Its place from 0 on, or -1.
    int GetSelectItem() const;

    // In every frame in which this is the current group; when it is entered; and when it is left.
    Group& AddUpdateEventListener(Callback<> listener);
    Group& AddDecideEventListener(Callback<> listener);
    Group& AddCancelEventListener(Callback<> listener);
    void Reset();
    // Hears when this becomes the menu's current group, and when it no longer is.
    Group& OnSetCurrentAction(Callback<Group&, bool> action);
    void OnSetCurrent(bool is_current) { on_set_current(*this, is_current); }

    // A held button stops at the ends, where a new press goes round.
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
