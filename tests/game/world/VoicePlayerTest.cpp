/*
 * Tests how long VoicePlayer takes to finish a line, with and without a sound. The lines are
 * loaded first and then played by their index in the order of loading. The test feeds time in by
 * hand and measures when the callback arrives.
 */
#include "game/world/VoicePlayer.h"
#include "engine/render/Renderer.h"
#include "tests/support/Game.h"
#include "tests/support/MasterContent.h"

using namespace solvane;

TEST_CASE("a voice line without a sound file ends after five seconds") {
    Game game;
    UseMasterContent({"SystemVoiceMaster"});
    SceneObject& model = Scene::Open("Stage").Add("Somebody");
    MeshData face = forms::Box({1, 1, 1});
    // The face needs these shapes for blinking and lip sync. Their offsets are all zero, so
    // nothing is deformed.
    for (const char* shape : {"Blink", "A", "I", "U", "E", "O"})
        face.shapes.push_back({shape, std::vector<glm::vec3>(face.vertices.size())});
    model.AddChild("msh_face").Add<SkinnedMeshRenderer>().SetMesh(std::make_shared<Mesh>(std::move(face)));
    const auto seconds = [&](VoicePlayer& player, int index) {
        bool has_ended = false;
        player.Play(index, [&] { has_ended = true; });
        float time = 0;
        // Gives up after about 9 seconds, so a line that never ends fails the check instead of
        // hanging the test.
        for (; !has_ended && time < 9; time += 0.1f)
            player.Update(0.1f);
        CHECK_FALSE(player.IsPlaying());
        return std::lround(time);
    };

    const auto silent = Make<VoicePlayer>(101);
    silent->Load(0);
    silent->SetLipSyncComponent(model);
    CHECK(seconds(*silent, 0) == 5);

    const auto speaks = Make<VoicePlayer>(101);
    speaks->Load(100102);
    speaks->Load(-1);
    speaks->Load(SoundManager::SystemVoiceType::HomeMorning, {1001});
    speaks->SetLipSyncComponent(model);
    const auto length = [](const char* cue) {
        return SoundManager::instance()->GetLoadedSoundMillisecond("Sound/voice_home_101", cue);
    };
    // The sounds load in the background, and their length is 0 until then.
    REQUIRE(game.Until([&] { return length("vo_home_talk_101_1001_2") > 0; }));
    CHECK(seconds(*speaks, 0) == length("vo_home_talk_101_1001_2") / 1000);
    CHECK(seconds(*speaks, 1) == 0);
    CHECK(seconds(*speaks, 2) == length("vo_home_talk_101_morning") / 1000);

    speaks->Play(0, [] { FAIL("it was stopped"); });
    speaks->Stop();
    // This is longer than the line, so the callback would run here if Stop had kept it.
    speaks->Update(9);
    speaks->Unload();
    CHECK(length("vo_home_talk_101_1001_2") == 0);
}
