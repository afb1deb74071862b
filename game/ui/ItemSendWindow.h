#pragma once

#include "engine/scene/Template.h"
#include "game/net/api/CommonRecords.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class ItemIcon;

// Shows what the server has sent the player.
class ItemSendWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    Ref<CustomButton> _window_button, _back_ground_button;
    Ref<SceneObject> _content;
    TemplateOf<ItemIcon> _iconTemplate;

    void SetData(const std::vector<ClientAPI::ItemDataAPI>& rewards);

protected:
    void OnCreate() override;
    void FinishOpen() override;
    void OnController() override;
};

}
