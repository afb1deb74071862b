/*
 * Fills the confirmation and the information pop-ups with localized texts and connects their
 * buttons. OnCreate connects taps, Initialize sets the texts, and OnController maps the same
 * buttons to a controller. The confirmation reports the player's choice as an answer, while the
 * information can only be closed.
 */
#include "game/battle/ui/BattlePopUps.h"

#include "game/core/LocalizeManager.h"
#include "game/input/ControllerData.h"

namespace solvane {

using InputType = ControllerData::UICommonType;

void BattleRetirePopUp::OnCreate() {
    SetAnswer(_button1, Choice::Ok);
    SetAnswer(_button2, Choice::Other);
    // The background has no answer of its own, so a tap beside the window chooses neither `Ok` nor
    // `Other`.
    _backgroundButton->AddClickEvent({this, &BattleRetirePopUp::ClickToClose});
}

void BattleRetirePopUp::Initialize(const BattlePopUpData& data) {
    const auto texts = LocalizeManager::instance();
    _titleLabel->text = texts->GetLocalizedString("System", "CONFIRMATION");
    _bodyLabel->text = texts->GetLocalizedString("Battle", data.body_key);
    // Only this label depends on the data ("RETIRE" or "RETRY"). The title and the second button
    // are the same for all variants.
    InitializeButton(_button1, {._tableName = "Battle", ._key = data.button1_key});
    InitializeButton(_button2, {._tableName = "Battle", ._key = "CONTINUE"});
}

void BattleRetirePopUp::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "BattleRetirePopUp");
    _controllerData->SetUICommonButton(InputType::Decide, _button1, &_button1->object());
    // Cancel presses the second button, so on a controller it answers `Other` instead of just
    // closing the pop-up.
    _controllerData->SetUICommonButton(InputType::Cancel, _button2, &_button2->object());
    _controllerData->SetFinished();
}

void BattleInfoPopUp::OnCreate() {
    for (const auto& button : {background_button, close_button})
        button->AddClickEvent({this, &BattleInfoPopUp::ClickToClose});
}

void BattleInfoPopUp::Initialize(const BattleInfoData& data) {
    // Each entry is a pair of table and key, so the texts of one pop-up may come from different
    // tables.
    const auto text = [](const BattleInfoData::Text& entry) {
        return LocalizeManager::instance()->GetLocalizedString(entry.first, entry.second);
    };
    title_text->text = text(data.title);
    sub_title_text->text = text(data.sub_title);
    body_text->text = text(data.body);
    InitializeButton(close_button, {._text = text(data.button), ._cueName = "se_sys_menu_close"});
}

void BattleInfoPopUp::OnController() {
    _controllerData = ControllerData::New(KeyGuideType::None, "battleInfoPopUp");
    _controllerData->SetUICommonButton(InputType::Cancel, close_button, &close_button->object());
    _controllerData->SetFinished();
}

}
