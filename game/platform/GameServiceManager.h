#pragma once

#include "game/core/SingletonBehaviour.h"

namespace solvane {

// Reads from a file on the product's web host whether the game's service is about to end, or has ended.
class GameServiceManager final : public SingletonBehaviour<GameServiceManager> {
public:
    // Times are texts of the form "yyyy-MM-dd HH:mm:ss" in Japan's time, and are compared as texts.
    struct ServiceStatus {
        std::string warning_html_date, end_html_date;
        // Whether the pop-up about the end of the service shows the buttons for notices and for inquiries: 1
        // for yes.
        int notice_btn_flg = 0, inquiry_btn_flg = 0;
        std::string warning_html_url, end_html_url;
        int ext_text_strings_flg = 0;
        std::string ext_text_strings;
    };

    Ref<SceneObject> popup_root;

    static std::string StatusUrl();
    // If `csv` can't be read, the status stays as it was.
    void SetServiceStatus(const std::string& csv);
    bool CheckWarningPopup() const;
    bool CheckEndPopup() const;
    void OpenWarningPopup(Callback<> close);
    // Tells the player that the game's service has ended. The player can't close this pop-up.
    void OpenEndPopup() { ShowEnd().Forget(); }
    void OpenIapPopup(Callback<> close) { close(); }
    const std::string& GetEndTime() const { return service_status.end_html_date; }

private:
    Task<> ShowWarning(Callback<> close);
    Task<> ShowEnd();
    bool setting_flag = false;
    ServiceStatus service_status;
};

}
