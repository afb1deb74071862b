#include "content/adventure/Things.h"
#include "content/field/Field.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/data/GameDataAccessor.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

constexpr float roof = 2 * parts::storey_height + 0.12f;

// "P01_on" is the banner of chapter 1, "P01_E01" that of the chapter's first episode, and "P01_E01_C01" that
// of the episode's first scene.
const Photo storyPictures[] = {
    {"P01_on", photoTown, {1.2f, 1.4f, 9.5f}, {-0.4f, 1.7f, 20}, {{Haru, {0.3f, 0, 13.2f}, 165}}},
    {"P01_E01",
     photoSchool,
     {2.5f, 1.3f, -26},
     {0, 1.6f, 0},
     {{Haru, {0.4f, 0, -20}, 10, "Point"}, {Ren, {-0.9f, 0, -19}, 0}}},
    {"P01_E01_C01", photoTown, {0.6f, 1.5f, 4}, {0, 1.4f, 10}, {{Haru, {-0.3f, 0, 6.4f}, 170, "Wave"}}},
    {"P01_E01_C02",
     photoTown,
     {0, 1.2f, 24},
     {0, 1.2f, 36},
     {{Haru, {-1, 0, 28}, 0, "BattleIdle"},
      {Ren, {0.8f, 0, 28.6f}, 0, "BattleIdle", 0.2f},
      {Bully, {-1.6f, 0, 33}, 170, "BattleIdle", 0.7f},
      {Bully, {0, 0, 33.5f}, 180, "Taunt"}}},
    {"P01_E02",
     photoSchool,
     {-24, roof + 1.2f, 18},
     {-26, roof + 1.3f, 26},
     {{Haru, {-24.6f, roof, 21.5f}, 0, "BattleIdle"}, {Boss, {-26, roof, 26}, 170, "BattleIdle", 0.3f}}},
    {"P01_E02_C01",
     photoSchool,
     {-25.4f, roof + 1.3f, 23.4f},
     {-26, roof + 1.5f, 26},
     {{Boss, {-26, roof, 25.6f}, 170}}},
    {"P02_on", photoHarbour, {0.8f, 1.4f, -3}, {2.4f, 2.2f, 10}, {{Sora, {0.4f, 0, 1}, 170}}},
    {"P02_E01",
     photoHarbour,
     {-28, 1.6f, 27},
     {-10, 2, 27.5f},
     {{Haru, {-22, 0, 27.9f}, 90}, {Sora, {-22.4f, 0, 26.5f}, 90, "Point"}}},
    {"P02_E01_C01",
     photoHarbour,
     {26.6f, 1.5f, 54.6f},
     {26, 1.4f, 58},
     {{Sora, {26, 0, 57.2f}, 190, "Wonder"}}},
    {"P02_E01_C02",
     photoHarbour,
     {-17.2f, 1.2f, 41.2f},
     {-18.4f, 1.4f, 46},
     {{Boatswain, {-18.4f, 0, 45.6f}, 172, "Taunt", 0.5f},
      {Sailor, {-19.9f, 0, 46.6f}, 160, "BattleIdle"},
      {Sailor, {-17, 0, 46.9f}, 190, "BattleIdle", 0.4f}}},
    {"P02_E02",
     photoHarbour,
     {5.4f, 1.1f, 47},
     {8.9f, 1.45f, 52},
     {{Captain, {7.6f, 0, 51.6f}, 180, "Taunt", 0.5f}, {Haru, {9, 0, 50.2f}, 300, "BattleIdle"}}},
    {"P02_E02_C01", photoHarbour, {8.2f, 1.4f, 48.6f}, {9.6f, 1.55f, 52}, {{Captain, {9.5f, 0, 51.6f}, 195}}},
};

}

