/*
 * Makes a player's characters, styles and skills stronger in exchange for items. A handler looks
 * up what the player owns, checks the request, adds up a cost from the master tables, passes it to
 * Pay, and then changes the account and fills in the reply. The refusals thrown here all come
 * before Pay, and the changes after it, so a refused request costs nothing and leaves the account
 * as it was. Keep that order in new handlers. Characters and styles store experience rather than a
 * level, while skills store their level directly.
 */
#include "engine/core/Numbers.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/master/SkillRows.h"
#include "game/net/api/GrowthAPI.h"
#include "game/platform/GameDefine.h"
#include "localserver/Missions.h"
#include "localserver/QuestProgress.h"

namespace localserver {
namespace {

using namespace solvane;

using Cost = std::vector<solvane::ItemData>;

solvane::ItemData Money(int amount) { return {int(ItemType::Currency), GameDefine::ITEM_MONEY, amount}; }

// Returns a reference into the player's own list, so a change through it changes the account. The
// reference becomes invalid if the list grows, so don't keep it across code that could add a
// character.
UserInfo::CharacterData& CharacterOf(PlayerAccount& player, int characterId) {
    auto& list = player.info.characterList;
    auto found = std::ranges::find(list, characterId, &UserInfo::CharacterData::characterId);
    if (found == list.end())
        throw Refusal{"1002", fmt::format("the player has no character {}", characterId)};
    return *found;
}

// Like CharacterOf, returns a reference into the account. The lookup doubles as the check that the
// player owns the style named in a request.
UserInfo::StyleData& StyleOf(PlayerAccount& player, int styleId) {
    auto& list = player.info.styleList;
    auto found = std::ranges::find(list, styleId, &UserInfo::StyleData::styleId);
    if (found == list.end()) throw Refusal{"1002", fmt::format("the player has no style {}", styleId)};
    return *found;
}

// A missing row here means that the tables lack a style the player has. That isn't a bad request,
// hence an error code different from the one for things the player doesn't own.
const StyleMasterData& StyleRow(GameServer& server, const UserInfo::StyleData& style) {
    auto* row = server.Find<&StyleMasterData::style_id>("StyleMaster", style.styleId);
    if (!row) throw Refusal{"99990", fmt::format("there is no style {}", style.styleId)};
    return *row;
}

// Goes through StyleOf first, so a style that the player doesn't have is refused even if the
// player has its character.
UserInfo::CharacterData& CharacterOfStyle(GameServer& server, PlayerAccount& player, int styleId) {
    return CharacterOf(player, server.CharacterOfStyle(StyleOf(player, styleId).styleId));
}

// Appends to the cost and keeps what is already there, so callers can collect several conditions
// in one list. A condition without rows adds nothing.
void AddItems(GameServer& server, int conditionId, Cost& cost) {
    for (auto row : server.FindAll<&SkillItemMasterData::cond_id>("SkillItemMaster", conditionId))
        cost.push_back({row->item_type, row->item_id, row->item_num});
}

// The price of reaching this one level, not the sum up to it. A level without a row is free.
int AbilityMoney(GameServer& server, int level) {
    auto* row =
        server.Find<&AbilityLevelCurrencyMasterData::abilityLevel>("AbilityLevelCurrencyMaster", level);
    return row ? row->currency : 0;
}

// Checks the item but adds nothing: the callers do that after payment. Without the test for a
// positive number, a request with a negative one would lower the experience.
void AddExperience(const solvane::ItemData& item, int itemId) {
    if (item.itemId != itemId || item.itemNum <= 0) throw Refusal{"1002", "the item gives no experience"};
}

// The most experience that a style can have before its next awakening.
int64_t HighestExp(GameServer& server, const UserInfo::StyleData& style) {
    const uint8_t rarity = StyleRow(server, style).rarity;
    // If no row matches the style's awakening, the cap stays at level 1.
    int cap = 1;
    for (auto row : server.FindAll<&StyleAwakeningMasterData::rarity>("StyleAwakeningMaster", rarity))
        if (row->awakeningReleaseNum == style.awakening) cap = row->levelCap;
    for (auto row : server.FindAll<&StyleLevelMasterData::rarity>("StyleLevelMaster", rarity))
        if (row->level == cap) return row->exp;
    // With no row for the capped level the limit is 0, and as added experience is always positive,
    // the caller then refuses any increase.
    return 0;
}

// Releases one step of potential per request, and only at the maximum level.
void ReleasePotential(GameServer& server, PlayerAccount& player, int characterId,
                      ResponceCharacterPotential& reply) {
    UserInfo::CharacterData& character = CharacterOf(player, characterId);
    if (CharacterLevel(server, character.exp) < GameDefine::CHARACTER_MAX_LEVEL)
        throw Refusal{"1002", "the character has not reached the maximum level"};
    Cost cost;
    for (auto step :
         server.FindAll<&PotentialReleaseMasterData::character_id>("PotentialReleaseMaster", characterId)) {
        // Only the next step counts: a character with potential 2 pays for the rows of step 3.
        if (step->potential_release_num != character.potential + 1) continue;
        for (auto row : server.FindAll<&PotentialReleaseItemMasterData::potential_release_id>(
                 "PotentialReleaseItemMaster", step->potential_release_id))
            cost.push_back({row->item_type, row->item_id, row->item_num});
    }
    // An empty cost stands for "no further step", so a step in the tables needs at least one item
    // row to be reachable.
    if (cost.empty()) throw Refusal{"1002", "all potential is released"};
    reply.consumeItemList = player.Pay(cost);
    // The experience starts again from 0, so the level check above applies anew before the next
    // release.
    character.exp = 0;
    reply.potentialReleaseNum = ++character.potential;
}

// Each step of the awakening raises the style's active skills by a level.
void Awaken(GameServer& server, PlayerAccount& player, const RequestStylePotential& request,
            ResponceStylePotential& reply) {
    UserInfo::StyleData& style = StyleOf(player, request.styleId);
    int target = request.awakeningReleaseNum;
    // The target is the awakening to reach, not the number of steps to add. It must lie above the
    // present one.
    if (target <= style.awakening || target > GameDefine::LIMIT_BREAK_MAX)
        throw Refusal{"1002", "the style can't be awakened to this level"};
    // One request can skip steps and pays for each of them: going from 1 to 3 adds up the pieces
    // of steps 2 and 3.
    int pieces = 0;
    for (auto step : server.FindAll<&StyleAwakeningMasterData::rarity>("StyleAwakeningMaster",
                                                                       StyleRow(server, style).rarity))
        if (step->awakeningReleaseNum > style.awakening && step->awakeningReleaseNum <= target)
            pieces += step->pieceNum;
    // The pieces used are the style's own, whose item id is the style id.
    reply.consumeItemList = player.Pay({{int(ItemType::Piece), style.styleId, pieces}});
    reply.awakeningReleaseNum = style.awakening = uint8_t(target);
    for (SkillData& skill : style.activeSkillList) {
        skill.level = std::min(1 + target, GameDefine::SKILL_MAX_LEVEL);
        reply.skillList.push_back(skill);
    }
    // Comes last, when the account that Achieve receives already holds the new awakening.
    Achieve(server, player, reply, MissionCondition::Awakening);
}

void Learn(GameServer& server, PlayerAccount& player, const RequestPassiveSkillLearning& request,
           ResponcePassiveSkillLearning& reply) {
    // Abilities are stored with the character, so its styles share what was learned through one of
    // them. The style decides only which abilities are on offer, through its skill set.
    UserInfo::CharacterData& character = CharacterOfStyle(server, player, request.styleId);
    int set = StyleRow(server, StyleOf(player, request.styleId)).skill_set_id;
    auto rows = server.FindAll<&SkillSetMasterData::skillSetId>("SkillSetMaster", set);
    auto row = std::ranges::find_if(rows, [&](const auto& skill) {
        return skill->skillType == 2 && skill->skillId == request.passiveSkillId;
    });
    // Refuses an ability that isn't in the style's set, and one that the character already has,
    // which would otherwise be paid for and listed twice.
    if (row == rows.end() || std::ranges::find(character.passiveSkillList, request.passiveSkillId,
                                               &SkillData::skillId) != character.passiveSkillList.end())
        throw Refusal{"1002", "the ability can't be learned"};
    // Learning costs the money for level 1. Rows with condition type 2 also cost the items listed
    // under the condition value.
    Cost cost{Money(AbilityMoney(server, 1))};
    if ((*row)->condType == 2) AddItems(server, (*row)->condValue, cost);
    reply.consumeItemList = player.Pay(cost);
    reply.passiveSkillId = request.passiveSkillId;
    character.passiveSkillList.push_back({request.passiveSkillId, 1});
}

void RaiseSkill(GameServer& server, PlayerAccount& player, const RequestSkillUpgrade& request,
                ResponceSkillUpgrade& reply) {
    // Type 2 means the character's abilities, and any other value the style's active skills. Both
    // branches give a reference, so the new level is written straight to the account.
    auto& skills = request.skillType == 2 ? CharacterOfStyle(server, player, request.styleId).passiveSkillList
                                          : StyleOf(player, request.styleId).activeSkillList;
    auto skill = std::ranges::find(skills, request.skillId, &SkillData::skillId);
    if (skill == skills.end() || request.skillLevel <= skill->level ||
        request.skillLevel > GameDefine::SKILL_MAX_LEVEL)
        throw Refusal{"1002", "the skill can't be raised to this level"};
    Cost cost;
    // Adds up the price of every level passed: from level 2 to 5, the cost covers levels 3, 4 and
    // 5. The list can hold several money entries, one for each level.
    for (int level = skill->level + 1; level <= request.skillLevel; ++level) {
        cost.push_back(Money(AbilityMoney(server, level)));
        for (auto row : server.FindAll<&SkillLevelMasterData::skill_id>("SkillLevelMaster", request.skillId))
            if (row->level == level) AddItems(server, row->cond_id, cost);
    }
    reply.consumeItemList = player.Pay(cost);
    reply.skillType = request.skillType;
    reply.skillLevel = skill->level = request.skillLevel;
}

// The handlers capture the server by reference, so it has to outlive them.
const RequestHandlers growthHandlers([](GameServer& server) {
    // The lambdas take `auto&`, from which no types can be deduced, so request and reply types are
    // named here. For the plain functions below, their signatures supply them.
    server.AddPlayerHandler<RequestCharacterUpgrade, ResponceCharacterUpgrade>(
        "/character/addExp", [&server](PlayerAccount& player, auto& request, auto& reply) {
            AddExperience(request.addCharaExp, GameDefine::ITEM_CHARACTER_EXP);
            UserInfo::CharacterData& character = CharacterOf(player, request.charaId);
            reply.possessionCharaExp = player.Pay({request.addCharaExp}).front();
            reply.charaExp = character.exp += request.addCharaExp.itemNum;
            Achieve(server, player, reply, MissionCondition::CharacterLevel, 1,
                    CharacterLevel(server, character.exp));
        });
    server.AddPlayerHandler<RequestCharacterPotential, ResponceCharacterPotential>(
        "/character/releasePotential", [&server](PlayerAccount& player, auto& request, auto& reply) {
            ReleasePotential(server, player, request.charaId, reply);
        });
    server.AddPlayerHandler<RequestStyleUpgrade, ResponceStyleUpgrade>(
        "/style/addExp", [&server](PlayerAccount& player, auto& request, auto& reply) {
            AddExperience(request.addStyleExp, GameDefine::ITEM_STYLE_EXP);
            UserInfo::StyleData& style = StyleOf(player, request.styleId);
            // The limit itself can be reached: with a limit of 1000 and 900 points so far, 100
            // more are accepted and 101 refused.
            if (style.exp + request.addStyleExp.itemNum > HighestExp(server, style))
                throw Refusal{"1002", "the style can't be raised to this level"};
            // The money grows with the experience added: at a factor of 1.5, 100 points would cost
            // 150. It is rounded as item numbers are whole, and paid in the same call as the
            // experience item.
            float money = float(request.addStyleExp.itemNum) * GameDefine::STYLE_LEVELUP_MONEY_MAGNIFICATION;
            reply.consumeItemList = player.Pay({request.addStyleExp, Money(int(Round(money)))});
            reply.styleExp = style.exp += request.addStyleExp.itemNum;
        });
    server.AddPlayerHandler("/style/awakening", &Awaken);
    server.AddPlayerHandler("/skill/learnPassiveSkill", &Learn);
    server.AddPlayerHandler("/skill/levelUpSkill", &RaiseSkill);
});

}
}
