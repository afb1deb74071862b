#include "tests/support/Street.h"
#include "engine/render/Device.h"
#include "engine/core/Text.h"

using namespace solvane;

TEST_CASE("scratch pictures") {
    Street street("Field/Sakuramachi", {.pictures = true, .size = {1280, 720}});
    street.crowd.length_alpha_radius = 0.5f;
    street.camera.SetEnabled(false);
    street.player.transform.SetPosition({0, 0, 12});
    street.Play(25);
    fmt::print("{} of {}\n", street.Present().size(), street.crowd.GetObjectList().size());
    for (auto& npc : street.Present()) {
        auto p = npc->transform().Position();
        fmt::print("{} {:.2f} {:.2f} {:.2f}\n", npc->CheckStand(), p.x, p.y, p.z);
    }
    auto look = [&](const std::string& name, glm::vec3 from, glm::vec3 at) {
        street.player.transform.SetPosition({from.x, 0, from.z - 2});
        for (auto* camera : Camera::All()) (void)camera;
        street.scene.Find("CameraRig")->SetActive(false);
        street.camera.transform().SetPosition(from + glm::vec3(0, 1.5f, 0));
        street.camera.transform().LookAt(at + glm::vec3(0, 1.1f, 0));
        street.Play(0.05);
        street.camera.SetEnabled(true);
        street.Play(0.02);
        Device::SavePng("build/gallery/town-" + name + ".png");
        street.camera.SetEnabled(false);
    };
    look("street", {0, 0, -6}, {0, 0, 10});
    look("windows", {-1.5f, 0, 5.5f}, {-5, 0, 8.5f});
    look("talkers", {1.5f, 0, 2.5f}, {4.9f, 0, 0.9f});
    look("back", {0.5f, 0, 20}, {0, 0, 0});
    look("square", {0, 0, 27}, {-12, 0, 30});
    look("bench", {-10, 0, 32}, {-13.5f, 0, 31});
    look("above", {0, 30, -10}, {0, 0, 12});
}
