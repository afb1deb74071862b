#include "content/ui/StyleParts.h"
#include "engine/files/DataFolder.h"
#include "engine/render/Camera.h"
#include "game/menus/styles/StylePreview.h"
#include "tests/support/MasterContent.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

// How much of somebody is seen, and how far above his head's joint its middle is.
struct Shot {
    float size, above;
};
constexpr Shot face = {0.275f, 0.095f}, head = {0.265f, 0.16f}, eyes = {0.15f, 0.1f}, upper = {0.45f, -0.05f},
               trunk = {0.34f, -0.3f}, legs = {0.5f, -0.86f}, body = {0.7f, -0.66f};

struct IconPhoto {
    const char* name;
    int style;
    Shot shot;
    int costume = 0;
};
const IconPhoto iconPhotos[] = {
    {"CharaIcon_101", 1001, head},           {"CharaIcon_102", 1002, head},
    {"CharaIcon_201", 2001, head},           {"CharaIcon_301", 3001, head},
    {"CharaIcon_401", 4001, head},           {"StyleIcon_1001", 1001, face},
    {"StyleIcon_1002", 1002, face},          {"StyleIcon_2001", 2001, face},
    {"StyleIcon_2002", 2002, face},          {"StyleIcon_3001", 3001, face},
    {"StyleIcon_4001", 4001, face},          {"CostumeIcon_1001", 1001, upper, 1001},
    {"CostumeIcon_1002", 1002, upper, 1002}, {"CostumeIcon_1011", 1001, upper, 1011},
    {"CostumeIcon_2001", 2001, upper, 2001}, {"CostumeIcon_2002", 2001, upper, 2002},
    {"CostumeIcon_2011", 2001, upper, 2011}, {"CostumeIcon_3001", 3001, upper, 3001},
    {"CostumeIcon_3011", 3001, upper, 3011}, {"CostumeIcon_4001", 4001, upper, 4001},
    {"CostumeIcon_4011", 4001, upper, 4011}, {"CostumeIcon_9001", 1001, body, 9001},
    {"CostumeIcon_9002", 1001, trunk, 9002}, {"CostumeIcon_9003", 1001, legs, 9003},
    {"CostumeIcon_9004", 1001, eyes, 9004},  {"CostumeIcon_9101", 1001, head, 9101},
    {"CostumeIcon_9102", 1002, head, 9102},  {"CostumeIcon_9201", 2001, head, 9201},
    {"CostumeIcon_9301", 3001, head, 9301},  {"CostumeIcon_9401", 4001, head, 9401},
    {"CostumeIcon_9111", 1001, head, 9111},  {"CostumeIcon_9211", 2001, head, 9211},
    {"CostumeIcon_9311", 3001, head, 9311},  {"CostumeIcon_9411", 4001, head, 9411},
    {"CharaIcon_501", 2001, head, 501},      {"CharaIcon_502", 2001, head, 502},
    {"CharaIcon_503", 2001, head, 503},      {"CharaIcon_504", 3001, head, 504},
    {"CharaIcon_505", 3001, head, 505},      {"CharaIcon_506", 2001, head, 506},
    {"CharaIcon_507", 3001, head, 507},      {"CharaIcon_508", 3001, head, 508},
    {"CharaIcon_509", 3001, head, 509},      {"CharaIcon_510", 2001, head, 510},
    {"CharaIcon_511", 2001, head, 503},      {"EnemyIcon_501", 2001, head, 501},
    {"EnemyIcon_502", 2001, head, 502},      {"EnemyIcon_503", 2001, head, 503},
    {"EnemyIcon_504", 3001, head, 504},      {"EnemyIcon_511", 2001, head, 503},
};

// What is seen through at an edge has no darkness of its own.
void SaveIcon(const Picture& picture, const std::string& name) {
    Pixels pixels = picture.Read();
    for (size_t i = 0; i < pixels.bytes.size(); i += 4)
        for (size_t c = 0; c < 3 && pixels.bytes[i + 3] > 0; ++c)
            pixels.bytes[i + c] = uint8_t(std::min(255, pixels.bytes[i + c] * 255 / pixels.bytes[i + 3]));
    WriteFile(fmt::format("build/gallery/icons/{}.png", name), pixels.ToPng());
}

}

// `content/icons/make.sh` makes the icons from these.
static const Exhibit iconArt("icon-pictures", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "ConCharacterGroupMaster"});
    std::filesystem::create_directories("build/gallery/icons");
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
    const auto stage = parts::StandForStyle(*gallery.room->object().scene(), 8);
    stage.camera.orthographic = true;
    stage.camera.target = Picture::Target({384, 384});
    auto& stand = stage.preview.object().Need<ModelStage>();
    stand.transform().SetLocalRotation(FromDegrees({0, 165, 0}));
    for (const IconPhoto& photo : iconPhotos) {
        stand.Clear();
        stand.Show(photo.style, photo.costume ? ModelGenerator::CostumeDatas{{photo.costume}}
                                              : ModelGenerator::CostumeDatas());
        gallery.game.Until([&] { return stand.Player() != nullptr; });
        stage.camera.orthographicSize = photo.shot.size;
        stage.camera.transform().SetLocalPosition({0, *stage.preview.HeadHeight() + photo.shot.above, -5});
        gallery.game.Frames(40);
        gallery.Take(photo.name);
        SaveIcon(*stage.camera.target, photo.name);
    }
    MenuLightController::instance()->SetMenuSceneLightEnabled(false);
});

// The faces of special moves, for which `content/icons/make.sh` makes the ground.
static const Exhibit cutInArt("cut-in-pictures", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "ConCharacterGroupMaster"});
    std::filesystem::create_directories("build/gallery/icons/cut-in");
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
    const auto stage = parts::StandForStyle(*gallery.room->object().scene(), 8);
    stage.camera.orthographic = true;
    stage.camera.orthographicSize = 0.17f;
    stage.camera.target = Picture::Target({1536, 384});
    auto& stand = stage.preview.object().Need<ModelStage>();
    stand.transform().SetLocalRotation(FromDegrees({0, 150, 0}));
    for (int style : {Haru, HaruInWinter, Ren, RenInFire, Sora, Mio}) {
        stand.Clear();
        stand.Show(style);
        gallery.game.Until([&] { return stand.Player() != nullptr; });
        stage.camera.transform().SetLocalPosition({0, *stage.preview.HeadHeight() + 0.1f, -5});
        gallery.game.Frames(40);
        constexpr int anger = 13;
        ModelGenerator::FindFaceMesh(*stand.Model())->SetBlendShapeWeight(anger, 100);
        gallery.Take(std::to_string(style));
        SaveIcon(*stage.camera.target, fmt::format("cut-in/CutIn_{}", style));
    }
    MenuLightController::instance()->SetMenuSceneLightEnabled(false);
});
