/*
 * Joins a list of travel places with a large map and keeps the two in step. Begin collects the
 * quest markers first, because FindPlaces derives the icons of the rows from them, and then gives
 * places and markers to the map and the list. A choice on either side ends in Choose, which
 * updates the map and the quest button. Move only notes the chosen point; OnClosed returns it to
 * whoever opened the menu. The pop-up pages through the quests of the chosen field.
 */
#include "game/menus/field/MapMenuScene.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/QuestRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/field/main/PlayerUI.h"
#include "game/menus/quest/QuestList.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/CreatePopup.h"
#include "game/ui/DotIndicator.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

static std::string Localized(const char* table, const std::string& key) {
    return LocalizeManager::instance()->GetLocalizedString(table, key);
}

// Must use the same tests as Show, or the cell's size wouldn't fit its visible parts. A place that
// opens both a region and a map takes 84 + 84 + 64 = 232; one with neither heading takes 84.
float MapListCellView::Height(const MapPlace& place) {
    return place_height + (place.region.empty() ? 0 : region_height) + (place.field.empty() ? 0 : map_height);
}

void MapListCellView::Show(const MapPlace& place) {
    _region_label->text = place.region;
    _region_label->object().SetActive(!place.region.empty());
    _field_label->text = place.field;
    // The icons set below belong to this row, so they are hidden with it on the later places of a
    // map.
    _map_row->SetActive(!place.field.empty());
    _nameLabel->text = place.name;
    _playerIcon->object().SetActive(place.is_player);
    _mapIcon->object().SetActive(place.has_quest);
    _requestIcon->object().SetActive(place.has_request);
    _offerIcon->object().SetActive(place.has_offer);
}

Task<> MapMenuScene::Begin() {
    co_await Prepare(KeyGuideType::MiniMap,
                     {"MapMenu", "LargeMap2DName", "MapJumpPointName", "FieldName", "MainStoryQuestName",
                      "MainQuestExplanation", "SubQuestName", "SubQuestExplanation"},
                     "MENU_NAME");
    const auto wanted = MenuManager::instance()->GetSceneInitParameter<MapMenuInitParameter>();
    // Without a parameter the field is 0. The value decides which rows count as the player's own.
    const int field = wanted ? wanted->field_id : 0;
    auto markers = FindQuests();
    auto places = FindPlaces(field, markers);
    // The caller's markers are added after FindPlaces has run, so they appear on the map but don't
    // affect the icons in the list.
    if (wanted)
        for (const MapMenuMarkerData& marker : wanted->marker_data_list)
            markers.push_back({marker.marker_id, field, marker.position});
    _map_2d_controller->SetMarkers(std::move(markers));
    // The map reports only the id of a point. The list has to move there first, because Choose
    // gets the full place from the list's current row.
    _map_2d_controller->chosen = {this, [this](int point) {
                                      if (_map_list->MoveTo(point)) Choose(_map_list->RequireCurrent());
                                  }};
    // The map gets the places before the list does, since Set below moves them away.
    co_await _map_2d_controller->SetPlaces(places);
    _map_list->id = [](const MapPlace& place) { return place.point.id; };
    _map_list->height = &MapListCellView::Height;
    _map_list->chosen = {this, &MapMenuScene::Choose};
    _map_list->Set(std::move(places));
    _move_button->AddClickEvent({this, &MapMenuScene::Move});
    _quest_info_button->AddClickEvent({this, [this] { RunExclusive([this] { return ShowQuests(); }); }});
    _move_button->interactable = !_map_list->Items().empty();
    // Stays off until Choose finds a quest in the selected field.
    _quest_info_button->interactable = false;
    // Starts at the first place in the player's field. If there is none, the list stays at its own
    // starting position.
    const auto here = std::ranges::find(_map_list->Items(), true, &MapPlace::is_player);
    if (here != _map_list->Items().end()) _map_list->MoveTo(here->point.id);
    // Brings the map and the quest button in line with the starting row. An empty list has no
    // current row, and then this is skipped.
    if (const MapPlace* first = _map_list->Current()) Choose(*first);
    Open();
}

void MapMenuScene::SetupController(ControllerData& data) {
    data.SetUICommonButton(ControllerData::UICommonType::North, _quest_info_button);
}

