/*
 * Plays sounds from files, generated sounds and a movie, and checks what can be heard or seen. A
 * test sets up a player, steps the engine for some frames and then reads the player's status or
 * the average loudness. Sound::Loudness covers the whole output and not one player, so a sound
 * left over from an earlier part would distort the next measurement. Where no other time step is
 * given, the expected frame counts fit 60 frames per second.
 */
#include "engine/audio/LipSync.h"
#include "engine/audio/MoviePlayer.h"
#include "engine/audio/SoundPlayer.h"
#include "engine/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Build.h"
#include "tests/support/LoggedErrors.h"

using namespace engine;

namespace {

// Loading takes two stages with a step after each: the first makes the sheet itself available, and
// the second its sounds. Result can't be used before the first step.
std::shared_ptr<const CueSheet> LoadSheet(Engine& engine, std::string key) {
    auto sheet = LoadAsset<CueSheet>(key);
    engine.Step();
    sheet.Result()->Load();
    engine.Step();
    REQUIRE(sheet.Result()->IsLoaded());
    return sheet.Result();
}

// Both channels of a stereo hum carry the same wave, because `i / channels` gives the samples of
// one moment the same phase: with two channels, samples 6 and 7 both use 3.
std::shared_ptr<const CueSheet> HalfSecond(int channels) {
    Pcm hum{.channels = channels};
    for (int i = 0; i < hum.rate / 2 * channels; ++i)
        hum.samples.push_back(int16_t(8000 * std::sin(0.04 * (i / channels))));
    return std::make_shared<const CueSheet>("hum", "Volume_SE", std::move(hum));
}

// Averages the loudness over the given frames, which must be more than 0 because the sum is
// divided by them. Where the result is ignored, the call only lets time pass.
float LoudnessAfter(Engine& engine, int frames) {
    float sum = 0;
    for (int i = 0; i < frames; ++i) {
        engine.Step();
        sum += Sound::Loudness();
    }
    return sum / float(frames);
}

}

TEST_CASE("a sound player can fade music in and out") {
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
    // Without this, the reduced category volume would also lower the measurements of the fade.
    Sound::SetCategoryVolume("Volume_BGM", 1);
    player->Stop();
    // The status changes at once, but the sound fades for 500 milliseconds, or 30 frames. It is
    // therefore still heard in the next 10 frames and is silent after 40.
    CHECK(player->GetStatus() == SoundPlayer::Status::Stopped);
    CHECK(LoudnessAfter(engine, 10) > 0.005);
    LoudnessAfter(engine, 30);
    CHECK(LoudnessAfter(engine, 5) < 1e-4);

    player->Start();
    CHECK(LoudnessAfter(engine, 10) > 0.005);
    // Unlike Stop, destroying the player silences the sound within about a frame, despite the fade
    // time.
    player = nullptr;
    engine.Step();
    CHECK(LoudnessAfter(engine, 5) < 1e-3);
}

TEST_CASE("the music of a closed scene fades out") {
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/bgm_title");
    SceneObject& object = Scene::Open("Field").Add("Music");
    SoundPlayer& player = object.Add<SoundSource>().player;
    player.SetCue(sheet, "sv_bgm_title");
    player.SetFade(0, 500);
    player.Start();
    const float full = LoudnessAfter(engine, 10);
    // `player` is part of the removed object, so it isn't used after this line. The sound outlives
    // it and fades.
    SceneObject::Remove(&object);
    const float fading = LoudnessAfter(engine, 15);
    CHECK(fading > full / 3);
    CHECK(fading < full);
    LoudnessAfter(engine, 30);
    CHECK(LoudnessAfter(engine, 5) < 1e-4);
}

TEST_CASE("a sound player reports when a sound has ended or can't be played") {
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
    // The sounds are gone, so the player has to wait for them. The second Unload takes them away
    // again before a step can deliver them, which turns the waiting into an error.
    player.Start();
    CHECK(player.GetStatus() == SoundPlayer::Status::Preparing);
    sheet->Unload();
    engine.Step();
    CHECK(player.GetStatus() == SoundPlayer::Status::Error);
    player.SetCue(sheet, "nothing");
    player.Start();
    CHECK(player.GetStatus() == SoundPlayer::Status::Error);
}

