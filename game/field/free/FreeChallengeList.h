#pragma once

#include "engine/async/Latest.h"
#include "game/net/api/PlayerRecords.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

namespace ClientAPI {
struct ApiResponseStructBase;
}
struct ChallengeMasterData;

// A challenge, which comes and goes, and is stamped once it is done.
class FreeChallengeCell final : public Behaviour {
public:
    // Set by the template.
    Ref<CustomRichText> mission_text;
    Ref<UISimpleAnimationPlayer> ui_animation_player, clear_animation_player;

    void SetData(const std::string& in_name, int64_t in_now_count, int in_max_count);
    // Nothing when it is there already.
    Task<> InAnimation();
    Task<> ClearAnimation() { return clear_animation_player->PlayToEnd("ClearIn"); }
    Task<> OutAnimation();

private:
    bool isOut = true;
};

// The one challenge of the town that the player pursues in the free field. When it is done, the next one
// follows, and after the last what he can always do. A new display begins anew, so a list that has nothing to
// show stays away.
class FreeChallengeList final : public Behaviour {
public:
    // Set by the template.
    Ref<CustomRichText> challenge_title_text;
    Ref<FreeChallengeCell> challenge_cell;

    // Asks the server how far the player is, now and whenever there may be news.
    void Initialize();
    // From then on he pursues this one.
    static void Choose(int challenge_id);

private:
    void HearReply(const ClientAPI::ApiResponseStructBase& reply);
    Task<> Refresh();
    Task<> CreateData();
    // Chosen before, or now; none when there is nothing left to do.
    const ClientAPI::MissionData* Choose() const;
    const ClientAPI::MissionData* Find(int challenge_id) const;

    std::vector<ClientAPI::MissionData> free_challenge_list;
    Latest newest_;
    bool is_asking = false;
    int replies_while_asking = 0;
};

}