// Returns the places to which the player can travel, sorted by region.
std::vector<MapPlace> MapMenuScene::FindPlaces(int field_id, const Markers& quests) const {
    const auto master = MasterDataAccessor::instance();
    const int quest = GameDataAccessor::instance()->game->quest_id, step = QuestUtility::GetStep(quest);
    // Can be null if the step has no row, in which case no place gets the quest icon.
    const auto played = master->GetQuestStepMaster(quest, step);
    const auto maps = master->GetOpenMap2DMasterDatas(quest, step);
    std::vector<MapPlace> places;
    for (const LargeMap2DMasterData& region : master->GetLargeMap2DMasterDatas()) {
        // Held outside the loop over the maps, so that the first place found in the region can
        // take the name, even if earlier maps have no points.
        std::string region_name = Localized("LargeMap2DName", region.nameId);
        for (const auto map : maps) {
            if (map->largeMap2dId != region.largeMap2dId) continue;
            std::vector<MapJumpPointMasterData> points;
            for (const auto point : master->GetMapJumpPointMasterDataByGroupId(map->map2dId))
                points.push_back(*point);
            // The lookup returns pointers to rows, so the points are copied above and the copies
            // sorted, which gives the places of a map a fixed order by id.
            std::ranges::sort(points, {}, &MapJumpPointMasterData::id);
            const auto field = master->GetFieldMaster(map->fieldId);
            std::string field_name = field ? Localized("FieldName", field->name) : "";
            // Markers are matched by field, not by point, so all places of a map get the same
            // answer.
            const auto has = [&](Minimap::MarkerID kind) {
                return std::ranges::any_of(quests, [&](const auto& quest) {
                    return quest.kind == kind && quest.field_id == map->fieldId;
                });
            };
            // Each exchange hands out the name once and leaves an empty string. For a region with
            // map A (two points) and map B (one), the first place gets the region and A, the
            // second neither, and the third only B. Empty names are what the cell uses to hide its
            // headings.
            for (const MapJumpPointMasterData& point : points)
                places.push_back({.point = point,
                                  .map = *map,
                                  .region = std::exchange(region_name, ""),
                                  .field = std::exchange(field_name, ""),
                                  .name = Localized("MapJumpPointName", point.nameId),
                                  .is_player = map->fieldId == field_id,
                                  .has_quest = played && played->fieldId == map->fieldId,
                                  .has_request = has(Minimap::MarkerID::SabQuest),
                                  .has_offer = has(Minimap::MarkerID::Offer)});
        }
    }
    return places;
}

// Adds the main and side quests in progress to `quests_`. Returns markers for these quests and for the quests
// that the player can accept.
MapMenuScene::Markers MapMenuScene::FindQuests() {
    const auto master = MasterDataAccessor::instance();
    const auto hud = PlayerUI::instance();
    Markers markers;
    const auto mark = [&](Minimap::MarkerID kind, const QuestStepMasterData& step) {
        // A quest may have several places to visit. Mark the nearest one that the player hasn't visited yet.
        const bool is_here = hud && hud->GetFieldID() == step.fieldId;
        // The minimap is asked only if the player is in the field of this step. Otherwise, or if
        // it finds no place, the marker goes to the position in the step's row, at height 0.
        const auto nearest = is_here ? hud->minimap->NearestPlace(step.questId) : std::nullopt;
        markers.push_back(
            {kind, step.fieldId, nearest.value_or(glm::vec3(step.MarkerPosX, 0, step.MarkerPosZ))});
    };
    for (const CurrentQuestParameter& quest : GameDataAccessor::instance()->system->current_quest) {
        const bool is_main = quest.questType == int(QuestTypes::Main);
        const auto step = master->GetQuestStepMaster(quest.questId, quest.step);
        // Leaves out quests without a row for their current step, and those that are neither main
        // nor side quests.
        if (!step || (!is_main && quest.questType != int(QuestTypes::Sub))) continue;
        const std::string name = QuestUtility::GetQuestNameId(quest.questId),
                          explanation = QuestUtility::GetQuestExplanation(quest.questId);
        // Choose and ShowQuests read this list. Quests on offer get markers but no entry here, so
        // a field with nothing else leaves the quest button off. Entries are appended, so a second
        // call would list them twice.
        quests_.push_back({step->fieldId, Text(is_main ? "MAIN_QUEST" : "SUB_QUEST"),
                           Localized(is_main ? "MainStoryQuestName" : "SubQuestName", name),
                           Localized(is_main ? "MainQuestExplanation" : "SubQuestExplanation", explanation),
                           is_main ? "MapIcon_MainQuest" : "MapIcon_SubQuest"});
        mark(is_main ? Minimap::MarkerID::MainQuest : Minimap::MarkerID::SabQuest, *step);
    }
    // Add markers for the quests that the player can accept.
    for (const QuestListData& offered : GetQuestList(ContractType::Possible))
        if (const auto step = master->GetQuestStepMaster(offered.quest_id, 1))
            mark(Minimap::MarkerID::Offer, *step);
    return markers;
}

