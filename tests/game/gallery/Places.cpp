#include "content/field/Places.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scene.h"
#include "tests/support/Gallery.h"

using namespace solvane;

// Shows the field `key` without characters, seen from each place in `starts` and `talk_spots`.
static void ShowPlaces(Gallery& gallery, const char* key, std::span<const parts::Spot> starts,
                       std::span<const parts::Spot> talk_spots) {
    const ShownScene shown(gallery, key);
    SceneObject& eye = Scene::FindOpen(key)->Add("Eye");
    auto& camera = eye.Add<Camera>();
    camera.fieldOfView = 45;
    const auto take = [&](const std::string& name, parts::Spot spot, float behind) {
        const glm::quat turn = FromDegrees({6, spot.direction, 0});
        eye.transform.SetPosition(glm::vec3(spot.place.x, 2.1f, spot.place.y) -
                                  turn * glm::vec3(0, 0, behind));
        eye.transform.SetRotation(turn);
        gallery.Take(name);
    };
    for (size_t i = 0; i < starts.size(); ++i)
        take(fmt::format("start-{}", i), starts[i], 4);
    // The places for talks are of interest only to developers who build them, so take their pictures only on
    // request.
    for (size_t i = 0; std::getenv("GALLERY") && i < talk_spots.size(); ++i)
        take(fmt::format("talk-{}", i), talk_spots[i], 0);
}

static const Exhibit placesOfTown("places-town", [](Gallery& gallery) {
    ShowPlaces(gallery, "Field/Sakuramachi", places::town::starts, places::town::talk_spots);
});
static const Exhibit harbour("places-harbour", [](Gallery& gallery) {
    ShowPlaces(gallery, "Field/Harbour", places::harbour::starts, places::harbour::talk_spots);
});
static const Exhibit school("places-school", [](Gallery& gallery) {
    ShowPlaces(gallery, "Field/School", places::school::starts, places::school::talk_spots);
});
