#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace solvane {

// The grade that belongs to a number of season points. Its icon is empty until
// `Icon_TeamConflict_SpriteAtlas` is loaded.
struct SeasonGrade {
    static SeasonGrade Of(int point);
    static SeasonGrade WithId(int gradeId);

    int gradeId = 0;
    std::string gradeName, rankName;
    Sprite icon;
};

// Shows a rank in the season: the first three have badges of their own, the others a badge with a number.
class SeasonPlace final : public Behaviour {
public:
    Ref<Image> _rankingImage;
    Ref<Label> _ranking;

    void Show(int64_t place);
};

}
