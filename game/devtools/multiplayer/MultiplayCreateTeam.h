#pragma once

#include "engine/ui/Label.h"
#include "game/core/MenuPage.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class MultiCoopStyleView;
class MultiplayGame;

// The room in which the players of a session get ready. Its host sets the conditions, and sends members away.
class MultiplayCreateTeam final : public MenuPage {
public:
    Ref<Label> total_combat_powet_text, join_condition_text, room_num_text, password_num_text;
    Ref<CustomButton> preparation_state_button, condition_change_button, invite_button;
    Ref<Label> preparation_text;
    // A place for each member.
    std::vector<Ref<MultiCoopStyleView>> create_team_member_infos;
    // Hides the lobby below a menu.
    Callback<bool> show;
    // It begins with two who are ready instead of three, or with any.
    bool debug_preparetion = true, debug_game_start = false;

    // Answers whether the battle begins; otherwise the player isn't there any more.
    Task<bool> Stay();

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnVisited() override { is_used_ = true; }
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    void BindMember(size_t place);
    // Whose buttons are framed, or else the player himself.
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
    Task<> TellEnd();
    Task<> Begin();

    // It is on screen, and the room is watched.
    bool is_used_ = false;
    bool is_begun_ = false;
    std::weak_ptr<ControllerData> controls_;
    // As they were shown last; none at first.
    std::string terms_;
};

}
