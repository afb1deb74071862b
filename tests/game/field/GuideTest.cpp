/*
 * Checks what the HUD puts over the field: icons and markers that follow objects, the log,
 * messages, the minimap and the quest panel. The tests start from `Guides` or a fixture built on
 * it, and those of the quest panel from `Traveller`. Icons are created by tasks: a test requests
 * them, runs the tasks, lets some time pass, and then reads the resulting objects. A widget that
 * must not be seen is either inactive or parked at x = -10000, so the tests look for both signs.
 */
#include "engine/core/Ranges.h"
#include "engine/physics/Physics.h"
#include "game/battle/control/PlayerController.h"
#include "game/battle/flow/BattleManager.h"
#include "game/field/events/EventManager.h"
#include "game/field/free/SuggestObject.h"
#include "game/field/main/CameraController.h"
#include "game/field/main/MainScene.h"
#include "game/field/scene/FieldLog.h"
#include "game/field/scene/FieldMessage.h"
#include "game/field/scene/Minimap.h"
#include "game/field/scene/QuestEventObject.h"
#include "game/field/scene/SeamlessFieldMessage.h"
#include "game/field/scene/StoryProgressUI.h"
#include "game/field/scene/WorldIconSlot.h"
#include "game/platform/GameDefine.h"
#include "tests/support/FreeField.h"
#include "tests/support/LastingStep.h"
#include "tests/support/MasterRows.h"
#include "tests/support/Player.h"
#include "tests/support/Playground.h"
#include "tests/support/QuestPlay.h"

using namespace solvane;
using Piece = WorldSpaceUI::ObjectDataPtr;

namespace {

struct Guides : Playground {
    PlayerUI& hud = *PlayerUI::instance();
    WorldSpaceUI& world = *hud.world_space_ui;

    static SceneObject& Spot(glm::vec3 position = {0, 0, 0}) {
        SceneObject& spot = Scene::FindOpen("Field")->Add("Spot");
        spot.transform.SetPosition(position);
        return spot;
    }
    // Returns the task without running it to its end, so that a test can have several icons
    // loading at once, or remove the target before the icon is ready.
    Task<Piece> Icon(const std::string& name, SceneObject& spot) {
        return world.CreateFollwingSuggestUI("UI/Suggest/" + name, &spot, {0, 1, 0});
    }
    // This counts the groups as well as the icons, so 0 means that no empty group was left behind.
    size_t CountPieces() const { return world.object().Children().size(); }
};

// An icon in a group has the group's object as its parent. For an icon outside a group the result
// is null, so compare two results only after a test for null.
Ref<SuggestObject> GroupOf(const Piece& icon) { return icon->created_object->Parent()->Get<SuggestObject>(); }

}

// Widgets over the world

TEST_CASE("a widget follows its target, and disappears if the target is behind the camera or removed") {
    Guides game;
    const Transform& eye = game.camera.transform();
    SceneObject& spot = game.Spot();
    const Piece piece = game.Run(game.world.CreateFollwingUI("UI/Suggest/CheckIcon", &spot, {0, 0, 0}));
    const auto place = [&](float ahead) {
        spot.transform.SetPosition(eye.Position() + ahead * eye.Forward());
        game.Play();
        return piece->created_object->GetRequired<Rect>().position;
    };
    CHECK(glm::length(place(5)) < 1);
    // A point behind the camera would also project to the middle of the screen. So the widget is
    // moved far outside the screen instead.
    CHECK(place(-5).x == -10000);
    CHECK(glm::length(place(5)) < 1);
    SceneObject::Remove(&spot);
    game.PlayFor(0.1);
    CHECK_FALSE(piece->created_object);
}

