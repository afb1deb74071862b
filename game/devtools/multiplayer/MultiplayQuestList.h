#pragma once

#include "game/core/MenuPage.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiCoopStyleView;
class MultiPlayUIQuestHistoryPopUp;

using CoopQuestClearData = ClientAPI::ResponseCoopQuestList::CoopQuestClearData;

// All co-op quests that there are, and whom the player brings.
class MultiplayQuestList final : public MenuPage {
public:
    Ref<MultiCoopStyleView> my_style;
    Ref<ItemList<CoopQuestClearData>> quest_list;
    Ref<CustomButton> history_button, chara_change_button;
    Ref<MultiPlayUIQuestHistoryPopUp> quest_history_popup;
    // Hides the lobby below a menu.
    Callback<bool> show;

    // Without an id when he leaves.
    Task<CoopQuestClearData> Choose();

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    Task<bool> ShowQuests();
    Task<> ChangeStyle();

    CoopQuestClearData chosen_;
};

}
