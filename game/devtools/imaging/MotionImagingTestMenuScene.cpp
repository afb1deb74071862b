/*
 * Runs a filming scene in a cycle of panel and take. Begin connects the input, the HUD and the
 * buttons and opens the panel, whose settings are kept in `take`. Start launches Film, which reads
 * the panel, clears the previous take, and builds the party, the field and the characters in that
 * order. `is_playing` is true from the end of that work until Clear has ended the battle; it gates
 * the updates in each frame, the spawning of enemies and the HUD's visibility. Leave either starts
 * the next take or changes the scene.
 */
#include "game/devtools/imaging/MotionImagingTestMenuScene.h"

#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/pawn/BattleParameter.h"
#include "game/battle/spawn/ObjectGenerator.h"
#include "game/battle/ui/OnomatopeUI.h"
#include "game/core/UIManager.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/devtools/DebugBattleEvent.h"
#include "game/devtools/DebugMenu.h"
#include "game/devtools/imaging/CustomStateMachineBehaviour.h"
#include "game/devtools/imaging/MotionImagingTestPlayerController.h"
#include "game/devtools/imaging/PlayerInputAssessor.h"
#include "game/field/events/EventManager.h"
#include "game/field/events/HudMenus.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainStateEvent.h"
#include "game/field/main/MainUtility.h"
#include "game/field/main/PartyPawns.h"
#include "game/field/main/PlayerUI.h"
#include "game/field/scene/FieldScene.h"
#include "game/platform/BrightnessManager.h"
#include "game/platform/PlayerCollection.h"
#include "game/ui/SystemUI.h"