TEST_CASE("an icon above a field object is hidden while a wall covers the object") {
    Guides game;
    UseCameraRig();
    // Put the interface's camera before the field's camera in Camera::All(), as a visit to the home does.
    Scene::FindOpen("Field")->Add("Interface").Add<Camera>();
    game.camera.SetEnabled(false);
    game.camera.SetEnabled(true);
    game.Play();
    const Transform& eye = game.camera.transform();
    SceneObject& spot = game.Spot(eye.Position() + 5.0f * eye.Forward());
    const Piece piece = game.Run(game.world.CreateFollwingUI("UI/Suggest/CheckIcon", &spot, {0, 0, 0}));
    piece->is_behind_walls = true;
    const auto place = [&] {
        game.Play();
        game.Play();
        return piece->created_object->GetRequired<Rect>().position;
    };
    CHECK(glm::length(place()) < 1);
    SceneObject& wall = game.Spot(eye.Position() + 3.0f * eye.Forward());
    wall.layer = Layers::Number(GameDefine::WAll_01_LAYER);
    wall.Add<BoxCollider>();
    CHECK(place().x == -10000);
    SceneObject::Remove(&wall);
    CHECK(glm::length(place()) < 1);
    // Place the icon above the object. A roof that doesn't cover the object must not hide the icon.
    piece->offset = 2.0f * eye.Up();
    // The icon is 5 metres ahead and 2 up, so the line from the camera to it is 1.2 up at a
    // distance of 3 metres, just 0.1 from the middle of this box. The line to the object itself
    // stays at height 0. A test aimed at the icon instead of the object would hide the icon here.
    SceneObject& eaves = game.Spot(eye.Position() + 3.0f * eye.Forward() + 1.3f * eye.Up());
    eaves.layer = Layers::Number(GameDefine::WAll_01_LAYER);
    eaves.Add<BoxCollider>();
    CHECK(place().x != -10000);
}

TEST_CASE("icons at the same place are grouped") {
    struct Case {
        const char *first, *second;
        // Metres between the two icons' places.
        float distance;
        bool together;
    };
    // Two talk icons are grouped at 0.9 metres and not at 1.1. The pairs with a check icon are
    // grouped at distance 0 and no longer at 0.5. A field message's icon stays out of a group,
    // whichever of the two icons is requested first.
    const Case cases[] = {
        {"CheckIcon", "ShopIcon", 0, true},         {"CheckIcon", "ShopIcon", 0.5f, false},
        {"TalkIcon", "TalkIcon", 0.9f, true},       {"TalkIcon", "TalkIcon", 1.1f, false},
        {"TalkIcon", "CheckIcon", 0, true},         {"TalkIcon", "CheckIcon", 0.5f, false},
        {"FieldMessageIcon", "TalkIcon", 0, false}, {"TalkIcon", "FieldMessageIcon", 0, false},
        {"QuestMarkerIcon", "TalkIcon", 0, true}};
    Guides game;
    for (const auto& [first, second, distance, together] : cases) {
        CAPTURE(first);
        CAPTURE(second);
        CAPTURE(distance);
        // At distance 0 both icons follow one and the same object, not two objects at equal
        // positions. That is why the second removal below has a condition.
        SceneObject &here = game.Spot(), &there = distance > 0 ? game.Spot({distance, 0, 0}) : here;
        // Request both icons at the same time. The icons must form a group if `together` is true, and
        // otherwise not.
        const auto one = game.Icon(first, here), other = game.Icon(second, there);
        const Piece a = game.Run(one), b = game.Run(other);
        // Two icons without a group have equal null groups, so the first test is needed.
        CHECK((GroupOf(a) && GroupOf(a) == GroupOf(b)) == together);
        game.world.deleteUI(a);
        game.world.deleteUI(b);
        game.PlayFor(0.1);
        // After both icons have been removed, their group must be gone too.
        CHECK(game.CountPieces() == 0);
        SceneObject::Remove(&here);
        if (&here != &there) SceneObject::Remove(&there);
    }
}

