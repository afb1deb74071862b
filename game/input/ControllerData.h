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

// Binds the inputs of gamepad and keyboard to actions of a screen or window. The bindings work while that
// screen or window is the topmost one:
//
//     auto data = ControllerData::New(KeyGuideType::Inventory, "Inventory");
//     data->SetUICommonButton(UICommonType::Decide, _useButton);
//     data->SetUICommonAction(UICommonType::Cancel, {this, &Inventory::Back});
//     data->SetFinished();
//
// When the screen closes, it must remove this ControllerData from SolvaneActionsAssessor by the `key` that
// was passed to New, here "Inventory". Windows store their ControllerData in `_controllerData`, and remove it
// automatically.
class ControllerData : public std::enable_shared_from_this<ControllerData> {
public:
    using ActionMapID = SolvaneActionsAssessor::ActionMapID;
    MEMBER_ENUM(UICommonType, Decide, Cancel, North, West, ChangeTabLeft, ChangeTabRight, Filter, Sort,
                Option,
                // These actions run when their input is pressed, and ten times a second while it is held.
                MoveUp, MoveDown, MoveRight, MoveLeft,
                // These actions run when their input is pressed, and again while it is held: UpdateMove…
                // about 30 times a second, MoveRightStick… ten times a second.
                UpdateMoveUp, UpdateMoveDown, UpdateMoveRight, UpdateMoveLeft, MoveRightStickUp,
                MoveRightStickDown, MoveRightStickRight, MoveRightStickLeft,
                // MoveX to CameraMoveY are stick values, for SetUICommonValueChange and
                // SetUICommonCameraMoveValueChange.
                MoveX, MoveY, CameraMoveX, CameraMoveY, LeftStickPress, RightStickPress)

    // If true, the action map stays on without a gamepad. Set for the controls with which the player walks
    // through a field, but not for menus.
    bool onlyConextController = false;
    // While this returns false, only the action bound to Cancel and the callbacks for stick values run.
    std::function<bool(const ControllerData&)> is_controll;

    static std::shared_ptr<ControllerData> New(KeyGuideType keyGuideType, std::string key = "",
                                               int priority = 0,
                                               ActionMapID actionMapID = ActionMapID::UICommon);

    // Binds an input to a button or a function, and replaces the input's earlier binding. `keyGuideParent` is
    // the object that contains the image of the input's key; for SetUICommonButton, this is the button by
    // default.
    void SetUICommonButton(UICommonType type, Ref<CustomButton> button,
                           const SceneObject* keyGuideParent = nullptr);
    void SetUICommonAction(UICommonType type, Callback<> action, const SceneObject* keyGuideParent = nullptr);
    void SetKeyGuideImage(UICommonType type, const SceneObject* keyGuideParent);
    // Lets the image in `keyGuideParent` show the key of an action. `action` contains the action map and the
    // action's name, such as "Main/Take".
    void SetKeyGuideImage(const std::string& action, const SceneObject* keyGuideParent);
    void SetUICommonValueChange(UICommonType type, Callback<float> action);
    void SetUICommonCameraMoveValueChange(UICommonType type, Callback<float> action);
    // Binds an input to OnDecideTmpInput or OnCancelTmpInput.
    void SetUIDecideTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    void SetUICancelTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    // Both functions end the typing in a text field, and then select `next`. If `next` is a text field,
    // nothing is selected, because selecting the current text field again wouldn't end the typing.
    // OnCancelTmpInput does nothing while the backspace key is pressed, because this key deletes a character.
    void OnDecideTmpInput(const Ref<SceneObject>& next = {});
    void OnCancelTmpInput(const Ref<SceneObject>& next = {});
    void SetCheckControll(std::function<bool(const ControllerData&)> check) {
        is_controll = std::move(check);
    }

