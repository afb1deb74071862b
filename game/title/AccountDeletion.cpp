/*
 * Offers to cancel a scheduled deletion, and returns true only after the server has accepted the
 * cancellation and the player has closed the notice about it.
 */
#include "game/title/AccountDeletion.h"

#include "game/core/UIManager.h"
#include "game/net/api/AccountServiceAPI.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/platform/TimeUtility.h"
#include "game/title/Title2Scene.h"

namespace solvane {

Task<bool> OfferToKeepAccount(int64_t deleteDate) {
    // Only the day comes from `deleteDate`; its time is replaced by the end of that day. A time of
    // 10:15 on 2030/05/04 is shown as "2030/05/04 23:59".
    std::string expiration =
        SystemUtility::ConvertUnixTimeToDateTime(deleteDate).Format("yyyy/MM/dd") + " 23:59";
    std::string body = fmt::format("{}\n{}\n\n{}", TitleText("ACCOUNTDELETECANSEL_BODY_1"),
                                   TitleText("ACCOUNTDELETECANSEL_BODY_2"), expiration);
    if (co_await AskOnTitleText("ACCOUNTDELETECANSEL_TITLE", body, true, "BUTTON_DELETECANSEL", "CLOSE") !=
        Choice::Ok)
        co_return false;
    auto api = std::make_shared<ClientAPI::AccountDeleteReservationCanselAPI>();
    // A failed request returns false without a notice from here.
    if (!co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api)) co_return false;
    co_await AskOnTitleText("ACCOUNTDELETE_TITLE",
                            TitleText("ACCOUNTDELETECANSELRESULT_BODY_1") + "\n" +
                                TitleText("ACCOUNTDELETECANSELRESULT_BODY_2") + "\n" +
                                TitleText("ACCOUNTDELETECANSELRESULT_WARNING"),
                            false);
    co_return true;
}

}
