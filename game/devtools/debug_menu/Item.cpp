/*
 * Keeps the items, cursor and listeners of a menu page and turns input into cursor moves and page
 * changes. AddItem and RemoveItem keep items_, each item's parent_ and selected_ in step, so other
 * code should not change one of them alone. Update has two roles: the current page handles the
 * keys and updates its selected item, while a page that is itself the selected item only waits for
 * Decide.
 */
#include "game/devtools/debug_menu/Item.h"

#include "game/devtools/debug_menu/Menu.h"

namespace solvane::debug_menu {

// Items can outlive the group through other shared pointers, so their parent_ must be cleared.
Group::~Group() { RemoveAllItem(); }

Group& Group::AddItem(std::shared_ptr<Item> item) {
    if (item->parent_ == this) return *this;
    if (item->parent_) item->parent_->RemoveItem(*item);
    item->parent_ = this;
    if (!selected_) selected_ = item.get();
    items_.push_back(std::move(item));
    update_item = true;
    return *this;
}

void Group::RemoveItem(const Item& item) {
    if (item.parent_ != this) return;
    const auto at = std::ranges::find(items_, &item, &std::shared_ptr<Item>::get);
    (*at)->parent_ = nullptr;
    // This may destroy the item, so only its address is used afterwards. If it was selected, the
    // cursor moves to its successor, or to the new last item.
    const auto next = items_.erase(at);
    if (selected_ == &item)
        selected_ = items_.empty() ? nullptr : next == items_.end() ? items_.back().get() : next->get();
    update_item = true;
}

void Group::RemoveAllItem() {
    while (!items_.empty())
        RemoveItem(*items_.front());
}

std::shared_ptr<Item> Group::FindItem(std::string_view name) const {
    const auto found = std::ranges::find(items_, name, &Item::name);
    return found == items_.end() ? nullptr : *found;
}

void Group::Select(Item* item) {
    if (item && item->parent_ == this) selected_ = item;
}

int Group::GetSelectItem() const {
    const auto at = std::ranges::find(items_, selected_, &std::shared_ptr<Item>::get);
    return at == items_.end() ? -1 : int(at - items_.begin());
}

Group& Group::AddUpdateEventListener(Callback<> listener) {
    update_group.Add(std::move(listener));
    return *this;
}

Group& Group::AddDecideEventListener(Callback<> listener) {
    decide_group.Add(std::move(listener));
    return *this;
}

Group& Group::AddCancelEventListener(Callback<> listener) {
    cancel_group.Add(std::move(listener));
    return *this;
}

void Group::Reset() {
    update_group.Clear();
    decide_group.Clear();
    cancel_group.Clear();
}

Group& Group::OnSetCurrentAction(Callback<Group&, bool> action) {
    on_set_current = std::move(action);
    return *this;
}

void Group::Move(int by, bool repeat) {
    const int count = int(items_.size()), to = GetSelectItem() + by;
    // At index 0 of 5, Up gives -1: a held key stops here, while a new press wraps to (-1 + 5) % 5
    // = 4.
    if (count == 0 || (repeat && (to < 0 || to >= count))) return;
    selected_ = items_[size_t((to + count) % count)].get();
}

void Group::OnDecide(Menu& menu) {
    if (menu.current().get() != this) decide_group.Raise();
    menu.SetCurrent(shared_from_this());
}

void Group::OnCancel(Menu& menu) {
    if (!parent()) return;
    cancel_group.Raise();
    // The listeners may have removed this group from its parent.
    if (parent()) menu.SetCurrent(parent()->shared_from_this());
}

void Group::Update(Menu& menu) {
    const Input down = menu.input_down(), repeat = menu.input_repeat();
    if (menu.current().get() != this) {
        if (Has(down, Input::Decide)) OnDecide(menu);
        return;
    }
    // One branch runs per frame, so the selected item gets no Update in a frame that moves the
    // cursor or cancels.
    if (Has(down | repeat, Input::Up))
        OnUp(Has(repeat, Input::Up));
    else if (Has(down | repeat, Input::Down))
        OnDown(Has(repeat, Input::Down));
    else if (Has(down, Input::Cancel))
        OnCancel(menu);
    else if (const int at = GetSelectItem(); at >= 0) {
        // Keep the item alive, as its Update may remove it.
        const auto item = items_[size_t(at)];
        item->Update(menu);
    }
    update_group.Raise();
}

}
