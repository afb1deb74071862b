#include "game/ui/KeyGuide.h"

#include "engine/core/Time.h"
#include "engine/ui/TextInput.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/input/ControllerData.h"
#include "game/platform/PlatformManager.h"
#include "game/ui/SystemUI.h"

namespace solvane {

// Limits for the space between the cells of the bar.
static constexpr float widestGap = 48, narrowestGap = 24;

void KeyGuideImage::OnCreate() {
    if (!_image) _image = object().Get<Image>();
    if (_image) touchPanelSprite = _image->sprite;
}

static Ref<KeyGuideController> Guide() {
    const auto ui = UIManager::instance();
    return ui ? ui->SystemUI()->keyGuideController() : nullptr;
}

// Widens the image if its sprite is wide, for example the sprite of a key with a long name. `most` is the
// largest ratio of the image's width to its height.
static void Widen(Image& image, float most) {
    const glm::vec2 picture = image.sprite.Size();
    Rect& place = *Rect::Of(image.object());
    if (picture.y > 0) place.size.x = place.size.y * std::clamp(picture.x / picture.y, 1.0f, most);
}

static void BeginAt(Label& text, float start) {
    Rect& place = *Rect::Of(text.object());
    // Keep the right end of the text's area where it is.
    const float end = place.position.x + (1 - place.pivot.x) * place.size.x;
    place.size.x = end - start;
    place.position.x = start + place.pivot.x * place.size.x;
}

// Keeps the picture of a key inside its button. Most pictures fit beside the button's text. A wide one would
// stick out of the button on the left, so it is moved to the right, and OnFrame moves the text aside.
void KeyGuideImage::StayInside() {
    constexpr float edge = 9;
    Rect& place = *Rect::Of(_image->object());
    if (place.anchorMin.x != 0 || place.pivot.x != 1 || place.size.x <= place.position.x - edge) return;
    usualRightEnd_ = place.position.x;
    place.pivot.x = 0;
    place.position.x = edge;
}

void KeyGuideImage::Return() {
    if (const auto text = std::exchange(text_, nullptr)) BeginAt(*text, textStart_);
    if (!usualRightEnd_) return;
    Rect& place = *Rect::Of(_image->object());
    place.pivot.x = 1;
    place.position.x = *std::exchange(usualRightEnd_, std::nullopt);
}

void KeyGuideImage::Show() {
    const bool has_keys = SolvaneActionsAssessor::ShowsKeys();
    if (!action_.empty()) object().SetActive(has_keys);
    if (!_image) return;
    const auto guide = has_keys ? Guide() : nullptr;
    // A single picture can't show two buttons that are pressed together, so show none.
    const bool is_combined = guide && guide->ActionIcon(action_ + "/modifier");
    const Sprite sprite = is_combined ? Sprite() : guide ? guide->ActionIcon(action_) : touchPanelSprite;
    _image->SetEnabled(bool(sprite));
    if (usualRightEnd_) Return();
    if (!sprite) return;
    _image->sprite = sprite;
    Widen(*_image, 1.8f);
    StayInside();
}

// Makes the key's picture pale while its button is disabled. If the picture is on the left side of the
// button, moves the button's text aside.
void KeyGuideImage::OnFrame() {
    const Rect& own = *Rect::Of(object());
    const SceneObject* button = object().Parent();
    const auto control = button ? button->Get<Control>() : nullptr;
    if (_image) _image->color.a = control && !control->interactable ? 0.4f : 1;
    if (!button || own.anchorMin.x != 0 || own.pivot.x != 0) return;
    if (!text_) {
        const SceneObject* label = button->Find("Label");
        text_ = label ? label->Get<Label>() : nullptr;
        const Rect* place = text_ ? Rect::Of(*label) : nullptr;
        if (!place || place->anchorMin.x != 0 || place->anchorMax.x != 1) return;
        textStart_ = place->position.x - place->pivot.x * place->size.x;
    }
    if (!text_) return;
    constexpr float gap = 12;
    const float needed = own.position.x + own.size.x + gap;
    const float size = text_->autoSize ? std::min(text_->maxSize / text_->fontSize, 1.0f) : 1;
    const float width = Rect::Of(*button)->ActualSize().x, text = text_->TextSize().x * size;
    // Whether less than half of the text would fit beside the key's picture.
    const bool lacks_room = width - needed < text / 2;
    // Centred text stays in place if the key's picture doesn't touch the text, or if the text has no room
    // beside the picture anyway.
    const bool stays = text_->horizontal == Align::Middle && (lacks_room || (width - text) / 2 >= needed);
    BeginAt(*text_, stays ? textStart_ : std::max(textStart_, needed));
}

void KeyGuideImage::OnDisable() { Return(); }

void KeyGuideImage::SetSprite(Sprite sprite) {
    if (!_image) return;
    _image->sprite = std::move(sprite);
    _image->SetEnabled(true);
}

void KeyGuideCell::Set(const std::string& key) {
    std::string text = LocalizeManager::instance()->GetLocalizedString("System", key);
    _label->text = text.empty() ? key : text;
}

static bool IsWriting() { return TextInput::Focused() && !SolvaneActionsAssessor::GetIsControllerMode(); }

Task<> KeyGuideController::Initialize() {
    _keyGuideSetDataList =
        co_await LoadAsset<KeyGuideSetDataList>("keyguide/KeyGuideSetDataList").WhenLoaded();
    _keyGuideImageDataList =
        co_await LoadAsset<KeyGuideImageDataList>("keyguide/KeyGuideImageDataList").WhenLoaded();
    icons_ = co_await LoadAsset<SpriteAtlas>("atlas/KeyGuideIcon").WhenLoaded();
    Show();
}

void KeyGuideController::Open(KeyGuideType type) {
    _nextType = type;
    if (state_ == State::Hidden) return Show();
    // Keep the guide if it is requested again before it has disappeared, for example by a screen that
    // registers its inputs again.
    if (state_ == State::Closing && type == _type && type != KeyGuideType::None) return Show();
    if (state_ == State::Closing) return;
    // Even if the guide stays the same, update its pictures: the player may have changed to another input
    // device.
    if (type == _type) return SetGuide(type);
    state_ = State::Closing;
    _animationPlayer->Play("Out", {this, [this] {
                                       state_ = State::Hidden;
                                       Show();
                                   }});
}

void KeyGuideController::Show() {
    if (!icons_) return;
    SetGuide(_nextType);
    const bool has_cells = !_keyGuideCellParent->object().Children().empty();
    _animationPlayer->object().SetActive(has_cells);
    state_ = has_cells ? State::Shown : State::Hidden;
    if (has_cells) _animationPlayer->Play("In");
}

void KeyGuideController::SetGuide(KeyGuideType inType) {
    _type = inType;
    SceneObject& row = _keyGuideCellParent->object();
    while (!row.Children().empty())
        SceneObject::RemoveNow(row.Children().back().Get());
    Rect::Of(row)->position.x = 0;
    _keyGuideCellParent->spacing = widestGap;
    row.transform.SetLocalScale(glm::vec3(1));
    auto owner = SolvaneActionsAssessor::instance();
    auto screen = owner ? owner->GetCurrentControllerData() : nullptr;
    // While the player edits a text with a gamepad, Decide only ends the editing, so show the guide for that.
    if (screen && screen->IsTyping() && SolvaneActionsAssessor::GetIsControllerMode()) {
        inType = KeyGuideType::PopUp_TextChange;
        screen = nullptr;
    }
    auto set = std::ranges::find(_keyGuideSetDataList->keyGuideDatas, inType, &KeyGuideSetData::type);
    if (set == _keyGuideSetDataList->keyGuideDatas.end()) return;
    auto isIdle = [&](const KeyGuideActionData& action) {
        // While the player types a text, the guide shows only Decide and Cancel, because all other keys write
        // letters.
        if (IsWriting() && action.actionName != "Decide" && action.actionName != "Cancel") return true;
        return screen && action.useAction && action.actionMapName == "UICommon" &&
               !screen->IsListeningTo(action.actionName);
    };
    const auto add = [&](const std::vector<KeyGuideActionData>& actions, const std::string& text) {
        std::vector<Sprite> icons;
        for (const KeyGuideActionData& action : actions)
            icons.push_back(action.useAction ? ActionIcon(action.actionMapName + "/" + action.actionName)
                                             : GetKeyGuideIcon(action.spriteName));
        std::erase_if(icons, [](const Sprite& icon) { return !icon; });
        // Leave out the cell if the player's input device has no button for its actions.
        if (icons.empty()) return;
        KeyGuideCell& cell = keyGuideCell.Instantiate(row);
        for (const Sprite& icon : icons) {
            Image& image = keyGuideImage.Instantiate(*cell._keyGuideImageRoot);
            image.sprite = icon;
            Widen(image, 3);
        }
        cell.Set(text);
    };
    for (const KeyGuideData& data : set->keyGuideDatas) {
        auto actions = data.keyGuideActionDatas;
        std::erase_if(actions, isIdle);
        const auto decide = std::ranges::find(actions, "Decide", &KeyGuideActionData::actionName);
        if (decide != actions.end() && screen && screen->DecidesElse()) {
            // The cell's text still describes its other keys.
            add({*decide}, "KEYGUIDE_DECIDE");
            actions.erase(decide);
        }
        add(actions, data.keyGuidTextKey);
    }
}

Sprite KeyGuideController::GetKeyGuideIcon(const std::string& keyName) const {
    if (!icons_) return {};
    auto& images = _keyGuideImageDataList->keyGuideImageDatas;
    auto image = std::ranges::find(images, keyName, &KeyGuideImageData::keyName);
    return image == images.end() ? Sprite() : icons_->GetSprite(image->imageName);
}

Sprite KeyGuideController::ActionIcon(std::string_view action) const {
    // For an action that is bound to a combination of two buttons, the action's name with "/modifier" stands
    // for the first button, and the name alone for the second.
    constexpr std::string_view first = "/modifier";
    const bool is_first = action.ends_with(first);
    if (is_first) action.remove_suffix(first.size());
    auto owner = SolvaneActionsAssessor::instance();
    auto found = owner ? owner->GetActions().asset().Find(action) : nullptr;
    if (!found) return {};
    const bool has_gamepad = SolvaneActionsAssessor::GetIsControllerMode();
    if (IsWriting() && !is_first && action == "UICommon/Cancel") return GetKeyGuideIcon("<Keyboard>/escape");
    if (const char* key = has_gamepad ? nullptr : ControllerData::KeyFor(action))
        return is_first ? Sprite() : GetKeyGuideIcon(key);
    const std::string device = has_gamepad ? "<Gamepad>" : "<Keyboard>";
    const BindingData* composite = nullptr;
    for (const BindingData& binding : found->bindings) {
        if (binding.isComposite) composite = &binding;
        if (!binding.EffectivePath().starts_with(device)) continue;
        if ((binding.name == "modifier") != is_first) continue;
        // On the keyboard, all keys of a composite binding share one picture.
        return GetKeyGuideIcon(binding.isPartOfComposite && !has_gamepad ? device + "/" + composite->name
                                                                         : binding.EffectivePath());
    }
    return {};
}

void KeyGuideController::ShowButtonsIn(Label& text) {
    text.findSprite = [](std::string_view number) {
        const auto guide = Guide();
        if (number.find('/') != number.npos) return guide ? guide->ActionIcon(number) : Sprite();
        const auto platform = PlatformManager::instance();
        const auto buttons =
            SolvaneActionsAssessor::GetIsControllerMode() && platform ? platform->IconKeyGuide() : nullptr;
        if (buttons) return buttons->GetSprite(std::string(number));
        static constexpr const char* actions[] = {"UICommon/Cancel", "UICommon/Decide", "UICommon/West",
                                                  "UICommon/North", "Main/Home"};
        const size_t place = number.size() == 1 ? size_t(number[0] - '0') : std::size(actions);
        return guide && place < std::size(actions) ? guide->ActionIcon(actions[place]) : Sprite();
    };
}

void KeyGuideController::OnFrame() {
    if (state_ == State::Shown && !_animationPlayer->isPlaying()) KeyGuideCellMove();
}

// Tries to fit all cells into the bar by moving the cells closer together or making them smaller. Returns
// false if the cells would become too small.
static bool Fits(LayoutGroup& row) {
    const float room = Rect::Of(*row.object().Parent())->ActualSize().x,
                length = Rect::Of(row.object())->ActualSize().x;
    constexpr float smallest = 0.8f;
    if (length <= room) return true;
    if (row.spacing > narrowestGap) {
        const float gaps = float(row.object().Children().size()) - 1;
        row.spacing = std::max(row.spacing - std::ceil((length - room) / gaps), narrowestGap);
        return true;
    }
    const float scale = room / length;
    row.transform().SetLocalScale(glm::vec3(scale < smallest ? 1 : scale));
    return scale >= smallest;
}

void KeyGuideController::KeyGuideCellMove() {
    SceneObject& row = _keyGuideCellParent->object();
    Rect* place = Rect::Of(row);
    if (row.Children().size() < 2 || Fits(*_keyGuideCellParent)) return;
    place->position.x -= _moveSpeed * Time::Delta();
    float first = Rect::Of(*row.Children().front())->ActualSize().x + _keyGuideCellParent->spacing;
    if (place->position.x > -first) return;
    // The first cell has left the bar. Move it behind the last one.
    place->position.x += first;
    row.Children().front()->SetSiblingIndex(int(row.Children().size()) - 1);
}

}
