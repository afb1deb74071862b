/*
 * Lays out one line of rich text per style type, each showing that type's extra ability with a
 * different mix of colour overrides.
 */
#include "game/core/LocalizeManager.h"
#include "game/data/master/CharacterRows.h"
#include "game/data/master/ItemRows.h"
#include "game/data/MasterDataAccessor.h"
#include "game/platform/SkillTexts.h"
#include "game/ui/CustomRichText.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

static const Exhibit abilityTexts("ability-texts", [](Gallery& gallery) {
    UseMasterContent({"ExtraAbilityMaster", "StatusEffectMaster"});
    gallery.game.Run(LocalizeManager::instance()->LoadStringTableAsync("Status_Effect"));
    for (int type = 0; type < int(StyleType::Max); ++type) {
        SceneObject& line = gallery.column->object().AddChild("Text");
        line.Add<Rect>().size = {900, 60};
        // Ability rows are numbered one above the enum, so type 0 reads row 1.
        auto ability = MasterDataAccessor::instance()->GetExtraAbilityMaster(type + 1);
        std::optional<Color> value, icon;
        // Odd types override the value colour and type 2 alone the icon colour; type 0 passes both
        // empty.
        if (type % 2) value = {1, 0.8f, 0.2f, 1};
        if (type == 2) icon = {1, 1, 1, 0.4f};
        line.Add<CustomRichText>().text =
            SystemUtility::GetExtraAbilityText(*ability, 3, StyleType(type), value, icon);
    }
});
