/*
 * Fills the windows of the data link with texts and buttons, and decides when typed ids and
 * passwords may be submitted. Each `Initialize` passes its texts to `Show` and then sets what
 * differs, such as a third button or the key guide; `Bind` gives the controller's keys to the
 * buttons. The two windows with text fields share a base that filters characters as they are typed
 * and, after each change, turns the OK button on or off through `CheckInput`. Their getters are
 * meant to be read after OK.
 */
#include "game/title/DataLinkPopups.h"

#include "engine/ui/TextInput.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"
#include "game/input/PageCursor.h"
#include "game/title/Title2Scene.h"
#include "game/ui/NumInputValidator.h"

namespace solvane {

static WindowButtonParameter LinkButton(const char* key) {
    return {._tableName = "Title", ._key = key, ._cueName = "se_sys_menu_choose_01"};
}

void DataLinkPopup2::Initialize(const WindowInitDataBase&) {
    Show("DATALINK_TITLE", TitleText("DATALINK_BODY"),
         TitleLines({"DATALINK_WARNING_1", "DATALINK_WARNING_2", "DATALINK_WARNING_3"}),
         {._tableName = "Title", ._key = "BUTTON_NEXT"});
    InitializeButton(_otherButton, LinkButton("BUTTON_DATALINKINFO"));
    keyGuideType = KeyGuideType::DataLink_Popup;
}

void DataLinkPopup2::Bind(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _otherButton,
                           &_otherButton->object());
}

void DataLinkSelectPopup2::Initialize(const DataLinkSelectPopup2Data& data) {
    // The first paragraph depends on whether the account is linked; the second is the same in both
    // cases.
    Show("DATALINKSELECT_TITLE",
         TitleText(data.is_linked ? "DATALINKSELECT_BODY_1_1" : "DATALINKSELECT_BODY_1") + "\n\n" +
             TitleText("DATALINKSELECT_BODY_2"),
         "", {._tableName = "Title", ._key = "BUTTON_LINK"});
    InitializeButton(_otherButton, {._tableName = "Title", ._key = "BUTTON_SETTING"});
    keyGuideType = KeyGuideType::Datalink_Popup2;
}

void DataLinkMethodPopup2::Initialize(const WindowInitDataBase&) {
    Show("DATALINKMETHOD_TITLE", TitleText("DATALINKMETHOD_BODY"), "", LinkButton("BUTTON_ID"));
    InitializeButton(_otherButton, LinkButton("BUTTON_PLATFORM"));
}

void DataLinkMethodPopup2::Bind(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::West, _otherButton, &_otherButton->object());
}

// Shows the account found by the server, as given in `data`. The overwrite and rescission windows
// below show the current user of this device instead.
void DataLinkCheckPopup::Initialize(const DataLinkCheckPopupInitData& data) {
    Show("DATALINKCHECK_TITLE",
         AboutPlayer("DATALINKCHECK_BODY_1", data._playerId, data._userName, "DATALINKCHECK_BODY_2"),
         TitleText("DATALINKCHECK_BODY_3"), LinkButton("BUTTON_LINK"));
}

void DataLinkOverwriteCheckPopup2::Initialize(const WindowInitDataBase&) {
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    Show("DATALINKCHECK_TITLE",
         AboutPlayer("DATALINKCHECK_BODY_1", user.player_id, user.user_name, "DATALINKCHECK_BODY_2"),
         TitleText("DATALINKOVERWRITE_BODY"), LinkButton("BUTTON_LINK"));
}

void DataLinkRescissionPopup::Initialize(const WindowInitDataBase&) {
    const UserParameter& user = GameDataAccessor::instance()->system->user;
    Show(
        "DATALINKRESCISSION_TITLE",
        AboutPlayer("DATALINKRESCISSION_BODY_1", user.player_id, user.user_name, "DATALINKRESCISSION_BODY_2"),
        TitleText("DATALINKRESCISSION_BODY_3"), LinkButton("BUTTON_RESCISSION"));
}

void DataLinkFieldsPopup::OnCreate() {
    TitleQuestionPopup::OnCreate();
    // Both fields run the same check, as a change in either can make the whole input valid or
    // invalid.
    for (auto& field : {_input1Field, _input2Field})
        field->changed.Add({this, [this](const std::string&) { _okButton->interactable = CheckInput(); }});
}

void DataLinkFieldsPopup::Show(const std::string& titleKey, const char* label1Key, const char* label2Key,
                               const WindowButtonParameter& ok) {
    TitleQuestionPopup::Show(titleKey, TitleText(label1Key), TitleText("DATALINKINPUT_WARNING"), ok);
    // The base window fills only the first label, so the second is set here.
    _body2Label->text = TitleText(label2Key);
    for (auto& field : {_input1Field, _input2Field})
        field->placeholder->text = TitleText("DATALINKINPUT_INPUT");
    // Nothing has been typed yet. An id filled in later doesn't make the input complete either, as
    // the password is still empty.
    _okButton->interactable = false;
    keyGuideType = KeyGuideType::SetPass_Popup;
}

