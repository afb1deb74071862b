/*
 * Decides from a downloaded CSV text whether the game must warn about the end of its service or
 * announce it, and opens the matching pop-up. SetServiceStatus parses the text into service_status
 * and then raises setting_flag. Until one text has been parsed, both Check methods answer false.
 * The pop-ups take their addresses and button flags from the same status, so they should open only
 * after a check has answered true.
 */
#include "game/platform/GameServiceManager.h"

#include "engine/assets/Assets.h"
#include "engine/async/Async.h"
#include "engine/core/Error.h"
#include "engine/core/Values.h"
#include "engine/device/LocalDevice.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ServiceEndPopup.h"

namespace solvane {

std::string GameServiceManager::StatusUrl() {
    return WebSettings::Get().productSite + "/other/service_end/service_end.csv";
}

void GameServiceManager::SetServiceStatus(const std::string& csv) {
    try {
        // Skips the first line; only the second one is read.
        size_t begin = csv.find('\n');
        if (begin == std::string::npos) throw Error("there is no second line");
        // The line ends at the first carriage return or line feed, or at the end of the text. The
        // added comma lets the loop below close the last field like the others: "a,b" becomes
        // "a,b," and gives "a" and "b". Commas can't be part of a field.
        std::string line = csv.substr(begin + 1, csv.find_first_of("\r\n", begin + 1) - begin - 1) + ",";
        std::vector<std::string> fields;
        for (size_t at = 0, end; (end = line.find(',', at)) != std::string::npos; at = end + 1)
            fields.push_back(line.substr(at, end - at));
        if (fields.size() < 8) throw Error("the line has {} fields", fields.size());
        auto flag = [&](size_t field) {
            int number = 0;
            if (!StoreText(TypeInfoOf<int>::type, &number, fields[field]))
                throw Error("\"{}\" is no number", fields[field]);
            return number;
        };
        // The order of the fields is the order of the members in ServiceStatus. All flags are
        // converted before the assignment, so a bad number throws while the old status is still
        // whole.
        service_status = {fields[0], fields[1], flag(2), flag(3), fields[4], fields[5], flag(6), fields[7]};
        setting_flag = true;
    } catch (const Error& error) {
        log::Error("service end csv error:{}", error.what());
    }
    const ServiceStatus& status = service_status;
    log::Info("warning_html_date:{}", status.warning_html_date);
    log::Info("end_html_date:{}", status.end_html_date);
    log::Info("notice_btn_flg:{}", status.notice_btn_flg);
    log::Info("inquiry_btn_flg:{}", status.inquiry_btn_flg);
    log::Info("end_html_url:{}", status.end_html_url);
    log::Info("ext_text_strings_flg:{}", status.ext_text_strings_flg);
    log::Info("ext_text_strings:{}", status.ext_text_strings);
}

// Both texts run from year to second with fixed widths, so comparing them as texts orders them by
// time: "2030-01-10 00:00:00" comes after "2030-01-09 23:59:59". The exact second of `date` counts
// as come.
static bool HasCome(const char* what, const std::string& date) {
    std::string now = JapanTime(SystemUtility::GetUnixTime()).Format("yyyy-MM-dd HH:mm:ss");
    log::Info("{}_date:{} date_time:{}", what, date, now);
    return now >= date;
}

bool GameServiceManager::CheckWarningPopup() const {
    return setting_flag && HasCome("warning", service_status.warning_html_date);
}
bool GameServiceManager::CheckEndPopup() const {
    return setting_flag && HasCome("end", service_status.end_html_date);
}

void GameServiceManager::OpenWarningPopup(Callback<> close) {
    if (LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop)
        UIManager::instance()->OpenWebBrowser(service_status.warning_html_url, std::move(close));
    else
        ShowWarning(std::move(close)).Forget();
}

// Creates a pop-up. Call this only when the pop-up opens, so that players never see an empty one.
template <class Popup> static Popup& MakePopup(const Template& made, const Ref<SceneObject>& root) {
    return made.Instantiate(*root).GetRequired<Popup>();
}

Task<> GameServiceManager::ShowWarning(Callback<> close) {
    auto made = LoadAsset<Template>("UI/WebViewPopup");
    // Waits for the end of loading, not for its success, so that a failure reaches the check below
    // and `close` still runs.
    co_await Until([made] { return made.IsDone(); });
    // If the pop-up can't be loaded, the game continues without the warning.
    if (made.Status() != LoadStatus::Succeeded) co_return close();
    auto& popup = MakePopup<WebViewPopup>(*made.Result(), popup_root);
    // Holds its own copies, as the pop-up may be closed after this coroutine has ended. The pop-up
    // is removed before the caller's `close` runs.
    auto closed = [popup = Ref<WebViewPopup>(&popup), close] {
        SceneObject::Remove(&popup->object());
        close();
    };
    popup.Open(WebViewPopup::WebID::ServiceEnd, closed, service_status.warning_html_url);
}

Task<> GameServiceManager::ShowEnd() {
    bool onPhone = LocalDevice::CurrentPlatform() != LocalDevice::Platform::Desktop;
    auto made = co_await LoadAsset<Template>(onPhone ? "UI/ServiceEndPopup2" : "UI/ServiceEndPopupForPC")
                    .WhenLoaded();
    // Generic because the two pop-ups are different types. A button shows only for a flag of
    // exactly 1.
    auto open = [&](auto& popup) {
        popup.Open(service_status.end_html_url, service_status.notice_btn_flg == 1,
                   service_status.inquiry_btn_flg == 1);
    };
    if (onPhone)
        open(MakePopup<ServiceEndPopup2>(*made, popup_root));
    else
        open(MakePopup<ServiceEndPopupForPC>(*made, popup_root));
}

}
