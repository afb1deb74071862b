/*
 * Builds the table of input actions, grouped in maps, and creates the InputActions object from it.
 * Small helpers turn short rows into lists of bindings, and MakeMap flattens the rows of a map
 * into one list of actions and one of bindings. A binding points to its action by name, and a part
 * of a composite belongs to its head by position, so names and order carry the structure. The
 * constructor, Enable and Disable read the same table, so a map added to it is switched on and off
 * with the others.
 */
#include "game/input/SolvaneActions.h"

namespace solvane {
namespace {

using Bindings = std::vector<BindingData>;

// Bindings that players can change have an id. The player's saved settings refer to a binding by this id.
BindingData Bind(std::string path, std::string id = "") {
    return {.id = std::move(id), .path = std::move(path)};
}

// The deadzone processor ignores the small deflections of a stick at rest, so that CharacterMove
// doesn't drift. The sticks of CameraMove are made with Bind and name no processor.
BindingData Stick(std::string path) { return {.path = std::move(path), .processors = "StickDeadzone"}; }

BindingData Grouped(std::string path, std::string groups) {
    return {.path = std::move(path), .groups = std::move(groups)};
}

using Parts = std::initializer_list<std::pair<const char*, const char*>>;
// Returns the head and, right behind it, one binding for each part. The parts hold no reference to
// the head, so whoever joins or copies these lists must keep the order. The groups go to the parts
// only, not to the head.
Bindings Composite(std::string path, std::string name, Parts parts, const std::string& groups = "") {
    // The head's path is no control but the kind of composite, which can carry parameters in
    // parentheses, as in "2DVector(mode=2)".
    Bindings made = {{.name = std::move(name), .path = std::move(path), .isComposite = true}};
    for (auto [part, control] : parts)
        made.push_back({.name = part, .path = control, .isPartOfComposite = true, .groups = groups});
    return made;
}

// Makes an action that needs two controls at once. TeamAttack1, for example, gets three bindings
// from this: the head, rightTrigger as the modifier and dpad/up as the control that triggers it.
Bindings WithModifier(std::string name, const char* modifier, const char* binding) {
    return Composite("OneModifier", std::move(name), {{"modifier", modifier}, {"binding", binding}});
}

// Appends the lists in the given order, so that each composite stays in one piece. For Move in
// UICommon this gives 9 + 5 + 1 + 5 = 20 bindings: the keyboard's head with eight parts, the
// joystick's head with four, the dpad, and the gamepad's head with four.
Bindings Join(std::initializer_list<Bindings> lists) {
    Bindings all;
    for (const Bindings& list : lists)
        all.insert(all.end(), list.begin(), list.end());
    return all;
}

// One action with its bindings. A row that names no type becomes a button, so actions that deliver
// a direction or position must give theirs.
struct Row {
    const char* name;
    Bindings bindings;
    ActionType type = ActionType::Button;
};

// Names must be unique within a map, since only the name ties a binding to its action. Different
// maps may use the same name: Cancel, for example, is in both UI and UICommon.
ActionMapData MakeMap(std::string name, std::initializer_list<Row> rows) {
    ActionMapData map{.name = std::move(name)};
    for (const Row& row : rows) {
        map.actions.push_back({.name = row.name, .type = row.type});
        // Copies the binding, because the elements of an initializer list are const and the copy
        // still has to get the action's name.
        for (BindingData binding : row.bindings) {
            binding.action = row.name;
            map.bindings.push_back(std::move(binding));
        }
    }
    return map;
}

// Two parts with the same name are alternatives: W and the up arrow both mean up. The maps UI and
// UICommon share this list and joystickMoves, so a change here affects both. These lists can be
// constants because the array behind an initializer list at namespace scope lives as long as the
// list; one returned from a function would dangle.
constexpr Parts keyboardMoves = {{"up", "<Keyboard>/w"},    {"up", "<Keyboard>/upArrow"},
                                 {"down", "<Keyboard>/s"},  {"down", "<Keyboard>/downArrow"},
                                 {"left", "<Keyboard>/a"},  {"left", "<Keyboard>/leftArrow"},
                                 {"right", "<Keyboard>/d"}, {"right", "<Keyboard>/rightArrow"}};
constexpr Parts joystickMoves = {{"up", "<Joystick>/stick/up"},
                                 {"down", "<Joystick>/stick/down"},
                                 {"left", "<Joystick>/stick/left"},
                                 {"right", "<Joystick>/stick/right"}};

// The only map whose bindings have ids. Keep an id when its path changes, and give each new
// binding its own. The keyboard's WASD and arrow keys are separate composites here, because the
// arrows move the camera. The gamepad's dpad/up and dpad/down occur only with a modifier:
// rightTrigger makes them team attacks, leftShoulder changes the character.
ActionMapData MainMap() {
    return MakeMap(
        "Main",
        {{"Take",
          {Bind("<Keyboard>/enter"),
           Bind("<XInputController>/buttonWest", "8f761f14-ba52-450f-8c1f-cc38b0f31711"),
           Bind("<Gamepad>/buttonWest", "aba7f661-8605-4d50-9848-d47c7d5ef0ca")}},
         {"Check", {Bind("<Keyboard>/z")}},
         {"Defense",
          {Bind("<Keyboard>/leftShift"),
           Bind("<XInputController>/buttonSouth", "5f8c4648-b7e6-4333-974e-bc5766a5b382"),
           Bind("<Gamepad>/buttonSouth", "5d9208e0-cf7e-4720-af1c-a337da613cdc")}},
         {"Menu", {Bind("<Keyboard>/#(1)"), Bind("<Keyboard>/p"), Bind("<Gamepad>/dpad/right")}},
         {"Home", {Bind("<Keyboard>/#(2)"), Bind("<Gamepad>/select")}},
         {"Arena", {Bind("<Keyboard>/3")}},
         {"Skill1",
          {Bind("<Keyboard>/e"),
           Bind("<XInputController>/buttonNorth", "b1eebfe6-a237-4239-8d56-b86baba0f7bc"),
           Bind("<Gamepad>/buttonNorth", "280d805e-8cad-4ec6-a5ad-ad1e0f67f0d5")}},
         {"Skill2",
          {Bind("<Keyboard>/r"),
           Bind("<XInputController>/buttonEast", "4c3d98a5-cc1a-4566-b8e6-acfc319967f7"),
           Bind("<Gamepad>/buttonEast", "3021ef34-df31-4222-aed7-88f7f59f41d8")}},
         {"Special",
          {Bind("<Keyboard>/q"), Bind("<Gamepad>/rightShoulder", "47496415-0d7c-497c-97ae-b967a61f31ba"),
           Bind("<XInputController>/rightShoulder", "b50989a9-86c9-4b45-9fdc-34d67e4e42f3")}},
         {"CharacterMove",
          Join({Composite("2DVector", "WASD",
                          {{"up", "<Keyboard>/w"},
                           {"down", "<Keyboard>/s"},
                           {"left", "<Keyboard>/a"},
                           {"right", "<Keyboard>/d"}}),
                {Stick("<XInputController>/leftStick"), Stick("<Gamepad>/leftStick")}}),
          ActionType::Value},
         {"CameraMove",
          Join({Composite("2DVector", "Arrows",
                          {{"up", "<Keyboard>/upArrow"},
                           {"down", "<Keyboard>/downArrow"},
                           {"left", "<Keyboard>/leftArrow"},
                           {"right", "<Keyboard>/rightArrow"}}),
                {Bind("<XInputController>/rightStick"), Bind("<Gamepad>/rightStick")}}),
          ActionType::Value},
         {"MiniMap", {Bind("<Keyboard>/m")}},
         {"Information", {Bind("<Keyboard>/4")}},
         {"TeamAttack1",
          Join({{Bind("<Keyboard>/t")},
                WithModifier("One Modifier_Gamepad", "<Gamepad>/rightTrigger", "<Gamepad>/dpad/up")})},
         {"TeamAttack2",
          Join({{Bind("<Keyboard>/g")},
                WithModifier("One Modifier", "<Gamepad>/rightTrigger", "<Gamepad>/dpad/down")})},
         {"AutoBattle", {Bind("<Gamepad>/dpad/left"), Bind("<Keyboard>/5")}},
         {"CharacterChangeUp",
          Join({{Bind("<Keyboard>/c")},
                WithModifier("One Modifier", "<Gamepad>/leftShoulder", "<Gamepad>/dpad/up")})},
         {"CharacterChangeDown",
          Join({{Bind("<Keyboard>/v")},
                WithModifier("One Modifier", "<Gamepad>/leftShoulder", "<Gamepad>/dpad/down")})},
         {"CursorMode", {Bind("<Gamepad>/buttonNorth"), Bind("<Keyboard>/u")}},
         {"Menu2", {Bind("")}}});
}

ActionMapData UIMap() {
    // Semicolons separate the groups, so "Keyboard&Mouse" is a single one. Submit and Cancel need
    // the whole list because their one path begins with a wildcard for the device. The other rows
    // of this map give each path the group of its own device.
    const std::string everyDevice = "Keyboard&Mouse;Gamepad;Touch;Joystick;XR";
    // Submit and Cancel are the rows that leave this out, and so stay buttons.
    constexpr auto pass = ActionType::PassThrough;
    return MakeMap(
        "UI", {{"Navigate",
                Join({Composite("2DVector", "Gamepad",
                                {{"up", "<Gamepad>/leftStick/up"},
                                 {"up", "<Gamepad>/rightStick/up"},
                                 {"down", "<Gamepad>/leftStick/down"},
                                 {"down", "<Gamepad>/rightStick/down"},
                                 {"left", "<Gamepad>/leftStick/left"},
                                 {"left", "<Gamepad>/rightStick/left"},
                                 {"right", "<Gamepad>/leftStick/right"},
                                 {"right", "<Gamepad>/rightStick/right"}},
                                ";Gamepad"),
                      {Grouped("<Gamepad>/dpad", ";Gamepad")},
                      Composite("2DVector", "Joystick", joystickMoves, "Joystick"),
                      Composite("2DVector", "Keyboard", keyboardMoves, "Keyboard&Mouse")}),
                pass},
               {"Submit", {Grouped("*/{Submit}", everyDevice)}},
               {"Cancel", {Grouped("*/{Cancel}", everyDevice)}},
               {"Point",
                {Grouped("<Mouse>/position", "Keyboard&Mouse"), Grouped("<Pen>/position", "Keyboard&Mouse"),
                 Grouped("<Touchscreen>/touch*/position", "Touch")},
                pass},
               {"Click",
                {Grouped("<Mouse>/leftButton", ";Keyboard&Mouse"), Grouped("<Pen>/tip", ";Keyboard&Mouse"),
                 Grouped("<Touchscreen>/touch*/press", "Touch"), Grouped("<XRController>/trigger", "XR")},
                pass},
               {"ScrollWheel", {Grouped("<Mouse>/scroll", ";Keyboard&Mouse")}, pass},
               {"MiddleClick", {Grouped("<Mouse>/middleButton", ";Keyboard&Mouse")}, pass},
               {"RightClick", {Grouped("<Mouse>/rightButton", ";Keyboard&Mouse")}, pass},
               {"TrackedDevicePosition", {Grouped("<XRController>/devicePosition", "XR")}, pass},
               {"TrackedDeviceOrientation", {Grouped("<XRController>/deviceRotation", "XR")}, pass}});
}

// Several controls here also have a meaning in Main: Enter is Decide here and Take there, and
// buttonSouth is Decide here and Defense there. After Enable both maps are on, so the map that a
// caller reads determines what the press means. Within this map, rightStickPress belongs to both
// SortAscAndDes and RightStickPress.
ActionMapData UICommonMap() {
    return MakeMap("UICommon", {{"Decide", {Bind("<Keyboard>/enter"), Bind("<Gamepad>/buttonSouth")}},
                                {"Cancel", {Bind("<Keyboard>/backspace"), Bind("<Gamepad>/buttonEast")}},
                                {"ChangeTabLeft", {Bind("<Keyboard>/j"), Bind("<Gamepad>/leftShoulder")}},
                                {"ChangeTabRight", {Bind("<Keyboard>/r"), Bind("<Gamepad>/rightShoulder")}},
                                {"Move",
                                 Join({Composite("2DVector", "Keyboard", keyboardMoves),
                                       Composite("2DVector(mode=2)", "Joystick", joystickMoves),
                                       {Bind("<Gamepad>/dpad")},
                                       Composite("2DVector(mode=2)", "Gamepad",
                                                 {{"up", "<Gamepad>/leftStick/up"},
                                                  {"down", "<Gamepad>/leftStick/down"},
                                                  {"left", "<Gamepad>/leftStick/left"},
                                                  {"right", "<Gamepad>/leftStick/right"}})}),
                                 ActionType::Value},
                                {"Filter", {Bind("<Keyboard>/i"), Bind("<Gamepad>/leftTrigger")}},
                                {"Sort", {Bind("<Keyboard>/o"), Bind("<Gamepad>/rightTrigger")}},
                                {"SortAscAndDes", {Bind("<Keyboard>/p"), Bind("<Gamepad>/rightStickPress")}},
                                {"North", {Bind("<Gamepad>/buttonNorth")}},
                                {"West", {Bind("<Gamepad>/buttonWest")}},
                                {"Option", {Bind("<Gamepad>/start"), Bind("<Keyboard>/#(0)")}},
                                {"LeftStickPress", {Bind("<Gamepad>/leftStickPress")}},
                                {"RightStickPress", {Bind("<Gamepad>/rightStickPress")}},
                                {"CameraMove",
                                 {Bind("<XInputController>/rightStick"), Bind("<Gamepad>/rightStick")},
                                 ActionType::Value}});
}

}

const ActionAssetData& SolvaneActions::Definition() {
    // Built on the first call and kept until the program ends, so the returned reference stays
    // valid and later calls cost no rebuilding.
    static const ActionAssetData asset = {
        "SolvaneActions",
        {MakeMap("System", {{"Enter", {Bind("")}}}), MainMap(), UIMap(),
         MakeMap("ADV", {{"Enter", {Bind("<Mouse>/leftButton"), Bind("<Touchscreen>/Press")}},
                         {"Log", {Bind("<Mouse>/rightButton")}},
                         {"Skip", {Bind("<Keyboard>/#(Z)")}},
                         {"Pause", {Bind("<Keyboard>/#(X)")}}}),
         UICommonMap()}};
    return asset;
}

// The map members dereference asset_ while they are initialized, so the class must declare asset_
// before them: C++ follows the order of declaration, not of this list.
SolvaneActions::SolvaneActions()
    : asset_(Make<InputActions>(Definition())), System(*asset_), Main(*asset_), UI(*asset_), ADV(*asset_),
      UICommon(*asset_) {}

void SolvaneActions::Enable() {
    for (const ActionMapData& map : Definition().maps)
        asset_->SetMapEnabled(map.name, true);
}

// Turns off every map of the table, including one that was enabled on its own.
void SolvaneActions::Disable() {
    for (const ActionMapData& map : Definition().maps)
        asset_->SetMapEnabled(map.name, false);
}

}
