/*
 * Implements the lobby's two input pop-ups: the conditions for a new room, and the password for
 * joining one. Each sets its texts through SetTexts and fills its fields in Open before the base
 * class opens the window. The conditions pop-up also reads and writes the remembered settings in
 * the system data; the caller gets the input from the getters.
 */
#include "game/multiplayer/menus/RoomPopups.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/data/SystemParameters.h"
#include "game/ui/CustomToggle.h"

namespace solvane {

void MultiPlayUIBase::SetTexts(const char* title, const char* cancel, const char* ok, KeyGuideType guide) {
    CommonWindowInitData data;
    data._titleTableName = data._button1Parameter._tableName = data._button2Parameter._tableName =
        "Multiplay";
    data._titleKey = title;
    data._button1Parameter._key = cancel;
    data._button2Parameter._key = ok;
    data._key_guide_type = guide;
    Initialize(data);
}

static MultiplayRoomSetting& Remembered() {
    return GameDataAccessor::instance()->system->multiplay_room_setting;
}

void MultiplayConditionSetting::OnCreate() {
    MultiPlayUIBase::OnCreate();
    // SetTexts gives the second button the OK text, so cancelling leaves the remembered settings
    // untouched.
    _button2->AddClickEvent({this, &MultiplayConditionSetting::Remember});
}

void MultiplayConditionSetting::Initialize(const WindowInitDataBase&) {
    SetTexts("LABEL_CONDITION_SETTING", "LABEL_CANSEL", "LABEL_SETTING",
             KeyGuideType::MultiPlayPopupConditionSetting);
}

void MultiplayConditionSetting::Open() {
    const MultiplayRoomSetting& kept = Remembered();
    const int power = kept.recommend_combat_power_flag ? kept.recommend_combat_power : 0;
    // A power of 0 means no limit and is shown as an empty field, not as "0".
    terms_input_field->SetText(power ? std::to_string(power) : "");
    terms_use_next->SetOn(kept.recommend_combat_power_flag);
    passward_input_field->SetText(kept.passward_flag ? kept.passward_text : "");
    passward_use_next->SetOn(kept.passward_flag);
    MultiPlayUIBase::Open();
}

int MultiplayConditionSetting::GetInputTerms() const {
    // Starts at 0, so that a text from which no number is read means no limit.
    int power = 0;
    ReadNumber(terms_input_field->Text(), power);
    return power;
}

void MultiplayConditionSetting::Remember() {
    // A value whose toggle is off is cleared, not just hidden. With 5000 kept and the password not
    // kept, the record is {true, 5000, false, ""}, and the next Open shows 5000 and an empty
    // password.
    const bool keepsPower = terms_use_next->IsOn(), keepsPassword = passward_use_next->IsOn();
    Remembered() = {keepsPower, keepsPower ? GetInputTerms() : 0, keepsPassword,
                    keepsPassword ? GetInputPassward() : ""};
    SaveDataManager::instance()->Save();
}

void MultiplayConditionSetting::SetupController(ControllerData& data) {
    using Type = ControllerData::UICommonType;
    data.SetUICommonAction(Type::North, {terms_input_field.Get(), &TextInput::OnSubmit});
    data.SetUICommonAction(Type::West, {passward_input_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(terms_input_field);
    data.AddInputField(passward_input_field);
}

void MultiplayInputPassward::Initialize(const WindowInitDataBase&) {
    SetTexts("LABEL_INPUT_PASSWORD_2", "LABEL_CLOSE", "LABEL_OK", KeyGuideType::MultiPlayPopup);
}

void MultiplayInputPassward::Open() {
    // Clears what was typed when the pop-up was last open.
    passward_input_field->SetText("");
    MultiPlayUIBase::Open();
}

void MultiplayInputPassward::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West,
                           {passward_input_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(passward_input_field);
}

}
