/*
 * Collects the spoken lines as list items and lets the player scroll through them, replay voices
 * and close the window. AddLog creates an item for each line and connects it to StopVoices, so
 * that starting one voice silences the others. The gamepad functions all work on the line that
 * CursorLine returns, which is the newest until the player moves the cursor. With an empty log
 * that index is -1, so they check for lines before they use it.
 */
#include "game/adventure/engine/AdventureLogController.h"

#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"
#include "game/input/ScrollControllerSetting.h"

namespace solvane {

void AdventureLogController::OnCreate() {
    for (const auto& button : {CloseButton, background})
        button->AddClickEvent({this, &AdventureLogController::CloseDialog});
}

void AdventureLogController::AddLog(std::string name, std::string text, std::optional<ScriptVoiceInfo> voice,
                                    bool is_mute) {
    if (text.empty()) return;
    AdventureLogItem& line = logItem.Instantiate(scroll->content->object());
    line._soundsAfterNotice = _soundsAfterNotice;
    // The item calls this before it starts its own voice, and so needs no knowledge of the other
    // lines.
    line.beforeVoice = {this, &AdventureLogController::StopVoices};
    line.CreatAdventureLogItem(std::move(name), std::move(text), std::move(voice), is_mute);
    logText.emplace_back(&line);
}

void AdventureLogController::StopVoices() {
    for (const auto& line : logText)
        line->StopVoice();
}

// The view starts at the selected line, which is the newest one unless the cursor was moved
// earlier.
void AdventureLogController::Open() {
    WindowBase::Open();
    // Arrange the new lines first, as scrolling needs their positions.
    Rect::Of(object())->Arrange();
    ShowCursorLine();
}

void AdventureLogController::ShowCursorLine() {
    if (!logText.empty())
        ScrollRectExtension::ScrollToBeTop(*scroll, logText.at(size_t(CursorLine()))->object());
}

// Both buttons and the back key end here. Presses during the opening or closing animation are
// ignored, so the sound and Close don't run twice.
void AdventureLogController::CloseDialog() {
    if (IsOpening() || IsClosing()) return;
    SoundManager::instance()->CommonPlayCRI(SoundManager::CommonSEType::Close);
    Close();
}

// Gamepad and keyboard

int AdventureLogController::CursorLine() const { return currentIndex.value_or(int(logText.size()) - 1); }

void AdventureLogController::SetCursor(bool is_shown) const {
    if (!logText.empty()) logText.at(size_t(CursorLine()))->CursorEnable(is_shown);
}

void AdventureLogController::MoveCursor(int by) {
    const int line = CursorLine() + by;
    // Moves past either end are dropped, not wrapped around. With three lines and no selection,
    // the cursor is at 2, and a step down gives 3 and changes nothing. In an empty log it is at
    // -1, so a step to 0 is refused as well.
    if (IsOpening() || line < 0 || line >= int(logText.size())) return;
    // The old line must lose its cursor before `currentIndex` changes, since SetCursor finds its
    // line through that index. From then on the selection is fixed, and lines added later don't
    // move it.
    SetCursor(false);
    currentIndex = line;
    SetCursor(true);
    ShowCursorLine();
}

void AdventureLogController::OnController() {
    using Input = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::Log_Popup, ControllerKey);
    _controllerData->SetUICommonAction(Input::MoveUp, {this, [this] { MoveCursor(-1); }});
    _controllerData->SetUICommonAction(Input::MoveDown, {this, [this] { MoveCursor(1); }});
    // Bind left and right too, though they do nothing: otherwise the window would add a PageCursor, which
    // shows a second cursor.
    for (const auto aside : {Input::MoveLeft, Input::MoveRight})
        _controllerData->SetUICommonAction(aside, [] {});
    _controllerData->SetUICommonAction(Input::Decide,
                                       {this, [this] {
                                            if (!logText.empty())
                                                logText.at(size_t(CursorLine()))->SelectController();
                                        }});
    _controllerData->SetUICommonButton(Input::Cancel, CloseButton, &CloseButton->object());
    _controllerData->AddOnControllerEvent({this, [this] { SetCursor(true); }});
    _controllerData->AddOffControllerEvent({this, [this] { SetCursor(false); }});
    _controllerData->SetFinished();
}

}
