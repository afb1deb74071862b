#include "content/field/FieldForms.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
#include "game/battle/rules/AutoBattleComponent.h"
#include "game/battle/rules/BattleAreaComponent.h"
#include "game/battle/rules/BattleBGMComponent.h"
#include "game/battle/rules/BattleCameraComponent.h"
#include "game/battle/rules/BattleContext2.h"
#include "game/battle/rules/BattleContextUIComponent.h"
#include "game/battle/rules/BattleMoveUIComponent.h"
#include "game/battle/rules/BattleNoticeComponent.h"
#include "game/battle/rules/BattlePauseMenuComponent.h"
#include "game/battle/rules/BattleSettingComponents.h"
#include "game/battle/rules/EnemyAllDeadClearCheckComponent.h"
#include "game/battle/rules/EnemyGroupAIComponent.h"
#include "game/battle/rules/EnemySetTargetComponent.h"
#include "game/battle/rules/FieldBattleRequests.h"
#include "game/battle/rules/FieldBattleRetireComponent.h"
#include "game/battle/rules/FieldBattleRetryComponent.h"
#include "game/battle/rules/FieldBattleSetTargetComponent.h"
#include "game/battle/rules/FinishDirectionWaitComponent.h"
#include "game/battle/rules/HideBystandersComponent.h"
#include "game/battle/rules/LastHitComponent.h"
#include "game/battle/rules/PartySpecialBuffComponents.h"
#include "game/battle/ui/FreeBattleEvent.h"
#include "game/field/main/PlayerUI.h"

#include <glm/ext/matrix_transform.hpp>

using namespace solvane::Battle::BattleContext;

// A place where the player can fight an enemy group in free mode. `ChallengePlace` adds the place to a field
// and chooses the enemies.
static const engine::AuthoredTemplate spot("Battle/FieldBattleSpot", [](engine::SceneObject& root) {
    auto& reach = root.Add<engine::SphereCollider>();
    reach.trigger = true;
    root.Add<solvane::FreeBattleEvent>().generated_collider = &reach;
    auto& data = *root.Add<FieldBattleContextDataComponent>().data;
    data.battle_ui_data.arena_menu_wg = false;
    data.battle_move_anim_data.clearAnim = true;
    root.Add<BattleContextComponent2>();

    // The fighters: auto battle, targets, AI, notices and buffs
    root.Add<AutoBattleComponent>();
    root.Add<FieldBattleSetTargetComponent>();
    root.Add<EnemySetTargetComponent>();
    root.Add<EnemyGroupAIComponent>();
    root.Add<BattleNoticeComponent>();
    root.Add<PartySpecialBuffComponent>();

    // Victory, defeat, and reports to the game server
    root.Add<EnemyAllDeadClearCheckComponent>();
    root.Add<FieldBattleRetireComponent>();
    root.Add<FieldBattleRetryComponent>();
    root.Add<RequestFieldBattleEndAPIComponent>();
    root.Add<RequestAdjectFieldAPIComponent>();

    // Display, sound and pause menu
    root.Add<BattleAreaComponent>();
    root.Add<HideBystandersComponent>();
    root.Add<BattleBGMComponent>();
    root.Add<BattleContextUIComponent>();
    root.Add<BattleMoveUIComponent>();
    root.Add<BattleCameraComponent>();
    root.Add<LastHitComponent>();
    root.Add<FinishDirectionWaitComponent>();
    root.Add<BattlePauseMenuComponent>();
});

// Fades out the nails while the player is far away. They would look like flickering specks on the disc.
class NailsNearby final : public engine::Behaviour {
    void OnFrame() override {
        constexpr float seen_from = 4, clear_from = 2.5f;
        const auto hud = solvane::PlayerUI::instance();
        const engine::SceneObject* player = hud ? hud->GetPlayerTransform() : nullptr;
        const float distance =
            player ? glm::distance(player->transform.Position(), transform().Position()) : seen_from;
        const float strength = std::clamp((seen_from - distance) / (seen_from - clear_from), 0.0f, 1.0f);
        // Not the renderer's `opacity`: OccluderFader sets that in every frame.
        object().GetRequired<engine::MeshRenderer>().OwnMaterial().SetFloat("_Alpha", strength);
    }
};

static void AddMesh(engine::SceneObject& object, engine::MeshData form) {
    auto& look = object.Add<engine::MeshRenderer>();
    look.Set(std::move(form), std::make_shared<engine::Material>(engine::Color(1)));
    look.castsShadow = false;
}

// Nails that the gang has strewn about. Party members who step on them are hurt a little.
static void Nails(engine::SceneObject& root, glm::vec3 place) {
    engine::SceneObject& area = root.AddChild("Nails");
    area.transform.SetLocalPosition(place);
    auto& reach = area.Add<engine::BoxCollider>();
    reach.trigger = true;
    reach.center = {0, 0.2f, 0};
    reach.size = {1.6f, 0.4f, 1.6f};
    area.Add<solvane::DamageArea>();
    // A red disc, higher than any paving here, warns of the nails: they are hard to see on a grey ground.
    constexpr float disc_height = 0.036f, nail_height = 0.04f;
    engine::MeshData disc, nails;
    solvane::parts::AddDisc(disc, {0, disc_height, 0}, 0.9f, engine::ParseColor("#C2452F"));
    AddMesh(area, std::move(disc));

    const auto nail = engine::forms::Plane({0.018f, 0.09f}).Painted(engine::ParseColor("#C9CED6"));
    for (int i = 0; i < 90; ++i) {
        // Spread the nails evenly over a circle, and let them point in all directions.
        const float angle = 2.4f * float(i), distance = 0.085f * std::sqrt(float(i));
        const glm::vec3 middle(distance * std::cos(angle), nail_height, distance * std::sin(angle));
        nails.Add(nail, glm::rotate(glm::translate(glm::mat4(1), middle), float(i * i), {0, 1, 0}));
    }
    engine::SceneObject& scattered = area.AddChild("Scattered");
    AddMesh(scattered, std::move(nails));
    scattered.Add<NailsNearby>();
}

// The fight against the gang and its leader. As in the story's battles, the area is smaller than elsewhere in
// the field, the music is different, and a banner announces the victory.
static const engine::AuthoredTemplate gang("Battle/GangSpot", [](engine::SceneObject& root) {
    // Add FreeBattleEvent to a child object, because this component deactivates its object during the battle.
    engine::SceneObject& spot = root.AddChild("Spot");
    auto& reach = spot.Add<engine::SphereCollider>();
    reach.trigger = true;
    spot.Add<solvane::FreeBattleEvent>().generated_collider = &reach;
    auto& area = spot.Add<solvane::Battle::BattleAreaSettingComponent>().area;
    area.override_area_range = true;
    area.battle_area_range = 16;
    auto& music = spot.Add<solvane::Battle::BattleBGMSettingComponent>().bgm;
    music.bgm_addressables_name = "Sound/bgm_daily_quest_01";
    music.cue_name = "sv_bgm_daily_quest_01";
    spot.Add<solvane::Battle::BattleMoveAnimSettingComponent>().move_anim.clearAnim = true;
    spot.Add<solvane::Battle::BattleUISettingComponent>().ui.arena_menu_wg = false;
    // The nails on the ground hurt party members. Don't add the nails to `spot`, because `spot` is inactive
    // during the battle.
    Nails(root, {3.5f, 0, 2});
    Nails(root, {-3, 0, 3.5f});
});
