#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "game/adventure/player/MainCameraPositionTracking.h"
#include "game/data/GameClock.h"
#include "game/platform/SceneHelpers.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

const Photo homePictures[] = {
    {"Birthday_1",
     photoTown,
     {0.2f, 1.35f, 10.5f},
     {0, 1.2f, 14},
     {{Haru, {0, 0, 14}, 180, "Cheer"},
      {Ren, {-1.1f, 0, 14.6f}, 170, "Wave"},
      {Sora, {1.1f, 0, 14.7f}, 195, "Eager"},
      {Mio, {2, 0, 15.4f}, 200, "Wave", 0.4f}}},
    {"Birthday_2",
     photoTown,
     {0.2f, 1.4f, 10.5f},
     {0, 1.25f, 14},
     {{Ren, {0, 0, 14}, 180, "Cheer"},
      {Haru, {1.1f, 0, 14.6f}, 195, "Wave"},
      {Sora, {-1.1f, 0, 14.7f}, 170, "Eager"},
      {Mio, {2, 0, 15.4f}, 200, "Wave", 0.4f}},
     30,
     false,
     {2026, 8, 8, 12}},
    {"Birthday_3",
     photoSchool,
     {0, 1.3f, -26.4f},
     {0.2f, 1.2f, -20},
     {{Sora, {0.2f, 0, -23}, 180, "Eager"},
      {Haru, {1.3f, 0, -22.4f}, 195, "Cheer"},
      {Ren, {-0.9f, 0, -22.3f}, 170, "Wave"},
      {Mio, {2.2f, 0, -21.6f}, 200, "Wave", 0.4f}}},
    {"Birthday_4",
     photoHarbour,
     {-5, 1.4f, 31},
     {-3.4f, 1.25f, 34.6f},
     {{Mio, {-3.4f, 0, 34.6f}, 200, "Wave"},
      {Haru, {-2.3f, 0, 35}, 210, "Cheer"},
      {Sora, {-4.5f, 0, 35.4f}, 190, "Eager"},
      {Ren, {-1.3f, 0, 35.8f}, 215, "Wave", 0.4f}},
     30,
     false,
     {2026, 12, 24, 12}},
    {"EventBanner_1",
     photoTown,
     {0, 1.3f, 24},
     {0.6f, 1.2f, 36},
     {{Haru, {0.6f, 0, 29}, 180, "Cheer"}, {Mio, {2, 0, 29.6f}, 190, "Wave"}}},
    {"EventBanner_2",
     photoSchool,
     {0, 1.2f, -27},
     {1, 1.3f, -10},
     {{Ren, {0.6f, 0, -22}, 200, "BattleIdle"}, {Boss, {2.2f, 0, -21.6f}, 190, "Taunt"}}},
    {"EventBanner_3",
     photoHarbour,
     {4, 1.4f, 46},
     {6.4f, 1.4f, 60},
     {{Sora, {5.8f, 0, 50.4f}, 190, "Point"}}},
    {"EventBanner_601",
     photoTown,
     {0, 1.1f, 24},
     {0.6f, 1.2f, 36},
     {{Haru, {0.6f, 0, 28.6f}, 190, "BattleIdle"},
      {Ren, {1.7f, 0, 29.2f}, 190, "BattleIdle", 0.2f},
      {Sora, {2.8f, 0, 29.8f}, 190, "BattleIdle", 0.7f}}},
    {"EventBanner_602",
     photoSchool,
     {0, 1.3f, -28},
     {1, 1.3f, -10},
     {{Mio, {0.4f, 0, -23}, 190, "Kick1"}, {Bully, {1.9f, 0, -22.4f}, 260, "FlinchHeavy"}}},
    {"Banner_Info_1", photoSchool, {0, 1.3f, -28}, {-1, 1.4f, -10}, {{Sora, {1.4f, 0, -23.4f}, 190, "Wave"}}},
    {"Banner_Help_1", photoTown, {0, 1.4f, 4}, {0.8f, 1.3f, 14}, {{Haru, {1.2f, 0, 8}, 190, "Explain"}}},
    {"Banner_Url_1", photoHarbour, {-6, 1.8f, 30}, {6, 1.6f, 60}, {{Mio, {-3.4f, 0, 34.6f}, 200, "Look"}}},
    {"GachaBanner_1",
     photoTown,
     {-0.2f, 1.3f, 4},
     {0.8f, 1.2f, 14},
     {{Ren, {0.5f, 0, 8.4f}, 190, "Taunt"},
      {Sora, {1.5f, 0, 8.8f}, 190, "Wave"},
      {Mio, {2.5f, 0, 9.2f}, 200}}},
};

