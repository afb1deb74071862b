#pragma once

#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace solvane {

// A status with its value. What it showed last is the base against which the next value is coloured.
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
    // These leave the base as it was.
    void SetUpgradeData(const std::string& name, int value, bool percentage = false);
    void SetChangeData(int value, bool percentage = false);

private:
    void Compare(int value);
    int _count = 0;
};

// An added status in percent, with or without the sum of all.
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
