/*
 * Hands a web address to the device's browser, after an optional question to the player, and runs
 * the caller's callback at the end.
 */
#include "game/ui/WebBrowser.h"

#include "engine/core/Error.h"
#include "engine/device/LocalDevice.h"
#include "game/core/UIManager.h"
#include "game/ui/CommonWindow.h"

namespace solvane {

Task<> WebBrowser::Open(std::string url, Callback<> callback, bool confirm) {
    if (!confirm || co_await Confirm()) {
        try {
            // An Error here is only logged, so the callback below still runs.
            LocalDevice::OpenBrowser(url);
        } catch (const Error& error) {
            log::Warning("the browser can't be opened: {}", error.what());
        }
    }
    callback();
}

Task<bool> WebBrowser::Confirm() {
    CommonWindowInitData data(_tableName, _titleKey, _bodyKey);
    co_return co_await UIManager::instance()->Ask(std::move(data)) == Choice::Ok;
}

}
