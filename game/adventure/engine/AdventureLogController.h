#pragma once

#include "engine/scene/Template.h"
#include "engine/ui/Controls.h"
#include "game/adventure/engine/AdventureLogItem.h"
#include "game/ui/WindowBase.h"

namespace solvane {

// A window with all that was said, in a story or in a scene that the field plays. The player reads it with
// `Ask`, which ends when he has closed it.
class AdventureLogController final : public WindowBase<WindowInitDataBase, PopupTransition> {
public:
    static constexpr const char* ControllerKey = "AdvLog";

    // Set by the template.
    Ref<ScrollView> scroll;
    TemplateOf<AdventureLogItem> logItem;
    Ref<CustomButton> CloseButton, background;
    // Once the player has read that a voice is missing, that closes with the common sound.
    bool _soundsAfterNotice = false;

    // Texts may have marks, as `AdventureMessageText::ToRead` leaves them. An empty one is no line. A muted
    // voice was never downloaded.
    void AddLog(std::string name, std::string text, std::optional<ScriptVoiceInfo> voice = {},
                bool is_mute = false);
    // The oldest first.
    const std::vector<Ref<AdventureLogItem>>& LogInfo() const { return logText; }
    void Open() override;

protected:
    void OnCreate() override;
    void OnController() override;
    void OnBackKey() override { CloseDialog(); }

private:
    void CloseDialog();
    void ShowCursorLine();
    void MoveCursor(int by);
    int CursorLine() const;
    void SetCursor(bool is_shown) const;

    std::vector<Ref<AdventureLogItem>> logText;
    // The line that the gamepad is on; the newest until the player has moved it.
    std::optional<int> currentIndex;
};

}
