#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/field/events/MapMenuParameter.h"
#include "game/menus/field/MapView.h"
#include "game/ui/CommonWindow.h"
#include "game/ui/ItemList.h"

namespace solvane {

class DotIndicator;

class MapListCellView final : public ItemCell<MapPlace> {
public:
    // The heights of a cell's parts.
    static constexpr float region_height = 84, map_height = 64, place_height = 84;

    Ref<Label> _region_label, _field_label, _nameLabel;
    // The row with the name and the icons of a map. Only the first place of each map shows this row.
    Ref<SceneObject> _map_row;
    Ref<Image> _playerIcon, _mapIcon, _requestIcon, _offerIcon;

    static float Height(const MapPlace& place);
    void Show(const MapPlace& place) override;
};

// A quest in progress, and the field where it continues.
struct MapQuestInfoListCellData {
    int _fieldId = 0;
    std::string _typeText, _titleText, _explanationText;
    std::string _iconSpriteName;
};

// The map menu: shows the open fields with their quests, and lets the player travel to places there.
class MapMenuScene final : public MenuSceneBase {
public:
    Ref<ItemList<MapPlace>> _map_list;
    Ref<Map2DController> _map_2d_controller;
    Ref<CustomButton> _move_button, _quest_info_button;

protected:
    Task<> Begin() override;
    void OnClosed() override;
    void SetupController(ControllerData& data) override;

private:
    using Markers = std::vector<Map2DController::Marker>;
    std::vector<MapPlace> FindPlaces(int field_id, const Markers& quests) const;
    Markers FindQuests();
    void Choose(const MapPlace& place);
    Task<> ShowQuests();
    void Move();

    std::vector<MapQuestInfoListCellData> quests_;
    // The place to which the player travels when the menu closes; 0 for none.
    int _nextId = 0;
};

// Shows the quests of a field, one at a time.
class MapQuestInfoPopup final : public CommonWindow, public DragHandler, public EndDragHandler {
public:
    static constexpr const char* address = "MapMenu/MapQuestInfoPopup";

    Ref<Image> _iconImage;
    Ref<Label> _typeLabel, _titleLabel, _explanationLabel;
    Ref<CustomButton> _leftButton, _rightButton;
    Ref<DotIndicator> _dotIndicator;

    using CommonWindow::Initialize;
    void Initialize(const std::vector<MapQuestInfoListCellData>& quests);
    void OnDrag(const PointerEvent&) override {}
    void OnEndDrag(const PointerEvent& event) override;

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    void Turn(int pages);

    std::vector<MapQuestInfoListCellData> quests_;
    int page_ = 0;
    LatestRequest iconRequest_;
};

}
