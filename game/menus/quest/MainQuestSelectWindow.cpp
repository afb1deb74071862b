/*
 * Fills a window that asks the player to confirm one story scene. OnCreate wires the clicks: OK
 * gives the answer, while Cancel and the background both close the window. Initialize then
 * supplies the texts and the scene, and OnController binds the gamepad to the same buttons.
 */
#include "game/menus/quest/MainQuestSelectWindow.h"

#include "engine/ui/Label.h"
#include "game/core/LocalizeManager.h"
#include "game/input/ControllerData.h"
#include "game/menus/quest/QuestMenuChapterInfo.h"

namespace solvane {

void MainQuestSelectWindow::OnCreate() {
    SetAnswer(_ok_button, Choice::Ok);
    for (const auto& button : {_cancel_button, _back_ground_button})
        button->AddClickEvent({this, &MainQuestSelectWindow::ClickToClose});
}

void MainQuestSelectWindow::Initialize(const MainQuestSelectWindowInitData& data) {
    const auto texts = LocalizeManager::instance();
    _title_text->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_STORY_SELECT");
    _main_text->text = texts->GetLocalizedString("MainStoryMenu", "QUEST_START_CHECK");
    InitializeButton(_ok_button, {._tableName = "Menu", ._key = "OK", ._size = {0, 0}});
    const WindowButtonParameter cancel = {
        ._tableName = "Menu", ._key = "CANCEL", ._size = {0, 0}, ._cueName = "se_sys_menu_cancel"};
    // Both ways of closing share one set of parameters, so a click beside the window has the same
    // sound as Cancel.
    InitializeButton(_cancel_button, cancel);
    InitializeButton(_back_ground_button, cancel);
    // With both flags off, the scene's panel has no working button here and shows no clear mark,
    // even for a cleared scene.
    _chapterInfo->SetData(*data.freeSceneData, false, false);
}

void MainQuestSelectWindow::OnController() {
    using Type = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, "MainQuestSelectWindow");
    _controllerData->SetUICommonButton(Type::Decide, _ok_button, &_ok_button->object());
    _controllerData->SetUICommonButton(Type::Cancel, _cancel_button, &_cancel_button->object());
    _controllerData->SetFinished();
}

}
