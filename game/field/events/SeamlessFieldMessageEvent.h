#pragma once

#include "game/field/events/FieldTalkEvent.h"

namespace solvane {

class SeamlessFieldMessage;

// A character in the field says some lines in a speech balloon.
class SeamlessFieldMessageEvent : public FieldTalkEvent {
public:
    SeamlessFieldMessageEvent()
        : SeamlessFieldMessageEvent({"Seamless", ControllerData::UICommonType::West}) {}
    // Selects the lines of the group `in_group_id` in SeamlessFieldMessageMaster. `in_camera` may be null.
    void SetSeamlessData(int in_group_id, Ref<SeamlessCameraController> in_camera,
                         Ref<SeamlessFieldMessage> in_message, Callback<> in_on_exit);
    void Exit() override;

protected:
    struct Line {
        std::string table_name, message_key;
        // The line's voice recording; empty without one.
        std::string addressable_name, cue_name;
    };
    using FieldTalkEvent::FieldTalkEvent;
    void SetLines(std::vector<Line> in_lines, Ref<SeamlessCameraController> in_camera,
                  Ref<SeamlessFieldMessage> in_message, Callback<> in_on_exit);
    // Called when a line begins. Derived classes let the character play a motion for the line.
    virtual void Act(size_t in_line) {}

    bool IsThere() const override { return bool(_seamlessFiedlMessage); }

private:
    Task<> Talk() final;

    std::vector<Line> lines;
    Ref<SeamlessFieldMessage> _seamlessFiedlMessage;
};

}
