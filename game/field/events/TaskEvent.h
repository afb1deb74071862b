#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

// An event that consists of one coroutine, `Run`. It pauses the field from its creation until `Run` has
// ended.
class TaskEvent : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // Returns where the main scene goes next. If `Run` fails, the game continues in the field.
    virtual Task<MainStateEvent> Run() = 0;
    // Until the event ends, BlockMenus disables the HUD's buttons for attacks and menus, and BlockButtons
    // disables all buttons of the HUD.
    void BlockMenus();
    void BlockButtons();
    // Shows a window in front of the banner about quests (QuestNotice).
    static void BringToFront(SceneObject& window);

    Task<MainStateEvent> run;

private:
    void Override(const ActionMappingStack::Mappings& mappings);
    ActionMappingStack::Mappings no_input_mapping;
    // The value of PlayerUI::TimesOverridesCleared when this event added `no_input_mapping` to the HUD. If
    // the value has changed since, the HUD has already removed `no_input_mapping`, and this event must not
    // remove it again.
    int times_cleared = 0;
};

}
