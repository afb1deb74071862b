/*
 * Applies the replies of the daily requests to the shared game data. Login bonuses and serial
 * codes raise the present badge by one for each entry in their reward lists, whatever amount an
 * entry holds, while birthday and advertisement rewards go straight to SystemUtility::AddReward.
 */
#include "game/net/api/DailyLoginAPI.h"

#include "game/data/GameDataAccessor.h"
#include "game/platform/ItemHoldings.h"
#include "game/platform/TimeUtility.h"

namespace solvane::ClientAPI {

void LoginBonusAPI::Success(const ResponseLoginBonusData& reply) {
    auto data = GameDataAccessor::instance();
    data->system->SetResLoginUtcTime(reply.timestamp);
    data->system->user.time_sale_list_ = reply.timeSaleIdList;
    for (const LoginBonusData& bonus : reply.loginBonusRewardList)
        data->badge->present += int(bonus.rewardList.size());
    // The clock, the time sales and the badge are updated on every login reply; what follows would
    // wrongly repeat the start of a day if it ran for a second login.
    if (!reply.newDay) return;
    // Keep the bonuses until they are shown to the player.
    data->temp->loginBonusRewardList = reply.loginBonusRewardList;
    data->system->last_login_time = reply.timestamp;
    SystemUtility::UpdateGameDataByDateUpdate();
}

void BadgeAPI::Success(const ResponseBadgeData& reply) {
    BadgeParameters& badge = *GameDataAccessor::instance()->badge;
    // The reply has no info, so the old value is carried over. The values are matched by position.
    badge = {badge.info, reply.present, reply.gachaMark, reply.gachaFree, reply.friend_};
}

void BirthdayEventAPI::Success(const ResponceBirthdayEventData& reply) {
    SystemUtility::AddReward(reply.rewardList);
}

void GetAdvertisementRewardAPI::Success(const ResponceGetAdvertisementRewardData& reply) {
    SystemUtility::AddReward(reply.rewardItem);
}

void SerialCodeAPI::Success(const ResponseSerialCodeData& reply) {
    for (const SerialCodeReward& reward : reply.allRewardList)
        GameDataAccessor::instance()->badge->present += int(reward.rewardList.size());
}

}
