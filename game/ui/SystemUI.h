#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/Fade.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/LoadingUI.h"
#include "game/ui/SpriteAtlasName.h"
#include "game/ui/TipsWindow.h"

namespace solvane {

// The root of the interface that all scenes share: the fade, the pop-ups, the tips window, the indicators and
// the sprite atlases.
class SystemUI final : public Behaviour {
public:
    enum class ConnectType { api, net };

    Ref<Camera> _uiCamera;
    Ref<Fade> _systemFade;
    Ref<Canvas> _popupCanvas, _toastCanvas, _windowCanvas, _keyGuideCanvas;
    Ref<ConnectingUIContoroller> _connectCanvas;
    Ref<LoadingUIContoroller> _loadUICtrl;
    Ref<BackDownloadUIContoroller> _backDownloadUICtrl;
    int _overridePopupCanvasSortingOrder = 5011;

    Ref<Camera> uiCamera() const { return _uiCamera; }
    Ref<Canvas> toastCanvas() const { return _toastCanvas; }
    Task<> Initialize();

    void SetFadeColor(Color color) { _systemFade->SetFadeColor(color); }
    void FadeOut(float seconds, Callback<> callback = {}) {
        _systemFade->FadeOut(seconds, std::move(callback));
    }
    void FadeOut(Color color, float seconds, Callback<> callback = {}) {
        _systemFade->FadeOut(color, seconds, std::move(callback));
    }
    void FadeIn(float seconds, Callback<> callback = {}) {
        _systemFade->FadeIn(seconds, std::move(callback));
    }
    void FadeIn(Color color, float seconds, Callback<> callback = {}) {
        _systemFade->FadeIn(color, seconds, std::move(callback));
    }
    Fade::State GetFadeState() const { return _systemFade->GetFadeState(); }

    // Loads are counted: an atlas stays until it was unloaded as often as it was loaded.
    Task<> LoadSpriteAtlas(SpriteAtlasNameEnum tag);
    void UnLoadSpriteAtlas(SpriteAtlasNameEnum tag);
    void UnLoadAllSpriteAtlas() { _spriteAtlasLoadDataList.clear(); }
    // Null until the atlas has loaded.
    std::shared_ptr<const SpriteAtlas> GetSpriteAtlas(SpriteAtlasNameEnum tag) const;

    // There is one pop-up for each `type` (size). While that pop-up is shown, further requests for the same
    // type wait.
    void OpenPopup(CommonWindowInitData data, CommonWindow::WindowType type);
    void ResetPopupCanvasSortingOrder() { _popupCanvas->sortingOrder = _popupCanvasSortingOrder; }
    void DeleteAllPopup();
    void OpenTipsWindow(TipsWindowInitData data);
    void CloseTipsWindow();
    void OpenKeyGuide(KeyGuideType type) {
        if (keyGuide_) keyGuide_->Open(type);
    }
    void CloseKeyGuide() { OpenKeyGuide(KeyGuideType::None); }
    // Null until Initialize has loaded the key guide.
    Ref<KeyGuideController> keyGuideController() const { return keyGuide_; }
    void OpenPopupKeyGuide(SceneObject*) {}

    // Shows or hides the loading screen. Hiding it also shows the notices that have waited, unless
    // `ignoreNotice` is set.
    void DisplayLoadScreen(bool disp, Callback<> callBack = {}, bool ignoreNotice = false,
                           bool alreadyDispWipeSkip = false);
    void DisplayDownLoadUI(bool disp);
    void ConnectUIDisp(bool disp) { _connectCanvas->Display(disp); }
    // Marks the connection of this type as pending (`disp`) or finished, and shows the indicator while any
    // connection is pending. `isError` marks all other connections as finished.
    void ConnectUIDisp(bool disp, ConnectType type, bool isError);
    bool GetConnectUIDispEnable() const { return _connectCanvas->GetDisplay(); }

private:
    struct SpriteAtlasLoadData {
        AssetHandle<SpriteAtlas> _handle;
        int _loadCount = 0;
    };
    struct CommonPopupLoadData {
        AssetHandle<Template> _commonPopupHandle;
        Ref<CommonWindow> _commonPopup;
        std::deque<CommonWindowInitData> waiting;
        bool serving = false;
    };
    Task<> ServePopups(CommonWindow::WindowType type);
    Task<> ShowPopup(CommonWindow::WindowType type, CommonWindowInitData data);
    Task<> ShowTipsWindow(TipsWindowInitData data);

    std::map<SpriteAtlasNameEnum, SpriteAtlasLoadData> _spriteAtlasLoadDataList;
    std::map<CommonWindow::WindowType, CommonPopupLoadData> _commonPopupLoadDatas;
    Ref<TipsWindow> _tipsWindow;
    // The number of calls of DeleteAllPopup. Windows that were requested before the last call, and are still
    // loading, don't open.
    int deleteAllCount_ = 0;
    int _popupCanvasSortingOrder = 0;
    std::set<ConnectType> _connectList;
    Ref<KeyGuideController> keyGuide_;
};

}
