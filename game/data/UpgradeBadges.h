#pragma once

namespace solvane {

struct CharacterParameter;
struct EquipParameter;
struct StyleParameter;

// Whether the player has enough items to raise a character's level, or to release a character's potential.
class MemberBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const CharacterParameter& character);
    static bool CanReleasePotential(const CharacterParameter& character);
};

// Tells whether the player has enough items to raise a style's level, to awaken the style, or to upgrade its
// skills or its character's abilities.
class StyleBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const StyleParameter& style);
    static bool CanUpgradeAwaking(const StyleParameter& style);
    static bool CanUpgradeSkillAndAbility(const StyleParameter& style);
};

// Whether the player has enough items to upgrade a piece of equipment. Only pieces that no party member wears
// can be used as material.
class EquipBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const EquipParameter& piece);
    static bool CanLimitBreak(const EquipParameter& piece);
    static bool CanUpgradeExtraAbility(const EquipParameter& piece);
};

}
