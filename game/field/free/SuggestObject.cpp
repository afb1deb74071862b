/*
 * Keeps the suggest icons gathered under one object in order and merges the quest marker into
 * another icon. Each frame drops icons that no longer exist, sorts the rest and then updates the
 * badge. When no icon is left, the object has its own UI deleted.
 */
#include "game/field/free/SuggestObject.h"

#include "engine/core/Ranges.h"
#include "game/field/main/CurrentPlayer.h"

namespace solvane {

void SuggestObject::AddChildrenObject(Ref<SuggestIcon> in_suggest_icon) {
    if (!Contains(children_object_list, in_suggest_icon))
        children_object_list.push_back(std::move(in_suggest_icon));
}

std::vector<SuggestIcon::SuggestType> SuggestObject::GetSuggestTypes() const {
    std::vector<SuggestType> types;
    for (const auto& icon : children_object_list)
        if (icon) types.push_back(icon->GetSuggestType());
    return types;
}

void SuggestObject::OnFrame() {
    std::erase_if(children_object_list, [](const auto& icon) { return !icon; });
    // The exchange leaves `object_data` null, so the same UI isn't handed over twice.
    if (children_object_list.empty()) return WorldLabels()->deleteUI(std::exchange(object_data, nullptr));
    // Higher types come first: 1, 3, 2 becomes 3, 2, 1. Icons of equal type keep their order and
    // so don't swap places between frames.
    std::ranges::stable_sort(children_object_list, std::greater(),
                             [](const auto& icon) { return icon->GetSuggestType(); });
    for (size_t i = 0; i < children_object_list.size(); ++i)
        children_object_list[i]->object().SetSiblingIndex(int(i));
    ShowBadge();
}

void SuggestObject::ShowBadge() {
    Ref<SuggestIcon> marker, holder;
    for (const auto& icon : children_object_list) {
        if (icon->GetSuggestType() == SuggestType::QUEST_MARKER)
            marker = icon;
        else if (icon->mainQuestMarker && icon->subQuestMarker && icon->object().ActiveSelf())
            holder = icon;
    }
    if (holder) holder->mainQuestMarker->SetActive(bool(marker));
    // While `holder` shows the quest marker as a badge, hide the marker's own icon.
    const Ref<SuggestIcon> replaced = holder ? marker : nullptr;
    // The icon hidden earlier must reappear once the holder is gone or another marker takes over.
    if (hidden_marker && hidden_marker != replaced) hidden_marker->object().SetActive(true);
    hidden_marker = replaced;
    if (hidden_marker) hidden_marker->object().SetActive(false);
}

}
