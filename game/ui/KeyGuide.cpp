#include "game/ui/KeyGuide.h"

#include "engine/core/Time.h"
#include "game/core/LocalizeManager.h"
#include "game/input/ControllerData.h"

namespace solvane {

void KeyGuideImage::OnCreate() {
    if (!_image) _image = object().Get<Image>();
    if (_image) touchPanelSprite = _image->sprite;
}

void KeyGuideImage::Show(const Sprite& sprite) {
    if (!_image) return;
    if (sprite) _image->sprite = sprite;
    _image->SetEnabled(bool(sprite));
}

void KeyGuideImage::SetSprite(Sprite sprite) {
    if (!_image) return;
    _image->sprite = std::move(sprite);
    _image->SetEnabled(true);
}

void KeyGuideImage::OnController() { Show(controllerSprite); }

void KeyGuideImage::OffController() {
    Show(SolvaneActionsAssessor::GetIsControllerMode() ? controllerSprite : touchPanelSprite);
}

void KeyGuideImage::CheckAndEnableControllerMode() {
    bool controller = SolvaneActionsAssessor::GetIsControllerMode();
    controller ? OnController() : OffController();
    object().SetActive(controller);
}

void KeyGuideCell::Set(const KeyGuideData& data) {
    std::string text = LocalizeManager::instance()->GetLocalizedString("System", data.keyGuidTextKey);
    _label->text = text.empty() ? data.keyGuidTextKey : text;
}

Task<> KeyGuideController::Initialize() {
    _keyGuideSetDataList = co_await LoadAsset<KeyGuideSetDataList>("keyguide/KeyGuideSetDataList").Loaded();
    _keyGuideImageDataList =
        co_await LoadAsset<KeyGuideImageDataList>("keyguide/KeyGuideImageDataList").Loaded();
    icons_ = co_await LoadAsset<SpriteAtlas>("atlas/KeyGuideIcon").Loaded();
    Show();
}

void KeyGuideController::Open(KeyGuideType type) {
    _nextType = type;
    if (state_ == State::Hidden) return Show();
    if (state_ == State::Closing || type == _type) return;
    state_ = State::Closing;
    _animationPlayer->Play("Out", {this, [this] {
                                       state_ = State::Hidden;
                                       Show();
                                   }});
}

void KeyGuideController::Show() {
    if (!icons_) return;
    SetGuide(_nextType);
    _keyGuideCellParent->object().Parent()->SetActive(!_keyGuideCellParent->object().Children().empty());
    if (_type == KeyGuideType::None) return;
    state_ = State::Shown;
    _animationPlayer->Play("In");
}

void KeyGuideController::SetGuide(KeyGuideType inType) {
    _type = inType;
    SceneObject& row = _keyGuideCellParent->object();
    while (!row.Children().empty())
        SceneObject::RemoveNow(row.Children().back().Get());
    Rect::Of(row)->position.x = 0;
    auto set = std::ranges::find(_keyGuideSetDataList->keyGuideDatas, inType, &KeyGuideSetData::type);
    if (set == _keyGuideSetDataList->keyGuideDatas.end()) return;
    auto owner = SolvaneActionsAssessor::instance();
    auto screen = owner ? owner->GetCurrentControllerData() : nullptr;
    auto isIdle = [&](const KeyGuideActionData& action) {
        return screen && action.useAction && action.actionMapName == "UICommon" &&
               !screen->Hears(action.actionName);
    };
    for (const KeyGuideData& data : set->keyGuideDatas) {
        auto actions = data.keyGuideActionDatas;
        std::erase_if(actions, isIdle);
        if (actions.empty() && !data.keyGuideActionDatas.empty()) continue;
        KeyGuideCell& cell = keyGuideCell.Instantiate(row);
        for (const KeyGuideActionData& action : actions) {
            Sprite icon = action.useAction ? GamepadIcon(action.actionMapName + "/" + action.actionName)
                                           : GetKeyGuideIcon(action.spriteName);
            if (icon) keyGuideImage.Instantiate(*cell._keyGuideImageRoot).sprite = icon;
        }
        cell.Set(data);
    }
}

Sprite KeyGuideController::SetButtonGuide(KeyGuideImage& image, std::string_view action) {
    Sprite icon = GamepadIcon(action);
    if (icon) image.SetControllerSprite(icon);
    return icon;
}

Sprite KeyGuideController::GetKeyGuideIcon(const std::string& keyName) const {
    if (!icons_) return {};
    auto& images = _keyGuideImageDataList->keyGuideImageDatas;
    auto image = std::ranges::find(images, keyName, &KeyGuideImageData::keyName);
    return image == images.end() ? Sprite() : icons_->GetSprite(image->imageName);
}

// Of its first button on a gamepad, whatever the player has made of it.
Sprite KeyGuideController::GamepadIcon(std::string_view action) const {
    auto owner = SolvaneActionsAssessor::instance();
    auto found = owner ? owner->GetActions().asset().Find(action) : nullptr;
    if (!found) return {};
    for (const BindingData& binding : found->bindings)
        if (binding.path.find("<Gamepad>") != std::string::npos) return GetKeyGuideIcon(binding.path);
    return {};
}

void KeyGuideController::OnFrame() {
    if (state_ == State::Shown && !_animationPlayer->isPlaying()) KeyGuideCellMove();
}

void KeyGuideController::KeyGuideCellMove() {
    SceneObject& row = _keyGuideCellParent->object();
    Rect* place = Rect::Of(row);
    if (row.Children().size() < 2 || place->Area().x <= Rect::Of(*row.Parent())->Area().x) return;
    place->position.x -= _moveSpeed * Time::Delta();
    float first = Rect::Of(*row.Children().front())->Area().x + _keyGuideCellParent->spacing;
    if (place->position.x > -first) return;
    // What has left comes in again behind the last.
    place->position.x += first;
    row.Children().front()->SetSiblingIndex(int(row.Children().size()) - 1);
}

}
