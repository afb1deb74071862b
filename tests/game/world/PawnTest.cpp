/*
 * Tests characters in a playground: hit stops, movement, overlapping, fading, mass creation and
 * sounds. Pawns adds helpers to Playground that create a bare pawn, a character with a voice, or a
 * loaded cue sheet. Some tests call PlayableUpdate and step the engine themselves to control the
 * time exactly, while others let Play run whole frames. The expected numbers follow from the
 * speeds, curves and distances that each test sets.
 */
#include "engine/animation/Animator.h"
#include "engine/audio/PlayingSounds.h"
#include "engine/navigation/NavAgent.h"
#include "engine/physics/Physics.h"
#include "game/world/PawnActionStateMachine.h"
#include "game/world/Sound3DComponent.h"
#include "tests/support/Playground.h"

using namespace solvane;

namespace {

// Sums up the time that the controller receives, which shows whether a hit stop shortens it.
struct Steps final : ObjectController {
    float seconds = 0;
    void Initialize() override {}
    void Action(float in_delta_time) override { seconds += in_delta_time; }
    void StateMachineInitialize() override {}
};

struct Pawns : Playground {
    PawnObject& Add() {
        auto parameter = std::make_shared<const FieldObjectParameter>();
        return *Run(objects.CreateObject<PawnObject>(parameter, ObjectGroup::Player));
    }
    // Adds a character that can play sounds.
    PawnActionStateMachine& AddActor(glm::vec3 position) {
        PawnObject& pawn = AddCharacter(1001, position);
        pawn.state_machine = Make<PawnActionStateMachine>(pawn);
        // The voice component appears only after some frames, and PlayVoice needs it. This loop
        // has no limit, so it relies on the component being added eventually.
        while (!pawn.GetVoiceComponent())
            Play();
        return *pawn.state_machine;
    }
    std::shared_ptr<const CueSheet> LoadSheet(const char* name) {
        // There are two waits: first for the asset itself, then for the sounds that the sheet
        // loads.
        auto sheet = Run(LoadAsset<CueSheet>(name).WhenLoaded());
        Run(sheet->Load());
        return sheet;
    }
};

}

TEST_CASE("a hit stop slows down a character's animation, but not the code that controls the character") {
    Pawns field;
    PawnObject& pawn = field.AddCharacter(1001);
    auto& steps = pawn.SetController<Steps>();
    // The factor stays at 0.2 up to 0.5 and then jumps to 1 at 0.51, so the slow part is easy to
    // tell from the normal speed.
    pawn.hit_stop = {{{0, 0.2f, 0, 0}, {0.5f, 0.2f, 0, 0}, {0.51f, 1, 0, 0}}};
    pawn.hit_stop_time = 0.25f;
    // The hit stop of 0.25 seconds covers two updates of 0.125. In the third one it is over, and
    // the factor is 1.
    const float frames[] = {0.2f, 0.2f, 1};
    for (float factor : frames) {
        pawn.PlayableUpdate(0.125f);
        CHECK(pawn.GetHitStopVelue() == doctest::Approx(factor));
    }
    // The controller got the full 3 * 0.125 seconds, not a fifth of them.
    CHECK(steps.seconds == doctest::Approx(0.375f));

    pawn.hit_stop_time = 0.25f;
    pawn.object().SetActive(false);
    pawn.PlayableUpdate(0.125f);
    // While the character is hidden, the hit stop neither counts down nor slows anything, but the
    // controller still gets its 0.125 seconds.
    CHECK(pawn.hit_stop_time == 0.25f);
    CHECK(pawn.GetHitStopVelue() == 1);
    CHECK(steps.seconds == doctest::Approx(0.5f));
}

