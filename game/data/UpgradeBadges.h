#pragma once

namespace solvane {

struct CharacterParameter;
struct EquipParameter;
struct StyleParameter;

// Tells whether the player has enough items to raise a character's level, or to release a character's
// potential. If so, the home screen shows a badge.
class MemberBadgeInfo {
public:
    static bool CanUpgrade();

private:
    static bool CanUpgradeLevel(const CharacterParameter& character);
    static bool CanReleasePotential(const CharacterParameter& character);
};

// Tells whether the player has enough items to raise the level of a character style, to awaken the character
// style, or to upgrade a skill or an ability.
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
