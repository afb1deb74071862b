/*
 * Provides the building blocks from which quest steps are put together: talks, searches, battles,
 * walks and their markers. Each public function adds child objects below `root` and wires their
 * components by pointer. The helpers build on each other: `Place` positions an object, `Volume`
 * adds a trigger to it, and `Offer`, `Begin` and `Battle` add the event that the trigger serves.
 * Markers are components on the same object as the event and read its quest id while the game
 * runs. The icon also needs the collider and the navigation offset there, so `Mark` has to be
 * called wherever a `QuestMark` is used.
 */
#include "content/quest/Quest.h"

#include "content/adventure/Things.h"
#include "content/world/World.h"
#include "engine/cameras/CameraPath.h"
#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/battle/flow/ArenaBattleContext.h"
#include "game/battle/flow/BattleManager.h"
#include "game/battle/flow/GroupBattleStarters.h"
#include "game/battle/flow/MarathonEventBattleContext.h"
#include "game/battle/flow/SceneContexts.h"
#include "game/battle/flow/TimeLimitEnemyCountBattleContext.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/free/FreeTalkObject.h"
#include "game/field/main/CurrentPlayer.h"
#include "game/field/main/SceneComponents.h"
#include "game/field/scene/AddQuestOffTalkEventObject.h"
#include "game/field/scene/FieldNavigation.h"
#include "game/field/scene/InteractionPrompt.h"
#include "game/field/scene/MapJumpObjects.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/OfferingQuestEventObject.h"
#include "game/field/scene/QuestDestroyObject.h"
#include "game/field/scene/QuestEventStarters.h"
#include "game/field/scene/QuestNPCController.h"
#include "game/field/scene/WorldIconSlot.h"
#include "game/quest/QuestUtility.h"
#include "game/world/FacialDataList.h"
#include "game/world/ModelGenerator.h"
#include "game/world/StaticObjectGenerator.h"

namespace solvane::parts {
namespace {

// A reach in metres that covers a whole field.
constexpr float everywhere = 200;
// Heights of markers above the ground in metres, for a marker over a character and for one over a thing.
constexpr float over_head = 2.2f, over_thing = 1.3f;

// A spot is a point on the ground plan: its `y` becomes the z axis, and `height` is the vertical
// axis. The direction is a turn around the vertical axis in degrees.
SceneObject& Place(SceneObject& root, const char* name, Spot spot, float height = 0) {
    SceneObject& place = root.AddChild(name);
    place.transform.SetPosition({spot.place.x, height, spot.place.y});
    place.transform.SetRotation(FromDegrees({0, spot.direction, 0}));
    return place;
}

// Adds a trigger volume with the radius `reach`.
SceneObject& Volume(SceneObject& root, const char* name, Spot spot, float reach, float height = 0) {
    SceneObject& place = Place(root, name, spot, height);
    auto& volume = place.Add<SphereCollider>();
    volume.trigger = true;
    volume.radius = reach;
    return place;
}

// Searches the player's current quests for the id. The game data must be loaded by then, because
// the pointers are used without a check.
bool IsPlayed(int quest_id) {
    return Contains(GameDataAccessor::instance()->system->current_quest, quest_id,
                    &CurrentQuestParameter::questId);
}

// On the minimap, main quests and characters who offer a new sub-quest have markers of their own.
class QuestMinimapMarker final : public MinimapMarker {
    Minimap::MarkerID GetMarkerID() const override {
        // The type and the state are looked up at each call, so an offered sub-quest changes its
        // marker once it is among the current quests. Main quests keep theirs in either state, and
        // all remaining cases share the last marker.
        const int quest = object().GetRequired<QuestEventObject>().quest_id;
        const QuestTypes type = QuestUtility::GetQuestType(quest);
        if (type == QuestTypes::Main) return Minimap::MarkerID::MainQuest;
        return type == QuestTypes::Sub && !IsPlayed(quest) ? Minimap::MarkerID::Offer
                                                           : Minimap::MarkerID::SabQuest;
    }
};

// Shows an icon over the place where the main quest continues, and over a character who offers a new
// sub-quest. Sub-quests that the player has accepted have the field's own markers instead.
class QuestMark final : public Behaviour {
    // The two types work in opposite ways: a main quest has its icon only while it is being
    // played, a sub-quest only until then. The views point to string literals, so `icon_` can keep
    // them between frames.
    static std::string_view MarkOf(int quest_id) {
        const QuestTypes type = QuestUtility::GetQuestType(quest_id);
        const bool is_played = IsPlayed(quest_id);
        if (type == QuestTypes::Main && is_played) return story;
        return type == QuestTypes::Sub && !is_played ? "UI/Suggest/OfferMarkerIcon" : "";
    }