// Backgrounds of gachas. The gacha menu covers their upper corners and their lower part. So all heads are
// below the logo, or between the logo and the buttons to its right. The character on the name plate stands
// behind the plate, with both hands above it. The tutorial shows Sora's picture without the list of banners,
// so that the logo reaches further into the picture.
const Photo gachaPictures[] = {
    {"GachaTop_4001",
     photoSchool,
     {-2.5f, 0.95f, -24.5f},
     {-1.14f, 1.04f, -22.15f},
     {{Mio, {-0.9f, 0, -22.3f}, 216, "HomeProud01_lp"}},
     33,
     true},
    {"GachaTop_2001",
     photoSchool,
     {1, 1.3f, -28.5f},
     {0.94f, 0.97f, -25},
     {{Ren, {1.3f, 0, -25}, 187, "Taunt"}},
     34,
     true},
    {"GachaTop_3001",
     photoTown,
     {0, 1.35f, 24.7f},
     {-1.29f, 1.16f, 27.47f},
     {{Sora, {-0.98f, 0, 27.6f}, 155, "Give"}},
     34,
     true},
    {"GachaTop_Ticket",
     photoTown,
     {0, 1.4f, 24.7f},
     {2.8f, 1.32f, 26.45f},
     {{Haru, {2.71f, 0, 26.59f}, 238, "Cheer"}, {Sora, {3.08f, 0, 26}, 246, "Wave"}},
     34,
     true},
    {"GachaTop_Both",
     photoSchool,
     {0, 0.6f, -28},
     {0, 0.91f, -24.5f},
     {{HaruInWinter, {0.36f, 0, -24.5f}, 185, "BattleIdle"},
      {Mio, {-1.3f, 0, -21.9f}, 172, "BattleIdle", 0.3f}},
     34},
    {"GachaTop_Steps",
     photoTown,
     {0.32f, 1.3f, 17},
     {0.32f, 1.3f, 22},
     {{Ren, {0.27f, 0, 22.2f}, 180, "Cheer"},
      {Haru, {0.85f, 0, 21.9f}, 187, "Cheer", 0.3f},
      {Sora, {1.4f, 0, 22}, 195, "Cheer", 0.7f},
      {Mio, {1.95f, 0, 22.3f}, 200, "Wave"}},
     34,
     true},
};

// Backgrounds of the party menu and of the login bonus. The characters stand where the window of the login
// bonus doesn't cover them.
const Photo loginBackgrounds[] = {
    {"PartyMenu", photoSchool, {0, 1.2f, -30}, {0, 3.6f, -10}, {}, 45},
    {"LoginBonus_00", photoTown, {0, 1.5f, 41}, {0, 3.4f, 52}, {}, 45},
    {"LoginBonus_02",
     photoTown,
     {-3.4f, 1.25f, 39.2f},
     {-6.6f, 1.13f, 39.2f},
     {{Ren, {-6.7f, 0, 38.1f}, 95, "Eager"},
      {Haru, {-6.5f, 0, 38.85f}, 90, "Cheer"},
      {Sora, {-6.5f, 0, 39.6f}, 90, "Wave"},
      {Mio, {-6.7f, 0, 40.35f}, 80}},
     30,
     true},
    {"LoginBonus_03",
     photoTown,
     {0, 1.35f, 14},
     {0, 1.15f, 17.2f},
     {{Haru, {-1.05f, 0, 17.2f}, 165, "Wave"}, {Sora, {-0.4f, 0, 17.5f}, 175, "Wave", 0.4f}},
     30,
     true},
    {"LoginBonus_04",
     photoSchool,
     {0, 1.3f, -28},
     {0, 1.1f, -24.8f},
     {{Haru, {-0.85f, 0, -24.8f}, 170, "Wave"},
      {Ren, {0, 0, -24.6f}, 180, "Cheer"},
      {Mio, {0.85f, 0, -24.8f}, 190}},
     30,
     true},
};

