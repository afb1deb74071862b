/*
 * Photographs characters on a style stage and writes PNG files for icons and cut-ins. Both
 * exhibits run only for a photographer, turn on the menu light, and reuse one stage for all
 * entries of a table: clear it, show a style, wait for its motion player, place the camera by the
 * head, let frames pass, then read the camera's target. SaveIcon keeps the transparency, while
 * SaveBefore puts the figure in front of a Rush background and makes the picture opaque.
 */
#include "content/ui/StyleParts.h"
#include "engine/core/Random.h"
#include "engine/files/DataFolder.h"
#include "engine/render/Camera.h"
#include "game/core/MenuManager.h"
#include "game/menus/styles/StylePreview.h"
#include "tests/support/MasterContent.h"
#include "tests/support/PhotoStage.h"

using namespace solvane;

namespace {

// The orthographic size of the picture, and the height of its centre above the head joint, in metres.
struct Shot {
    float size, above;
};
// Negative heights aim below the head joint: `face` centres 0.095 m above it, `legs` 0.86 m below
// it.
constexpr Shot face = {0.275f, 0.095f}, head = {0.265f, 0.16f}, eyes = {0.15f, 0.1f}, upper = {0.45f, -0.05f},
               trunk = {0.34f, -0.3f}, legs = {0.5f, -0.86f}, body = {0.7f, -0.66f};

struct IconPhoto {
    const char* name;
    int style;
    Shot shot;
    // 0 means that no costume is passed and the style is shown by itself.
    int costume = 0;
};
// The names become file names, so they must be unique. The same photo may appear under two names,
// such as CharaIcon_501 and EnemyIcon_501.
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
    {"CharaIcon_511", 2001, head, 511},      {"EnemyIcon_501", 2001, head, 501},
    {"EnemyIcon_502", 2001, head, 502},      {"EnemyIcon_503", 2001, head, 503},
    {"EnemyIcon_504", 3001, head, 504},      {"EnemyIcon_511", 2001, head, 511},
    {"CharaIcon_512", 2001, head, 512},      {"EnemyIcon_512", 2001, head, 512},
    {"CharaIcon_513", 2001, head, 513},      {"CharaIcon_514", 2001, head, 514},
    {"EnemyIcon_513", 2001, head, 513},      {"EnemyIcon_514", 2001, head, 514},
};

// Converts premultiplied alpha to the straight alpha that PNG files need. Otherwise transparent edges would
// be dark.
void SaveIcon(const Picture& picture, const std::string& name) {
    // Each colour is divided by its alpha: 64 at alpha 128 becomes 64 * 255 / 128 = 127. Pixels
    // with alpha 0 are skipped, which avoids a division by zero. The limit of 255 matters where a
    // colour exceeds its alpha: 200 at alpha 100 would give 510, which doesn't fit into a byte.
    Pixels pixels = picture.Read();
    for (size_t i = 0; i < pixels.bytes.size(); i += 4)
        for (size_t c = 0; c < 3 && pixels.bytes[i + 3] > 0; ++c)
            pixels.bytes[i + c] = uint8_t(std::min(255, pixels.bytes[i + c] * 255 / pixels.bytes[i + 3]));
    WriteFile(fmt::format("build/gallery/icons/{}.png", name), pixels.ToPng());
}

}

// `content/icons/make.sh` makes the icons from these photos.
static const Exhibit iconArt("icon-pictures", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "ConCharacterGroupMaster"});
    std::filesystem::create_directories("build/gallery/icons");
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
    const auto stage = parts::AddStyleStage(*gallery.column->object().scene(), 8);
    // With an orthographic camera, the distance of 5 used below doesn't affect the scale. Only the
    // size from the Shot does.
    stage.camera.orthographic = true;
    stage.camera.target = Picture::Target({384, 384});
    auto& stand = stage.preview.object().GetRequired<ModelStage>();
    stand.transform().SetLocalRotation(FromDegrees({0, 165, 0}));
    for (const IconPhoto& photo : iconPhotos) {
        // The wait below ends as soon as there is a motion player, so the previous character has
        // to go first.
        stand.Clear();
        stand.Show(photo.style, photo.costume ? ModelGenerator::CostumeDatas{{photo.costume}}
                                              : ModelGenerator::CostumeDatas());
        gallery.game.Until([&] { return stand.GetMotionPlayer() != nullptr; });
        stage.camera.orthographicSize = photo.shot.size;
        // The head's height is optional and is read without a check, so this must come after the
        // wait. With a head at 1.4 m, `face` puts the camera at 1.495 m and `legs` at 0.54 m.
        stage.camera.transform().SetLocalPosition({0, *stage.preview.HeadHeight() + photo.shot.above, -5});
        // Lets the game draw the new character from the new camera position before the target is
        // read.
        gallery.game.StepFrames(40);
        gallery.Take(photo.name);
        SaveIcon(*stage.camera.target, photo.name);
    }
    MenuLightController::instance()->SetMenuSceneLightEnabled(false);
});