// Takes screenshots, from which `content/quest/banners/make.sh` makes the banners of the story's menu.
static const Exhibit storyBanners("story-banners", [](Gallery& gallery) {
    // Pretend that a story quest is running, because the field then has daylight at any hour.
    int& quest_id = GameDataAccessor::instance()->game->quest_id;
    quest_id = 1001;
    TakePhotos(gallery, storyPictures);
    quest_id = 0;
});

// Takes screenshots, from which `content/adventure/make.sh` makes the background images of stories.
static const Exhibit storyArt("story-pictures", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    // Pretend that a story quest is running, because the field then always shows a spring day.
    int& quest_id = GameDataAccessor::instance()->game->quest_id;
    quest_id = 1001;
    {
        PhotoStage street(gallery, photoTown, {});
        street.Look({1.6f, 1.5f, 8}, {-0.4f, 2.3f, 24}, 45);
        AuthoredTemplate::Find("adventure/Preset_Morning")->Instantiate(street.scene());
        street.Take("Street");
    }
    gallery.game.StepFrames(2);
    {
        // A photograph of three children, taken ten years earlier. The clothes of the third child must not
        // reveal who she is.
        PhotoStage shrine(gallery, photoTown,
                          {{Haru, {-7.15f, 0, 50.6f}, 172, "Wave", 0.5f, {{CostumeType::Style, 1011}}},
                           {Mio, {-6.6f, 0, 50.7f}, 180, "Idle", 0.5f, {{CostumeType::Style, 4011}}},
                           {Sora,
                            {-5.99f, 0, 50.6f},
                            188,
                            "Idle",
                            0.5f,
                            {{CostumeType::Tops, 9002}, {CostumeType::Bottoms, 9003}}}});
        shrine.BecomeChildren();
        shrine.Smile();
        shrine.Look({-6.5f, 1.05f, 47.9f}, {-6.5f, 0.71f, 50.7f}, 36);
        shrine.Take("Photo");
    }
    gallery.game.StepFrames(2);
    {
        PhotoStage mole(gallery, photoHarbour,
                        {{Ren, {21.7f, 0, 60.6f}, 20, "Wave"},
                         {Haru, {23.1f, 0, 60.9f}, 15},
                         {Mio, {24, 0, 60.9f}, 14, "Wave", 0.4f},
                         {Sora, {25.3f, 0, 60.7f}, 8, "Bow", 0.1f}});
        SceneObject& ship = mole.scene().Add("Ship");
        ship.transform.SetPosition({47, -1.5f, 128});
        ship.transform.SetRotation(FromDegrees({0, 35, 0}));
        ship.Add<MeshRenderer>().Set(parts::BlackShip(), std::make_shared<Material>(Color(1)));
        parts::EveningLight(mole.scene().Add("Light"));
        mole.camera().postProcessing = true;
        mole.Look({23.2f, 2.3f, 56.6f}, {25.4f, 1.1f, 70}, 48);
        mole.Take("Departure");
    }
    gallery.game.StepFrames(2);
    {
        // The gang's leader walks home with the character who has cooked for him.
        PhotoStage street(
            gallery, photoTown,
            {{Boss, {0.5f, 0, 21}, 0, "Walk", 0.1f}, {505, {-0.6f, 0, 21.1f}, 0, "Walk", 0.6f}});
        parts::EveningLight(street.scene().Add("Light"));
        street.camera().postProcessing = true;
        street.Look({0.9f, 1.1f, 15.5f}, {0.4f, 1.75f, 24}, 40);
        street.Take("WayHome");
    }
    gallery.game.StepFrames(2);
    PhotoStage stage(gallery, "Field/Harbour", {{Mio, {25.6f, 0, 57.4f}, 205, "HomeWaitAside", 0.42f}});
    stage.Look({25.1f, 1.35f, 54.6f}, {25.95f, 1.2f, 57.6f}, 26);
    // Use the same evening light as in the stories.
    stage.camera().postProcessing = true;
    parts::EveningLight(stage.scene().Add("Light"));
    stage.Take("Harbour");
    quest_id = 0;
});