TEST_CASE("a quest marker is shown as a badge on a talk icon if both are at the same place") {
    Guides game;
    SceneObject& spot = game.Spot();
    const Piece marker = game.Run(game.Icon("QuestMarkerIcon", spot)),
                talk = game.Run(game.Icon("TalkIcon", spot)), shop = game.Run(game.Icon("ShopIcon", spot));
    game.Play();
    using enum SuggestIcon::SuggestType;
    // The types come in the group's own order and not in the order of creation, which was marker,
    // talk, shop.
    CHECK(GroupOf(talk)->GetSuggestTypes() == std::vector{SHOP, TALK, QUEST_MARKER});
    const auto has_badge = [&](const Piece& icon) {
        return icon->created_object->GetRequired<SuggestIcon>().mainQuestMarker->ActiveSelf();
    };
    // The badge replaces the marker's own icon, and the shop icon in the same group gets no badge.
    CHECK((has_badge(talk) && !has_badge(shop) && !marker->created_object->ActiveSelf()));
    game.world.deleteUI(marker);
    game.PlayFor(0.1);
    CHECK_FALSE(has_badge(talk));
    const Piece alone = game.Run(game.Icon("QuestMarkerIcon", spot));
    game.PlayFor(0.1);
    CHECK_FALSE(alone->created_object->ActiveSelf());
    // Of two markers at the same place, only one is shown.
    const Piece other = game.Run(game.Icon("QuestMarkerIcon", spot));
    game.PlayFor(0.1);
    CHECK(alone->created_object->ActiveSelf() != other->created_object->ActiveSelf());
    game.world.deleteUI(other);
    game.PlayFor(0.1);
    CHECK_FALSE(alone->created_object->ActiveSelf());
    game.world.deleteUI(talk);
    game.world.deleteUI(shop);
    game.PlayFor(0.1);
    CHECK(alone->created_object->ActiveSelf());
}

TEST_CASE("a speech balloon with text hides the quest marker at the same place") {
    Guides game;
    const Transform& eye = game.camera.transform();
    const auto spot = [&](float aside) -> SceneObject& {
        return game.Spot(eye.Position() + 5.0f * eye.Forward() + aside * eye.Right());
    };
    // The talk icon and the first marker are half a metre beside the balloon, which still counts
    // as the same place. The other marker, 2 metres from the balloon, must not be affected.
    SceneObject& place = spot(0.5f);
    const Piece said = game.Run(game.world.CreateFollwingSuggestUI("SeamlessNPCIcon", &spot(0), {0, 1, 0})),
                talk = game.Run(game.Icon("TalkIcon", place)),
                marker = game.Run(game.Icon("QuestMarkerIcon", place)),
                other = game.Run(game.Icon("QuestMarkerIcon", spot(2)));
    // The talk icon is removed when the talk begins.
    game.world.deleteUI(talk);
    const auto is_seen = [](const Piece& piece) {
        const auto group = GroupOf(piece);
        // A group moves as a whole, so the position of a marker in a group is that of the group. A
        // marker without a group has its own.
        return (group ? group->object() : *piece->created_object).GetRequired<Rect>().position.x != -10000;
    };
    // The last pass takes the words away again, so the marker has to come back too.
    for (const char* words : {"", "……", ""}) {
        said->created_object->GetRequired<SeamlessFieldMessage>().SetMessage(words);
        game.PlayFor(0.1);
        CHECK(is_seen(marker) == !*words);
        CHECK(is_seen(other));
    }
}

TEST_CASE("an icon doesn't appear if the icon or the icon's target was removed during loading") {
    Guides game;
    SceneObject& spot = game.Spot();
    {
        WorldIconSlot shown;
        // The slot keeps the result of the latest request. The older task still finishes, but
        // yields null, and its icon doesn't stay in the world.
        const auto older = shown.Await(game.Icon("TalkIcon", spot)),
                   newer = shown.Await(game.Icon("CheckIcon", spot));
        CHECK_FALSE(game.Run(older));
        CHECK(game.Run(newer));
        game.PlayFor(0.1);
        CHECK(game.CountPieces() == 1);
        const auto late = shown.Await(game.Icon("TalkIcon", spot));
        shown.Clear();
        CHECK_FALSE(game.Run(late));
    }
    const auto orphan = game.Icon("TalkIcon", spot);
    SceneObject::Remove(&spot);
    CHECK_FALSE(game.Run(orphan));
    game.PlayFor(0.1);
    CHECK(game.CountPieces() == 0);
}

// Quest markers

namespace {

// The sub quests 1 and 2 and the daily quest 4 take place in field 1, and the sub quest 3 in field 3.
struct Markers : Guides {
    Markers() {
        Scene::FindOpen("Field")->Add("Events").Add<EventManager>();
        SetMasterRows("QuestStepMaster", "questId,step,fieldId\n1,1,1\n2,1,1\n3,1,3\n4,1,1\n");
        SetMasterRows("SubQuestMaster", "subQuestId,maxStep\n1,1\n2,1\n3,1\n");
    }
    FieldNavigation& marks = *hud.field_navigation;

