#pragma once

#include "engine/assets/AssetRef.h"
#include "engine/core/ClassName.h"
#include "game/world/AttachParticleMesh.h"
#include "game/world/FaceEmotionController.h"
#include "game/world/FieldObject.h"
#include "game/world/IKControllerComponent.h"
#include "game/world/ObjectController.h"

namespace engine {
class CapsuleCollider;
class CharacterController;
class NavAgent;
}

namespace solvane {

class CharacterLimLight;
class ColliderVisualizer;
class FootComponent;
class IKLookAtComponent;
class ModelGenerator;
class PawnActionStateMachine;
class Sound3DComponent;
struct CharacterLimLightDataList;
struct FieldFloorData;

// An animated character: party member, enemy, co-op partner or story figure. It holds the character's model,
// its movement and all that shows on it; its controller decides what it does.
class PawnObject : public FieldObject {
public:
    struct BoneData {
        HumanBone bone{};
        // Of the bone's object in the model.
        std::string bone_name;
    };
    // The parts of a costume that can be exchanged alone.
    enum class MeshType { head, Face, Top, Coat, Bottom };
    enum class AnimParameterKeyName {
        Idle,
        Walk,
        Run,
        Attack,
        Skill,
        KnockBack,
        Down,
        DownLoop,
        GrappleDamage,
        Dead,
        Take,
        Check,
        Talk
    };
    // The animator's parameter that drives a motion.
    static const std::map<AnimParameterKeyName, std::string> ANIM_CONDITION;

    PawnObject();
    ~PawnObject() override;

    // Set by the template.
    Ref<CharacterController> character_controller;
    Ref<NavAgent> nav_agent;
    Ref<CapsuleCollider> capsule_collider;
    AssetRef<FieldFloorData> floor_data;
    AssetRef<CharacterLimLightDataList> character_lim_light_data;
    std::vector<BoneData> bone_data_list;
    // Of the speed, over the seconds that a hit still stops the character.
    Curve hit_stop = Curve::Linear(1, 1);

    // Whether RotateToVelocityDirection turns it.
    bool is_rotation = true;
    std::vector<glm::vec3> route_list;
    int current_route_index = 0;
    float move_speed = 5;
    float move_speed_buff = 1;
    // In place of the speeds; 0 for none.
    float override_move_speed = 0;
    float override_rotation_speed = 0;
    // Parts of the way that one call turns it.
    float rotation_speed = 0.1f;
    float rotation_anim_speed = 0.2f;
    float hit_stop_time = 0;

    Own<PawnActionStateMachine> state_machine;
    Ref<SceneObject> weapon;
    // Only while a developer looks at the character's volumes.
    Ref<ColliderVisualizer> collider_visualizer;
    // Made the model, and keeps what it loaded for it.
    Own<ModelGenerator> model_generator;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void PlayableUpdate(float in_delta_time) override;
    // Moves at the pawn's speed and falls.
    virtual void AddPosition(glm::vec3 in_velocity);
    virtual void SetVelocity(glm::vec3 in_velocity) { velocity = in_velocity; }
    virtual void RotateToVelocityDirection(glm::vec3 in_velocity);
    // Finds the parts that move it on its own object; for templates.
    virtual void Reset();

    // Puts a ready-made character into the pawn; false when there is none of that name.
    Task<bool> CreateBoneObject(std::string in_addressable_name);
    bool IsBoneComplete() const { return boneCreateComplete; }

    template <class T> T& SetController() { return static_cast<T&>(TakeController(engine::Make<T>())); }
    // Throws when the class does not derive from T.
    template <class T> T& SetController(ControllerType in_type) {
        Own<ObjectController> made = in_type();
        const Ref<T> match = Ref<ObjectController>(made).template As<T>();
        if (!match)
            throw Error("{} is not the right kind of controller for {}", ClassName(*made), object().name);
        TakeController(std::move(made));
        return *match;
    }
    ObjectController* GetController() const { return controller.Get(); }
    template <class T> Ref<T> GetController() const {
        return Ref<ObjectController>(controller).template As<T>();
    }

    // What whoever assembled a model does with it; the single steps follow.
    void BindModel(SceneObject& in_model);
    void SetBaseBone(SceneObject& in_base_bone);
    void AddFaceEmotionController();
    void AddFotComponent();
    void AddIkControllerComponent();
    void AddIkLookAt();
    void ResetMeshMaterialsData();
    void SetSpringBonesParamResetFlag(bool in_enable);

