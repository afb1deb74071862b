/*
 * Turns the state of the controls into values of named actions and tells listeners when they
 * change. Each InputActions builds its InputAction objects from an asset and enters itself in a
 * shared list, which UpdateAll walks. Update reads an action's bindings through Read and ReadPath,
 * compares the result with the stored value and reports a difference through Tell. Overrides live
 * in the bindings themselves, so a new one counts from the next read on.
 */
#include "engine/input/InputActions.h"

#include "engine/core/CatchAndLog.h"
#include "engine/core/Error.h"
#include "engine/core/RunLocal.h"
#include "engine/files/Json.h"
#include "engine/input/Input.h"

namespace engine {
namespace {

// Holds plain pointers without owning them. The destructor must take its object out, or UpdateAll
// would follow a dangling pointer.
RunLocal<std::vector<InputActions*>> allActions;

struct OverrideRecord {
    std::string action, id, path = "null", interactions = "null", processors = "null";
    FIELDS(OverrideRecord, action, id, path, interactions, processors)
};

struct OverrideFile {
    std::vector<OverrideRecord> bindings;
    FIELDS(OverrideFile, bindings)
};

// Returns the deflection of a stick, from 0 near its centre to 1 near its edge: a released stick doesn't
// return exactly to its centre, and a worn one doesn't reach its edge.
glm::vec2 Stick(const std::string& path) {
    constexpr float inner = 0.2f, outer = 0.925f;
    const glm::vec2 value(Input::Value(path + "/right") - Input::Value(path + "/left"),
                          Input::Value(path + "/up") - Input::Value(path + "/down"));
    const float length = glm::length(value);
    // Returning here also avoids a division by zero for a stick at rest.
    if (length <= inner) return {0, 0};
    // Keeps the direction and stretches the range between the two limits to 0 to 1: a length of
    // 0.5625 becomes 0.3625 / 0.725 = 0.5.
    return value / length * std::min((length - inner) / (outer - inner), 1.0f);
}

// Returns the value for the path of a binding. Such a path may stand for several controls, as "*/{Submit}"
// does.
glm::vec2 ReadPath(const std::string& path) {
    if (path == "*/{Submit}")
        return glm::max(ReadPath("<Keyboard>/enter"), ReadPath("<Gamepad>/buttonSouth"));
    if (path == "*/{Cancel}")
        return glm::max(ReadPath("<Keyboard>/escape"), ReadPath("<Gamepad>/buttonEast"));
    if (path.starts_with("<XInputController>/"))
        return Input::IsPressed("<XInputController>") ? ReadPath("<Gamepad>/" + path.substr(19))
                                                      : glm::vec2(0);
    if (path.starts_with("<Touchscreen>/"))
        return {path.ends_with("ress") && Input::TouchCount() > 0 ? 1 : 0, 0};
    if (path == "<Mouse>/position") return Input::MousePosition();
    // A path such as "<Keyboard>/#(a)" names a key by the letter that it types.
    if (size_t at = path.find("/#("); at != std::string::npos && path.size() > at + 3)
        return ReadPath(path.substr(0, at + 1) + char(tolower(path[at + 3])));
    if (path.ends_with("Stick") || path.ends_with("/dpad") || path.ends_with("/stick")) return Stick(path);
    // Apply the dead zone of the whole stick to each of its directions.
    const std::string parent = path.substr(0, path.rfind('/'));
    if (parent.ends_with("Stick") && Stick(parent) == glm::vec2(0)) return {0, 0};
    return {Input::Value(path), 0};
}

}

void InputAction::SetEnabled(bool on) {
    if (enabled == on) return;
    enabled = on;
    waitsForRelease_ = on && type == ActionType::Button && Read().x >= 0.5f;
    // Ends an action in progress, so that listeners which got Started also get Canceled. The value
    // is cleared first because Tell copies it into the context.
    if (!on && value_ != glm::vec2(0)) {
        value_ = {0, 0};
        Tell(ActionPhase::Canceled);
    }
}

void InputAction::AcceptHeld() {
    waitsForRelease_ = false;
    Update();
}

// The binding with the greatest deflection wins; values aren't added up. On a tie the earlier
// binding stays, because a later one must be strictly longer.
glm::vec2 InputAction::Read() const {
    glm::vec2 best(0);
    auto offer = [&](glm::vec2 value) {
        if (glm::length(value) > glm::length(best)) best = value;
    };
    for (size_t i = 0; i < bindings.size(); ++i) {
        const BindingData& binding = bindings[i];
        if (!binding.isComposite) {
            offer(ReadPath(binding.EffectivePath()));
            continue;
        }
        // Steps over the parts behind the composite, so that the outer loop doesn't read them as
        // separate bindings.
        const size_t composite = i;
        while (i + 1 < bindings.size() && bindings[i + 1].isPartOfComposite)
            ++i;
        // Several parts may share a role, such as two keys for "up"; the strongest counts. A role
        // without a part gives 0.
        const auto part = [&](std::string_view name) {
            float most = 0;
            for (size_t at = composite + 1; at <= i; ++at)
                if (bindings[at].name == name)
                    most = std::max(most, ReadPath(bindings[at].EffectivePath()).x);
            return most;
        };
        if (binding.path.starts_with("OneModifier")) {
            if (part("modifier") >= 0.5f) offer({part("binding"), 0});
            continue;
        }
        glm::vec2 value(part("right") - part("left"), part("up") - part("down"));
        // Without mode=2, each axis snaps to -1, 0 or 1. Right at 0.6 and up at 0.5 become (1, 1),
        // which is then shortened to about (0.71, 0.71) so that diagonals aren't longer; mode=1
        // keeps (1, 1).
        if (binding.path.find("mode=2") == std::string::npos) {
            value = glm::vec2(glm::greaterThanEqual(value, glm::vec2(0.5f))) -
                    glm::vec2(glm::lessThanEqual(value, glm::vec2(-0.5f)));
            if (value.x != 0 && value.y != 0 && binding.path.find("mode=1") == std::string::npos)
                value /= std::sqrt(2.0f);
        }
        offer(value);
    }
    return best;
}

void InputAction::Tell(ActionPhase phase) {
    ActionContext context{*this, phase, value_};
    CatchAndLog(name, [&] { changed.Raise(context); });
}

// A held button raises Performed once, since an unchanged value isn't reported. A Value action
// that goes 0, 0.5, 0.8, 0 raises Started and Performed, then Performed, then Canceled. A
// PassThrough action raises Performed even for the change back to 0.
void InputAction::Update() {
    if (!enabled) return;
    glm::vec2 now = Read();
    if (type == ActionType::Button) now = {now.x >= 0.5f ? 1 : 0, 0};
    // The wait ends at the first update that finds the button below the threshold. Until then
    // value_ stays 0 and listeners hear nothing.
    waitsForRelease_ = waitsForRelease_ && now.x > 0;
    if (waitsForRelease_) return;
    if (now == value_) return;
    bool began = value_ == glm::vec2(0), ended = now == glm::vec2(0);
    value_ = now;
    if (type != ActionType::PassThrough && ended) return Tell(ActionPhase::Canceled);
    if (type != ActionType::PassThrough && began) Tell(ActionPhase::Started);
    Tell(ActionPhase::Performed);
}

InputActions::InputActions(const ActionAssetData& data) {
    for (const ActionMapData& map : data.maps) {
        // This reference is valid until the next emplace_back, which may move the vector's
        // elements.
        auto& actions = maps_.emplace_back(map.name, std::vector<std::unique_ptr<InputAction>>()).second;
        for (const ActionData& made : map.actions) {
            auto action = std::make_unique<InputAction>();
            action->name = made.name;
            action->mapName = map.name;
            action->type = made.type;
            // Keeps the order of the asset, because Read finds a composite's parts by their place
            // directly after it. A part must therefore name the action too.
            for (const BindingData& binding : map.bindings)
                if (binding.action == made.name) action->bindings.push_back(binding);
            actions.push_back(std::move(action));
        }
    }
    allActions->push_back(this);
}

InputActions::~InputActions() { std::erase(*allActions, this); }

std::vector<std::unique_ptr<InputAction>>& InputActions::Map(std::string_view name) {
    for (auto& [map, actions] : maps_)
        if (map == name) return actions;
    throw Error("there is no action map {}", name);
}

void InputActions::SetMapEnabled(std::string_view name, bool enabled) {
    for (auto& action : Map(name))
        action->SetEnabled(enabled);
}

bool InputActions::IsMapEnabled(std::string_view name) {
    return std::ranges::any_of(Map(name), [](auto& action) { return action->enabled; });
}

// A plain name finds the first match in the order of the maps, so an action whose name occurs in
// several maps needs the longer form.
InputAction* InputActions::Find(std::string_view name) {
    for (auto& [map, actions] : maps_)
        for (auto& action : actions)
            if (action->name == name || map + "/" + action->name == name) return action.get();
    return nullptr;
}

std::string InputActions::SaveOverrides() const {
    OverrideFile file;
    for (auto& [map, actions] : maps_)
        for (auto& action : actions)
            for (const BindingData& binding : action->bindings)
                // Bindings without an id can't be loaded again.
                if (!binding.overridePath.empty() && !binding.id.empty())
                    file.bindings.push_back({map + "/" + action->name, binding.id, binding.overridePath});
    return ToJson(file);
}

// Returns the path for all devices of a kind. Some stored paths name a single device, such as
// "/XInputControllerWindows/buttonWest".
static std::string OfAnyDevice(const std::string& path) {
    const size_t end = path.starts_with('/') ? path.find('/', 1) : std::string::npos;
    if (end == std::string::npos) return path;
    return (path.starts_with("/Keyboard") ? "<Keyboard>" : "<Gamepad>") + path.substr(end);
}

// Parses before removing anything, so the current overrides survive if parsing throws. Records are
// matched by the binding's id alone; of several with the same id, the last one wins.
void InputActions::LoadOverrides(std::string_view json) {
    OverrideFile file = FromJson<OverrideFile>(json);
    RemoveOverrides();
    for (auto& [map, actions] : maps_)
        for (auto& action : actions)
            for (BindingData& binding : action->bindings)
                for (const OverrideRecord& record : file.bindings)
                    if (!record.id.empty() && record.id == binding.id && record.path != "null")
                        binding.overridePath = OfAnyDevice(record.path);
}

void InputActions::RemoveOverrides() {
    for (auto& [map, actions] : maps_)
        for (auto& action : actions)
            for (BindingData& binding : action->bindings)
                binding.overridePath.clear();
}

void InputActions::UpdateAll() {
    // Walks a copy, because a listener that creates an InputActions object adds to the list and
    // could invalidate its iterators.
    for (InputActions* actions : std::vector(*allActions))
        for (auto& [map, list] : actions->maps_)
            for (auto& action : list)
                action->Update();
}

}
