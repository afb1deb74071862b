/*
 * Builds the list of a style's skills and abilities from the rows of its skill set, and adds the
 * levels that the player has reached. The style's own data gives the level of the skills, and the
 * character's data gives the levels of the abilities. The list also works for a style or character
 * that the player doesn't own.
 */
#include "game/menus/styles/StyleSkills.h"

#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/SkillRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/IconAddresses.h"

namespace solvane {

std::vector<StyleSkill> StyleSkill::Of(int style_id) {
    const auto data = GameDataAccessor::instance();
    const auto master = MasterDataAccessor::instance();
    const auto style = master->GetStyleMaster(style_id);
    const StyleParameter* owned = data->GetStyleParameter(style_id);
    const CharacterParameter* character = data->GetCharacterParameter(style);
    std::vector<StyleSkill> skills, abilities;
    for (const auto& row : master->GetAllSkillSetMaster(style->skill_set_id)) {
        const int id = row->skillId;
        if (const auto ability = row->skillType == 2 ? master->GetAbilityMaster(id) : nullptr) {
            // Without a character the list is empty, so each ability gets level 0.
            const auto& learned = character ? character->abilities : std::vector<SkillParameter>();
            const auto found = std::ranges::find(learned, id, &SkillParameter::skill_id);
            abilities.push_back({id, true, found == learned.end() ? 0 : found->level,
                                 SystemUtility::GetAbilityName(ability), ability->skillIcon});
        }
        const auto skill = row->skillType == 1 ? master->GetSkillMaster(id) : nullptr;
        const auto type = skill ? SkillType(skill->skill_type) : SkillType::None;
        // Skills of other types are dropped here. A style awakened twice has its skills at level
        // 3, and one that isn't owned has them at level 1.
        if (type == SkillType::SA || type == SkillType::Grapple || type == SkillType::Special)
            skills.push_back({id, false, owned ? owned->awakening + 1 : 1, SystemUtility::GetSkillName(skill),
                              SystemUtility::GetSkillIconAddressName(type)});
    }
    std::ranges::move(abilities, std::back_inserter(skills));
    return skills;
}

}
