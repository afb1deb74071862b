#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SelectableIcon.h"

namespace solvane {

struct StyleMasterData;
struct StyleParameter;

// The icon of a character style. If the player owns the style, the icon also shows the style's level and
// number of awakenings (cap unlocks).
class StyleIcon final : public SelectableIcon {
public:
    Ref<Image> _base, _rarity;
    // The parent of the labels for level and awakening.
    Ref<SceneObject> _parameterRoot;
    Ref<SceneObject> _capUnlockIcon;
    Ref<CustomRichText> _capUnlockLabel, _levelLabel;
    // Whether the background depends on the style's type.
    bool _changeBaseSprite = true;

    // If `inStyleParameter` is null, the icon shows neither level nor awakenings. If both parameters are
    // null, the icon is empty.
    void SetData(const StyleParameter* inStyleParameter, const MasterRow<StyleMasterData>& inStyleMasterData);
    void SetButtonEnabled(bool inEnabled) { _button->SetEnabled(inEnabled); }
    void ControllerButton() { _button->SelectController(); }
    void SetControllerCursorEnable(bool inEnabled) { _button->CursorEnable(inEnabled); }
    // Stops the icon from showing and hiding its cursor by itself. Call this if another class does that.
    void RemoveSelectEvent();
    bool TryGetStyleId(int& outStyleId) const;
    const Ref<CustomButton>& Button() const { return _button; }

protected:
    void OnCreate() override;

private:
    void OnSelect();
    void OnDeselect();
};

}