    SceneObject* GetBaseBone() const { return base_bone.Get(); }
    const std::vector<BoneData>& BoneDataList() const { return bone_data_list; }
    SceneObject* GetBoneTransform(HumanBone in_bone);
    Ref<Animator> GetAnimator();
    Ref<Animator> GetFaceAnimator();
    Ref<SkinnedMeshRenderer> GetFaceMesh() const;
    Ref<SkinnedMeshRenderer> GetPartsMesh(AttachParticleMesh::PartsType in_parts_type) const;
    Ref<Sound3DComponent> GetVoiceComponent() const;
    const Ref<NavAgent>& GetNavAgent() const { return nav_agent; }
    const Ref<CharacterController>& GetCharacterController() const { return character_controller; }
    const Ref<IKLookAtComponent>& GetIkLookAt() const { return ik_look_at_component; }

    const glm::vec3& GetVelocity() const { return velocity; }
    float GetHitStopVelue() const { return hit_stop_velue; }
    glm::vec3 GetFloorPos(glm::vec3 in_start_pos) const;
    void SetPos(glm::vec3 in_pos);
    glm::quat GetRotateToVelocityDirection(glm::vec3 in_velocity) const;
    // It moves by itself, or over the navigation mesh as somebody else says.
    void EnableCharacterController();
    void EnableNavAgent();
    void SetEnabledNavAgent(bool in_enabled);

    // With `is_renderer_change` a pawn that is wholly transparent is hidden as well.
    void SetAlpha(float in_alpha, bool is_renderer_change);
    float GetMeshAlpha() const { return mesh_alpha; }
    void SetMeshRenderer(bool is_renderer);
    void SetMeshLayer(int in_layer);

    // Each does nothing without the part that it is for.
    void SetFaceEmotionData(const Battle::FacialDataList* in_data, bool is_loop, bool is_blend,
                            float in_blend_time);
    void SetFaceEmotionData(FaceEmotionController::Tracks in_data, float in_anim_end_time, bool is_loop,
                            bool is_blend, float in_blend_time);
    void RemoveFaceEmotionData(const Battle::FacialDataList* in_data);
    void RemoveFaceEmotionData(const FaceEmotionController::Tracks& in_data);
    bool IsBlendData(const Battle::FacialDataList* in_data) const;
    bool IsBlendData(const FaceEmotionController::Tracks& in_data) const;
    void SetFaceBlendTime(float in_time);
    // Whether it shows its expressions, or leaves the face to somebody else.
    void SetFaceEnabled(bool in_enabled);
    bool ChangeLimLight(int in_id, int in_style_type = 0);
    void ResetLimLight();
    void ResetLimLight(float in_blend_time);
    void RemoveLimLightData(int in_lim_light_id);
    bool IsLimLightData(int in_lim_light_id) const;
    void AddIKData(IKControllerComponent::IKDataRef in_ik_data);
    void RemoveIKData(const IKControllerComponent::IKDataRef& in_ik_data);

    // For the registry, when it freezes the pawn.
    void Pause();
    void UnPause();

protected:
    void OnCreate() override;
    void OnRemove() override;

private:
    ObjectController& TakeController(Own<ObjectController> in_controller);

    Own<ObjectController> controller;
    Ref<Animator> this_animator;
    glm::vec3 velocity = {0, 0, 0};
    float hit_stop_velue = 1;
    bool boneCreateComplete = false;
    float delta_time = 0;
    std::map<HumanBone, Ref<SceneObject>> bone_transform_dic;
    Ref<SceneObject> base_bone;
    std::unique_ptr<CharacterLimLight> lim_light;
    std::unique_ptr<FaceEmotionController> face_controller;
    Ref<FootComponent> foot;
    Ref<IKControllerComponent> ik_component;
    Ref<IKLookAtComponent> ik_look_at_component;
    // As its template says, before the skin's width lifts it.
    glm::vec3 character_controller_center = {0, 0, 0};
    std::shared_ptr<Properties> _materialPropertyBlock;
    struct Mesh {
        Ref<Renderer> renderer;
        bool castsShadow;
        uint32_t layers;
    };
    std::vector<Mesh> renderer_list;
    float mesh_alpha = 1;
};

}
