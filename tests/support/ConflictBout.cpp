/*
 * Creates a player who owns every style, draws teams for a team conflict from those styles, and
 * plays the battle without input. The draws and the opponents' strength come from the current
 * player's data, so a `ConflictPlayer` or a similar player has to exist before teams are made.
 * `ConflictBout` puts both teams into that data, opens the battle scene and steps the engine until
 * there is a result or time runs out. Its outcome is left in its fields, and problems go into
 * `faults` instead of being thrown.
 */
#include "tests/support/ConflictBout.h"

#include "engine/core/Random.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "game/modes/auto-battle/TeamConflictBattleScene.h"
#include "game/platform/BattlePower.h"
#include "tests/support/MasterContent.h"

using namespace engine;
using namespace solvane;
using namespace solvane::ClientAPI;

// Makes an opponent's team member from one of the player's own character styles.
static IoTeamStruggleOpponentTeamDetail Describe(int place, int style_id) {
    // Copies the experience, awakening and skill levels that the player has for this style, so the
    // opponent is as developed as the player's own character. The parameters are dereferenced at
    // once, so the player must own the style.
    const auto data = GameDataAccessor::instance();
    const StyleParameter& style = *data->GetStyleParameter(style_id);
    const CharacterParameter& character =
        *data->GetCharacterParameter(MasterDataAccessor::instance()->GetStyleMaster(style_id));
    IoTeamStruggleOpponentTeamDetail described{.teamIndex = place, .styleId = style_id};
    described.style = {.styleId = style_id, .exp = style.exp, .awakening = style.awakening};
    for (const SkillParameter& skill : style.active_skill)
        described.style.activeSkillList.push_back({skill.skill_id, skill.level});
    described.chara = {character.character_id, character.exp, character.migrate_num};
    for (const SkillParameter& ability : character.abilities)
        described.chara.passiveSkillList.push_back({ability.skill_id, ability.level});
    return described;
}

// Shuffles all owned styles and keeps the first five. Without the `min`, a player with three
// styles would get two more entries with style id 0.
static std::vector<int> DrawStyles() {
    constexpr size_t members = 5;
    std::vector<int> styles;
    for (const StyleParameter& style : PlayerData().style)
        styles.push_back(style.style_id);
    ShuffleExtensions::Shuffle(styles);
    styles.resize(std::min(styles.size(), members));
    return styles;
}

// The player's members carry just an index and a style id, while each opponent is described in
// full. `teamIndex` is the position in the list, from 0.
static ConflictTeams Meet(const std::vector<int>& own, const std::vector<int>& others, int formation,
                          int other_formation) {
    ConflictTeams teams;
    teams.player.formationId = formation;
    teams.enemy.formationId = other_formation;
    teams.enemy.userName = "みかん";
    teams.enemy.playerExp = PlayerData().user.exp;
    for (size_t i = 0; i < own.size(); ++i)
        teams.player.detailList.push_back({.teamIndex = int(i), .styleId = own[i]});
    for (size_t i = 0; i < others.size(); ++i)
        teams.enemy.detailList.push_back(Describe(int(i), others[i]));
    return teams;
}

static int DrawFormation() {
    const std::vector<std::string> all = MasterColumn("FormationGroupMaster.formationId");
    return std::stoi(all.at(size_t(Random::Below(int(all.size())))));
}

// The draws go into variables because C++ leaves the order in which arguments are evaluated open.
// Drawn inside the call to `Meet`, the same random numbers could give different teams.
ConflictTeams ConflictTeams::Mixed() {
    const std::vector<int> own = DrawStyles(), others = DrawStyles();
    const int formation = DrawFormation(), other_formation = DrawFormation();
    return Meet(own, others, formation, other_formation);
}

ConflictTeams ConflictTeams::Equal() {
    const std::vector<int> styles = DrawStyles();
    const int formation = DrawFormation();
    return Meet(styles, styles, formation, formation);
}

// Overwrites the experience of all opponents with 100, 150, 225, 337 and so on, until their power
// is at least double what it was at the start. The last step can overshoot. Skill levels stay as
// they are.
void ConflictTeams::Strengthen() {
    const int64_t power = SystemUtility::CalcOpponentBattlePower(enemy);
    for (int64_t exp = 100; SystemUtility::CalcOpponentBattlePower(enemy) < 2 * power; exp = exp * 3 / 2)
        for (auto& member : enemy.detailList)
            member.chara.exp = member.style.exp = exp;
}

