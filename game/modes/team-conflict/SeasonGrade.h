#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace solvane {

// What a season's points are worth. Its icon is empty until `Icon_TeamConflict_SpriteAtlas` is loaded.
struct SeasonGrade {
    static SeasonGrade Of(int point);
    static SeasonGrade WithId(int gradeId);

    int gradeId = 0;
    std::string gradeName, rankName;
    Sprite icon;
};

// Somebody's place in the season: the best three have a badge of their own, the others a number on theirs.
class SeasonPlace final : public Behaviour {
public:
    Ref<Image> _rankingImage;
    Ref<Label> _ranking;

    void Show(int64_t place);
};

}
