/*
 * Decides which screen gets the player's input and which action map is on. Screens put their
 * ControllerData into one list, the entry that wins by priority becomes currentData, and
 * SwitchCurrent turns it on or off to suit the device in use. OnFrame watches for a change of
 * device and then updates the current screen. Calls into a screen may change currentData, so
 * several methods work on their own shared_ptr to it.
 */
#include "game/input/SolvaneActionsAssessor.h"

#include "engine/core/Ranges.h"
#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "engine/ui/TextInput.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/input/ControllerData.h"

namespace solvane {
namespace {

// After OnCreate the log keeps this length, since UpdateActionMap adds one entry and drops one.
// GetLog therefore takes 0 to 4.
constexpr size_t keptMaps = 5;

}

void SolvaneActionsAssessor::OnCreate() {
    SingletonBehaviour::OnCreate();
    current_gamepad = Input::HasGamepad();
    actions = std::make_unique<SolvaneActions>();
    actions->UI.SetCallbacks(Ref<SolvaneActions::IUIActions>(this, this));
    // The log must be filled before SetCurrentActionMap, which leads to the pop_back in
    // UpdateActionMap.
    log.assign(keptMaps, initial_id);
    SetCurrentActionMap(initial_id);
}

// The id serves as an index, so ActionMapID must list the maps in the order of Definition(). at()
// throws for an id beyond the last map.
void SolvaneActionsAssessor::SetMapEnabled(ActionMapID id, bool enabled) {
    actions->asset().SetMapEnabled(SolvaneActions::Definition().maps.at(size_t(id)).name, enabled);
}

// Example: a window has UI on and the stored map is Main. Passing ADV then returns Main, stores
// ADV and leaves UI on.
SolvaneActionsAssessor::ActionMapID SolvaneActionsAssessor::SetCurrentActionMap(ActionMapID id) {
    const ActionMapID before = std::exchange(mapWithoutWindow_, id);
    UpdateActionMap();
    return before;
}

void SolvaneActionsAssessor::UpdateActionMap() {
    const bool isWindowOpen = currentData && currentData->IsOn() && !currentData->onlyConextController;
    const ActionMapID id = isWindowOpen ? currentData->GetActionMapID() : mapWithoutWindow_;
    // Sets each map, which also undoes earlier calls of AddActionMap and RemoveActionMap. The id
    // is logged below even if it is the same as before.
    for (int i = 0; i < int(SolvaneActions::Definition().maps.size()); ++i)
        SetMapEnabled(ActionMapID(i), i == int(id));
    log.push_front(id);
    log.pop_back();
}

void SolvaneActionsAssessor::SetOnlyAction(ActionMapID id, std::string_view actionName) {
    for (auto& action : actions->asset().Map(SolvaneActions::Definition().maps.at(size_t(id)).name))
        action->SetEnabled(action->name == actionName);
}

bool SolvaneActionsAssessor::GetIsControllerMode() {
    if (!Input::HasGamepad()) return false;
    return LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop ||
           GameDataAccessor::instance()->system->operation_data.use_device != 0;
}

bool SolvaneActionsAssessor::ShowsKeys() {
    return GetIsControllerMode() || (instance() && instance()->hasKeys_);
}

void SolvaneActionsAssessor::OnFrame() {
    bool gamepad = Input::HasGamepad();
    bool keyboard = !gamepad && Input::LastDevice() == "Keyboard";
    // Using the mouse hides the pictures of keys on the screen's buttons, but not in the field: there the
    // mouse turns the camera while the keyboard moves the character.
    const bool plays = currentData && currentData->onlyConextController;
    // Moving the mouse after a key press keeps this true in the field but makes it false in a
    // window. The mouse alone never turns it from false to true.
    const bool has_keys = !gamepad && (keyboard || (hasKeys_ && plays && Input::LastDevice() == "Mouse"));
    if (std::exchange(hasKeys_, has_keys) != has_keys && currentData) currentData->ShowKeys();
    if (gamepad != current_gamepad || keyboard != keyboard_) {
        // Store the new state first, because SwitchCurrent reads keyboard_.
        current_gamepad = gamepad;
        keyboard_ = keyboard;
        SwitchCurrent();
        // The key press that switches to the keyboard must also trigger the key's action.
        if (keyboard && currentData)
            for (auto& action : actions->UICommon.Get())
                action->AcceptHeld();
    }
    // The local copy keeps the screen's data alive if Update removes it from the list.
    if (auto current = currentData; current && (gamepad || keyboard)) current->Update();
}

// Lets the gamepad or keyboard drive the current screen, or neither if the player uses mouse or touch.
void SolvaneActionsAssessor::SwitchCurrent() {
    auto current = currentData;
    if (!current) return;
    if (GetIsControllerMode() || (keyboard_ && !current->onlyConextController))
        return current->OnController();
    if (current->IsOn() || !current->onlyConextController) current->OffController();
    if (!current->onlyConextController) return;
    if (auto ui = UIManager::instance()) ui->CloseKeyGuide();
    current->OnActionMap();
    // The player may have changed to another input device while another screen had the input.
    current->ShowKeys();
}

std::shared_ptr<ControllerData> SolvaneActionsAssessor::GetCurrentControllerData() const {
    std::shared_ptr<ControllerData> best;
    // Newer entries stand further back, and `>=` lets them win a tie: priorities 1, 2, 2 give the
    // third entry. A single entry of priority -1 gives null.
    for (auto& data : controllerData)
        if (data->GetPriority() >= (best ? best->GetPriority() : 0)) best = data;
    return best;
}

void SolvaneActionsAssessor::UpdateSetController() {
    currentData = GetCurrentControllerData();
    // Turns this map on in addition to those that are already on, and adds no entry to the log.
    if (!currentData) AddActionMap(initial_id);
    SwitchCurrent();
    if (currentData) currentData->IgnoreHeldDirections();
}

// `data` must not be null. Erasing first keeps each key unique. The position decides only between
// equal priorities, so a lowest entry of priority 2 still beats one of priority 1.
void SolvaneActionsAssessor::Insert(std::shared_ptr<ControllerData> data, bool isLowest) {
    if (data->onlyConextController) mapWithoutWindow_ = data->GetActionMapID();
    std::erase_if(controllerData, [&](auto& old) { return old->GetKey() == data->GetKey(); });
    controllerData.insert(isLowest ? controllerData.begin() : controllerData.end(), std::move(data));
}

void SolvaneActionsAssessor::SetCurrentControllerData(std::shared_ptr<ControllerData> data) {
    if (!data) return;
    Insert(data, false);
    if (data == currentData) return;
    // The old screen stays registered unless the new one has its key. If its priority is higher,
    // UpdateSetController picks it again, and SwitchCurrent turns it back on for a gamepad or
    // keyboard.
    if (auto before = currentData) {
        log::Info("removeControllerData:{}", before->GetKey());
        before->OffController();
    }
    UpdateSetController();
}

void SolvaneActionsAssessor::SetLowestControllerData(std::shared_ptr<ControllerData> data) {
    Insert(std::move(data), true);
    // Insert drops the current screen from the list if the new data has the same key. It must be
    // turned off here, before currentData is replaced.
    if (currentData && !Contains(controllerData, currentData)) currentData->OffController();
    UpdateSetController();
}

void SolvaneActionsAssessor::ReplaceControllerData(const std::shared_ptr<ControllerData>& before,
                                                   std::shared_ptr<ControllerData> data) {
    const auto place = std::ranges::find(controllerData, before);
    if (place == controllerData.end() || before == currentData)
        SetCurrentControllerData(std::move(data));
    else
        *place = std::move(data);
}

// `key` is taken by value, so it stays valid even if it was read from the ControllerData that is
// erased here.
void SolvaneActionsAssessor::RemoveControllerData(std::string key, bool removeOnly) {
    auto before = currentData;
    bool wasCurrent = before && before->GetKey() == key;
    if (wasCurrent) {
        // End typing in the removed screen. Otherwise all actions would stay off, as they are while typing.
        if (TextInput::Focused()) Selection::Select(nullptr);
        before->OffController();
    }
    std::erase_if(controllerData, [&](auto& data) { return data->GetKey() == key; });
    if (!wasCurrent) return;
    currentData = nullptr;
    if (!removeOnly) UpdateSetController();
}

void SolvaneActionsAssessor::RemoveControllerData(const std::shared_ptr<ControllerData>& data,
                                                  bool removeOnly) {
    if (std::ranges::find(controllerData, data) != controllerData.end())
        RemoveControllerData(data->GetKey(), removeOnly);
}

void SolvaneActionsAssessor::ExcludeExceptSpecifiedData(const std::string& key, bool removeOnly) {
    // Loop over a copy, as each removal changes the list. It runs from oldest to newest, so among
    // equal priorities the current screen goes last and no screen in between is turned on for a
    // moment.
    for (auto& data : std::vector(controllerData))
        if (data->GetKey() != key) RemoveControllerData(data->GetKey(), removeOnly);
}

void SolvaneActionsAssessor::OnNavigate(const ActionContext& context) {
    if (!currentData && context.value != glm::vec2(0)) Selection::Move(context.value);
}

void SolvaneActionsAssessor::OnSubmit(const ActionContext& context) {
    // Handlers are called in all three phases, so without this test one press could submit more
    // than once.
    if (!currentData && context.Performed()) Selection::Submit();
}

}
