#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

// A button in the options that shows which gamepad button triggers an action in the field, and lets the
// player change it. Players who use a keyboard see the action's key instead.
class KeyButton final : public Behaviour {
public:
    // The buttons that players can choose. In this class and in KeyConfig, `key` is an index into this list.
    static constexpr std::array<std::string_view, 8> keys = {"buttonSouth", "buttonEast",   "buttonNorth",
                                                             "buttonWest",  "leftShoulder", "rightShoulder",
                                                             "leftTrigger", "rightTrigger"};
    static std::string Path(int key) { return fmt::format("<Gamepad>/{}", keys.at(size_t(key))); }

    // The action's name in the action map "Main": Take, Defense, Skill1, Skill2 or Special.
    std::string _action;
    int DEFAULT_KEY_INDEX = 0;
    // The chosen button's index in `keys`.
    int current_index = 0;
    Ref<Image> _key_image;
    Ref<CustomButton> _button;

    void SetKey(int key);

protected:
    void OnStart() override { SetKey(current_index); }
    void OnFrame() override { Show(); }

private:
    void Show() const;
};

// Assigns other gamepad buttons to actions in the field, and saves the choice.
class KeyConfig final : public Behaviour {
public:
    static constexpr float waitTime = 5;
    // Identifies the toast that asks for a button, so that it can be closed when the wait ends.
    static constexpr const char* promptKey = "KeyStandby";

    // Applies the player's saved assignment of gamepad buttons to the game's actions, or the default one if
    // none is saved. Moves other functions in the field away from the assigned buttons.
    static void Load();
    // Loads the saved assignment, and shows it on `buttons`.
    void Initialize(std::vector<Ref<KeyButton>> buttons);
    // Assigns the next gamepad button that the player presses to the action of `button`. If another action
    // already uses that gamepad button, the two actions swap their buttons. Nothing changes if the player
    // presses the input `Option`, or no button within `waitTime` seconds.
    void InputStandbyStart(Ref<KeyButton> button);
    bool IsWaiting() const { return waitingForKey; }
    void SetInput(KeyButton& button, int key);
    // Restores the default buttons.
    void ResetInput();

protected:
    void OnFrame() override;
    void OnDisable() override { EndWait(); }

private:
    Task<> WaitForInput();
    void EndWait();
    void Assign(KeyButton& button, int key);

    std::vector<Ref<KeyButton>> _key_button_list;
    Ref<KeyButton> key_button;
    bool waitingForKey = false;
    LatestRequest wait_;
};

}
