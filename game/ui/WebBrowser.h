#pragma once

#include "engine/async/Task.h"
#include "engine/core/Event.h"
#include "engine/scene/Behaviour.h"

namespace solvane {

// Opens pages in the browser outside the game.
class WebBrowser final : public Behaviour {
public:
    std::string _tableName = "Menu";
    std::string _titleKey = "WEB_BROWSER_TITLE";
    std::string _bodyKey = "WEB_BROWSER_BODY";

    // With `confirm`, asks the player first. The callback runs afterwards, whatever the player has answered.
    void OpenWebBrowser(std::string url, Callback<> callback, bool confirm) {
        Open(std::move(url), std::move(callback), confirm).Forget();
    }

private:
    Task<> Open(std::string url, Callback<> callback, bool confirm);
    Task<bool> Confirm();
};

}
