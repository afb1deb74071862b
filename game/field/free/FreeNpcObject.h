#pragma once

#include "engine/assets/AssetRef.h"
#include "game/field/free/FreeActor.h"
#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

struct FreeNpcSeamlessGroupMasterData;

// A character that the player can talk to in free mode. What the character says depends on the number of
// talks so far and on the player's character style.
class FreeNpcObject final : public SeamlessObjectBase {
public:
    struct SpecifiedGroup {
        int style_id;
        std::string group_id;
    };

    // Set by the object's template in content/.
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void SetModelObject(SceneObject& in_model) { _modelObject = &in_model; }
    // Loads the motions for the model. After that the player can talk to the character.
    void MotionDataCreate();

    // Return the id of the group of lines for the next talk, and count that talk. The id is empty if the
    // character has nothing to say. GetSpecifiedGroupId uses only lines for the style `in_style_id`.
    std::string GetGroupId() { return ChooseTalk(_messageType, _groupList, _eventCount); }
    std::string GetSpecifiedGroupId(int in_style_id);

    int CharacterId() const { return _charaId; }
    // Plays the motion and the facial expression for the line `in_line` of the talk `in_group_id`.
    void Act(const std::string& in_group_id, size_t in_line);
    void Idle();

protected:
    // Updates the character even while a talk pauses the field.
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
    // Number of talks so far, except talks with special lines for the player's character style.
    // `_specifiedStyleCount` counts those talks, by style id.
    int _eventCount = 0;
    std::map<int, int> _specifiedStyleCount;

    Ref<SceneObject> _modelObject;
    // Null before MotionDataCreate.
    Own<FreeActor> actor;
    std::map<std::string, std::vector<FreeActor::Act>> _groups;
};

}
