#include "engine/animation/Animator.h"
#include "engine/render/Device.h"
#include "game/data/TempParameters.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/LookAtTarget.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Playground.h"

using namespace solvane;

// Shows a party and a group of enemies in a field. The pictures lie in build/gallery/field-*.png.

namespace {

struct Show : Playground {
    Show() : Playground({.pictures = true, .size = {1280, 720}}) {}

    Ref<PawnObject> AddMember(int style_id, float x) {
        auto parameter = std::make_shared<const FieldObjectParameter>();
        auto pawn =
            Run(objects.CreateObject<PawnObject>(parameter, ObjectGroup::Player, glm::vec3(x, 0, 2.6f)));
        pawn->SetController<PawnController>();
        pawn->EnableCharacterController();
        pawn->object().tag = "Player";
        pawn->model_generator = Make<ModelGenerator>(
            pawn->object(),
            ModelGenerator::Completed(pawn.Get(), [pawn](ModelGenerator&, SceneObject& model) {
                pawn->BindModel(model);
                pawn->AddIkLookAt();
            }));
        pawn->model_generator->CreateModel(style_id, ModelGenerator::CostumeParameters());
        party.push_back(pawn);
        return pawn;
    }
    // Along a direction, with the strides that go with the speed.
    void Walk(glm::vec3 direction, float speed, double seconds) {
        for (auto& member : party) {
            member->move_speed = speed;
            member->GetAnimator()->SetFloat(NameHash("Speed"), speed > 3 ? 1 : 0.5f);
        }
        for (double end = Time::Now() + seconds; Time::Now() < end; Play())
            for (auto& member : party) {
                member->RotateToVelocityDirection(direction);
                member->AddPosition(direction);
            }
        for (auto& member : party)
            member->GetAnimator()->SetFloat(NameHash("Speed"), 0);
    }
    void Take(const char* name) {
        std::filesystem::create_directories("build/gallery");
        Play();
        Device::SavePng(fmt::format("build/gallery/field-{}.png", name));
        pictures.push_back(Device::ReadScreen());
        CHECK((pictures.size() < 2 || pictures.back().bytes != pictures[pictures.size() - 2].bytes));
    }

    std::vector<Ref<PawnObject>> party;
    std::vector<Pixels> pictures;
    LoggedErrors errors;
};

}

TEST_CASE("a party and its enemies stand in a field, walk, change and go") {
    Show show;
    show.AddMember(1001, -1.1f);
    show.AddMember(2001, 0);
    show.AddMember(3001, 1.1f);
    SceneObject& slot = Scene::FindOpen("Field")->Add("Slot");
    slot.transform.SetPosition({0, 0, -1});
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1, {501, 502, 503}}};
    show.Run(show.spawner.CreateObject({1, 1, &slot}, nullptr, true, nullptr));
    for (auto& member : show.party)
        show.Run([](Ref<PawnObject> pawn) -> Task<> {
            co_await Until([pawn] { return pawn->GetBaseBone(); });
        }(member));
    const auto enemies = show.spawner.GetCreatedObject<PawnObject>(1);
    REQUIRE(enemies.size() == 3);
    show.PlayFor(0.5);
    show.Take("stand");

    SceneObject& target = slot.AddChild("Target");
    target.transform.SetPosition({3, 1.4f, 5});
    for (auto& member : show.party)
        member->GetIkLookAt()->SetTarget(&target);
    show.PlayFor(1);
    show.Take("look");
    show.Walk({1, 0, 0.1f}, 1.5f, 1.2);
    show.Take("walk");

    show.party[0]->model_generator->SetCostume({.costume_type = CostumeType::Tops, .id = 9002});
    show.party[2]->model_generator->SetCostume({.costume_type = CostumeType::Glasses, .id = 9004});
    show.party[1]->ChangeLimLight(1);
    show.PlayFor(0.6);
    show.Take("dress");

    // The frozen don't breathe, and the faint are seen through.
    show.objects.AddUpdateLimitLit(ObjectGroup::Enemy);
    const glm::quat chest = enemies[0]->GetBoneTransform(HumanBone::Chest)->transform.LocalRotation();
    enemies[1]->SetAlpha(0.4f, true);
    enemies[2]->SetAlpha(0, true);
    show.PlayFor(0.3);
    show.Take("fade");
    CHECK(enemies[0]->GetBoneTransform(HumanBone::Chest)->transform.LocalRotation() == chest);

    show.spawner.DestroyObject(1);
    show.Walk({-0.4f, 0, -1}, 4, 0.9);
    show.Take("run");
    CHECK(!enemies[0]);
    CHECK(show.errors.texts.empty());
}
