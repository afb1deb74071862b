#pragma once

#include "game/core/SoundManager.h"
#include "game/world/ModelGenerator.h"
#include "game/world/MotionPlayer.h"

namespace solvane {

class VoicePlayer;

// Where somebody stands in a menu, below its object: a style in the costumes that he is to show, with his
// motions and his voice. Nothing of whoever stood there before is left behind.
class ModelStage final : public Behaviour {
public:
    using Motions = std::vector<MotionPlayer::MotionInfo>;

    // Each time he stands there: when he has come, and when he has changed his costumes.
    Event<> shown;

    // The newest request wins. Nobody is there without a style; other costumes of the same one are only put
    // on.
    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {}, Motions motions = {});
    void Clear() { Show(0); }
    int StyleId() const { return style_id_; }
    // None until he stands there.
    const Ref<SceneObject>& Model() const { return model_; }
    MotionPlayer* Player() const { return is_ready_ && model_ ? motions_.Get() : nullptr; }
    void SetVisible(bool visible);

    // One of his lines for that moment, with his lips. A new one breaks off the last.
    void Say(SoundManager::SystemVoiceType type);
    void Hush() { voice_ = nullptr; }
    bool IsTalking() const;

protected:
    void OnFrame() override;
    void OnRemove() override { Leave(); }

private:
    void Leave();
    void OnModel(SceneObject& model);
    void OnReady();
    std::vector<int> CostumeIds() const;

    int style_id_ = 0;
    ModelGenerator::CostumeDatas costumes_;
    Motions motion_infos_;
    Own<ModelGenerator> generator_;
    Ref<SceneObject> model_;
    Ref<Animator> animator_;
    Own<MotionPlayer> motions_;
    Own<VoicePlayer> voice_;
    // With his motions.
    bool is_ready_ = false;
    bool visible_ = true;
};

}
