/*
 * Connects a character to its loaded model and then drives both in each frame. Loading ends in
 * BindModel, which finds the bones, adds the face, foot and IK parts and records the renderers;
 * most of the later functions work on what it stored and do nothing if a part is absent.
 * PlayableUpdate scales the frame's time by the hit stop, advances animator, face and light, turns
 * the model, and last runs the controller. AddPosition moves the character with the frame time
 * that PlayableUpdate stored, and only while the CharacterController is enabled. The appearance
 * functions share one property block and the renderer list, so they take effect only after
 * ResetMeshMaterialsData.
 */
#include "game/world/PawnObject.h"

#include "engine/core/Time.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "game/data/FieldFloorData.h"
#include "game/platform/SceneHelpers.h"
#include "game/world/CharacterLimLightData.h"
#include "game/world/ColliderVisualizer.h"
#include "game/world/FootComponent.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/ModelGenerator.h"
#include "game/world/PawnActionStateMachine.h"
#include "game/world/SolvaneSpringManager.h"
#include "game/world/Sound3DComponent.h"

namespace solvane {

// Several keys share a parameter: Idle, Walk and Run differ only in the value given to "Speed",
// and Skill starts through "Attack". Take, Check and Talk have no entry, so look keys up with
// find; at() would throw for them.
const std::map<PawnObject::AnimParameterKeyName, std::string> PawnObject::ANIM_CONDITION = {
    {AnimParameterKeyName::Idle, "Speed"},
    {AnimParameterKeyName::Walk, "Speed"},
    {AnimParameterKeyName::Run, "Speed"},
    {AnimParameterKeyName::Attack, "Attack"},
    {AnimParameterKeyName::Skill, "Attack"},
    {AnimParameterKeyName::KnockBack, "KnockBack"},
    {AnimParameterKeyName::Down, "Down"},
    {AnimParameterKeyName::DownLoop, "DownLoop"},
    {AnimParameterKeyName::GrappleDamage, "GrappleDamage"},
    {AnimParameterKeyName::Dead, "Dead"}};

PawnObject::PawnObject() = default;
PawnObject::~PawnObject() = default;

void PawnObject::Reset() {
    nav_agent = object().Get<NavAgent>();
    character_controller = object().Get<CharacterController>();
    capsule_collider = object().Get<CapsuleCollider>();
}

// Needs the references that Reset stores. Both ways of moving start switched off. The centre is
// saved here, before EnableCharacterController raises it for the first time.
void PawnObject::OnCreate() {
    nav_agent->SetEnabled(false);
    character_controller->SetEnabled(false);
    override_move_speed = 0;
    character_controller_center = character_controller->center;
}

void PawnObject::OnRemove() {
    // OnDestroy fades the sounds out, so it must run before the state machine is dropped. The
    // generator goes after the renderer list, because it keeps the model's assets loaded.
    if (state_machine) state_machine->OnDestroy();
    state_machine = nullptr;
    controller = nullptr;
    renderer_list.clear();
    _materialPropertyBlock = nullptr;
    if (model_generator) model_generator->Release();
    model_generator = nullptr;
    if (lim_light) lim_light->Release();
    lim_light = nullptr;
}

// Loading the character's model

Task<> PawnObject::InitializeObject(std::shared_ptr<const FieldObjectParameter> in_parameter) {
    field_object_parameter = in_parameter;
    boneCreateComplete = co_await CreateBoneObject(in_parameter->addressable_name);
}

// An empty name, "none" or a missing asset gives false, not an exception, and IsBoneComplete then
// stays false. The name is taken by value so that the coroutine still has it after waiting for the
// asset.
Task<bool> PawnObject::CreateBoneObject(std::string in_addressable_name) {
    if (in_addressable_name.empty() || in_addressable_name == "none") co_return false;
    const Ref<SceneObject> model = co_await SystemUtility::CreateAssetObject(in_addressable_name, &object());
    if (!model) co_return false;
    // Keeps the part after the last slash: "chara/pc01" becomes "pc01". Without a slash, rfind
    // returns npos, and npos + 1 wraps to 0, so the whole name is kept.
    model->name = in_addressable_name.substr(in_addressable_name.rfind('/') + 1);
    model->transform.SetLocalPosition({0, 0, 0});
    BindModel(*model);
    co_return true;
}

// SetBaseBone must come first: the steps after it read base_bone, and AddFotComponent also needs
// the bone map that it fills.
void PawnObject::BindModel(SceneObject& in_model) {
    SetBaseBone(in_model);
    AddFaceEmotionController();
    AddFotComponent();
    AddIkControllerComponent();
    ResetMeshMaterialsData();
    SetSpringBonesParamResetFlag(false);
}

void PawnObject::SetBaseBone(SceneObject& in_base_bone) {
    base_bone = &in_base_bone;
    for (const BoneData& data : bone_data_list) {
        // A bone that is already known is kept, and only empty entries are looked up. The model's
        // root can itself be a listed bone, hence the comparison of names below. A listed bone
        // that the model lacks stops the binding with an exception.
        if (bone_transform_dic[data.bone]) continue;
        SceneObject* bone =
            in_base_bone.name == data.bone_name ? &in_base_bone : in_base_bone.Find(data.bone_name);
        if (!bone) throw Error("{} has no bone {}", in_base_bone.name, data.bone_name);
        bone_transform_dic[data.bone] = bone;
    }
    // A manual animator advances only through Evaluate, which lets PlayableUpdate slow it down
    // during a hit stop.
    this_animator = in_base_bone.Get<Animator>();
    if (this_animator) this_animator->manual = true;
}

// A model without skinned meshes gets no face controller. The face functions below check for that.
void PawnObject::AddFaceEmotionController() {
    auto meshes = base_bone->GetAllInChildren<SkinnedMeshRenderer>();
    if (meshes.empty()) return;
    face_controller = std::make_unique<FaceEmotionController>();
    face_controller->Initialized(ModelGenerator::FindFaceMesh(*base_bone));
}

// The next two functions use GetOrAdd, because after a change of costumes the model already has the
// components.
void PawnObject::AddFotComponent() {
    // at() throws if a foot has no entry in the bone map, so bone_data_list has to name both feet.
    foot = &base_bone->GetOrAdd<FootComponent>();
    foot->Initialized(&object(), bone_transform_dic.at(HumanBone::RightFoot),
                      bone_transform_dic.at(HumanBone::LeftFoot), floor_data);
}

void PawnObject::AddIkControllerComponent() {
    ik_component = &base_bone->GetOrAdd<IKControllerComponent>();
    ik_component->Initialized(GetAnimator());
}

void PawnObject::AddIkLookAt() {
    if (ik_look_at_component) return;
    ik_look_at_component = &base_bone->Add<IKLookAtComponent>();
    ik_look_at_component->Init(base_bone, {}, GetAnimator(), HumanBone::Head);
}

void PawnObject::ResetMeshMaterialsData() {
    if (!_materialPropertyBlock) _materialPropertyBlock = std::make_shared<Properties>();
    // Make the model opaque first: an invisible model's renderers have no layers and cast no shadows, so the
    // values stored below would be wrong.
    const float alpha = mesh_alpha;
    // SetAlpha overwrites mesh_alpha, which is why the old value was copied. This call still works
    // on the old renderer list and gives its renderers their stored layers and shadows back; the
    // call after the loop applies the old alpha to the new list.
    if (alpha != 1) SetAlpha(1, true);
    renderer_list.clear();
    std::vector<Ref<Renderer>> renderers = object().GetAllInChildren<Renderer>();
    for (auto& renderer : renderers)
        renderer_list.push_back({renderer, renderer->castsShadow, renderer->renderingLayers});
    if (alpha != 1) SetAlpha(alpha, true);
    if (!character_lim_light_data) return;
    lim_light = std::make_unique<CharacterLimLight>();
    lim_light->Init(_materialPropertyBlock, renderers, character_lim_light_data->reset_blend_time);
    lim_light->SetDefaultLimData(character_lim_light_data->default_data);
}

void PawnObject::SetSpringBonesParamResetFlag(bool in_enable) {
    if (!base_bone) return;
    if (auto springs = base_bone->Get<SolvaneSpringManager>()) springs->spring_bones_param_rest = in_enable;
}

// Parts of the model

SceneObject* PawnObject::GetBoneTransform(HumanBone in_bone) {
    if (auto known = bone_transform_dic.find(in_bone); known != bone_transform_dic.end() && known->second)
        return known->second.Get();
    SceneObject* bone = GetAnimator() ? GetAnimator()->GetBone(in_bone) : nullptr;
    if (bone) bone_transform_dic[in_bone] = bone;
    return bone;
}

Ref<Animator> PawnObject::GetAnimator() {
    if (!this_animator) {
        this_animator = object().GetInChildren<Animator>();
        if (this_animator) this_animator->manual = true;
    }
    return this_animator;
}

Ref<SkinnedMeshRenderer> PawnObject::GetFaceMesh() const {
    return face_controller ? face_controller->GetFace() : nullptr;
}

// Can be used without a face controller, but then needs base_bone to search for the face. Adds an
// animator to the face if it has none, so later calls return the same one.
Ref<Animator> PawnObject::GetFaceAnimator() {
    Ref<SkinnedMeshRenderer> face = GetFaceMesh();
    if (!face) face = ModelGenerator::FindFaceMesh(*base_bone);
    if (auto animator = face->object().Get<Animator>()) return animator;
    return &face->object().Add<Animator>();
}

Ref<SkinnedMeshRenderer> PawnObject::GetPartsMesh(AttachParticleMesh::PartsType in_parts_type) const {
    // The index is the numeric value of PartsType, so the order must match that enum. Value 0 has
    // no mesh, and values beyond the table give null.
    static constexpr const char* names[] = {"",         "msh_hair", "msh_face",  "msh_shirt",
                                            "msh_coat", "msh_body", "msh_pants", "msh_shoes"};
    const auto part = size_t(in_parts_type);
    if (part == 0 || part >= std::size(names)) return nullptr;
    for (const Mesh& mesh : renderer_list)
        if (mesh.renderer && mesh.renderer->object().name == names[part])
            return mesh.renderer.As<SkinnedMeshRenderer>();
    return nullptr;
}

Ref<Sound3DComponent> PawnObject::GetVoiceComponent() const {
    return state_machine ? state_machine->voice_component : nullptr;
}

// Updates in every frame

void PawnObject::PlayableUpdate(float in_delta_time) {
    // This happens in every update, so SetEnabledNavAgent(false) holds only until the next one.
    nav_agent->SetEnabled(true);
    delta_time = in_delta_time;
    hit_stop_velue = 1;
    if (object().IsActive()) {
        const bool isStopped = hit_stop_time > 0;
        // Only the playback is slowed, while the stop itself runs down in full frame time. With
        // 0.2 s left, a curve value of 0.1 and a frame of 0.02 s, the animator advances by 0.002 s
        // and 0.18 s of the stop remain. An inactive character's stop doesn't run down.
        if (isStopped) hit_stop_velue = hit_stop.At(hit_stop_time);
        const float seconds = in_delta_time * hit_stop_velue;
        if (auto animator = GetAnimator()) animator->Evaluate(seconds * move_speed_buff);
        if (face_controller) face_controller->PlayableUpdate(seconds);
        if (lim_light) lim_light->PlayableUpdate(seconds);
        if (isStopped) hit_stop_time -= in_delta_time;
    }
    // Use real time. In the slow motion after the last hit, the model would face the wrong way for a second.
    TurnModel(Time::UnscaledDelta());
    if (controller) controller->Action(delta_time);
    if (collider_visualizer) collider_visualizer->PlayableUpdate();
}

void PawnObject::Pause() {
    if (state_machine) state_machine->Pause();
}

void PawnObject::UnPause() {
    if (state_machine) state_machine->UnPause();
}

// Movement

// Characters in a grapple are closer together than usual, so WayOut must not push them apart.
static bool IsHeld(const PawnObject& pawn) { return pawn.GetController() && pawn.GetController()->IsHeld(); }

// Returns the movement that separates a character from others that it overlaps, for example after a throw.
// Limited to walking speed, so that the character doesn't jump.
static glm::vec3 WayOut(const PawnObject& pawn, float seconds) {
    constexpr float pace = 3;
    glm::vec3 out = {0, 0, 0};
    const CharacterController& body = *pawn.GetCharacterController();
    const glm::vec3 here = pawn.transform().Position(), up = {0, 1, 0};
    // The two points are the centres of the capsule's end spheres, measured up from the feet. With
    // height 1.8 and radius 0.3 they lie at 0.3 and 1.5, so the capsule spans 0 to 1.8.
    for (const auto& met : Physics::OverlapCapsule(here + up * body.radius,
                                                   here + up * (body.height - body.radius), body.radius)) {
        const auto other = met->object().Get<PawnObject>();
        if (!other || other == &pawn || IsHeld(pawn) || IsHeld(*other)) continue;
        const glm::vec3 way = (here - other->transform().Position()) * glm::vec3(1, 0, 1);
        const float distance = glm::length(way);
        // Overlap on the ground plane. Radii of 0.3 and 0.4 at a distance of 0.5 give 0.2; in a
        // frame of 1/60 s the limit is 0.05, so the rest is left to later frames. A negative value
        // means no contact and is clamped to 0. The limit applies per neighbour, and the pushes
        // add up.
        const float missing = body.radius + other->GetCharacterController()->radius - distance;
        // Characters at the same spot have no direction between them, and dividing by the distance
        // would fail, so the character steps to its own right.
        out += (distance > 1e-3f ? way / distance : pawn.transform().Right()) *
               std::clamp(missing, 0.0f, pace * seconds);
    }
    return out;
}

void PawnObject::AddPosition(glm::vec3 in_velocity) {
    const float speed = override_move_speed != 0 ? override_move_speed : move_speed;
    // Gravity enters as a fixed vertical speed and doesn't build up from frame to frame. The
    // velocity is stored even if the character can't move now, so GetVelocity reports the intended
    // movement. The push from WayOut isn't scaled by move_speed_buff.
    velocity = in_velocity * speed + glm::vec3(0, Physics::gravity, 0);
    if (object().IsActive() && character_controller->Enabled())
        character_controller->Move(velocity * delta_time * move_speed_buff + WayOut(*this, delta_time));
}

void PawnObject::RotateToVelocityDirection(glm::vec3 in_velocity) {
    if (is_rotation) transform().SetRotation(GetRotateToVelocityDirection(in_velocity));
}

void PawnObject::TurnTo(glm::quat in_rotation) {
    const float before = Heading(transform().Forward());
    transform().SetRotation(in_rotation);
    // Gives the model the opposite of the turn, so that it seems to stand still at first. Turning
    // from 0 to 90 degrees leaves -90 on the model. The remainder keeps the angle within 180
    // degrees either way: 350 becomes -10, the shorter way round.
    model_turn = std::remainder(model_turn + before - Heading(transform().Forward()), 360.0f);
    // Zero seconds removes nothing from the angle but applies it now. Otherwise the model would
    // show the full turn until the next update.
    TurnModel(0);
}

void PawnObject::TurnModel(float seconds) {
    constexpr float timeConstant = 0.04f, invisible = 1;
    if (model_turn == 0) return;
    // Exponential decay, so the turn takes equally long at any frame rate. After 0.1 s about 8% is
    // left: 180 degrees have become about 15. Below 1 degree the angle becomes exactly 0, which is
    // still written to the model once before the early return takes over.
    model_turn *= std::exp(-seconds / timeConstant);
    if (std::abs(model_turn) < invisible) model_turn = 0;
    if (base_bone) base_bone->transform.SetLocalRotation(FromDegrees({0, model_turn, 0}));
}

glm::quat PawnObject::GetRotateToVelocityDirection(glm::vec3 in_velocity) const {
    const glm::quat now = transform().Rotation();
    if (in_velocity == glm::vec3(0)) return now;
    const float part = override_rotation_speed != 0 ? override_rotation_speed : rotation_speed;
    // The share applies per call, not per second: at 0.1, a turn of 90 degrees covers 9 degrees,
    // then 8.1. A share of 1 or more turns at once. A zero velocity has no direction, so it was
    // handled above.
    return glm::slerp(now, LookRotation(in_velocity), glm::clamp(part, 0.0f, 1.0f));
}

void PawnObject::SetPos(glm::vec3 in_pos) {
    if (nav_agent->IsActive())
        nav_agent->Warp(in_pos);
    else
        transform().SetPosition(in_pos);
}

glm::vec3 PawnObject::GetFloorPos(glm::vec3 in_start_pos) const {
    return foot ? foot->GetFloorPos(in_start_pos) : in_start_pos;
}

void PawnObject::EnableCharacterController() {
    character_controller->SetEnabled(true);
    // The skin is a tenth of the radius, so a radius of 0.3 raises the centre by 0.03. Starting
    // from the stored centre keeps repeated calls from raising it further.
    character_controller->skin = character_controller->radius * 0.1f;
    character_controller->center = character_controller_center + glm::vec3(0, character_controller->skin, 0);
    capsule_collider->SetEnabled(false);
}

void PawnObject::EnableNavAgent() {
    nav_agent->SetEnabled(true);
    nav_agent->updatePosition = true;
    character_controller->SetEnabled(false);
    capsule_collider->SetEnabled(true);
    capsule_collider->trigger = false;
}

void PawnObject::SetEnabledNavAgent(bool in_enabled) { nav_agent->SetEnabled(in_enabled); }

// Appearance

void PawnObject::SetAlpha(float in_alpha, bool is_renderer_change) {
    // Before ResetMeshMaterialsData has created the block, the alpha isn't even remembered.
    if (!_materialPropertyBlock) return;
    mesh_alpha = in_alpha;
    _materialPropertyBlock->SetFloat("_Alpha", in_alpha);
    for (Mesh& mesh : renderer_list) {
        if (!mesh.renderer) continue;
        mesh.renderer->properties = _materialPropertyBlock;
        // Without the flag, the layers stay as they are, so a character hidden at alpha 0 must
        // also be shown again with the flag set. Shadows ignore the flag: they vanish only at
        // exactly 0, and only meshes that cast one when they were recorded get it back.
        if (is_renderer_change) mesh.renderer->renderingLayers = in_alpha == 0 ? 0 : mesh.layers;
        if (mesh.castsShadow) mesh.renderer->castsShadow = in_alpha != 0;
    }
}

// Hides the meshes through their layers and leaves alpha and shadows alone. A later SetAlpha with
// is_renderer_change sets the layers anew.
void PawnObject::SetMeshRenderer(bool is_renderer) {
    for (Mesh& mesh : renderer_list)
        if (mesh.renderer) mesh.renderer->renderingLayers = is_renderer ? mesh.layers : 0;
}

void PawnObject::SetMeshLayer(int in_layer) {
    for (Mesh& mesh : renderer_list)
        if (mesh.renderer) mesh.renderer->object().layer = in_layer;
}

void PawnObject::SetFaceEmotionData(const Battle::FacialDataList* in_data, bool is_loop, bool is_blend,
                                    float in_blend_time) {
    if (face_controller) face_controller->SetBlendData(in_data, is_loop, is_blend, in_blend_time);
}

void PawnObject::SetFaceEmotionData(FaceEmotionController::Tracks in_data, float in_anim_end_time,
                                    bool is_loop, bool is_blend, float in_blend_time) {
    if (face_controller)
        face_controller->SetBlendData(std::move(in_data), in_anim_end_time, is_loop, is_blend, in_blend_time);
}

void PawnObject::RemoveFaceEmotionData(const Battle::FacialDataList* in_data) {
    if (face_controller) face_controller->RemoveBlendData(in_data);
}

void PawnObject::RemoveFaceEmotionData(const FaceEmotionController::Tracks& in_data) {
    if (face_controller) face_controller->RemoveBlendData(in_data);
}

bool PawnObject::IsBlendData(const Battle::FacialDataList* in_data) const {
    return face_controller && face_controller->IsBlendData(in_data);
}

bool PawnObject::IsBlendData(const FaceEmotionController::Tracks& in_data) const {
    return face_controller && face_controller->IsBlendData(in_data);
}

void PawnObject::SetFaceBlendTime(float in_time) {
    if (face_controller) face_controller->SetBlendTime(in_time);
}

void PawnObject::SetFaceEnabled(bool in_enabled) {
    if (face_controller) face_controller->SetEnabled(in_enabled);
}

bool PawnObject::ChangeLimLight(int in_id, int in_style_type) {
    // lim_light is created only when character_lim_light_data is set, so checking the first is
    // enough before reading the second.
    return lim_light && lim_light->ChangeLimData(character_lim_light_data->GetData(in_id, in_style_type));
}

void PawnObject::ResetLimLight() {
    if (lim_light) lim_light->ResetLimLight();
}

void PawnObject::ResetLimLight(float in_blend_time) {
    if (lim_light) lim_light->ResetLimLight(in_blend_time);
}

void PawnObject::RemoveLimLightData(int in_lim_light_id) {
    if (lim_light) lim_light->RemoveLimLightData(in_lim_light_id);
}

bool PawnObject::IsLimLightData(int in_lim_light_id) const {
    return lim_light && lim_light->IsLimLightData(in_lim_light_id);
}

void PawnObject::AddIKData(IKControllerComponent::IKDataRef in_ik_data) {
    if (ik_component) ik_component->AddIKData(std::move(in_ik_data));
}

void PawnObject::RemoveIKData(const IKControllerComponent::IKDataRef& in_ik_data) {
    if (ik_component) ik_component->RemoveIKData(in_ik_data);
}

// Controllers

ObjectController& PawnObject::TakeController(Own<ObjectController> in_controller) {
    // Stored before Initialize, so GetController already returns the new controller while it sets
    // itself up. The previous controller is released first.
    controller = std::move(in_controller);
    controller->Initialize(*this);
    return *controller;
}

}
