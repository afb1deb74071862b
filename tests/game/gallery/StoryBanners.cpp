#include "content/field/Places.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Gallery.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

namespace {

enum Who { Haru = 1001, Ren = 2001, Sora = 3001, Mio = 4001, Thug = 502, Leader = 503 };

struct Figure {
    Who who;
    glm::vec3 place;
    // Where he looks, in degrees; ready to fight or not.
    float direction;
    bool fights = false;
};

// What the banner of a chapter, an episode or a scene shows.
struct Motif {
    const char* banner;
    const char* field;
    glm::vec3 eye, at;
    std::vector<Figure> people;
    float fieldOfView = 30;
};

constexpr float roof = 2 * parts::storey_height + 0.12f;

const Motif motifs[] = {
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
     {{Haru, {-1, 0, 28}, 0, true},
      {Ren, {0.8f, 0, 28.6f}, 0, true},
      {Thug, {-1.6f, 0, 33}, 180, true},
      {Thug, {1.4f, 0, 33.5f}, 180, true}}},
    {"P01_E02",
     "Field/School",
     {-24, roof + 1.2f, 18},
     {-26, roof + 1.3f, 26},
     {{Haru, {-24.6f, roof, 21.5f}, 0, true}, {Leader, {-26, roof, 26}, 180, true}}},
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

void Draw(Gallery& gallery, const Motif& motif) {
    // The last one's field has gone by then.
    gallery.game.Frames(2);
    const ShownScene shown(gallery, motif.field);
    Scene& scene = *Scene::FindOpen(motif.field);
    auto& camera = scene.Add("Eye").Add<Camera>();
    camera.fieldOfView = motif.fieldOfView;
    camera.SetEnabled(false);
    camera.transform().SetPosition(motif.eye);
    camera.transform().LookAt(motif.at);
    size_t ready = 0;
    std::vector<Own<ModelGenerator>> people;
    for (const Figure& figure : motif.people) {
        SceneObject& place = scene.Add("Figure");
        place.transform.SetPosition(figure.place);
        place.transform.SetRotation(FromDegrees({0, figure.direction, 0}));
        people.push_back(Make<ModelGenerator>(place, [&](ModelGenerator&, SceneObject& model) {
            ++ready;
            if (figure.fights) model.GetInChildren<Animator>()->SetFloat(NameHash("Battle"), 1);
        }));
        if (figure.who < 1000)
            people.back()->CreateModelFromAnotherCharacterId(figure.who, figure.who);
        else
            people.back()->CreateModel(figure.who, ModelGenerator::CostumeParameters());
    }
    REQUIRE(gallery.game.Until([&] { return ready >= people.size(); }));
    gallery.game.Frames(40);
    camera.SetEnabled(true);
    gallery.Take(motif.banner);
}

}

// The pictures from which `content/quest/banners/make.sh` makes the banners of the story's menu.
static const Exhibit storyBanners("story-banners", [](Gallery& gallery) {
    if (gallery.visit || !std::getenv("GALLERY")) return;
    UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                      "CharacterCostumeMaster", "CostumeModelMaster", "ConCharacterGroupMaster"});
    for (const Motif& motif : motifs)
        Draw(gallery, motif);
});
