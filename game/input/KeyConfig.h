#pragma once

#include "game/ui/CustomButton.h"

namespace solvane {

// Shows which button of the gamepad does something in the field, for players who want another one. On a PC,
// who has none sees the keyboard's key there.
class KeyButton final : public Behaviour {
public:
    // The buttons that players can choose from, by their numbers here.
    static constexpr std::array<std::string_view, 8> keys = {"buttonSouth", "buttonEast",   "buttonNorth",
                                                             "buttonWest",  "leftShoulder", "rightShoulder",
                                                             "leftTrigger", "rightTrigger"};
    static std::string Path(int key) { return fmt::format("<Gamepad>/{}", keys.at(size_t(key))); }

    // Of the action map "Main": Take, Defense, Skill1, Skill2 or Special.
    std::string _action;
    int DEFAULT_KEY_INDEX = 0;
    // The chosen one.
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

// Gives actions of the field other buttons, and keeps them in the save file.
class KeyConfig final : public Behaviour {
public:
    static constexpr float waitTime = 5;
    // Of the toast that asks for the button; it goes when the wait ends.
    static constexpr const char* promptKey = "KeyStandby";

    // Shows what the player has chosen before.
    void Initialize(std::vector<Ref<KeyButton>> buttons);
    // The next button pressed becomes the one of this action; the one that had it gets this one's. The
    // options button ends the wait, and so does time.
    void InputStandbyStart(Ref<KeyButton> button);
    bool IsWaiting() const { return waitingForKey; }
    void SetInput(KeyButton& button, int key);
    // Back to the buttons that the game comes with.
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
    Latest wait_;
};

}
