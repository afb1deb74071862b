#pragma once

#include "engine/core/Fields.h"

namespace solvane {

// What the player has seen already; the rest is marked as new. The lists only grow and are saved with every
// addition.
struct GachaInfoBadgeInfo {
    std::vector<int> gacha_top_id_list;
    FIELDS(GachaInfoBadgeInfo, gacha_top_id_list)
};

struct QuestListBadgeInfo {
    std::vector<int> quest_id_list;
    FIELDS(QuestListBadgeInfo, quest_id_list)
};

struct DailyQuestBadgeInfo {
    std::vector<int> quest_id_list;
    FIELDS(DailyQuestBadgeInfo, quest_id_list)
};

struct GachaBadgeInfo {
    std::vector<int> gacha_id_list;
    FIELDS(GachaBadgeInfo, gacha_id_list)
};

struct GalleryBadgeInfo {
    std::vector<int> character_id_list;
    std::vector<int> relationship_chart_id_list;
    FIELDS(GalleryBadgeInfo, character_id_list, relationship_chart_id_list)
};

struct BadgeInfo {
    GachaInfoBadgeInfo gacha_info;
    QuestListBadgeInfo quest_list;
    DailyQuestBadgeInfo daily_quest;
    GachaBadgeInfo gacha;
    GalleryBadgeInfo gallery;
    FIELDS(BadgeInfo, gacha_info, quest_list, daily_quest, gacha, gallery)
};

struct BadgeParameters {
    // None until the save file was read.
    std::optional<BadgeInfo> info;
};

}
