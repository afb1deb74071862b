#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/ModelStage.h"

namespace solvane {

class FacialBlender;
class VoicePlayer;
namespace Battle {
struct BattleFaceEmotion;
}

// Somebody on a versus screen: he stands ready, shows at the start of the battle that he is, and at its end
// how he takes it. He stands on his stage.
class VersusFigure final : public Behaviour {
public:
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    // The newest wins. Nobody is there without a style.
    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {});
    void Clear() { Show(0); }
    bool IsReady() const { return bool(face_); }
    // Done when he has said what he has to say; at once when nobody is there.
    Task<> Start(bool is_speaking = true);
    // 1 won, 2 lost, 3 a draw. He goes on like that.
    void Conclude(int result);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Stand();
    void Repeat(std::string motion);

    Ref<ModelStage> stage_;
    Own<FacialBlender> face_;
    // Keeps his words loaded.
    Own<VoicePlayer> voice_;
};

}