ConflictPlayer::ConflictPlayer() {
    UseAllMasterContent();
    NewPlayer(*this);
    auto& account = server.accounts.GetBySession(PlayerData().web.session_token);
    // Skips the styles that the new account already has, so none is given twice.
    for (const std::string& style : MasterColumn("StyleMaster.styleId"))
        if (!std::ranges::count(account.info.styleList, std::stoi(style), &UserInfo::StyleData::styleId))
            account.Give(int(ItemType::Style), std::stoi(style), 1);
    server.CompleteStyles(account);
    // The styles were given to the server's account. `DrawStyles` reads the client's data, so the
    // refresh comes after the last change.
    Refresh(*this);
    PlayerData().version.SetDownloadedVersion(server.api.resourceVersion);
}

static std::vector<Ref<BattleController>> Fighters() {
    auto fighters = BattleManager::instance()->GetGroupControllerList(ObjectGroup::Player);
    std::ranges::copy(BattleManager::instance()->GetGroupControllerList(ObjectGroup::Enemy),
                      std::back_inserter(fighters));
    return fighters;
}

// HP of 812 and 0 give "812 0 ". The fighters are listed once per bout, so a place in the text
// means the same fighter in each record.
static std::string HpOf(const std::vector<Ref<BattleController>>& fighters) {
    std::string text;
    for (const auto& fighter : fighters)
        text += fmt::format("{} ", fighter->GetBattleParameter()->current_hp());
    return text;
}

ConflictBout::ConflictBout(Game& game, uint64_t seed, const ConflictTeams& teams, int speed) {
    // Close the previous battle first, as it clears the teams when it closes.
    game.Run(SceneManager::instance()->UnloadCurrentScene());
    PlayerData().team_conflict_data.SetBattlePartyData(teams.player);
    PlayerData().team_conflict_data.SetBattlePartyData(teams.enemy);
    SceneManager::instance()->SetNextScene(SceneManager::Scene::TeamConflict);
    game.Until([&] { return game.Find<TeamConflictBattleScene>(); });
    const Ref<TeamConflictBattleScene> scene = game.Find<TeamConflictBattleScene>();
    // Seeded after the scene is found, so that random numbers used while it loads do not shift
    // those of the battle.
    Random::Seed(seed);
    if (!game.Until([] { return BattleManager::instance()->IsBattleState(); })) {
        faults.push_back("the battle did not begin");
        return;
    }
    // Each call moves on to another speed, so `speed` has to be one that the battle offers, or
    // this loop does not end.
    while (scene->main_ui->battle_speed() != speed)
        scene->main_ui->ChangeBattleSpeed();
    const auto fighters = Fighters();
    const int64_t begin = Time::Frame();
    constexpr double longest = 190;
    constexpr int ten_seconds = 600;
    // Time is counted in frames, 60 to the second: at step 1500, `seconds` is 25 and the HP of
    // steps 600 and 1200 are recorded. A battle that ends exactly on such a step has its last HP
    // recorded twice, here and after the loop.
    while (scene->battle_result == BattleResult::None && seconds < longest) {
        game.engine.Step();
        const int64_t steps = Time::Frame() - begin;
        seconds = double(steps) / 60;
        if (steps % ten_seconds == 0) record.push_back(HpOf(fighters));
    }
    result = scene->battle_result;
    record.push_back(HpOf(fighters));
    if (result == BattleResult::None) faults.push_back("the battle does not end");
    // Wait until the defeated fighters lie on the ground, and check them before the game sends the result to
    // the server.
    game.StepFrames(90);
    // A dead fighter that is still in its locomotion state has not fallen. Fighters may be gone
    // after the wait, hence the null test.
    for (const auto& fighter : fighters)
        if (fighter && fighter->GetBattleParameter()->IsDead() && fighter->IsLocomotionState())
            faults.push_back(fmt::format("the dead fighter {} is still standing",
                                         fighter->GetBattleParameter()->style_id));
}
