#pragma once

#include "game/field/events/EventBase.h"
#include "game/field/main/ActionMappingStack.h"

namespace solvane {

// An event that stops the world for one thing after the other, from its making to its end.
class TaskEvent : public EventBase {
public:
    void Init(std::shared_ptr<const EventData> in_event_data) override;
    MainStateEvent Proc() override;
    void Exit() override;

protected:
    // Says where the main scene goes afterwards. When it fails, the field goes on.
    virtual Task<MainStateEvent> Run() = 0;
    // Until the event ends, buttons of the display do nothing: those for fights and menus, or all of them.
    void BlockMenus();
    void BlockButtons();
    // Over the notices, which stay where they are.
    static void Raise(SceneObject& window);

    Task<MainStateEvent> run;

private:
    void Override(const ActionMappingStack::Mappings& mappings);
    ActionMappingStack::Mappings no_input_mapping;
    // When they were added.
    int times_cleared = 0;
};

}
