#pragma once

#include "game/core/MenuPage.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiCoopStyleView;
class MultiPlayUIQuestHistoryPopUp;

using CoopQuestClearData = ClientAPI::ResponseCoopQuestList::CoopQuestClearData;

// Lists all co-op quests, and shows the character that the player uses in co-op.
class MultiplayQuestList final : public MenuPage {
public:
    Ref<MultiCoopStyleView> my_style;
    Ref<ItemList<CoopQuestClearData>> quest_list;
    Ref<CustomButton> history_button, chara_change_button;
    Ref<MultiPlayUIQuestHistoryPopUp> quest_history_popup;
    // Shows or hides the lobby. It is hidden while another menu is open.
    Callback<bool> show;

    // Waits until the player chooses a quest. Returns a `questId` of 0 if the player closes the list instead,
    // or if the list can't be loaded.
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