    // `ways` lists the fields that an exit leads to, and stays empty for an ordinary place. The
    // quest object's step is 1, to match the rows above.
    SceneObject& Place(int quest, glm::vec3 position = {0, 0, 0}, std::vector<int> ways = {}) {
        SceneObject& place = Spot(position);
        auto& object = place.Add<QuestEventObject>();
        object.quest_id = quest;
        object.quest_step = 1;
        place.Add<AddFieldNavigationMarker>().navigation_info.field_ids = std::move(ways);
        return place;
    }
    // Replaces the player's quests and their markers.
    void Mark(std::vector<CurrentQuestParameter> quests) {
        System().current_quest = std::move(quests);
        Play();
        marks.CreateValidNavigationList();
        PlayFor(0.3);
    }
    // The distance from `player` to the places decides what is shown. The icons are counted
    // straight after the update, with no frame in between.
    size_t Shown(glm::vec3 player = {0, 0, 0}) {
        marks.UpdateFieldNavigation(player);
        return FindAll<QuestMarkerIcon>().size();
    }
};

constexpr int sub = int(QuestTypes::Sub);

}

TEST_CASE("quest places are marked only near the player, and not while markers are switched off") {
    Markers game;
    game.Place(1);
    game.Mark({{1, sub, 1, 0}});
    CHECK(game.Shown({22, 0, 0}) == 1);
    CHECK(game.Shown({23, 0, 0}) == 0);
    game.marks.is_update = false;
    CHECK(game.Shown() == 0);
    game.marks.is_update = true;
    CHECK(game.Shown() == 1);
    // Clearing is lasting, unlike `is_update`: a further update next to the place brings nothing
    // back.
    game.marks.ClearNavigationInfo();
    game.PlayFor(0.1);
    CHECK(game.Shown() == 0);
    CHECK(game.CountPieces() == 0);
}

TEST_CASE("if an exit's icon is hidden, a quest marker still shows that the exit leads to a quest") {
    Markers game;
    // The quest goes on in field 3, and this exit leads there, so the exit stands in for the
    // quest's place.
    SceneObject& way = game.Place(3, {0, 0, 0}, {3});
    game.Mark({{3, sub, 1, 0}});
    auto& sign = game.Run(game.Icon("MapChangeIcon", way))->created_object->GetRequired<SuggestIcon>();
    game.PlayFor(0.5);
    const auto is_marked = [&](float distance) {
        game.marks.UpdateFieldNavigation({distance, 0, 0});
        game.Play();
        return !FindAll<QuestMarkerIcon>().empty();
    };
    // While the sign is open, it carries the badge, and a separate marker would show the same
    // thing twice.
    CHECK_FALSE(is_marked(5));
    CHECK(sign.mainQuestMarker->IsActive());
    sign.Close();
    game.PlayFor(0.5);
    CHECK(is_marked(15));
    CHECK_FALSE(is_marked(30));
    sign.Open();
    game.PlayFor(0.5);
    CHECK_FALSE(is_marked(5));
    CHECK(sign.mainQuestMarker->IsActive());
    // After the exit's sign has faded out, the quest's marker must appear, even if a story hides all signs
    // and markers during the fade.
    sign.Close();
    game.Play();
    // The signs are hidden one frame after `Close`, long before the 0.5 seconds that the other
    // steps give the fade.
    game.hud.world_space_ui->object().SetActive(false);
    game.Play(2);
    game.hud.world_space_ui->object().SetActive(true);
    game.PlayFor(0.5);
    CHECK(is_marked(15));
}

