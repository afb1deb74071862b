/*
 * Turns a set of flags into a request for parts of the player's data, and writes those parts from
 * the reply into the shared SystemParameters. The flags of the request steer the reply as well, so
 * a part that wasn't asked for keeps its old value. Parts that need conversion, lookups in the
 * master data or merging have a helper function; the others are plain assignments. The helpers
 * rely on the order in which Success calls them, since the user's data may depend on the list of
 * styles.
 */
#include "game/net/api/UserInfoAPI.h"

#include "engine/core/Numbers.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/FieldRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/platform/PlayerCollection.h"
#include "game/quest/QuestUtility.h"
#include "game/ui/TipsType.h"

namespace solvane::ClientAPI {
namespace {

// Given to a player whose title ID arrives as -1.
constexpr int defaultTitle = 17000101;

// Used for the passive skills of characters and the active skills of styles. The order of the
// server's list is kept, and an empty list gives an empty result.
std::vector<SkillParameter> ToSkills(const std::vector<ClientAPI::UserInfo::SkillData>& skills) {
    std::vector<SkillParameter> converted;
    for (auto& skill : skills)
        converted.push_back({skill.skillId, skill.level});
    return converted;
}

// Rebuilds the whole list, so a character missing from the reply is dropped. The level isn't
// copied from the reply but looked up from the experience in the master data.
void SetCharacters(SystemParameters& system, const ResponceUserInfoData& reply) {
    system.character.clear();
    for (auto& data : reply.characterList)
        system.character.push_back(
            {.character_id = data.characterId,
             .level = MasterDataAccessor::instance()->GetCharacterCurrentLevel(data.exp),
             .exp = int(data.exp),
             .migrate_num = uint8_t(data.potential),
             .abilities = ToSkills(data.passiveSkillList)});
}

void SetStyles(SystemParameters& system, const ResponceUserInfoData& reply) {
    auto master = MasterDataAccessor::instance();
    system.style.clear();
    for (auto& data : reply.styleList) {
        auto row = master->GetStyleMaster(data.styleId);
        StyleParameter style(data.styleId, data.acquisitionDate);
        // The level depends on the rarity as well as on the experience. A style without a master
        // row is kept, and is treated as rarity 1 in this lookup.
        style.level = master->GetStyleGetLevel(data.exp, row ? row->rarity : 1);
        style.exp = data.exp;
        style.awakening = data.awakening;
        style.active_skill = ToSkills(data.activeSkillList);
        system.style.push_back(std::move(style));
    }
    // Has to wait until the list is complete, so that the bonuses are calculated from the new
    // levels and not from the old or half-filled list.
    GameDataAccessor::instance()->CalcStyleLevelBonusParameters();
}

void SetUser(SystemParameters& system, const ClientAPI::UserInfo::UserData& data) {
    UserParameter& user = system.user;
    user.user_name = data.userName;
    SystemUtility::SetPlayerExp(int(data.exp));
    user.friend_code = data.friendCode;
    // -1 means that the server has no title for the player. Any other value is taken as it is.
    user.title_id = data.titleId == -1 ? defaultTitle : data.titleId;
    user.comment = data.comment.empty() ? "よろしくお願いします。" : data.comment;
    // Needed when the server has no favorite style, which it reports as -1. Then the style
    // acquired first becomes the favorite: of styles from days 5, 3 and 9, the one from day 3. If
    // the player has no styles at all, the old favorite stays.
    auto earliest = std::ranges::min_element(system.style, {}, &StyleParameter::acquisition_date);
    if (data.favoriteStyleId != -1)
        user.favorite_style_id = data.favoriteStyleId;
    else if (earliest != system.style.end())
        user.favorite_style_id = earliest->style_id;
}

void SetItems(SystemParameters& system, const ResponceUserInfoData& reply) {
    system.item.clear();
    for (auto& data : reply.possessionItemList)
        system.item.push_back({data.itemType, data.itemId, data.itemNum});
    // Field buffs are kept in the `game` part of the data, not in `system`, but they come with the
    // items and are replaced along with them.
    auto& buffs = GameDataAccessor::instance()->game->field_buff_item_data_list;
    buffs.clear();
    // An entry is skipped without a warning if it has another item type or no row in the master
    // data. The row is needed because the effect type comes from there and not from the reply.
    for (auto& data : reply.buffItemList)
        if (data.itemType == int(ItemType::FieldShopItem))
            if (auto row = MasterDataAccessor::instance()->GetFieldBuffItemMasterData(data.itemId))
                buffs.push_back({data.itemId, row->effectType1, data.expiry});
}

void SetParties(SystemParameters& system, const ResponceUserInfoData& reply) {
    if (reply.partyList.empty()) throw Error("the player has no party");
    // The work is done on a copy that is moved back at the end, so an exception on the way leaves
    // the stored parties intact.
    auto parties = system.party;
    // The list can grow but never shrinks. With 3 stored parties and 5 in the reply there are 5
    // afterwards; with 5 stored and 3 in the reply there are still 5, and those the reply doesn't
    // name keep their contents.
    parties.resize(std::max(parties.size(), reply.partyList.size()));
    for (auto& party : reply.partyList) {
        // Party numbers are used directly as indexes, starting at 0. With 5 parties, 4 is the last
        // valid number, and a party numbered 5 is logged and skipped while the rest are still
        // applied.
        if (party.partyNum >= 0 && party.partyNum < int(parties.size()))
            parties[size_t(party.partyNum)].Set(party);
        else
            log::Warning("the server sent the invalid party number {}, as there are {} parties",
                         party.partyNum, parties.size());
    }
    const bool is_known = reply.currentPartyNum >= 0 && reply.currentPartyNum < int(parties.size());
    if (!is_known)
        log::Warning("the server selected the invalid party number {}, as there are {} parties",
                     reply.currentPartyNum, parties.size());
    // Index 0 always exists here, because the reply has at least one party and the list is at
    // least as long as the reply's.
    system.user.party_index = is_known ? reply.currentPartyNum : 0;
    system.party = std::move(parties);
}

void SetQuests(SystemParameters& system, const ResponceUserInfoData& reply) {
    const auto player = GameDataAccessor::instance();
    // Read before the quest lists are replaced, so it describes the mode the player was in when
    // the reply arrived.
    const bool is_free = player->IsFreemodeContenued() && player->IsFreeMode();
    system.quest_status.clear();
    for (auto& data : reply.questStatusList) {
        auto found = std::ranges::find(reply.battleChallengeStatusList, data.questId,
                                       &ClientAPI::BattleChallengeStatus::questId);
        // Only main quests have battle challenges. The server sends their status only after the quest's first
        // battle. Until then, the status of each challenge is 0.
        auto challenges =
            data.questType == int(QuestTypes::Main) && found != reply.battleChallengeStatusList.end()
                ? found->statusList
                : QuestUtility::CreateBattleChallengeStatusList(data.questId, QuestTypes(data.questType));
        system.quest_status.emplace_back(data.questId, data.questType, data.status, challenges);
    }
    // The server doesn't know the current event quests, so keep them.
    std::vector<CurrentQuestParameter> events;
    // Must happen before SetCurrentQuests, which puts the server's quests into the list. The saved
    // event quests are appended after it.
    std::ranges::copy_if(system.current_quest, std::back_inserter(events),
                         [](auto& quest) { return quest.questType == int(QuestTypes::Event); });
    QuestUtility::SetCurrentQuests(reply.currentQuestList);
    std::ranges::copy(events, std::back_inserter(system.current_quest));
    system.daily_quest.clear();
    // Stores the tries left today: with a maximum of 3 and 1 try used, that is 2. The subtraction
    // is done in 64 bits and then limited to the range of int, so extreme values can't overflow.
    for (auto& data : reply.dailyQuestUserInfo)
        system.daily_quest.push_back({data.groupId,
                                      SaturatingCast<int>(int64_t(data.tryMaxCnt) - data.tryCntDay),
                                      data.recoverCntDay});
    QuestUtility::CrateSubquestActivedList();
    // In free mode, the list of current quests must not contain story quests.
    if (is_free) player->CurrentQuestClearWithFreeMode();
}

void SetTutorials(SystemParameters& system, const ResponceUserInfoData& reply) {
    system.tutorial = reply.tutorialFlagList;
    // Asked after the new flags have been stored, so that the answer can take them into account.
    bool ended = GameDataAccessor::instance()->IsEndTutorial(TipsType::TutorialEnd);
    // The exchange sets the end flag and returns its old value. The game is therefore saved only
    // when the flag changes from false to true, not on each later fetch. While the tutorial is
    // still running, the exchange isn't evaluated and the flag stays unchanged.
    if (!ended || std::exchange(system.tutorial_data.is_tutorial_end, true)) return;
    if (auto save = SaveDataManager::instance()) save->Save();
}

}

// Sets every flag of the request, to true or false, so a second call replaces the first selection
// instead of adding to it.
void GetUserInfoAPI::SetRequestUserData(int flags) {
    RequestUserInfoData& ask = _requestParam;
    // The position in this array is the bit number in UserInfo, so the order must match the enum.
    // For example, flags of 20 are bits 2 and 4, which select getStyle and getPossessionItem.
    bool* const parts[] = {&ask.getUserData,       &ask.getCharacter, &ask.getStyle,     &ask.getEquip,
                           &ask.getPossessionItem, &ask.getCostume,   &ask.getTitle,     &ask.getStone,
                           &ask.getCurrency,       &ask.getParty,     &ask.getQuestInfo, &ask.getTutorialFlag,
                           &ask.getArena,          &ask.getCoopQuest, &ask.getPassport,  &ask.getDailyPack};
    for (size_t i = 0; i < std::size(parts); ++i)
        *parts[i] = flags >> i & 1;
    // Compared with the whole mask, because AdReward has two bits and shares one with DailyPack. A
    // plain test for nonzero would also be true for DailyPack alone.
    ask.getAdvertisement = (flags & AdReward) == AdReward;
}

void GetUserInfoAPI::Success(const ResponceUserInfoData& reply) {
    SystemParameters& system = *GameDataAccessor::instance()->system;
    // The reply can't show whether a list is empty or wasn't asked for, so the request decides.
    // Without these checks, a partial fetch would wipe the other parts.
    const RequestUserInfoData& asked = requestParam();
    // Parties come first: if they are invalid, this throws before the other data has changed.
    if (asked.getParty) SetParties(system, reply);
    if (asked.getCharacter) SetCharacters(system, reply);
    if (asked.getStyle) SetStyles(system, reply);
    // Comes after the styles, because SetUser may search them for a favorite.
    if (asked.getUserData) SetUser(system, reply.userData);
    if (asked.getEquip) {
        // The next call adds to the list, so without clearing it the old equipment would remain
        // beside the new.
        system.equipments.clear();
        SystemUtility::AddEquipments(reply.equipList);
    }
    if (asked.getPossessionItem) SetItems(system, reply);
    if (asked.getCostume) system.costume = reply.costumeList;
    if (asked.getTitle) system.title = reply.titleList;
    if (asked.getStone) {
        system.free_stone = reply.stone.freeStone;
        system.paid_stone = reply.stone.paidStone;
    }
    if (asked.getCurrency) system.currency = reply.currency;
    if (asked.getQuestInfo) SetQuests(system, reply);
    if (asked.getTutorialFlag) SetTutorials(system, reply);
    if (asked.getArena) {
        system.daily_create_ticket = reply.dailyCreateTicket;
        system.arena_ticket_infos = reply.ticketList;
    }
    if (asked.getCoopQuest) system.coop_quest_data = reply.coopQuest;
    if (asked.getPassport) system.user.passport_ = reply.passportList;
    if (asked.getDailyPack) system.user.daily_ = reply.dailyPackList;
}

}
