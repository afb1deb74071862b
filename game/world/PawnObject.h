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
// its movement and everything that is shown on the character. The pawn's controller decides what the
// character does.
class PawnObject : public FieldObject {
public:
    struct BoneData {
        HumanBone bone{};
        // Name of the bone's object in the model.
        std::string bone_name;
    };
    // The parts of a character's model that can be exchanged separately.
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
    // Names of the animator parameters that start the motions.
    static const std::map<AnimParameterKeyName, std::string> ANIM_CONDITION;

    PawnObject();
    ~PawnObject() override;

    // Set by the object's template in content/.
    Ref<CharacterController> character_controller;
    Ref<NavAgent> nav_agent;
    Ref<CapsuleCollider> capsule_collider;
    AssetRef<FieldFloorData> floor_data;
    AssetRef<CharacterLimLightDataList> character_lim_light_data;
    std::vector<BoneData> bone_data_list;
    // Factor for the speed of animations and actions while a hit stops the character. The curve's time is the
    // remaining `hit_stop_time`.
    Curve hit_stop = Curve::Linear(1, 1);

    // Whether RotateToVelocityDirection rotates the character.
    bool is_rotation = true;
    std::vector<glm::vec3> route_list;
    int current_route_index = 0;
    float move_speed = 5;
    float move_speed_buff = 1;
    // Used instead of `move_speed` and `rotation_speed`, unless 0.
    float override_move_speed = 0;
    float override_rotation_speed = 0;
    // How much of the remaining angle one call of RotateToVelocityDirection covers, from 0 to 1.
    float rotation_speed = 0.1f;
    float rotation_anim_speed = 0.2f;
    float hit_stop_time = 0;

    Own<PawnActionStateMachine> state_machine;
    Ref<SceneObject> weapon;
    // Exists only while developers display the character's colliders.
    Ref<ColliderVisualizer> collider_visualizer;
    // The generator that has built the model. It keeps the model's assets loaded.
    Own<ModelGenerator> model_generator;

    Task<> InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) override;
    void PlayableUpdate(float in_delta_time) override;
    // Moves the character for one frame, by `in_velocity` multiplied by the character's speed, and applies
    // gravity.
    virtual void AddPosition(glm::vec3 in_velocity);
    virtual void SetVelocity(glm::vec3 in_velocity) { velocity = in_velocity; }
    virtual void RotateToVelocityDirection(glm::vec3 in_velocity);
    // Rotates the character at once, while its model follows within about 0.1 s. For turns that would look
    // like a jump, such as that of a character that is hit from behind.
    void TurnTo(glm::quat in_rotation);
    // Finds the pawn's components for movement and collision, and stores references to them. Call this in the
    // pawn's template, after adding these components.
    virtual void Reset();

    // Loads a model that is a single asset, not assembled from parts, and connects the model to the pawn.
    // Returns false if there is no asset with this key.
    Task<bool> CreateBoneObject(std::string in_addressable_name);
    bool IsBoneComplete() const { return boneCreateComplete; }

    template <class T> T& SetController() { return static_cast<T&>(TakeController(engine::Make<T>())); }
    // Creates a controller with `in_type`. Throws if the controller's class doesn't derive from T.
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

    // Connects a complete model to the pawn: calls the functions from SetBaseBone to
    // SetSpringBonesParamResetFlag, except AddIkLookAt.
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
    // EnableCharacterController lets AddPosition move the character. EnableNavAgent lets the NavAgent move
    // the character along the navigation mesh.
    void EnableCharacterController();
    void EnableNavAgent();
    void SetEnabledNavAgent(bool in_enabled);

    // Sets the character's opacity. With `is_renderer_change`, the renderers are hidden while the alpha is 0.
    void SetAlpha(float in_alpha, bool is_renderer_change);
    float GetMeshAlpha() const { return mesh_alpha; }
    void SetMeshRenderer(bool is_renderer);
    void SetMeshLayer(int in_layer);

    // These functions do nothing if the character lacks the component for them.
    void SetFaceEmotionData(const Battle::FacialDataList* in_data, bool is_loop, bool is_blend,
                            float in_blend_time);
    void SetFaceEmotionData(FaceEmotionController::Tracks in_data, float in_anim_end_time, bool is_loop,
                            bool is_blend, float in_blend_time);
    void RemoveFaceEmotionData(const Battle::FacialDataList* in_data);
    void RemoveFaceEmotionData(const FaceEmotionController::Tracks& in_data);
    bool IsBlendData(const Battle::FacialDataList* in_data) const;
    bool IsBlendData(const FaceEmotionController::Tracks& in_data) const;
    void SetFaceBlendTime(float in_time);
    // Switches facial expressions on or off. They must be off while other code moves the face.
    void SetFaceEnabled(bool in_enabled);
    bool ChangeLimLight(int in_id, int in_style_type = 0);
    void ResetLimLight();
    void ResetLimLight(float in_blend_time);
    void RemoveLimLightData(int in_lim_light_id);
    bool IsLimLightData(int in_lim_light_id) const;
    void AddIKData(IKControllerComponent::IKDataRef in_ik_data);
    void RemoveIKData(const IKControllerComponent::IKDataRef& in_ik_data);

    // Pause and resume the character's sounds, except the voice. Called by ObjectManager when it freezes or
    // releases the pawn.
    void Pause();
    void UnPause();

protected:
    void OnCreate() override;
    void OnRemove() override;

private:
    ObjectController& TakeController(Own<ObjectController> in_controller);
    void TurnModel(float seconds);

    Own<ObjectController> controller;
    Ref<Animator> this_animator;
    glm::vec3 velocity = {0, 0, 0};
    float hit_stop_velue = 1;
    bool boneCreateComplete = false;
    float delta_time = 0;
    std::map<HumanBone, Ref<SceneObject>> bone_transform_dic;
    Ref<SceneObject> base_bone;
    // How far the model still has to turn after TurnTo, in degrees about y.
    float model_turn = 0;
    std::unique_ptr<CharacterLimLight> lim_light;
    std::unique_ptr<FaceEmotionController> face_controller;
    Ref<FootComponent> foot;
    Ref<IKControllerComponent> ik_component;
    Ref<IKLookAtComponent> ik_look_at_component;
    // The centre of `character_controller` in the pawn's template. EnableCharacterController raises the
    // centre above this value, because the controller's capsule keeps a small distance from the floor.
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
