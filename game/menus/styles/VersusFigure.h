#pragma once

#include "engine/assets/AssetRef.h"
#include "game/world/ModelStage.h"

namespace solvane {

class FacialBlender;
class VoicePlayer;
namespace Battle {
struct BattleFaceEmotion;
}

// A character on a versus screen, with motions for waiting, for the start of the battle and for its result.
// Needs a ModelStage on the same object.
class VersusFigure final : public Behaviour {
public:
    AssetRef<Battle::BattleFaceEmotion> _battleFaceEmotion;

    // Shows the character of a style, or nothing if `style_id` is 0. A newer call replaces an older call.
    void Show(int style_id, ModelGenerator::CostumeDatas costumes = {});
    void Clear() { Show(0); }
    bool IsReady() const { return bool(face_); }
    // Plays the motion for the start of the battle, and returns when the character has finished speaking.
    // Returns at once if the character isn't ready or doesn't speak.
    Task<> Start(bool is_speaking = true);
    // Plays the motion for `result` in a loop. `result` is 1 for a victory, 2 for a defeat and 3 for a draw.
    void Conclude(int result);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Stand();
    void Repeat(std::string motion);

    Ref<ModelStage> stage_;
    Own<FacialBlender> face_;
    // Keeps the voice line for the start of the battle loaded.
    Own<VoicePlayer> voice_;
};

}
