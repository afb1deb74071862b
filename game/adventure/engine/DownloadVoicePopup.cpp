/*
 * Fills in the popup's texts and reduces the player's input to one of two answers. `OnCreate`
 * wires the clicks, `Initialize` sets the content, and `OnController` maps controller input to the
 * same buttons and toggles. The player's choice is held only in the toggles until OK is clicked;
 * the cancel button and the background answer `Choice::Cancel` without reading them.
 */
#include "game/adventure/engine/DownloadVoicePopup.h"

#include "game/core/LocalizeManager.h"
#include "game/core/SoundManager.h"
#include "game/input/ControllerData.h"

namespace solvane {

void DownloadVoicePopup::OnCreate() {
    _okButton->AddClickEvent({this, &DownloadVoicePopup::OnClickOK});
    for (const auto& button : {_canselButton, background})
        SetAnswer(button, Choice::Cancel);
}

void DownloadVoicePopup::Initialize(const DownloadVoicePopupInitData& data) {
    const auto text = [](const char* key) {
        return LocalizeManager::instance()->GetLocalizedString("Title", key);
    };
    _titleLabel->text = text("DOWNLOADVOICE_TITLE");
    _body1Label->text = text("DOWNLOADVOICE_BODY_1");
    _body2Label->text = text("DOWNLOADVOICE_BODY_2");
    _body3Label->text = text("DOWNLOADVOICE_BODY_3");
    // The sizes arrive as finished text and only gain parentheses: "12 MB" becomes "(12 MB)".
    _WithVoiceDLNum->text = fmt::format("({})", data._WithVoiceDLNum);
    _NoVoiceDLNum->text = fmt::format("({})", data._NoVoiceDLNum);
    InitializeButton(_okButton, {._tableName = "Title", ._key = "OK"});
    InitializeButton(_canselButton,
                     {._tableName = "Title", ._key = "CANSEL", ._cueName = "se_sys_menu_cancel"});
    InitializeButton(background, {._size = {0, 0}, ._cueName = "se_sys_menu_cancel"});
    // Preselects the download with voices, so OK without touching a toggle answers `Choice::Ok`.
    _on_toggle->SetOn(true, false);
}

void DownloadVoicePopup::OnClickOK() {
    // Clicks during the opening or closing transition are dropped. OK with `_on_toggle` off gives
    // the same answer as the cancel button, so the caller can't tell them apart.
    if (!IsOpening() && !IsClosing()) Answer(_on_toggle->IsOn() ? Choice::Ok : Choice::Cancel);
}

void DownloadVoicePopup::OnController() {
    using Input = ControllerData::UICommonType;
    _controllerData = ControllerData::New(KeyGuideType::None, FullClassName(*this));
    _controllerData->SetUICommonButton(Input::Decide, _okButton, &_okButton->object());
    _controllerData->SetUICommonButton(Input::Cancel, _canselButton, &_canselButton->object());
    _controllerData->SetUICommonAction(Input::MoveLeft, {_on_toggle.Get(), &CustomToggle::OnControllerClick});
    _controllerData->SetUICommonAction(Input::MoveRight,
                                       {_off_toggle.Get(), &CustomToggle::OnControllerClick});
    _controllerData->SetFinished();
}

}
