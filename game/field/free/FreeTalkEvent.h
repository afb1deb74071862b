#pragma once

#include "game/data/MasterTable.h"
#include "game/field/events/FieldTalkEvent.h"

namespace solvane {

class FreeTalkObject;
class FreeTalkWindow;
struct FreeTalkMessageMasterData;

// The player joins a group of characters that chat. Their lines appear in the talk window, and the player can
// choose answers.
class FreeTalkEvent final : public FieldTalkEvent {
public:
    FreeTalkEvent() : FieldTalkEvent({"FreeTalk", ControllerData::UICommonType::Decide}) {}
    void SetFreeTalkData(FreeTalkObject& in_talkers, Callback<> in_on_exit);
    void Exit() override;

protected:
    bool IsThere() const override { return talkers && window; }
    Task<> Talk() override;

private:
    // Return the id of the next group of lines; empty at the end of the talk.
    Task<std::string> Talk(std::string in_group_id);
    Task<std::string> Choose(MasterRow<FreeTalkMessageMasterData> line);
    // Shows the text letter by letter. A touch shows the rest at once.
    Task<> Typewriter(std::string in_text);
    void HideChoices();

    Ref<FreeTalkObject> talkers;
    Ref<FreeTalkWindow> window;
};

}
