#pragma once

#include "game/data/MasterTable.h"
#include "game/world/StandingObjectGenerator.h"

namespace solvane {

class FreeNpcObject;
struct FreeNpcMasterData;
struct FreeNpcSeamlessGroupMasterData;

// Places one of a group of characters in the free field. Character, costume and talk stay the same until the
// player enters the free field again.
class FreeNPCGenerator final : public StandingObjectGenerator {
public:
    int freeNpcGroupId = 0;

    const Ref<FreeNpcObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;

private:
    struct PickedNpc {
        MasterRow<FreeNpcMasterData> npc;
        MasterRow<FreeNpcSeamlessGroupMasterData> talk;
    };
    // Chooses a character and a talk at random. If no character can be placed here, `talk` is null, and the
    // log says why.
    PickedNpc PickNpc() const;

    Ref<FreeNpcObject> generated_object;
    int chara_id = 0;
};

}
