#include "content/field/Places.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

enum Who { Haru = 1001, Ren = 2001, Sora = 3001, Mio = 4001, Thug = 502, Leader = 503 };

constexpr float roof = 2 * parts::storey_height + 0.12f;

// What the banners of a chapter, an episode and a scene show.
const Photo motifs[] = {
    {"P01_on", "Field/Sakuramachi", {1.2f, 1.4f, 9.5f}, {-0.4f, 1.7f, 20}, {{Haru, {0.3f, 0, 13.2f}, 165}}},
    {"P01_E01",
     "Field/School",
     {2.5f, 1.3f, -26},
     {0, 1.6f, 0},
     {{Haru, {0.4f, 0, -20}, 10}, {Ren, {-0.9f, 0, -19}, 0}}},
    {"P01_E01_C01", "Field/Sakuramachi", {0.6f, 1.5f, 4}, {0, 1.4f, 10}, {{Haru, {-0.3f, 0, 6.4f}, 170}}},
    {"P01_E01_C02",
     "Field/Sakuramachi",
     {0, 1.2f, 24},
     {0, 1.2f, 36},
     {{Haru, {-1, 0, 28}, 0, "BattleIdle"},
      {Ren, {0.8f, 0, 28.6f}, 0, "BattleIdle"},
      {Thug, {-1.6f, 0, 33}, 180, "BattleIdle"},
      {Thug, {1.4f, 0, 33.5f}, 180, "BattleIdle"}}},
    {"P01_E02",
     "Field/School",
     {-24, roof + 1.2f, 18},
     {-26, roof + 1.3f, 26},
     {{Haru, {-24.6f, roof, 21.5f}, 0, "BattleIdle"}, {Leader, {-26, roof, 26}, 180, "BattleIdle"}}},
    {"P01_E02_C01",
     "Field/School",
     {-25.4f, roof + 1.3f, 23.4f},
     {-26, roof + 1.5f, 26},
     {{Leader, {-26, roof, 25.6f}, 170}}},
    {"P02_on", "Field/Harbour", {0.8f, 1.4f, -3}, {2.4f, 2.2f, 10}, {{Sora, {0.4f, 0, 1}, 170}}},
    {"P02_E01",
     "Field/Harbour",
     {-28, 1.6f, 27},
     {-10, 2, 27.5f},
     {{Haru, {-22, 0, 27.9f}, 90}, {Sora, {-22.4f, 0, 26.5f}, 90}}},
    {"P02_E01_C01", "Field/Harbour", {26.6f, 1.5f, 54.6f}, {26, 1.4f, 58}, {{Sora, {26, 0, 57.2f}, 190}}},
};

}

// The pictures from which `content/quest/banners/make.sh` makes the banners of the story's menu.
static const Exhibit storyBanners("story-banners", [](Gallery& gallery) { TakePhotos(gallery, motifs); });