TEST_CASE("a character moves and turns at the configured speeds") {
    Pawns field;
    PawnObject& pawn = field.Add();
    pawn.EnableCharacterController();
    const float center = pawn.GetCharacterController()->center.y;
    // Enabling the controller a second time must not shift its center again.
    pawn.EnableCharacterController();
    CHECK(pawn.GetCharacterController()->center.y == center);
    pawn.SetPos({0, 1, 0});
    // Runs one frame of 0.1 seconds and returns how far the pawn really moved, after collisions.
    auto walk = [&](glm::vec3 direction) {
        const glm::vec3 from = pawn.transform().Position();
        pawn.PlayableUpdate(0.1f);
        pawn.AddPosition(direction);
        field.engine.Step(0.1);
        return pawn.transform().Position() - from;
    };
    // Falling covers 9.81 * 0.1 in this frame: the fall starts at full speed instead of
    // accelerating from zero. From a height of 1, that leaves the pawn just above the ground.
    CHECK(walk({0, 0, 0}).y == doctest::Approx(-0.981f).epsilon(0.05));
    pawn.override_move_speed = 3;
    pawn.move_speed_buff = 2;
    // A speed of 3, doubled by the buff, for 0.1 seconds gives 0.6.
    CHECK(walk({1, 0, 0}).x == doctest::Approx(0.6f).epsilon(0.02));
    CHECK(pawn.transform().Position().y == doctest::Approx(0).epsilon(0.05));

    // With a NavAgent, AddPosition only sets the velocity, and doesn't move the character.
    pawn.EnableNavAgent();
    CHECK(walk({1, 0, 0}).x == 0);
    // The velocity is 3 and not 6, so it doesn't contain the buff.
    CHECK(pawn.GetVelocity().x == 3);

    pawn.transform().SetRotation({1, 0, 0, 0});
    pawn.override_rotation_speed = 0.5f;
    pawn.is_rotation = false;
    pawn.RotateToVelocityDirection({1, 0, 0});
    CHECK(pawn.transform().Forward().x == doctest::Approx(0));
    pawn.is_rotation = true;
    pawn.RotateToVelocityDirection({1, 0, 0});
    // A rotation speed of 0.5 covers half of the 90 degrees to the target. At 45 degrees, x is the
    // sine, about 0.707.
    CHECK(pawn.transform().Forward().x == doctest::Approx(std::sqrt(0.5f)));
}

TEST_CASE("characters that overlap move apart gradually") {
    Pawns field;
    std::vector<PawnObject*> both = {&field.Add(), &field.Add()};
    for (PawnObject* pawn : both) {
        pawn->EnableCharacterController();
        pawn->SetPos({0, 0.1f, 0});
    }
    const auto apart = [&] {
        return glm::distance(both[0]->transform().Position(), both[1]->transform().Position());
    };
    // Holds the largest growth of the distance in one frame. A sudden jump apart would show up
    // here even if the final distance is right.
    float farthest = 0;
    for (int frame = 0; frame < 30; ++frame) {
        const float before = apart();
        for (PawnObject* pawn : both) {
            pawn->PlayableUpdate(1.0f / 60);
            pawn->AddPosition({0, 0, 0});
        }
        field.engine.Step(1.0 / 60);
        farthest = std::max(farthest, apart() - before);
    }
    // Two radii mean that the capsules just touch; 1.99 leaves a little tolerance.
    CHECK(apart() > 1.99f * both[0]->GetCharacterController()->radius);
    CHECK(farthest < 0.15f);
}

TEST_CASE("a character that was hidden looks the same when it is shown again") {
    Pawns field;
    PawnObject& pawn = field.AddCharacter(1001);
    const auto shirt = pawn.GetPartsMesh(AttachParticleMesh::PartsType::SHIRT);
    REQUIRE(shirt);
    CHECK(!pawn.GetPartsMesh(AttachParticleMesh::PartsType::None));
    // The layers are set before ResetMeshMaterialsData, so that 4 counts as the original value to
    // return to.
    shirt->renderingLayers = 4;
    pawn.ResetMeshMaterialsData();
    struct Case {
        float alpha;
        bool hides;
        uint32_t layers;
        bool shadow;
    };
    // Alpha 0 switches off the shadow in both cases, but the layers are cleared only if hiding is
    // requested. Any visible alpha brings both back.
    for (const Case& test : {Case{0, false, 4, false}, Case{0, true, 0, false}, Case{0.5f, true, 4, true}}) {
        pawn.SetAlpha(test.alpha, test.hides);
        CHECK(shirt->properties->GetFloat("_Alpha") == test.alpha);
        CHECK(shirt->renderingLayers == test.layers);
        CHECK(shirt->castsShadow == test.shadow);
    }
    pawn.SetAlpha(0, true);
    // Reading the mesh data again while the shirt is hidden must not store 0 as its original
    // layers, or it would never reappear.
    pawn.ResetMeshMaterialsData();
    CHECK(shirt->renderingLayers == 0);
    pawn.SetAlpha(1, true);
    CHECK(shirt->renderingLayers == 4);
    CHECK(shirt->castsShadow);
    // Bones that the template doesn't name are found in the skeleton.
    CHECK(pawn.GetBoneTransform(HumanBone::LeftHand)->name == "jnt_hand_l");
    pawn.AddIkLookAt();
    const auto look = pawn.GetIkLookAt();
    // A second call must keep the existing component, together with any target it has.
    pawn.AddIkLookAt();
    CHECK(pawn.GetIkLookAt() == look);
}

