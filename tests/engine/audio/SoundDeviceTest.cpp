#include "engine/audio/SoundPlayer.h"
#include "engine/core/Ranges.h"
#include "engine/Engine.h"
#include "tests/support/KeptFolder.h"
#include "tests/support/LoggedErrors.h"

#include <fstream>

#include <SDL.h>

using namespace engine;

namespace {

// A sound device that writes its output to a file. While the file's folder is missing, the device can't be
// opened. OpenAL reads its settings only once, so they must be set before the program's first test starts.
struct SpeakerFile {
    const KeptFolder folder;
    std::filesystem::path settings = folder.path / "settings", output = folder.path / "on" / "speaker.wav";

    SpeakerFile() {
        std::ofstream(settings) << "drivers=wave\nsample-type=int16\n[wave]\nfile=" << output.string()
                                << "\n";
        setenv("ALSOFT_CONF", settings.c_str(), 1);
    }
};
const SpeakerFile speaker;

// A hum that begins after half a second of silence.
std::shared_ptr<const CueSheet> LateHum(double seconds) {
    Pcm hum;
    for (int i = 0; i < int(hum.rate * seconds); ++i)
        hum.samples.push_back(i < hum.rate / 2 ? 0 : int16_t(8000 * std::sin(0.04 * i)));
    return std::make_shared<const CueSheet>("hum", "Volume_SE", std::move(hum));
}

std::vector<int16_t> Recorded() {
    std::ifstream file(speaker.output, std::ios::binary);
    file.seekg(44);
    std::vector<int16_t> samples;
    for (int16_t sample; file.read(reinterpret_cast<char*>(&sample), sizeof sample);)
        samples.push_back(sample);
    return samples;
}

}

TEST_CASE("sounds keep their playback positions when the sound device appears or is lost") {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    Engine engine({.window = true, .size = {64, 36}});
    SoundPlayer music, paused, effect;
    for (SoundPlayer* player : {&music, &paused, &effect}) {
        player->SetCue(LateHum(player == &effect ? 0.7 : 20), "hum");
        player->Start();
    }
    const auto step = [&](int frames) {
        while (frames-- > 0)
            engine.Step();
    };
    step(36);
    paused.Pause(true);
    const int64_t pausedAt = paused.PlaybackPosition().second;
    CHECK(pausedAt > 24000);
    // Without a device, sounds still end on time.
    step(10);
    CHECK(effect.GetStatus() == SoundPlayer::Status::Ended);

    // /dev/full refuses everything that is written to it, so this device is lost as soon as a sound plays.
    std::filesystem::create_directory(speaker.output.parent_path());
    std::filesystem::create_symlink("/dev/full", speaker.output);
    const LoggedErrors log(LogLevel::Info);
    REQUIRE(engine.StepUntil([&] { return Contains(log.texts, "the sound device was lost"); }));
    CHECK(music.GetStatus() == SoundPlayer::Status::Playing);
    std::filesystem::remove(speaker.output);
    REQUIRE(engine.StepUntil([&] { return Recorded().size() > 10000; }));
    CHECK(music.GetStatus() == SoundPlayer::Status::Playing);
    CHECK(music.PlaybackPosition().second > 48000);
    const auto samples = Recorded();
    CHECK(*std::max_element(samples.begin(), samples.begin() + 2000) > 1000);

    paused.Pause(false);
    engine.Step();
    CHECK(paused.PlaybackPosition().second >= pausedAt);
}

TEST_CASE("pausing, resuming and stopping a sound makes no click") {
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    std::filesystem::create_directories(speaker.output.parent_path());
    std::filesystem::remove(speaker.output);
    Engine engine({.window = true, .size = {64, 36}});
    const auto loudnessAfterwards = [&] {
        const auto before = std::filesystem::file_size(speaker.output);
        REQUIRE(
            engine.StepUntil([&] { return std::filesystem::file_size(speaker.output) > before + 40000; }));
        return std::abs(Recorded().back());
    };
    SoundPlayer player;
    // Play a constant signal: if it is cut off without a fade, the samples jump.
    player.SetCue(std::make_shared<const CueSheet>("constant", "Volume_SE",
                                                   Pcm{.samples = std::vector<int16_t>(48000 * 60, 8000)}),
                  "constant");
    player.Start();
    CHECK(loudnessAfterwards() > 4000);
    const size_t started = Recorded().size();
    player.Pause(true);
    CHECK(loudnessAfterwards() < 10);
    player.Pause(false);
    CHECK(loudnessAfterwards() > 4000);
    player.Stop(true);
    CHECK(loudnessAfterwards() < 10);

    const auto samples = Recorded();
    int highestJump = 0;
    for (size_t i = started; i < samples.size(); ++i)
        highestJump = std::max(highestJump, std::abs(samples[i] - samples[i - 2]));
    CHECK(highestJump < 200);
}
