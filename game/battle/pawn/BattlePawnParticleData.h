#pragma once

#include "engine/scene/SceneObject.h"

namespace solvane {

class ParticleComponent;
class PawnObject;

// A character's particle effects. Each effect is created when it is first needed, and then reused.
class BattlePawnParticleData final : public Object {
public:
    // The look of an effect on a character. The particles are attached to the meshes of `pawn`, and have the
    // colours that belong to `color_id` and `style_type`.
    struct Look {
        Ref<PawnObject> pawn;
        int color_id = -1;
        int style_type = 0;
    };

    // Plays an effect at a place in the world.
    void PlayParticle(const std::string& in_asset_key, glm::vec3 in_position, glm::quat in_rotation,
                      Look in_look);
    // Plays an effect that follows an object.
    void PlayParticle(const std::string& in_asset_key, SceneObject& in_attach, Look in_look);
    bool IsData(const std::string& in_asset_key) const { return data_list.contains(in_asset_key); }
    bool IsLoaded(const std::string& in_asset_key) const;
    bool ActiveSelf(const std::string& in_asset_key) const;
    void SetActive(const std::string& in_asset_key, bool in_active);
    // Hides the effect. With a ParticleComponent, the particles that are already visible fade out first;
    // without one, the effect vanishes at once.
    void Hide(const std::string& in_asset_key);
    void StopAllPartice();

protected:
    void OnDestroyed() override;

private:
    struct Data {
        Ref<SceneObject> obj;
        Ref<ParticleComponent> particle_component;

        void Restart(const Look& look) const;
    };
    Task<> Load(std::string asset_key, Ref<SceneObject> attach, std::optional<glm::vec3> position,
                glm::quat rotation, Look look);

    std::map<std::string, Data> data_list;
};

}
