#pragma once

#include "game/field/events/SeamlessFieldMessageEvent.h"

namespace solvane {

class FreeNpcObject;

// A talk with a character in free mode. The character has a motion and a facial expression for each line.
class FreeNpcEvent final : public SeamlessFieldMessageEvent {
public:
    FreeNpcEvent() : SeamlessFieldMessageEvent({"FreeNPC", ControllerData::UICommonType::West}) {}
    void SetFreeNPCSeamlessData(std::string in_group_id, FreeNpcObject& in_npc, Callback<> in_on_exit);
    void Exit() override;

protected:
    void Act(size_t in_line) override;

private:
    Ref<FreeNpcObject> npc;
    std::string group_id;
};

}
