#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace solvane {

// Shows a status value with its name. The value that SetData or SetDataWithUnit has set is the base: values
// shown for comparison are coloured if they are above or below it.
class CharacterUpgradeStatusItemCell final : public Behaviour {
public:
    Ref<Label> _statusNameLabel, _statusCountLabel;
    Color _normalTextColor = Color(1);
    Color _upgradeTextColor = ParseColor("#FFEB04");
    Color _downgradeTextColor = Color(1);

    void SetNonData(const std::string& name);
    void SetData(const std::string& name, int value, bool percentage = false);
    void SetData(int value, bool percentage = false);
    void SetData(const std::string& name, const std::string& text);
    void SetDataWithUnit(const std::string& name, int value, const std::string& unit);
    // Both functions colour the value if it is higher or lower than the value that SetData has set.
    // SetUpgradeData also sets the name, and shows percentages without decimals.
    void SetUpgradeData(const std::string& name, int value, bool percentage = false);
    void SetChangeData(int value, bool percentage = false);

private:
    void Compare(int value);
    int _count = 0;
};

// Shows by how many percent a battle value is raised, and in brackets the resulting value `total`, if given.
// SetDataOnlyNum shows a plain number instead, for bonuses that aren't percentages.
class StatusAddItemCell final : public Behaviour {
public:
    Ref<Label> _statusNameLabel, _statusCountLabel;
    Color _normalTextColor = Color(1);
    Color _upgradeTextColor = ParseColor("#FFEB04");
    Ref<Canvas> _canvas;

    void SetData(const std::string& name, int value, std::optional<int> total = {});
    void SetDataOnlyNum(const std::string& name, int value);
    void SetUpgradeData(const std::string& name, int value, std::optional<int> total = {});
    void EnableCanvas(bool enabled) { _canvas->SetEnabled(enabled); }

private:
    void Show(const std::string& name, std::string value);
    int _status = 0;
};

}