    // Tells whether the character the icon belongs to is present. For a walk, this is the walker.
    // Otherwise it is the generated character, who must exist and be active. A place without a
    // generator, such as a search point, counts as present. The object must have one of the two
    // event components.
    bool IsThere() const {
        if (const auto walk = object().Get<StartNPCQuestEventObject>())
            return bool(walk->npc_controller->Npc());
        const auto& generator = object().GetRequired<OfferingQuestEventObject>().object_generator;
        if (!generator) return true;
        const auto& who = generator->Generated_Object();
        return who && who->object().IsActive();
    }

    void OnFrame() override {
        // Hide the icon during battles, while the place can't be used (its collider is disabled), and while a
        // prompt at the place invites the player to talk or act.
        const auto prompt = object().Get<InteractionPrompt>();
        const bool is_free = object().GetRequired<Collider>().Enabled() && !(prompt && prompt->IsOffered()) &&
                             !BattleManager::instance()->IsBattle();
        // The quest is looked up only if the place is free and the character is there.
        const std::string_view icon =
            is_free && IsThere() ? MarkOf(object().GetRequired<QuestEventObject>().quest_id) : "";
        // Stores the wanted icon and compares it with the previous one. Without this early return,
        // a new label would be requested in every frame.
        if (std::exchange(icon_, icon) == icon) return;
        if (icon.empty())
            mark_.Clear();
        else
            Show(std::string(icon)).Forget();
    }

    // The text is taken by value, because this coroutine may still be waiting after the caller's
    // string is gone.
    Task<> Show(std::string icon) {
        const auto mark = co_await mark_.Await(WorldLabels()->CreateFollwingSuggestUI(
            icon, &object(), object().GetRequired<AddFieldNavigationMarker>().navigation_info.offset));
        // Walls and stalls hide the icons of quests. Only the main quest's icon (`story`) stays visible,
        // because a stall may stand in front of the quest's character.
        if (mark) mark->is_behind_walls = icon != story;
    }

