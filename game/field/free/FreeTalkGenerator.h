#pragma once

#include "game/data/MasterTable.h"
#include "game/world/MapObjectGenerator.h"

namespace solvane {

class FreeTalkObject;
struct FreeTalkMasterData;

// A place in the free field where a group chats, one of several by chance. There are more to choose from as
// the story goes on.
class FreeTalkGenerator final : public MapObjectGenerator {
public:
    int freeTalkTableId = 0;

    const Ref<FreeTalkObject>& Generated_Object() const { return generated_object; }

protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override { return false; }

private:
    // None when nobody can stand here, and the log says why.
    MasterRow<FreeTalkMasterData> Draw() const;
    void Delete(const Ref<FreeTalkObject>& group) const;

    Ref<FreeTalkObject> generated_object;
    // Who is in the group, and so nowhere else.
    std::vector<int> chara_ids;
};

// The same for what belongs to a mission.
class FreeMissionGenerator final : public MapObjectGenerator {
protected:
    Task<> CreateObject(Callback<> in_end_action) override;
    void DeleteObject() override;
    bool UpdateObject() override { return false; }

private:
    Ref<SceneObject> _generateObject;
};

}
