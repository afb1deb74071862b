#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/KeyGuideType.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// The picture of a key or button. If `useAction` is set, the picture shows the key for the input action
// `actionName`. Otherwise the picture shows the key with the binding path `spriteName`.
struct KeyGuideActionData {
    std::string actionMapName = "UICommon";
    std::string actionName;
    std::string spriteName;
    bool useAction = true;
    FIELDS(KeyGuideActionData, actionMapName, actionName, spriteName, useAction)
};

// One cell of the key guide. Its label is a text of the string table "System".
struct KeyGuideData {
    std::vector<KeyGuideActionData> keyGuideActionDatas;
    std::string keyGuidTextKey;
    FIELDS(KeyGuideData, keyGuideActionDatas, keyGuidTextKey)
};

struct KeyGuideSetData {
    KeyGuideType type = KeyGuideType::None;
    std::vector<KeyGuideData> keyGuideDatas;
    FIELDS(KeyGuideSetData, type, keyGuideDatas)
};

struct KeyGuideSetDataList {
    std::vector<KeyGuideSetData> keyGuideDatas;
    FIELDS(KeyGuideSetDataList, keyGuideDatas)
};

// The sprite `imageName` shows the key or button with the binding path `keyName`.
struct KeyGuideImageData {
    std::string keyName;
    std::string imageName;
    FIELDS(KeyGuideImageData, keyName, imageName)
};

struct KeyGuideImageDataList {
    std::vector<KeyGuideImageData> keyGuideImageDatas;
    FIELDS(KeyGuideImageDataList, keyGuideImageDatas)
};

// An image on an on-screen button. While the player uses a keyboard or gamepad, the image shows which key or
// gamepad button triggers the on-screen button.
class KeyGuideImage final : public Behaviour {
public:
    // By default the Image of the same object.
    Ref<Image> _image;

    void SetSprite(Sprite sprite);
    // Sets the input action whose key or button is shown, such as "UICommon/Decide".
    void SetAction(std::string action) { action_ = std::move(action); }
    const std::string& Action() const { return action_; }
    void Show();

protected:
    void OnCreate() override;
    void OnEnable() override { Show(); }
    void OnFrame() override;
    void OnDisable() override;

private:
    void StayInside();
    void Return();

    std::string action_;
    // The button's text beside the image, and where that text begins while no image is shown.
    Ref<Label> text_;
    float textStart_ = 0;
    // Where the image's right end was before StayInside moved the image to the right. Empty if the image
    // wasn't moved.
    std::optional<float> usualRightEnd_;
    // The image for players who use the touch screen.
    Sprite touchPanelSprite;
};

class KeyGuideCell final : public Behaviour {
public:
    Ref<SceneObject> _keyGuideImageRoot;
    Ref<Label> _label;

    // Sets the label to a text of the string table "System". The pictures are added to `_keyGuideImageRoot`
    // separately.
    void Set(const std::string& key);
};

// The bar at the bottom of the screen that shows which key or button does what. If the bar is too long for
// the screen, its cells move closer together and then become smaller; if that isn't enough, it scrolls.
class KeyGuideController final : public Behaviour {
public:
    TemplateOf<KeyGuideCell> keyGuideCell;
    TemplateOf<Image> keyGuideImage;
    // The row of cells. If it is too long for its parent, it scrolls.
    Ref<LayoutGroup> _keyGuideCellParent;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Scroll speed in units per second.
    float _moveSpeed = 128;

    Task<> Initialize();
    // Shows another guide, after the current one has disappeared. For `None` or a type without cells, the bar
    // is hidden.
    void Open(KeyGuideType type);
    void Close() { Open(KeyGuideType::None); }
    // Call this when keys change their meaning, for example when the player starts or stops typing.
    void Refresh() {
        if (state_ == State::Shown) SetGuide(_type);
    }
    // Shows the inputs of `inType` immediately, without waiting for the current guide to disappear. Leaves
    // out inputs that do nothing on the current screen.
    void SetGuide(KeyGuideType inType);
    // The picture for the path of a binding, such as "<Keyboard>/escape".
    Sprite GetKeyGuideIcon(const std::string& keyName) const;
    // The picture of the key or gamepad button that triggers an action, such as "UICommon/Decide". If two
    // buttons must be pressed together, "/modifier" stands for the first one, as in
    // "Main/TeamAttack1/modifier".
    Sprite ActionIcon(std::string_view action) const;
    // Lets a label show pictures of buttons within its text. The text names them by number, as in <sprite=0>,
    // or by action.
    static void ShowButtonsIn(Label& text);

protected:
    // If the user interface was hidden while a guide was shown, show the guide again together with the
    // interface.
    void OnEnable() override {
        if (std::exchange(state_, State::Hidden) != State::Hidden) Show();
    }
    void OnFrame() override;

private:
    enum class State : uint8_t { Hidden, Shown, Closing };
    void Show();
    void KeyGuideCellMove();

    std::shared_ptr<const KeyGuideSetDataList> _keyGuideSetDataList;
    std::shared_ptr<const KeyGuideImageDataList> _keyGuideImageDataList;
    std::shared_ptr<const SpriteAtlas> icons_;
    KeyGuideType _type = KeyGuideType::None;
    KeyGuideType _nextType = KeyGuideType::None;
    State state_ = State::Hidden;
};

}
