#pragma once

#include "game/data/MasterTable.h"
#include "game/world/MapObjectGenerator.h"

namespace solvane {

class FreeTalkObject;
struct FreeTalkMasterData;

// Places a random group of chatting characters in a field in free mode. As the story advances, more groups
// can appear.
class FreeTalkGenerator final : public MapObjectGenerator {
public:
    int freeTalkTableId = 0;

    const Ref<FreeTalkObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override { return false; }

private:
    // Chooses a random group of characters from the table `freeTalkTableId`. Returns null if every group is
    // still locked or has a character who is already in the field. The log then says why.
    MasterRow<FreeTalkMasterData> PickGroup() const;
    void Delete(const Ref<FreeTalkObject>& group) const;

    Ref<FreeTalkObject> generated_object;
    // The group's characters. While this group exists, these characters can't be in another group.
    std::vector<int> chara_ids;
};

// Places the objects of a mission in a field in free mode.
class FreeMissionGenerator final : public MapObjectGenerator {
protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override { return false; }

private:
    Ref<SceneObject> _generateObject;
};

}