TEST_CASE("the quest navigation recognises sub quests and daily quests that continue in another field") {
    using enum QuestTypes;
    // Daily quest 4 is reported as `Sub`, so sub quests and daily quests share one result. Main,
    // event and multi quests give `None`, even with the id of the quest that has a place here.
    const std::tuple<CurrentQuestParameter, QuestTypes> cases[] = {
        {{3, sub, 1, 0}, Sub},         {{1, int(Main), 1, 0}, None}, {{1, int(Event), 1, 0}, None},
        {{1, int(Multi), 1, 0}, None}, {{1, sub, 2, 0}, None},       {{4, int(Daily), 1, 0}, Sub}};
    for (const auto& [quest, off_field] : cases) {
        CAPTURE(quest.questId);
        CAPTURE(quest.questType);
        Markers game;
        game.Place(1);
        game.Mark({quest});
        CHECK(game.Shown() == 0);
        CHECK(game.marks.GetOffFieldQuestType() == off_field);
    }
    // If this field has an exit to the quest's field, the quest's marker appears at the exit.
    Markers game;
    game.Place(3, {0, 0, 0}, {3});
    game.hud.minimap->OutMapQuestIcon(true);
    game.Mark({{3, sub, 1, 0}});
    CHECK(game.marks.GetOffFieldQuestType() == None);
    CHECK(game.Shown() == 1);
}

TEST_CASE("quest markers appear after loading, unless the game clears the markers during loading") {
    static const AuthoredTemplate slow("Test/SlowQuest", [](SceneObject& root) {
        auto& object = root.Add<QuestEventObject>();
        object.is_on_master = false;
        object.quest_id = object.quest_step = 1;
        root.Add<AddFieldNavigationMarker>();
    });
    Markers game;
    game.System().current_quest = {{1, sub, 1, 0}};
    const auto build = [&] {
        // `Forget` lets the load run on without anybody waiting for it. The list is therefore
        // requested while the quest's object may not exist yet.
        EventManager::instance()->LoadEvent("Test/SlowQuest").Forget();
        game.marks.CreateValidNavigationList();
        // While the template loads, the list of quests moves in memory, as when the server sends more quests.
        game.System().current_quest.reserve(100);
    };
    build();
    game.PlayFor(0.3);
    CHECK(game.Shown() == 1);
    game.marks.ClearNavigationInfo();
    build();
    // This clears a list that is still being built. The 0.3 seconds that were enough for the first
    // round must now bring no marker.
    game.marks.ClearNavigationInfo();
    game.PlayFor(0.3);
    CHECK(game.Shown() == 0);
}

TEST_CASE("if the HUD has no offset for a quest marker, the marker's own offset is used") {
    Markers game;
    game.marks.field_navigation_offset_list = {{0, 1, 0}, {0, 2, 0}};
    LoggedErrors errors;
    // The index counts from 1: 1 takes the first offset and 2 the second. There is no entry for 0
    // or 3, so the marker keeps its own height of 9. Just one of the four calls logs an error.
    for (auto [index, height] : {std::pair(0, 9.0f), {1, 1.0f}, {2, 2.0f}, {3, 9.0f}}) {
        FieldNavigation::NavigationInfo info{{0, 9, 0}, {}};
        game.marks.AddNavigationInfo(&game.Spot(), info, 1, 1, index);
        CHECK(info.offset.y == height);
    }
    CHECK(errors.texts.size() == 1);
}

// The log and messages

TEST_CASE("when the on-screen log is full, a new line moves the older lines up") {
    Guides game;
    FieldLog& log = *game.hud.field_log;
    log.TimeSetting(0.3f, 0.3f);
    log.LogTimeSetting(4, 1000);
    // Gives each visible line with its row, counted in line heights from the bottom. For example,
    // "a5 b4 " means that a is on row 5 and b one row below. Lines that are transparent or
    // inactive are left out.
    const auto heights = [&] {
        std::string rows;
        for (const auto& item : log.logs)
            if (item->canvas_group->alpha > 0 && item->object().IsActive())
                rows += fmt::format("{}{} ", item->text->text,
                                    std::round(Rect::Of(item->object())->position.y / log.item_height));
        return rows;
    };
    for (const char* line : {"a", "b", "c", "d", "e"})
        log.AddLog(line);
    game.PlayFor(0.25);
    // The lines were added at once but appear one at a time. After 0.25 seconds there is one, and
    // after 0.35 seconds there are two, which fits the 0.3 seconds set above.
    CHECK(heights() == "a5 ");
    game.PlayFor(0.1);
    CHECK(heights() == "a5 b4 ");
    game.PlayFor(1.5);
    CHECK(heights() == "a5 b4 c3 d2 e1 ");
    log.AddLog("f");
    game.PlayFor(1);
    // The new line takes row 1, each of the others goes up by one, and a, which was on the top
    // row, is dropped.
    CHECK(heights() == "b5 c4 d3 e2 f1 ");
}