namespace {

struct CutInPhoto {
    int style;
    // The colour of the streaks behind the character.
    const char* color;
    // The file's name below character/motion.
    const char* motion;
    // The time in the motion in seconds, and the character's direction and the camera's roll in degrees.
    float seconds, turn, lean;
};
// Characters turned to less than 180 degrees have a positive roll, those turned further a negative
// one. Keep the signs paired when you add an entry.
const CutInPhoto cutInPhotos[] = {
    {1001, "#E58A56", "Punch2", 0.25f, 165, 6},     {1002, "#E58A56", "BattleIdle", 0.3f, 156, 14},
    {2001, "#D9475A", "Punch1", 0.2f, 200, -6},     {2002, "#D9475A", "BattleIdle", 0.3f, 204, -14},
    {3001, "#4CA8C3", "BattleIdle", 0.3f, 160, 12}, {4001, "#8C5BD9", "Punch1", 0.2f, 198, -6},
};

// The background of a cut-in: streaks of light.
class Rush {
public:
    explicit Rush(Color color) : color_(color) {
        // The values follow the order of Streak's fields. A beginning below 0 lets a streak enter
        // from beyond the left edge. The streaks are random, so each Rush has its own pattern.
        for (Streak& streak : streaks_)
            streak = {Random::Range(0.0f, 1.0f), Random::Range(0.002f, 0.02f), Random::Range(-0.4f, 1.0f),
                      Random::Range(0.2f, 0.9f), Random::Range(0.1f, 0.6f)};
    }
    // The colour at a position, from 0 to 1 in both directions.
    Color At(glm::vec2 place) const {
        // The brightest streak wins instead of the sum, so crossing streaks don't add up. A streak
        // gets brighter towards its right end and fades to both sides: with a light of 0.5,
        // halfway along and halfway to its edge, it gives 0.5 * 0.5 * 0.75 = 0.1875.
        float light = 0;
        for (const Streak& streak : streaks_) {
            const float along = (place.x - streak.begin) / streak.length;
            const float across = std::abs(place.y - streak.height) / streak.width;
            if (along > 0 && along < 1 && across < 1)
                light = std::max(light, streak.light * along * (1 - across * across));
        }
        // The glow is 0.25 at the top and bottom edges, 0.55 a quarter of the way in and 0.85 in
        // the middle.
        const float glow = 0.25f + 0.6f * (1 - std::abs(2 * place.y - 1));
        return glm::mix(color_ * glow, Color(1), light);
    }

private:
    // All lengths are shares of the picture's size. `width` is the reach to each side of `height`,
    // so a streak is twice as thick as that.
    struct Streak {
        float height, width, begin, length, light;
    };
    std::array<Streak, 110> streaks_;
    Color color_;
};

void SaveBefore(const Rush& rush, const Picture& figure, const std::string& name) {
    Pixels pixels = figure.Read();
    for (int y = 0; y < pixels.size.y; ++y)
        for (int x = 0; x < pixels.size.x; ++x) {
            const Color behind = rush.At(glm::vec2(x, y) / glm::vec2(pixels.size));
            uint8_t* pixel = &pixels.bytes[4 * (size_t(y) * size_t(pixels.size.x) + size_t(x))];
            // The figure's colours are already multiplied by alpha, so only the background is
            // weighted. At alpha 102, 0.6 of it is seen: a background of 0.5 adds 76.5 to a colour
            // of 40, which is stored as 116.
            const float seen = 1 - float(pixel[3]) / 255;
            for (int c = 0; c < 3; ++c)
                pixel[c] = uint8_t(std::min(255.0f, float(pixel[c]) + 255 * seen * behind[c]));
            // Alpha is overwritten only after `seen` has been taken from it.
            pixel[3] = 255;
        }
    WriteFile(fmt::format("build/gallery/cut-ins/{}.png", name), pixels.ToPng());
}

}

// Pictures for the cut-ins before special skills.
static const Exhibit cutInArt("cut-in-pictures", [](Gallery& gallery) {
    if (!IsPhotographer(gallery)) return;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterCostumeMaster", "CostumeModelMaster",
                      "ConCharacterGroupMaster"});
    std::filesystem::create_directories("build/gallery/cut-ins");
    MenuLightController::instance()->SetMenuSceneLightEnabled(true);
    const auto stage = parts::AddStyleStage(*gallery.column->object().scene(), 8);
    stage.camera.fieldOfView = 16;
    stage.camera.target = Picture::Target({6400, 720});
    auto& stand = stage.preview.object().GetRequired<ModelStage>();
    for (const CutInPhoto& photo : cutInPhotos) {
        constexpr int anger = 13;
        stand.Clear();
        stand.transform().SetLocalRotation(FromDegrees({0, photo.turn, 0}));
        const std::string motion = fmt::format("character/motion/{}", photo.motion);
        stand.Show(photo.style, {}, {{MotionPlayer::UseType::Norm, motion}});
        gallery.game.Until([&] { return stand.GetMotionPlayer() != nullptr; });
        // Starts the motion once its player exists. The frames counted below lead to the wanted
        // pose, such as 0.25 * 60 = 15 frames for style 1001.
        stand.GetMotionPlayer()->PlayNormal(motion);
        ModelGenerator::FindFaceMesh(*stand.Model())->SetBlendShapeWeight(anger, 100);
        gallery.game.StepFrames(int(photo.seconds * 60));
        stage.camera.transform().SetLocalRotation(FromDegrees({0, 0, photo.lean}));
        // Measured after the motion has run, because the pose moves the head. The camera then aims
        // 0.095 m above the joint, as in `face`, and follows the head sideways too.
        const glm::vec3 head =
            stand.Model()->Find("jnt_head")->transform.Position() - stand.transform().Position();
        stage.camera.transform().SetLocalPosition({head.x, head.y + 0.095f, -1.5f});
        // The target still holds the view from the old camera position, so frames must pass before
        // SaveBefore reads it.
        gallery.game.StepFrames(2);
        const std::string name = fmt::format("CutIn_{}", photo.style);
        SaveBefore(Rush(ParseColor(photo.color)), *stage.camera.target, name);
    }
    MenuLightController::instance()->SetMenuSceneLightEnabled(false);
});