void DataLinkFieldsPopup::Bind(ControllerData& data) {
    // The Cancel key presses the cancel button only while both fields are empty, so that a slip of the thumb
    // doesn't lose the text.
    auto leave = [this] {
        if (_input1Field->Text().empty() && _input2Field->Text().empty())
            _canselButton->ClickEventController();
    };
    // The action goes through `leave` instead of straight to the button, so the condition is
    // checked at each press.
    data.SetUICommonAction(ControllerData::UICommonType::Cancel, {this, leave}, &_canselButton->object());
    data.SetUICommonAction(ControllerData::UICommonType::West, {this, &DataLinkFieldsPopup::StartTyping});
}

void DataLinkFieldsPopup::StartTyping() {
    // The focus may be on nothing or on an object without a text field, such as a button. In both
    // cases typing starts in the first field.
    const SceneObject* focused = object().GetRequired<PageCursor>().Focused();
    const auto field = focused ? focused->Get<TextInput>() : nullptr;
    (field ? field : _input1Field)->OnSubmit();
}

// Accepts only ASCII letters and digits. The test for 0x80 comes first because `isalnum` is
// undefined for negative values, which a plain `char` may have. As each accepted character is one
// byte, `size()` is also the number of characters.
bool DataLinkFieldsPopup::IsPassword(const std::string& text) {
    return text.size() >= MIN_PASSWORD &&
           std::ranges::all_of(text, [](char c) { return uint8_t(c) < 0x80 && isalnum(c); });
}

// Returns 0 for a refused character and the character itself otherwise. This is only a coarse
// filter: U+1F600 falls in the last range and is refused, while U+3042 lies between 0x3000 and
// 0xFE00 and passes, but then `IsPassword` keeps the OK button off.
char32_t DataLinkFieldsPopup::OnValidatePassword(const std::string&, int, char32_t character) {
    static constexpr std::pair<char32_t, char32_t> refused[] = {{U' ', U' '},     {0x238C, 0x2454},
                                                                {0x2600, 0x27BF}, {0x3000, 0x3000},
                                                                {0xFE00, 0xFE0F}, {0x10000, 0x10FFFF}};
    auto has = [=](auto& range) { return character >= range.first && character <= range.second; };
    return std::ranges::any_of(refused, has) ? 0 : character;
}

void DataLinkInputPopup2::OnCreate() {
    DataLinkFieldsPopup::OnCreate();
    // The limit keeps the id from growing past the exact length that `CheckInput` demands.
    _input1Field->characterLimit = MAX_USERID;
    _input1Field->validate = &NumInputValidator::OnValidateInput;
    _input2Field->validate = &OnValidatePassword;
}

void DataLinkInputPopup2::Initialize(const WindowInitDataBase&) {
    Show("DATALINKINPUT_TITLE", "DATALINKINPUT_BODY_1", "DATALINKINPUT_BODY_2",
         {._tableName = "Title", ._key = "BUTTON_NEXT"});
}

bool DataLinkInputPopup2::CheckInput() const {
    // The id must have its full length; a shorter one keeps the button off even with a valid
    // password.
    return _input1Field->Text().size() == MAX_USERID && IsPassword(token());
}

// `std::stoll` throws on empty text or text that doesn't start with a number, so call this only
// after OK, when `CheckInput` has passed. On a Cancel the field may be empty.
int64_t DataLinkInputPopup2::playerId() const { return std::stoll(_input1Field->Text()); }
const std::string& DataLinkInputPopup2::token() const { return _input2Field->Text(); }

void DataLinkPasswordSettingPopup2::OnCreate() {
    DataLinkFieldsPopup::OnCreate();
    _input1Field->validate = _input2Field->validate = &OnValidatePassword;
}

void DataLinkPasswordSettingPopup2::Initialize(const WindowInitDataBase&) {
    Show("DATALINKSETTING_TITLE", "DATALINKSETTING_BODY_1", "DATALINKSETTING_BODY_2",
         LinkButton("BUTTON_SETTING"));
    InitializeButton(_otherButton, {._tableName = "Title", ._key = "BUTTON_POLICY"});
    // Must come after `Show`, which sets the key guide for windows without a third button.
    keyGuideType = KeyGuideType::SetPass_Popup2;
}

void DataLinkPasswordSettingPopup2::Bind(ControllerData& data) {
    // Keeps the shared keys for leaving and typing, and adds one for the policy button.
    DataLinkFieldsPopup::Bind(data);
    data.SetUICommonButton(ControllerData::UICommonType::RightStickPress, _otherButton,
                           &_otherButton->object());
}

bool DataLinkPasswordSettingPopup2::CheckInput() const {
    // Testing the first field is enough, as the second must equal it. Two equal texts that are too
    // short are still refused, and so is a valid password repeated with a different case.
    return IsPassword(password()) && password() == _input2Field->Text();
}

const std::string& DataLinkPasswordSettingPopup2::password() const { return _input1Field->Text(); }

}