TEST_CASE("a field message shows its lines one after the other") {
    Guides game;
    SetMasterRows("FieldMessageMaster", "id,tableName,messageKey\n3,FieldMessage,FIELD_MESSAGE_3\n");
    const Piece balloon = game.Run(game.Icon("FieldMessageIcon", game.Spot()));
    auto& message = balloon->created_object->GetRequired<FieldMessage>();
    message.SetMessage(3);
    // There is no row for 99, so this call must leave message 3 in place.
    message.SetMessage(99);
    game.PlayFor(0.1);
    const std::string first = message.message->text;
    CHECK(first == "屋上へ続く階段だ。");
    game.PlayFor(2);
    CHECK(message.message->text != first);
    game.PlayFor(2);
    CHECK(message.message->text == first);
}

// The map

namespace {

struct MapGuide : Guides {
    Minimap& map = *hud.minimap;
    SceneObject& player = Spot({10, 0, 20});

    // On this map, one unit of the canvas stands for one metre.
    MapGuide() {
        UseCameraRig();
        SetMasterRows("Map2DMaster", "map2dId,fieldId,mapImage,scale\n1,1,MapIcon_Player,100\n");
        map._map_size = 150;
        map.SetPlayerMarker(&player);
        map.LoadMapImage(MasterDataAccessor::instance()->GetMap2DMasterData(1));
        PlayFor(0.2);
    }
    std::vector<Ref<Image>> Icons() const {
        auto icons = map.object().GetAllInChildren<Image>();
        std::erase_if(icons, [](const auto& icon) { return icon->object().name != "Marker"; });
        return icons;
    }
    // The new icon is found as the one that wasn't there before. The mark stays on the map
    // afterwards, so each call adds one to `Icons`. The position is rounded, which allows an exact
    // comparison.
    glm::vec2 PlaceOf(SceneObject& target) {
        const auto others = Icons();
        map.AddMarker(Minimap::MarkerID::SabQuest, &target);
        PlayFor(0.1);
        const auto icons = Icons();
        const auto made =
            std::ranges::find_if(icons, [&](const auto& icon) { return !Contains(others, icon); });
        return glm::round((*made)->rect().position);
    }
};

}

TEST_CASE("the minimap is centred on the player, with north at the top and distant marks at the edge") {
    MapGuide game;
    CHECK(game.map.object().IsActive());
    REQUIRE(game.Icons().size() == 1);
    CHECK(game.Icons()[0]->rect().position == glm::vec2(0));
    // The target is 30 metres from the player along x and 40 along z. Both axes are negated on the
    // canvas, so (30, 40) becomes (-30, -40).
    CHECK(game.PlaceOf(game.Spot({40, 0, 60})) == glm::vec2(-30, -40));
    CHECK(game.PlaceOf(game.Spot({160, 0, 20})) == glm::vec2(-150, 0));
    // The target is 151 metres away, beyond the map size of 150, so the mark is put at 155, on the
    // edge. At exactly 150 metres, in the line above, the position is still the true one.
    CHECK(game.PlaceOf(game.Spot({10, 0, 171})) == glm::vec2(0, -155));
    // When the player changes to another character, the map follows that character.
    SceneObject& other = game.Spot({40, 0, 60});
    game.map.SetPlayerMarker(&other);
    game.PlayFor(0.1);
    // One icon for the player and three from the `PlaceOf` calls. The change of character adds
    // none.
    CHECK(game.Icons().size() == 4);
    CHECK(game.PlaceOf(game.Spot({40, 0, 60})) == glm::vec2(0));
}

TEST_CASE("marks on the minimap disappear with their targets, or when the map is unloaded") {
    MapGuide game;
    SceneObject& target = game.Spot();
    game.PlaceOf(target);
    SceneObject::Remove(&target);
    game.PlayFor(0.1);
    CHECK(game.Icons().size() == 1);
    game.map.UnLoadMapImage();
    game.PlayFor(0.1);
    CHECK(game.Icons().empty());
    CHECK_FALSE(game.map.object().IsActive());
    // A map that finishes loading after UnLoadMapImage isn't shown.
    game.map.LoadMapImage(MasterDataAccessor::instance()->GetMap2DMasterData(1));
    game.map.UnLoadMapImage();
    game.PlayFor(0.2);
    CHECK_FALSE(game.map.object().IsActive());
}

