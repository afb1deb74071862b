/*
 * Sets up two pop-ups whose answers the caller reads after the player confirms: one takes a room
 * number, the other a channel. Neither acts on the answer itself.
 */
#include "game/multiplayer/lobby/RoomSearch.h"

#include "game/data/GameDataAccessor.h"

namespace solvane {

void MultiCoopSearchRoomWindow::Initialize(const WindowInitDataBase&) {
    SetTexts("ROOM_SEARCH", "BUTTON_ALL_ROOMS", "BUTTON_SEARCH", KeyGuideType::MultiPlayPopup);
    // The player types a room number into this field. Convert capital letters, because room numbers contain
    // only digits and lower-case letters.
    passward_input_field->validate = [](const std::string&, int, char32_t typed) {
        return typed >= 'A' && typed <= 'Z' ? typed - 'A' + 'a' : typed;
    };
}

void MultiCoopSearchRoomWindow::SetupController(ControllerData& data) {
    data.SetUICommonAction(ControllerData::UICommonType::West,
                           {passward_input_field.Get(), &TextInput::OnSubmit});
    data.AddInputField(passward_input_field);
}

void MultiCoopChannelMenu::Initialize(const WindowInitDataBase&) {
    SetTexts("CHANNEL", "LABEL_CANSEL", "LABEL_SETTING", KeyGuideType::MultiPlayMenu);
    // Work on a copy of the setting. The tabs change only this copy, so leaving the menu without
    // confirming keeps the old channel; the caller stores the new one.
    channel = GameDataAccessor::instance()->system->multi_channel_id;
    channelButtons->SetCallback({this, [this](int chosen) { channel = chosen; }});
    channelButtons->Select(channel);
}

void MultiCoopChannelMenu::SetupController(ControllerData& data) { data.SetTabs(channelButtons); }

}
