#pragma once

#include "engine/localisation/Format.h"
#include "game/data/MasterTable.h"
#include "game/net/api/GachaAPI.h"

namespace solvane {

struct GachaMasterData;

// Returns a text of the table "GachaMenu".
std::string GachaText(const std::string& key, TextArguments arguments = {});

enum class GachaPurchaseType { None, OnceADay, One, Ten };

// The draw that a button offers, and its price.
struct GachaPurchaseData {
    GachaPurchaseType gacha_purchase_type{};
    int gacha_id = 0, gacha_count = 0;
    // The price in gems, or in tickets if `is_use_ticket` is set.
    int cost = 0;
    bool is_use_paid_stone = false, is_use_ticket = false;
    int ticket_item_id = 0;
};

// A gacha that the player can draw from.
struct GachaInfo {
    MasterRow<GachaMasterData> gacha_master_data;
    // The number of draws that are left; negative if there is no limit.
    int remain_count = 0;
    int trade_point = 0;
    std::vector<PointChangeLineupData> change_lineup_list;
    bool is_use_once_a_day = false;
    // In milliseconds since 1970; 0 for a gacha that is always open.
    int64_t start_date = 0, end_date = 0;

    int Id() const;
    // Whether this is the tutorial's gacha, which has no price.
    bool IsTutorial() const;
    bool IsOver() const;
    // The period in which the gacha is open, such as "2026/12/01 15:00 ～ 2026/12/31 15:00". Empty if the
    // gacha shows no period.
    std::string Period() const;
    // Returns what a draw costs now. If the gacha takes both tickets and gems, tickets are used if the player
    // has enough of them.
    GachaPurchaseData GetGachaPurchaseData(GachaPurchaseType type) const;
    // `Offers` tells whether the gacha has this kind of draw at all, `Allows` whether the player has such
    // draws left.
    bool Offers(GachaPurchaseType type) const;
    bool Allows(GachaPurchaseType type) const;
};

// Returns the gachas to show to the player, in display order. In the tutorial this is only the tutorial's
// gacha.
std::vector<GachaInfo> OpenGachas(const std::vector<GachaData>& gachas, bool is_tutorial);

}
