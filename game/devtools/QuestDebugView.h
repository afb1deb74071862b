#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Shows over a field how far the quest that is played has come, and where quests go on there.
class QuestDebugView final : public Behaviour {
public:
    // Set by the template.
    Ref<Label> current_main_quest_text, map_quest_text;

    // It shows while `DebugParameter::quest_debug_view` is set.
    static void Switch();

protected:
    void OnFrame() override;
};

}
