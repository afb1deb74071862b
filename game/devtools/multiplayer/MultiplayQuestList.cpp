/*
 * Runs the quest list as a modal page whose result travels through `chosen_`. `Choose` clears it,
 * a click on a quest fills it and closes the page, and `Choose` returns it once the modal has
 * ended. `ShowQuests` serves both as the first load and as the refresh after the player has
 * changed the style.
 */
#include "game/devtools/multiplayer/MultiplayQuestList.h"

#include "game/core/MenuManager.h"
#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/TempParameters.h"
#include "game/input/ControllerData.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/menus/QuestHistory.h"

namespace solvane {

void MultiplayQuestList::OnCreate() {
    quest_list->id = &CoopQuestClearData::questId;
    quest_list->chosen = {this, [this](const CoopQuestClearData& quest) {
                              chosen_ = quest;
                              GoBack();
                          }};
    history_button->AddClickEvent(
        {this, [this] { RunExclusive([this] { return quest_history_popup->Open(0); }); }});
    chara_change_button->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeStyle(); }); }});
}

void MultiplayQuestList::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::West, history_button, &history_button->object());
    data.SetUICommonButton(Type::North, chara_change_button, &chara_change_button->object());
}

Task<CoopQuestClearData> MultiplayQuestList::Choose() {
    // `chosen_` outlives a visit. Without this reset, closing the list without a choice would
    // return the quest of the previous visit.
    chosen_ = {};
    co_await Prepare(KeyGuideType::MultiPlayMenuStageSelect,
                     {"Multiplay", "MultiplayQuestName", "MultiplayQuestExplanation"}, "LABEL_MULTI_COOP");
    if (co_await ShowQuests()) co_await ShowModal();
    // The page may have been destroyed during the waits above, and then `my_style` must not be
    // used.
    if (!IsDestroyed()) my_style->ReleaseModel();
    co_return chosen_;
}

Task<bool> MultiplayQuestList::ShowQuests() {
    const auto quests = co_await Fetch<ClientAPI::MultiCoopQuestListApi>();
    if (!quests || IsDestroyed()) co_return false;
    std::vector<CoopQuestClearData> all;
    for (const auto& group : quests->questGroups)
        all.insert(all.end(), group.questList.begin(), group.questList.end());
    quest_list->Set(std::move(all));
    my_style->SetStyle(GameDataAccessor::instance()->temp->multicoop_style_data);
    co_return true;
}

Task<> MultiplayQuestList::ChangeStyle() {
    co_await MenuManager::instance()->ShowMenuModal(MenuScene::MultiplayParty, nullptr, show);
    // The reply to the quest request also sets the character used in co-op, so loading the quests
    // again is what makes a new style appear. If the request fails, the old list and style stay.
    co_await ShowQuests();
}

}
