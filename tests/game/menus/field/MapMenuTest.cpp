/*
 * Tests the map menu in a simulated game: which places the list offers at a quest step, how
 * markers, names and quests follow the chosen place, and whether the positions in the master
 * tables fit on the maps. MapGame fills small tables and creates the player; its Open then sets
 * the running quests before it opens the menu, since the menu's list depends on them. Show turns
 * that list into a short string for comparison. The test of the visible area reads the server's
 * rows and opens no menu.
 */
#include "game/core/MenuScene.h"
#include "game/data/master/QuestRows.h"
#include "game/menus/field/MapMenuScene.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

struct MapGame : Game {
    MapGame() {
        UseMasterContent({"FieldMaster", "LargeMap2DMaster", "Map2DMaster", "MapShopMaster",
                          "QuestStepMaster", "MainStoryQuestMaster", "SubQuestMaster"});
        // Step 1 of quest 1003 opens maps 3 and 1, and step 2 opens map 2. Map 1 comes twice, yet
        // its places must be listed once. The row of quest 1002 must not bring map 2 into the list
        // at step 1.
        SetMasterRows("MapJumpMaster", "mapJumpId,questId,step,map2dId\n"
                                       "1,1003,1,3\n2,1003,2,2\n3,1003,1,1\n4,1002,1,2\n5,1003,1,1\n");
        // Closes field 1 at step 3, so the list for that step loses 101 and 102.
        SetMasterRows("MinimapRestrictionMaster", "questId,startStep,endStep,index,fieldId\n1003,3,3,1,1\n");
        // Row 102 stands before 101, so the expected order, 101 first, can't come from the order
        // of the rows. On map 1, 101 is the place away from the origin, which lets a test tell its
        // icon from that of 102.
        SetMasterRows("MapJumpPointMaster", "id,map2dId,nameId,charaPosX,charaPosY,charaPosZ,charaDirection\n"
                                            "102,1,MAP_JUMP_POINT_102,0,0,0,0\n"
                                            "101,1,MAP_JUMP_POINT_101,20,0,-10,90\n"
                                            "201,2,MAP_JUMP_POINT_201,0,0,0,0\n"
                                            "301,3,MAP_JUMP_POINT_301,0,0,0,0\n");
        NewPlayer(*this);
        Refresh(*this);
        GameDataAccessor::instance()->game->quest_id = 1003;
    }
    MapMenuScene& Open(int step, int field) {
        PlayerData().current_quest = {{1003, int(QuestTypes::Main), step, 0},
                                      {20001, int(QuestTypes::Sub), 1, 0},
                                      {20002, int(QuestTypes::Sub), 1, 0}};
        constexpr int offered = 1;
        // This quest is offered but not running, so a place can have an offer without a request.
        PlayerData().subquest_actived_list = {{20003, offered, 0}};
        auto parameter = std::make_shared<MapMenuInitParameter>();
        parameter->field_id = field;
        MenuManager::instance()->Open(MenuScene::Map, {}, parameter);
        // Waiting for an icon needs at least one place on the map. A test with an empty list
        // therefore has to open the menu itself.
        REQUIRE(Until([] { return Find<MapIcon>(); }));
        StepFrames(60);
        return *Find<MapMenuScene>();
    }
};

// Lists the ids of the places. R before an id marks the first place of a region, F the first place of a
// field.
std::string Show(const std::vector<MapPlace>& places) {
    // For example, "RF101 102 F301 " says that 102 shares region and field with 101, while 301
    // begins another field of the same region. A space follows each id, the last one too.
    std::string text;
    for (const MapPlace& place : places)
        text += fmt::format("{}{}{} ", place.region.empty() ? "" : "R", place.field.empty() ? "" : "F",
                            place.point.id);
    return text;
}

}

TEST_CASE("the map lists the places that the quest has opened") {
    MapGame game;
    const auto places = [&](int step) { return Show(game.Open(step, 0)._map_list->Items()); };
    SUBCASE("a place appears in the list when the player reaches the quest step that opens the place") {
        CHECK(places(1) == "RF101 102 F301 ");
    }
    // The maps of step 1 stay in the list at step 2, so a jump row counts from its step onwards.
    SUBCASE("places are grouped by region") { CHECK(places(2) == "RF101 102 F301 RF201 "); }
    // With 101 and 102 gone, 301 becomes the first place of its region and takes over the R.
    SUBCASE("places in closed fields aren't listed") { CHECK(places(3) == "RF301 RF201 "); }
}

TEST_CASE("a map without reachable places has no selection marker") {
    MapGame game;
    SetMasterRows("MapJumpMaster", "mapJumpId,questId,step,map2dId\n");
    MenuManager::instance()->Open(MenuScene::Map);
    REQUIRE(game.Until([] { return Game::Find<MapMenuScene>(); }));
    game.StepFrames(90);
    const MapMenuScene& menu = *Game::Find<MapMenuScene>();
    CHECK(menu._map_list->_empty->IsActive());
    CHECK_FALSE(menu._map_2d_controller->_map_icon_select->object().IsActive());
}

