/*
 * Runs PartyMenuCharacterController on a stage of its own, with three model stands and no party
 * menu around it. The tests ask for models by member index and style, zoom in or out, and then
 * look at the motion, the visibility and the voice of each stand. Models and voices arrive some
 * frames after they are asked for, so a test has to wait for them before it can judge what is
 * shown or heard.
 */
#include "engine/audio/PlayingSounds.h"
#include "game/menus/party/PartyMenuCharacterController.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"
#include "tests/support/MasterRows.h"

using namespace solvane;

namespace {

struct Stands {
    Stands() {
        UseMasterContent({"StyleMaster", "AnotherCharacterMaster", "CharacterGalleryMaster",
                          "CharacterCostumeMaster", "CostumeModelMaster", "PartyStyleActionMaster",
                          "ConCharacterGroupMaster"});
        SceneObject& stage = Scene::Open("Menu").Add("Stage");
        members = &stage.Add<PartyMenuCharacterController>();
        // The position in _stands is the member index that the helpers and the controller calls
        // use, so the indexes run from 0 to 2.
        for (int i = 0; i < 3; ++i)
            members->_stands.push_back(&stage.AddChild("Stand").Add<ModelStage>());
        game.StepFrames(1);
    }
    MotionPlayer* PlayerOf(size_t member) const { return members->_stands[member]->GetMotionPlayer(); }
    // False both for a hidden model and for one that hasn't loaded. A test that expects a hidden
    // member must first wait until its model is there.
    bool IsSeen(size_t member) const {
        const auto& model = members->_stands[member]->Model();
        return model && model->ActiveSelf();
    }
    // The name of the voice line that a member speaks; empty if there is none.
    std::string Line(size_t member) const {
        // Model() is used without a null check, so says() asks PlayerOf(0) first.
        const auto face = members->_stands[member]->Model()->GetInChildren<SoundSource>();
        const CueData* cue = face ? face->player.Cue() : nullptr;
        return cue ? cue->name : "";
    }
    Game game;
    Ref<PartyMenuCharacterController> members;
};

}

TEST_CASE("a party member speaks a greeting when added, and a different line after a costume change") {
    Stands stands;
    // Each row has its own cue, so the name tells which row was chosen. The first call passes
    // costume 1011, but the expected vo_greeting is in the row for costume 0. Choosing vo_title
    // would fail the test.
    SetMasterRows("SystemVoiceMaster", "characterId,action,costumeId,acbFile,cueFile\n"
                                       "101,8,0,Sound/voice_system,vo_greeting\n"
                                       "101,8,1011,Sound/voice_system,vo_title\n"
                                       "101,9,1011,Sound/voice_system,vo_level_up\n");
    const auto says = [&](const char* line) {
        return stands.game.Until([&] { return stands.PlayerOf(0) && stands.Line(0) == line; }, 10);
    };
    stands.members->CreateModel(0, 1001, {{1011, false}}, true);
    CHECK(says("vo_greeting"));
    // No frame runs between these two calls. The second differs from the very first call only in
    // its last argument, and that moves the expected line from action 8 to action 9.
    stands.members->CreateModel(0, 1001, {}, true);
    stands.members->CreateModel(0, 1001, {{1011, false}}, true, true);
    CHECK(says("vo_level_up"));
}

TEST_CASE("in close-up, a party member strikes a pose, and the other members are hidden") {
    // In the second round the zoom is requested before the models have loaded, and the result must
    // be the same.
    for (const bool comes_later : {false, true}) {
        CAPTURE(comes_later);
        Stands stands;
        const auto create = [&] {
            for (int i = 0; const int style : {1001, 2001, 3001})
                stands.members->CreateModel(i++, style);
        };
        const auto are_there = [&] { return stands.PlayerOf(0) && stands.PlayerOf(1) && stands.PlayerOf(2); };
        create();
        if (!comes_later) REQUIRE(stands.game.Until(are_there));
        stands.members->PlayZoomIn(1);
        REQUIRE(stands.game.Until(are_there));
        stands.game.StepFrames(1);
        CHECK(stands.PlayerOf(1)->IsPlaying());
        CHECK(stands.IsSeen(1));
        CHECK_FALSE((stands.IsSeen(0) || stands.IsSeen(2)));

        // After zooming out, all members are visible. The member that was in close-up finishes its pose, and
        // then stands still.
        stands.members->PlayZoomOut(1, true);
        CHECK((stands.IsSeen(0) && stands.IsSeen(1) && stands.IsSeen(2)));
        CHECK(stands.PlayerOf(1)->IsPlaying());
        CHECK(stands.game.Until([&] { return !stands.PlayerOf(1)->IsPlaying(); }));
    }
}

TEST_CASE("a party member stops speaking when the player leaves the close-up") {
    Stands stands;
    SetMasterRows("SystemVoiceMaster", "characterId,action,costumeId,acbFile,cueFile\n"
                                       "101,8,0,Sound/voice_system,vo_greeting\n");
    stands.members->CreateModel(0, 1001);
    // In the second round the player leaves before the voice has loaded.
    for (const bool is_heard : {true, false}) {
        CAPTURE(is_heard);
        REQUIRE(stands.game.Until([&] { return stands.PlayerOf(0); }));
        stands.members->PlayZoomIn(0);
        if (is_heard) REQUIRE(stands.game.Until([] { return !PlayingSounds().empty(); }, 10));
        stands.members->PlayZoomOut(0, false);
        // These frames give a voice that was still loading the chance to start, which the check
        // would then notice.
        stands.game.StepFrames(20);
        CHECK(PlayingSounds().empty());
    }
}
