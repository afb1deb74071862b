#pragma once

#include "game/world/InsertAnim.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Gallery.h"

// Characters that many screenshots show. Numbers from 1000 on are ids of character styles.
enum PhotoFigure {
    Haru = 1001,
    HaruInWinter,
    Ren = 2001,
    RenInFire,
    Sora = 3001,
    Mio = 4001,
    Bully = 502,
    Boss,
    Captain = 512,
    Sailor,
    Boatswain
};
constexpr const char *photoTown = "Field/Sakuramachi", *photoHarbour = "Field/Harbour",
                     *photoSchool = "Field/School";

struct PosedFigure {
    // The id of a character style. Numbers below 1000 are ids in AnotherCharacterMaster.
    int who;
    glm::vec3 place;
    // Where the figure looks, in degrees.
    float direction;
    // A motion in content/character/motion, and the moment of it that is shown, from 0 to 1.
    const char* motion = "Idle";
    float moment = 0.5f;
    // Replaces the style's own costumes.
    solvane::ModelGenerator::CostumeParameters costumes = {};
};

// Poses characters in a field and takes screenshots of them. The game's images and videos are made from these
// screenshots.
class PhotoStage {
public:
    PhotoStage(Gallery& gallery, const char* field, const std::vector<PosedFigure>& people);

    void Look(glm::vec3 eye, glm::vec3 at, float fieldOfView = 30);
    // Shows a figure at another moment of its motion, from 0 to 1.
    void Pose(size_t figure, float moment);
    void Smile();
    // Gives all figures the proportions of children.
    void BecomeChildren();
    // Waits until the figures' hair has come to rest, and takes a picture.
    void Take(const std::string& name);
    engine::Scene& scene() const { return *scene_; }
    engine::Camera& camera() const { return *camera_; }

private:
    struct Figure {
        engine::Own<solvane::ModelGenerator> generator;
        engine::Own<solvane::InsertAnim> player;
        engine::Ref<engine::SceneObject> model;
        engine::AssetHandle<engine::AnimationClip> clip;
    };
    Gallery& gallery_;
    const ShownScene shown_;
    engine::Scene* const scene_;
    engine::Camera* camera_;
    std::vector<Figure> people_;
};

struct Photo {
    const char* name;
    const char* field;
    glm::vec3 eye, at;
    std::vector<PosedFigure> people;
    float fieldOfView = 30;
    bool all_smile = false;
    engine::DateTime day = {2026, 4, 1, 12};
};
// Saves a screenshot for each of the photos, if `IsPhotographer` returns true. The make.sh scripts in
// content/ turn the screenshots into the game's image files.
void TakePhotos(Gallery& gallery, std::span<const Photo> photos);
// Whether `TakePhotos` takes photos. This is so only if the environment variable GALLERY is set, the screen
// is 1280 pixels wide, and `Gallery::visit` is empty.
bool IsPhotographer(const Gallery& gallery);
