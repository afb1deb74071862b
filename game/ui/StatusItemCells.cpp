/*
 * Writes status values into label pairs and colours those that differ from a remembered base. The
 * base must be set first; the comparing setters read it but don't replace it, so several previews
 * in a row are measured against the same value. Percentages and plain numbers share the formatting
 * helpers here.
 */
#include "game/ui/StatusItemCells.h"

#include "game/core/LocalizeManager.h"

namespace solvane {

static std::string StatusNumber(int value, int percentDecimals) {
    auto localize = LocalizeManager::instance();
    // A negative count means a plain number without a percent sign; 0 still means a percentage,
    // just without decimals.
    if (percentDecimals < 0) return localize->ToStringInteger(value);
    return localize->ToStringFloat(value, uint8_t(percentDecimals)) + "%";
}

void CharacterUpgradeStatusItemCell::SetNonData(const std::string& name) {
    _statusNameLabel->text = name;
    // Leaves the colour and the base as they were.
    _statusCountLabel->text = "---";
}

void CharacterUpgradeStatusItemCell::SetData(const std::string& name, int value, bool percentage) {
    _statusNameLabel->text = name;
    SetData(value, percentage);
}

void CharacterUpgradeStatusItemCell::SetData(int value, bool percentage) {
    _statusCountLabel->text = StatusNumber(value, percentage ? 2 : -1);
    _statusCountLabel->color = _normalTextColor;
    _count = value;
}

// Free text has no number to compare, so the base from an earlier call stays in force.
void CharacterUpgradeStatusItemCell::SetData(const std::string& name, const std::string& text) {
    _statusNameLabel->text = name;
    _statusCountLabel->text = text;
    _statusCountLabel->color = _normalTextColor;
}

void CharacterUpgradeStatusItemCell::SetDataWithUnit(const std::string& name, int value,
                                                     const std::string& unit) {
    // The joined string selects the text overload, which doesn't touch the base, so the base is
    // set separately below.
    SetData(name, std::to_string(value) + unit);
    _count = value;
}

void CharacterUpgradeStatusItemCell::SetUpgradeData(const std::string& name, int value, bool percentage) {
    _statusNameLabel->text = name;
    _statusCountLabel->text = StatusNumber(value, percentage ? 0 : -1);
    Compare(value);
}

void CharacterUpgradeStatusItemCell::SetChangeData(int value, bool percentage) {
    _statusCountLabel->text = StatusNumber(value, percentage ? 2 : -1);
    Compare(value);
}

void CharacterUpgradeStatusItemCell::Compare(int value) {
    // With a base of 120, 130 gets the upgrade colour, 110 the downgrade colour and 120 the normal
    // one. Both colours other than the normal one can be set per cell.
    _statusCountLabel->color = value > _count   ? _upgradeTextColor
                               : value < _count ? _downgradeTextColor
                                                : _normalTextColor;
}

static std::string AddedStatus(int value, std::optional<int> total) {
    // A raise of 15 with a total of 300 reads "15%(300)"; without a total it reads "15%".
    return total ? fmt::format("{}%({})", StatusNumber(value, -1), StatusNumber(*total, -1))
                 : fmt::format("{}%", value);
}

void StatusAddItemCell::SetData(const std::string& name, int value, std::optional<int> total) {
    Show(name, AddedStatus(value, total));
    _status = value;
}

void StatusAddItemCell::SetDataOnlyNum(const std::string& name, int value) {
    Show(name, std::to_string(value));
    _status = value;
}

void StatusAddItemCell::SetUpgradeData(const std::string& name, int value, std::optional<int> total) {
    Show(name, AddedStatus(value, total));
    // Must follow Show, which resets both labels to the normal colour. Only `value` is compared,
    // not `total`.
    if (value != _status) _statusCountLabel->color = _upgradeTextColor;
}

void StatusAddItemCell::Show(const std::string& name, std::string value) {
    _statusNameLabel->text = name;
    _statusCountLabel->text = std::move(value);
    _statusNameLabel->color = _statusCountLabel->color = _normalTextColor;
}

}
