#pragma once

#include "game/input/SolvaneActionsAssessor.h"
#include "game/input/UICommonActions.h"
#include "game/ui/KeyGuideType.h"

namespace engine {
class ScrollView;
class TextInput;
}

namespace solvane {

class CommonTabBar;
class CustomButton;
class KeyGuideImage;
class ListControllerData;
class ScrollControllerSetting;
class TabControllerSetting;
class TextControllerSetting;

// How the gamepad and keyboard drive a screen or window while it is the topmost one:
//
//     auto data = ControllerData::New(KeyGuideType::Inventory, "Inventory");
//     data->SetUICommonButton(UICommonType::Decide, _useButton);
//     data->SetUICommonAction(UICommonType::Cancel, {this, &Inventory::Back});
//     data->SetFinished();
//
// Closing, the screen removes it from the SolvaneActionsAssessor by its name. Windows keep it as their
// `_controllerData`, which does so by itself.
class ControllerData : public std::enable_shared_from_this<ControllerData> {
public:
    using ActionMapID = SolvaneActionsAssessor::ActionMapID;
    MEMBER_ENUM(
        UICommonType, Decide, Cancel, North, West, ChangeTabLeft, ChangeTabRight, Filter, Sort, Option,
        // Once a press, and in steps while held.
        MoveUp, MoveDown, MoveRight, MoveLeft,
        // The same, but nearly every frame while held.
        UpdateMoveUp, UpdateMoveDown, UpdateMoveRight, UpdateMoveLeft, MoveRightStickUp, MoveRightStickDown,
        MoveRightStickRight, MoveRightStickLeft,
        // With the sticks' values, through SetUICommonValueChange and SetUICommonCameraMoveValueChange.
        MoveX, MoveY, CameraMoveX, CameraMoveY, LeftStickPress, RightStickPress)

    // Keeps its action map on also while neither gamepad nor keyboard drives menus: for play in the field.
    bool onlyConextController = false;
    // While it answers false, the bound inputs do nothing but the way back, which knows what it waits for.
    std::function<bool(const ControllerData&)> is_controll;

    static std::shared_ptr<ControllerData> New(KeyGuideType keyGuideType, std::string key = "",
                                               int priority = 0,
                                               ActionMapID actionMapID = ActionMapID::UICommon);

    // An input presses a button, or does something else; the latest binding holds. The input's picture, if
    // there is one, stands at or below `keyGuideParent`, or the button.
    void SetUICommonButton(UICommonType type, Ref<CustomButton> button,
                           const SceneObject* keyGuideParent = nullptr);
    void SetUICommonAction(UICommonType type, Callback<> action, const SceneObject* keyGuideParent = nullptr);
    void SetKeyGuideImage(UICommonType type, const SceneObject* keyGuideParent);
    // Of any action, by its map and name.
    void SetKeyGuideImage(const std::string& action, const SceneObject* keyGuideParent);
    void SetUICommonValueChange(UICommonType type, Callback<float> action);
    void SetUICommonCameraMoveValueChange(UICommonType type, Callback<float> action);
    // The input leaves the text field that is being edited, and selects this object.
    void SetUIDecideTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    void SetUICancelTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    void OnDecideTmpInput(const Ref<SceneObject>& next = {});
    void OnCancelTmpInput(const Ref<SceneObject>& next = {});
    void SetCheckControll(std::function<bool(const ControllerData&)> check) {
        is_controll = std::move(check);
    }

    // The directions walk the list and Decide uses its element; the main screens decide for themselves.
    void SetListControllerData(std::shared_ptr<ListControllerData> list);
    void SetMainUIListControllerData(std::shared_ptr<ListControllerData> list);
    void SetScrollController(std::shared_ptr<ScrollControllerSetting> scroll) {
        scrollController = std::move(scroll);
    }
    void SetTabs(const Ref<CommonTabBar>& tabs);
    // The directions in which it goes scroll it while they are held.
    void SetScrollArea(const Ref<ScrollView>& area);
    // So does the right stick, where the directions do something else.
    void SetStickScrollArea(const Ref<ScrollView>& area);
    void SetTextController(std::shared_ptr<TextControllerSetting> text) {
        textControllerSetting = std::move(text);
    }
    // While the player types in it, no other input counts.
    void AddInputField(Ref<TextInput> field);
    bool IsTyping() const;

