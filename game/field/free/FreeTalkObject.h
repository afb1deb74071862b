#pragma once

#include "engine/assets/AssetRef.h"
#include "game/data/MasterTable.h"
#include "game/field/free/FreeActor.h"
#include "game/field/scene/SeamlessObjectBase.h"

namespace solvane {

class ModelGenerator;
struct FreeTalkMasterData;
struct FreeTalkMessageMasterData;

// Up to three characters who stand together in the free field and chat. The player can join them.
class FreeTalkObject : public SeamlessObjectBase {
public:
    // A place in the group; nobody stands there without an id.
    struct Talker {
        // Set by the template.
        Ref<SceneObject> _spawnPoint;
        int _charaId = 0, costume_id = 0;
        std::string _idleText;
        FreeActor::Act idle;
        LatestPiece icon;
        Own<ModelGenerator> model;
        // None before he is seen.
        Own<FreeActor> actor;
    };
    std::array<Talker, 3> talkers;
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    // Everybody comes. From then on the player can join them.
    Task<> ModelLoad();

    const std::string& StartGroup() const { return _startTalkMessageGroupId; }
    MasterRows<FreeTalkMessageMasterData> LinesOf(const std::string& in_group_id) const;
    void Act(const FreeTalkMessageMasterData& in_line);
    // What hangs over their heads is out of the way while they talk to the player.
    void SetIconsActive(bool in_active);
    void Idle();
    // The player has heard them out.
    void SetRead();

protected:
    virtual bool HasTips() const { return true; }
    void OnFrame() override;
    Task<> OnEnter() override;
    void PlayerLeaves() override;
    void OnRemove() override;

private:
    void SetFreeTalkMaster(const FreeTalkMasterData& in_data);
    std::vector<FreeActor::Act> ActsOf(size_t in_talker) const;
    // False when the player has gone meanwhile.
    Task<bool> ShowIcons();
    bool IsRead() const;
    void Reaction();

    int _id = 0;
    std::string _startTalkMessageGroupId;
    // All that the talk can come to.
    MasterRows<FreeTalkMessageMasterData> _talkMessageMasterDatas;
    // Whether the player has heard it.
    LatestPiece talk_icon_data;
};

// Those whom a mission brings with its template. They need no explanation.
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
