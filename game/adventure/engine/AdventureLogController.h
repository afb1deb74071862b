#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"
#include "game/adventure/engine/AdventureLogItem.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// The log: a window with all lines that were spoken in a story or cut scene. `Ask` opens it, and completes
// when the player has closed it.
class AdventureLogController final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* ControllerKey = "AdvLog";

    // Set by the object's template in content/.
    Ref<ScrollView> scroll;
    TemplateOf<AdventureLogItem> logItem;
    Ref<CustomButton> CloseButton, background;
    // Whether a sound is played when the player closes the notice that a voice is missing.
    bool _soundsAfterNotice = false;

    // Adds a line, unless the text is empty. The text may contain formatting tags, such as <color=red>.
    // Set `is_mute` if the voice isn't on the device. The line's voice button then only shows a notice.
    void AddLog(std::string name, std::string text, std::optional<ScriptVoiceInfo> voice = {},
                bool is_mute = false);
    // The lines, oldest first.
    const std::vector<Ref<AdventureLogItem>>& LogInfo() const { return logText; }
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { CloseDialog(); }

private:
    void CloseDialog();
    void StopVoices();
    void ShowCursorLine();
    void MoveCursor(int by);
    int CursorLine() const;
    void SetCursor(bool is_shown) const;

    std::vector<Ref<AdventureLogItem>> logText;
    // Index of the line that the gamepad has selected. Without a value, the newest line is selected.
    std::optional<int> currentIndex;
};

}