const Photo coopPictures[] = {
    {"Chara_601",
     photoHarbour,
     {4, 1.2f, 46},
     {4.6f, 1.2f, 60},
     {{Mio, {2.5f, 0, 51.2f}, 130, "BattleIdle"},
      {Haru, {1.7f, 0, 52.6f}, 140, "BattleIdle", 0.4f},
      {Boss, {4.15f, 0, 50.8f}, 235, "BattleIdle"},
      {Bully, {6.1f, 0, 52.4f}, 230, "Taunt"}}},
    {"Chara_602",
     photoTown,
     {0, 1.15f, 24},
     {0.2f, 1.2f, 36},
     {{Haru, {-1.25f, 0, 29.4f}, 120, "BattleIdle"},
      {Ren, {-2.2f, 0, 30.4f}, 130, "BattleIdle", 0.3f},
      {Sora, {-0.5f, 0, 30.9f}, 150, "BattleIdle", 0.7f},
      {Boss, {1.6f, 0, 29.8f}, 230, "Taunt"}}},
    {"Appeal_601",
     photoHarbour,
     {4, 1.3f, 46},
     {5.2f, 1.2f, 50},
     {{Mio, {4.3f, 0, 50}, 165, "Eager"}, {Ren, {5.3f, 0, 50.1f}, 190, "Cheer"}},
     30,
     true},
    {"Appeal_602",
     photoTown,
     {0, 1.3f, 14},
     {0, 1.2f, 17.2f},
     {{Haru, {-0.8f, 0, 17.4f}, 165, "Cheer"},
      {Ren, {0, 0, 17.3f}, 180, "Cheer", 0.3f},
      {Sora, {0.8f, 0, 17.4f}, 195, "Cheer", 0.6f}},
     30,
     true},
    {"Bg_01", photoTown, {0, 1.5f, 24}, {0, 3, 40}, {}, 45},
    {"Bg_02", photoHarbour, {4, 1.5f, 40}, {6, 3, 60}, {}, 45},
};

// Photos for the marathon events: enemies and backgrounds.
const Photo marathonPictures[] = {
    {"Chara_501",
     photoTown,
     {0, 1.35f, 24},
     {0, 1.05f, 29},
     {{501, {0, 0, 28.6f}, 170, "Taunt"}, {501, {0.9f, 0, 30.6f}, 200, "BattleIdle", 0.3f}}},
    {"Chara_502",
     photoHarbour,
     {1, 1.3f, 46},
     {1, 1.05f, 51},
     {{Bully, {1, 0, 50.6f}, 175, "BattleIdle"}, {501, {0.1f, 0, 52.4f}, 160, "Taunt", 0.6f}}},
    {"Chara_503",
     photoTown,
     {0, 1.1f, 24},
     {0, 1.15f, 29},
     {{Boss, {0, 0, 28.6f}, 185, "Taunt"},
      {Bully, {-0.9f, 0, 30.8f}, 165, "BattleIdle"},
      {Bully, {1, 0, 31}, 200, "BattleIdle", 0.4f}}},
    {"Bg_1", photoTown, {0, 1.5f, 41}, {0, 3.2f, 52}, {}, 45},
    {"Bg_2", photoHarbour, {4, 1.5f, 40}, {6, 3, 60}, {}, 45},
};

// Backgrounds for the menu of a team-conflict season: the harbour with two teams, and without people.
const Photo seasonPictures[] = {
    {"Bg",
     photoHarbour,
     {4, 1.7f, 41},
     {4, 1.9f, 52},
     {{Ren, {1.9f, 0, 49.4f}, 100, "BattleIdle"},
      {Haru, {1.1f, 0, 50.4f}, 105, "BattleIdle", 0.3f},
      {Mio, {0.5f, 0, 49.2f}, 100, "BattleIdle", 0.7f},
      {Sora, {-0.3f, 0, 50.6f}, 110, "Taunt"},
      {Boss, {6.1f, 0, 49.4f}, 260, "Taunt"},
      {Bully, {7, 0, 50.4f}, 255, "BattleIdle", 0.2f},
      {501, {7.8f, 0, 49.2f}, 260, "BattleIdle", 0.6f},
      {Bully, {8.7f, 0, 50.6f}, 250, "BattleIdle", 0.8f}},
     42},
    {"Versus", photoHarbour, {4, 1.6f, 44}, {4, 3.4f, 60}, {}, 50},
};