TEST_CASE("a cue sheet can be unloaded while the sounds are still loading") {
    Engine engine;
    LoggedErrors errors;
    auto sheet = std::make_shared<const CueSheet>(
        "menu", std::vector<CueData>{{.name = "close", .file = "Sound/menu/se_sys_menu_close"}});
    sheet->Load().Forget();
    // The load is still under way, and its result must be dropped: the cue has no sound after the
    // step.
    sheet->Unload();
    engine.Step();
    CHECK(!sheet->Sound(sheet->cues[0]));
    sheet->Load().Forget();
    // Letting go of the sheet during a load must not log an error either.
    sheet = nullptr;
    engine.Step();
    CHECK(errors.texts.empty());

    SoundPlayer player;
    // The cue's file is JSON and not a sound, so it can't be loaded. The single error names both
    // the file and the sheet, so that the broken cue can be found.
    player.SetCue(std::make_shared<const CueSheet>(
                      "broken", std::vector<CueData>{{.name = "text", .file = "Sound/menu.json"}}),
                  "text");
    player.Start();
    LoudnessAfter(engine, 10);
    CHECK(player.GetStatus() == SoundPlayer::Status::Error);
    REQUIRE(errors.texts.size() == 1);
    CHECK(errors.texts[0].find("the file Sound/menu.json of the cue sheet broken") != std::string::npos);
}

TEST_CASE("a sound player's pitch and volume also apply to sounds that are started later") {
    Engine engine;
    auto sheet = HalfSecond(1);
    auto music = std::make_shared<const CueSheet>(
        "music", std::vector<CueData>{{.name = "sv_bgm_title", .file = "Sound/bgm_title/sv_bgm_title"}});
    SoundPlayer player, other;
    player.SetCue(sheet, "hum");
    // 1200 cents are an octave, so the hum plays twice as fast and lasts a quarter of a second, or
    // 15 frames. It is heard in the first 12 frames and has ended after 18.
    player.SetPitch(1200);
    player.Start();
    CHECK(LoudnessAfter(engine, 12) > 0.05);
    LoudnessAfter(engine, 6);
    CHECK(player.GetStatus() == SoundPlayer::Status::Ended);

    // The sound is still loading when it is paused.
    player.SetCue(music, "sv_bgm_title");
    player.Start();
    player.Pause(true);
    CHECK(LoudnessAfter(engine, 5) < 1e-3);
    // The volume is set during the pause and must still hold when the music goes on. A negative
    // volume means silence here.
    player.SetVolume(-0.1f);
    player.Pause(false);
    CHECK(LoudnessAfter(engine, 5) < 1e-3);
    // The invalid volume of `player` doesn't affect `other`.
    other.SetCue(sheet, "hum");
    other.Start();
    CHECK(LoudnessAfter(engine, 5) > 0.05);
}

TEST_CASE("mono and stereo sounds are equally loud, and music can start despite 300 sound effects") {
    Engine engine;
    std::array<float, 2> loudness = {};
    for (int channels : {1, 2}) {
        // The player is destroyed at the end of each pass. Otherwise the mono hum, which lasts 30
        // frames but is measured for 20, would still add to the stereo measurement.
        SoundPlayer player;
        player.SetCue(HalfSecond(channels), "hum");
        player.Start();
        loudness[size_t(channels - 1)] = LoudnessAfter(engine, 20);
    }
    CHECK(loudness[1] == doctest::Approx(loudness[0]).epsilon(0.03));

    SoundPlayer effects, music;
    effects.SetCue(HalfSecond(1), "hum");
    // All these effects are started before the music, which must still be playing one step after
    // its start.
    for (int i = 0; i < 300; ++i)
        effects.Start();
    engine.Step();
    music.SetCue(std::make_shared<const CueSheet>("music", "Volume_BGM",
                                                  Pcm{.samples = std::vector<int16_t>(48000, 8000)}),
                 "music");
    music.Start();
    engine.Step();
    CHECK(music.GetStatus() == SoundPlayer::Status::Playing);
}

