/*
 * Picks a party greedily: sorts the styles from strongest to weakest, then takes each character's
 * first style until the party is full.
 */
#include "game/menus/party/RecommendedMembers.h"

#include "game/platform/GameDefine.h"

namespace solvane {

std::vector<int> RecommendedMembers(std::vector<PartyMemberSelectCellData> styles) {
    const auto strength = [](const PartyMemberSelectCellData& style) {
        // Tuples compare from left to right, so rarity counts only between styles of equal power,
        // and the higher style id settles what is still tied.
        return std::tuple(style.sortPower, style.sortRarity, style.sortStyleId);
    };
    std::ranges::sort(styles, std::greater(), strength);
    std::vector<int> members;
    // The characters of `members`: a character can't be in the party twice.
    std::set<int> characters;
    for (const PartyMemberSelectCellData& style : styles)
        if (members.size() < GameDefine::PARTY_MEMBER_MAX && characters.insert(style.characterId).second)
            members.push_back(style.sortStyleId);
    return members;
}

}