    // These may run several times in a row.
    void AddOnControllerEvent(Callback<> listener) { OnControllerEvent.Add(std::move(listener)); }
    void RemoveOnControllerEvent(const Callback<>& listener) { OnControllerEvent.Remove(listener); }
    void AddOffControllerEvent(Callback<> listener) { OffControllerEvent.Add(std::move(listener)); }
    void RemoveOffControllerEvent(const Callback<>& listener) { OffControllerEvent.Remove(listener); }
    void ChangeKeyGuide(KeyGuideType type);
    // Decide does something else than the guide's own word for it says.
    void SetDecidesElse(bool decidesElse);
    bool DecidesElse() const { return decidesElse_; }

    // Registers the record, in place of an older one of its name.
    void SetFinished();
    void ExcludeExceptSpecifiedData(bool removeOnly = false);

    // The input owner's part.
    void OnController();
    void OffController(bool hideKeyGuide = true);
    // Directions that are held now count only after their stick was released.
    void IgnoreHeldDirections();
    void OnActionMap();
    void RemoveController();
    void Update();
    // Of the buttons' keys, as the player has them now.
    void ShowKeys() const;
    // Also in the guide.
    void TellKeys() const;
    // On what Decide presses; may be none.
    Ref<KeyGuideImage> DecidePicture() const;
    // The action map has no keys for some buttons of a gamepad; none for all others.
    static const char* KeyFor(std::string_view action);
    bool IsOn() const { return on_; }
    // Whether an input does something once more because it is held.
    bool IsRepeating() const { return repeats_; }

    // Whether an action of the map "UICommon" does anything here.
    bool Hears(std::string_view action) const;
    bool IsBound(UICommonType type) const;
    // What Decide presses, if it is a button.
    const Ref<CustomButton>& DecideButton() const { return decideButton; }
    // Whether the directions walk something already.
    bool HasCursor() const {
        return scrollController || listControllData ||
               (IsBound(UICommonType::MoveUp) && IsBound(UICommonType::MoveRight));
    }
    KeyGuideType KeyGuideType_() const { return keyGuideType; }
    const std::shared_ptr<ListControllerData>& ListControllData() const { return listControllData; }
    const std::string& GetKey() const { return key; }
    int GetPriority() const { return priority; }
    // -1 without a list.
    int GetControllDataCurrentIndex() const;

private:
    class Layer;
    ControllerData(ActionMapID actionMapID, KeyGuideType keyGuideType, std::string key, int priority);
    void HearFields(bool hear);

    const ActionMapID actionMapID;
    KeyGuideType keyGuideType;
    const std::string key;
    const int priority;
    Event<> OnControllerEvent, OffControllerEvent;
    std::shared_ptr<ScrollControllerSetting> scrollController;
    std::shared_ptr<ListControllerData> listControllData;
    Own<TabControllerSetting> tabs;
    std::shared_ptr<TextControllerSetting> textControllerSetting;
    std::vector<Ref<TextInput>> inputFields;
    Ref<CustomButton> decideButton;
    const std::shared_ptr<UICommonActions::Callbacks> uiCommonActionCallBacks;
    std::vector<Ref<KeyGuideImage>> buttonKeyGuides;
    // Hears the common inputs; a new one each time the record takes charge.
    Own<Layer> ui_common_actions;
    Callback<const std::string&> typing_, typed_;
    int64_t typingSince_ = 0;
    bool on_ = false;
    bool repeats_ = false;
    bool decidesElse_ = false;
};

}