TEST_CASE("a long sound plays to the end without gaps") {
    Engine engine;
    // A constant signal has no quiet moments of its own, so a low value in a single frame means a
    // gap.
    const auto constant = [](double seconds) {
        Pcm sound{.rate = 8000};
        sound.samples.assign(size_t(sound.rate * seconds), 8000);
        return std::make_shared<const CueSheet>("constant", "Volume_BGM", std::move(sound));
    };
    SoundPlayer player;
    player.SetCue(constant(12.3), "constant");
    player.Start();
    engine.Step();
    float quietest = 1;
    // Measures only 12 of the 12.3 seconds, so that the sound's end doesn't count as a gap. The 30
    // frames after the loop bring the time to about 12.5 seconds, past the end.
    for (int i = 0; i < 12 * 60; ++i)
        quietest = std::min(quietest, LoudnessAfter(engine, 1));
    CHECK(quietest > 0.1);
    LoudnessAfter(engine, 30);
    CHECK(player.GetStatus() == SoundPlayer::Status::Ended);

    player.SetCue(constant(0.7), "constant");
    player.SetLoop(true);
    player.Start();
    // A single long step must carry the loop over many repetitions: 9 seconds are 12 full passes
    // of 0.7 seconds (8.4 seconds) and a part of the next.
    engine.Step(9);
    engine.Step();
    CHECK(LoudnessAfter(engine, 3) > 0.1);
    CHECK(player.GetStatus() == SoundPlayer::Status::Playing);
}

TEST_CASE("a sound with a position is silent if the listener is far away") {
    Engine engine;
    SoundSource* source = nullptr;
    SceneObject* ears = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        source = &scene.Add("Source").Add<SoundSource>();
        ears = &scene.Add("Ears");
        ears->Add<SoundListener>();
    });
    source->SetPositioned(true);
    // The measurements of one pass take 14 frames and the hum lasts 30, so the silence at the end
    // comes from the distance and not from the end of the sound.
    for (int channels : {1, 2}) {
        CAPTURE(channels);
        source->object().transform.SetPosition({100, 0, 0});
        source->player.SetCue(HalfSecond(channels), "hum");
        source->player.Start();
        CHECK(LoudnessAfter(engine, 3) < 1e-3);
        source->object().transform.SetPosition({5, 0, 0});
        // The frames right after a move aren't measured, so that only the settled loudness counts.
        LoudnessAfter(engine, 2);
        CHECK(LoudnessAfter(engine, 3) > 0.05);
        ears->transform.SetPosition({-100, 0, 0});
        LoudnessAfter(engine, 3);
        CHECK(LoudnessAfter(engine, 3) < 1e-3);
        // Puts the listener back, so that the stereo pass starts with the same distances as the
        // mono pass.
        ears->transform.SetPosition({0, 0, 0});
        engine.Step();
    }
}

TEST_CASE("the vowels in a voice recording are recognised") {
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/voice_system");
    // `says` lists the vowels in the order in which they are spoken, and each lasts `seconds`.
    struct Voice {
        const char* cue;
        std::string says;
        double seconds;
    };
    for (auto& [cue, says, seconds] :
         {Voice{"vo_greeting", "aioua", 0.16}, {"vo_level_up", "eaoi", 0.16}, {"vo_title", "uaieoa", 0.14}}) {
        auto sound = sheet->Sound(*sheet->Find(cue));
        std::string heard;
        for (size_t i = 0; i < says.size(); ++i) {
            // Looks at the middle of each vowel, away from its neighbours: the third vowel of 0.16
            // seconds is read at 2.5 * 0.16 = 0.4 seconds.
            Vowels vowels = AnalyzeVowels(*sound, int64_t((double(i) + 0.5) * seconds * sound->rate));
            // The position of the strongest vowel selects the letter, so Vowels must keep the
            // order a, i, u, e, o.
            heard += "aiueo"[std::ranges::max_element(vowels) - vowels.begin()];
        }
        CHECK(heard == says);
        CHECK(AnalyzeVowels(*sound, sound->Frames() + 5000) == Vowels{});
    }
}

