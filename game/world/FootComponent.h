#pragma once

#include "engine/animation/Animator.h"
#include "engine/assets/AssetRef.h"
#include "engine/audio/CueSheet.h"

namespace solvane {

class Sound3DComponent;
struct FieldFloor;
struct FieldFloorData;

// Lets a character's steps sound and raise dust as the floor below demands. Belongs beside the animator,
// whose clips tell of every footfall.
class FootComponent final : public Behaviour, public AnimationEventHandler {
public:
    // Silent until all that it needs has loaded.
    void Initialized(Ref<SceneObject> in_owner_trans, Ref<SceneObject> in_right_trans,
                     Ref<SceneObject> in_left_trans, const AssetRef<FieldFloorData>& in_floor_data);

    // An event's number is 0 for the right foot. That of a battle may name another cue.
    void Walk(const ClipEvent& in_event);
    void Run(const ClipEvent& in_event);
    void BattleWalk(const ClipEvent& in_event);
    void OnAnimationEvent(const ClipEvent& in_event) override;

    // The floor below a position, or the position itself without one.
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
    // One for each effect and foot, which every step uses again.
    std::map<std::string, Task<Ref<SceneObject>>> effect_handle_dic;
    // Under the right and the left foot.
    std::array<Ref<Sound3DComponent>, 2> atom_sources;
    uint32_t mask = 0;
    // The foot that stepped last, so that two clips that blend don't both sound.
    int call_bone = -1;
};

}
