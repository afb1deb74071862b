/*
 * Builds a scene of posed characters in a field and photographs it. The constructor starts loading
 * a model and a motion for each figure, steps the game until all have arrived, and then freezes
 * each motion at its moment. After that the view, poses, faces and proportions can be changed in
 * place, and `Take` comes last because it switches the camera on. `TakePhotos` builds a new stage
 * for each photo, with the game's clock fixed to the time of that photo.
 */
#include "tests/support/PhotoStage.h"

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/GraphicsDevice.h"
#include "game/data/GameClock.h"
#include "game/platform/TimeUtility.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

// `shown_` must stay before `scene_` in the class, because members are initialized in that order
// and `FindOpen` looks for a field that is already open.
PhotoStage::PhotoStage(Gallery& gallery, const char* field, const std::vector<PosedFigure>& people)
    : gallery_(gallery), shown_(gallery, field), scene_(Scene::FindOpen(field)),
      camera_(&scene_->Add("Eye").Add<Camera>()) {
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                      "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    // The camera stays off until `Take`, when all figures are posed.
    camera_->SetEnabled(false);
    // Sized once, before the loop. The callbacks below keep references to the elements, which
    // would dangle if the vector grew later.
    people_.resize(people.size());
    for (size_t i = 0; i < people.size(); ++i) {
        SceneObject& place = scene_->Add("Figure");
        place.transform.SetPosition(people[i].place);
        place.transform.SetRotation(FromDegrees({0, people[i].direction, 0}));
        Figure& figure = people_[i];
        figure.player = Make<InsertAnim>();
        figure.clip = LoadAsset<AnimationClip>(std::string("character/motion/") + people[i].motion);
        // Only the first model connects the player to an animator. `figure.model` also tells the
        // wait below that this figure has arrived.
        figure.generator = Make<ModelGenerator>(place, [&figure](ModelGenerator&, SceneObject& model) {
            if (!figure.model) figure.player->Initialized("", model.GetInChildren<Animator>());
            figure.model = &model;
        });
        // `costumes` matters only for ids from 1000 on. The other branch doesn't pass it.
        if (people[i].who < 1000)
            figure.generator->CreateModelFromAnotherCharacterId(people[i].who, people[i].who);
        else
            figure.generator->CreateModel(people[i].who, people[i].costumes);
    }
    // Both parts are needed before `Pose`, which reads the clip's result and plays it on the
    // model's animator.
    const bool all_stand = gallery.game.Until([&] {
        return std::ranges::all_of(people_,
                                   [](auto& figure) { return figure.model && figure.clip.IsDone(); });
    });
    if (!all_stand) throw Error("not all characters were loaded in the field {}", field);
    for (size_t i = 0; i < people.size(); ++i)
        Pose(i, people[i].moment);
}

void PhotoStage::Look(glm::vec3 eye, glm::vec3 at, float fieldOfView) {
    // `fieldOfView` is meant for 16:9. Taller screens show the same width, and more above and below.
    const glm::vec2 size = GraphicsDevice::Size();
    // At 1280x720 this is 1 and the angle stays as it is. At 1280x960 it is 1.33, and 30 degrees
    // become about 39.3.
    const float taller = size.y / size.x * 16 / 9;
    camera_->fieldOfView = glm::degrees(2 * std::atan(std::tan(glm::radians(fieldOfView) / 2) * taller));
    camera_->transform().SetPosition(eye);
    camera_->transform().LookAt(at);
}

void PhotoStage::Pose(size_t figure, float moment) {
    // `at` throws if there is no such figure. A clip of length 2 with the moment 0.25 stops at
    // 0.5.
    const ClipPtr clip = people_.at(figure).clip.Result();
    people_[figure].player->PauseAnim(clip, clip->length * moment);
}

void PhotoStage::Smile() {
    constexpr int smile = 12;
    for (const Figure& figure : people_)
        ModelGenerator::FindFaceMesh(*figure.model)->SetBlendShapeWeight(smile, 100);
}

void PhotoStage::BecomeChildren() {
    for (const Figure& figure : people_) {
        figure.model->transform.SetLocalScale(glm::vec3(0.66f));
        Transform& head = figure.model->Find("jnt_head")->transform;
        // The head grows against the shrunken body: 0.66 * 1.45 is about 0.96, so it nearly keeps
        // its adult size. This multiplies the current scale, so a second call would enlarge the
        // head again.
        head.SetLocalScale(head.LocalScale() * 1.45f);
    }
}

void PhotoStage::Take(const std::string& name) {
    gallery_.game.StepFrames(40);
    camera_->SetEnabled(true);
    gallery_.Take(name);
}

bool IsPhotographer(const Gallery& gallery) {
    return !gallery.visit && std::getenv("GALLERY") && GraphicsDevice::Size().x == 1280;
}

void TakePhotos(Gallery& gallery, std::span<const Photo> photos) {
    if (!IsPhotographer(gallery)) return;
    for (const Photo& photo : photos) {
        // Let the previous scene close first.
        gallery.game.StepFrames(2);
        // `photo.day` is a local time, because the light in the fields follows the local time. But the game's
        // clock needs UTC, so subtract the offset of the time zone, which is `ConvertLocalTime(day) - day`.
        const int64_t day = photo.day.UnixMilliseconds();
        // Example for UTC+9 and a `day` of 12:00: `ConvertLocalTime` gives 21:00, and 2 * 12 - 21
        // = 3, so the clock is set to 3:00 UTC, which is noon there.
        SetFixedGameTime(2 * day - SystemUtility::ConvertLocalTime(photo.day).UnixMilliseconds());
        PhotoStage stage(gallery, photo.field, photo.people);
        stage.Look(photo.eye, photo.at, photo.fieldOfView);
        if (photo.all_smile) stage.Smile();
        stage.Take(photo.name);
    }
    // Drops the time of the last photo, so that it doesn't stay fixed for whatever runs next.
    SetFixedGameTime({});
}