// A member of each union, and the place where the unions meet.
const Photo unionPictures[] = {
    {"Chara_101",
     photoTown,
     {0, 1.35f, 11.9f},
     {0, 1.12f, 14.2f},
     {{Haru, {0, 0, 14.2f}, 178, "Cheer"}},
     30,
     true},
    {"Chara_201",
     photoSchool,
     {1, 1.35f, -27.1f},
     {1, 1.12f, -24.8f},
     {{Ren, {1, 0, -24.8f}, 185, "Taunt"}},
     30},
    {"Chara_301", photoTown, {0, 1.35f, 24.7f}, {0, 1.08f, 27}, {{Sora, {0, 0, 27}, 182, "Cheer"}}, 30, true},
    {"Chara_401",
     photoHarbour,
     {-5.8f, 1.35f, 31.7f},
     {-5.7f, 1.1f, 34},
     {{Mio, {-5.7f, 0, 34}, 182, "Wave"}},
     30,
     true},
    {"Bg", photoSchool, {3, 1.6f, -28}, {-4, 2.8f, -8}, {}, 50},
};

// Pictures of memory souls, named after their ids.
const Photo memories[] = {
    {"102101",
     photoSchool,
     {-27, 8.6f, 16.6f},
     {-28.6f, 8.5f, 13.8f},
     {{Haru, {-27.85f, 7.32f, 13.5f}, 15, "Cheer"},
      {Ren, {-28.7f, 7.32f, 13.7f}, 30, "Wave"},
      {Sora, {-29.2f, 7.32f, 14.3f}, 45, "Eager"}},
     28,
     true,
     {2026, 4, 1, 17}},
    {"102103",
     photoSchool,
     {1, 1.3f, -28},
     {1, 1.15f, -24.8f},
     {{Ren, {0.5f, 0, -24.8f}, 130, "Taunt"}, {Haru, {1.5f, 0, -24.8f}, 230, "Explain"}},
     28},
    {"102104",
     photoTown,
     {0, 1.3f, 20},
     {-0.3f, 1.15f, 16},
     {{Mio, {0.4f, 0, 16}, -5}, {Sora, {-0.7f, 0, 15.7f}, 20, "Explain"}},
     28,
     true,
     {2026, 4, 1, 17}},
    {"102105",
     photoHarbour,
     {4, 1.3f, 46},
     {5.2f, 1.15f, 50},
     {{Ren, {4.5f, 0, 50}, 110, "Punch1"}, {Boss, {5.7f, 0, 50.2f}, 270, "BattleIdle"}},
     30},
    {"102106",
     photoTown,
     {-2.8f, 1.3f, 39.2f},
     {-6.3f, 1.4f, 39.2f},
     {{Mio, {-6.3f, 0, 38.7f}, 90, "Cheer"}, {Haru, {-6.2f, 0, 39.7f}, 90, "Eager"}},
     29,
     true,
     {2026, 8, 1, 19}},
    {"102107",
     photoTown,
     {0, 1.25f, 14},
     {0, 1.2f, 17.2f},
     {{Haru, {-0.9f, 0, 17.3f}, 165, "Cheer"},
      {Ren, {0, 0, 17.2f}, 180, "Cheer"},
      {Mio, {0.9f, 0, 17.3f}, 195, "Cheer"}},
     30,
     true},
};

}

// `content/home/make.sh` makes the home's advertisements and the pictures for birthdays from these photos.
static const Exhibit homeArt("home-pictures", [](Gallery& gallery) { TakePhotos(gallery, homePictures); });
// `content/home/make.sh` makes the gachas' pictures and banners from these photos.
static const Exhibit gachaArt("gacha-pictures", [](Gallery& gallery) { TakePhotos(gallery, gachaPictures); });
static const Exhibit loginArt("login-pictures",
                              [](Gallery& gallery) { TakePhotos(gallery, loginBackgrounds); });
