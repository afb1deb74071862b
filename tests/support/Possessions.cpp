/*
 * Writes the client's data about the player as one text, so that two states can be compared as
 * strings. Each list goes through `Sorted`, which makes the text independent of the order in the
 * lists. Nothing is fetched here, so changes on the server show up only after the client has
 * received them.
 */
#include "tests/support/Possessions.h"

#include "game/data/master/ItemRows.h"
#include "tests/support/Player.h"

using namespace solvane;

namespace {

// Puts the entries of a list on a new line, separated by spaces. The set sorts them as texts and
// merges equal ones: the ids 3, 10 and 3 become "10 3". An empty list still gives its line break.
template <class List, class Tell> std::string Sorted(const List& list, Tell tell) {
    std::set<std::string> lines;
    for (const auto& entry : list)
        lines.insert(tell(entry));
    return fmt::format("\n{}", fmt::join(lines, " "));
}

// Skill 12 at level 3 becomes "12+3". The line break from `Sorted` separates the skills from the
// values of their owner.
std::string Levels(const std::vector<SkillParameter>& skills) {
    return Sorted(skills, [](auto& skill) { return fmt::format("{}+{}", skill.skill_id, skill.level); });
}

}

std::string Possessions() {
    const SystemParameters& own = PlayerData();
    const auto number = [](int id) { return std::to_string(id); };
    std::string text = fmt::format("gems {}+{} money {} exp {} rank {} title {} favourite {}", own.free_stone,
                                   own.paid_stone, own.currency, own.user.exp, own.user.rank,
                                   own.user.title_id, own.user.favorite_style_id);
    // A copy, because the next line removes entries and the client's own list must stay as it is.
    auto items = own.item;
    std::erase_if(items, [](auto& item) { return item.item_type == int(ItemType::TutorialFlag); });
    text += Sorted(items, [](auto& item) {
        return item.count == 0 ? "" : fmt::format("{}x{}", item.count, item.item_id);
    });
    for (auto* ids : {&own.title, &own.costume, &own.tutorial})
        text += Sorted(*ids, number);
    text += Sorted(own.style, [](auto& each) {
        return fmt::format("{}: {} {} {}{}", each.style_id, each.level, each.exp, each.awakening,
                           Levels(each.active_skill));
    });
    text += Sorted(own.character, [](auto& each) {
        return fmt::format("{}: {} {} {}{}", each.character_id, each.level, each.exp, each.migrate_num,
                           Levels(each.abilities));
    });
    text += Sorted(own.equipments, [](auto& piece) {
        return fmt::format("{}:{} {} {} {} {}", piece.instance_id, piece.equip_id, piece.level, piece.exp,
                           piece.level_release_num, piece.extra_ability_release_num);
    });
    text += Sorted(own.daily_quest, [](auto& group) {
        return fmt::format("{}:{}/{}", group.daily_quest_group_id, group.remaining_num, group.recover_num);
    });
    // The active food isn't part of `PlayerData`, but of the data of the current game.
    return text + Sorted(GameDataAccessor::instance()->game->field_buff_item_data_list,
                         [](auto& food) { return std::to_string(food.item_id); });
}
