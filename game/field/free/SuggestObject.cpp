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
    if (children_object_list.empty()) return WorldLabels()->deleteUI(std::exchange(object_data, nullptr));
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
    if (!holder) marker = nullptr;
    // An earlier call may have hidden the quest marker's icon (`badge`). Show this icon again if no other
    // icon shows the marker as a badge any more.
    if (badge && badge != marker) badge->object().SetActive(true);
    // If `marker` is still set, `holder` shows the quest marker as a badge. Hide the marker's own icon then.
    badge = marker;
    if (badge) badge->object().SetActive(false);
}

}
