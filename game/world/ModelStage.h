#pragma once

#include "game/core/SoundManager.h"
#include "game/world/ModelGenerator.h"
#include "game/world/MotionPlayer.h"

namespace solvane {

class VoicePlayer;

// Shows a character in a menu, in one of the character's styles, with motions and voice. The model is a child
// of this object.
class ModelStage final : public Behaviour {
public:
    using Motions = std::vector<MotionPlayer::MotionInfo>;

    // Raised when a new character and its motions have loaded, and after each change of its costumes.
    Event<> shown;

    // Replaces the character; style id 0 leaves the place empty. If the style is already shown, only its
    // costumes change, and `motions` is ignored. A newer call cancels an earlier call whose character is
    // still loading.
    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {}, Motions motions = {});
    void Clear() { Show(0); }
    int StyleId() const { return style_id_; }
    // Null until the model is loaded.
    const Ref<SceneObject>& Model() const { return model_; }
    // Null until the model and its motions are loaded.
    MotionPlayer* GetMotionPlayer() const { return is_ready_ && model_ ? motion_player_.Get() : nullptr; }
    void SetVisible(bool visible);

    // Speaks one of the character's lines of this type, with moving lips.
    void Say(SoundManager::SystemVoiceType type);
    void Hush() { voice_player_ = nullptr; }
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
    Own<MotionPlayer> motion_player_;
    Own<VoicePlayer> voice_player_;
    // Whether the model and its motions have loaded.
    bool is_ready_ = false;
    bool visible_ = true;
};

}
