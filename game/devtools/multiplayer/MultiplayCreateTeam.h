#pragma once

#include "engine/ui/Label.h"
#include "game/core/MenuPage.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class MultiCoopStyleView;
class MultiplayGame;

// The page of the room in which the players of a session get ready for the battle. On this page the host sets
// the conditions for joining, and can remove members.
class MultiplayCreateTeam final : public MenuPage {
public:
    Ref<Label> total_combat_powet_text, join_condition_text, room_num_text, password_num_text;
    Ref<CustomButton> preparation_state_button, condition_change_button, invite_button;
    Ref<Label> preparation_text;
    // One entry for each member.
    std::vector<Ref<MultiCoopStyleView>> create_team_member_infos;
    // Shows or hides the lobby. It is hidden while another menu is open.
    Callback<bool> show;
    // With `debug_preparetion`, the battle begins when two players are ready instead of three. With
    // `debug_game_start`, one ready player is enough.
    bool debug_preparetion = true, debug_game_start = false;

    // Shows the room. Returns true when the battle begins, and false when the player is no longer in the
    // room.
    Task<bool> Stay();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnShown() override { is_used_ = true; }
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    void BindMember(size_t place);
    // Returns the entry of the member whose buttons have the focus, or else the player's own entry.
    const MultiCoopStyleView& Chosen();
    void ShowGuide();
    void ShowRoom(const MultiplayGame& game);
    void ShowMember(const MultiplayGame& game, size_t place);
    void ShowTerms(int condition, const std::string& passward);
    void SetReady(bool is_ready);
    bool IsEnough(const MultiplayGame& game) const;
    Task<> ChangeStyle();
    Task<> ShowProfile(size_t place);
    Task<> Exclude(size_t place);
    Task<> ChangeConditions();
    void Invite();
    Task<> ShowEndReason();
    Task<> Begin();

    // Whether the page is open and shows the room's current state.
    bool is_used_ = false;
    bool is_begun_ = false;
    std::weak_ptr<ControllerData> controls_;
    // The conditions for joining the room, as last shown on this page. Empty until the page shows a room.
    std::string terms_;
};

}