TEST_CASE("thousands of objects can be created and deleted without leaving any behind") {
    Pawns field;
    auto item =
        std::make_shared<const FieldObjectParameter>(FieldObjectParameter{FieldObjectType::Item, "", 1});
    for (int round = 0; round < 10; ++round) {
        std::vector<Task<Ref<FieldObject>>> made;
        for (int i = 0; i < 1000; ++i)
            made.push_back(field.objects.CreateObject<FieldObject>(item, ObjectGroup::Enemy));
        field.Run(WhenAll(made));
        // The objects are deleted while they are frozen, so the deletion has to cope with the
        // update limits as well.
        field.objects.AddUpdateLimitLit(ObjectGroup::Enemy);
        field.objects.DeleteObject(ObjectGroup::Enemy);
        field.Play();
        CHECK(field.objects.object().Children().empty());
        // The tasks still hold their references, which must have become null with the removal of
        // the objects.
        CHECK(std::ranges::none_of(made, [](auto& task) { return bool(task.Result()); }));
    }
}

TEST_CASE("if characters close together say the same in the same frame, only one of them is heard") {
    Pawns field;
    const auto sheet = field.LoadSheet("Sound/voice_battle");
    std::vector<PawnActionStateMachine*> actors;
    // The first two stand 1 apart, and the third is 5 away from its nearest neighbour.
    for (const float x : {0.0f, 1.0f, 6.0f})
        actors.push_back(&field.AddActor({x, 0, 0}));
    const auto volumes = [&](std::vector<const char*> cues) {
        // Moves on to a new frame, so that the voices of the previous call don't silence the new
        // ones.
        field.Play();
        std::vector<float> volumes;
        for (size_t i = 0; i < actors.size(); ++i) {
            actors[i]->PlayVoice(sheet, cues[i], 0, 0.5f);
            // States wait for the end of the voice, so a silent voice must play, too.
            CHECK(actors[i]->IsPlayVoice());
            volumes.push_back(actors[i]->voice_component->audio_source->player.Volume());
        }
        return volumes;
    };
    // The second actor is silent because the first one, close by, already says the same. The third
    // is far enough away to be heard.
    CHECK(volumes({"vo_btl_start", "vo_btl_start", "vo_btl_start"}) == std::vector{0.5f, 0.0f, 0.5f});
    // The same cue is now used only by the two actors that are 6 apart, so nobody is silenced.
    CHECK(volumes({"vo_btl_dead", "vo_btl_start", "vo_btl_dead"}) == std::vector{0.5f, 0.5f, 0.5f});
}

TEST_CASE("the sounds of a removed character fade out") {
    Pawns field;
    const auto sheet = field.LoadSheet("Sound/battle");
    field.AddActor({0, 0, 0}).PlaySE({0, 0, 0}, sheet, "se_btl_charge", 0, 1, true);
    field.Play();
    field.objects.DeleteObject(ObjectGroup::Player);
    field.PlayFor(0.8);
    // After 0.8 seconds the looped sound can still be heard, though its character is gone. After
    // 1.2 seconds it must have ended.
    CHECK(PlayingSounds() == std::vector<std::string>{"se_btl_charge"});
    field.PlayFor(0.4);
    CHECK(PlayingSounds().empty());
}
