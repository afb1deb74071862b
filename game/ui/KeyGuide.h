#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Label.h"
#include "engine/ui/SpriteAtlas.h"
#include "game/ui/KeyGuideType.h"
#include "game/ui/UISimpleAnimationPlayer.h"

namespace solvane {

// A button's picture: that of an input action, or of a key of its own.
struct KeyGuideActionData {
    std::string actionMapName = "UICommon";
    std::string actionName;
    std::string spriteName;
    bool useAction = true;
    FIELDS(KeyGuideActionData, actionMapName, actionName, spriteName, useAction)
};

// One cell of the bar; its label is in the string table "System".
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

// Which sprite shows the button of a binding.
struct KeyGuideImageData {
    std::string keyName;
    std::string imageName;
    FIELDS(KeyGuideImageData, keyName, imageName)
};

struct KeyGuideImageDataList {
    std::vector<KeyGuideImageData> keyGuideImageDatas;
    FIELDS(KeyGuideImageDataList, keyGuideImageDatas)
};

// On a button: the key, or the gamepad's button, that presses it, for who plays with these.
class KeyGuideImage final : public Behaviour {
public:
    // The object's own picture when it is not set.
    Ref<Image> _image;

    void SetSprite(Sprite sprite);
    // Which it shows the button of, such as "UICommon/Decide".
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
    // The button's text beside it, and where that begins without it.
    Ref<Label> text_;
    float textStart_ = 0;
    // Where it ends on its button, while it is too wide for that.
    std::optional<float> end_;
    // What it looks like to those who touch the screen.
    Sprite touchPanelSprite;
};

class KeyGuideCell final : public Behaviour {
public:
    Ref<SceneObject> _keyGuideImageRoot;
    Ref<Label> _label;

    // The pictures stand in its image root already.
    void Set(const KeyGuideData& data);
};

// The bar at the bottom of the screen that tells which key or button does what. One that is longer than the
// screen moves closer together, and runs through it if that isn't enough.
class KeyGuideController final : public Behaviour {
public:
    TemplateOf<KeyGuideCell> keyGuideCell;
    TemplateOf<Image> keyGuideImage;
    // The row of cells, in the area that it may fill.
    Ref<LayoutGroup> _keyGuideCellParent;
    Ref<UISimpleAnimationPlayer> _animationPlayer;
    // Units a second.
    float _moveSpeed = 128;

    Task<> Initialize();
    // Another guide comes once the present one has gone; `None` or a type without cells shows nothing.
    void Open(KeyGuideType type);
    void Close() { Open(KeyGuideType::None); }
    // The player begins or ends to write, when keys mean something else.
    void Refresh() {
        if (state_ == State::Shown) SetGuide(_type);
    }
    // Replaces the cells at once. Screens share guides, so inputs that do nothing on the present one are left
    // out.
    void SetGuide(KeyGuideType inType);
    // Of a binding's path.
    Sprite GetKeyGuideIcon(const std::string& keyName) const;
    // Of an action, such as "UICommon/Decide", as the player has it: a key, or a button of his gamepad. What
    // is held with it is "Main/TeamAttack1/modifier".
    Sprite ActionIcon(std::string_view action) const;
    // In texts they have numbers, as <sprite=0>, or the names of actions.
    static void ShowButtonsIn(Label& text);

protected:
    // Whatever was hidden with the interface comes back with it.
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
