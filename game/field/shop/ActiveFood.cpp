/*
 * Matches the player's running food effects to the HUD icons by effect type in each frame, and
 * shows an icon with its countdown only while its effect lasts.
 */
#include "game/field/shop/ActiveFood.h"

#include "game/data/GameClock.h"
#include "game/data/GameDataAccessor.h"
#include "game/field/main/MainUtility.h"
#include "game/field/shop/EffectIcon.h"

namespace solvane {

void ActiveFood::OnFrame() {
    const auto data = GameDataAccessor::instance();
    if (!data) return;
    const auto& eaten = data->game->field_buff_item_data_list;
    const bool is_used = MainUtility::DoesFoodWork();
    for (const auto& icon : icons) {
        const int64_t now = GameNowMilliseconds();
        const auto food = std::ranges::find(eaten, icon->effect_type, &FieldBuffItem::effect_type);
        // Being in the list isn't enough: once `effect_limit` is reached, the icon goes out.
        const bool works = is_used && food != eaten.end() && food->effect_limit > now;
        icon->object().SetActive(works);
        if (works) icon->time_limit->SetupTimer(food->effect_limit, now);
    }
}

}
