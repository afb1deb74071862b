/*
 * Runs the page on which the player picks a stage of the selected event. Load prepares the page's
 * texts and key guide, then ShowStages fetches the stages from the server and fills the list.
 * Choosing an entry leads to SelectStage, which stores the choice in the scene, checks the tickets
 * and moves on to the list of rooms or straight into a room for one player. The event is
 * identified throughout by `selected_multi_coop_quest_group_id`, which must be set before the page
 * loads.
 */
#include "game/multiplayer/lobby/StageSelectMain.h"

#include "game/core/MenuScene.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/EnemyRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/modes/marathon/EventMarathonTicketInfo.h"
#include "game/multiplayer/lobby/CreateTeamMain.h"
#include "game/multiplayer/lobby/MenuTopMain.h"
#include "game/multiplayer/lobby/MultiCoopStamina.h"
#include "game/multiplayer/lobby/MultiCoopStyleView.h"
#include "game/multiplayer/lobby/StageInfoMain.h"
#include "game/multiplayer/lobby/StageRewards.h"
#include "game/multiplayer/menus/QuestHistory.h"

namespace solvane {

void MultiCoopStageListItem::Show(const CoopQuestClearData& stage) {
    const auto quest = MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(stage.questId);
    // If the server names a stage that the master data lack, the cell's labels and rewards stay as
    // they were.
    if (!quest) return;
    quest_name->text = LocalizeManager::instance()->GetLocalizedString("MultiplayQuestName", quest->name);
    recommended_combat_power_text->text = std::to_string(quest->recommendedPower);
    ticket_line_object->SetActive(quest->consumeStamina != 0);
    ticket_num->text = std::to_string(quest->consumeStamina);
    rewards->SetStage(*quest, stage.clear);
}

void StageSelectMain::OnCreate() {
    stage_list->id = &CoopQuestClearData::questId;
    // The inner lambda holds only a reference to the list's entry. SelectStage takes its parameter
    // by value, so the coroutine has its own copy while it waits.
    stage_list->chosen = {
        this, [this](const CoopQuestClearData& stage) { RunExclusive([&] { return SelectStage(stage); }); }};
    change_button->AddClickEvent({this, [this] { RunExclusive([this] { return ChangeStyle(); }); }});
    history_button->AddClickEvent({this, [this] { RunExclusive([this] { return ShowHistory(); }); }});
}

void StageSelectMain::OnStart() {
    // These buttons belong to the scene's ticket display, not to this page. The page only adds its
    // own handlers to them.
    const EventMarathonTicketInfo& tickets = *scene->stamina_info->ticket_info;
    tickets._staminaButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return scene->stamina_info->Recover(); }); }});
    tickets._diaButton->AddClickEvent(
        {this, [this] { RunExclusive([this] { return scene->ShowMenuModal(MenuScene::GemShop); }); }});
}

void StageSelectMain::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonButton(Type::West, history_button, &history_button->object());
    data.SetUICommonButton(Type::North, change_button, &change_button->object());
    data.SetUICommonButton(Type::LeftStickPress, scene->stamina_info->ticket_info->_staminaButton);
    data.SetUICommonButton(Type::RightStickPress, scene->stamina_info->ticket_info->_diaButton);
}

Task<> StageSelectMain::ShowHistory() {
    return quest_history->Open(GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
}

Ref<MultiCoopSubSceneBase> StageSelectMain::PreviousPage() const { return scene->menu_top_main; }

Task<bool> StageSelectMain::Load() {
    const auto group = MasterDataAccessor::instance()->GetMultiCoopQuestGroupMasterData(
        GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id);
    // An event without a stamina group, or one that is missing from the master data, gets the key
    // guide without stamina.
    co_await Prepare(group && group->staminaGroupId != 0 ? KeyGuideType::MultiPlayMenuStageSelectStamina
                                                         : KeyGuideType::MultiPlayMenuStageSelect,
                     {"Multiplay", "MultiplayQuestName", "MultiplayQuestExplanation"}, "LABEL_MULTI_COOP");
    co_return co_await ShowStages();
}

Task<bool> StageSelectMain::ShowStages() {
    const auto quests = co_await Fetch<ClientAPI::MultiCoopQuestListApi>();
    if (!quests) co_return false;
    const int group_id = GameDataAccessor::instance()->temp->selected_multi_coop_quest_group_id;
    const auto group = std::ranges::find(quests->questGroups, group_id,
                                         &ClientAPI::ResponseCoopQuestList::CoopQuestGroupData::questGroupId);
    // The server's reply decides whether the event still runs. If its group is gone, the player
    // sees a message before the page is left, and the false result tells the caller that there is
    // nothing to show.
    if (group == quests->questGroups.end()) {
        co_await MultiCoopScene::ShowMessage("Menu", "EVENT", "EVENT_OVER");
        GoTo(nullptr);
        co_return false;
    }
    // Empty the list first, so that it scrolls back to its top.
    stage_list->Set({});
    stage_list->Set(group->questList);
    my_style->SetStyle(GameDataAccessor::instance()->temp->multicoop_style_data);
    co_return true;
}

// ShowStages sets the style again on the next load, so releasing the model here loses nothing.
void StageSelectMain::Clear() { my_style->ReleaseModel(); }

Task<> StageSelectMain::SelectStage(CoopQuestClearData stage) {
    // The choice is stored before any check, because the pages that follow read it from the scene.
    // It stays stored even if the player lacks tickets or the room can't be created.
    scene->SelectedStage = stage.questId;
    scene->IsClearSelectedStage = stage.clear;
    const auto quest = MasterDataAccessor::instance()->GetMultiCoopQuestMasterData(stage.questId);
    if (!quest) co_return log::Error("there is no stage {}", stage.questId);
    // After the offer to recover tickets the selection ends, whatever its outcome. The player has
    // to choose the stage again.
    if (!scene->stamina_info->HasEnough(quest->consumeStamina))
        co_return co_await scene->stamina_info->Recover(true);
    // With a limit of two or more players, the player first sees the stage's rooms. With a limit
    // of one there is nobody to search for, so a room is created at once. If that fails, the
    // player stays on this page.
    if (scene->PlayerMax > 1) co_return GoTo(scene->stage_info_main);
    if (!co_await scene->CreateRoom(MultiCoopScene::CreateSessionProperty(), 1)) co_return;
    // A room for one player has no place for others, so it is hidden. This has to follow
    // CreateRoom, since the session must exist first.
    MultiManager::instance()->SetSessionVisible(false);
    GoTo(scene->create_team_main);
}

Task<> StageSelectMain::ChangeStyle() {
    co_await scene->OpenPartyMenu();
    // Loads the stages again as well as the style, since ShowStages does both. Its result can be
    // ignored here: if the event has ended, it has already shown the message and left the page.
    co_await ShowStages();
}

}