TEST_CASE("a character's mouth moves with the voice, and closes when lip-sync is switched off") {
    // Stores the weights in a map, so that the test can tell an index that was never written from
    // one with the weight 0.
    struct Face final : Behaviour, BlendShapes {
        std::map<int, float> weights;
        int BlendShapeCount() const override { return 5; }
        int BlendShapeIndex(std::string_view) const override { return -1; }
        float BlendShapeWeight(int index) const override { return weights.at(index); }
        void SetBlendShapeWeight(int index, float weight) override { weights[index] = weight; }
    };
    Engine engine;
    auto sheet = LoadSheet(engine, "Sound/voice_system");
    Face* face = nullptr;
    LipSync* lips = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        SceneObject& head = scene.Add("Head");
        face = &head.Add<Face>();
        lips = &head.Add<LipSync>();
        lips->source = &head.Add<SoundSource>();
        lips->face = face;
        // One index for each vowel, in the order a, i, u, e, o. The -1 marks a vowel without a
        // shape, for which nothing may be written.
        lips->shapes = {7, 8, -1, 9, 10};
    });
    lips->source->player.SetCue(sheet, "vo_greeting");
    lips->source->player.Start();
    // 8 frames are about 0.13 seconds, so the voice is still in its first vowel, an `a` of 0.16
    // seconds. Shape 7 is therefore open and shape 8, for `i`, is not.
    LoudnessAfter(engine, 8);
    CHECK(face->weights.at(7) > 50);
    CHECK(face->weights.at(8) < 30);
    CHECK(!face->weights.contains(-1));
    lips->SetEnabled(false);
    // No step lies between, so switching off must reset the weights at once.
    CHECK(face->weights.at(7) == 0);
}

TEST_CASE("a movie plays at normal speed at any frame rate of the game") {
    Engine engine;
    MoviePlayer* movie = nullptr;
    Scene::Open("test", [&](Scene& scene) {
        movie = &ui::Fill(ui::Screen(scene, "Screen"), "Film", {1, 1, 1, 1}).object().Add<MoviePlayer>();
    });
    movie->SetFile("Movie/Title_Movie01");
    movie->Play();
    CHECK(movie->GetStatus() == MoviePlayer::Status::Preparing);
    // How many frames the preparation takes isn't fixed, so the test waits for the status.
    REQUIRE(engine.StepUntil([&] { return movie->GetStatus() == MoviePlayer::Status::Playing; }));
    CHECK(movie->FrameRate() == doctest::Approx(24));
    CHECK(movie->FrameCount() == 144);
    for (int i = 0; i < 10; ++i)
        engine.Step();
    CHECK(movie->object().GetRequired<Image>().sprite.Size() == glm::vec2(640, 360));
    // 144 pictures at 24 per second last 6 seconds, or 360 frames. The limit of 400 keeps a movie
    // that never ends from blocking the test.
    for (int i = 0; i < 400 && movie->GetStatus() == MoviePlayer::Status::Playing; ++i)
        engine.Step();
    CHECK(movie->GetStatus() == MoviePlayer::Status::PlayEnd);
    CHECK(movie->Seconds() == doctest::Approx(6).epsilon(0.05));

    // With fewer frames per second than the movie has, pictures are skipped, but the duration stays.
    movie->Play();
    int frames = 0;
    while (movie->GetStatus() != MoviePlayer::Status::PlayEnd && ++frames < 200)
        engine.Step(1.0 / 10);
    // The same 6 seconds are 60 steps of a tenth of a second.
    CHECK(frames == doctest::Approx(60).epsilon(0.05));

    LoggedErrors errors;
    movie->SetFile("Movie/none");
    movie->Play();
    engine.Step();
    engine.Step();
    CHECK(movie->GetStatus() == MoviePlayer::Status::Error);
    CHECK(errors.texts.size() == 1);
}
