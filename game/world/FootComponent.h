#pragma once

#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/audio/CueSheet.h"

namespace solvane {

class Sound3DComponent;
struct FieldFloor;
struct FieldFloorData;

// Plays a sound and an effect at each step of a character. Both depend on the floor. Add this component to
// the animator's object, because that object receives the animation clips' events for the steps.
class FootComponent final : public Behaviour, public AnimationEventHandler {
public:
    // Starts loading the sounds. Steps are silent until the sounds have loaded.
    void Initialized(Ref<SceneObject> in_owner_trans, Ref<SceneObject> in_right_trans,
                     Ref<SceneObject> in_left_trans, const AssetRef<FieldFloorData>& in_floor_data);

    // Each of these functions plays the sound and the effect of one step. The event's `number` is 0 for the
    // right foot. For BattleWalk, the event's `text` may name another cue.
    void Walk(const ClipEvent& in_event);
    void Run(const ClipEvent& in_event);
    void BattleWalk(const ClipEvent& in_event);
    void OnAnimationEvent(const ClipEvent& in_event) override;

    // Returns the point on the floor below a position, or the position itself if there is no floor.
    glm::vec3 GetFloorPos(glm::vec3 in_start_pos) const;

protected:
    void OnRemove() override;

private:
    using Acb = AssetHandle<CueSheet>;
    struct Floor {
        const FieldFloor* kind;
        glm::vec3 point;
    };

    Task<> Load();
    static Task<> LoadSounds(Acb acb_asset, std::string traced);
    std::optional<Floor> FindFloor(glm::vec3 from, float length) const;
    void Step(const ClipEvent& in_event, const Acb& in_acb, const std::string& in_cue_name);
    void PlayStepSE(bool right, const Acb& in_acb, const std::string& in_cue_name, const FieldFloor& floor);
    Task<> PlayEffect(glm::vec3 position, std::string effect, std::string foot_name);
    Task<Ref<SceneObject>> MakeEffect(std::string effect);

    Ref<SceneObject> owner_trans, right_trans, left_trans;
    std::shared_ptr<const FieldFloorData> floor_data;
    Acb walk_acb_asset, run_acb_asset, battle_walk_acb_asset;
    // The effects of the footsteps, which are reused in each step. The key joins the names of effect and
    // foot.
    std::map<std::string, Task<Ref<SceneObject>>> effect_handle_dic;
    // Sound sources of the right and the left foot.
    std::array<Ref<Sound3DComponent>, 2> atom_sources;
    uint32_t mask = 0;
    // The foot that stepped last. When two clips blend, both report the same step, and the second report is
    // ignored.
    int call_bone = -1;
};

}
