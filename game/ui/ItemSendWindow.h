#pragma once

#include "engine/scene/Template.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace engine {
class LayoutGroup;
class ScrollView;
}

namespace solvane {

class ItemIcon;

// Shows the items that the player has just received as presents.
class ItemSendWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<CustomButton> _window_button, _back_ground_button;
    // The window's height grows with the number of rows of icons, up to three rows.
    Ref<SceneObject> _windowObject;
    Ref<ScrollView> _content;
    TemplateOf<LayoutGroup> _rowTemplate;
    TemplateOf<ItemIcon> _iconTemplate;

    // Call this function only once per window: each call adds icons, and none removes the previous icons.
    void SetData(const std::vector<ClientAPI::ItemDataAPI>& rewards);

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;
};

}
