#include "game/field/free/FreeChallengeList.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/MissionRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/MissionAPI.h"
#include "game/ui/Notices.h"

namespace solvane {

using ClientAPI::MissionData;

static constexpr const char* MISSION_TABLE_NAME = "MissionName";
static constexpr int cleared = 1;

// The cell for a challenge

void FreeChallengeCell::SetData(const std::string& in_name, int64_t in_now_count, int in_max_count) {
    mission_text->text =
        fmt::format("{} ({}/{})", LocalizeManager::OneLine(in_name), in_now_count, in_max_count);
}

Task<> FreeChallengeCell::InAnimation() {
    if (!std::exchange(isOut, false)) co_return;
    // A reply from the server may have interrupted the last OutAnimation, so the previous challenge's stamp
    // may still be visible. Hide the stamp.
    clear_animation_player->SetLastFrame("ClearOut");
    co_await ui_animation_player->PlayToEnd("In");
}

Task<> FreeChallengeCell::OutAnimation() {
    isOut = true;
    co_await ui_animation_player->PlayToEnd("Out");
    if (isOut) co_await clear_animation_player->PlayToEnd("ClearOut");
}

// Choosing the challenge

static MasterRow<ChallengeMasterData> FreeModeChallenge(const auto& is_wanted) {
    for (const auto& row : MasterDataAccessor::instance()->GetChallengeMaster())
        if (row.isTown == 1 && is_wanted(row)) return MasterRow(row);
    return nullptr;
}
static MasterRow<ChallengeMasterData> FreeModeChallenge(int challenge_id) {
    return FreeModeChallenge([=](const ChallengeMasterData& row) { return row.challengeId == challenge_id; });
}

const MissionData* FreeChallengeList::Find(int challenge_id) const {
    const auto found = std::ranges::find(free_challenge_list, challenge_id, &MissionData::challengeId);
    return found == free_challenge_list.end() ? nullptr : &*found;
}

void FreeChallengeList::Choose(int challenge_id) {
    GameDataAccessor::instance()->system->free_mode_display_challenge = challenge_id;
    if (const auto save = SaveDataManager::instance()) save->Save();
}

const MissionData* FreeChallengeList::EnsureSelection() const {
    const int& chosen = GameDataAccessor::instance()->system->free_mode_display_challenge;
    // The saved challenge may not exist any more.
    if (!FreeModeChallenge(chosen)) {
        const auto next = FreeModeChallenge([this](const ChallengeMasterData& row) {
            const MissionData* mission = Find(row.challengeId);
            return mission && mission->clearStatus != cleared;
        });
        if (!next) return nullptr;
        Choose(next->challengeId);
    }
    return Find(chosen);
}

// Updating the list

void FreeChallengeList::Initialize() {
    // Remove the listener and add it again, so that HearReply runs last: the list needs the notices of
    // cleared challenges, which other listeners create.
    auto& replies = ClientAPI::ClientAPIManager::instance()->apiSuccessAvtion;
    replies.Remove({this, &FreeChallengeList::HearReply});
    replies.Add({this, &FreeChallengeList::HearReply});
    if (!GameDataAccessor::instance()->IsFreeMode()) return object().SetActive(false);
    Refresh().Forget();
}

void FreeChallengeList::HearReply(const ClientAPI::ApiResponseStructBase&) {
    if (is_asking)
        ++replies_while_asking;
    else
        Refresh().Forget();
}

Task<> FreeChallengeList::Refresh() {
    // Don't hide the list here: IsFreeMode is also false for a moment while a reply with the player's quests
    // is handled.
    if (!IsActive() || !GameDataAccessor::instance()->IsFreeMode()) co_return;
    const auto texts = LocalizeManager::instance();
    co_await texts->LoadStringTableAsync(MISSION_TABLE_NAME);
    challenge_title_text->text = co_await texts->AsyncWaitGetLocalizedString("MissionMenu", "CHASE_MISSION");
    std::shared_ptr<ClientAPI::MissionListAPI> api;
    do {
        api = std::make_shared<ClientAPI::MissionListAPI>();
        api->SetRequestParam(0);
        is_asking = true;
        replies_while_asking = 0;
        const auto answer =
            co_await updateRequest_.Await(ClientAPI::ClientAPIManager::instance()->SendRequest(api));
        if (!answer || IsDestroyed()) co_return;
        is_asking = false;
        if (!*answer) co_return;
        // `replies_while_asking` includes the reply to this request. If the number is higher than 1, the
        // server has also answered other requests, which may have changed the progress. Ask again then.
    } while (replies_while_asking > 1);
    const auto& reply = *api->response();
    free_challenge_list = reply.dailyChallengeList;
    const auto add = [this](const std::vector<MissionData>& missions) {
        free_challenge_list.insert(free_challenge_list.end(), missions.begin(), missions.end());
    };
    add(reply.mainChallengeList);
    add(reply.titleChallengeList);
    add(reply.townChallengeList);
    for (const auto& event : reply.eventChallengeList)
        add(event.challengeList);
    co_await CreateData();
}

Task<> FreeChallengeList::CreateData() {
    while (const MissionData* shown = EnsureSelection()) {
        const MissionData mission = *shown;
        const auto row = FreeModeChallenge(mission.challengeId);
        challenge_cell->SetData(
            LocalizeManager::instance()->GetLocalizedString(MISSION_TABLE_NAME, row->nameId),
            mission.progress, row->conditionsRequiredNum);
        if (!co_await updateRequest_.Await(challenge_cell->InAnimation()) || mission.clearStatus == 0)
            co_return;
        NoticeManager::instance()->StartNotice();
        if (!co_await updateRequest_.Await(challenge_cell->ClearAnimation())) co_return;
        const auto next = FreeModeChallenge(
            [&](const ChallengeMasterData& other) { return other.openConditionsId == mission.challengeId; });
        Choose(next ? next->challengeId : 0);
        if (!co_await updateRequest_.Await(challenge_cell->OutAnimation())) co_return;
    }
    // No challenge can be shown. Hide the list if a challenge is selected that the server hasn't sent yet, or
    // if the server has sent no challenges for free mode at all. Otherwise all challenges are cleared.
    if (FreeModeChallenge(GameDataAccessor::instance()->system->free_mode_display_challenge) ||
        std::ranges::none_of(free_challenge_list, [](const auto& mission) {
            return bool(FreeModeChallenge(mission.challengeId));
        }))
        co_return object().SetActive(false);
    challenge_cell->mission_text->text =
        LocalizeManager::instance()->GetLocalizedString("MissionMenu", "CHASE_AFTER_ALL");
    co_await updateRequest_.Await(challenge_cell->InAnimation());
}

}
