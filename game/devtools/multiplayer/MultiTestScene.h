#pragma once

#include "engine/sessions/SessionInfo.h"
#include "engine/ui/Label.h"
#include "game/core/SceneRootBase.h"
#include "game/ui/CustomButton.h"

namespace solvane {

// Tries the co-op sessions by hand: each button is one call, and the texts tell what came of it. Once the
// session's game begins, it goes into the developers' quest.
class MultiTestScene final : public SceneRootBase {
public:
    static constexpr int quest_id = 80000001;

    Ref<Label> status_text_AppID, status_text_LobbyID, status_text_Session, room_text;
    std::string MultiVersion = "V00", QuestID = "Q0000";
    // A button is named as what it does.
    static const std::vector<std::pair<const char*, void (MultiTestScene::*)()>>& Buttons();

    void PushStartLobby();
    void PushEndLobby();
    void PushCreateSession();
    void PushJoinSession();
    void PushEndSession();
    void PushSessionVisibleOn();
    void PushSessionVisibleOff();
    // For the host.
    void PushGameStart();
    void PushHome();

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void ShowRoom(const SessionInfo& session);
    Task<> Begin();

    std::string lobby_id;
    // The first of the last lobby list that had any.
    std::optional<SessionInfo> debug_session;
    bool end = false;
};

}
