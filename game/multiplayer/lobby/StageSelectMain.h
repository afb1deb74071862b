/*
 * Declares the stage selection page and the cell for one stage in its list. The list holds the
 * server's entries, which carry little more than a quest id and whether the stage is cleared, and
 * the cell looks up the rest in the master data.
 */
#pragma once

#include "game/multiplayer/lobby/MultiCoopScene.h"
#include "game/net/api/CoopAPI.h"
#include "game/ui/ItemList.h"

namespace solvane {

class MultiCoopStyleView;
class MultiPlayQuestListItem;
class MultiPlayUIQuestHistoryPopUp;

using CoopQuestClearData = ClientAPI::ResponseCoopQuestList::CoopQuestClearData;

// Cells take new data through Show, so anything added here must be set again on each call.
class MultiCoopStageListItem final : public ItemCell<CoopQuestClearData> {
public:
    Ref<Label> quest_name, recommended_combat_power_text, ticket_num;
    Ref<SceneObject> ticket_line_object;
    Ref<MultiPlayQuestListItem> rewards;

    void Show(const CoopQuestClearData& stage) override;
};

// The page with the event's stages and the character that the player brings.
class StageSelectMain final : public MultiCoopSubSceneBase {
public:
    Ref<MultiCoopStyleView> my_style;
    Ref<ItemList<CoopQuestClearData>> stage_list;
    Ref<CustomButton> change_button, history_button;
    Ref<MultiPlayUIQuestHistoryPopUp> quest_history;

protected:
    void OnCreate() override;
    void OnStart() override;
    void SetupController(ControllerData& data) override;
    Task<bool> Load() override;
    void Clear() override;
    Ref<MultiCoopSubSceneBase> PreviousPage() const override;

private:
    // Returns false if the stages couldn't be fetched or the event is over. Load passes this on as
    // its own result.
    Task<bool> ShowStages();
    Task<> SelectStage(CoopQuestClearData stage);
    Task<> ChangeStyle();
    Task<> ShowHistory();
};

}
