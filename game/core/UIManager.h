#pragma once

#include "engine/render/Camera.h"
#include "engine/ui/StateAnimation.h"
#include "game/core/SingletonBehaviour.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/Fade.h"
#include "game/ui/SpriteAtlasName.h"

namespace engine {
class SpriteAtlas;
}

namespace solvane {

class SystemUI;
class TutorialMask;
class WebBrowser;
enum class TipsType : int;

// Access to the user interface that all scenes share: fades, atlases and icons, pop-ups, the browser, the key
// guide, and a function that enables or disables all buttons.
class UIManager final : public SingletonBehaviour<UIManager> {
public:
    enum class RarityIconType { Type01, Type02, Type03 };

    SheetPtr _commonButtonAnim;
    // Raised with true when a pop-up stops the player's character, and with false when it releases the
    // character.
    Event<bool> player_hold_changed;

    Task<> Initilize();
    SheetPtr commonButtonAnim() const { return _commonButtonAnim; }
    Ref<Camera> uiCamera() const;
    Ref<class SystemUI> SystemUI() const { return _systemUI; }
    void HideUI(bool shown);

    void SetFadeColor(Color color);
    void FadeOut(float seconds = 0.1f, Callback<> callback = {});
    void FadeOut(Color color, float seconds = 0.1f, Callback<> callback = {});
    void FadeIn(float seconds = 0.1f, Callback<> callback = {});
    void FadeIn(Color color, float seconds = 0.1f, Callback<> callback = {});
    // Fades out, and completes when the screen is covered. If the screen is fading out already, waits for the
    // end of that fade.
    Task<> Cover(float seconds = 0.1f);
    Fade::State GetFadeState() const;

    Task<> LoadSpriteAtlas(SpriteAtlasNameEnum atlas);
    void UnLoadSpriteAtlas(SpriteAtlasNameEnum atlas);
    void UnLoadAllSpriteAtlas();
    std::shared_ptr<const SpriteAtlas> GetSpriteAtlas(SpriteAtlasNameEnum atlas) const;
    // These functions return an empty sprite if the atlas is not loaded, or if there is no picture for the
    // value.
    Sprite GetSprite(SpriteAtlasNameEnum atlas, const std::string& name) const;
    Sprite GetRaritySprite(int rarity, RarityIconType type) const;
    Sprite GetStyleTypeIconSprite(int styleType) const;
    Sprite GetStyleBaseSprite(int styleType) const;
    Sprite GetEquipBaseSprite(int rarity) const;
    Sprite GetEquipMemoryBaseSprite(int rarity) const;

    void OpenPopup(CommonWindowInitData data,
                   CommonWindow::WindowType type = CommonWindow::WindowType::Middle);
    // Opens a pop-up, and returns the player's choice.
    Task<Choice> Ask(CommonWindowInitData data,
                     CommonWindow::WindowType type = CommonWindow::WindowType::Middle);
    void ResetPopupCanvasSortingOrder();
    // Shows tips, and calls `close` when the player closes them. If `check` is set and the player has seen
    // these tips already, shows nothing and calls `close` at once.
    void OpenTipsWindow(TipsType type, bool check, Callback<> close = {}) {
        OpenTipsWindow(int(type), check, std::move(close));
    }
    void OpenTipsWindow(int groupId, bool check, Callback<> close = {}, bool connect = true);
    void CloseTipsWindow();
    void OpenWebBrowser(std::string url, Callback<> callback = {}, bool confirm = true);
    // Prefer `CustomButton::LockInput`, which can't be left locked by mistake.
    void SetButtonEnabled(bool enabled) { CustomButton::SetInputEnable(enabled); }
    // Shows the key guide if the player uses a keyboard or gamepad. Otherwise does nothing.
    void OpenKeyGuide(KeyGuideType type);
    void OpenPopupKeyGuide(SceneObject* popup);
    void CloseKeyGuide();
    Task<Ref<TutorialMask>> CreateTutorialMask(Ref<SceneObject> parent);
    void ReleaseTutorialMask(const Ref<TutorialMask>& mask);
    void ShowInoperableMessage();

protected:
    void OnCreate() override;

private:
    Sprite CommonSprite(std::initializer_list<const char*> names, int number) const;

    Ref<class SystemUI> _systemUI;
    Ref<WebBrowser> _webBrowser;
};

}
