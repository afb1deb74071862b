#pragma once

#include "engine/network/SessionInfo.h"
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

// Shows the connection indicator for as long as this object exists.
struct CoopConnecting {
    CoopConnecting();
    CoopConnecting(const CoopConnecting&) = delete;
    ~CoopConnecting();
};

// Base of the pages of the co-op lobby. Gives each page a way back to the previous page, and a button for the
// co-op tips.
class MultiCoopSubSceneBase : public MenuPage {
public:
    Ref<MultiCoopScene> scene;

    // What the top of the page shows of the player's stamina, which is counted in tickets. `All` shows the
    // tickets, the gems and the button that buys tickets.
    enum class Stamina { None, Tickets, All };
    Stamina shows_stamina = Stamina::None;

    // Shows the page until the player leaves it. Returns the next page, or null to leave the lobby.
    Task<Ref<MultiCoopSubSceneBase>> Stay();

protected:
    // Loads the content. If it returns false, the page isn't shown; the player has been told why.
    virtual Task<bool> Load() = 0;
    virtual void Clear() {}
    virtual Ref<MultiCoopSubSceneBase> PreviousPage() const = 0;
    void GoTo(Ref<MultiCoopSubSceneBase> next);
    void GoBack() override { GoTo(PreviousPage()); }
    // Shows a message that the room has closed, or that the host has removed the player from the room.
    Task<> TellRoomLost();

private:
    Ref<MultiCoopSubSceneBase> next_;
};

// The co-op lobby of an event. Players choose a stage, meet in a room and go into battle together, or play
// alone. After the battle they return to their room.
class MultiCoopScene final : public SceneRootBase {
public:
    // A part of the lobby's name, so that only players whose builds have the same value meet.
    std::string server = "rel";
    Ref<MenuTopMain> menu_top_main;
    Ref<StageSelectMain> stage_select_main;
    Ref<StageInfoMain> stage_info_main;
    Ref<CreateTeamMain> create_team_main;
    Ref<Image> background_image;
    Ref<MultiCoopStamina> stamina_info;

    // The player's choices

    // 1 when playing alone.
    int PlayerMax = 3;
    int SelectedStage = 0;
    bool IsClearSelectedStage = false;
    // The style with which the player joins the battle, and its battle power.
    static int MyStyleID();
    static int MyPower();

    // Rooms. The network code calls them sessions, and lists the rooms of each stage in a lobby.

    std::string CreateLobbyName(int in_stage_id) const;
    static SessionProperties CreateSessionProperty();
    // Returns the rooms of the selected stage, or no value if the list can't be loaded. The player has then
    // already seen an error message.
    Task<std::optional<std::vector<SessionInfo>>> ListRooms();
    // Both functions return false if the player couldn't enter the room. The player has then already seen the
    // reason.
    Task<bool> CreateRoom(SessionProperties in_session_property, int in_player_max);
    Task<bool> JoinRoom(std::string in_session, std::string in_passward = "");

    // Menus and messages

    void ShowStamina(MultiCoopSubSceneBase::Stamina shown);
    // Opens a menu above the lobby, and hides the lobby until the menu closes.
    Task<> ShowMenuModal(MenuScene menu, MenuSceneInitParameterPtr parameter = nullptr);
    // Opens the menu in which the player chooses a character and its equipment.
    Task<> OpenPartyMenu();
    // Set `ignores_hasty_presses` for a message that may appear while the player is pressing buttons.
    static Task<> ShowMessage(std::string title_table, std::string title, std::string body,
                              bool ignores_hasty_presses = false);
    // Tells the player about a communication error. `key` names the message in the text table "Multiplay".
    static Task<> ShowTrouble(std::string key = "CONNECTION_FAILED");
    // Shows a short message that disappears by itself, for mistakes that the player can correct.
    static void Announce(const std::string& key, float seconds = 1);

protected:
    void OnStart() override { Play().Forget(); }
    void OnRemove() override;

private:
    Task<> Play();
    Task<> ShowBackground();
    Ref<MultiCoopSubSceneBase> FirstScreen();
    // Waits until the player is in the room. `begun` is the running attempt to create or join it, and
    // `otherwise` the key of the text that reports a failure.
    Task<bool> Enter(Task<MultiManager::ResultType> begun, const char* otherwise);
    static Task<bool> IsInRoom();
};

}
