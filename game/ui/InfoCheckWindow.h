#pragma once

#include "game/input/TabControllerSetting.h"
#include "game/ui/WindowBase.h"

namespace solvane {

class CustomToggle;
class WebView;

// The game's notices: pages of the product's web site, news of updates in one tab and known faults in the
// other.
class InfoCheckWindow final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    enum class StateEvent { UpdateInfo, BugInfo };
    struct InitData : WindowInitDataBase {
        // Where the first page lies below the notices' root; empty for the updates.
        std::string _send_url;
    };

    Ref<WebView> _webView;
    // Keeps the window from coming by itself again today.
    Ref<CustomToggle> _toggle;
    Ref<SceneObject> toggleRow;
    Ref<Label> _toggle_label, _tilteLabel, _error_log;
    Ref<CustomButton> _button, _backgroundButton;
    Ref<CommonTabBar> _tab_bar;

    // The notices' root, in the player's language.
    static std::string GetInfoUrl();

    // Shows them until the player has closed the window.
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
