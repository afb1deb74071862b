#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/FieldObjectIcon.h"
#include "game/world/MotionPlayer.h"

namespace solvane {

namespace Battle {
struct BattleFaceEmotion;
}
class FacialBlender;
class SeamlessFieldMessage;
struct FreeNpcSeamlessGroupMasterData;

// A character whom the player meets in the free field, who says something to himself and can be talked to.
// What he talks about depends on how often the player came, and on the style that the player steers.
class FreeNpcObject final : public FieldObjectIcon {
public:
    // How the next talk is chosen: to the last one, which then stays, or around.
    enum class MessageType { First, Loop };
    struct SpecifiedGroup {
        int style_id;
        std::string group_id;
    };
    // How he moves and looks during a talk. The first entries are what he does by himself, and the others
    // belong to the lines.
    struct Acting {
        std::vector<MotionPlayer::MotionInfo> motions;
        std::vector<int> faces;
    };

    // Set by the template.
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;
    int _idleFacialId = 0;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void SetModelObject(SceneObject& in_model) { _modelObject = &in_model; }
    // For the model. From then on he can be talked to.
    void MotionDataCreate();

    // Of the next talk, which they count. None when he has nothing to say.
    std::string GetGroupId();
    std::string GetSpecifiedGroupId(int in_style_id);
    const Acting& GetActing(const std::string& in_group_id) const { return _groups.at(in_group_id); }
    Ref<SeamlessFieldMessage> GetSeamlessFieldMessage() const;

protected:
    // Also while a talk stops the world.
    void OnFrame() override;
    void PlayerComes() override { Welcome().Forget(); }
    void PlayerLeaves() override;

private:
    void FreeSeamlessMaster(const FreeNpcSeamlessGroupMasterData& in_data);
    void AddGroup(const std::string& in_group_id);
    std::string Choose(const std::vector<std::string>& groups, int& count) const;
    Task<> Welcome();
    void Reaction();
    Task<> Talk(std::string in_group_id);
    void Idle();

    int _id = 0, _charaId = 0;
    MessageType _messageType{};
    std::string _idleMotion, _idleMotionClip, _idle_text;
    std::vector<std::string> _groupList;
    std::vector<SpecifiedGroup> _specifiedGroupList;
    // Talks so far: the common ones, and those for each style of the party that has some.
    int _eventCount = 0;
    std::map<int, int> _specifiedStyleCount;
    std::map<std::string, Acting> _groups;

    Ref<SceneObject> _modelObject;
    // None without any motion or face.
    Ref<Animator> _npcAnimator;
    Own<MotionPlayer> _motionPlayer;
    Own<FacialBlender> _facialBlender;
    Latest text_;
};

}
