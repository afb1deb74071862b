#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class StyleIcon;
struct UnionStruggleParameter;

// How a union is shown: by what its people like, somebody of them, and its colour. What a screen has no place
// for may be missing.
struct UnionLook {
    Ref<Label> name;
    Ref<Image> back, picture, small_picture, character, plate, flag;

    void Show(int theme_id) const;
};

// What the game knows of the event, and of the battle that is to come.
UnionStruggleParameter& UnionData();
// As the tables have it, in Japan's time: "1/5 (月) 09:05 ～ 1/7 (水) 23:00"; with years where they differ.
std::string UnionPeriodText(const std::string& from, const std::string& until);
// When the event's next contest lets players choose, in the same way; empty when there is none.
std::string NextUnionChoice(int event_id, int64_t now);
// In percent of all points; as long as nobody has any, everybody has the same.
double UnionShare(int64_t points, int64_t total, size_t unions);
std::string UnionShareText(int64_t points, int64_t total, size_t unions);
// Of the ring that shows them: together 1, and none too small to be seen.
std::vector<float> UnionPieces(const std::vector<int64_t>& points, int least_percent);
// Somebody whose favourite isn't known is shown with another style.
void ShowFavorite(const Ref<StyleIcon>& icon, int style_id);

}
