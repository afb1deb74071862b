#pragma once

namespace solvane {

struct CharacterParameter;
struct EquipParameter;
struct StyleParameter;

// Whether one of the player's characters can rise or release potential with what he holds.
class MemberBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const CharacterParameter& character);
    static bool CanReleasePotential(const CharacterParameter& character);
};

// The same for styles: levels, awakenings, skills and abilities.
class StyleBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const StyleParameter& style);
    static bool CanUpgradeAwaking(const StyleParameter& style);
    static bool CanUpgradeSkillAndAbility(const StyleParameter& style);
};

// The same for equipment. Material is only what no party wears.
class EquipBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const EquipParameter& piece);
    static bool CanLimitBreak(const EquipParameter& piece);
    static bool CanUpgradeExtraAbility(const EquipParameter& piece);
};

}
