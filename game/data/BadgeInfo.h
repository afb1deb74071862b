#pragma once

#include "engine/async/Task.h"
#include "game/data/MasterTable.h"

namespace solvane {

namespace ClientAPI {
struct ResponseBadgeData;
}
struct CharacterGalleryMasterData;
struct CharacterRelationshipChartMasterData;
struct GachaTopMasterData;

// The records below contain the ids of the gachas, quests, characters and time sales that the player has
// seen. All others are marked as new. Ids are never removed, and each addition is saved at once. For each
// gacha, there is also the day on which the player saw it last.
struct GachaInfoBadgeInfo {
    std::vector<int> gacha_top_id_list, gacha_top_day_list;

    // Returns the pages of open gachas, in display order. Includes only pages with a video that starts by
    // itself and that the player hasn't seen ("confirmed") yet.
    MasterRows<GachaTopMasterData> GetUnconfirmedGachaTopMasterDataList() const;
    void AddConfirmedGachaTopId(int id);
    FIELDS(GachaInfoBadgeInfo, gacha_top_id_list, gacha_top_day_list)
};

struct QuestListBadgeInfo {
    std::vector<int> quest_id_list;

    bool Any() const;
    void AddConfirmed(int64_t id);
    FIELDS(QuestListBadgeInfo, quest_id_list)
};

struct DailyQuestBadgeInfo {
    std::vector<int> quest_id_list;

    bool Any() const;
    void AddConfirmed(int64_t id);
    FIELDS(DailyQuestBadgeInfo, quest_id_list)
};

struct GachaBadgeInfo {
    std::vector<int> gacha_id_list, gacha_day_list;

    // Whether there is an open gacha that the player hasn't seen yet. A gacha that costs tickets counts only
    // if the player has such a ticket.
    bool Any() const;
    void AddConfirmedGachaId(int id);
    FIELDS(GachaBadgeInfo, gacha_id_list, gacha_day_list)
};

struct GalleryBadgeInfo {
    std::vector<int> character_id_list;
    std::vector<int> relationship_chart_id_list;

    // The characters of whom the player owns a style.
    static MasterRows<CharacterGalleryMasterData> OwnedCharacters();
    void AddConfirmedCharacterId(int id);
    bool Any() const { return !GetUnconfirmedCharacterIdList(true).empty(); }
    // The characters that the player hasn't seen in the gallery yet, among the player's own characters or
    // among `rows`. With `any`, returns only the first.
    std::vector<int> GetUnconfirmedCharacterIdList(bool any = false) const;
    std::vector<int> GetUnconfirmedCharacterIdList(const MasterRows<CharacterGalleryMasterData>& rows,
                                                   bool any = false) const;
    std::vector<int>
    GetUnconfirmedRelationshipChartIdList(const MasterRows<CharacterRelationshipChartMasterData>& rows,
                                          bool any = false) const;
    FIELDS(GalleryBadgeInfo, character_id_list, relationship_chart_id_list)
};

// The time sales that the player has seen. `Any` returns whether the server now offers others, and
// `ConfirmAll` adds these to the list.
struct TimeSaleBadgeInfo {
    std::vector<int> time_sale_id_list;

    bool Any() const;
    void ConfirmAll();
    FIELDS(TimeSaleBadgeInfo, time_sale_id_list)
};

struct BadgeInfo {
    GachaInfoBadgeInfo gacha_info;
    QuestListBadgeInfo quest_list;
    DailyQuestBadgeInfo daily_quest;
    GachaBadgeInfo gacha;
    GalleryBadgeInfo gallery;
    TimeSaleBadgeInfo time_sale;

    // Requests the fields `present`, `gachaMark`, `gachaFree` and `friend_` of `BadgeParameters` from the
    // server. If the request fails, resets these fields to 0 and false.
    static Task<ClientAPI::ResponseBadgeData> ConnectBadgeAPI();
    FIELDS(BadgeInfo, gacha_info, quest_list, daily_quest, gacha, gallery, time_sale)
};

struct BadgeParameters {
    // Empty until the save file has been read.
    std::optional<BadgeInfo> info;
    // From the server's latest replies: the number of presents in the box, whether the player has tickets for
    // a gacha, whether a draw is free, and whether a friend request or a greeting waits for the player.
    int present = 0;
    bool gachaMark = false, gachaFree = false, friend_ = false;
};

}
