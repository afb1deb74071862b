#pragma once

#include "engine/ui/Label.h"

namespace solvane {

// Shows the progress of the current main quest, and the places in this field where the player can continue a
// quest.
class QuestDebugView final : public Behaviour {
public:
    // Set by the object's template in content/.
    Ref<Label> current_main_quest_text, map_quest_text;

    // Toggles `DebugParameter::quest_debug_view`, which shows this view.
    static void Switch();

protected:
    void OnFrame() override;
};

}
