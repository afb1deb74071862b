/*
 * Defines the request, the reply and the class for fetching chosen parts of the player's data in
 * one call. The caller combines UserInfo values, SetRequestUserData turns them into the flags of
 * the request, and Success later reads the same flags to decide which fields of the reply to
 * apply.
 */
#pragma once

#include "game/net/api/ClientAPIBase.h"
#include "game/net/api/PlayerRecords.h"

// Fetches the player's data from the server.
namespace solvane::ClientAPI {

// Nothing is requested by default. A new part needs a flag here, a bit in UserInfo, an entry in
// SetRequestUserData and a branch in Success.
struct RequestUserInfoData : ApiRequestStructBase {
    bool getUserData = false, getCharacter = false, getStyle = false, getEquip = false,
         getPossessionItem = false, getCostume = false;
    bool getTitle = false, getStone = false, getCurrency = false, getParty = false, getQuestInfo = false,
         getTutorialFlag = false;
    bool getArena = false, getCoopQuest = false, getPassport = false, getDailyPack = false,
         getAdvertisement = false;
    DERIVED_FIELDS(RequestUserInfoData, ApiRequestStructBase, getUserData, getCharacter, getStyle, getEquip,
                   getPossessionItem, getCostume, getTitle, getStone, getCurrency, getParty, getQuestInfo,
                   getTutorialFlag, getArena, getCoopQuest, getPassport, getDailyPack, getAdvertisement)
};

struct IoQuestStatus {
    int questId = 0, questType = 0, status = 0;
    FIELDS(IoQuestStatus, questId, questType, status)
};

using CurrentQuestData = CurrentQuestDataAPI;

// Has the tries used and the maximum, not the tries left. SetQuests calculates those from the two.
struct DailyQuestUserInfo {
    int groupId = 0, tryCntDay = 0, recoverCntDay = 0, tryMaxCnt = 0, recoverMaxCnt = 0;
    FIELDS(DailyQuestUserInfo, groupId, tryCntDay, recoverCntDay, tryMaxCnt, recoverMaxCnt)
};

// Belongs to the quest status with the same quest ID. A main quest may lack an entry, in which
// case a fresh list is created for it.
struct BattleChallengeStatus {
    int questId = 0;
    std::vector<uint8_t> statusList;
    FIELDS(BattleChallengeStatus, questId, statusList)
};

// One reply type serves all selections. Nothing in it marks a part as present, so it has to be
// read together with the request.
struct ResponceUserInfoData : ApiResponseStructBase {
    UserInfo::UserData userData;
    std::vector<UserInfo::CharacterData> characterList;
    std::vector<UserInfo::StyleData> styleList;
    std::vector<UserInfo::EquipData> equipList;
    std::vector<UserInfo::ItemData> possessionItemList;
    std::vector<int> costumeList, titleList;
    UserInfo::StoneData stone;
    int currency = 0;
    // Must not be empty if parties were requested, or else Success throws.
    std::vector<UserInfo::PartyData> partyList;
    std::vector<UserInfo::IoItemExpiry> buffItemList;
    std::vector<IoQuestStatus> questStatusList;
    std::vector<CurrentQuestData> currentQuestList;
    std::vector<DailyQuestUserInfo> dailyQuestUserInfo;
    std::vector<BattleChallengeStatus> battleChallengeStatusList;
    std::vector<int> tutorialFlagList;
    bool dailyCreateTicket = false;
    std::vector<ArenaTicketInfo> ticketList;
    CoopQuestData coopQuest;
    // An index into the parties that starts at 0. An invalid number is logged and replaced by 0.
    int currentPartyNum = 0;
    std::vector<UserInfo::IoItemExpiry> passportList, dailyPackList;
    int watchLimit = 0;
    DERIVED_FIELDS(ResponceUserInfoData, ApiResponseStructBase, userData, characterList, styleList, equipList,
                   possessionItemList, costumeList, titleList, stone, currency, partyList, buffItemList,
                   questStatusList, currentQuestList, dailyQuestUserInfo, battleChallengeStatusList,
                   tutorialFlagList, dailyCreateTicket, ticketList, coopQuest, currentPartyNum, passportList,
                   dailyPackList, watchLimit)
};

class GetUserInfoAPI final : public ClientAPIBase<RequestUserInfoData, ResponceUserInfoData> {
public:
    // The parts of the player's data to request. `AdReward` includes the daily packs.
    enum UserInfo {
        // Each single part is one bit, and its position selects the entry in the array of
        // SetRequestUserData. Values can be combined with |.
        UserData = 1,
        Character = 2,
        Style = 4,
        Equip = 8,
        PossessionItem = 16,
        Costume = 32,
        Title = 64,
        Stone = 128,
        Currency = 256,
        Party = 512,
        Quest = 1024,
        Tutorial = 2048,
        Arena = 4096,
        CoopQuest = 8192,
        Passport = 16384,
        DailyPack = 32768,
        // Bits 15 and 16, that is 32768 + 65536. Bit 16 alone selects nothing.
        AdReward = 0x18000,
        // The lowest 17 bits, so it includes both bits of AdReward.
        All = 0x1FFFF
    };

    explicit GetUserInfoAPI(EndpointTraits traits = {}) : ClientAPIBase("/user/getInfo", traits) {}
    // Call this before sending, as a new request asks for no parts.
    void SetRequestUserData(int flags);

private:
    // Replaces the requested parts of the player's data.
    void Success(const ResponceUserInfoData& reply) override;
};

}
