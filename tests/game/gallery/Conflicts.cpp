/*
 * Shows the conflicts between teams and unions: the fight, its result and its report. Choose
 * prepares the tables, a player and an opponent, and has to run before a scene is shown or
 * ResultData is called, because both depend on the player's data. Throughout, the results are
 * numbered 1 for won, 2 for lost and 3 for drawn.
 */
#include "game/battle/flow/BattleManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/ItemRows.h"
#include "game/modes/auto-battle/ConflictParty.h"
#include "game/modes/auto-battle/ConflictReport.h"
#include "game/modes/auto-battle/TeamConflictBattleReportUI.h"
#include "game/modes/auto-battle/TeamConflictBattleResultUI.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/world/ObjectManager.h"
#include "tests/support/ConflictGame.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;
using RootScene = SceneManager::Scene;

static void Choose(Gallery& gallery, RootScene battle) {
    UseAllMasterContent();
    // A player left by an earlier exhibit is used again if it has a party.
    if (PlayerData().party.empty()) NewPlayer(gallery.game);
    ChooseOpponent(gallery.game, battle);
}

// The scene is shown as long as `shown` lives, so both pictures are taken before the function
// returns.
static void ShowFight(Gallery& gallery, const char* scene, RootScene battle) {
    Choose(gallery, battle);
    const ShownScene shown(gallery, scene);
    gallery.game.Until([] { return BattleManager::instance()->IsBattleStartState(); });
    gallery.Take("start");
    gallery.game.Until([] { return BattleManager::instance()->IsBattleState(); });
    // Lets the fight go on for a while, so that the second picture differs from the start.
    gallery.game.StepFrames(180);
    gallery.Take("fight");
}

static const Exhibit teamFight("conflict-of-teams", [](Gallery& gallery) {
    ShowFight(gallery, "Assets/Scenes/MainTeamConflict", RootScene::TeamConflict);
});

static const Exhibit unionFight("conflict-of-unions", [](Gallery& gallery) {
    ShowFight(gallery, "Assets/Scenes/MainUnionConflict", RootScene::UnionConflict);
});

// A report in which all members have fought, and the later ones have done more damage.
static std::shared_ptr<BattleReportData> ReportFor(const ConflictParty& party, ObjectGroup side) {
    BattleReportData written;
    written.object_group = side;
    int damage = side == ObjectGroup::Player ? 410 : 260;
    for (const auto& member : party.members) {
        // Places without a style are empty and get no entry in the report.
        if (!member.style) continue;
        auto& skill = (*written.skill_damage)[member.style->style_id].emplace_back();
        // The sum carries over from member to member. On the player's side it is 760, 1110, 1460
        // and so on, and the value stored below sinks with it: 1300 - 760 / 3 is 1047 in whole
        // numbers, then 930.
        skill.damage = damage += 350;
        (*written.damage)[member.style->style_id] = 1300 - damage / 3;
    }
    return ReportOf(party, side, {written});
}

static TeamConflictBattleResulWindowtData ResultData(int result) {
    const auto& season = PlayerData().team_conflict_data;
    TeamConflictBattleResulWindowtData data;
    data.result = result;
    data.reason = "時間切れ　残り体力　味方62%・相手35%";
    data.point = 131'700;
    // A defeat costs 130 points. A draw gets the same 3170 as a victory, but not the rewards,
    // which are for result 1 only.
    data.add_point = result == 2 ? -130 : 3'170;
    data.style_id = 1001;
    // Both reports are built anew from the parties in the player's season data, the player's on
    // the left and the enemy's on the right.
    data.left_report_data =
        ReportFor(CreatePartyBattleParamter(season.player_party_data), ObjectGroup::Player);
    data.right_report_data =
        ReportFor(CrateEnemyPartyBattleParamter(season.enemy_party_data), ObjectGroup::Enemy);
    if (result == 1)
        data.reward_list = {
            {.itemType = int(ItemType::TeamConflictPoint), .itemId = 24000001, .itemNum = 100},
            {.itemType = int(ItemType::Currency), .itemId = 2, .itemNum = 1000}};
    return data;
}

// Both kinds choose a team conflict as their opponent. They differ in the scene that is shown and
// in the bonus, which only the union has.
static void ShowResult(Gallery& gallery, bool is_union) {
    constexpr auto grades = SpriteAtlasNameEnum::Icon_TeamConflict_SpriteAtlas;
    Game& game = gallery.game;
    Choose(gallery, RootScene::TeamConflict);
    LoadTexts(gallery, {"TeamStruggleSystem", "UnionStruggleThemeSystem", "Battle"});
    // The icons of the grades are loaded once for all three results and released after the last of
    // them.
    game.Run(UIManager::instance()->LoadSpriteAtlas(grades));
    for (int result : {1, 2, 3}) {
        // Wait until the scene of the previous result is removed, which happens at the end of a frame.
        game.StepFrames(1);
        const ShownScene shown(gallery, is_union ? "Assets/Scenes/MainUnionConflictResult"
                                                 : "Assets/Scenes/MainTeamConflictResult");
        auto data = ResultData(result);
        // The grade follows from the points, so its name and icon always fit the number shown.
        const SeasonGrade grade = SeasonGrade::Of(data.point);
        data.grade_name = grade.rankName;
        data.grade_icon = grade.icon;
        data.has_bonus = is_union;
        // `data` is moved away here and must not be read afterwards. The search includes the
        // window before it has opened, and `at` throws if the scene has none.
        FindAll<TeamConflictBattleResultUI>(true).at(0)->Show(std::move(data), {}).Forget();
        game.WaitForWindow<TeamConflictBattleResultUI>();
        // Results count from 1 and the array from 0, so result 1 gives "won". A number outside 1
        // to 3 throws.
        gallery.Take(std::array{"won", "lost", "drawn"}.at(size_t(result - 1)));
    }
    UIManager::instance()->UnLoadSpriteAtlas(grades);
}

static const Exhibit teamResult("conflict-result-of-teams",
                                [](Gallery& gallery) { ShowResult(gallery, false); });
static const Exhibit unionResult("conflict-result-of-unions",
                                 [](Gallery& gallery) { ShowResult(gallery, true); });

static const Exhibit report("conflict-report", [](Gallery& gallery) {
    Choose(gallery, RootScene::TeamConflict);
    LoadTexts(gallery, {"Battle", "System"});
    for (int result : {1, 3}) {
        auto& window = gallery.AddWindow<TeamConflictBattleReportUI>(TeamConflictBattleReportUI::address);
        // The report uses the same data as the result screens. Its window is removed before the
        // one for the draw is made.
        const auto data = ResultData(result);
        window.Initialize({{}, result, data.left_report_data, data.right_report_data});
        window.Open();
        gallery.Take(result == 1 ? "won" : "drawn");
        SceneObject::Remove(&window.object());
    }
});
