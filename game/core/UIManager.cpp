/*
 * Gives scenes one place to reach the shared interface, and passes most calls on to the SystemUI
 * and WebBrowser components of the "SystemCanvas" object. OnCreate finds both, so nearly every
 * other method depends on it having run. On top of the plain forwarding, some methods turn
 * callbacks into tasks that can be awaited, map numbers to icons, or lock the buttons during a
 * wait.
 */
#include "game/core/UIManager.h"

#include "engine/scene/Scene.h"
#include "game/core/AndroidBackKeyManager.h"
#include "game/core/LocalizeManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/SolvaneActionsAssessor.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"
#include "game/ui/TutorialMask.h"
#include "game/ui/WebBrowser.h"

namespace solvane {

void UIManager::OnCreate() {
    SingletonBehaviour::OnCreate();
    SceneObject* canvas = FindObject("SystemCanvas");
    if (!canvas) throw Error("there is no SystemCanvas");
    _systemUI = &canvas->GetRequired<class SystemUI>();
    _webBrowser = &canvas->GetRequired<WebBrowser>();
    // Used only if no animation was assigned. It shrinks the button from full size to 96 percent
    // within 0.08 seconds.
    if (!_commonButtonAnim)
        _commonButtonAnim = std::make_shared<AnimationSheet>(
            AnimationSheet{0.08f, Wrap::Once, {{"", Animated::Scale, {{0, 1}, {0.08f, 0.96f}}}}});
}

// SystemRoot creates the AndroidBackKeyManager after the UIManager, so its callback is set here
// and not in OnCreate.
Task<> UIManager::Initilize() {
    AndroidBackKeyManager::instance()->SetDefaultCallback({this, &UIManager::ShowInoperableMessage});
    co_await _systemUI->Initialize();
}

Ref<Camera> UIManager::uiCamera() const { return _systemUI->uiCamera(); }
// The value goes straight to SetActive: true shows the shared interface, and false hides it.
void UIManager::HideUI(bool shown) { _systemUI->object().SetActive(shown); }
void UIManager::SetFadeColor(Color color) { _systemUI->SetFadeColor(color); }
void UIManager::FadeOut(float seconds, Callback<> callback) {
    _systemUI->FadeOut(seconds, std::move(callback));
}
void UIManager::FadeOut(Color color, float seconds, Callback<> callback) {
    _systemUI->FadeOut(color, seconds, std::move(callback));
}
void UIManager::FadeIn(float seconds, Callback<> callback) {
    _systemUI->FadeIn(seconds, std::move(callback));
}
void UIManager::FadeIn(Color color, float seconds, Callback<> callback) {
    _systemUI->FadeIn(color, seconds, std::move(callback));
}
Fade::State UIManager::GetFadeState() const { return _systemUI->GetFadeState(); }

Task<> UIManager::LoadSpriteAtlas(SpriteAtlasNameEnum atlas) { return _systemUI->LoadSpriteAtlas(atlas); }
void UIManager::UnLoadSpriteAtlas(SpriteAtlasNameEnum atlas) { _systemUI->UnLoadSpriteAtlas(atlas); }
void UIManager::UnLoadAllSpriteAtlas() { _systemUI->UnLoadAllSpriteAtlas(); }
std::shared_ptr<const SpriteAtlas> UIManager::GetSpriteAtlas(SpriteAtlasNameEnum atlas) const {
    return _systemUI->GetSpriteAtlas(atlas);
}

Sprite UIManager::GetSprite(SpriteAtlasNameEnum atlas, const std::string& name) const {
    auto sprites = GetSpriteAtlas(atlas);
    return sprites ? sprites->GetSprite(name) : Sprite();
}

Task<> UIManager::Cover(float seconds) {
    // The screen is covered already, so there is nothing to wait for and no need to lock the
    // buttons.
    if (GetFadeState() == Fade::State::Fade) co_return;
    // The caller is about to leave the screen, so the player must not be able to press buttons any more.
    const auto lock = CustomButton::LockInput(this);
    // The wait below ends as soon as the state is not FadeOut, so it relies on this call having
    // set that state by the time it returns.
    FadeOut(seconds);
    // Check the state in place of a callback: FadeOut drops the callback if the screen is already fading out.
    co_await Until([this] { return GetFadeState() != Fade::State::FadeOut; });
}

// Numbers start at 1: with three names, 2 picks the second, while 0 and 4 give an empty sprite.
// The names must therefore be listed in the order of the game's values.
Sprite UIManager::CommonSprite(std::initializer_list<const char*> names, int number) const {
    if (number < 1 || number > int(names.size())) return {};
    return GetSprite(SpriteAtlasNameEnum::CommonSpriteAtlas, names.begin()[number - 1]);
}

// Rarity 1 is R, 2 is SR and 3 is UR. The type only selects the style of the icon.
Sprite UIManager::GetRaritySprite(int rarity, RarityIconType type) const {
    switch (type) {
    case RarityIconType::Type01:
        return CommonSprite({"CommonIcon_Rarity_01_R", "CommonIcon_Rarity_01_SR", "CommonIcon_Rarity_01_UR"},
                            rarity);
    case RarityIconType::Type02:
        return CommonSprite({"CommonIcon_Rarity_02_R", "CommonIcon_Rarity_02_SR", "CommonIcon_Rarity_02_UR"},
                            rarity);
    case RarityIconType::Type03:
        return CommonSprite({"CommonIcon_Rarity_03_R", "CommonIcon_Rarity_03_SR", "CommonIcon_Rarity_03_UR"},
                            rarity);
    }
    return {};
}

Sprite UIManager::GetStyleTypeIconSprite(int styleType) const {
    return CommonSprite({"CommonIcon_Type_01", "CommonIcon_Type_02", "CommonIcon_Type_03"}, styleType);
}
Sprite UIManager::GetStyleBaseSprite(int styleType) const {
    return CommonSprite({"Icon_Stylebase_01", "Icon_Stylebase_02", "Icon_Stylebase_03"}, styleType);
}
Sprite UIManager::GetEquipBaseSprite(int rarity) const {
    return CommonSprite({"Icon_Equipbase_01", "Icon_Equipbase_02", "Icon_Equipbase_03"}, rarity);
}
Sprite UIManager::GetEquipMemoryBaseSprite(int rarity) const {
    return CommonSprite({"Icon_MemoryBase_01", "Icon_MemoryBase_02", "Icon_MemoryBase_03"}, rarity);
}

void UIManager::OpenPopup(CommonWindowInitData data, CommonWindow::WindowType type) {
    _systemUI->OpenPopup(std::move(data), type);
}
// Not a coroutine, so the pop-up opens during the call, even before the task is awaited. The
// number of the pressed button becomes the Choice. This replaces any `_selectButtonEvent` that the
// caller has put into `data`.
Task<Choice> UIManager::Ask(CommonWindowInitData data, CommonWindow::WindowType type) {
    TaskSource<Choice> answer;
    // Captures `answer` by copy, because the local variable is gone by the time the player presses
    // a button.
    data._selectButtonEvent = [answer](int button) { answer.SetResult(Choice(button)); };
    OpenPopup(std::move(data), type);
    return answer.task();
}

void UIManager::ResetPopupCanvasSortingOrder() { _systemUI->ResetPopupCanvasSortingOrder(); }

void UIManager::OpenTipsWindow(int groupId, bool check, Callback<> close, bool connect) {
    // Here `close` runs before this function returns, so callers must finish their own
    // preparations before the call.
    if (check && GameDataAccessor::instance()->IsEndTutorial(groupId)) return close();
    TipsWindowInitData data;
    data.tips_group_id = groupId;
    data.set_close_button_event = std::move(close);
    data.connect = connect;
    _systemUI->OpenTipsWindow(std::move(data));
}

void UIManager::CloseTipsWindow() { _systemUI->CloseTipsWindow(); }

void UIManager::OpenWebBrowser(std::string url, Callback<> callback, bool confirm) {
    _webBrowser->OpenWebBrowser(std::move(url), std::move(callback), confirm);
}

// The input device is checked only at this moment. A guide that was skipped doesn't appear later
// by itself.
void UIManager::OpenKeyGuide(KeyGuideType type) {
    if (SolvaneActionsAssessor::ShowsKeys()) _systemUI->OpenKeyGuide(type);
}
// Checks only for a null pop-up, and leaves out the test for keys that OpenKeyGuide makes.
void UIManager::OpenPopupKeyGuide(SceneObject* popup) {
    if (popup) _systemUI->OpenPopupKeyGuide(popup);
}
void UIManager::CloseKeyGuide() { _systemUI->CloseKeyGuide(); }

// The buttons stay locked while the template loads, so the player can't press anything before the
// mask is there to guide them.
Task<Ref<TutorialMask>> UIManager::CreateTutorialMask(Ref<SceneObject> parent) {
    const auto lock = CustomButton::LockInput(parent);
    auto made = co_await LoadAsset<Template>("UI/Tutorial/Explain").WhenLoaded();
    // The parent may have been destroyed during the load. Throwing Cancelled ends the waiting
    // caller too, so it never receives an empty mask.
    if (!parent) throw Cancelled();
    Ref<TutorialMask> mask = &made->Instantiate(*parent).GetRequired<TutorialMask>();
    mask->Initialize();
    co_return mask;
}

// Accepts a null reference, so a mask that was destroyed along with its parent can still be
// released.
void UIManager::ReleaseTutorialMask(const Ref<TutorialMask>& mask) {
    if (mask) SceneObject::Remove(&mask->object());
}

// Also runs as the default callback of the back key, which Initilize sets.
void UIManager::ShowInoperableMessage() {
    std::string text = LocalizeManager::instance()->GetLocalizedString("System", "NOT_SUPPORT_OPERATION");
    ToastManager::instance()->Show(ToastType::Normal, std::make_shared<ToastData>(text, text));
}

}
