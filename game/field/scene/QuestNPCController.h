#pragma once

#include "game/field/scene/QuestNPCObject.h"

namespace solvane {

// Creates a quest's character at this object's position. The character begins to walk when SetQuestStart is
// called, and is removed with this object.
class QuestNPCController final : public Behaviour {
public:
    enum class NPCType { None, Follow, Advance, Caution };

    // Set by the object's template in content/.
    FieldObjectParameter object_parameter{.type = FieldObjectType::QuestNPC};
    NPCType npc_type{};
    MoveParameter move_parameter;
    std::vector<AdvancePositionParameter> advance_position_list;
    CautionParameter caution_parameter;
    // Called when the player fails to follow the character unseen: the character notices the player, or the
    // player falls too far behind. The argument is the id of the story to play next.
    Callback<int> caution_retry_action;

    void SetQuestStart() { isQuestStart = true; }
    // Null until the character has loaded.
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