    // Also serves as the test for the main quest in `Show`, so both uses must keep the same value.
    static constexpr std::string_view story = "UI/Suggest/QuestMarkerIcon";
    WorldIconSlot mark_;
    std::string_view icon_;
};

// Marks the place on the minimap. In the field, the icons of quests float `height` metres above the place.
void Mark(SceneObject& place, float height) {
    place.Add<AddFieldNavigationMarker>().navigation_info.offset = {0, height, 0};
    place.Add<QuestMinimapMarker>();
}

// Adds a marked place of 2.2 metres radius with an event of type `T`, and returns the event for
// the caller to fill in. `height` raises the place itself, and `marker` is counted from there.
template <class T> T& Offer(SceneObject& root, Spot spot, float marker, float height = 0) {
    SceneObject& place = Volume(root, "Offer", spot, 2.2f, height);
    Mark(place, marker);
    return place.Add<T>();
}

// Sets the usual walking values. At 1.7 metres per second, a walker is much slower than a running
// player. Callers choose `npc_type` and may override the movement, as `Escort` does.
QuestNPCController& Walker(SceneObject& root, Spot start, std::string model) {
    auto& walker = Place(root, "Walker", start).Add<QuestNPCController>();
    walker.object_parameter.addressable_name = std::move(model);
    walker.move_parameter = {.move_speed_max = 1.7f,
                             .rotation_speed = 240,
                             .acceleration = 6,
                             .stopping_distance = 0.4f,
                             .player_distance_max = 7};
    return walker;
}
// The points are visited as a list, so their order in `walk` is the order of the route. All of
// them are put on the ground.
QuestNPCController& Walker(SceneObject& root, const Walk& walk) {
    auto& walker = Walker(root, walk.start, walk.model);
    for (glm::vec2 point : walk.points)
        walker.advance_position_list.push_back({{point.x, 0, point.y}});
    return walker;
}

// Links the trigger to the walker. The pointer must be set, because `QuestMark` follows it without
// a check. The default reach of 12 metres can be widened, which `Tail` does for walks that start
// at once.
StartNPCQuestEventObject& Begin(SceneObject& root, Spot spot, QuestNPCController& walker, float reach = 12) {
    auto& begin = Volume(root, "Begin", spot, reach).Add<StartNPCQuestEventObject>();
    begin.npc_controller = &walker;
    return begin;
}

// Adds a generator for a character. The type set here is the ordinary one, and `Say` replaces it
// afterwards.
StaticObjectGenerator& Person(SceneObject& root, Spot spot, NpcAppearance who, float height = 0) {
    auto& person = Volume(root, "Person", spot, 60, height).Add<StaticObjectGenerator>();
    person.belongs_to_quest = true;
    person.parameter.type = FieldObjectType::FieldNPC;
    person.character_id = who.character_id;
    person.costume_id = who.costume_id;
    person.animator_controller_addressable_name = who.animator;
    // The list belongs to the object passed as `root` and is created with the first person. For
    // people added by `Wait`, that is the battle's place and not the root of the quest.
    root.GetOrAdd<QuestDestroyObject>()._staticObjectGeneratorList.push_back(&person);
    return person;
}

// Adds people who wait side by side at `spot`, and look in the direction `spot.direction`.
void Wait(SceneObject& place, Spot spot, const std::vector<NpcAppearance>& people) {
    // The direction's right-hand side: for 0 degrees it is the x axis.
    const glm::vec3 right = FromDegrees({0, spot.direction, 0}) * glm::vec3(1, 0, 0);
    for (size_t i = 0; i < people.size(); ++i) {
        // Centres the row on the spot with 1.6 metres between neighbours: two people stand at -0.8
        // and 0.8, three at -1.6, 0 and 1.6. With no people, `size() - 1` would wrap around, but
        // then the loop doesn't run.
        const float aside = 1.6f * (float(i) - float(people.size() - 1) / 2);
        Person(place, {spot.place + glm::vec2(right.x, right.z) * aside, spot.direction}, people[i]);
    }
}

// Adds a place where a battle of the type `Starter` begins. The values set here are defaults, and
// callers may change them on the returned object.
template <class Starter> Starter& Battle(SceneObject& root, Spot spot, int generate_id, float reach) {
    SceneObject& place = Volume(root, "Fight", spot, reach);
    // With the reach `everywhere`, the player is inside from the start and needs no marker to find
    // the place.
    if (reach < everywhere) Mark(place, over_thing);
    place.Add<CollisionQuestEventObject>();
    auto& battle = place.Add<Starter>();
    battle.generate_id = generate_id;
    battle.pos_group_id = 1;
    battle.battle_move_anim_data.clearAnim = true;
    return battle;
}

}

void Goal(SceneObject& root, Spot spot, float reach) {
    SceneObject& place = Volume(root, "Goal", spot, reach);
    if (reach < everywhere) Mark(place, over_thing);
    place.Add<CollisionQuestEventObject>();
}
// The volume covers the field, so the player meets it wherever the step begins.
void AtOnce(SceneObject& root, Spot spot) { Goal(root, spot, everywhere); }

// Creates two objects at the same spot: the small place where the player can talk, and the
// generator of the character.
void Talk(SceneObject& root, Spot spot, NpcAppearance who, float height) {
    auto& talk = Offer<TriggerQuestEventObject>(root, spot, over_head, height);
    // `QuestMark` uses this pointer to keep the icon hidden until the character has appeared.
    talk.object_generator = &Person(root, spot, who, height);
    talk.object().Add<QuestMark>();
}

// Has no trigger volume and no marker of its own, unlike `Talk`.
void Meet(SceneObject& root, Spot spot, NpcAppearance who) {
    Place(root, "Meet", spot).Add<MeetingQuestEventObject>().object_generator = &Person(root, spot, who);
}

// Uses `Volume` and not `Offer`, so the talk gets no marker on the minimap.
void Chat(SceneObject& root, Spot spot, NpcAppearance who, int event_id) {
    Person(root, spot, who);
    Volume(root, "Chat", spot, 2.2f).Add<AddQuestOffTalkEventObject>().event_id = event_id;
}

void Gossip(SceneObject& root, Spot spot, int talk_id) {
    // The template must be registered under this name, because the result is used without a check.
    // The group is then placed relative to `root`.
    SceneObject& group = AuthoredTemplate::Find("World/FreeMission")->Instantiate(root);
    group.transform.SetLocalPosition({spot.place.x, 0, spot.place.y});
    group.transform.SetLocalRotation(FromDegrees({0, spot.direction, 0}));
    group.GetRequired<FreeMissionObject>().talk_id = talk_id;
}

void Say(SceneObject& root, Spot spot, NpcAppearance who, int seamless_message_id) {
    StaticObjectGenerator& person = Person(root, spot, who);
    // Changes the generator that `Person` has just set up. The offer below refers to the same one,
    // so character and message stay together. There is a minimap marker, but no `QuestMark`.
    person.parameter.type = FieldObjectType::SeamlessMissionMessage;
    person.parameter.id = seamless_message_id;
    Offer<TriggerQuestEventObject>(root, spot, over_head).object_generator = &person;
}

void Stand(SceneObject& root, Spot spot, NpcAppearance who) { Person(root, spot, who); }

// Here `height` is the height of the icon above the point. The point itself stays on the ground,
// other than in `Talk`, where `height` raises the place.
void Search(SceneObject& root, Spot spot, int number, std::vector<int> steps, float height) {
    auto& point = Offer<ArbitraryOrderQuestEventObject>(root, spot, height);
    point.param_flag_index = number;
    point.arbitrary_order_step_list = std::move(steps);
    point.object().Add<QuestMark>();
}

// The reach of 9 metres is less than `everywhere`, so the battle is marked and the player walks to
// it. The people in view are children of the battle's place. An empty list adds nobody.
BattleContextComponent& Fight(SceneObject& root, Spot spot, int generate_id,
                              const std::vector<NpcAppearance>& in_view) {
    auto& battle = Battle<EnemyCountBattleContextComponent>(root, spot, generate_id, 9);
    Wait(battle.object(), spot, in_view);
    return battle;
}
// `start` is a copy, so the turn below doesn't affect the caller's spot.
BattleContextComponent& FightOnArrival(SceneObject& root, Spot spot, int generate_id, std::string text_key,
                                       Spot start) {
    auto& battle = Battle<EnemyCountBattleContextComponent>(root, spot, generate_id, everywhere);
    // Turn the player a little aside. Otherwise the player's character would hide the opponent from the
    // camera.
    start.direction -= 16;
    Opening(battle, std::move(text_key), start);
    battle.battle_start_save_pos = true;
    return battle;
}
// The lessons are a separate object that gets no pointer to a battle. The `generate_id` is the
// connection, so pass the same one as for the fight.
void ExplainControls(SceneObject& root, int generate_id, std::vector<TutorialBattleActionContext> lessons,
                     std::vector<ButtonActionMapping> hidden_controls) {
    auto& teacher = root.AddChild("Lessons").Add<TutorialBattleEventObject>();
    teacher.generate_id = generate_id;
    teacher.lessons = std::move(lessons);
    teacher.hidden_controls = std::move(hidden_controls);
}
// `percent` is handed on as it is, without conversion.
BattleContextComponent& Subdue(SceneObject& root, Spot spot, int generate_id, int enemy_id, float percent) {
    auto& battle = Battle<SingleTargetBattleContextComponent>(root, spot, generate_id, 9);
    battle.enemy_id = enemy_id;
    battle.end_hp_ratio = percent;
    return battle;
}
void FightAgainstTime(SceneObject& root, Spot spot, int generate_id, float seconds, bool one_by_one) {
    auto& battle = Battle<TimeLimitBattleContextComponent>(root, spot, generate_id, everywhere);
    battle.time_count = seconds;
    battle.wave_flag = one_by_one;
    // The player begins in front of the enemies, wherever the field's start is.
    const Spot start = {spot.place - glm::vec2(0, 8)};
    // The start becomes a sibling of the battle's place. For a battle at (0, 36), it lies at (0,
    // 28).
    battle.start_pos_data = {true, &Place(*battle.object().Parent(), "Start", start)};
}
// The enemies don't come from a parameter: the `generate_id` is fixed at 1, and `at_once` limits
// how many appear together.
void FightInArena(SceneObject& root, Spot spot, size_t at_once, float seconds) {
    auto& battle = Battle<ArenaBattleContextComponent>(root, spot, 1, everywhere);
    battle.pop_num_max = at_once;
    battle.time_count = seconds;
    // Fetches the event that `Battle` has added to the same object. Its step and type are set by
    // hand here, with `is_on_master` switched off.
    auto& begin = battle.object().GetRequired<CollisionQuestEventObject>();
    begin.is_on_master = false;
    begin.quest_step = 1;
    begin.type = QuestEventObject::EventType::Battle;
}

// The text key is looked up in the table "Battle". This also sets the player's start, so it
// replaces a start set earlier, for instance by `FightAgainstTime`.
void Opening(BattleContextComponent& battle, std::string text_key, Spot start) {
    auto& words = battle.object().Add<OpeningMessageContext>();
    words.localize_table_name = "Battle";
    words.localize_key_name = std::move(text_key);
    battle.start_pos_data = {true, &Place(*battle.object().Parent(), "Start", start)};
}
void Evening(SceneObject& root) { EveningLight(root); }
// The sound component sits on the battle's own object, next to its context.
void Ambience(BattleContextComponent& battle, std::string acb_address, std::string cue_name) {
    auto& sound = battle.object().Add<EnvironmentSoundContext>();
    sound.acb_addressable_name = std::move(acb_address);
    sound.cue_name = std::move(cue_name);
}

// The reach covers the field, so the run begins without a walk and without a marker.
void Marathon(SceneObject& root, Spot spot, int generate_id) {
    auto& battle = Battle<MarathonEventBattleContextComponent>(root, spot, generate_id, everywhere);
    // Group 3 of the spawn points has room for the first enemies and a boss. Later enemies use the other
    // groups in turn, so that they come from all sides.
    battle.pos_group_id = 3;
    battle.add_pos_group_id_list = {4, 5, 6, 7, 8};
}

// Takes a complete battle from a template instead of building one with `Battle`. `battle` must be
// the name of a registered template. Of `spot`, only the position is used, not the direction.
void FightTogether(SceneObject& root, Spot spot, const char* battle, int quest_id) {
    SceneObject& place = AuthoredTemplate::Find(battle)->Instantiate(root);
    place.transform.SetPosition({spot.place.x, 0, spot.place.y});
    auto& begin = place.Add<StartingQuestEventObject>();
    begin.is_on_master = false;
    begin.quest_id = quest_id;
    begin.quest_step = 1;
    begin.type = QuestEventObject::EventType::Battle;
}

// The camera setting points to the path on the same object, so both exist equally long.
void CameraRail(SceneObject& root, std::vector<glm::vec3> points) {
    SceneObject& rail = root.AddChild("Rail");
    auto& path = rail.Add<CameraPath>();
    path.points = std::move(points);
    rail.Add<FieldDollyCameraSettingComponent>().path = &path;
}

// The shared first half of `Lead` and `Drive`: a character who walks ahead, and a marked trigger
// around the start of the walk. The callers add what happens at the end.
static void Precede(SceneObject& root, const Walk& walk) {
    auto& leader = Walker(root, walk);
    leader.npc_type = QuestNPCController::NPCType::Advance;
    Mark(Begin(root, walk.start, leader).object(), over_head);
}

// The walk needs at least one point, because the last one becomes the place where the quest
// continues.
void Lead(SceneObject& root, const Walk& walk) {
    Precede(root, walk);
    Offer<NPCTriggerQuestEventObject>(root, {walk.points.back()}, over_head);
}

void Drive(SceneObject& root, const Walk& walk, int field, int start) {
    Precede(root, walk);
    // The walker stops within 0.4 metres of a point, which is inside this radius of 1 metre. Keep
    // the radius larger than `stopping_distance`, or the walker may halt outside. As in `Lead`,
    // the list of points must not be empty.
    auto& jump = Volume(root, "Car", {walk.points.back()}, 1).Add<NPCMapJumpPointObject>();
    jump.next_field_id = field;
    jump.next_start_index = start;
}

// Returns the event at the end of the walk, so that callers can adjust it. The ids for being found
// and for losing the target are easily swapped: the one for being found comes first.
QuestEventObject& Tail(SceneObject& root, const Walk& walk, Spot player, int found_event_id,
                       int lost_event_id, bool at_once) {
    auto& target = Walker(root, walk);
    target.npc_type = QuestNPCController::NPCType::Caution;
    // At every second point, the character turns round and looks for followers.
    for (size_t i = 1; i < target.advance_position_list.size(); i += 2)
        target.advance_position_list[i].isCaution = true;
    target.caution_parameter = {.visibility = 60,
                                .eyesight = 6.5f,
                                .foundLimitDistance = 2,
                                .findDistance = 20,
                                .colliderSize = 8,
                                .cautionTimeMax = 2,
                                .tracking_limit_event_id = lost_event_id,
                                .found_event_id = found_event_id,
                                .found_area_flag = true};
    // With `at_once`, the trigger covers the whole field. Otherwise the player has to come within
    // 12 metres of the start.
    auto& begin = at_once ? Begin(root, walk.start, target, everywhere) : Begin(root, walk.start, target);
    // Turn the player a little aside. Otherwise the player's character would hide the target from the camera.
    player.direction -= 12;
    // `Mark` provides the offset at which `QuestMark` places its icon, so both are needed here.
    Mark(begin.object(), over_head);
    begin.object().Add<QuestMark>();
    begin.player_start = &Place(root, "Start", player);
    begin.advice = {"TAIL_BEHIND", "TAIL_SIGHT"};
    return Volume(root, "End", {walk.points.back()}, 1).Add<NPCCollisionQuestEventObject>();
}

// The character follows the player from `start` to `goal`. Only the goal is marked.
void Escort(SceneObject& root, Spot start, std::string model, Spot goal) {
    auto& follower = Walker(root, start, std::move(model));
    follower.npc_type = QuestNPCController::NPCType::Follow;
    // In metres per second. Players run at 6.
    follower.move_parameter.move_speed_max = 7;
    follower.move_parameter.acceleration = 12;
    follower.move_parameter.stopping_distance = 1.8f;
    Begin(root, start, follower);
    // The follower halts up to 1.8 metres away from the player. A radius of 4 metres still
    // includes the follower when the player stands in the middle of the goal.
    SceneObject& end = Volume(root, "Goal", goal, 4);
    Mark(end, over_head);
    end.Add<NPCCollisionQuestEventObject>().IgnoreTurnObject = true;
}

}
