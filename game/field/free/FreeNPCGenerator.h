#pragma once

#include "game/data/MasterTable.h"
#include "game/world/StandingObjectGenerator.h"

namespace solvane {

class FreeNpcObject;
struct FreeNpcMasterData;
struct FreeNpcSeamlessGroupMasterData;

// A place in the free field where one of a group of characters is met. Who that is, what he wears and talks
// about stays the same until the player comes into the free field anew.
class FreeNPCGenerator final : public StandingObjectGenerator {
public:
    int freeNpcGroupId = 0;

    const Ref<FreeNpcObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;

private:
    struct Drawn {
        MasterRow<FreeNpcMasterData> npc;
        MasterRow<FreeNpcSeamlessGroupMasterData> talk;
    };
    // Without a talk there is nobody, and the log says why.
    Drawn Draw() const;

    Ref<FreeNpcObject> generated_object;
    int chara_id = 0;
};

}
