#pragma once

#include "game/input/TabControllerSetting.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class CustomToggle;
class WebView;

// Shows the game's notices, which are pages of the product's web site: one tab for updates, one for known
// issues.
class InfoCheckWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    enum class StateEvent { UpdateInfo, BugInfo };
    struct InitData : WindowInitDataBase {
        // The path of the first page, which is added to GetInfoUrl. If the path is empty, the window opens on
        // the tab for updates.
        std::string _send_url;
    };

    Ref<WebView> _webView;
    // While this toggle is on, the window doesn't open automatically again today.
    Ref<CustomToggle> _toggle;
    Ref<SceneObject> toggleRow;
    Ref<Label> _toggle_label, _tilteLabel, _error_log;
    Ref<CustomButton> _button, _backgroundButton;
    Ref<CommonTabBar> _tab_bar;

    // The URL of the notices in the player's language, to which the path of a page is added.
    static std::string GetInfoUrl();

    // Shows the notices until the player has closed the window.
    static Task<> Show(Ref<SceneObject> parent, bool toggleActive, std::string url = "");
    using WindowBase::Initialize;
    void Initialize(bool toggleActive, const InitData& data = {});
    void Close() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void FinishOpen() override;
    void OnBackKey() override;

private:
    void SetInfoURL(int tab);
    Own<TabControllerSetting> tabs_;
    std::string _information_url;
};

}
