#pragma once

#include "engine/sessions/SessionInfo.h"
#include "engine/ui/Graphic.h"
#include "game/core/MenuManager.h"
#include "game/core/MenuPage.h"
#include "game/core/SceneRootBase.h"
#include "game/multiplayer/core/MultiManager.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class CreateTeamMain;
class MenuTopMain;
class MultiCoopStamina;
class MultiCoopScene;
class StageInfoMain;
class StageSelectMain;

// Turns while others are asked.
struct CoopConnecting {
    CoopConnecting();
    CoopConnecting(const CoopConnecting&) = delete;
    ~CoopConnecting();
};

// A screen of the co-op lobby. Each has the same way back and the same tips.
class MultiCoopSubSceneBase : public MenuPage {
public:
    Ref<MultiCoopScene> scene;

    // Which of the player's means are shown there.
    enum class Stamina { None, Tickets, All };
    Stamina shows_stamina = Stamina::None;

    // Shows it until the player leaves it, and answers with the screen that comes next; none when he leaves
    // the lobby.
    Task<Ref<MultiCoopSubSceneBase>> Stay();

protected:
    // False when there is nothing to show, which the player has been told; then he goes back.
    virtual Task<bool> Load() = 0;
    virtual void Clear() {}
    virtual Ref<MultiCoopSubSceneBase> Before() const = 0;
    void GoOn(Ref<MultiCoopSubSceneBase> next);
    void GoBack() override { GoOn(Before()); }
    // That he is in no room any more, and whether it was only he who had to go.
    Task<> TellRoomLost();

private:
    Ref<MultiCoopSubSceneBase> next_;
};

// The co-op lobby of an event: its players choose a stage, meet in a room and go into battle together, or
// alone. From there they come back to their room.
class MultiCoopScene final : public SceneRootBase {
public:
    // Only builds with the same meet.
    std::string server = "rel";
    Ref<MenuTopMain> menu_top_main;
    Ref<StageSelectMain> stage_select_main;
    Ref<StageInfoMain> stage_info_main;
    Ref<CreateTeamMain> create_team_main;
    Ref<Image> background_image;
    Ref<MultiCoopStamina> stamina_info;

    // What the player has chosen

    // 1 for who plays alone.
    int PlayerMax = 3;
    int SelectedStage = 0;
    bool IsClearSelectedStage = false;
    // Of the style that he brings.
    static int MyStyleID();
    static int MyPower();

    // Rooms

    std::string CreateLobbyName(int in_stage_id) const;
    static SessionProperties CreateSessionProperty();
    // Those of the selected stage. None when they can't be read; the player has been told.
    Task<std::optional<std::vector<SessionInfo>>> ListRooms();
    // Both answer false when the player isn't in a room; he has been told.
    Task<bool> CreateRoom(SessionProperties in_session_property, int in_player_max);
    Task<bool> JoinRoom(std::string in_session, std::string in_passward = "");
    void ShowStamina(MultiCoopSubSceneBase::Stamina shown);
    // Hides the lobby below a menu until the player has left it.
    Task<> Visit(MenuScene menu, MenuSceneInitParameterRef parameter = nullptr);
    // Where he chooses whom he brings, and with what.
    Task<> OpenPartyMenu();
    static Task<> Tell(std::string title_table, std::string title, std::string body);
    // Of whatever goes wrong between players.
    static Task<> TellTrouble(std::string key = "CONNECTION_FAILED");
    // What he can mend himself, in passing.
    static void Announce(const std::string& key, float seconds = 1);

protected:
    void OnStart() override { Play().Forget(); }
    void OnRemove() override;

private:
    Task<> Play();
    Task<> ShowBackground();
    Ref<MultiCoopSubSceneBase> FirstScreen();
    // With what he is told when it fails.
    Task<bool> Enter(Task<MultiManager::ResultType> begun, const char* otherwise);
    static Task<bool> IsInRoom();
};

}
