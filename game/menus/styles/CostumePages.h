#pragma once

#include "game/core/MenuPage.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/MasterTable.h"
#include "game/ui/ItemList.h"

namespace solvane {

class CostumeCameraController;
class CostumeMenuScene;
class ItemIcon;

struct CostumeSelectListCellData {
    MasterRow<CharacterCostumeMasterData> costumeMaster;
    bool isEquip = false;
};

class CostumeSelectIcon final : public ItemCell<CostumeSelectListCellData> {
public:
    Ref<ItemIcon> _icon;

    void SetData(const CostumeSelectListCellData& data, bool isSelect);
    void SetSelect(bool isSelect);
    void Show(const CostumeSelectListCellData& data) override { SetData(data, data.isEquip); }
};

// The page that hides all panels. The player can turn the model and zoom.
class CostumeViewMode final : public MenuPage {
public:
    Ref<CostumeCameraController> _cameraController;

    Task<> View();

protected:
    void SetupController(ControllerData& data) override;
    void GoBack() override;
};

// The list of the player's costumes of one type. The character wears a selected costume at once, but keeps it
// only if the player confirms.
class CostumeSelectTop final : public MenuPage {
public:
    Ref<ItemList<CostumeSelectListCellData>> _costumeSelectList;
    Ref<CustomButton> _decideButton, _resetButton, _viewModeButton;

    Task<> Select(CostumeMenuScene& menu, CostumeType type);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;
    void GoBack() override;

private:
    std::vector<CostumeSelectListCellData> Costumes() const;
    void Wear(int costume_id);
    void Reset();
    void Update();
    Task<> Decide();

    Ref<CostumeMenuScene> menu_;
    CostumeType type_ = CostumeType::Style;
};

class CostumeCategorySelect final : public MenuPage {
public:
    std::vector<std::pair<CostumeType, Ref<CustomButton>>> _buttons;
    Ref<CustomButton> _viewModeButton;

    Task<> Select(CostumeMenuScene& menu);

protected:
    void OnCreate() override;
    void SetupController(ControllerData& data) override;

private:
    Ref<CostumeMenuScene> menu_;
};

}
