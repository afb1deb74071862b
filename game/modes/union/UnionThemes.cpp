/*
 * Turns master data, dates and points into what the union screens display. Displayed dates are
 * converted from Japanese to local time before their fields are read, so day, weekday and year all
 * belong to the player's time zone. The texts and the ring take their percentages from one
 * function, so both follow the same rule while no union has points.
 */
#include "game/modes/union/UnionThemes.h"

#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/DisplayNames.h"
#include "game/platform/TimeUtility.h"
#include "game/ui/ShowPicture.h"
#include "game/ui/StyleIcon.h"

#include <cmath>

namespace solvane {

void UnionLook::Show(int theme_id) const {
    const auto theme = MasterDataAccessor::instance()->GetUnionStruggleThemeResourceMasterData(theme_id);
    const auto color = SystemUtility::GetUnionColorData(theme_id);
    const auto show = [](const Ref<Image>& image, const std::string& address) {
        if (image) ShowPicture({}, address, image).Forget();
    };
    if (name) name->text = SystemUtility::GetUnionThemeName(theme);
    show(picture, theme ? theme->largeImageAddressableName : "");
    show(small_picture, theme ? theme->smallImageAddressableName : "");
    show(character, theme ? theme->sDChatacterAddressableName : "");
    show(back, color ? color->unionBGAddressableName : "");
    show(plate, color ? color->unionNameColorAddressableName : "");
    show(flag, color ? color->unionFlagAddressableName : "");
}

UnionStruggleParameter& UnionData() { return GameDataAccessor::instance()->system->union_struggle_data; }

static std::optional<DateTime> ReadLocalDate(const std::string& text) {
    const auto time = ReadDate(text);
    return time ? std::optional(SystemUtility::ConvertJapanTimeToLocalTime(*time)) : time;
}

static std::string TimeText(const std::optional<DateTime>& time, bool has_year) {
    if (!time) return "";
    return fmt::format("{}{}/{} ({}) {:02}:{:02}", has_year ? fmt::format("{}/", time->Year()) : "",
                       time->Month(), time->Day(), SystemUtility::GetUnionDayOfWeek(*time), time->Hour(),
                       time->Minute());
}

std::string UnionPeriodText(const std::string& from, const std::string& until) {
    const auto begin = ReadLocalDate(from), end = ReadLocalDate(until);
    // Compares the local years: 12/30 to 1/3 shows both years, 1/3 to 1/7 none. If a date can't be
    // read, its side stays empty and the other side has no year.
    const bool has_years = begin && end && begin->Year() != end->Year();
    return fmt::format("{} ～ {}", TimeText(begin, has_years), TimeText(end, has_years));
}

std::string NextUnionChoice(int event_id, int64_t now) {
    // Takes the first row whose date hasn't passed, so the rows must be in order of time for this
    // to be the next contest.
    for (const auto& period :
         MasterDataAccessor::instance()->GetUnionStruggleThemaPeriodMasterDatas(event_id))
        if (now <= ReadEpoch(period->intervalDate))
            return TimeText(ReadLocalDate(period->intervalDate), false);
    return "";
}

double UnionShare(int64_t points, int64_t total, size_t unions) {
    // Without points, four unions get 25 each. The test for no unions avoids a division by zero.
    if (total <= 0) return unions == 0 ? 0 : 100.0 / double(unions);
    return double(points) * 100 / double(total);
}

std::string UnionShareText(int64_t points, int64_t total, size_t unions) {
    // Halves round to the even number by default, so 12.5 gives 12%. The texts needn't add up to
    // 100: three equal unions show 33% each.
    return fmt::format("{:.0f}%", std::nearbyint(UnionShare(points, total, unions)));
}

std::vector<float> UnionPieces(const std::vector<int64_t>& points, int least_percent) {
    const int64_t total = std::accumulate(points.begin(), points.end(), int64_t(0));
    std::vector<float> pieces;
    float sum = 0;
    for (const int64_t own : points)
        sum +=
            pieces.emplace_back(std::max(float(UnionShare(own, total, points.size())), float(least_percent)));
    // The minimum can push the sum above 100, so divide only when all pieces are known. Points of
    // 0, 1 and 199 with a minimum of 1 give 1, 1 and 99.5; divided by 101.5, they become about
    // 0.01, 0.01 and 0.98.
    for (float& piece : pieces)
        piece /= sum;
    return pieces;
}

void ShowFavorite(const Ref<StyleIcon>& icon, int style_id) {
    constexpr int substitute = 100131004;
    const auto master = MasterDataAccessor::instance();
    auto style = master->GetStyleMaster(style_id);
    if (!style) style = master->GetStyleMaster(substitute);
    const auto& own = GameDataAccessor::instance()->system->style;
    // The last resort is the first style that the player owns. Without one, the icon gets null.
    if (!style && !own.empty()) style = master->GetStyleMaster(own.front().style_id);
    icon->SetData(nullptr, style);
    // Disable the icon's button, so that presses reach the control behind the icon.
    icon->SetButtonEnabled(false);
}

}
