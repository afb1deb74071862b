#include "content/field/Field.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Light.h"
#include "game/adventure/player/BackgroundAnimations.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

enum Who { Haru = 1001, HaruInWinter = 1002, Ren = 2001, RenInFire = 2002, Sora = 3001, Mio = 4001 };
constexpr int thug = 502, leader = 503;
constexpr const char *town = "Field/Sakuramachi", *harbour = "Field/Harbour", *school = "Field/School";

const Photo homePictures[] = {
    {"Birthday_1",
     town,
     {0.2f, 1.35f, 10.5f},
     {0, 1.2f, 14},
     {{Haru, {0, 0, 14}, 180, "Cheer"},
      {Ren, {-1.1f, 0, 14.6f}, 170, "Wave"},
      {Sora, {1.1f, 0, 14.7f}, 195, "Eager"},
      {Mio, {2, 0, 15.4f}, 200, "Wave", 0.4f}}},
    {"EventBanner_1",
     town,
     {0, 1.3f, 24},
     {0.6f, 1.2f, 36},
     {{Haru, {0.6f, 0, 29}, 180, "Cheer"}, {Mio, {2, 0, 29.6f}, 190, "Wave"}}},
    {"EventBanner_2",
     school,
     {0, 1.2f, -27},
     {1, 1.3f, -10},
     {{Ren, {0.6f, 0, -22}, 200, "BattleIdle"}, {leader, {2.2f, 0, -21.6f}, 190, "Taunt"}}},
    {"EventBanner_3", harbour, {4, 1.4f, 46}, {6.4f, 1.4f, 60}, {{Sora, {5.8f, 0, 50.4f}, 190, "Point"}}},
    {"EventBanner_601",
     town,
     {0, 1.1f, 24},
     {0.6f, 1.2f, 36},
     {{Haru, {0.6f, 0, 28.6f}, 190, "BattleIdle"},
      {Ren, {1.7f, 0, 29.2f}, 190, "BattleIdle", 0.2f},
      {Sora, {2.8f, 0, 29.8f}, 190, "BattleIdle", 0.7f}}},
    {"EventBanner_602",
     school,
     {0, 1.3f, -28},
     {1, 1.3f, -10},
     {{Mio, {0.4f, 0, -23}, 190, "Kick1"}, {thug, {1.9f, 0, -22.4f}, 260, "FlinchHeavy"}}},
    {"Banner_Info_1", school, {0, 1.3f, -28}, {-1, 1.4f, -10}, {{Sora, {1.4f, 0, -23.4f}, 190, "Wave"}}},
    {"Banner_Help_1", town, {0, 1.4f, 4}, {0.8f, 1.3f, 14}, {{Haru, {1.2f, 0, 8}, 190, "Explain"}}},
    {"Banner_Url_1", harbour, {-6, 1.8f, 30}, {6, 1.6f, 60}, {{Mio, {-3.4f, 0, 34.6f}, 200, "Look"}}},
    {"GachaBanner_1",
     town,
     {-0.2f, 1.3f, 4},
     {0.8f, 1.2f, 14},
     {{Ren, {0.5f, 0, 8.4f}, 190, "Taunt"},
      {Sora, {1.5f, 0, 8.8f}, 190, "Wave"},
      {Mio, {2.5f, 0, 9.2f}, 200}}},
};

// What lies behind the sheets, which leave room for those who are seen there.
const Photo loginBackgrounds[] = {
    {"LoginBonus_00", town, {0, 1.5f, 41}, {0, 3.4f, 52}, {}, 45},
    {"LoginBonus_02",
     town,
     {-3.4f, 1.25f, 39.2f},
     {-6.6f, 1.13f, 39.2f},
     {{Ren, {-6.7f, 0, 38.1f}, 95, "Eager"},
      {Haru, {-6.5f, 0, 38.85f}, 90, "Cheer"},
      {Sora, {-6.5f, 0, 39.6f}, 90, "Wave"},
      {Mio, {-6.7f, 0, 40.35f}, 80}},
     30,
     true},
    {"LoginBonus_03",
     town,
     {0, 1.35f, 14},
     {0, 1.15f, 17.2f},
     {{Haru, {-1.05f, 0, 17.2f}, 165, "Wave"}, {Sora, {-0.4f, 0, 17.5f}, 175, "Wave", 0.4f}},
     30,
     true},
    {"LoginBonus_04",
     school,
     {0, 1.3f, -28},
     {0, 1.1f, -24.8f},
     {{Haru, {-0.85f, 0, -24.8f}, 170, "Wave"},
      {Ren, {0, 0, -24.6f}, 180, "Cheer"},
      {Mio, {0.85f, 0, -24.8f}, 190}},
     30,
     true},
};

}

// What the home advertises, and the login's bonuses: `content/home/make.sh` makes its pictures from these.
static const Exhibit homeArt("home-pictures", [](Gallery& gallery) { TakePhotos(gallery, homePictures); });
static const Exhibit loginArt("login-pictures",
                              [](Gallery& gallery) { TakePhotos(gallery, loginBackgrounds); });

// A street on a winter's evening.
static const AuthoredScene snowyStreet("SnowyStreet", [](Scene& street) {
    auto& light = street.Add("Moon").Add<Light>();
    light.transform().LookAt({-0.5f, -1, 0.8f});
    light.color = ParseColor("#C9D6FF");
    light.intensity = 0.75f;
    parts::Paving(street, {{-60, -60}, {60, 120}}, ParseColor("#DDE6F5"));
    parts::Houses(street, {-11, 2}, {-11, 60}, 90);
    parts::Houses(street, {11, 2}, {11, 60}, 270);
    for (float z = 6; z < 60; z += 9)
        for (float side : {-1.0f, 1.0f})
            parts::StreetLamp(street, {{side * 4.6f, z + side}, side > 0 ? 270.0f : 90.0f});
});

// He waits in the snow, sees the player and waves; the film of the gacha in which he can be drawn.
static const Exhibit gachaFilm("gacha-film", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    constexpr int pictures = 24 * 5;
    PhotoStage stage(gallery, "SnowyStreet", {{HaruInWinter, {0, 0, 14}, 180, "Wave", 0}});
    stage.camera().background = ParseColor("#2A3A5E");
    auto& weather = stage.scene().Add("Weather").Add<BacckGroundAnimationParameter>();
    weather.weatherParameter = BacckGroundAnimationParameter::WeatherParameterType::Snow;
    gallery.game.Frames(2);
    weather.SetMainCamera(&stage.camera());
    gallery.game.Frames(200);
    stage.camera().SetEnabled(true);
    for (int i = 0; i < pictures; ++i) {
        const float done = float(i) / (pictures - 1);
        const float near = 1 - (1 - done) * (1 - done);
        stage.Look(glm::mix(glm::vec3(2.6f, 2.4f, 5), glm::vec3(0.5f, 1.45f, 11.2f), near),
                   {0.2f, 1.25f, 14});
        stage.Pose(0, std::clamp(done * 1.5f - 0.4f, 0.0f, 0.5f));
        gallery.game.engine.Step(1.0 / 24);
        Device::SavePng(fmt::format("build/gallery/film-{:03}.png", i));
    }
    gallery.Take("end");
});
