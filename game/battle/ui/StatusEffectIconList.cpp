/*
 * Keeps a counted list of icons in the order of their first arrival, and copies the current page
 * into the slots. AddIcon and RemoveIcon change only the list, so the slots follow at the next
 * PlayableUpdate.
 */
#include "game/battle/ui/StatusEffectIconList.h"

namespace solvane {

std::vector<StatusEffectIconList::Icon>::iterator StatusEffectIconList::Find(const std::string& icon_key) {
    return std::ranges::find(icon_list, icon_key, &Icon::address_name);
}

void StatusEffectIconList::AddIcon(const std::string& in_icon_key) {
    if (in_icon_key.empty()) return;
    if (Find(in_icon_key) == icon_list.end())
        icon_list.push_back({in_icon_key, LoadAsset<Picture>(in_icon_key)});
    // A new entry starts at 0 and becomes 1 here.
    ++Find(in_icon_key)->count;
}

void StatusEffectIconList::RemoveIcon(const std::string& in_icon_key) {
    auto held = Find(in_icon_key);
    if (held != icon_list.end() && --held->count <= 0) icon_list.erase(held);
}

void StatusEffectIconList::ResetIconList() {
    icon_list.clear();
    ShowPage();
}

void StatusEffectIconList::PlayableUpdate(float in_delta_time) {
    now_time += in_delta_time;
    if (now_time >= list_switch_time) {
        now_time = 0;
        ++page;
    }
    ShowPage();
}

void StatusEffectIconList::ShowPage() {
    // With 4 slots and 6 icons, page 2 would start at 8, so it wraps to 0. This also leaves a page
    // that removals have emptied.
    if (page > 0 && page * icon_slot_list.size() >= icon_list.size()) page = 0, now_time = 0;
    for (size_t slot = 0; slot < icon_slot_list.size(); ++slot) {
        const size_t index = page * icon_slot_list.size() + slot;
        // An icon that is still loading leaves its slot hidden. The status is read at each update,
        // so the icon appears once loaded.
        const bool isShown =
            index < icon_list.size() && icon_list[index].sprite_handle.Status() == LoadStatus::Succeeded;
        icon_slot_list[slot]->object().SetActive(isShown);
        icon_slot_list[slot]->sprite = isShown ? Sprite{icon_list[index].sprite_handle.Result()} : Sprite();
    }
}

}
