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
// When the screen closes, it removes the record from SolvaneActionsAssessor by its key. Windows keep their
// record in `_controllerData`, which is removed automatically.
class ControllerData : public std::enable_shared_from_this<ControllerData> {
public:
    using ActionMapID = SolvaneActionsAssessor::ActionMapID;
    MEMBER_ENUM(
        UICommonType, Decide, Cancel, North, West, ChangeTabLeft, ChangeTabRight, Filter, Sort, Option,
        // Run on a press, and ten times a second while held.
        MoveUp, MoveDown, MoveRight, MoveLeft,
        // The same, but the UpdateMove ones repeat about 30 times a second.
        UpdateMoveUp, UpdateMoveDown, UpdateMoveRight, UpdateMoveLeft, MoveRightStickUp, MoveRightStickDown,
        MoveRightStickRight, MoveRightStickLeft,
        // The first four are stick values, for SetUICommonValueChange and SetUICommonCameraMoveValueChange.
        MoveX, MoveY, CameraMoveX, CameraMoveY, LeftStickPress, RightStickPress)

    // For playing in the field: keeps the action map on while neither gamepad nor keyboard drives menus.
    bool onlyConextController = false;
    // While this returns false, no bound action runs except that of Cancel, which makes its own checks.
    std::function<bool(const ControllerData&)> is_controll;

    static std::shared_ptr<ControllerData> New(KeyGuideType keyGuideType, std::string key = "",
                                               int priority = 0,
                                               ActionMapID actionMapID = ActionMapID::UICommon);

    // Binds an input to a button or to another action, in place of its earlier binding. The picture of the
    // input's key, if there is one, is on `keyGuideParent` or below it; by default that is the button.
    void SetUICommonButton(UICommonType type, Ref<CustomButton> button,
                           const SceneObject* keyGuideParent = nullptr);
    void SetUICommonAction(UICommonType type, Callback<> action, const SceneObject* keyGuideParent = nullptr);
    void SetKeyGuideImage(UICommonType type, const SceneObject* keyGuideParent);
    // For an action of any map, such as "Main/Take".
    void SetKeyGuideImage(const std::string& action, const SceneObject* keyGuideParent);
    void SetUICommonValueChange(UICommonType type, Callback<float> action);
    void SetUICommonCameraMoveValueChange(UICommonType type, Callback<float> action);
    // Binds an input to leave the text field that is being edited. `next` is selected then, unless it is a
    // text field.
    void SetUIDecideTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    void SetUICancelTmpInputAction(UICommonType type, Ref<SceneObject> next = {});
    void OnDecideTmpInput(const Ref<SceneObject>& next = {});
    void OnCancelTmpInput(const Ref<SceneObject>& next = {});
    void SetCheckControll(std::function<bool(const ControllerData&)> check) {
        is_controll = std::move(check);
    }

    // The directions move the cursor through the list, and Decide uses the element under the cursor.
    // SetMainUIListControllerData doesn't bind Decide.
    void SetListControllerData(std::shared_ptr<ListControllerData> list);
    void SetMainUIListControllerData(std::shared_ptr<ListControllerData> list);
    void SetScrollController(std::shared_ptr<ScrollControllerSetting> scroll) {
        scrollController = std::move(scroll);
    }
    void SetTabs(const Ref<CommonTabBar>& tabs);
    // The directions scroll the area while they are held: left and right if it is horizontal, else up and
    // down.
    void SetScrollArea(const Ref<ScrollView>& area);
    // The right stick scrolls the area up and down, for screens that use the directions for something else.
    void SetStickScrollArea(const Ref<ScrollView>& area);
    void SetTextController(std::shared_ptr<TextControllerSetting> text) {
        textControllerSetting = std::move(text);
    }
    // While the player types in the field, no other input counts.
    void AddInputField(Ref<TextInput> field);
    bool IsTyping() const;

    // Raised when the gamepad or keyboard begins or stops to drive the screen. Either event may be raised
    // several times in a row.
    void AddOnControllerEvent(Callback<> listener) { OnControllerEvent.Add(std::move(listener)); }
    void RemoveOnControllerEvent(const Callback<>& listener) { OnControllerEvent.Remove(listener); }
    void AddOffControllerEvent(Callback<> listener) { OffControllerEvent.Add(std::move(listener)); }
    void RemoveOffControllerEvent(const Callback<>& listener) { OffControllerEvent.Remove(listener); }
    void ChangeKeyGuide(KeyGuideType type);
    // Set this while Decide does something else than the key guide's text for this screen says. The guide
    // then shows a general text for Decide.
    void SetDecidesElse(bool decidesElse);
    bool DecidesElse() const { return decidesElse_; }

    // Registers the record with SolvaneActionsAssessor, in place of an older one with the same key.
    void SetFinished();
    void ExcludeExceptSpecifiedData(bool removeOnly = false);

    // For SolvaneActionsAssessor and other classes that manage the input.
    void OnController();
    void OffController(bool hideKeyGuide = true);
    // Directions that are held now count only after their stick was released.
    void IgnoreHeldDirections();
    void OnActionMap();
    void RemoveController();
    void Update();
    // Updates the pictures of keys on the buttons, after the player has changed to another device.
    void ShowKeys() const;
    // Updates the pictures of Cancel's key, and the key guide.
    void RefreshKeyGuide() const;
    // The picture of Decide's key on a button; may be none.
    Ref<KeyGuideImage> DecidePicture() const;
    // The key for a gamepad button that has none in the action map; null for all other actions.
    static const char* KeyFor(std::string_view action);
    bool IsOn() const { return on_; }
    // True while actions run because an input is held, rather than newly pressed.
    bool IsRepeating() const { return repeats_; }

    // Whether an action of the map "UICommon" does anything here.
    bool Hears(std::string_view action) const;
    bool IsBound(UICommonType type) const;
    // The button that Decide presses; none if Decide is bound to something else.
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
    // -1 without a list, or if the list is empty.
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
    // Receives the common inputs. Made anew each time the record takes charge.
    Own<Layer> ui_common_actions;
    Callback<const std::string&> typing_, typed_;
    int64_t typingSince_ = 0;
    bool on_ = false;
    bool repeats_ = false;
    bool decidesElse_ = false;
};

}
