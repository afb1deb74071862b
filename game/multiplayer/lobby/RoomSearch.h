#pragma once

#include "game/multiplayer/menus/RoomPopups.h"
#include "game/ui/CommonTabBar.h"

namespace solvane {

// Asks for the number of the room that the player is looking for.
class MultiCoopSearchRoomWindow final : public MultiPlayUIBase {
public:
    static constexpr const char* address = "MultiCoop/SearchRoom";

    Ref<TextInput> passward_input_field;

    using MultiPlayUIBase::Initialize;
    void Initialize(const WindowInitDataBase&);
    std::string GetInputPassward() const { return passward_input_field->Text(); }

protected:
    void SetupController(ControllerData& data) override;
};

// Asks for the player's channel. Only players on the same channel meet.
class MultiCoopChannelMenu final : public MultiPlayUIBase {
public:
    static constexpr const char* address = "MultiCoop/Channels";

    Ref<CommonTabBar> channelButtons;

    using MultiPlayUIBase::Initialize;
    void Initialize(const WindowInitDataBase&);
    int selectChannelId() const { return channel; }

protected:
    void SetupController(ControllerData& data) override;

private:
    int channel = 0;
};

}