    // Binds the direction inputs (MoveUp and so on), which move the cursor through the list, and Decide,
    // which presses the element under the cursor. SetMainUIListControllerData binds only the directions.
    void SetListControllerData(std::shared_ptr<ListControllerData> list);
    void SetMainUIListControllerData(std::shared_ptr<ListControllerData> list);
    void SetScrollController(std::shared_ptr<ScrollControllerSetting> scroll) {
        scrollController = std::move(scroll);
    }
    void SetTabs(const Ref<CommonTabBar>& tabs);
    // Lets the direction inputs scroll the area while the player holds them: left and right if the area is
    // horizontal, else up and down.
    void SetScrollArea(const Ref<ScrollView>& area);
    // Lets the right stick scroll the area up and down, for screens that use the direction inputs for
    // something else.
    void SetStickScrollArea(const Ref<ScrollView>& area);
    void SetTextController(std::shared_ptr<TextControllerSetting> text) {
        textControllerSetting = std::move(text);
    }
    // While the player types in this field, all other inputs are off.
    void AddInputField(Ref<TextInput> field);
    bool IsTyping() const;

    // Raised when the gamepad or keyboard takes control of the screen, and when it loses control. Either
    // event may be raised several times in a row.
    void AddOnControllerEvent(Callback<> listener) { OnControllerEvent.Add(std::move(listener)); }
    void RemoveOnControllerEvent(const Callback<>& listener) { OnControllerEvent.Remove(listener); }
    void AddOffControllerEvent(Callback<> listener) { OffControllerEvent.Add(std::move(listener)); }
    void RemoveOffControllerEvent(const Callback<>& listener) { OffControllerEvent.Remove(listener); }
    void ChangeKeyGuide(KeyGuideType type);
    // Call this with true while the confirm button (Decide) does something that this screen's key guide
    // doesn't describe. The key guide then shows a general text for the button.
    void SetDecidesElse(bool decidesElse);
    bool DecidesElse() const { return decidesElse_; }

    // Call this when all inputs are bound. Registers this ControllerData with SolvaneActionsAssessor, in
    // place of an older one with the same key.
    void SetFinished();
    void ExcludeExceptSpecifiedData(bool removeOnly = false);

    // The functions below are for SolvaneActionsAssessor and other classes that manage the input.
    void OnController();
    void OffController(bool hideKeyGuide = true);
    // Ignores the directions that are held now. Each stick works again once the player has released it.
    void IgnoreHeldDirections();
    void OnActionMap();
    void RemoveController();
    void Update();
    // Updates the images of keys on the buttons, after the player has changed to another device.
    void ShowKeys() const;
    // Updates the key guide, and the images on buttons that show the key for Cancel.
    void RefreshKeyGuide() const;
    // The image on a button that shows the key for Decide; null if no button has such an image.
    Ref<KeyGuideImage> DecidePicture() const;
    // The keyboard's key for an action that the action map binds only to a gamepad button; null for all
    // others.
    static const char* KeyFor(std::string_view action);
    bool IsOn() const { return on_; }
    // True while actions run because an input is held, rather than newly pressed.
    bool IsRepeating() const { return repeats_; }

    // Whether this screen has bound a callback to `action`, an action of the input map "UICommon" such as
    // "Move".
    bool IsListeningTo(std::string_view action) const;
    bool IsBound(UICommonType type) const;
    // The button that Decide presses; null if Decide isn't bound to a button.
    const Ref<CustomButton>& DecideButton() const { return decideButton; }
    // Whether the directions are already bound to move a cursor.
    bool HasCursor() const {
        return scrollController || listControllData ||
               (IsBound(UICommonType::MoveUp) && IsBound(UICommonType::MoveRight));
    }
    KeyGuideType KeyGuideType_() const { return keyGuideType; }
    const std::shared_ptr<ListControllerData>& ListControllData() const { return listControllData; }
    const std::string& GetKey() const { return key; }
    int GetPriority() const { return priority; }
    ActionMapID GetActionMapID() const { return actionMapID; }
    // The index of the list's element that has the cursor; -1 if there is no list, or an empty one.
    int GetControllDataCurrentIndex() const;

private:
    class Layer;
    ControllerData(ActionMapID actionMapID, KeyGuideType keyGuideType, std::string key, int priority);
    void ListenToFields(bool hear);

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
    // Receives the actions of the input map "UICommon". Null until the first call of OnController.
    Own<Layer> ui_common_actions;
    Callback<const std::string&> typingListener_, typedListener_;
    int64_t typingSince_ = 0;
    bool on_ = false;
    bool repeats_ = false;
    bool decidesElse_ = false;
};

}
