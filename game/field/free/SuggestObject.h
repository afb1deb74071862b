#pragma once

#include "game/field/scene/WorldSpaceUI.h"
#include "game/ui/SuggestIcon.h"

namespace solvane {

// Stands for the icons of one spot, which it holds one below the other. The marker of a quest becomes a badge
// of an icon that has one. It goes with the last of them.
class SuggestObject final : public SuggestIconOf<SuggestIcon::SuggestType::SUGGEST_OBJECT> {
public:
    void SetObjectData(WorldSpaceUI::ObjectDataRef in_object_data) {
        object_data = std::move(in_object_data);
    }
    void AddChildrenObject(Ref<SuggestIcon> in_suggest_icon);
    std::vector<SuggestType> GetSuggestTypes() const;

protected:
    void OnFrame() override;

private:
    void ShowBadge();

    WorldSpaceUI::ObjectDataRef object_data;
    std::vector<Ref<SuggestIcon>> children_object_list;
    // The marker that isn't seen by itself now.
    Ref<SuggestIcon> badge;
};

}
