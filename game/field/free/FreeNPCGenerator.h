#pragma once

#include "game/data/MasterTable.h"
#include "game/world/MapObjectGenerator.h"

namespace solvane {

class FreeNpcObject;
class ModelGenerator;
struct FreeNpcMasterData;
struct FreeNpcSeamlessGroupMasterData;

// A place in the free field where one of a group of characters is met. Who that is, what he wears and talks
// about stays the same until the player comes into the free field anew.
class FreeNPCGenerator final : public MapObjectGenerator {
public:
    int freeNpcGroupId = 0;

    const Ref<FreeNpcObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override { return false; }
    void OnRemove() override { ReleaseModel(); }

private:
    struct Drawn {
        MasterRow<FreeNpcMasterData> npc;
        MasterRow<FreeNpcSeamlessGroupMasterData> talk;
    };
    // Without a talk there is nobody, and the log says why.
    Drawn Draw() const;
    void ReleaseModel();

    Ref<FreeNpcObject> generated_object;
    int chara_id = 0;
    Own<ModelGenerator> model_;
};

}
