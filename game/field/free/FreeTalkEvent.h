#pragma once

#include "game/data/MasterTable.h"
#include "game/field/events/FieldTalkEvent.h"

namespace solvane {

class FreeTalkObject;
class FreeTalkWindow;
struct FreeTalkMessageMasterData;

// The player joins a group that chats: he reads them in the window of the display, and answers.
class FreeTalkEvent final : public FieldTalkEvent {
public:
    FreeTalkEvent() : FieldTalkEvent({"FreeTalk", ControllerData::UICommonType::Decide}) {}
    void SetFreeTalkData(FreeTalkObject& in_talkers, Callback<> in_on_exit);
    void Exit() override;

protected:
    bool IsThere() const override { return talkers && window; }
    Task<> Talk() override;

private:
    // Both answer the lines that follow; empty at the end of the talk.
    Task<std::string> Talk(std::string in_group_id);
    Task<std::string> Choose(MasterRow<FreeTalkMessageMasterData> line);
    // A touch shows all of it.
    Task<> Typewriter(std::string in_text);
    void HideChoices();

    Ref<FreeTalkObject> talkers;
    Ref<FreeTalkWindow> window;
};

}
