#pragma once

#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/SuggestIcon.h"

namespace solvane {

// Holds the icons over one place, one below the other. If an icon can show a quest marker as a badge, the
// marker's own icon is hidden. This object is removed together with its last icon.
class SuggestObject final : public SuggestIconOf<SuggestIcon::SuggestType::SUGGEST_OBJECT> {
public:
    void SetObjectData(WorldSpaceUI::ObjectDataPtr in_object_data) {
        object_data = std::move(in_object_data);
    }
    void AddChildrenObject(Ref<SuggestIcon> in_suggest_icon);
    std::vector<SuggestType> GetSuggestTypes() const;

protected:
    void OnFrame() override;

private:
    void ShowBadge();

    WorldSpaceUI::ObjectDataPtr object_data;
    std::vector<Ref<SuggestIcon>> children_object_list;
    // The quest marker's own icon, while it is hidden because another icon shows the marker as a badge.
    // Otherwise null.
    Ref<SuggestIcon> hidden_marker;
};

}
