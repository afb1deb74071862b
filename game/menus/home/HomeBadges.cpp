/*
 * Fetches news from the server and turns it, together with the local game data, into badges on the
 * home screen's buttons. Refresh sends its requests in sequence and sets `hasReplies_` at the end.
 * From then on, each change of the game data also runs UpdateBadges. SetButtonBadgeInactive closes
 * that gate again until the next complete Refresh.
 */
#include "game/menus/home/HomeBadges.h"

#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/ServerBadges.h"
#include "game/data/UpgradeBadges.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/PlayerCollection.h"
#include "game/platform/TimeUtility.h"

namespace solvane {
namespace {

BadgeData Word(const char* key, bool shown) {
    return {._text = LocalizeManager::instance()->GetLocalizedString("Menu", key), ._active = shown};
}

}

void HomeBadges::OnCreate() { GameDataAccessor::instance()->changed.Add(this, &HomeBadges::UpdateBadges); }

void HomeBadges::SetButtonBadgeInactive() {
    // Drop a running Refresh first. Otherwise its late replies would switch the badges on again.
    refresh_.Clear();
    // Game data may still change while the badges are off. This makes UpdateBadges ignore such
    // changes.
    hasReplies_ = false;
    for (const auto& button : {info, present, mission, subMenu, questList, content, mainStory, gacha, member,
                               style, equip, partyUpgrade, gemShop})
        button->SetActiveBadges(false);
}

Task<> HomeBadges::Refresh() {
    // Send one request after the other. With several at once, the first reply would hide the connection
    // indicator.
    const auto can_exchange = co_await refresh_.Await(ShopBadgeInfo::CanExchange());
    if (!can_exchange) co_return;
    // This badge needs only the first reply, so it doesn't wait for the others and stays correct
    // if a later request fails.
    shop->SetBadge({._active = *can_exchange}, 0);
    // Without a challenge type to update, the mission request is left out and the badge request
    // follows directly.
    if (const auto missions = SystemUtility::GetUpdateChallengeType())
        if (!co_await refresh_.Await(MissionBadgeInfo::ConnectMissionListAPI(*missions))) co_return;
    if (!co_await refresh_.Await(BadgeInfo::ConnectBadgeAPI())) co_return;
    hasReplies_ = true;
    UpdateBadges();
}

void HomeBadges::UpdateBadges() {
    if (!hasReplies_) return;
    UpdateServerBadges();
    UpdateOtherBadges();
}

void HomeBadges::UpdateServerBadges() {
    // Call this through UpdateBadges only: `info` is dereferenced here without a null check, which
    // relies on the replies having arrived.
    const BadgeParameters& marks = *GameDataAccessor::instance()->badge;
    const BadgeInfo& seen = *marks.info;
    present->SetBadge({._count = marks.present, ._active = marks.present > 0}, 0);
    // The order decides the slot: new gachas are 0, usable tickets 1 and free draws 2.
    gacha->SetBadges(
        {Word("NEW", seen.gacha.Any()), {._active = marks.gachaMark}, Word("SPECIAL_FREE", marks.gachaFree)});
    subMenu->SetBadge({._active = marks.friend_ || seen.gallery.Any()}, 0);
}

void HomeBadges::UpdateOtherBadges() {
    const BadgeInfo& seen = *GameDataAccessor::instance()->badge->info;
    InfoBadgeInfo::SetBadge(info);
    // Keep the three results, because each is used twice: for its own button and for the group
    // button.
    const bool upgrades[] = {MemberBadgeInfo::CanUpgrade(), StyleBadgeInfo::CanUpgrade(),
                             EquipBadgeInfo::CanUpgrade()};
    member->SetBadge({._active = upgrades[0]}, 0);
    style->SetBadge({._active = upgrades[1]}, 0);
    equip->SetBadge({._active = upgrades[2]}, 0);
    partyUpgrade->SetBadge({._active = upgrades[0] || upgrades[1] || upgrades[2]}, 0);
    gemShop->SetBadge({._active = !GameDataAccessor::instance()->system->user.time_sale_list_.empty()}, 0);
    questList->SetBadge(Word("NEW", seen.quest_list.Any()), 0);
    content->SetBadge(Word("NEW", seen.daily_quest.Any()), 0);
    content->SetBadge({._active = SystemUtility::IsCreatableArebaTicket()}, 1);
    // The pair comes in the opposite order to the slots: the open event goes to slot 0, the
    // waiting reward to slot 1.
    const auto [reward_waits, event_is_open] = MissionBadgeInfo::GetBadgeInfo();
    mission->SetBadge(Word("LIMITED", event_is_open), 0);
    mission->SetBadge({._active = reward_waits}, 1);
}

}
