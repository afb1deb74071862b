/*
 * Plays through one scene with a party of three and three enemies, and takes a picture at each
 * stage. Show provides the camera, the members, the walking and the pictures, on top of
 * Playground's field and spawner. The test checks little about the look itself: each picture must
 * differ from the one before, frozen bones must stand still, and no errors may be logged. The
 * stages build on each other, so their order matters.
 */
#include "engine/animation/Animator.h"
#include "engine/render/GraphicsDevice.h"
#include "game/data/TempParameters.h"
#include "game/world/IKLookAtComponent.h"
#include "game/world/ModelGenerator.h"
#include "tests/support/Playground.h"

using namespace solvane;

// Shows a party and a group of enemies in a field. The pictures are saved as build/gallery/field-*.png.

namespace {

struct Show : Playground {
    Show() : Playground({.pictures = true, .size = {1280, 720}}) {
        camera.transform().SetPosition({7.6f, 2.4f, -4.4f});
        camera.transform().LookAt({0, 0.75f, -0.1f});
    }

    void AddMember(int style_id, float x) {
        // The outer members stand further back: x = 1.1 gives z = -2.95, while the middle one is
        // at -2.4.
        PawnObject& pawn = AddCharacter(style_id, {x, 0, -2.4f - std::abs(x) * 0.5f});
        pawn.SetController<PawnController>();
        pawn.EnableCharacterController();
        pawn.object().tag = "Player";
        party.push_back(&pawn);
    }
    // Lets the party walk in a direction, with the animation that fits the speed.
    void Walk(glm::vec3 direction, float speed, double seconds) {
        for (auto& member : party) {
            member->move_speed = speed;
            // The animation has two moving states here: the walk at speed 1.5 sets 0.5, and the
            // run at speed 4 sets 1.
            member->GetAnimator()->SetFloat(NameHash("Speed"), speed > 3 ? 1 : 0.5f);
        }
        // The frame is played after every member has turned and moved, so the party advances
        // together.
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
        // Plays one more frame, so that the picture contains the latest changes.
        Play();
        GraphicsDevice::SavePng(fmt::format("build/gallery/field-{}.png", name));
        pictures.push_back(GraphicsDevice::ReadScreen());
        // The size is tested first because the first picture has no predecessor, and `size() - 2`
        // would wrap around. The extra parentheses are needed because CHECK can't take apart an
        // expression with `||`.
        CHECK((pictures.size() < 2 || pictures.back().bytes != pictures[pictures.size() - 2].bytes));
    }

    std::vector<Ref<PawnObject>> party;
    std::vector<Pixels> pictures;
    LoggedErrors errors;
};

}

TEST_CASE("a party and its enemies can be drawn standing, walking, changing clothes and fading") {
    Show show;
    show.AddMember(1001, -1.1f);
    show.AddMember(2001, 0);
    show.AddMember(3001, 1.1f);
    SceneObject& slot = Scene::FindOpen("Field")->Add("Slot");
    slot.transform.SetPosition({0, 0, 0.4f});
    // The enemies of group 1 must be in the temporary data before the spawner is asked for that
    // group.
    GameDataAccessor::instance()->temp->field_move_parameter.enemyDatas = {{1, {501, 502, 503}}};
    show.Run(show.spawner.CreateObject({1, 1, &slot}, nullptr, true, nullptr));
    const auto enemies = show.spawner.GetCreatedObject<PawnObject>(1);
    REQUIRE(enemies.size() == 3);
    show.PlayFor(0.5);
    show.Take("stand");

    SceneObject& target = slot.AddChild("Target");
    target.transform.SetPosition({3, 1.4f, 5});
    // The look-at component turns the members towards the target, so one second is played before
    // the picture to give them time.
    for (auto& member : show.party)
        member->GetIkLookAt()->SetTarget(&target);
    show.PlayFor(1);
    show.Take("look");
    show.Walk({0.2f, 0, 1}, 1.5f, 0.8);
    show.Take("walk");

    show.party[0]->model_generator->SetCostume({.costume_type = CostumeType::Tops, .id = 9002});
    show.party[2]->model_generator->SetCostume({.costume_type = CostumeType::Glasses, .id = 9004});
    // Three different changes are applied at once, one per member, so a single picture shows them
    // all.
    show.party[1]->ChangeLimLight(1);
    show.PlayFor(0.6);
    show.Take("dress");

    // Stop updating the enemies: their bones must no longer move.
    show.objects.AddUpdateLimitLit(ObjectGroup::Enemy);
    const glm::quat chest = enemies[0]->GetBoneTransform(HumanBone::Chest)->transform.LocalRotation();
    enemies[1]->SetAlpha(0.4f, true);
    // The first enemy keeps its alpha, the second becomes translucent and the third is hidden
    // entirely.
    enemies[2]->SetAlpha(0, true);
    show.PlayFor(0.3);
    show.Take("fade");
    // The comparison is exact: a frozen animation leaves the bone's rotation untouched for the
    // whole 0.3 seconds.
    CHECK(enemies[0]->GetBoneTransform(HumanBone::Chest)->transform.LocalRotation() == chest);

    show.spawner.DestroyObject(1);
    show.Walk({0.3f, 0, 1}, 4, 0.7);
    show.Take("run");
    // The frames played during the run have removed the enemies, so the reference is null.
    CHECK(!enemies[0]);
    CHECK(show.errors.texts.empty());
}
