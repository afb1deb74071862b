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
    // Buttons of the display do something else, or nothing, until the event ends.
    void Override(const std::vector<ActionMappingStack::Mapping>& in_mappings);
    // Those for fights and menus.
    void BlockMenus();

    Task<MainStateEvent> run;

private:
    std::vector<ActionMappingStack::Mapping> no_input_mapping;
};

}
