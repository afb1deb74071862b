#include "game/ui/WebBrowser.h"

#include "engine/device/Phone.h"
#include "game/core/UIManager.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

void WebBrowser::OpenWebBrowser(std::string url, Callback<> callback, bool confirm) {
    if (!confirm) {
        Phone::OpenBrowser(url);
        return callback();
    }
    CommonWindowInitData data;
    data._titleTableName = data._bodyTableName = _tableName;
    data._titleKey = _titleKey;
    data._bodyKey = _bodyKey;
    data._selectButtonEvent = [url, callback](int button) {
        // 0 is "CANCEL", the background and the back key.
        if (button == 1) Phone::OpenBrowser(url);
        callback();
    };
    UIManager::instance()->OpenPopup(std::move(data));
}

}
