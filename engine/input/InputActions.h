#pragma once

#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace engine {

NAMED_ENUM(ActionType, Button, Value, PassThrough)

enum class ActionPhase : uint8_t { Waiting, Started, Performed, Canceled };

// What the file of an action asset holds. A composite ("2DVector", "2DVector(mode=2)", "OneModifier") is
// followed by its parts, each with the name of its part.
struct BindingData {
    std::string name;
    std::string id;
    std::string path;
    std::string processors;
    std::string action;
    bool isComposite = false;
    bool isPartOfComposite = false;
    std::string groups;
    // Replaces the path; set by the player.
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

// What a listener hears: which action, in which phase, with which value.
struct ActionContext {
    const InputAction& action;
    ActionPhase phase;
    glm::vec2 value;

    bool Started() const { return phase == ActionPhase::Started; }
    bool Performed() const { return phase == ActionPhase::Performed; }
    bool Canceled() const { return phase == ActionPhase::Canceled; }
};

// Something the player can do, by whichever of its bindings.
class InputAction {
public:
    std::string name;
    std::string mapName;
    ActionType type = ActionType::Button;
    std::vector<BindingData> bindings;
    bool enabled = false;
    Event<const ActionContext&> changed;

    // Sticks and direction keys, y upwards; buttons have x only.
    glm::vec2 Value() const { return value_; }
    bool IsPressed() const { return glm::length(value_) >= 0.5f; }
    // A button that is held down meanwhile counts only once it was let go,
    void SetEnabled(bool enabled);
    // unless it is what brought the action about: then it counts at once.
    void AcceptHeld();

private:
    friend class InputActions;
    void Update();
    glm::vec2 Read() const;
    void Tell(ActionPhase phase);
    glm::vec2 value_ = {0, 0};
    bool waitsForRelease_ = false;
};

// The actions of a file, in maps that are switched as the game goes from field to menu.
class InputActions : public Object {
public:
    explicit InputActions(const ActionAssetData& data);
    ~InputActions() override;

    std::vector<std::unique_ptr<InputAction>>& Map(std::string_view name);
    void SetMapEnabled(std::string_view name, bool enabled);
    bool IsMapEnabled(std::string_view name);
    // "Take" or "Main/Take"; none when there is no such action.
    InputAction* Find(std::string_view name);

    // The player's own paths, by the bindings' ids.
    std::string SaveOverrides() const;
    void LoadOverrides(std::string_view json);
    void RemoveOverrides();

    static void UpdateAll();

private:
    std::vector<std::pair<std::string, std::vector<std::unique_ptr<InputAction>>>> maps_;
};

}
