#pragma once

#include "game/core/MenuSceneBase.h"
#include "game/menus/styles/WornCostumes.h"
#include "game/ui/ShowPicture.h"

namespace solvane {

class CostumeCameraController;
class CostumeCategorySelect;
class CostumeSelectTop;
class CostumeViewMode;
class CustomButton;
class StylePreview;
struct CostumeMenuSceneInitParameter;

// The menu where the player chooses costumes for a style. When the menu closes, the caller receives the
// costumes and stores them.
class CostumeMenuScene final : public MenuSceneBase {
public:
    // Whether the menu skips its first page, on which the player chooses what to change. The player can then
    // only choose whole costumes, and the menu closes after the choice.
    bool _skipTop = true;
    // The picture behind the model, and the address of another picture for AR mode.
    Ref<Image> _background;
    std::string _arBackgroundImage;
    Ref<SceneObject> _top;
    Ref<CustomButton> _styleButton, _categoryButton;
    Ref<CostumeCategorySelect> _costumeCategorySelect;
    Ref<CostumeSelectTop> _costumeSelectTop;
    Ref<CostumeViewMode> _viewMode;
    Ref<CustomButton> _viewModeButton;
    Ref<StylePreview> _preview;
    Ref<CostumeCameraController> _cameraController;

    int StyleId() const;
    bool IsFromAr() const;
    // Returns the key of the menu's title in the text table "Menu".
    const char* Title() const { return IsFromAr() ? "COSTUME__STYLE_MENU_TITLE" : "COSTUME_MENU_TITLE"; }
    const WornCostumes& Worn() const { return worn_; }
    bool IsChanged() const { return !worn_.IsSame(WornCostumes(_originalCostumeList)); }
    void Wear(WornCostumes costumes);
    // Confirms the costumes that the style wears now.
    void Commit() { _originalCostumeList = worn_.Datas(); }
    // Puts the last confirmed costumes on again.
    void Discard() { Wear(WornCostumes(_originalCostumeList)); }
    Task<> SelectCostume(CostumeType type);

protected:
    Task<> Begin() override;
    void SetupController(ControllerData& data) override;
    void OnOpened() override;
    void GoBack() override;

private:
    Task<> SelectAndLeave();

    std::shared_ptr<const CostumeMenuSceneInitParameter> _sceneInit;
    ModelGenerator::CostumeDatas _originalCostumeList;
    WornCostumes worn_;
    LatestRequest pictureRequest_;
};

}
