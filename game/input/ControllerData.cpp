/*
 * Connects the gamepad and keyboard to the callbacks that a screen has bound. The Set functions
 * store the bindings in a shared Callbacks object; OnController creates a Layer that forwards
 * input actions to the same object, so a later change of a binding takes effect at once. Update
 * must run each frame, because it drives the repeats of held directions and polls the extra keys.
 * OnController and OffController also switch the list, the scrolling, the text fields and the key
 * guide. Typing in a registered text field turns the action map off until the typing ends.
 */
#include "game/input/ControllerData.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "game/core/UIManager.h"
#include "game/input/ListControllerData.h"
#include "game/input/ScrollControllerSetting.h"
#include "game/input/TabControllerSetting.h"
#include "game/input/TextControllerSetting.h"
#include "game/ui/KeyGuide.h"
#include "game/ui/SystemUI.h"

namespace solvane {
namespace {

using CommonSlots = UICommonActions::Callbacks;

// The callback for each UICommonType, in the order of the enumeration. Null for MoveX to CameraMoveY, whose
// callbacks get a value.
constexpr Callback<> CommonSlots::* commonSlots[] = {
    &CommonSlots::_pushDecideButtonAction,
    &CommonSlots::_pushCancelButtonAction,
    &CommonSlots::_pushNorthButtonAction,
    &CommonSlots::_pushWestButtonAction,
    &CommonSlots::_pushChangeTabLeftButtonAction,
    &CommonSlots::_pushChangeTabRightButtonAction,
    &CommonSlots::_pushFilterButtonAction,
    &CommonSlots::_pushSortButtonAction,
    &CommonSlots::_pushOptionButtonAction,
    &CommonSlots::_moveUpAction,
    &CommonSlots::_moveDownAction,
    &CommonSlots::_moveRightAction,
    &CommonSlots::_moveLeftAction,
    &CommonSlots::_moveUpdateUpAction,
    &CommonSlots::_moveUpdateDownAction,
    &CommonSlots::_moveUpdateRightAction,
    &CommonSlots::_moveUpdateLeftAction,
    &CommonSlots::_moveRightStickUpAction,
    &CommonSlots::_moveRightStickDownAction,
    &CommonSlots::_moveRightStickRightAction,
    &CommonSlots::_moveRightStickLeftAction,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    &CommonSlots::_leftStickPressAction,
    &CommonSlots::_rightStickPressAction,
};

// Keyboard keys for the actions that the action map binds only to gamepad buttons.
constexpr std::pair<const char*, ControllerData::UICommonType> keysForButtons[] = {
    {"<Keyboard>/u", ControllerData::UICommonType::North},
    {"<Keyboard>/k", ControllerData::UICommonType::West},
    {"<Keyboard>/n", ControllerData::UICommonType::LeftStickPress},
    {"<Keyboard>/m", ControllerData::UICommonType::RightStickPress}};

}

// Forwards the actions of the input map "UICommon" to the callbacks that the screen has bound. This class is
// an Object, so its memory stays valid until a press has been handled, even if the press closes the screen.
class ControllerData::Layer final : public Object, public SolvaneActions::IUICommonActions {
public:
    explicit Layer(std::shared_ptr<UICommonActions::Callbacks> callbacks) : owner_(std::move(callbacks)) {}
    void MoveUpdate(float deltaTime) { owner_.MoveUpdate(deltaTime); }
    void IgnoreHeldDirections(InputActions& actions) {
        // The pairs contain references to the flags, so assigning to isIgnored changes the members
        // of this Layer.
        for (auto& [name, isIgnored] : {std::pair<const char*, bool&>("UICommon/Move", ignoresMove_),
                                        {"UICommon/CameraMove", ignoresCameraMove_}}) {
            InputAction& stick = *actions.Find(name);
            // Set the flag before AcceptHeld, so that a move reported during that call is dropped
            // if the stick is held.
            isIgnored = true;
            // Update the result of IsPressed, which is outdated if the action map was off until this frame.
            stick.AcceptHeld();
            // A stick at rest must not stay ignored, or the bookkeeping would no longer match its
            // state.
            isIgnored = stick.IsPressed();
        }
    }

private:
    using Slot = Callback<> UICommonActions::Callbacks::*;
    // Reacts to the performed phase of an action, so that one press doesn't run the callback again
    // when it starts or ends. The slot is read at the time of the press, which makes a replaced
    // binding work immediately.
    void Push(const ActionContext& context, Slot slot) {
        if (context.Performed() && CustomButton::InputEnabled()) (owner_.callbacks().*slot)();
    }

