#include "game/platform/GameServiceManager.h"

#include "engine/core/Error.h"
#include "engine/core/Values.h"
#include "engine/device/Phone.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/platform/SystemUtility.h"
#include "game/ui/WebViewPopup.h"

namespace solvane {

std::string GameServiceManager::StatusUrl() {
    return WebSettings::Get().productSite + "/other/service_end/service_end.csv";
}

void GameServiceManager::SetServiceStatus(const std::string& csv) {
    try {
        size_t begin = csv.find('\n');
        if (begin == std::string::npos) throw Error("there is no second line");
        std::string line = csv.substr(begin + 1, csv.find_first_of("\r\n", begin + 1) - begin - 1) + ",";
        std::vector<std::string> fields;
        for (size_t at = 0, end; (end = line.find(',', at)) != std::string::npos; at = end + 1)
            fields.push_back(line.substr(at, end - at));
        if (fields.size() < 8) throw Error("the line has {} fields", fields.size());
        auto flag = [&](size_t field) {
            int number = 0;
            if (!StoreText(FieldTypeOf<int>::type, &number, fields[field]))
                throw Error("\"{}\" is no number", fields[field]);
            return number;
        };
        service_status = {fields[0], fields[1], flag(2), flag(3), fields[4], fields[5], flag(6), fields[7]};
        setting_flag = true;
    } catch (const Error& error) {
        log::Error("service end csv error:{}", error.what());
    }
}

static bool HasCome(const std::string& date) {
    return JapanTime(SystemUtility::GetUnixTime()).Format("yyyy-MM-dd HH:mm:ss") >= date;
}

bool GameServiceManager::CheckWarningPopup() const {
    return setting_flag && HasCome(service_status.warning_html_date);
}
bool GameServiceManager::CheckEndPopup() const {
    return setting_flag && HasCome(service_status.end_html_date);
}

void GameServiceManager::OpenWarningPopup(Callback<> close) {
    UIManager::instance()->OpenWebBrowser(service_status.warning_html_url, std::move(close));
}

// Whatever is pressed opens a page, and the notice again: there is no game behind it any more.
void GameServiceManager::OpenEndPopup() {
    CommonWindowInitData data;
    data._titleTableName = "Menu";
    data._titleKey = "TITLE_END";
    data._bodyText =
        fmt::format("{}{}", LocalizeManager::instance()->GetLocalizedString("Title", "PLAYER_ID"),
                    GameDataAccessor::instance()->system->user.player_id);
    data._button1Parameter = {._tableName = "Menu", ._key = "BUTTON_NORTICE"};
    data._button1Parameter._enable = service_status.notice_btn_flg == 1;
    data._button2Parameter = {._tableName = "Menu", ._key = "BUTTON_FAQ"};
    data._button2Parameter._enable = service_status.inquiry_btn_flg == 1;
    data._backgroundButtonEventEnabled = data._isSetAndroidBackKeyEvent = false;
    data._selectButtonEvent = {this, [this](int button) {
                                   Phone::OpenBrowser(
                                       button == 0 ? service_status.end_html_url
                                                   : WebViewPopup::GetURL(WebViewPopup::WebID::Inquiry).url);
                                   OpenEndPopup();
                               }};
    UIManager::instance()->OpenPopup(std::move(data));
}

}