TEST_CASE("on every map in the map menu, all markers are inside the visible area") {
    // A plain Game, because MapGame puts its own four rows into MapJumpPointMaster.
    Game game;
    UseMasterContent({"Map2DMaster", "MapJumpPointMaster", "MapShopMaster", "QuestStepMaster"});
    for (const auto& map : game.server.Rows<Map2DMasterData>("Map2DMaster")) {
        CAPTURE(map.mapImage);
        const auto is_shown = [&](glm::vec2 place) {
            constexpr float margin = 16;
            // The visible area is a square around (viewX, viewY). With a viewHeight of 1000, a
            // marker must be less than 500 - 16 = 484 units from the centre on both axes.
            const glm::vec2 away = glm::abs(place - glm::vec2(map.viewX, map.viewY));
            return std::max(away.x, away.y) < float(map.viewHeight) / 2 - margin;
        };
        // A scale of 250 gives 2.5 units a metre. Map axes run against the world's, so a point at
        // x 20 and z -10 is checked at (-50, 25).
        const float units_a_metre = float(map.scale) / 100;
        for (const auto& point : game.server.Rows<MapJumpPointMasterData>("MapJumpPointMaster")) {
            CAPTURE(point.id);
            if (point.map2dId == map.map2dId)
                CHECK(is_shown(-units_a_metre * glm::vec2(point.charaPosX, point.charaPosZ)));
        }
        // Shop positions are already in map units, so they are neither scaled nor negated. Shops
        // and quest steps belong to a map by field, jump points by map id.
        for (const auto& shop : game.server.Rows<MapShopMasterData>("MapShopMaster")) {
            CAPTURE(shop.map_shop_id);
            if (shop.field_id == map.fieldId) CHECK(is_shown({shop.position_x, shop.position_y}));
        }
        for (const auto& step : game.server.Rows<QuestStepMasterData>("QuestStepMaster")) {
            CAPTURE(step.questId);
            CAPTURE(step.step);
            if (step.fieldId == map.fieldId)
                CHECK(is_shown(-units_a_metre * glm::vec2(step.MarkerPosX, step.MarkerPosZ)));
        }
    }
}

TEST_CASE("a shop's name is hidden when another map is chosen") {
    MapGame game;
    MapMenuScene& menu = game.Open(2, 1);
    const auto& view = *menu._map_2d_controller;
    const auto icons = view._icon_root->GetAllInChildren<MapIcon>();
    const auto shop = std::ranges::find_if(icons, [](const auto& icon) { return bool(icon->released); });
    REQUIRE(shop != icons.end());
    game.fingers.Press(Fingers::MiddleOf((*shop)->object()));
    CHECK(view._shop_name->text == "やなぎや商店");
    // A second finger chooses another map.
    for (const bool pressed : {true, false}) {
        Input::SetPointer({1, Fingers::MiddleOf(menu._map_list->CellAt(2)->_button->object()), pressed});
        game.StepFrames(1);
    }
    // Cell 2 is place 301. If the choice had stayed in field 1, the shop's name could rightly
    // remain visible.
    REQUIRE(menu._map_list->Current()->map.fieldId != 1);
    game.StepFrames(60);
    CHECK_FALSE(view._shop_name->IsActive());
}

TEST_CASE("the map shows the most recently selected place and the place's quests") {
    MapGame game;
    MapMenuScene& menu = game.Open(2, 3);
    // The field passed to Open decides the first selection, although 301 is third in the list.
    CHECK(menu._map_list->Current()->point.id == 301);
    auto& view = *menu._map_2d_controller;
    const auto choose = [&](int index) { game.fingers.Click(*menu._map_list->CellAt(index)->_button); };
    // Three choices in quick succession, 201, 101 and 102, of which the last must win. 102 lies at
    // the origin, hence the marker at (0, 0) below.
    choose(3);
    choose(0);
    choose(1);
    game.StepFrames(60);
    CHECK(view._start_point_label->text == menu._map_list->Current()->name);
    CHECK(view._map_icon_select->position == glm::vec2(0, 0));
    // A touch on an icon of the map selects that place in the list.
    const auto icons = view._icon_root->GetAllInChildren<MapIcon>();
    // World x 20 and z -10 are negated on the map, so a negative x and a positive y single out the
    // icon of 101.
    const auto other = std::ranges::find_if(icons, [](const auto& icon) {
        const glm::vec2 place = Rect::Of(icon->object())->position;
        return place.x < 0 && place.y > 0;
    });
    REQUIRE(other != icons.end());
    game.fingers.Click(**other);
    CHECK(menu._map_list->Current()->point.id == 101);
    CHECK(view._map_icon_select->position == Rect::Of((*other)->object())->position);

    choose(3);
    CHECK_FALSE(menu._quest_info_button->interactable);
    // No current quest leads to this place, but a character there offers a new one. The place's icon lies
    // south-west of the centre, nine units south for every four units west.
    CHECK((menu._map_list->Current()->has_offer && !menu._map_list->Current()->has_request));
    game.StepFrames(60);
    CHECK(std::ranges::any_of(view._icon_root->GetAllInChildren<MapIcon>(), [](const auto& icon) {
        const glm::vec2 place = Rect::Of(icon->object())->position;
        // An icon at the origin would also satisfy the equation, so x has to be negative.
        return place.x < 0 && place.x * 9 == doctest::Approx(place.y * 4);
    }));
    choose(2);
    game.fingers.Click(*menu._quest_info_button);
    auto& quests = game.WaitForWindow<MapQuestInfoPopup>();
    CHECK(quests._typeLabel->text == "メインストーリー");
    const glm::vec2 middle = Fingers::MiddleOf(quests._titleLabel->object());
    // The same drag leads from the main quest to a sub quest and then back to the main quest, so
    // the pages go round.
    for (const char* type : {"サブクエスト", "メインストーリー"}) {
        game.fingers.Drag(middle, middle - glm::vec2(200, 10));
        game.StepFrames(2);
        CHECK(quests._typeLabel->text == type);
    }
    game.fingers.Click(*quests._button1);
    REQUIRE(game.Until([] { return !Game::Find<MapQuestInfoPopup>(); }));
}
