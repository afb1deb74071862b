#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/battle/pawn/CollateralBlownAwayCollider.h"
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

using namespace solvane::Battle::BattleContext;

// A place where the player can fight an enemy group in free mode. `Challengers` adds the place to a field and
// chooses the enemies.
static const engine::AuthoredTemplate spot("Battle/FieldBattleSpot", [](engine::SceneObject& root) {
    auto& reach = root.Add<engine::SphereCollider>();
    reach.trigger = true;
    root.Add<solvane::FreeBattleEvent>().generated_collider = &reach;
    auto& data = *root.Add<FieldBattleContextDataComponent>().data;
    data.battle_ui_data.arena_menu_wg = false;
    data.battle_move_anim_data.clearAnim = true;
    root.Add<BattleContextComponent2>();

    // The fighters: targets, AI, notices and buffs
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

// Nails that the gang has strewn about. Party members who step on them are hurt a little.
static void Nails(engine::SceneObject& root, glm::vec3 place) {
    engine::SceneObject& nails = root.AddChild("Nails");
    nails.transform.SetLocalPosition(place);
    auto& reach = nails.Add<engine::BoxCollider>();
    reach.trigger = true;
    reach.center = {0, 0.2f, 0};
    reach.size = {1.6f, 0.4f, 1.6f};
    nails.Add<solvane::DamageArea>();
    engine::MeshData form;
    // A red disc, higher than any paving here, warns of the nails: they are hard to see on a grey ground.
    constexpr float disc_height = 0.036f;
    form.Add(engine::forms::Cylinder(0.9f, 0.01f, 32).Painted(engine::ParseColor("#C2452F")),
             glm::vec3(0, disc_height - 0.005f, 0));
    const auto nail = engine::forms::Box({0.016f, 0.07f, 0.016f}).Painted(engine::ParseColor("#C9CED6"));
    for (int i = 0; i < 90; ++i) {
        // Spread the nails evenly over a circle.
        const float angle = 2.4f * float(i), distance = 0.085f * std::sqrt(float(i));
        form.Add(nail, {distance * std::cos(angle), disc_height + 0.035f, distance * std::sin(angle)});
    }
    nails.Add<engine::MeshRenderer>().Set(std::move(form),
                                          std::make_shared<engine::Material>(engine::Color(1)));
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
