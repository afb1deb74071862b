#pragma once

#include "game/data/MasterTable.h"
#include "game/ui/CustomRichText.h"
#include "game/ui/SelectableIcon.h"

namespace solvane {

struct StyleMasterData;
struct StyleParameter;

// A style in lists and formations, with its level and awakening when the player owns it.
class StyleIcon final : public SelectableIcon {
public:
    Ref<Image> _base, _rarity;
    // Holds the level and the awakening.
    Ref<SceneObject> _parameterRoot;
    Ref<SceneObject> _capUnlockIcon;
    Ref<CustomRichText> _capUnlockLabel, _levelLabel;
    // By the style's type.
    bool _changeBaseSprite = true;

    // Either may be missing.
    void SetData(const StyleParameter* inStyleParameter, const MasterRow<StyleMasterData>& inStyleMasterData);
    void SetButtonEnabled(bool inEnabled) { _button->SetEnabled(inEnabled); }
    void ControllerButton() { _button->SelectController(); }
    void SetControllerCursorEnable(bool inEnabled) { _button->CursorEnable(inEnabled); }
    // For owners that move the cursor themselves.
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
