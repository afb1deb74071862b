/*
 * Runs one automatic battle of two teams from loading to leaving. Run is a single coroutine that
 * goes through loading, the fight, the result or a failure message, and the way out, while OnFrame
 * moves the fight forward beside it. The two meet in a few shared flags and in `when_end_shown`:
 * Fight sets `is_stepped` and waits, OnFrame advances the managers, and the callbacks in
 * ConflictStart store the result and wake Fight. Load must finish before Fight, because it fills
 * both sides and `battle_context_component`. Virtual methods supply the parties, the start of the
 * battle, the report and the next scene.
 */
#include "game/modes/auto-battle/TeamConflictBattleScene.h"

#include "engine/core/Random.h"
#include "engine/core/Speed.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/rules/BattleUtility.h"
#include "game/battle/skill/DamageFormula.h"
#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/PartyPawns.h"
#include "game/field/scene/FieldScene.h"
#include "game/modes/auto-battle/ConflictReport.h"
#include "game/modes/auto-battle/TeamConflictBattleMainUI.h"
#include "game/modes/team-conflict/SeasonGrade.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/TeamStruggleAPI.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/GameDefine.h"
#include "game/platform/SceneHelpers.h"
#include "game/ui/SystemUI.h"

namespace solvane {

static TeamConflictParameter& Season() { return GameDataAccessor::instance()->system->team_conflict_data; }

Task<> TeamConflictBattleScene::Run() {
    co_await SystemRootInitializeTask();
    UIManager::instance()->FadeIn(0);
    UIManager::instance()->SystemUI()->DisplayLoadScreen(true);
    BrightnessManager::instance()->SetBrightnessEnabled(true);
    camera_controller->SetBlendTime(0);
    // CreateAsyncChara hands this object to each controller, so it must exist before Load creates
    // the fighters.
    attack_waits = Make<AttackWaits>(attack_wait_list);
    // C++ doesn't allow co_await in a catch block, so the handlers below only leave this flag
    // false, and the failure window is shown after them.
    bool is_fought_out = false;
    try {
        co_await Load();
        co_await Fight();
        is_fought_out = true;
    } catch (const Cancelled&) {
        // A cancelled run ends here, without the failure window and without Leave.
        throw;
    } catch (const std::exception&) {
        // Don't log errors that occur because the scene was closed during the battle.
        if (IsDestroyed()) throw Cancelled();
        LogCurrentException(DebugName());
    }
    if (is_fought_out)
        co_await ShowResult();
    else
        co_await ShowFailure();
    co_await Leave();
}

// Loading the teams and the field

ConflictParty TeamConflictBattleScene::LoadParty() const {
    return CreatePartyBattleParamter(Season().player_party_data);
}

ConflictParty TeamConflictBattleScene::LoadEnemyParty() const {
    return CrateEnemyPartyBattleParamter(Season().enemy_party_data);
}

Task<> TeamConflictBattleScene::Load() {
    player.party = LoadParty();
    enemy.party = LoadEnemyParty();
    // Load later takes the player's first controller, and SetTartget needs at least one opponent
    // to aim at, so neither side may be without a fighter.
    if (!player.party.CanFight() || !enemy.party.CanFight())
        throw Error("a party of the battle has no member that can fight");
    for (const std::string& table : string_tables)
        co_await LocalizeManager::instance()->LoadStringTableAsync(table);
    for (SpriteAtlasNameEnum atlas : sprite_atlases)
        co_await UIManager::instance()->LoadSpriteAtlas(atlas);
    // OnRemove unloads the atlases only if this is set, so it is set after the whole list has been
    // loaded.
    has_atlases = true;
    co_await field_scene->LoadFieldScene(field_id);
    co_await result_loader->LoadScene(result_scene);
    co_await BattleManager::instance()->battle_data_assessor->LoadAsyncAssets();
    main_ui->SetUserName(player.party.user_name, enemy.party.user_name);
    main_ui->camera_controller = camera_controller;
    main_ui->Load();

    const auto field = MasterDataAccessor::instance()->GetFieldMaster(field_id);
    battle_context_component =
        co_await SystemUtility::InstantiateAssetObject<TeamConflictBattleContextComponent>(
            field->field_event_addressable_name, nullptr);
    if (!battle_context_component)
        throw Error("the field {} has no TeamConflictBattleContextComponent", field_id);
    // Ranks above the main camera until Fight gives the battle camera a priority that is one
    // higher still.
    if (const auto& first = battle_context_component->first_camera)
        first->priority = GameDefine::MAIN_CAMERA_PRIORITY + 1;
    camera_controller->init_camera_setting = true;
    if (!field->object_addressable_name.empty())
        co_await SystemUtility::CreateAssetObject(field->object_addressable_name, nullptr);

    // PlaceChara reads `battle_context_component`, so the fighters can't be created before it. The
    // targets come last, because each fighter chooses among the opponents that already exist.
    co_await CreateParties();
    for (ObjectGroup group : {ObjectGroup::Player, ObjectGroup::Enemy})
        SetTartget(group);
    main_ui->SetPlayerController(player.controllers.front());
}

Task<> TeamConflictBattleScene::CreateParties() {
    // Members without a parameter are skipped, so positions in `controllers` can differ from those
    // in `members`. If only members 0 and 2 can fight, their controllers are 0 and 1, but they
    // still get the buttons 0 and 2.
    for (ObjectGroup group : {ObjectGroup::Player, ObjectGroup::Enemy})
        for (size_t index = 0; index < SideOf(group).party.members.size(); ++index)
            if (SideOf(group).party.members[index].parameter) co_await CreateAsyncChara(group, index);
}

Task<> TeamConflictBattleScene::CreateAsyncChara(ObjectGroup group, size_t index) {
    const ConflictParty::Member member = SideOf(group).party.members.at(index);
    const auto pawn = co_await ObjectManager::instance()->CreateObject<PawnObject>(
        std::make_shared<const FieldObjectParameter>(), group);
    PlaceChara(*pawn, member, group);
    co_await PartyPawns::CreateModel(pawn, member.parameter);
    // The scene may have been closed during the wait. Cancelled makes Run stop quietly instead of
    // reporting a failure.
    if (IsDestroyed()) throw Cancelled();
    auto& controller = pawn->SetController<TeamConflictBattleController>();
    co_await controller.Initialize(
        member.parameter,
        {.object_group = group,
         .party_ui = main_ui->GetPartyCharaButton(group, int(index)),
         .buff_list = MasterDataAccessor::instance()->GetFormationBuffMasterData(
             SideOf(group).party.formation_id, member.slot),
         .adjustment_list = group == ObjectGroup::Enemy ? GetOpponentAdjustments() : Adjustments(),
         .skill_lottery_list = skill_lottery_list,
         .attack_waits = attack_waits});
    if (IsDestroyed()) throw Cancelled();
    // Added only once Initialize has finished, so the list holds no controller whose setup is
    // incomplete.
    SideOf(group).controllers.push_back(&controller);
}

// Places a fighter on the battlefield, where the two teams face each other. In a formation, X is a member's
// position along the team's line, and Z the position towards the opponents.
void TeamConflictBattleScene::PlaceChara(PawnObject& pawn, const ConflictParty::Member& member,
                                         ObjectGroup group) const {
    const Transform& middle = battle_context_component->transform();
    const float side = group == ObjectGroup::Player ? -1.0f : 1.0f;
    // Each team starts half the distance from the middle, the player's on the left and the enemy's
    // on the right. With an `init_distance` of 10, they stand 5 to either side.
    glm::vec3 place =
        middle.Position() + middle.Right() * side * battle_context_component->init_distance / 2.0f;
    for (const auto& row :
         MasterDataAccessor::instance()->GetFormationMasterData(SideOf(group).party.formation_id)) {
        if (row->teamIndex != member.slot) continue;
        // The minus sign makes a positive Z lead towards the opponents on both sides. At a
        // distance of 10, a Z of 1 puts the player's fighter 4 to the left of the middle and the
        // enemy's 4 to the right. A member without a matching row stays at the team's centre.
        place += middle.Forward() * row->formationPositionX - middle.Right() * side * row->formationPositionZ;
        break;
    }
    pawn.SetPos(place);
    // The fighter looks at the middle of the battlefield, not at an opponent, so members away from
    // the centre of the line are turned slightly inwards.
    pawn.transform().SetRotation(LookRotation(middle.Position() - place));
}

// Chooses each fighter's first target at random. The first weight in `start_target_lottery_list` is for the
// nearest opponent, the second for the next one, and so on.
void TeamConflictBattleScene::SetTartget(ObjectGroup group) const {
    for (const auto& fighter : SideOf(group).controllers) {
        const glm::vec3 here = fighter->GetPawnTransform()->Position();
        auto opponents = Battle::BattleUtility::GetEnemyGroup(group);
        std::ranges::stable_sort(opponents, {}, [here](const Ref<PawnObject>& opponent) {
            const glm::vec3 way = opponent->transform().Position() - here;
            // The squared distance gives the same order as the distance and saves the square root.
            return glm::dot(way, way);
        });
        std::vector<int> weights = start_target_lottery_list;
        // Without this, the draw could give an index beyond the last opponent. Of the weights 60,
        // 30 and 10, two opponents leave 60 and 30.
        if (weights.size() > opponents.size()) weights.resize(opponents.size());
        // With one weight or none there is nothing to draw, and the nearest opponent is taken.
        const int drawn = weights.size() > 1 ? skill::SkillUtility::Lottery(weights) : 0;
        fighter->SetTargetObj(opponents.at(size_t(drawn)));
    }
}

// Running the battle

Task<Ref<TeamConflictBattleContext>>
TeamConflictBattleScene::StartBattle(TeamConflictBattleContextComponent& place, ConflictStart start) {
    return place.StartBattle(std::move(start));
}

Task<> TeamConflictBattleScene::Fight() {
    const auto director = BattleManager::instance();
    director->max_onomatope_count = max_onomatopoe;
    // OnRemove sets this index to 1 when the scene goes, also after a battle that failed.
    director->battle_data_assessor->battle_camera_parameter_index = 2;
    ConflictStart start;
    start.player_party = player.controllers;
    start.enemy_party = enemy.controllers;
    start.timer_ui = main_ui->timer;
    start.start_anim_end = {this, [this] { has_opening_ended = true; }};
    // The result is known before the end of the battle has been shown. From here on OnFrame runs
    // in slow motion, and Fight goes on waiting for `end_ui_anim_end`.
    start.battle_end_event = {this, [this](BattleResult result) {
                                  battle_result = result;
                                  is_decided = true;
                              }};
    start.end_ui_anim_end = {this, [this] { when_end_shown.SetResult(); }};
    // Set before the wait, so that OnFrame already steps the managers if StartBattle takes several
    // frames.
    is_stepped = true;
    const auto context = co_await StartBattle(*battle_context_component, std::move(start));
    camera_controller->SetBlend(battle_context_component->blend);
    // Updates the objects once without letting time pass, before FrameAll reads their positions
    // and the load screen disappears.
    ObjectManager::instance()->PlayableUpdate(0);
    FrameAll();
    if (const auto& camera = battle_context_component->battlet_camera)
        camera->priority = GameDefine::MAIN_CAMERA_PRIORITY + 2;
    UIManager::instance()->SystemUI()->DisplayLoadScreen(false);
    // OnRemove ends this wait with Cancelled if the scene is closed before the battle is over.
    co_await when_end_shown.task();
    // BattleManager also reports the end of a battle that couldn't begin.
    if (!has_opening_ended) throw Error("the battle could not begin");
    // Keeps a copy for Report and ShowResult, which run after the battle. Without a list from the
    // context, the reports stay empty.
    if (context->battle_report_data_list) report_data_list = *context->battle_report_data_list;
}

void TeamConflictBattleScene::OnFrame() {
    // Start from normal speed in each call, so that the early return below and a speed of 0 don't
    // keep the last battle speed.
    Speed::SetStepsPerFrame(1);
    // While the pause menu is open, FrameUpdate returns a value, and the battle stands still.
    if (!is_stepped || EventManager::instance()->FrameUpdate()) return;
    // The speed that the player has chosen counts only between the opening and the decision. The
    // opening and the end run at speed 1.
    const bool is_running = has_opening_ended && !is_decided;
    const int speed = is_running ? main_ui->battle_speed() : 1;
    if (speed > 0) {
        // After the decision, time passes at half speed: a frame of 20 ms advances the battle by
        // 10 ms.
        const float seconds = is_decided ? Time::Delta() / 2 : Time::Delta();
        BattleManager::instance()->PlayableUpdate(seconds);
        ObjectManager::instance()->PlayableUpdate(seconds);
        // A higher speed takes effect through the number of steps. The time passed to the managers
        // above isn't multiplied by it.
        Speed::SetStepsPerFrame(speed);
    }
    main_ui->SetPartyHpRatio(player.HpRatio(), enemy.HpRatio());
    FrameAll();
}

// Adds up the HP of the whole side before dividing, so members with more HP weigh more: 100 of 100
// and 0 of 300 give 0.25, not 0.5. Fallen members still count towards the maximum. A side without
// any maximum gives 0 instead of dividing by zero.
float TeamConflictBattleScene::Side::HpRatio() const {
    float hp = 0, max_hp = 0;
    for (const ConflictParty::Member& member : party.members)
        if (member.parameter) {
            hp += float(member.parameter->current_hp());
            max_hp += float(member.parameter->GetMaxHpBuffContainValue());
        }
    return max_hp > 0 ? hp / max_hp : 0;
}

// Keeps all living fighters in the camera's picture.
void TeamConflictBattleScene::FrameAll() const {
    const auto& group = battle_context_component->camera_target;
    if (!group) return;
    std::vector<CameraTargetGroup::Member> members;
    for (const Side* side : {&player, &enemy})
        for (const auto& fighter : side->controllers)
            if (fighter && Battle::BattleUtility::IsAlive(*fighter))
                members.push_back(
                    {fighter->GetBoneTransform(HumanBone::Spine), 2 * fighter->GetPawnRadius()});
    // If nobody is alive, the camera keeps its last targets instead of an empty group.
    if (!members.empty()) group->members = std::move(members);
}

// Reporting and showing the result

Task<TeamConflictBattleResulWindowtData> TeamConflictBattleScene::Report() {
    // Remember the old points before the request, because the server returns only the new total.
    // From 1200 to 1185, `add_point` becomes -15.
    const int point = Season().point;
    const auto api = std::make_shared<TeamStruggleEndBattleAPI>();
    api->SetRequestParam(int(battle_result));
    co_await ClientAPI::ClientAPIManager::instance()->SendRequired(this, api);
    TeamConflictBattleResulWindowtData data;
    data.point = api->response()->point;
    data.add_point = data.point - point;
    data.reward_list = api->response()->battleRewards.addItemList;
    const SeasonGrade grade = SeasonGrade::Of(data.point);
    data.grade_name = grade.rankName;
    data.grade_icon = grade.icon;
    co_return data;
}

static Task<> StayDark(float seconds) { co_await Delay(seconds); }

std::string TeamConflictBattleScene::Reason() const {
    const float own = player.HpRatio(), other = enemy.HpRatio();
    const auto percent = [](float ratio) { return std::to_string(int(std::lround(ratio * 100))); };
    const auto text = [](const char* key, TextArguments arguments = {}) {
        return LocalizeManager::instance()->GetLocalizedString("Battle", key, arguments);
    };
    if (other <= 0 && own > 0) return text("CONFLICT_ENEMIES_FELL");
    if (own <= 0 && other > 0) return text("CONFLICT_PARTY_FELL");
    // Reached if both sides still have HP, and also if both have none. Ratios of 0.456 and 0.3
    // appear as 46 and 30.
    return text("CONFLICT_TIME_UP", {percent(own), percent(other)});
}

Task<> TeamConflictBattleScene::ShowResult() {
    const auto ui = UIManager::instance();
    if (fade_data.fade_out_time > 0) {
        ui->FadeOut(fade_data.fade_out_color, fade_data.fade_out_time);
        co_await Delay(fade_data.fade_out_time);
    }
    // The dark time runs alongside the report instead of after it: with a delay of 1 second and a
    // report of 3, the wait is 3 seconds, not 4.
    const Task<> dark = StayDark(fade_data.fade_in_delay_time);
    TeamConflictBattleResulWindowtData data = co_await Report();
    main_ui->object().SetActive(false);
    // The window expects 1, 2 or 3 here, so the numbers of BattleResult must match its order of
    // victory, defeat and draw.
    data.result = int(battle_result);
    data.reason = Reason();
    data.left_report_data = ReportOf(player.party, ObjectGroup::Player, report_data_list);
    data.right_report_data = ReportOf(enemy.party, ObjectGroup::Enemy, report_data_list);

    // Show a random member of the player's party, if possible one who is still alive.
    auto shown = player.controllers;
    std::erase_if(shown, [](const auto& fighter) { return !Battle::BattleUtility::IsAlive(*fighter); });
    // After a total defeat the filter has removed everyone. The full list then ensures that there
    // is a member to draw.
    if (shown.empty()) shown = player.controllers;
    const BattleParameter& star = *shown.at(size_t(Random::Below(int(shown.size()))))->GetBattleParameter();
    data.style_id = star.style_id;
    data.costumes = *star.costume_datas;

    co_await dark;
    if (IsDestroyed()) throw Cancelled();
    // The window belongs to the scene that Load has added through `result_loader`; at() throws if
    // there is none.
    const auto window = FindAll<TeamConflictBattleResultUI>(true).at(0);
    // The fighters are hidden before the fade-in begins, so that they aren't seen when the picture
    // returns.
    co_await window->Show(std::move(data), {this, [this] {
                                                HideFighters();
                                                UIManager::instance()->FadeIn(fade_data.fade_in_color,
                                                                              fade_data.fade_in_time);
                                            }});
}

void TeamConflictBattleScene::HideFighters() {
    // Stops OnFrame first, so the managers and the camera no longer work with fighters that are
    // being switched off.
    is_stepped = false;
    for (const Side* side : {&player, &enemy})
        for (const auto& fighter : side->controllers)
            if (fighter && fighter->GetOwner()) {
                fighter->StopVoice(true);
                fighter->GetOwner()->object().SetActive(false);
            }
}

// Leaving the battle

// Tells the player that the battle was broken off by an error. Doesn't end the battle on the server: the
// event's menu ends an unfinished battle when it opens.
Task<> TeamConflictBattleScene::ShowFailure() {
    CommonWindowInitData data("Battle", "CONFLICT_FAILED_TITLE", "CONFLICT_FAILED_BODY");
    data._button1Parameter._enable = false;
    data._override_sorting_order = true;
    co_await UIManager::instance()->Ask(std::move(data));
}

SceneManager::Scene TeamConflictBattleScene::PrepareNextScene() const {
    const auto data = GameDataAccessor::instance();
    data->temp->is_team_conflict = true;
    // Without a free mode to continue, the player goes home. Otherwise the lines below prepare the
    // return to the field where it was left.
    if (!data->IsFreemodeContenued()) return SceneManager::Scene::Home;
    data->CurrentQuestClearWithFreeMode();
    data->temp->map_start_parameter.field_id = data->game->continued_freemode.field_id;
    data->game->last_quest_type = int(LastQuestType::TeamConflict);
    data->game->quest_id = 0;
    // The party's values may have changed meanwhile, so the field must create the party again.
    data->game->valid = false;
    return SceneManager::Scene::MAIN;
}

Task<> TeamConflictBattleScene::Leave() {
    // ShowResult has already stopped the battle through HideFighters, but after a failure it may
    // still be running.
    is_stepped = false;
    const auto ui = UIManager::instance();
    ui->SystemUI()->DisplayLoadScreen(true);
    // The next scene is set only when the screen is covered, so the change itself stays hidden.
    co_await ui->Cover();
    SceneManager::instance()->SetNextScene(PrepareNextScene());
}

void TeamConflictBattleScene::ForgetParties() const {
    // The type of the argument selects the overload. Both parties become empty, so the next battle
    // must store its own before this scene opens.
    Season().SetBattlePartyData(ClientAPI::IoTeamStruggleTeamData());
    Season().SetBattlePartyData(ClientAPI::IoOpponentInfo());
}

void TeamConflictBattleScene::OnRemove() {
    // The number of steps isn't part of this scene and would otherwise stay in force after it.
    Speed::SetStepsPerFrame(1);
    // Wakes Fight if it is still waiting, and Run then ends by the path for cancelled runs.
    when_end_shown.SetError(std::make_exception_ptr(Cancelled()));
    result_loader->UnloadScene().Forget();
    // The managers may already be gone when the scene is removed, so each one is checked before
    // use.
    if (GameDataAccessor::instance()) ForgetParties();
    if (const auto ui = UIManager::instance(); ui && has_atlases)
        for (SpriteAtlasNameEnum atlas : sprite_atlases)
            ui->UnLoadSpriteAtlas(atlas);
    if (const auto director = BattleManager::instance(); director && director->battle_data_assessor)
        director->battle_data_assessor->battle_camera_parameter_index = 1;
}

}
