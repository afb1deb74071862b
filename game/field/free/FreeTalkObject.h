#pragma once

#include "engine/assets/AssetRef.h"
#include "game/data/MasterTable.h"
#include "game/field/free/FreeActor.h"
#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

class ModelGenerator;
struct FreeTalkMasterData;
struct FreeTalkMessageMasterData;

// Up to three characters who stand together and chat in free mode. The player can join them.
class FreeTalkObject : public SeamlessObjectBase {
public:
    // One of the characters who chat. Unused if `_charaId` is 0.
    struct Talker {
        // Set by the object's template in content/.
        Ref<SceneObject> _spawnPoint;
        int _charaId = 0, costume_id = 0;
        std::string _idleText;
        FreeActor::Act idle;
        WorldIconSlot icon;
        Own<ModelGenerator> model_generator;
        // Null before the model has loaded.
        Own<FreeActor> actor;
    };
    std::array<Talker, 3> talkers;
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    // Loads the characters. After that the player can join their talk.
    Task<> ModelLoad();

    const std::string& StartGroupId() const { return _startTalkMessageGroupId; }
    MasterRows<FreeTalkMessageMasterData> LinesOf(const std::string& in_group_id) const;
    void Act(const FreeTalkMessageMasterData& in_line);
    // Shows the icons over the characters, or hides them while the player talks with the group.
    void SetIconsActive(bool in_active);
    void Idle();
    // Saves that the player has heard this talk.
    void SetRead();

protected:
    virtual bool HasTips() const { return true; }
    void OnFrame() override;
    Task<> OnEnter() override;
    void OnPlayerExit() override;
    void OnRemove() override;

private:
    void SetFreeTalkMaster(const FreeTalkMasterData& in_data);
    std::vector<FreeActor::Act> ActsOf(size_t in_talker) const;
    // Shows the icons over the characters. Returns false if the player has walked away meanwhile.
    Task<bool> ShowIcons();
    bool IsRead() const;
    void Reaction();

    int _id = 0;
    std::string _startTalkMessageGroupId;
    // All lines that may occur in the talk.
    MasterRows<FreeTalkMessageMasterData> _talkMessageMasterDatas;
    // An icon that shows whether the player has heard the talk.
    WorldIconSlot talk_icon_data;
};

// Chatting characters who belong to a mission. They don't trigger the tutorial about talking to characters
// (ShowTips).
class FreeMissionObject final : public FreeTalkObject {
public:
    int talk_id = 0;

protected:
    void OnStart() override { Come().Forget(); }
    bool HasTips() const override { return false; }

private:
    Task<> Come();
};

}