// The quest panel

namespace {

struct Traveller : FreeField {
    Traveller() { UseMasterContent({"Map2DMaster"}); }
    PlayerUI& hud = *PlayerUI::instance();
    StoryProgressUI& story = *hud.owner->story_progress_ui;

    void Show(std::vector<CurrentQuestParameter> quests) {
        PlayerData().current_quest = std::move(quests);
        hud.SetMainStoryButtonActive(true);
        story.Initialize();
        StepFrames(20);
    }
};

}

TEST_CASE("the quest panel shows the current story quest and sub quest") {
    using enum QuestTypes;
    Traveller game;
    const auto shown = [&] {
        return std::pair(game.story.main_story.block->IsActive(), game.story.sub_story.block->IsActive());
    };
    game.Show({{2001, int(Main), 2, 0}, {20002, int(Sub), 1, 0}});
    CHECK(shown() == std::pair(true, true));
    CHECK(game.story.main_story.text->text == "港でソラに会おう");
    CHECK(game.story.main_story.destination_text->text == "港");
    game.Show({{2001, int(Main), 2, 0}, {30001, int(Daily), 1, 0}});
    // A daily quest doesn't count as a sub quest here, and the story quest isn't shown alone
    // either.
    CHECK(shown() == std::pair(false, false));
    game.Show({});
    CHECK(shown() == std::pair(false, false));

    game.Show({{20002, int(Sub), 1, 0}});
    // The panel was already initialised by `Show`. One call of `RemoveButtonEvent` must be enough
    // after two initialisations, or the click would still open the window.
    game.story.Initialize();
    game.story.RemoveButtonEvent();
    game.StepFrames(20);
    game.fingers.Click(*game.story.sub_story.button);
    game.StepFrames(20);
    CHECK_FALSE(game.story.popup->window->IsActive());
}

TEST_CASE("the quest panel can be used with the keyboard") {
    Traveller game;
    game.Show({{20002, int(QuestTypes::Sub), 1, 0}});
    PressKey(game, "<Keyboard>/u");
    game.StepFrames(3);
    PressKey(game, "<Keyboard>/leftArrow");
    CHECK(game.story.sub_story.button->_cursorParent->ActiveSelf());
    PressKey(game, "<Keyboard>/enter");
    CHECK(game.Until([&] { return game.story.popup->window->IsActive(); }));
}

TEST_CASE("the quest panel offers to take the player to a quest's place only if the place is far away") {
    Traveller game;
    game.Show({{20001, int(QuestTypes::Sub), 1, 0}});
    CommonWindow& window = *game.story.popup->window;
    const auto player = game.hud.GetPlayerController()->GetOwner();
    const auto ask_at = [&](glm::vec3 place) {
        player->SetPos(place);
        game.StepFrames(5);
        game.fingers.Click(*game.story.sub_story.button);
        game.Until([&] { return window.IsActive() && !window.IsOpening(); });
        return window._bodyLabel->text;
    };
    CHECK(ask_at({0, 0, -8}) == "桜町へ移動しますか？");
    game.fingers.Click(*window._button1);
    game.Until([&] { return !window.IsActive(); });
    game.StepFrames(20);
    CHECK(ask_at({10, 0, 36}).find("歩いて") != std::string::npos);
    game.fingers.Click(*window._button2);
    game.Until([&] { return !window.IsActive(); });
    game.StepFrames(20);
    // The player wasn't taken anywhere: z is 36 to within about 0.37 metres. The player now faces
    // less than 26 degrees away from the +z direction.
    CHECK(player->transform().Position().z == doctest::Approx(36).epsilon(0.01));
    CHECK(player->transform().Forward().z > 0.9f);
}

