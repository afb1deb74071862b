#include "engine/audio/SoundPlayer.h"

#include "engine/audio/PlayingSounds.h"
#include "engine/core/Global.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/Engine.h"
#include "engine/scene/SceneObject.h"

#define AL_ALEXT_PROTOTYPES
#include <al.h>
#include <alc.h>
#include <alext.h>

namespace engine {

const glm::vec3& SoundPlace::Position() const {
    if (object) position = object->transform.Position();
    return position;
}

struct SoundPlayer::Voice {
    std::shared_ptr<const CueSheet> sheet;
    const CueData* cue;
    std::string selector;
    bool loop;
    std::shared_ptr<const SoundPlace> place;
    std::shared_ptr<const Pcm> sound;
    ALuint source = 0;
    ALuint buffer = 0;
    // In samples; OpenAL forgets how far a source has played when its device is lost.
    ALint position = 0;
    // Moves from 0 to 1 and back with the fades.
    float level = 1;
    float change = 0;
    bool paused = false;
    bool ended = false;

    void FreeSource() {
        if (source) alDeleteSources(1, &source);
        if (buffer) alDeleteBuffers(1, &buffer);
        source = buffer = 0;
    }
    void Free() {
        FreeSource();
        ended = true;
    }
};

namespace {

struct Output {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    // Without a sound device the engine takes the samples itself, so that sounds end in time.
    bool loopback = false;
    // In seconds, while the player's sound device is missing.
    float untilRetry = 1;
    float retryDelay = 1;
    double owed = 0;
    float loudness = 0;
    std::vector<SoundPlayer*> players;
    // Hold the voices that were fading out when their own players ended.
    std::vector<std::unique_ptr<SoundPlayer>> fadingPlayers;
    std::map<std::string, float> categories;
};

Global<Output> output;
// Of what nobody hears: enough to tell how loud it is.
constexpr int mixRate = 16000;
constexpr float longestRetryDelay = 8;

// Returns a context on the player's sound device, or nullptr if there is none.
ALCcontext* OpenDevice() {
    ALCdevice* device = alcOpenDevice(nullptr);
    if (!device) return nullptr;
    ALCcontext* context = alcCreateContext(device, nullptr);
    if (!context) alcCloseDevice(device);
    return context;
}

ALCcontext* OpenLoopback() {
    ALCint format[] = {ALC_FORMAT_TYPE_SOFT,
                       ALC_SHORT_SOFT,
                       ALC_FORMAT_CHANNELS_SOFT,
                       ALC_STEREO_SOFT,
                       ALC_FREQUENCY,
                       mixRate,
                       0};
    return alcCreateContext(alcLoopbackOpenDeviceSOFT(nullptr), format);
}

// Plays from now on through the given context of a device, or without one through the loopback.
void SetOutput(ALCcontext* context) {
    output->loopback = !context;
    output->context = context ? context : OpenLoopback();
    if (!output->context || !alcMakeContextCurrent(output->context)) throw Error("no sound output");
    output->device = alcGetContextsDevice(output->context);
    output->loudness = 0;
    alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
}

void OpenOutput() { SetOutput(Engine::Options().window ? OpenDevice() : nullptr); }

// False once the sound device was unplugged or its sound server has ended.
bool IsConnected() {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(output->device, ALC_CONNECTED, 1, &connected);
    return connected;
}

void CloseOutput() {
    if (!output->device) return;
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(output->context);
    alcCloseDevice(output->device);
    output->device = nullptr;
    output->context = nullptr;
}

}

class SoundMixer {
public:
    static void Begin(SoundPlayer& player, SoundPlayer::Voice& voice) {
        voice.sound = voice.sheet->Sound(*voice.cue, voice.selector);
        if (!voice.sound) {
            log::Warning("the cue {} of {} has no sound", voice.cue->name, voice.sheet->name);
            player.last_ = SoundPlayer::Status::Error;
            voice.ended = true;
            return;
        }
        Play(player, voice);
    }

    // Plays the voice's sound from its position.
    static void Play(SoundPlayer& player, SoundPlayer::Voice& voice) {
        alGetError();
        alGenSources(1, &voice.source);
        alGenBuffers(1, &voice.buffer);
        if (alGetError() != AL_NO_ERROR) {
            log::Warning("too many sounds: {} is left out", voice.cue->name);
            voice.Free();
            return;
        }
        const Pcm& pcm = *voice.sound;
        alBufferData(voice.buffer, pcm.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     pcm.samples.data(), ALsizei(pcm.samples.size() * sizeof(int16_t)), pcm.rate);
        alSourcei(voice.source, AL_BUFFER, ALint(voice.buffer));
        alSourcei(voice.source, AL_LOOPING, voice.loop);
        alSourcei(voice.source, AL_SAMPLE_OFFSET, voice.position);
        alSourcei(voice.source, AL_SOURCE_RELATIVE, voice.place == nullptr);
        // Stereo sounds would else be heard from everywhere.
        if (voice.place) alSourcei(voice.source, AL_SOURCE_SPATIALIZE_SOFT, AL_TRUE);
        SetSound(player, voice);
        if (!voice.paused) alSourcePlay(voice.source);
    }

