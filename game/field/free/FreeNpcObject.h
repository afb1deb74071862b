#pragma once

#include "engine/assets/AssetRef.h"
#include "game/field/free/FreeActor.h"
#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

struct FreeNpcSeamlessGroupMasterData;

// A character whom the player meets in the free field, who says something to himself and can be talked to.
// What he talks about depends on how often the player came, and on the style that the player steers.
class FreeNpcObject final : public SeamlessObjectBase {
public:
    struct SpecifiedGroup {
        int style_id;
        std::string group_id;
    };

    // Set by the template.
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void SetModelObject(SceneObject& in_model) { _modelObject = &in_model; }
    // For the model. From then on he can be talked to.
    void MotionDataCreate();

    // Of the next talk, which they count. None when he has nothing to say.
    std::string GetGroupId() { return ChooseTalk(_messageType, _groupList, _eventCount); }
    std::string GetSpecifiedGroupId(int in_style_id);

    int CharacterId() const { return _charaId; }
    // As that line of a group says.
    void Act(const std::string& in_group_id, size_t in_line);
    void Idle();

protected:
    // Also while a talk stops the world.
    void OnFrame() override;
    Task<> OnEnter() override;

private:
    void FreeSeamlessMaster(const FreeNpcSeamlessGroupMasterData& in_data);
    std::vector<FreeActor::Act> ActsOf(const std::string& in_group_id) const;
    void Reaction();

    int _id = 0, _charaId = 0;
    MessageType _messageType{};
    std::string _idleMotion, _idleMotionClip, _idle_text;
    int _idleFacialId = 0;
    std::vector<std::string> _groupList;
    std::vector<SpecifiedGroup> _specifiedGroupList;
    // Talks so far: the common ones, and those for each style of the party that has some.
    int _eventCount = 0;
    std::map<int, int> _specifiedStyleCount;

    Ref<SceneObject> _modelObject;
    // None before he is seen.
    Own<FreeActor> actor;
    std::map<std::string, std::vector<FreeActor::Act>> _groups;
};

}