    using All = UICommonActions::Callbacks;
    using Context = ActionContext;
    void OnDecide(const Context& c) override { Push(c, &All::_pushDecideButtonAction); }
    void OnCancel(const Context& c) override { Push(c, &All::_pushCancelButtonAction); }
    void OnChangeTabLeft(const Context& c) override { Push(c, &All::_pushChangeTabLeftButtonAction); }
    void OnChangeTabRight(const Context& c) override { Push(c, &All::_pushChangeTabRightButtonAction); }
    void OnFilter(const Context& c) override { Push(c, &All::_pushFilterButtonAction); }
    void OnSort(const Context& c) override { Push(c, &All::_pushSortButtonAction); }
    void OnSortAscAndDes(const Context& c) override { Push(c, &All::_pushSortAscAndDesButtonAction); }
    void OnNorth(const Context& c) override { Push(c, &All::_pushNorthButtonAction); }
    void OnWest(const Context& c) override { Push(c, &All::_pushWestButtonAction); }
    void OnOption(const Context& c) override { Push(c, &All::_pushOptionButtonAction); }
    void OnLeftStickPress(const Context& c) override { Push(c, &All::_leftStickPressAction); }
    void OnRightStickPress(const Context& c) override { Push(c, &All::_rightStickPressAction); }
    // Tests and updates the flag in one step. While the stick is still held, the flag stays true
    // and the move is dropped. The first event after the release clears it, and that event is
    // already forwarded, so the receiver learns that the stick is released. From then on the flag
    // stays false until IgnoreHeldDirections sets it again.
    static bool IsIgnored(bool& isIgnored, const Context& c) {
        return isIgnored = isIgnored && c.action.IsPressed();
    }
    void OnMove(const Context& c) override {
        if (IsIgnored(ignoresMove_, c)) return;
        owner_.MoveX(c.value.x);
        owner_.MoveY(c.value.y);
    }
    void OnCameraMove(const Context& c) override {
        if (IsIgnored(ignoresCameraMove_, c)) return;
        owner_.CameraMoveX(c.value.x);
        owner_.CameraMoveY(c.value.y);
    }

