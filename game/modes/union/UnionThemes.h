#pragma once

#include "engine/assets/Assets.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "game/ui/CustomButton.h"

namespace solvane {

class StyleIcon;
struct UnionStruggleParameter;

// The parts of a screen that show a union: its name, its theme's pictures and its colours. Parts that the
// screen doesn't have are null.
struct UnionLook {
    Ref<Label> name;
    Ref<Image> back, picture, small_picture, character, plate, flag;

    void Show(int theme_id) const;
};

// The player's data of the union decisive battle, including both sides' teams for the next battle.
UnionStruggleParameter& UnionData();
// A period as text, such as "1/5 (月) 09:05 ～ 1/7 (水) 23:00". The arguments are dates from the master
// tables in Japanese time; the text is in local time. It contains the years only if they differ.
std::string UnionPeriodText(const std::string& from, const std::string& until);
// Returns the local time, such as "1/5 (月) 09:05", from which players can choose a union for the event's
// next contest. Empty if there is no next contest.
std::string NextUnionChoice(int event_id, int64_t now);
// A union's share of all points in percent. While no union has points, all have the same share.
double UnionShare(int64_t points, int64_t total, size_t unions);
std::string UnionShareText(int64_t points, int64_t total, size_t unions);
// The pieces of the ring that shows the unions' shares. They add up to 1, and none is too small to be seen.
std::vector<float> UnionPieces(const std::vector<int64_t>& points, int least_percent);
// Shows a player's favourite style, or a default style if the master data have no style `style_id`.
void ShowFavorite(const Ref<StyleIcon>& icon, int style_id);

}