    static void SetSound(SoundPlayer& player, SoundPlayer::Voice& voice) {
        float gain =
            voice.level * player.volume_ * voice.cue->volume * Sound::CategoryVolume(voice.cue->category);
        alSourcef(voice.source, AL_GAIN, std::max(0.0f, gain));
        alSourcef(voice.source, AL_PITCH, std::exp2(player.pitch_ / 1200));
        if (!voice.place) return;
        const SoundPlace& place = *voice.place;
        const glm::vec3& position = place.Position();
        alSource3f(voice.source, AL_POSITION, position.x, position.y, -position.z);
        alSourcef(voice.source, AL_REFERENCE_DISTANCE, place.nearest);
        alSourcef(voice.source, AL_MAX_DISTANCE, place.farthest);
    }

    static void Step(SoundPlayer& player, float seconds) {
        for (auto& voice : player.voices_) {
            if (voice->ended) continue;
            if (!voice->source) {
                if (voice->sheet->IsLoaded())
                    Begin(player, *voice);
                else if (!voice->sheet->LoadRequested() || voice->sheet->HasFailed()) {
                    // The sheet was taken away, or its sounds are missing.
                    player.last_ = SoundPlayer::Status::Error;
                    voice->ended = true;
                }
                continue;
            }
            voice->level = std::clamp(voice->level + voice->change * seconds, 0.0f, 1.0f);
            SetSound(player, *voice);
            ALint position = 0, state = 0;
            alGetSourcei(voice->source, AL_SAMPLE_OFFSET, &position);
            alGetSourcei(voice->source, AL_SOURCE_STATE, &state);
            if (state == AL_PLAYING) voice->position = position;
            // A lost device stops its sources. KeepDevice plays them again.
            if (state == AL_STOPPED && !IsConnected()) continue;
            bool silent = voice->change < 0 && voice->level <= 0;
            if (state == AL_STOPPED) player.last_ = SoundPlayer::Status::Ended;
            if (silent) player.last_ = SoundPlayer::Status::Stopped;
            if (state == AL_STOPPED || silent) voice->Free();
        }
        std::erase_if(player.voices_, [](auto& voice) { return voice->ended; });
    }

    static void Tell(const SoundPlayer& player, std::vector<std::string>& cues) {
        for (auto& voice : player.voices_)
            if (!voice->ended) cues.push_back(voice->cue->name);
    }

    // Moves all voices to another output, where they go on from their positions.
    static void MoveTo(ALCcontext* context) {
        float position[3], orientation[6];
        alGetListenerfv(AL_POSITION, position);
        alGetListenerfv(AL_ORIENTATION, orientation);
        for (SoundPlayer* player : output->players)
            for (auto& voice : player->voices_)
                voice->FreeSource();
        CloseOutput();
        SetOutput(context);
        alListenerfv(AL_POSITION, position);
        alListenerfv(AL_ORIENTATION, orientation);
        for (SoundPlayer* player : output->players)
            for (auto& voice : player->voices_)
                if (voice->sound && !voice->ended) Play(*player, *voice);
    }

    // Moves to the loopback when the sound device was lost, and back as soon as there is one.
    static void KeepDevice(float seconds) {
        if (!Engine::Options().window) return;
        if (!output->loopback) {
            if (IsConnected()) return;
            log::Info("the sound device was lost");
            output->untilRetry = output->retryDelay = 1;
            MoveTo(nullptr);
            return;
        }
        output->untilRetry -= seconds;
        if (output->untilRetry > 0) return;
        // Each failed try prints several lines to the terminal, so the delay grows.
        output->untilRetry = output->retryDelay = std::min(2 * output->retryDelay, longestRetryDelay);
        ALCcontext* context = OpenDevice();
        if (!context) return;
        log::Info("found a sound device");
        MoveTo(context);
    }