    UICommonActions owner_;
    bool ignoresMove_ = false, ignoresCameraMove_ = false;
};

ControllerData::ControllerData(ActionMapID actionMapID, KeyGuideType keyGuideType, std::string key,
                               int priority)
    : actionMapID(actionMapID), keyGuideType(keyGuideType), key(std::move(key)), priority(priority),
      uiCommonActionCallBacks(std::make_shared<UICommonActions::Callbacks>()) {}

std::shared_ptr<ControllerData> ControllerData::New(KeyGuideType keyGuideType, std::string key, int priority,
                                                    ActionMapID actionMapID) {
    // The constructor is private, so std::make_shared can't call it. The object must belong to a
    // shared_ptr, because SetUICommonAction and SetFinished use weak_from_this and
    // shared_from_this.
    return std::shared_ptr<ControllerData>(
        new ControllerData(actionMapID, keyGuideType, std::move(key), priority));
}

void ControllerData::SetUICommonButton(UICommonType type, Ref<CustomButton> button,
                                       const SceneObject* keyGuideParent) {
    // A null button leaves the earlier binding of the input unchanged.
    if (!button) return;
    SetUICommonAction(type, {button.Get(), &CustomButton::ClickEventController},
                      keyGuideParent ? keyGuideParent : &button->object());
    // This must follow SetUICommonAction, which resets decideButton when it binds Decide.
    if (type == UICommonType::Decide) decideButton = button;
}

void ControllerData::SetUICommonAction(UICommonType type, Callback<> action,
                                       const SceneObject* keyGuideParent) {
    if (type == UICommonType::Decide) decideButton = nullptr;
    // The enumerator is the index into commonSlots, so the table and UICommonType must change
    // together. For MoveX to CameraMoveY the slot is null, and this function sets just the image
    // of the key.
    const auto slot = commonSlots[size_t(type)];
    // Store an empty action as null instead of wrapping it, because a wrapper would make IsBound
    // and IsListeningTo report the input as bound.
    if (slot && !action)
        (*uiCommonActionCallBacks).*slot = nullptr;
    else if (slot)
        (*uiCommonActionCallBacks).*slot = [self = weak_from_this(), type, action = std::move(action)] {
            // The callback holds a weak pointer, since a shared one would form a cycle: this
            // object owns the callbacks, and they would own this object. Locking it also keeps the
            // ControllerData alive until the action returns, even if the action closes the screen.
            auto data = self.lock();
            if (data && (type == UICommonType::Cancel || !data->is_controll || data->is_controll(*data)))
                action();
        };
    SetKeyGuideImage(type, keyGuideParent);
}

bool ControllerData::IsBound(UICommonType type) const {
    // The result is false for MoveX to CameraMoveY even if they have callbacks, because those are
    // stored outside the table.
    const auto slot = commonSlots[size_t(type)];
    return slot && (*uiCommonActionCallBacks).*slot;
}

bool ControllerData::IsListeningTo(std::string_view action) const {
    using enum UICommonType;
    const CommonSlots& all = *uiCommonActionCallBacks;
    auto any = [&all](UICommonType first, UICommonType last) {
        return std::any_of(commonSlots + int(first), commonSlots + int(last) + 1,
                           [&all](auto slot) { return slot && all.*slot; });
    };
    // This tests a range of the enumeration: the eight values from MoveUp to UpdateMoveLeft must
    // stay adjacent. The same holds for the four MoveRightStick values below.
    if (action == "Move") return any(MoveUp, UpdateMoveLeft) || all._moveXAction || all._moveYAction;
    if (action == "CameraMove")
        return any(MoveRightStickUp, MoveRightStickLeft) || all._cameraMoveXAction || all._cameraMoveYAction;
    // The other actions have the same names as their enumerators. For example, "North" tests the
    // one slot of North, while an unknown name gives null and so false.
    const int64_t* type = NamesOfEnum(Decide).ValueOf(action);
    return type && any(UICommonType(*type), UICommonType(*type));
}

void ControllerData::SetKeyGuideImage(UICommonType type, const SceneObject* keyGuideParent) {
    SetKeyGuideImage("UICommon/" + EnumName(type), keyGuideParent);
}

void ControllerData::SetKeyGuideImage(const std::string& action, const SceneObject* keyGuideParent) {
    auto image = keyGuideParent ? keyGuideParent->GetInChildren<KeyGuideImage>(true) : nullptr;
    if (!image) return;
    image->SetAction(action);
    image->Show();
    // Remember the image, so that ShowKeys and RefreshKeyGuide can update it later.
    buttonKeyGuides.push_back(image);
}

void ControllerData::SetUICommonValueChange(UICommonType type, Callback<float> action) {
    // Types other than MoveX and MoveY are ignored.
    if (type == UICommonType::MoveX) uiCommonActionCallBacks->_moveXAction = std::move(action);
    if (type == UICommonType::MoveY) uiCommonActionCallBacks->_moveYAction = std::move(action);
}

void ControllerData::SetUICommonCameraMoveValueChange(UICommonType type, Callback<float> action) {
    if (type == UICommonType::CameraMoveX) uiCommonActionCallBacks->_cameraMoveXAction = std::move(action);
    if (type == UICommonType::CameraMoveY) uiCommonActionCallBacks->_cameraMoveYAction = std::move(action);
}

void ControllerData::SetUIDecideTmpInputAction(UICommonType type, Ref<SceneObject> next) {
    // Capturing `this` works here because the wrapper made by SetUICommonAction holds a shared_ptr
    // to this object while the action runs.
    SetUICommonAction(type, [this, next = std::move(next)] { OnDecideTmpInput(next); });
}

void ControllerData::SetUICancelTmpInputAction(UICommonType type, Ref<SceneObject> next) {
    SetUICommonAction(type, [this, next = std::move(next)] { OnCancelTmpInput(next); });
}

void ControllerData::OnDecideTmpInput(const Ref<SceneObject>& next) {
    Selection::Select(next && !next->Get<TextInput>() ? next.Get() : nullptr);
}

void ControllerData::OnCancelTmpInput(const Ref<SceneObject>& next) {
    // Backspace deletes a character of the text, so it must not end the typing.
    if (!Input::IsPressed("<Keyboard>/backspace")) OnDecideTmpInput(next);
}

void ControllerData::SetListControllerData(std::shared_ptr<ListControllerData> list) {
    // The lambda copies the pointer, so `list` is still valid for the next line, which moves it
    // away.
    SetUICommonAction(UICommonType::Decide, [list] { list->Select(); });
    SetMainUIListControllerData(std::move(list));
}

void ControllerData::SetMainUIListControllerData(std::shared_ptr<ListControllerData> list) {
    SetUICommonAction(UICommonType::MoveUp, [list] { list->SelectUp(); });
    SetUICommonAction(UICommonType::MoveDown, [list] { list->SelectDown(); });
    SetUICommonAction(UICommonType::MoveRight, [list] { list->SelectRight(); });
    SetUICommonAction(UICommonType::MoveLeft, [list] { list->SelectLeft(); });
    listControllData = std::move(list);
}

void ControllerData::SetTabs(const Ref<CommonTabBar>& bar) {
    tabs = Make<TabControllerSetting>(bar);
    const auto step = [&](UICommonType type, int by) {
        // The callback outlives this function, so it copies the pointer and `by`. The helper
        // `step` may capture by reference, because it is called only in this function.
        SetUICommonAction(type, {tabs.Get(), [turned = tabs.Get(), by] { turned->MoveTab(by); }});
    };
    step(UICommonType::ChangeTabLeft, -1);
    step(UICommonType::ChangeTabRight, 1);
}

static void Scroll(ScrollView& area, glm::vec2 by) {
    // Clamping keeps the offset between 0 and MaxOffset on both axes. With a maximum of 100, an
    // offset of 90 and a step of 24, the result is 100 rather than 114.
    area.SetOffset(glm::clamp(area.Offset() + by, glm::vec2(0), area.MaxOffset()));
}

void ControllerData::SetScrollArea(const Ref<ScrollView>& area) {
    const auto scroll = [&](UICommonType type, glm::vec2 step) {
        SetUICommonAction(type, {area.Get(), [area, step] { Scroll(*area, step); }});
    };
    // The UpdateMove actions repeat about 30 times a second, so holding a direction scrolls about
    // 720 units a second.
    constexpr float step = 24;
    if (area->horizontal) {
        scroll(UICommonType::UpdateMoveLeft, {-step, 0});
        scroll(UICommonType::UpdateMoveRight, {step, 0});
    } else {
        scroll(UICommonType::UpdateMoveUp, {0, -step});
        scroll(UICommonType::UpdateMoveDown, {0, step});
    }
}

void ControllerData::SetStickScrollArea(const Ref<ScrollView>& area) {
    // The step is a fraction of the scroll range, so five steps cross the whole area, however long
    // it is. With a maximum of 500, each step is 100. The maximum is read again at each step, so
    // content that was added later is included.
    constexpr float step = 0.2f;
    for (const auto& [type, part] :
         {std::pair(UICommonType::MoveRightStickUp, -step), {UICommonType::MoveRightStickDown, step}})
        SetUICommonAction(type, {area.Get(), [area, part] { Scroll(*area, part * area->MaxOffset()); }});
}

int ControllerData::GetControllDataCurrentIndex() const {
    return listControllData && listControllData->GetCellCount() > 0 ? listControllData->GetCurrentIndex()
                                                                    : -1;
}

void ControllerData::ChangeKeyGuide(KeyGuideType type) {
    keyGuideType = type;
    // Without control of the screen, the type is just stored, and OnController opens the guide
    // with it later.
    if (auto ui = UIManager::instance(); ui && on_) ui->OpenKeyGuide(type);
}

void ControllerData::SetDecidesElse(bool decidesElse) {
    // std::exchange stores the new value in any case, but returns the old one, so the guide is
    // refreshed only if the value has changed.
    if (std::exchange(decidesElse_, decidesElse) != decidesElse && on_) RefreshKeyGuide();
}

void ControllerData::SetFinished() {
    if (auto owner = SolvaneActionsAssessor::instance()) owner->SetCurrentControllerData(shared_from_this());
}

void ControllerData::ExcludeExceptSpecifiedData(bool removeOnly) {
    if (auto owner = SolvaneActionsAssessor::instance()) owner->ExcludeExceptSpecifiedData(key, removeOnly);
}

void ControllerData::OnActionMap() {
    if (auto owner = SolvaneActionsAssessor::instance()) owner->UpdateActionMap();
}

// Takes control of the screen. This may run again without OffController in between: the Layer is
// then replaced, and ListenToFields doesn't add its listeners twice.
void ControllerData::OnController() {
    auto owner = SolvaneActionsAssessor::instance();
    if (!owner) return;
    on_ = true;
    OnActionMap();
    ShowKeys();
    // A new Layer ignores no directions, so IgnoreHeldDirections has an effect only if it is
    // called after this.
    ui_common_actions = Make<Layer>(uiCommonActionCallBacks);
    owner->GetActions().UICommon.SetCallbacks(ui_common_actions);
    if (scrollController) scrollController->OnScrollController();
    if (listControllData) listControllData->OnController();
    if (textControllerSetting) textControllerSetting->OnController();
    // The key guide shows only actions that are bound, so open it after the setup above.
    if (auto ui = UIManager::instance()) ui->OpenKeyGuide(keyGuideType);
    // If one of the fields already has the focus, this turns the actions off again, so it must
    // come after OnActionMap.
    ListenToFields(true);
    OnControllerEvent.Raise();
}

void ControllerData::IgnoreHeldDirections() {
    // While on_ is true after OnController has finished, the Layer exists, so the pointer needs no
    // test of its own.
    if (on_)
        ui_common_actions->IgnoreHeldDirections(SolvaneActionsAssessor::instance()->GetActions().asset());
}

void ControllerData::OffController(bool hideKeyGuide) {
    // Clear this first, so that a listener of OffControllerEvent that calls ChangeKeyGuide or
    // SetDecidesElse doesn't open or refresh the guide for a screen without control.
    on_ = false;
    if (auto owner = SolvaneActionsAssessor::instance()) owner->RemoveActionMap(actionMapID);
    // With false, the key guide and the images on the buttons stay as they are; the rest is
    // switched off all the same.
    if (hideKeyGuide) {
        if (auto ui = UIManager::instance()) ui->CloseKeyGuide();
        ShowKeys();
    }
    if (scrollController) scrollController->OffSelectController();
    if (listControllData) listControllData->OffController();
    if (textControllerSetting) textControllerSetting->OffController();
    ListenToFields(false);
    OffControllerEvent.Raise();
}

void ControllerData::AddInputField(Ref<TextInput> field) {
    inputFields.push_back(std::move(field));
    // Calling this again for the fields that are already connected is harmless, because it removes
    // their listeners before adding them. If the screen is off, OnController connects the field
    // later.
    if (on_) ListenToFields(true);
}

bool ControllerData::IsTyping() const {
    // Test the focus first: without a focused field, a null entry in the list would otherwise
    // count as a match.
    return TextInput::Focused() && std::ranges::find(inputFields, TextInput::Focused()) != inputFields.end();
}

// Starts or stops listening to the text fields: while the player types in one of them, all actions are off.
void ControllerData::ListenToFields(bool hear) {
    // Create the listeners once and keep them, because Remove needs the same callbacks that Add
    // was given.
    if (!typingListener_) {
        typingListener_ = [self = weak_from_this()](const std::string&) {
            SolvaneActionsAssessor::instance()->DisableActionMap();
            if (auto data = self.lock()) {
                // Update compares this frame with the current one to recognize the press that
                // began the typing.
                data->typingSince_ = Time::Frame();
                data->RefreshKeyGuide();
            }
        };
        typedListener_ = [self = weak_from_this()](const std::string&) {
            // This is outside the test of `self`, so the actions come back after typing even if
            // the ControllerData no longer exists.
            SolvaneActionsAssessor::instance()->EnableActionMap();
            if (auto data = self.lock()) {
                data->OnActionMap();
                data->RefreshKeyGuide();
            }
        };
    }
    for (auto& field : inputFields) {
        if (!field) continue;
        // Removing first prevents duplicates when this function runs several times with `hear`
        // set.
        field->begun.Remove(typingListener_);
        field->finished.Remove(typedListener_);
        if (!hear) continue;
        field->begun.Add(typingListener_);
        field->finished.Add(typedListener_);
        // This field got the focus before the listener was added, so its `begun` event may have
        // passed unheard. Call the listener directly to turn the actions off.
        if (field == TextInput::Focused()) typingListener_("");
    }
}

// Disconnects just the text fields; it neither changes on_ nor raises OffControllerEvent.
void ControllerData::RemoveController() { ListenToFields(false); }

void ControllerData::Update() {
    // Callbacks that run inside MoveUpdate see IsRepeating() as true, which lets them tell a held
    // input from a new press.
    repeats_ = true;
    if (ui_common_actions) ui_common_actions->MoveUpdate(Time::Delta());
    repeats_ = false;
    auto owner = SolvaneActionsAssessor::instance();
    // The letters are polled here and run the same wrapped callbacks as the buttons, so
    // is_controll applies to them too. The test of `enabled` keeps a "u" typed into a text field
    // from triggering North, because the action map is off during typing.
    for (auto& [key, type] : keysForButtons)
        if (CustomButton::InputEnabled() && Input::WasPressed(key) &&
            owner->GetActions().asset().Find("UICommon/" + EnumName(type))->enabled)
            ((*uiCommonActionCallBacks).*commonSlots[size_t(type)])();
    // The gamepad's buttons end the typing too. Read the gamepad directly, because all actions are off while
    // the player types. Ignore the press that began the typing.
    bool leaves = Input::WasPressed("<Gamepad>/buttonSouth") || Input::WasPressed("<Gamepad>/buttonEast");
    // If a press starts the typing in frame 100, typingSince_ is 100 and the press is ignored in
    // that frame. A new press from frame 101 on ends the typing and leaves nothing selected.
    if (leaves && typingSince_ != Time::Frame() && IsTyping()) OnDecideTmpInput();
}

void ControllerData::ShowKeys() const {
    for (const auto& image : buttonKeyGuides)
        if (image) image->Show();
}

void ControllerData::RefreshKeyGuide() const {
    for (const auto& image : buttonKeyGuides)
        if (image && image->Action() == "UICommon/Cancel") image->Show();
    const auto ui = UIManager::instance();
    if (const auto guide = ui ? ui->SystemUI()->keyGuideController() : nullptr) guide->Refresh();
}

Ref<KeyGuideImage> ControllerData::DecidePicture() const {
    // The images are in the order in which they were set, so the first one wins if several show
    // Decide.
    const auto found = std::ranges::find_if(buttonKeyGuides, [](const Ref<KeyGuideImage>& image) {
        return image && image->Action() == "UICommon/Decide";
    });
    return found == buttonKeyGuides.end() ? nullptr : *found;
}

const char* ControllerData::KeyFor(std::string_view action) {
    // The name must include the action map: "UICommon/North" gives "<Keyboard>/u", but "North"
    // alone gives null.
    for (const auto& [key, type] : keysForButtons)
        if (action == "UICommon/" + EnumName(type)) return key;
    return nullptr;
}

}
