#pragma once

#include "game/field/scene/QuestNPCObject.h"

namespace solvane {

// Brings a character of a quest's step to its place, and leads him once the step has begun. He goes with it.
class QuestNPCController final : public Behaviour {
public:
    enum class NPCType { None, Follow, Advance, Caution };

    // Set by the template.
    FieldObjectParameter object_parameter{.type = FieldObjectType::QuestNPC};
    NPCType npc_type{};
    MoveParameter move_parameter;
    std::vector<AdvancePositionParameter> advance_position_list;
    CautionParameter caution_parameter;
    // Hears what the player did wrong, as the number of the story that follows.
    Callback<int> caution_retry_action;

    void SetQuestStart() { isQuestStart = true; }
    // None until he is there.
    const Ref<QuestNPCObject>& Npc() const { return npc_object; }

protected:
    void OnStart() override { CreateObject().Forget(); }
    void OnFrame() override;
    void OnRemove() override;

private:
    Task<> CreateObject();
    void Begin();

    Ref<QuestNPCObject> npc_object;
    bool isQuestStart = false, has_begun = false, is_stopped = false;
};

}