TEST_CASE("no battle starts while the quest panel is open, and the panel can't be used during a battle") {
    Traveller game;
    game.Show({{20002, int(QuestTypes::Sub), 1, 0}});
    CommonWindow& window = *game.story.popup->window;
    const auto enemies = [] {
        return ObjectManager::instance()->GetObjectControllerGroup<BattleController>(ObjectGroup::Enemy);
    };
    const auto player = game.hud.GetPlayerController()->GetOwner();
    player->SetPos({0, 0, 24});
    REQUIRE(game.Until([&] { return !enemies().empty(); }));
    game.StepFrames(60);
    game.fingers.Click(*game.story.sub_story.button);
    const auto& gang = enemies().at(0)->GetOwner()->transform();
    // Two metres in front of the enemy, a battle would otherwise begin. The open window holds it
    // back for these 120 frames, and it starts after the window is closed below.
    player->SetPos(gang.Position() + 2.0f * gang.Forward());
    game.StepFrames(120);
    CHECK(window.IsActive());
    CHECK_FALSE(BattleManager::IsAnyBattle());
    game.fingers.Click(*window._button1);
    REQUIRE(game.Until([] { return BattleManager::IsAnyBattle(); }, 10));
    CHECK_FALSE(window.IsActive());
    // These calls raise the events directly, so the panel has to refuse them itself, even if its
    // buttons couldn't be clicked.
    game.story.main_story.button->clicked.Raise();
    game.story.sub_story.button->clicked.Raise();
    game.hud.PushMenuButton(PlayerUI::MenuButtonID::Home);
    game.hud.PushMenuButton(PlayerUI::MenuButtonID::MiniMap);
    game.StepFrames(30);
    CHECK_FALSE(window.IsActive());
    CHECK_FALSE(EventManager::instance()->CheckEvent());
}

TEST_CASE("the quest panel takes the player to a quest's field after a confirmation") {
    Traveller game;
    // The server also knows a story quest that the panel isn't given here. It matters at the end,
    // when the check for free mode needs a waiting story quest.
    game.server.accounts.GetBySession(PlayerData().web.session_token).info.currentQuestList = {
        {2001, int(QuestTypes::Main), 1, 0}, {20002, int(QuestTypes::Sub), 1, 0}};
    game.Show({{20002, int(QuestTypes::Sub), 1, 0}});
    CommonWindow& window = *game.story.popup->window;
    const auto ask = [&] {
        game.fingers.Click(*game.story.sub_story.button);
        game.Until([&] { return window.IsActive() && !window.IsOpening(); });
        CHECK(window._titleLabel->text == "図書室をのぞいてみよう");
        CHECK(window._bodyLabel->text == "学校へ移動しますか？");
    };
    // Asks, presses the given button and waits until the window has closed. `_button1` declines,
    // and `_button2` agrees to the move.
    const auto answer = [&](const Ref<CustomButton>& button) {
        ask();
        game.fingers.Click(*button);
        game.Until([&] { return !window.IsActive(); });
        game.StepFrames(20);
    };
    answer(window._button1);
    // A quest step in progress prevents the field change.
    const auto step = EventManager::instance()->CreateEvent<LastingStep>(EventData("quest"));
    answer(window._button2);
    EventManager::instance()->DestroyEvent(step);
    // The consent given during the step must not take effect later, once the step is gone.
    game.StepFrames(30);
    CHECK(game.hud.GetFieldID() == 1);
    // If the server refuses the move to the other field, the player stays in this one, and keeps the saved
    // position.
    game.server.api.InjectFault({.path = "/quest/fieldmove", .code = "1002"});
    answer(window._button2);
    game.fingers.Click(*game.WaitForWindow<CommonWindow>()._button1);
    game.StepFrames(30);
    CHECK(game.hud.GetFieldID() == 1);
    CHECK(GameDataAccessor::instance()->game->continued.valid);
    answer(window._button2);
    // The HUD is replaced together with the field, and for a while there may be none. So
    // `game.hud` and `window` belong to the old field and must not be used from here on.
    CHECK(game.Until([] { return PlayerUI::instance() && PlayerUI::instance()->GetFieldID() == 3; }));
    WaitForField(game);
    CHECK(PlayerUI::instance()->minimap->MapLocationText->text == "学校");
    // The player must still be in free mode after the field change, although a story quest is waiting.
    CHECK(GameDataAccessor::instance()->IsFreeMode());
}
