/*
 * Builds the lines of a talk from the message rows of one group and has the character act along
 * with them. SetFreeNPCSeamlessData must run first, because it stores the character and the group
 * id that Act passes on for each line. Exit returns the character to idle before the base class
 * finishes the talk.
 */
#include "game/field/free/FreeNpcEvent.h"

#include "game/data/master/NpcRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/free/FreeNpcObject.h"
#include "game/field/scene/SeamlessCameraController.h"
#include "game/field/scene/SeamlessFieldMessage.h"

namespace solvane {

void FreeNpcEvent::SetFreeNPCSeamlessData(std::string in_group_id, FreeNpcObject& in_npc,
                                          Callback<> in_on_exit) {
    npc = &in_npc;
    group_id = std::move(in_group_id);
    std::vector<Line> said;
    // FreeNpcObject::ActsOf reads the same rows in the same order, so a line and its act share one
    // index. Group "12" with index 3 gives the text key "free_talk_12_03".
    for (const auto& row : MasterDataAccessor::instance()->GetFreeNpcSeamlessMessageMasterMaster(group_id))
        said.push_back({fmt::format("FreeNpc{}", in_npc.CharacterId()),
                        fmt::format("free_talk_{}_{:02}", group_id, row->seamless_field_massage_index),
                        row->addressable_name, row->cue_name});
    if (said.empty()) log::Error("存在しないseamlessFieldMessageGroupIdです。[{}]", group_id);
    SetLines(std::move(said), in_npc._cameraController, in_npc.GetSeamlessFieldMessage(),
             std::move(in_on_exit));
}

void FreeNpcEvent::Act(size_t in_line) {
    if (npc) npc->Act(group_id, in_line);
}

void FreeNpcEvent::Exit() {
    if (npc) npc->Idle();
    SeamlessFieldMessageEvent::Exit();
}

}
