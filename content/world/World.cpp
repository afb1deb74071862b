/*
 * Registers the templates for pawns and builds the two scene objects that manage the world and its
 * battles. The pawn templates start from one common set of components, to which some add a longer
 * search distance or a boss controller. AddWorld looks up templates by name for the ObjectManager,
 * and gives the BattleManager an assessor filled with the names of its data. These names are plain
 * strings that the compiler can't check, so a template and its users must be renamed together.
 */
#include "content/world/World.h"

#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Template.h"
#include "game/battle/control/EnemyKinds.h"
#include "game/battle/flow/BattleDataAssessor.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/AttackCollider.h"
#include "game/battle/pawn/BattleComponent.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
#include "game/battle/pawn/SearchCollider.h"
#include "game/battle/spawn/GenerateParameters.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/world/ObjectManager.h"

namespace solvane::parts {

void AddPawnComponents(SceneObject& root) {
    constexpr float height = 1.6f, radius = 0.28f;
    // The collider and the character controller get the same capsule, so that hits and movement
    // agree on the body's size.
    auto stand = [&](Capsule& capsule) {
        capsule.radius = radius;
        capsule.height = height;
        // Half the height puts the capsule's lower end at the object's origin: with 1.6, the
        // centre is at 0.8 and the capsule spans 0 to 1.6.
        capsule.center = {0, height / 2, 0};
    };
    stand(root.Add<CapsuleCollider>());
    stand(root.Add<CharacterController>());
    root.Add<NavAgent>();
    root.Add<BattleComponent>();
    auto& pawn = root.Add<PawnObject>();
    pawn.Reset();
    pawn.floor_data = "field/FieldFloorData";
    pawn.character_lim_light_data = "character/CharacterLimLightDataList";
    pawn.bone_data_list = {{HumanBone::Head, "jnt_head"},
                           {HumanBone::RightFoot, "jnt_foot_r"},
                           {HumanBone::LeftFoot, "jnt_foot_l"}};
    root.AddChild("Attack").Add<AttackCollider>();
    // The search volume has its own child object, which keeps its trigger sphere apart from the
    // solid capsule on the root.
    SceneObject& search = root.AddChild("Search");
    auto& sight = search.Add<SphereCollider>();
    sight.trigger = true;
    sight.center = {0, height / 2, 0};
    auto& eyes = search.Add<SearchCollider>();
    eyes.sphere_collider = &sight;
    // Enemies and bosses keep this distance; World/Pawn replaces it afterwards.
    eyes.SetSearchDistance(5);
}

// Party members notice opponents in the whole battle area, so that no member stays out of the fight.
static const AuthoredTemplate pawn("World/Pawn", [](SceneObject& root) {
    AddPawnComponents(root);
    // SearchCollider sits on the child "Search", so it must be looked up below the root, and only
    // after AddPawnComponents has created it.
    root.GetInChildren<SearchCollider>(true)->SetSearchDistance(20);
});
// AddPawnComponents serves directly as the builder, so whatever is added there reaches ordinary
// enemies without a further change.
static const AuthoredTemplate enemyPawn("Battle/EnemyPawn", AddPawnComponents);
static const AuthoredTemplate midBossPawn("Battle/MidBossPawn", [](SceneObject& root) {
    AddPawnComponents(root);
    root.Add<MidBossControllerComponent>();
});
static const AuthoredTemplate bossPawn("Battle/BossPawn", [](SceneObject& root) {
    AddPawnComponents(root);
    root.Add<BossControllerComponent>();
});

static const AuthoredTemplate blownAway("Battle/CollateralBlownAway", [](SceneObject& root) {
    // The capsule is a trigger, so it reports what it touches without pushing it away. Its
    // dimensions stay at their defaults here.
    auto& flight = root.Add<CapsuleCollider>();
    flight.trigger = true;
    root.Add<CollateralBlownAwayCollider>().hit_collider = &flight;
});

// Fills the assessor with names only; nothing is loaded or looked up here.
static BattleDataAssessor& AddBattleData(SceneObject& battle) {
    auto& data = battle.Add<BattleDataAssessor>();
    data.hit_particle_data = "battle/HitParticleData";
    data.hit_se_data = "battle/HitSEData";
    data.hit_voice_data = "battle/HitVoiceData";
    data.skill_cut_in_data = "battle/SkillCutInData";
    data.onomatope_data = "battle/OnomatopeData";
    data.number_data = "battle/NumberData";
    data.damage_anim_data = "battle/DamageAnimData";
    data.battle_action_data = "battle/BattleActionData";
    data.skill_script = "battle/SkillScriptData";
    data.enemy_route = "battle/EnemyRoute";
    data.status_effect_data = "battle/StatusEffectData";
    data.ik_offset_data = "battle/IkOffsetData";
    data.enemy_action_setting = "battle/EnemActionSetting";
    data.enemy_group_ai_list_data = "battle/EnemyGroupAIListData";
    data.multi_play_enemy_group_ai_list_data = "battle/MultiplayEnemyGroupAIListData";
    data.enemy_group_ai_setting = "battle/EnemyGroupAISetting";
    data.team_attack_skill_data = "battle/TeamAttackSkillData";
    data.chara_change_anim_in_data = "character/motion/ChangeIn";
    data.chara_change_anim_out_data = "character/motion/ChangeOut";
    data.battle_face_emotion_data = "battle/BattleFaceEmotion";
    data.battle_camera_shake_setting = "battle/BattleCameraShakeSetting";
    data.battle_camera_distance_setting = "battle/BattleCameraDistanceSetting";
    data.camera_parameter_data = "battle/CameraParameterData";
    data.battle_facial_blend = "battle/BattleFacialBlendData";
    data.anger_check_data = "battle/AngerCheckData";
    // Must equal the name under which the template above is registered.
    data.collateral_blown_away_collider = "Battle/CollateralBlownAway";
    data.cut_in_canvas_obj = "Battle/CutInCanvas";
    data.cut_in_obj = "Battle/CutIn";
    data.battle_area_obj = "Battle/BattleArea";
    data.finish_camera = "Battle/FinishCamera";
    data.finish_camera_cue_name = "se_btl_last_hit";
    return data;
}

void AddWorld(Scene& scene) {
    SceneObject& root = scene.Add("World");
    auto& manager = root.Add<ObjectManager>();
    manager.object_generator = &root.Add<ObjectGenerator>();
    // Pairs each type with the template for its objects. The lookup happens while a scene is built
    // and not in a static initialiser, because static templates in different source files are
    // constructed in no fixed order. ContentNPC is the type whose key differs from its name:
    // "World/Content".
    for (auto [type, key] :
         {std::pair(FieldObjectType::Pawn, "World/Pawn"), std::pair(FieldObjectType::Item, "World/Item"),
          std::pair(FieldObjectType::CoolDown, "World/CoolDown"),
          std::pair(FieldObjectType::FieldNPC, "World/FieldNPC"),
          std::pair(FieldObjectType::QuestNPC, "World/QuestNPC"),
          std::pair(FieldObjectType::Talk, "World/Talk"),
          std::pair(FieldObjectType::SeamlessMessage, "World/SeamlessMessage"),
          std::pair(FieldObjectType::SeamlessMissionMessage, "World/SeamlessMissionMessage"),
          std::pair(FieldObjectType::FreeNPC, "World/FreeNPC"),
          std::pair(FieldObjectType::FreeTalk, "World/FreeTalk"),
          std::pair(FieldObjectType::Shop, "World/Shop"),
          std::pair(FieldObjectType::ContentNPC, "World/Content"),
          std::pair(FieldObjectType::Message, "World/Message")})
        manager.base_templates.push_back({type, AuthoredTemplate::Find(key)});

    SceneObject& battle = scene.Add("Battle");
    // The right side of an assignment is evaluated first, so the BattleDataAssessor is added and
    // filled before the BattleManager is added.
    battle.Add<BattleManager>().battle_data_assessor = &AddBattleData(battle);
}

}
