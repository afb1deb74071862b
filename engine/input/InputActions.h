#pragma once

#include "engine/core/Event.h"
#include "engine/core/Reflection.h"

namespace engine {

NAMED_ENUM(ActionType, Button, Value, PassThrough)

enum class ActionPhase : uint8_t { Waiting, Started, Performed, Canceled };

// A binding in the file of an action asset. A composite binding, whose path is "2DVector", "2DVector(mode=2)"
// or "OneModifier", is followed by its parts. The name of a part is its role, such as "up".
struct BindingData {
    std::string name;
    std::string id;
    std::string path;
    // Not used: every stick has the dead zone that "StickDeadzone" asks for.
    std::string processors;
    std::string action;
    bool isComposite = false;
    bool isPartOfComposite = false;
    std::string groups;
    // The control that the player has chosen instead of `path`.
    std::string overridePath;
    FIELDS(BindingData, name, id, path, processors, action, isComposite, isPartOfComposite, groups)

    const std::string& EffectivePath() const { return overridePath.empty() ? path : overridePath; }
};

struct ActionData {
    std::string name;
    ActionType type = ActionType::Button;
    std::string id;
    FIELDS(ActionData, name, type, id)
};

struct ActionMapData {
    std::string name;
    std::vector<ActionData> actions;
    std::vector<BindingData> bindings;
    FIELDS(ActionMapData, name, actions, bindings)
};

struct ActionAssetData {
    std::string name;
    std::vector<ActionMapData> maps;
    FIELDS(ActionAssetData, name, maps)
};

class InputAction;

// The argument of an action's listeners.
struct ActionContext {
    const InputAction& action;
    ActionPhase phase;
    glm::vec2 value;

    bool Started() const { return phase == ActionPhase::Started; }
    bool Performed() const { return phase == ActionPhase::Performed; }
    bool Canceled() const { return phase == ActionPhase::Canceled; }
};

// An action of the player, such as "Take". Any of its bindings triggers it.
class InputAction {
public:
    std::string name;
    std::string mapName;
    ActionType type = ActionType::Button;
    std::vector<BindingData> bindings;
    bool enabled = false;
    Event<const ActionContext&> changed;

    // The action's current value. For sticks and direction keys, x is to the right and y upwards; buttons
    // have only x.
    glm::vec2 Value() const { return value_; }
    bool IsPressed() const { return glm::length(value_) >= 0.5f; }
    // A button that is already held when the action is enabled counts only after it has been released.
    void SetEnabled(bool enabled);
    // Reads the action's controls now. A button that is already held counts at once, without having to be
    // released first.
    void AcceptHeld();

private:
    friend class InputActions;
    void Update();
    glm::vec2 Read() const;
    void Tell(ActionPhase phase);
    glm::vec2 value_ = {0, 0};
    bool waitsForRelease_ = false;
};

// The input actions that an asset file defines, grouped in maps. The game enables and disables whole maps,
// for example when the player opens a menu.
class InputActions : public Object {
public:
    explicit InputActions(const ActionAssetData& data);
    ~InputActions() override;

    std::vector<std::unique_ptr<InputAction>>& Map(std::string_view name);
    void SetMapEnabled(std::string_view name, bool enabled);
    bool IsMapEnabled(std::string_view name);
    // Finds an action by its name ("Take"), or by the names of its map and the action ("Main/Take"). Returns
    // null if there is none.
    InputAction* Find(std::string_view name);

    // Returns the control paths that the player has changed, as JSON with the ids of their bindings.
    std::string SaveOverrides() const;
    void LoadOverrides(std::string_view json);
    void RemoveOverrides();

    static void UpdateAll();

private:
    std::vector<std::pair<std::string, std::vector<std::unique_ptr<InputAction>>>> maps_;
};

}
