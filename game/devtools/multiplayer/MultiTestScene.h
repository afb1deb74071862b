#pragma once

#include "engine/network/SessionInfo.h"
#include "engine/ui/Label.h"
#include "game/core/SceneRootBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Tests co-op sessions by hand: each button makes one call, and the texts show the result. When the host
// starts the battle, the quest `quest_id` begins.
class MultiTestScene final : public SceneRootBase {
public:
    static constexpr int quest_id = 80000001;

    Ref<Label> status_text_AppID, status_text_LobbyID, status_text_Session, room_text;
    std::string MultiVersion = "V00", QuestID = "Q0000";
    // The captions of the buttons, and the functions that the buttons call.
    static const std::vector<std::pair<const char*, void (MultiTestScene::*)()>>& Buttons();

    void PushStartLobby();
    void PushEndLobby();
    void PushCreateSession();
    void PushJoinSession();
    void PushEndSession();
    void PushSessionVisibleOn();
    void PushSessionVisibleOff();
    // Starts the battle. Only the host can do this.
    void PushGameStart();
    void PushHome();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowRoom(const SessionInfo& session);
    Task<> Begin();

    std::string lobby_id;
    // The first session of the latest list that wasn't empty.
    std::optional<SessionInfo> debug_session;
    bool end = false;
};

}
