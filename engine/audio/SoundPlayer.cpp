#include "engine/audio/SoundPlayer.h"

#include "engine/audio/PlayingSounds.h"
#include "engine/core/Log.h"
#include "engine/core/Phases.h"
#include "engine/core/RunLocal.h"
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

namespace {

// The source of a voice that was cut off. Deleting it at once would cause a click, so it continues to play
// for a moment while OpenAL fades it out.
struct SilencedSource {
    ALuint source;
    // The source's playing position when it was silenced, in seconds.
    float silencedAt;
};

struct Output {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
    // Whether there is no sound device. The engine then fetches the samples itself, so that sounds last as
    // long as with a device.
    bool loopback = false;
    // While there is no sound device: the seconds until the next search for a device.
    float untilRetry = 1;
    // The seconds from one search for a sound device to the next search. Doubled after every failed search,
    // up to `longestRetryDelay`.
    float retryDelay = 1;
    double owed = 0;
    float loudness = 0;
    std::vector<SoundPlayer*> players;
    std::vector<SilencedSource> silenced;
    int sourceCount = 0;
    // Each of these continues the fading voices of a SoundPlayer that was destroyed.
    std::vector<std::unique_ptr<SoundPlayer>> fadingPlayers;
    std::map<std::string, float> categories;
};

RunLocal<Output> output;
// Samples per second of OpenAL's loopback device, which replaces a missing sound device. The samples are only
// used to measure the loudness of the game.
constexpr int mixRate = 16000;
constexpr float longestRetryDelay = 32;
// Sound effects get a source only while fewer than this many of OpenAL's 256 sources are in use. The rest
// stays free for music, voices and menus, however many sounds a battle plays.
constexpr int mostSourcesForEffects = 224;
// OpenAL plays a sound louder in stereo than in mono, by this factor.
constexpr float stereoLoudness = 1.68f;
// Wait this many seconds before deleting a silenced source. This must be longer than OpenAL's mixing period,
// because OpenAL needs one period to fade the source out.
constexpr float silencedSeconds = 0.05f;
// How many seconds of sound are queued in OpenAL, so that music doesn't stop during long frames.
constexpr double queuedAtStart = 3;
constexpr double queuedAhead = 8;

// Returns a context on the system's default sound device, or nullptr if there is none.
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

// Switches the output to the context of a sound device, or to the loopback device if `context` is null.
void SetOutput(ALCcontext* context) {
    output->loopback = !context;
    output->context = context ? context : OpenLoopback();
    if (!output->context || !alcMakeContextCurrent(output->context))
        throw Error("the sound output can't be opened");
    output->device = alcGetContextsDevice(output->context);
    output->loudness = 0;
    alDistanceModel(AL_LINEAR_DISTANCE_CLAMPED);
}

void OpenOutput() {
    SetOutput(Engine::Options().window ? OpenDevice() : nullptr);
    if (Engine::Options().window && output->loopback) log::Info("there is no sound device");
}

// False once the sound device was unplugged or its sound server has ended.
bool IsConnected() {
    ALCint connected = ALC_TRUE;
    alcGetIntegerv(output->device, ALC_CONNECTED, 1, &connected);
    return connected;
}

// Deletes the buffers that a source has played, and returns the length of their sound in samples.
int64_t DeletePlayedBuffers(ALuint source) {
    ALint count = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &count);
    std::vector<ALuint> buffers(size_t(count), 0);
    alSourceUnqueueBuffers(source, count, buffers.data());
    int64_t samples = 0;
    for (const ALuint buffer : buffers) {
        ALint bytes = 0, channels = 1;
        alGetBufferi(buffer, AL_SIZE, &bytes);
        alGetBufferi(buffer, AL_CHANNELS, &channels);
        samples += bytes / channels / int(sizeof(int16_t));
    }
    alDeleteBuffers(count, buffers.data());
    return samples;
}

float SecondsPlayed(ALuint source) {
    float seconds = 0;
    alGetSourcef(source, AL_SEC_OFFSET, &seconds);
    return seconds;
}

bool IsStopped(ALuint source) {
    ALint state = 0;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

void DeleteSource(ALuint source) {
    alSourceStop(source);
    DeletePlayedBuffers(source);
    alDeleteSources(1, &source);
    --output->sourceCount;
}

void DeleteSilencedSources() {
    std::erase_if(output->silenced, [](const SilencedSource& silenced) {
        const auto [source, silencedAt] = silenced;
        if (!IsStopped(source) && SecondsPlayed(source) < silencedAt + silencedSeconds) return false;
        DeleteSource(source);
        return true;
    });
}

void CloseOutput() {
    if (!output->device) return;
    for (const SilencedSource& silenced : output->silenced)
        DeleteSource(silenced.source);
    output->silenced.clear();
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(output->context);
    alcCloseDevice(output->device);
    output->device = nullptr;
    output->context = nullptr;
}

}

