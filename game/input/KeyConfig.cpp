#include "game/input/KeyConfig.h"

#include "engine/device/LocalDevice.h"
#include "engine/input/Input.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/input/ControllerData.h"
#include "game/ui/SystemUI.h"
#include "game/ui/Toast.h"

namespace solvane {
namespace {

constexpr const char* waitName = "Wait";

// The indices of an action's two gamepad bindings. The player's choice overrides both.
constexpr size_t padBindings[] = {1, 2};

InputActions& GameActions() { return SolvaneActionsAssessor::instance()->GetActions().asset(); }

// Whether one of these actions uses the button, alone or together with another one.
bool IsUsed(const std::string& button, std::initializer_list<const char*> actions) {
    return std::ranges::any_of(actions, [&](const char* action) {
        const auto& bindings = GameActions().Find(fmt::format("Main/{}", action))->bindings;
        return std::ranges::find(bindings, button, &BindingData::EffectivePath) != bindings.end();
    });
}

bool IsAssigned(const std::string& button) {
    return IsUsed(button, {"Take", "Defense", "Skill1", "Skill2", "Special"});
}

std::string FreeButton() {
    // Try the left trigger first, which has no function by default, and then the other buttons from the
    // shoulders down.
    int key = 6;
    const auto is_free = [](const std::string& button) {
        return !IsAssigned(button) && !IsUsed(button, {"CursorMode", "CharacterChangeUp", "TeamAttack1"});
    };
    while (!is_free(KeyButton::Path(key)))
        --key;
    return KeyButton::Path(key);
}

// The binding of an action that players can't assign to its gamepad button. If the player must hold one
// button and press another, this is the binding to the held one.
BindingData& FixedBinding(const char* action) {
    auto& bindings = GameActions().Find(fmt::format("Main/{}", action))->bindings;
    return *std::ranges::find_if(bindings,
                                 [](const BindingData& each) { return each.path.starts_with("<Gamepad>"); });
}

// Moves the other functions away from the buttons that the player has assigned to actions.
void AvoidAssignedButtons() {
    // In free mode, the button for attacks also talks and picks things up. All other actions are for battles,
    // in which CursorMode is off, so they can share its button.
    if (BindingData& menus = FixedBinding("CursorMode"); IsUsed(menus.path, {"Take"}))
        menus.overridePath = "<Gamepad>/buttonWest";
    for (const auto& [up, down] :
         {std::pair("CharacterChangeUp", "CharacterChangeDown"), std::pair("TeamAttack1", "TeamAttack2")})
        if (IsAssigned(FixedBinding(up).path))
            FixedBinding(up).overridePath = FixedBinding(down).overridePath = FreeButton();
}

}

void KeyButton::SetKey(int key) {
    current_index = key;
    Show();
}

void KeyButton::Show() const {
    const auto guide = UIManager::instance()->SystemUI()->keyGuideController();
    if (!_key_image || !guide) return;
    const bool is_on_pc = LocalDevice::CurrentPlatform() == LocalDevice::Platform::Desktop;
    const bool has_keyboard =
        !SolvaneActionsAssessor::GetIsControllerMode() && (is_on_pc || SolvaneActionsAssessor::ShowsKeys());
    _key_image->sprite =
        has_keyboard ? guide->ActionIcon("Main/" + _action) : guide->GetKeyGuideIcon(Path(current_index));
}

void KeyConfig::Load() {
    const std::string& saved = GameDataAccessor::instance()->system->input;
    saved.empty() ? GameActions().RemoveOverrides() : GameActions().LoadOverrides(saved);
    AvoidAssignedButtons();
}

void KeyConfig::Initialize(std::vector<Ref<KeyButton>> buttons) {
    _key_button_list = std::move(buttons);
    Load();
    for (auto& button : _key_button_list) {
        const InputAction* action = GameActions().Find("Main/" + button->_action);
        if (!action) throw Error("{}: there is no action {}", button->object().name, button->_action);
        const std::string& path = action->bindings.at(padBindings[0]).overridePath;
        int key = button->DEFAULT_KEY_INDEX;
        for (int i = 0; i < int(KeyButton::keys.size()); ++i)
            if (path == KeyButton::Path(i)) key = i;
        button->SetKey(key);
    }
}

void KeyConfig::InputStandbyStart(Ref<KeyButton> button) {
    key_button = std::move(button);
    auto data = ControllerData::New(KeyGuideType::None, waitName);
    data->SetUICommonAction(ControllerData::UICommonType::Option, {this, &KeyConfig::EndWait});
    data->SetFinished();
    WaitForInput().Forget();
}

Task<> KeyConfig::WaitForInput() {
    // Skip the current frame, so that the press that started the wait isn't assigned as the new button.
    if (!co_await wait_.Await(NextFrame())) co_return;
    waitingForKey = true;
    if (co_await wait_.Await(Delay(waitTime))) EndWait();
}

void KeyConfig::EndWait() {
    wait_.Clear();
    waitingForKey = false;
    if (auto toasts = ToastManager::instance()) toasts->Hide(promptKey);
    if (auto owner = SolvaneActionsAssessor::instance()) owner->RemoveControllerData(waitName);
}

void KeyConfig::OnFrame() {
    if (!waitingForKey) return;
    for (int key = 0; key < int(KeyButton::keys.size()); ++key)
        if (Input::WasPressed(KeyButton::Path(key))) {
            EndWait();
            return SetInput(*key_button, key);
        }
}

void KeyConfig::SetInput(KeyButton& button, int key) {
    int before = button.current_index;
    if (key == before) {
        ToastManager::instance()->Show(
            ToastType::Normal,
            std::make_shared<ToastData>("このキーは既に設定されています", "KeyAlreadySet"));
        return;
    }
    for (auto& other : _key_button_list)
        if (other != &button && other->current_index == key) {
            Assign(*other, before);
            break;
        }
    Assign(button, key);
    auto system = GameDataAccessor::instance()->system;
    system->operation_data._button_index.clear();
    for (auto& each : _key_button_list)
        system->operation_data._button_index.push_back(each->current_index);
    system->input = GameActions().SaveOverrides();
    system->is_input_reflect = false;
    Load();
    SaveDataManager::instance()->Save();
}

void KeyConfig::Assign(KeyButton& button, int key) {
    for (size_t binding : padBindings)
        GameActions().Find("Main/" + button._action)->bindings.at(binding).overridePath =
            KeyButton::Path(key);
    button.SetKey(key);
}

void KeyConfig::ResetInput() {
    GameActions().RemoveOverrides();
    GameDataAccessor::instance()->system->input.clear();
    for (auto& button : _key_button_list)
        button->SetKey(button->DEFAULT_KEY_INDEX);
}

}
