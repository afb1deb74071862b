/*
 * Decides what still counts as new by comparing the current master data and player data with the
 * lists of seen ids in the save file. The `Any` and `GetUnconfirmed…` methods only read these
 * lists, while the `AddConfirmed…` methods and `ConfirmAll` go through `MarkSeen`, which extends a
 * list and saves. Gachas and their pages use the variants with a second list of days, where an
 * entry belongs to the id at the same index. The badges that come from the server are separate and
 * are requested by `ConnectBadgeAPI`.
 */
#include "game/data/BadgeInfo.h"

#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ShopRows.h"
#include "game/data/master/StoryRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/data/SaveDataManager.h"
#include "game/net/api/ClientAPIManager.h"
#include "game/net/api/DailyLoginAPI.h"
#include "game/platform/ItemHoldings.h"

namespace solvane {
namespace {

bool IsSeen(const std::vector<int>& seen, int id) { return std::ranges::find(seen, id) != seen.end(); }

// An id that is already in the list returns early, so repeated calls neither add duplicates nor
// write the save file again.
void MarkSeen(std::vector<int>& seen, int id) {
    if (IsSeen(seen, id)) return;
    seen.push_back(id);
    SaveDataManager::instance()->Save();
}

// Counts whole days, so that all times within one day compare as equal: 36 hours are 129,600,000
// ms and give day 1.
int DayOf(DateTime time) {
    constexpr int64_t day = 24 * 60 * 60 * 1000;
    return int(time.UnixMilliseconds() / day);
}

// Whether the player has seen a gacha since it opened. A gacha that opens again keeps its id, but counts as
// new. `days` contains the day on which each gacha in `seen` was seen last. It is empty in older save files.
bool IsSeen(const std::vector<int>& seen, const std::vector<int>& days, int id, DateTime opened) {
    // An unknown id gives `seen.size()`, and an id from an older save file can have an index
    // without a day. The check against `days.size()` covers both, and they count as new. A gacha
    // seen on day 100 that opens again on day 120 is new too, as 100 is less than 120. Seeing it
    // on the opening day itself is enough.
    const auto place = size_t(std::ranges::find(seen, id) - seen.begin());
    return place < days.size() && days[place] >= DayOf(opened);
}

void MarkSeen(std::vector<int>& seen, std::vector<int>& days, int id) {
    const auto place = size_t(std::ranges::find(seen, id) - seen.begin());
    const bool is_first = place == seen.size();
    if (is_first) seen.push_back(id);
    // Gives each id a day before `days[place]` is used. Ids from an older save file get day 0, so
    // they stay new until they are marked again.
    days.resize(seen.size());
    const int today = DayOf(JapanNow());
    // The day is updated for known ids too, as this is what marks a reopened gacha as seen.
    // Marking the same id again on the same day doesn't save.
    if (std::exchange(days[place], today) != today || is_first) SaveDataManager::instance()->Save();
}

// Keeps the order of `rows`. `id` is a pointer to the member that contains the id, so one template
// serves different kinds of rows. With `any`, the search stops at the first hit, which is enough
// to decide whether a badge is shown.
template <class Row, class Id>
std::vector<int> Unseen(const MasterRows<Row>& rows, Id id, const std::vector<int>& seen, bool any) {
    std::vector<int> unseen;
    for (const MasterRow<Row>& row : rows) {
        if (IsSeen(seen, std::invoke(id, *row))) continue;
        unseen.push_back(std::invoke(id, *row));
        if (any) break;
    }
    return unseen;
}

}

// Sorts the gachas first and then the pages within each, so the pages of one gacha stay together.
// A page is compared with the opening day of its gacha, so reopening a gacha also makes pages new
// that were last seen before that day.
MasterRows<GachaTopMasterData> GachaInfoBadgeInfo::GetUnconfirmedGachaTopMasterDataList() const {
    auto master = MasterDataAccessor::instance();
    MasterRows<GachaTopMasterData> unseen;
    auto gachas = master->GetGachaMasterDataByDate();
    gachas.SortBy<&GachaMasterData::display_order>();
    for (auto gacha : gachas) {
        auto pages = master->GetGachaTopMaster(gacha->gacha_id);
        pages.SortBy<&GachaTopMasterData::display_order>();
        for (auto page : pages)
            if (page->background_type == GachaTopMasterData::BackgroundType::Video &&
                page->is_movie_auto_play &&
                !IsSeen(gacha_top_id_list, gacha_top_day_list, page->gacha_top_id, gacha->open_date))
                unseen.push_back(page);
    }
    return unseen;
}

void GachaInfoBadgeInfo::AddConfirmedGachaTopId(int id) {
    MarkSeen(gacha_top_id_list, gacha_top_day_list, id);
}

bool QuestListBadgeInfo::Any() const {
    return std::ranges::any_of(GameDataAccessor::instance()->system->subquest_actived_list,
                               [&](auto& quest) { return !IsSeen(quest_id_list, quest.sub_quest_id); });
}

void QuestListBadgeInfo::AddConfirmed(int64_t id) { MarkSeen(quest_id_list, int(id)); }

bool DailyQuestBadgeInfo::Any() const {
    return std::ranges::any_of(GameDataAccessor::instance()->system->quest_status, [&](auto& quest) {
        return quest.questType == int(QuestTypes::Daily) && !IsSeen(quest_id_list, quest.questId);
    });
}

void DailyQuestBadgeInfo::AddConfirmed(int64_t id) { MarkSeen(quest_id_list, int(id)); }

bool GachaBadgeInfo::Any() const {
    auto counts = [](const GachaMasterData& gacha) {
        return gacha.gacha_type != int(GachaMasterData::GachaType::Ticket) ||
               SystemUtility::GetItemNum(gacha.need_item_id) != 0;
    };
    return std::ranges::any_of(MasterDataAccessor::instance()->GetGachaMasterDataByDate(),
                               [&](const auto& gacha) {
                                   return counts(*gacha) && !IsSeen(gacha_id_list, gacha_day_list,
                                                                    gacha->gacha_id, gacha->open_date);
                               });
}

// These lists are separate from those in `GachaInfoBadgeInfo`: marking a gacha here doesn't mark
// its pages, nor the other way round.
void GachaBadgeInfo::AddConfirmedGachaId(int id) { MarkSeen(gacha_id_list, gacha_day_list, id); }

bool TimeSaleBadgeInfo::Any() const {
    return std::ranges::any_of(GameDataAccessor::instance()->system->user.time_sale_list_,
                               [&](int sale) { return !IsSeen(time_sale_id_list, sale); });
}

// Marks only what is on offer at this moment. `Any` then returns false until a sale with an unseen
// id appears in the list.
void TimeSaleBadgeInfo::ConfirmAll() {
    for (const int sale : GameDataAccessor::instance()->system->user.time_sale_list_)
        MarkSeen(time_sale_id_list, sale);
}

MasterRows<CharacterGalleryMasterData> GalleryBadgeInfo::OwnedCharacters() {
    auto master = MasterDataAccessor::instance();
    MasterRows<CharacterGalleryMasterData> rows;
    std::set<int> met;
    for (const StyleParameter& owned : GameDataAccessor::instance()->system->style) {
        auto style = master->GetStyleMaster(owned.style_id);
        // Several styles can belong to one character. `insert` reports false for a repeated id, so
        // styles of the characters 5, 5 and 8 give one row each for 5 and 8, in the order of the
        // first style.
        if (!style || !met.insert(style->another_character_id()).second) continue;
        if (auto row = master->GetCharacterGalleryMaster(style->another_character_id())) rows.push_back(row);
    }
    return rows;
}

// Collects the owned characters anew on each call. A caller that already has the rows can pass
// them to the overload below.
std::vector<int> GalleryBadgeInfo::GetUnconfirmedCharacterIdList(bool any) const {
    return GetUnconfirmedCharacterIdList(OwnedCharacters(), any);
}

void GalleryBadgeInfo::AddConfirmedCharacterId(int id) { MarkSeen(character_id_list, id); }

std::vector<int>
GalleryBadgeInfo::GetUnconfirmedCharacterIdList(const MasterRows<CharacterGalleryMasterData>& rows,
                                                bool any) const {
    return Unseen(rows, &CharacterGalleryMasterData::another_character_id, character_id_list, any);
}

std::vector<int> GalleryBadgeInfo::GetUnconfirmedRelationshipChartIdList(
    const MasterRows<CharacterRelationshipChartMasterData>& rows, bool any) const {
    return Unseen(rows, &CharacterRelationshipChartMasterData::character_relationship_chart_id,
                  relationship_chart_id_list, any);
}

Task<ClientAPI::ResponseBadgeData> BadgeInfo::ConnectBadgeAPI() {
    auto api = std::make_shared<ClientAPI::BadgeAPI>();
    if (co_await ClientAPI::ClientAPIManager::instance()->SendRequest(api, true)) co_return *api->response();
    BadgeParameters& badge = *GameDataAccessor::instance()->badge;
    // Names only `info`, so the other fields return to their defaults. `info` must be carried
    // over, because it contains the player's lists of seen ids, which have nothing to do with the
    // failed request.
    badge = {.info = badge.info};
    co_return {};
}

}