void MapMenuScene::Choose(const MapPlace& place) {
    _quest_info_button->interactable =
        std::ranges::count(quests_, place.map.fieldId, &MapQuestInfoListCellData::_fieldId) > 0;
    _map_2d_controller->Show(place);
}

Task<> MapMenuScene::ShowQuests() {
    std::vector<MapQuestInfoListCellData> here;
    // Uses the same match by field as Choose, which enables the button only if at least one quest
    // fits. The pop-up relies on that, as it can't show an empty list.
    std::ranges::copy_if(quests_, std::back_inserter(here), [&](const auto& quest) {
        return quest._fieldId == _map_list->RequireCurrent().map.fieldId;
    });
    const auto popup = co_await CreatePopup<MapQuestInfoPopup>(MapQuestInfoPopup::address, _popups, here);
    co_await popup->Ask();
}

void MapMenuScene::Move() {
    // Nothing is sent yet. OnClosed passes the id on, and if the menu is closed in another way the
    // id is still 0.
    if (const MapPlace* place = _map_list->Current()) _nextId = place->point.id;
    GoBack();
}

void MapMenuScene::OnClosed() {
    auto result = std::make_shared<MapMenuResultParameter>();
    result->map_jump_point_id = _nextId;
    MenuManager::instance()->GoBackScene(std::move(result));
}

// Pop-up with the quests of a field

void MapQuestInfoPopup::OnCreate() {
    CommonWindow::OnCreate();
    _leftButton->AddClickEvent({this, [this] { Turn(-1); }});
    _rightButton->AddClickEvent({this, [this] { Turn(1); }});
}

void MapQuestInfoPopup::Initialize(const std::vector<MapQuestInfoListCellData>& quests) {
    CommonWindowInitData data;
    data._titleText = Localized("MapMenu", "QUEST_DETAIL");
    data._button1Parameter._key = "CLOSE";
    data._button2Parameter._enable = false;
    data._key_guide_type = KeyGuideType::MainQuestInfo_Popup;
    // Calls the base class's overload, chosen by the type of the argument, to set up the window
    // itself.
    Initialize(data);
    quests_ = quests;
    const bool has_more = quests_.size() > 1;
    _leftButton->object().SetActive(has_more);
    _rightButton->object().SetActive(has_more);
    _dotIndicator->Initialize(int(quests_.size()), 0);
    // Turning by zero pages fills in the quest at page_, which is 0 in a new pop-up. It needs
    // quests_ to be set already.
    Turn(0);
}

void MapQuestInfoPopup::SetupController(ControllerData& data) {
    // With a single quest the arrows are hidden, so they get no controller buttons either.
    if (quests_.size() < 2) return;
    data.SetUICommonButton(ControllerData::UICommonType::MoveLeft, _leftButton);
    data.SetUICommonButton(ControllerData::UICommonType::MoveRight, _rightButton);
}

void MapQuestInfoPopup::OnEndDrag(const PointerEvent& event) {
    const glm::vec2 way = event.position - event.pressPosition;
    // Only a mainly sideways drag turns the page, and its length doesn't matter. A drag of (-120,
    // 30) goes to the next quest, as if pulling the page to the left; (10, 80) does nothing.
    if (std::abs(way.x) > std::abs(way.y)) Turn(way.x < 0 ? 1 : -1);
}

void MapQuestInfoPopup::Turn(int pages) {
    const int count = int(quests_.size());
    // Wraps around at both ends. Adding count keeps the sum from going negative: with three
    // quests, going back from page 0 gives (0 - 1 + 3) % 3 = 2, and going on from page 2 gives 3 +
    // 3 = 6, so 0. An empty list would mean a division by zero.
    page_ = (page_ + pages + count) % count;
    const MapQuestInfoListCellData& quest = quests_.at(size_t(page_));
    _typeLabel->text = quest._typeText;
    _titleLabel->text = quest._titleText;
    _explanationLabel->text = quest._explanationText;
    // The task isn't awaited, so the texts and the dots change without waiting for the picture.
    ShowPicture(iconRequest_, quest._iconSpriteName, _iconImage).Forget();
    _dotIndicator->SetIndex(page_);
}

}
