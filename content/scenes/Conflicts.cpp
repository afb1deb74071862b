/*
 * Registers the battle and result scenes of two kinds of conflict. A shared template builds what
 * both battles need and returns the battle component, and each scene's builder then sets its own
 * field, text tables and result scene. The `is_union` flag selects the variant of the shared
 * display, and the result scenes pass the same flag to their common builder.
 */
#include "content/ui/Conflict.h"
#include "content/world/World.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/scene/FieldScene.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "game/modes/auto-battle/UnionConflictBattleScene.h"

using namespace solvane;

// Adds the objects that team battles and union battles have in common. FieldScene loads the field.
template <class Battle> static Battle& ConflictScene(Scene& scene, bool is_union) {
    SceneObject& root = scene.Add("Main");
    auto& battle = root.Add<Battle>();
    // The battle component is created first, and the parts are then stored in it as they are made.
    battle.field_scene = &root.Add<FieldScene>();
    battle.camera_controller = &parts::PlayersEye(scene);
    scene.Add("Events").Add<EventManager>();
    parts::AddWorld(scene);
    battle.main_ui = &parts::ConflictHud(scene, is_union);
    // The weights add up to 100, so they read as percentages: SA has 30 of 100. The weights for
    // the first target, 60, 25 and 15, also add up to 100.
    battle.skill_lottery_list = {{SkillType::Normal, 50}, {SkillType::SA, 30}, {SkillType::Grapple, 20}};
    battle.attack_wait_list = {0.4f, 0.7f, 1, 1.3f, 1.6f, 2};
    battle.start_target_lottery_list = {60, 25, 15};
    return battle;
}

static const AuthoredScene teamConflict("Assets/Scenes/MainTeamConflict", [](Scene& scene) {
    auto& battle = ConflictScene<TeamConflictBattleScene>(scene, false);
    battle.field_id = 1036;
    // Must equal the path under which the result scene is registered below.
    battle.result_scene = "Assets/Scenes/MainTeamConflictResult";
    battle.string_tables = {"Battle", "TeamStruggleSystem"};
    battle.sprite_atlases = {SpriteAtlasNameEnum::Icon_TeamConflict_SpriteAtlas};
    battle.fade_data = {.fade_in_time = 0.5f,
                        .fade_in_color = Color(0, 0, 0, 1),
                        .fade_in_delay_time = 0.2f,
                        .fade_out_time = 0.5f,
                        .fade_out_color = Color(0, 0, 0, 1)};
});

static const AuthoredScene teamResult("Assets/Scenes/MainTeamConflictResult",
                                      [](Scene& scene) { parts::ConflictResult(scene, false); });
static const AuthoredScene unionResult("Assets/Scenes/MainUnionConflictResult",
                                       [](Scene& scene) { parts::ConflictResult(scene, true); });

static const AuthoredScene unionConflict("Assets/Scenes/MainUnionConflict", [](Scene& scene) {
    auto& battle = ConflictScene<UnionConflictBattleScene>(scene, true);
    battle.field_id = 1037;
    battle.result_scene = "Assets/Scenes/MainUnionConflictResult";
    battle.string_tables = {"Battle", "UnionStruggleThemeName", "UnionStruggleThemeSystem"};
});