    static void StepAll() {
        float seconds = Time::UnscaledDelta();
        KeepDevice(seconds);
        for (SoundPlayer* player : std::vector(output->players))
            Step(*player, seconds);
        std::erase_if(output->fadingPlayers, [](auto& player) { return player->voices_.empty(); });
        if (!output->loopback) return;
        // The last voice's end fades out after it is gone.
        if (output->loudness == 0 &&
            std::ranges::all_of(output->players, [](auto& player) { return player->voices_.empty(); }))
            return;
        output->owed += seconds * mixRate;
        int frames = int(output->owed);
        output->owed -= frames;
        if (frames <= 0 || frames > 10 * mixRate) return;
        std::vector<int16_t> samples(size_t(2 * frames));
        alcRenderSamplesSOFT(output->device, samples.data(), frames);
        double sum = 0;
        for (int16_t sample : samples)
            sum += double(sample) * sample;
        output->loudness = float(std::sqrt(sum / double(samples.size())) / 32768);
    }
};

namespace {

const PhaseStep openSound(Phase::Start, &OpenOutput, -800);
const PhaseStep returnToSound(Phase::Return, [] { alcMakeContextCurrent(output->context); });
const PhaseStep stepSound(Phase::Animate, &SoundMixer::StepAll, 900);
const PhaseStep closeSound(
    Phase::Stop,
    [] {
        for (auto& player : output->fadingPlayers)
            player->Stop(true);
        output->fadingPlayers.clear();
        CloseOutput();
    },
    -800);

}

SoundPlayer::SoundPlayer() { output->players.push_back(this); }

SoundPlayer::~SoundPlayer() {
    std::erase(output->players, this);
    if (!output->device) return;
    std::erase_if(voices_, [](auto& voice) {
        if (voice->change >= 0) voice->Free();
        return voice->ended;
    });
    if (voices_.empty()) return;
    auto fading = std::make_unique<SoundPlayer>();
    fading->volume_ = volume_;
    fading->pitch_ = pitch_;
    fading->voices_ = std::move(voices_);
    output->fadingPlayers.push_back(std::move(fading));
}

void SoundPlayer::SetCue(std::shared_ptr<const CueSheet> sheet, std::string_view name) {
    cue_ = sheet ? sheet->Find(name) : nullptr;
    if (!cue_) log::Warning("there is no cue {} in {}", name, sheet ? sheet->name : "no sheet");
    sheet_ = std::move(sheet);
}

void SoundPlayer::SetCue(std::shared_ptr<const CueSheet> sheet, int id) {
    cue_ = sheet ? sheet->Find(id) : nullptr;
    if (!cue_) log::Warning("there is no cue {} in {}", id, sheet ? sheet->name : "no sheet");
    sheet_ = std::move(sheet);
}

void SoundPlayer::Start() {
    if (!cue_) {
        last_ = Status::Error;
        return;
    }
    sheet_->Load();
    auto voice =
        std::make_shared<Voice>(Voice{sheet_, cue_, selector_, loop_.value_or(cue_->loop), place_, {}});
    if (fadeIn_ > 0) {
        voice->level = 0;
        voice->change = 1000 / float(fadeIn_);
    }
    voices_.push_back(voice);
    if (sheet_->IsLoaded()) SoundMixer::Begin(*this, *voice);
}

void SoundPlayer::Stop(bool atOnce) {
    last_ = Status::Stopped;
    for (auto& voice : voices_) {
        if (atOnce || fadeOut_ <= 0 || !voice->source)
            voice->Free();
        else
            voice->change = -1000 / float(fadeOut_);
    }
    std::erase_if(voices_, [](auto& voice) { return voice->ended; });
}

void SoundPlayer::Pause(bool paused) {
    for (auto& voice : voices_)
        if (std::exchange(voice->paused, paused) != paused && voice->source)
            paused ? alSourcePause(voice->source) : alSourcePlay(voice->source);
}

SoundPlayer::Status SoundPlayer::GetStatus() const {
    // A voice that fades out counts as stopped.
    for (auto& voice : voices_)
        if (voice->change >= 0) return voice->source ? Status::Playing : Status::Preparing;
    return last_;
}

std::pair<std::shared_ptr<const Pcm>, int64_t> SoundPlayer::Position() const {
    if (voices_.empty() || !voices_.back()->source) return {};
    return {voices_.back()->sound, voices_.back()->position};
}

void SoundSource::SetPositioned(bool positioned) {
    player.SetPlace(positioned ? std::make_shared<SoundPlace>(SoundPlace{.object = &object()}) : nullptr);
}

void SoundListener::OnLateFrame() { Sound::SetListener(transform().Position(), transform().Rotation()); }

std::vector<std::string> PlayingSounds() {
    std::vector<std::string> cues;
    for (const SoundPlayer* player : output->players)
        SoundMixer::Tell(*player, cues);
    return cues;
}

float Sound::CategoryVolume(const std::string& category) {
    auto at = output->categories.find(category);
    return at == output->categories.end() ? 1 : at->second;
}

void Sound::SetCategoryVolume(const std::string& category, float volume) {
    output->categories[category] = std::clamp(volume, 0.0f, 1.0f);
}

void Sound::SetListener(glm::vec3 position, glm::quat rotation) {
    // OpenAL looks along -Z.
    glm::vec3 forward = rotation * glm::vec3(0, 0, 1), up = rotation * glm::vec3(0, 1, 0);
    float both[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, both);
}

float Sound::Loudness() { return output->loudness; }

}
