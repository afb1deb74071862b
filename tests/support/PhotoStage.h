#pragma once

#include "game/world/InsertAnim.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Gallery.h"

// Styles of the heroes, and other characters that many pictures show.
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
    // His style, or below 1000 the number of another character.
    int who;
    glm::vec3 place;
    // Where he looks, in degrees.
    float direction;
    // Of the motions in content/character/motion, and how much of it has gone by.
    const char* motion = "Idle";
    float moment = 0.5f;
    // In place of what belongs to his style.
    solvane::ModelGenerator::CostumeParameters costumes = {};
};

// People in a place of the game before a camera, for pictures and films that the game itself shows.
class PhotoStage {
public:
    PhotoStage(Gallery& gallery, const char* field, const std::vector<PosedFigure>& people);

    void Look(glm::vec3 eye, glm::vec3 at, float fieldOfView = 30);
    // Somebody at another moment of his motion.
    void Pose(size_t figure, float moment);
    void Smile();
    // As they were ten years ago.
    void BecomeChildren();
    // Those who are to be seen stand by then, and their hair has come to rest.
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
// Takes them at the size of a PC, when the exhibit was asked for by name: scripts make the game's pictures
// from them.
void TakePhotos(Gallery& gallery, std::span<const Photo> photos);
bool IsPhotographer(const Gallery& gallery);
