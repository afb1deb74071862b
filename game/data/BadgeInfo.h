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

// These records hold the ids that the player has seen; all others are marked as new. The lists only grow, and
// are saved with every addition. For gachas, they also hold the days on which each was seen last.
struct GachaInfoBadgeInfo {
    std::vector<int> gacha_top_id_list, gacha_top_day_list;

    // The unseen films of the open gachas, in the order in which they are shown.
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

    // A gacha that takes tickets only counts if the player has one.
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
    // The unseen characters among those of the player, or among `rows`. With `any`, the list ends after the
    // first.
    std::vector<int> GetUnconfirmedCharacterIdList(bool any = false) const;
    std::vector<int> GetUnconfirmedCharacterIdList(const MasterRows<CharacterGalleryMasterData>& rows,
                                                   bool any = false) const;
    std::vector<int>
    GetUnconfirmedRelationshipChartIdList(const MasterRows<CharacterRelationshipChartMasterData>& rows,
                                          bool any = false) const;
    FIELDS(GalleryBadgeInfo, character_id_list, relationship_chart_id_list)
};

// The time sales that the player has seen. Only those that the server offers now are checked and marked.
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

    // Requests the server's badges, which are then in `BadgeParameters`. If the request fails, there are
    // none.
    static Task<ClientAPI::ResponseBadgeData> ConnectBadgeAPI();
    FIELDS(BadgeInfo, gacha_info, quest_list, daily_quest, gacha, gallery, time_sale)
};

struct BadgeParameters {
    // None until the save file was read.
    std::optional<BadgeInfo> info;
    // The badges in the server's latest replies: waiting presents, gachas, and friends.
    int present = 0;
    bool gachaMark = false, gachaFree = false, friend_ = false;
};

}
