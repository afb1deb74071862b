#pragma once

#include "engine/core/Event.h"
#include "engine/physics/Physics.h"

namespace solvane {

class IKLookAtComponent;
class PawnObject;

// Finds the nearest opponent that is in front of the character and in clear sight.
class SearchCollider final : public Behaviour {
public:
    float search_angle = 60;
    float search_deistance = 5;
    // Set by the object's template in content/.
    Ref<SphereCollider> sphere_collider;
    // Called in every frame while opponents are near: with the nearest opponent in sight, or with null if
    // none is in sight.
    Callback<Ref<PawnObject>> discover_action;

    // Tag of the opponents; empty to look for none.
    void SetSearchTag(std::string in_search_tag);
    void SetLayer(const std::string& in_layer_name) { object().layer = Layers::Number(in_layer_name); }
    void SetSearchAngle(float in_search_angle) { search_angle = in_search_angle; }
    void ResetSearchAngle() { search_angle = default_search_Angle; }
    void SetSearchDistance(float in_distance);
    void SetColliderEnable(bool in_enable);
    float GetSearchAngle() const { return search_angle; }
    float GetDefaultSearchhAngle() const { return default_search_Angle; }
    float GetSearchDeistance() const { return search_deistance; }
    bool IsAngle(const Transform& target_trans) const;
    bool IsDistance(const Transform& target_trans) const;

    // Sets the component that makes the character look at objects of interest nearby.
    void SetIKLookAt(Ref<IKLookAtComponent> in_ik_look_at) { ik_look_at = std::move(in_ik_look_at); }
    void SetIkLookAtActive(bool in_active);

    void PlayableUpdate(float in_delta_time);

protected:
    void OnCreate() override;
    void OnDisable() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerExit(Collider& other) override;

private:
    void UpdateCollider();
    bool IsInSight(const PawnObject& pawn) const;
    void LookAtNearest();

    std::string search_tag;
    bool is_collider_enable = true;
    float default_search_Angle = 60;
    // The characters nearby, in the order in which they came near.
    std::vector<Ref<PawnObject>> trigger_object_list;
    Ref<IKLookAtComponent> ik_look_at;
    bool ik_look_at_active = false;
    // Objects of interest nearby, each with the point to look at (null until its model has loaded).
    std::vector<std::pair<Ref<Collider>, Ref<SceneObject>>> ik_look_at_list;
};

}
