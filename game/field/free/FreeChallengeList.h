#pragma once

#include "engine/async/LatestRequest.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}
struct ChallengeMasterData;

// Shows a challenge. It has animations for appearing and disappearing, and for a stamp when the challenge is
// cleared.
class FreeChallengeCell final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<CustomRichText> mission_text;
    Ref<UISimpleAnimationPlayer> ui_animation_player, clear_animation_player;

    void SetData(const std::string& in_name, int64_t in_now_count, int in_max_count);
    // Plays the animation for appearing. Does nothing if the cell is already shown.
    Task<> InAnimation();
    Task<> ClearAnimation() { return clear_animation_player->PlayToEnd("ClearIn"); }
    Task<> OutAnimation();

private:
    bool isOut = true;
};

// Shows the challenge that the player pursues in free mode. After the last challenge, shows a general hint on
// what to do. If there is nothing to show, the list hides itself until the HUD is created again.
class FreeChallengeList final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<CustomRichText> challenge_title_text;
    Ref<FreeChallengeCell> challenge_cell;

    // Requests the player's progress now, and again whenever a different request to the server succeeds,
    // because that request may have changed the progress.
    void Initialize();
    // Selects the challenge that the player pursues, and saves the choice.
    static void Choose(int challenge_id);

private:
    void HearReply(const ClientAPI::ApiResponseStructBase& reply);
    Task<> Refresh();
    Task<> CreateData();
    // Returns the challenge that is selected in the save data. If none is selected there, writes an uncleared
    // challenge into the save data and returns that challenge. Returns null if there is no uncleared
    // challenge to select, or if the selected challenge isn't open yet.
    const ClientAPI::MissionData* EnsureSelection() const;
    const ClientAPI::MissionData* Find(int challenge_id) const;

    std::vector<ClientAPI::MissionData> free_challenge_list;
    LatestRequest updateRequest_;
    bool is_asking = false;
    int replies_while_asking = 0;
};

}
