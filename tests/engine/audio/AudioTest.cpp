#include "engine/audio/LipSync.h"
#include "engine/audio/MoviePlayer.h"
#include "engine/audio/SoundPlayer.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

std::shared_ptr<const CueSheet> LoadSheet(Engine& engine, std::string key) {
    auto sheet = LoadAsset<CueSheet>(key);
    engine.Step();
    sheet.Result()->Load();
    engine.Step();
    REQUIRE(sheet.Result()->IsLoaded());
    return sheet.Result();
}

float LoudnessAfter(Engine& engine, int frames) {
    float sum = 0;
    for (int i = 0; i < frames; ++i) {
        engine.Step();
        sum += Sound::Loudness();
    }
    return sum / float(frames);
}

}

TEST_CASE("music fades, follows its category, and stops with its player") {
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/bgm_title");
    auto player = std::make_unique<SoundPlayer>();
    player->SetCue(sheet, "sv_bgm_title");
    player->SetFade(0, 500);
    player->Start();
    float full = LoudnessAfter(engine, 30);
    CHECK(full > 0.01);
    CHECK(player->GetStatus() == SoundPlayer::Status::Playing);
    Sound::SetCategoryVolume("Volume_BGM", 0.1f);
    CHECK(LoudnessAfter(engine, 30) < full / 3);
    Sound::SetCategoryVolume("Volume_BGM", 1);
    player->Stop();
    CHECK(player->GetStatus() == SoundPlayer::Status::Stopped);
    CHECK(LoudnessAfter(engine, 10) > 0.005);
    LoudnessAfter(engine, 30);
    CHECK(LoudnessAfter(engine, 5) < 1e-4);

    player->Start();
    CHECK(LoudnessAfter(engine, 10) > 0.005);
    player = nullptr;
    engine.Step();
    CHECK(LoudnessAfter(engine, 5) < 1e-3);
}

TEST_CASE("an effect ends by itself; a sheet that is taken away ends what waits for it") {
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/menu");
    CHECK(sheet->Milliseconds("se_sys_menu_cursor") > 50);
    SoundPlayer player;
    player.SetCue(sheet, "se_sys_menu_cursor");
    player.Start();
    player.Start();
    CHECK(LoudnessAfter(engine, 3) > 0.01);
    LoudnessAfter(engine, 30);
    CHECK(player.GetStatus() == SoundPlayer::Status::Ended);

    sheet->Unload();
    player.Start();
    CHECK(player.GetStatus() == SoundPlayer::Status::Preparing);
    sheet->Unload();
    engine.Step();
    CHECK(player.GetStatus() == SoundPlayer::Status::Error);
    player.SetCue(sheet, "nothing");
    player.Start();
    CHECK(player.GetStatus() == SoundPlayer::Status::Error);
}

TEST_CASE("a voice's vowels are heard") {
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/voice_system");
    // Speaks a, i, o, u, a for 0.16 seconds each.
    auto sound = sheet->Sound(*sheet->Find("vo_greeting"));
    std::string heard;
    for (int i = 0; i < 5; ++i) {
        Vowels vowels = AnalyzeVowels(*sound, int64_t((0.08 + 0.16 * i) * sound->rate));
        heard += "aiueo"[std::ranges::max_element(vowels) - vowels.begin()];
    }
    CHECK(heard == "aioua");
    CHECK(AnalyzeVowels(*sound, sound->Frames() + 5000) == Vowels{});
}

TEST_CASE("a film shows its pictures in time and ends") {
    Engine engine;
    MoviePlayer* movie = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        movie = &ui::Fill(ui::Screen(scene, "Screen"), "Film", {1, 1, 1, 1}).object().Add<MoviePlayer>();
    });
    movie->SetFile("Movie/Title_Movie01");
    movie->Play();
    CHECK(movie->GetStatus() == MoviePlayer::Status::Preparing);
    REQUIRE(engine.StepUntil([&] { return movie->GetStatus() == MoviePlayer::Status::Playing; }));
    CHECK(movie->FrameRate() == doctest::Approx(24));
    CHECK(movie->FrameCount() == 144);
    for (int i = 0; i < 10; ++i)
        engine.Step();
    CHECK(movie->object().Need<Image>().sprite.Size() == glm::vec2(640, 360));
    for (int i = 0; i < 400 && movie->GetStatus() == MoviePlayer::Status::Playing; ++i)
        engine.Step();
    CHECK(movie->GetStatus() == MoviePlayer::Status::PlayEnd);
    CHECK(movie->Seconds() == doctest::Approx(6).epsilon(0.05));

    LoggedErrors errors;
    movie->SetFile("Movie/none");
    movie->Play();
    engine.Step();
    engine.Step();
    CHECK(movie->GetStatus() == MoviePlayer::Status::Error);
    CHECK(errors.texts.size() == 1);
}