struct SoundPlayer::Voice {
    std::shared_ptr<const CueSheet> sheet;
    const CueData* cue;
    std::string selector;
    bool loop;
    std::shared_ptr<const SoundPlace> place;
    // Null until the cue sheet has loaded.
    std::shared_ptr<const Pcm> sound;
    // The OpenAL source; 0 until the cue sheet has loaded, and while the voice is paused.
    ALuint source = 0;
    // The playing position in samples. It is updated in every frame while the voice has a source.
    int64_t position = 0;
    // The beginning and end of the part of the sound that the source's buffers hold, in samples. In loops,
    // both numbers continue beyond the sound's length.
    int64_t queueBegin = 0;
    int64_t queueEnd = 0;
    // While the sound fades: the factor for its volume, from 0 to 1, and the change of this factor per
    // second.
    float level = 1;
    float change = 0;
    bool paused = false;
    bool ended = false;

    double QueuedSeconds() const { return double(queueEnd - queueBegin) / sound->rate; }
    bool IsQueuedToItsEnd() const { return !loop && queueEnd >= sound->Frames(); }
    void UpdatePosition() {
        // A stopped source reports no position, so keep the last one. Sources also stop if the sound device
        // is lost.
        if (IsStopped(source)) return;
        ALint offset = 0;
        alGetSourcei(source, AL_SAMPLE_OFFSET, &offset);
        position = (queueBegin + offset) % sound->Frames();
    }
    void FreeSource() {
        if (!source) return;
        UpdatePosition();
        alSourcef(source, AL_GAIN, 0);
        output->silenced.push_back({source, SecondsPlayed(source)});
        source = 0;
    }
    void Free() {
        FreeSource();
        ended = true;
    }
};

class SoundMixer {
public:
    static void Begin(SoundPlayer& player, SoundPlayer::Voice& voice) {
        voice.sound = voice.sheet->Sound(*voice.cue, voice.selector);
        if (!voice.sound) {
            log::Warning("the cue {} of {} has no sound", voice.cue->name, voice.sheet->name);
            player.lastStatus_ = SoundPlayer::Status::Error;
            voice.ended = true;
            return;
        }
        Play(player, voice);
    }

    // Plays the voice's sound from the voice's playing position, unless the voice is paused.
    static void Play(SoundPlayer& player, SoundPlayer::Voice& voice) {
        if (voice.paused) return;
        const bool isEffect = voice.cue->category == "Volume_SE";
        if (!isEffect || output->sourceCount < mostSourcesForEffects) alGenSources(1, &voice.source);
        if (!voice.source) {
            log::Warning("too many sounds are playing: the cue {} is skipped", voice.cue->name);
            voice.Free();
            return;
        }
        ++output->sourceCount;
        // To avoid a click, let OpenAL fade the source in. OpenAL does so only if the source doesn't start at
        // the first queued sample. So queue one sample more than needed, and skip it.
        voice.queueBegin = voice.queueEnd = std::max<int64_t>(voice.position - 1, 0);
        while (voice.QueuedSeconds() < queuedAtStart && !voice.IsQueuedToItsEnd())
            QueueNextPart(voice);
        alSourcei(voice.source, AL_SAMPLE_OFFSET, ALint(voice.position - voice.queueBegin));
        alSourcei(voice.source, AL_SOURCE_RELATIVE, voice.place == nullptr);
        // Without this setting, OpenAL ignores the position of stereo sounds.
        if (voice.place) alSourcei(voice.source, AL_SOURCE_SPATIALIZE_SOFT, AL_TRUE);
        SetSound(player, voice);
        alSourcePlay(voice.source);
    }

    // OpenAL copies what it plays, so a sound is queued in parts: copying a long one would take longer than a
    // frame.
    static void QueueNextPart(SoundPlayer::Voice& voice) {
        const Pcm& pcm = *voice.sound;
        const int64_t from = voice.queueEnd % pcm.Frames();
        const int64_t count = std::min<int64_t>(pcm.rate, pcm.Frames() - from);
        ALuint buffer = 0;
        alGenBuffers(1, &buffer);
        alBufferData(buffer, pcm.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16,
                     &pcm.samples[size_t(from * pcm.channels)],
                     ALsizei(count * pcm.channels * sizeof(int16_t)), pcm.rate);
        alSourceQueueBuffers(voice.source, 1, &buffer);
        voice.queueEnd += count;
    }