// Photos from which `content/multiplay/make.sh` makes the pictures of the co-op lobby.
static const Exhibit coopArt("coop-pictures", [](Gallery& gallery) { TakePhotos(gallery, coopPictures); });
// Photos from which `content/event/make.sh` makes the pictures of the marathon events.
static const Exhibit marathonArt("marathon-pictures",
                                 [](Gallery& gallery) { TakePhotos(gallery, marathonPictures); });
// Photos from which `content/event/make.sh` makes the backgrounds of the team conflict's menu.
static const Exhibit seasonArt("season-pictures",
                               [](Gallery& gallery) { TakePhotos(gallery, seasonPictures); });
// Photos from which `content/event/union.sh` makes the pictures of the unions.
static const Exhibit unionArt("union-pictures", [](Gallery& gallery) {
    SetFixedGameTime(FromJapanTime({2026, 5, 10, 13}));
    TakePhotos(gallery, unionPictures);
    SetFixedGameTime({});
});
// `content/equipment/make.sh` makes the pictures of memory souls from these photos.
static const Exhibit memoryArt("memory-souls", [](Gallery& gallery) { TakePhotos(gallery, memories); });

// The film of a gacha: the offered character waits in the snow, sees the player and waves.
static const Exhibit gachaFilm("gacha-film", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    constexpr int pictures = 24 * 5;
    // Make it night in the town. The town's light follows the local time, which is UTC in the tests, and
    // 12:00 in Japan is 3:00 in UTC.
    SetFixedGameTime(FromJapanTime({2026, 12, 20, 12}));
    PhotoStage stage(gallery, photoTown, {{HaruInWinter, {0, 0, 14}, 180, "Wave", 0}});
    const auto snow = SystemUtility::CreateAssetObject("Particle System_snow", nullptr);
    REQUIRE(gallery.game.Until([&] { return snow.IsDone(); }));
    snow.Result()->GetRequired<MainCameraPositionTracking>().SetMainCamera(&stage.camera());
    gallery.game.StepFrames(200);
    stage.camera().SetEnabled(true);
    for (int i = 0; i < pictures; ++i) {
        const float done = float(i) / (pictures - 1);
        const float near = 1 - (1 - done) * (1 - done);
        stage.Look(glm::mix(glm::vec3(2.6f, 2.4f, 5), glm::vec3(0.5f, 1.45f, 10.3f), near),
                   {-0.3f, 1.07f, 13.91f});
        stage.Pose(0, std::clamp(done * 1.5f - 0.4f, 0.0f, 0.5f));
        gallery.game.engine.Step(1.0 / 24);
        GraphicsDevice::SavePng(fmt::format("build/gallery/film-{:03}.png", i));
    }
    gallery.Take("end");
    SceneObject::Remove(snow.Result().Get());
    SetFixedGameTime({});
});

// Renders the film that replaces the phone's camera in the AR mode: a street, as if filmed by hand. The film
// can repeat without a visible jump.
static const Exhibit cameraFilm("camera-film", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    constexpr int pictures = 24 * 4;
    SetFixedGameTime(FromJapanTime({2026, 5, 10, 13}));
    PhotoStage stage(gallery, photoTown, {});
    stage.Look({0, 1.5f, 4}, {0.4f, 1.3f, 14}, 40);
    stage.camera().SetEnabled(true);
    gallery.game.StepFrames(60);
    for (int i = 0; i < pictures; ++i) {
        const float turn = float(i) / pictures * glm::two_pi<float>();
        const glm::vec3 sway = {std::sin(turn), 0.5f * std::sin(2 * turn), 0};
        stage.Look(glm::vec3(0, 1.5f, 4) + sway * 0.02f, glm::vec3(0.4f, 1.3f, 14) - sway * 0.06f, 40);
        gallery.game.engine.Step(1.0 / 24);
        GraphicsDevice::SavePng(fmt::format("build/gallery/camera-{:03}.png", i));
    }
    gallery.Take("end");
    SetFixedGameTime({});
});
