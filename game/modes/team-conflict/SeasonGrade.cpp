/*
 * Turns season points or a grade id into texts and an icon from the master data, and shows a place
 * in the season as a badge. `Of` finds the id for the points and leaves the rest to `WithId`.
 */
#include "game/modes/team-conflict/SeasonGrade.h"

#include "game/core/LocalizeManager.h"
#include "game/core/UIManager.h"
#include "game/data/master/StruggleRows.h"
#include "game/data/MasterDataAccessor.h"

namespace solvane {

static constexpr auto sprites = SpriteAtlasNameEnum::Icon_TeamConflict_SpriteAtlas;

SeasonGrade SeasonGrade::WithId(int gradeId) {
    const auto look = MasterDataAccessor::instance()->GetTeamStruggleGradeResourceMasterData(gradeId);
    // Without a row for its appearance, the grade keeps its id but has empty names and no icon.
    if (!look) return {gradeId};
    const auto texts = LocalizeManager::instance();
    return {gradeId, texts->GetLocalizedString("TeamStruggleSystem", look->gradeName),
            texts->GetLocalizedString("TeamStruggleSystem", look->rankName),
            UIManager::instance()->GetSprite(sprites, look->image_addressable_name)};
}

SeasonGrade SeasonGrade::Of(int point) {
    const auto grade = MasterDataAccessor::instance()->GetTeamStruggleGradeMasterData(point);
    // Points that match no grade give the default grade, whose id is 0.
    return grade ? WithId(grade->gradeId) : SeasonGrade();
}

void SeasonPlace::Show(int64_t place) {
    static constexpr const char* badges[] = {"PlaceIcon_First", "PlaceIcon_Second", "PlaceIcon_Third"};
    const bool is_first = place >= 1 && place <= int64_t(std::size(badges));
    _rankingImage->sprite =
        UIManager::instance()->GetSprite(sprites, is_first ? badges[place - 1] : "PlaceIcon_Other");
    // Place 2 shows the second badge without text, 7 shows "7" on the common badge, and 0 or less
    // shows "-" there.
    _ranking->text = is_first ? "" : place > 0 ? std::to_string(place) : "-";
}

}