    static void SetSound(SoundPlayer& player, SoundPlayer::Voice& voice) {
        float gain =
            voice.level * player.volume_ * voice.cue->volume * Sound::CategoryVolume(voice.cue->category);
        if (voice.sound->channels == 2 && !voice.place) gain /= stereoLoudness;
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
            if (!voice->sound) {
                if (voice->sheet->IsLoaded())
                    Begin(player, *voice);
                else if (!voice->sheet->LoadRequested() || voice->sheet->HasFailed()) {
                    // The voice can't start, as the sheet was unloaded or its sounds are missing.
                    player.lastStatus_ = SoundPlayer::Status::Error;
                    voice->ended = true;
                }
                continue;
            }
            voice->level = std::clamp(voice->level + voice->change * seconds, 0.0f, 1.0f);
            if (voice->change < 0 && voice->level <= 0) {
                player.lastStatus_ = SoundPlayer::Status::Stopped;
                voice->Free();
                continue;
            }
            if (voice->paused) continue;
            SetSound(player, *voice);
            voice->UpdatePosition();
            const bool isStopped = IsStopped(voice->source);
            // When the sound device is lost, all sources stop, although their sounds haven't ended.
            // KeepDevice continues these sounds.
            if (isStopped && !IsConnected()) continue;
            if (isStopped && voice->IsQueuedToItsEnd()) {
                player.lastStatus_ = SoundPlayer::Status::Ended;
                voice->Free();
                continue;
            }
            voice->queueBegin += DeletePlayedBuffers(voice->source);
            if (voice->QueuedSeconds() < queuedAhead && !voice->IsQueuedToItsEnd()) QueueNextPart(*voice);
            // Restart a source that has stopped because its queue ran empty during a long frame.
            if (isStopped) alSourcePlay(voice->source);
        }
        std::erase_if(player.voices_, [](auto& voice) { return voice->ended; });
    }

    static void Tell(const SoundPlayer& player, std::vector<std::string>& cues) {
        for (auto& voice : player.voices_)
            if (!voice->ended) cues.push_back(voice->cue->name);
    }

    // Moves all voices to another output, where each sound continues at the point that it had reached.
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

    // Switches to OpenAL's loopback device, which plays nothing, when the sound device was lost. Switches
    // back as soon as a sound device is found.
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
        DeleteSilencedSources();
        for (SoundPlayer* player : std::vector(output->players))
            Step(*player, seconds);
        std::erase_if(output->fadingPlayers, [](auto& player) { return player->voices_.empty(); });
        if (!output->loopback) return;
        // Skip the mixing while no sound is playing or fading out.
        if (output->loudness == 0 && output->silenced.empty() &&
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
        lastStatus_ = Status::Error;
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
    lastStatus_ = Status::Stopped;
    for (auto& voice : voices_) {
        if (atOnce || fadeOut_ <= 0 || !voice->source)
            voice->Free();
        else
            voice->change = -1000 / float(fadeOut_);
    }
    std::erase_if(voices_, [](auto& voice) { return voice->ended; });
}

void SoundPlayer::Pause(bool paused) {
    for (auto& voice : voices_) {
        if (std::exchange(voice->paused, paused) == paused || !voice->sound) continue;
        paused ? voice->FreeSource() : SoundMixer::Play(*this, *voice);
    }
}

SoundPlayer::Status SoundPlayer::GetStatus() const {
    // A voice that fades out counts as stopped.
    for (auto& voice : voices_)
        if (voice->change >= 0) return voice->sound ? Status::Playing : Status::Preparing;
    return lastStatus_;
}

std::pair<std::shared_ptr<const Pcm>, int64_t> SoundPlayer::PlaybackPosition() const {
    if (voices_.empty()) return {};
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
    // OpenAL's listener looks along -Z, so negate all Z coordinates.
    glm::vec3 forward = rotation * glm::vec3(0, 0, 1), up = rotation * glm::vec3(0, 1, 0);
    float both[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
    alListener3f(AL_POSITION, position.x, position.y, -position.z);
    alListenerfv(AL_ORIENTATION, both);
}

float Sound::Loudness() { return output->loudness; }

}