namespace solvane {

using InputMap = PlayerInputAssessor::ActionMapID;

// The game's input actions, and SpawnEnemy, which only this scene has.
static ActionAssetData Actions() {
    // A copy, so the added action doesn't reach the game's own definition.
    ActionAssetData data = SolvaneActions::Definition();
    ActionMapData& main = data.maps.at(size_t(InputMap::Main));
    main.actions.push_back({.name = "SpawnEnemy"});
    main.bindings.push_back({.path = "<Keyboard>/space", .action = "SpawnEnemy"});
    return data;
}

Task<> MotionImagingTestMenuScene::Begin() {
    actions = Make<InputActions>(Actions());
    input->player_input = actions.Get();
    actions->Find("Main/SpawnEnemy")->changed.Add(this, [this](const ActionContext& context) {
        // `changed` may also report other phases of a press. Only the start spawns enemies, so one
        // press spawns them once.
        if (context.Started()) SpawnEnemy();
    });
    // The managers used below are fetched only after this wait.
    co_await SystemRootInitializeTask();
    BrightnessManager::instance()->SetBrightnessEnabled(true);
    // The HUD's buttons react to presses even while the HUD is hidden. Ignore these presses, except for the
    // button that leads home.
    PlayerUI::instance()->menu_asked.Add(this, [this](PlayerUI::MenuButtonID asked) {
        if (!take._is_hide_ui || asked == PlayerUI::MenuButtonID::Home) OpenHudMenu(asked);
    });
    start_button->AddClickEvent({this, &MotionImagingTestMenuScene::Start});
    field_before->AddClickEvent({this, [this] { ChangeField(-1); }});
    field_next->AddClickEvent({this, [this] { ChangeField(1); }});
    OpenPanel();
    if (const auto menu = DebugMenu::instance())
        menu->debugAction = {this, &MotionImagingTestMenuScene::OpenPanel};
}

void MotionImagingTestMenuScene::OnRemove() {
    // The action is bound to this scene, so it must not stay in the menu after the scene is gone.
    if (const auto menu = DebugMenu::instance()) menu->debugAction = nullptr;
    if (const auto hud = PlayerUI::instance()) hud->UnLoad();
    // Mark the party as outdated, so that the next field builds the player's own party again.
    if (const auto data = GameDataAccessor::instance()) data->game->valid = false;
}

// The panel with the settings of a take

static std::string Join(const std::vector<int>& ids) { return fmt::format("{}", fmt::join(ids, ",")); }

// Skips words that aren't positive whole numbers and keeps the first `at_most` of the others:
// "501,x,-3,502" gives 501 and 502. Duplicates are kept, and an empty field gives an empty list.
static std::vector<int> ReadIds(const TextInput& field, size_t at_most) {
    std::vector<int> ids;
    for (const std::string& word : Split(field.Text(), ','))
        if (int id = 0; ids.size() < at_most && ReadNumber(word, id) && id > 0) ids.push_back(id);
    return ids;
}

// Text that isn't a number gives `otherwise`. ReadPanel passes the current setting, so a typing
// error leaves that setting unchanged.
static float ReadDecimal(const TextInput& field, float otherwise) {
    double number = 0;
    return ReadNumber(field.Text(), number) ? float(number) : otherwise;
}

static std::string ShowPlace(const std::optional<glm::vec3>& place) {
    return place ? fmt::format("{},{},{}", place->x, place->y, place->z) : "";
}

// Needs exactly three numbers: "1,2.5,3" is a place, while "1,2" or an empty field gives none,
// which selects the default place.
static std::optional<glm::vec3> ReadPlace(const TextInput& field) {
    const std::vector<std::string> words = Split(field.Text(), ',');
    glm::dvec3 place;
    if (words.size() != 3) return std::nullopt;
    for (int i = 0; i < 3; ++i)
        if (!ReadNumber(words[size_t(i)], place[i])) return std::nullopt;
    return place;
}

// Writes the settings back to the controls, so entries that ReadPanel dropped or replaced
// disappear from the panel as well.
void MotionImagingTestMenuScene::OpenPanel() {
    styles->SetText(Join(take._style_id_list));
    start->SetText(ShowPlace(take._spawn_position));
    enemy_place->SetText(ShowPlace(take._spawn_enemy_position));
    enemies->SetText(Join(take._enemy_id_list));
    distance->SetText(fmt::format("{}", take._spawn_enemy_distance));
    direction->SetText(fmt::format("{}", take._spawn_enemy_direction));
    motion->SetText(take.motion);
    shows_ui->SetOn(!take._is_hide_ui);
    // A step of 0 keeps the field and only shows its name. If the id is unknown, this selects the
    // first field.
    ChangeField(0);
    panel->SetActive(true);
    input->SetCurrentActionMap(InputMap::UI);
    // Turn off the field's controls, so that numbers typed on the panel don't trigger actions in the field.
    if (is_playing) PlayerUI::instance()->RemoveController();
}

// Moves through the list of fields and wraps around at both ends. The new id goes straight into
// `take`, which is why ReadPanel doesn't read a field.
void MotionImagingTestMenuScene::ChangeField(int by) {
    const auto fields = MasterDataAccessor::instance()->GetFieldMaster();
    const int count = int(fields.size());
    if (count == 0) return;
    const auto at = std::ranges::find(fields, take._field_id, &FieldMasterData::id) - fields.begin();
    // Adding `count` keeps the sum from going negative: with 10 fields, a step of -1 from index 0
    // gives 9. For an unknown id, `at` equals `count`, and the inner remainder turns it into 0.
    const FieldMasterData& field = fields.at(size_t((int(at) % count + by + count) % count));
    take._field_id = field.id;
    field_text->text = fmt::format("{} {}", field.id, field.field_addressable_name);
}

void MotionImagingTestMenuScene::ReadPanel() {
    // An empty list is a valid setting: without styles the player's own party is used, and without
    // enemies SpawnEnemy does nothing.
    take._style_id_list = ReadIds(*styles, party_max);
    take._enemy_id_list = ReadIds(*enemies, enemy_max);
    take._spawn_position = ReadPlace(*start);
    take._spawn_enemy_position = ReadPlace(*enemy_place);
    take._spawn_enemy_distance = ReadDecimal(*distance, take._spawn_enemy_distance);
    take._spawn_enemy_direction = ReadDecimal(*direction, take._spawn_enemy_direction);
    take.motion = motion->Text();
    take._is_hide_ui = !shows_ui->IsOn();
}

// Filming

void MotionImagingTestMenuScene::Start() {
    // Don't call Film while it runs: Film ends the current battle, and the end of a battle may call Start.
    if (!film_task || film_task.IsDone()) film_task = Film();
}

// Prepares a take behind a covered screen. Clear must run before anything new is built, as it
// removes the objects of the last take. The party's data must exist before CreateParty makes
// characters from it, and WatchMotion needs the player's character.
Task<> MotionImagingTestMenuScene::Film() {
    ReadPanel();
    panel->SetActive(false);
    const auto ui = UIManager::instance();
    co_await ui->Cover();
    co_await Clear();
    CreatePartyParameter();
    co_await BuildField();
    co_await CreateParty();
    WatchMotion();
    PlayerUI::instance()->SetController();
    PlayerUI::instance()->InputIsAccepted();
    input->SetCurrentActionMap(InputMap::Main);
    // Set only when everything is built, because OnFrame starts to update the battle and the
    // objects from then on.
    is_playing = true;
    // Lets the take run for a quarter of a second before the screen fades in.
    co_await Delay(0.25);
    ui->FadeIn();
}

// Builds the party of the take. If the player doesn't own a style, adds it to the player's data on this
// device, where it stays until the server sends that data again.
void MotionImagingTestMenuScene::CreatePartyParameter() const {
    const auto data = GameDataAccessor::instance();
    // Without chosen styles, the game's usual way of building the party applies.
    if (take._style_id_list.empty()) return MainUtility::CreatePartyParameter(true);
    data->game->party.clear();
    for (const int id : take._style_id_list) {
        const auto style = MasterDataAccessor::instance()->GetStyleMaster(id);
        // An id without master data is left out, so the party can be smaller than the list.
        if (!style) continue;
        if (!SystemUtility::HasStyle(id)) SystemUtility::AddStyle(id);
        // A style belongs to a character, which the player may lack as well. It is added before
        // the member is created.
        const auto look =
            MasterDataAccessor::instance()->GetAnotherCharacterMaster(style->another_character_id());
        if (look && !SystemUtility::HasCharacter(look->character_id))
            SystemUtility::AddCharacter(look->character_id);
        PartyStyleParameter slot;
        slot.Set(id);
        if (auto member = MainUtility::CreateMember(slot)) data->game->party.push_back(std::move(member));
    }
    // Applied to the finished party, so it has to follow the loop.
    MainUtility::AddFieldBuff(data->game->party, data->game->field_buff_item_data_list);
    BattleManager::instance()->ResetTeamAttackGauge();
}

Task<> MotionImagingTestMenuScene::BuildField() {
    camera_controller->ResetDollyCamera();
    // Stays off while there is no character; CreateParty turns it on again once the party stands
    // in the field.
    camera_controller->init_camera_setting = false;
    // Turned off before the lights are checked below, so that the scene's own light isn't taken
    // for the field's sun.
    _directional_light->object().SetActive(false);
    co_await field_scene->UnloadFieldScene();
    co_await field_scene->LoadFieldScene(take._field_id);
    // A light without a range counts as a sun. One is enough to leave the scene's own light off.
    const auto is_sun = [](const Light* light) { return light->range <= 0; };
    if (std::ranges::none_of(Light::All(), is_sun)) _directional_light->object().SetActive(true);
}

Task<> MotionImagingTestMenuScene::CreateParty() {
    const auto hud = PlayerUI::instance();
    const auto data = GameDataAccessor::instance();
    hud->camera_controller = camera_controller;
    hud->SetAutoButtonActive(PlayerUI::AutoButtonType::Field);
    hud->NotBattleOverrideActionMapping();
    co_await BattleManager::instance()->battle_data_assessor->LoadAsyncAssets();
    int& leader = data->temp->player_controller_index;
    // The index may come from a larger party: if it is 2 and the take has a single style, the
    // first member leads. As `leader` is a reference, the correction is stored for other code too.
    if (leader >= int(data->game->party.size())) leader = 0;
    // Not awaited, so the characters are created without waiting for the buttons.
    hud->party_buttons->ResetPartyButtonData(data->game->party).Forget();
    co_await PartyPawns::CreatePartyCharaPawn(leader, take._spawn_position.value_or(glm::vec3(0)),
                                              {1, 0, 0, 0},
                                              &MakeController<MotionImagingTestPlayerController>);
    camera_controller->init_camera_setting = true;
    co_await camera_controller->CreateLockOnMarkerUI();
}

// Logs when the motion begins and ends, so that the film can be cut there.
void MotionImagingTestMenuScene::WatchMotion() const {
    const auto player = PlayerUI::instance()->GetPlayerController();
    const auto animator = player ? player->GetOwner()->GetAnimator() : nullptr;
    // An empty motion name turns the logging off.
    if (!animator || take.motion.empty()) return;
    auto& watcher = animator->object().Add<CustomStateMachineBehaviour>();
    watcher.state = take.motion;
    watcher.SetOnStateEnterAction([](const AnimatorStateInfo& state) {
        log::Info("モーション開始:{} {:.2f}", state.name, Time::Now());
    });
    watcher.SetOnStateExitAction([](const AnimatorStateInfo& state) {
        log::Info("モーション終了:{} {:.2f}", state.name, Time::Now());
    });
}

// Starts a battle with the enemies of the take. Does nothing between takes, while the developers'
// menu is open, without a player character or with an empty list.
void MotionImagingTestMenuScene::SpawnEnemy() const {
    // A space typed into the developers' menu must not spawn enemies.
    const auto menu = DebugMenu::instance();
    if (!is_playing || (menu && menu->IsOpen())) return;
    const SceneObject* player = PlayerUI::instance()->GetPlayerTransform();
    if (!player || take._enemy_id_list.empty()) return;
    const glm::quat turn = FromDegrees({0, take._spawn_enemy_direction, 0});
    // Turns the character's forward direction around the vertical axis and scales it to the
    // distance. For a character at (10, 0, 5) that faces (0, 0, 1), a direction of 0 and a
    // distance of 4 give the place (10, 0, 9). A place set on the panel takes precedence.
    const glm::vec3 ahead = turn * player->transform.Forward() * take._spawn_enemy_distance;
    DebugBattleEvent::Start(take._enemy_id_list,
                            take._spawn_enemy_position.value_or(player->transform.Position() + ahead));
}

Task<> MotionImagingTestMenuScene::Clear() {
    // Before the first take there is nothing to clear.
    if (!is_playing) co_return;
    const auto battle = BattleManager::instance();
    // Asks for the end of the battle only if there is one. Otherwise the wait below ends without a
    // battle to finish.
    GameDataAccessor::instance()->temp->debug_parameter.battle_end = battle->IsBattle();
    co_await Until([battle] { return !battle->IsBattle(); });
    // Must not be cleared before the wait: OnFrame updates the battle only while this is true, and
    // the battle needs these updates to come to its end.
    is_playing = false;
    battle->battle_data_assessor->UnLoadAssets();
    const auto objects = ObjectManager::instance();
    objects->object_generator->DestroyObject();
    objects->DeleteObject(ObjectGroup::None);
    const auto hud = PlayerUI::instance();
    hud->ClearOverrideActionMapping();
    hud->buttons->ClearAllSkillIconHandle();
    hud->RemoveController();
}

// Updates in every frame

void MotionImagingTestMenuScene::OnFrame() {
    if (!is_playing) return;
    // Once an event asks to leave, the rest of this frame's updates is skipped.
    if (const auto way = EventManager::instance()->FrameUpdate()) return Leave(*way);
    PlayerUI::instance()->Load();
    BattleManager::instance()->PlayableUpdate(Time::Delta());
    ObjectManager::instance()->PlayableUpdate(Time::Delta());
}

// Next begins another take with what the panel's controls hold now. Values other than the three
// handled here have no effect.
void MotionImagingTestMenuScene::Leave(MainStateEvent way) {
    if (way == MainStateEvent::Next) Start();
    if (way == MainStateEvent::Menu) SceneManager::instance()->SetNextScene(SceneManager::Scene::Home);
    if (way == MainStateEvent::Download)
        SceneManager::instance()->SetNextScene(SceneManager::Scene::DOWNLOAD);
}

// During a take, shows or hides the HUD according to the panel's setting. This is repeated in every frame,
// because other code keeps showing parts of the HUD. Of the labels over the field, only written sound effects
// such as "BAM" stay visible.
void MotionImagingTestMenuScene::OnLateFrame() {
    const auto hud = PlayerUI::instance();
    if (!is_playing || !hud) return;
    // The part with the labels over the field is exempt from the fading, since its children are
    // handled one by one below.
    const SceneObject* world = &hud->world_space_ui->object();
    for (const auto& part : hud->object().Children())
        if (part.Get() != world) part->GetOrAdd<CanvasGroup>().alpha = take._is_hide_ui ? 0 : 1;
    for (const auto& label : world->Children())
        if (!label->Get<OnomatopeUI>()) label->SetActive(false);
}

}
