/*
 * Plays effects and music through SDL_mixer, which is opened at the first need. play gets a chunk
 * from a map kept by file and pitch, lets the mixer pick a channel, and notes id and gain for that
 * channel, so that stop and effectsVolume can find the sound later. Loaded sounds stay in the maps
 * for the life of the program. When the mixer can't be opened, calls do nothing audible, but names
 * still reach ear and volumes are still remembered.
 */
#include "engine/audio/Audio.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <memory>
#include <set>
#include <vector>

namespace eng::audio {
namespace {

constexpr int channels = 48, rate = 44100;

// A pitched chunk doesn't own its samples, so Mix_FreeChunk leaves them to the vector, which goes
// after it.
struct Effect {
    Mix_Chunk* chunk = nullptr;
    std::vector<int16_t> samples; // at another pitch the chunk only points here
    ~Effect() { Mix_FreeChunk(chunk); }
};
// Stays as it is when the sound ends, until the channel is used again; id 0 means not used yet.
struct Playing {
    int id = 0;
    float gain = 1;
};

std::map<std::pair<std::string, float>, std::unique_ptr<Effect>>& effects =
    *new std::map<std::pair<std::string, float>, std::unique_ptr<Effect>>;
std::map<std::string, Mix_Music*>& pieces = *new std::map<std::string, Mix_Music*>;
std::array<Playing, channels> playing;
std::function<void(const std::string&)>& ear = *new std::function<void(const std::string&)>;
float effectsLevel = 1, musicLevel = 1;
int lastId = 0;

bool ready() {
    // Runs once, so a failure is logged once and not tried again.
    static const bool open = [] {
        if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && Mix_OpenAudio(rate, AUDIO_S16SYS, 2, 1024) == 0) {
            Mix_AllocateChannels(channels);
            return true;
        }
        logLine("no sound: %s", SDL_GetError());
        return false;
    }();
    return open;
}

void reportOnce(const std::string& file) {
    static std::set<std::string>& reported = *new std::set<std::string>;
    if (reported.insert(file).second)
        logLine("%s: %s", file.c_str(), files::exists(file) ? Mix_GetError() : "no such sound");
}

int level(float volume) { return int(std::lround(std::clamp(volume, 0.f, 1.f) * MIX_MAX_VOLUME)); }

// The same sound, faster and higher or slower and lower.
std::unique_ptr<Effect> pitched(const Mix_Chunk* chunk, float pitch) {
    auto effect = std::make_unique<Effect>();
    const auto* from = reinterpret_cast<const int16_t*>(chunk->abuf);
    // Four bytes are one moment: 16 bits left, 16 right. At pitch 2, 1000 moments become 500, and
    // moment 3 is taken from 6.
    size_t length = chunk->alen / 4, wanted = size_t(length / pitch);
    effect->samples.resize(wanted * 2);
    for (size_t i = 0; i < wanted; ++i) {
        size_t at = std::min(size_t(i * double(pitch)), length - 1);
        effect->samples[2 * i] = from[2 * at];
        effect->samples[2 * i + 1] = from[2 * at + 1];
    }
    effect->chunk = Mix_QuickLoad_RAW(reinterpret_cast<Uint8*>(effect->samples.data()), Uint32(wanted * 4));
    return effect;
}

Mix_Chunk* effect(const std::string& file, float pitch = 1) {
    if (!ready()) return nullptr;
    // A map reference stays valid while the call for the plain sound below adds its own entry. A
    // failed load leaves null here, so the next call tries again.
    std::unique_ptr<Effect>& own = effects[{file, pitch}];
    if (own) return own->chunk;
    if (pitch != 1) {
        Mix_Chunk* plain = effect(file);
        if (plain) own = pitched(plain, std::clamp(pitch, 0.25f, 4.f));
        return own ? own->chunk : nullptr;
    }
    Mix_Chunk* chunk = Mix_LoadWAV(files::find(file).c_str());
    if (!chunk) {
        reportOnce(file);
        return nullptr;
    }
    own = std::make_unique<Effect>();
    own->chunk = chunk;
    return chunk;
}

Mix_Music* piece(const std::string& file) {
    if (!ready()) return nullptr;
    Mix_Music*& own = pieces[file];
    if (!own) own = Mix_LoadMUS(files::find(file).c_str());
    if (!own) reportOnce(file);
    return own;
}

} // namespace

int play(const char* file, bool loop, float pitch, float pan, float gain) {
    if (ear) ear(file);
    Mix_Chunk* chunk = effect(file, pitch);
    // -1 asks for a free channel; when all are busy the answer is -1 too, and play returns 0.
    int channel = chunk ? Mix_PlayChannel(-1, chunk, loop ? -1 : 0) : -1;
    if (channel < 0) return 0;
    playing[channel] = {++lastId, gain};
    Mix_Volume(channel, level(effectsLevel * gain));
    // Pan 0.5 gives left 127 and right 255: the far side gets quieter, the near one no louder.
    Mix_SetPanning(channel, Uint8(255 * std::min(1.f, 1 - pan)), Uint8(255 * std::min(1.f, 1 + pan)));
    return lastId;
}

void stop(int id) {
    // An id whose sound is over matches at most a silent channel, since ids count up and a new
    // sound overwrites the entry.
    for (int channel = 0; channel < channels; ++channel)
        if (id > 0 && playing[channel].id == id) Mix_HaltChannel(channel);
}

void preload(const char* file) { effect(file); }

void effectsVolume(float volume) {
    effectsLevel = volume;
    if (!ready()) return;
    for (int channel = 0; channel < channels; ++channel)
        Mix_Volume(channel, level(volume * playing[channel].gain));
}

void music(const char* file, bool loop) {
    if (ear) ear(file);
    Mix_Music* music = piece(file);
    if (!music) return;
    // Music counts plays where a channel counts repeats, hence 1 here and 0 in play.
    Mix_PlayMusic(music, loop ? -1 : 1);
    Mix_VolumeMusic(level(musicLevel));
}

void preloadMusic(const char* file) { piece(file); }
void pauseMusic() {
    if (ready()) Mix_PauseMusic();
}
void resumeMusic() {
    if (ready()) Mix_ResumeMusic();
}
void stopMusic() {
    if (ready()) Mix_HaltMusic();
}
void musicVolume(float volume) {
    musicLevel = volume;
    if (ready()) Mix_VolumeMusic(level(volume));
}

void listen(std::function<void(const std::string&)> by) { ear = std::move(by); }

} // namespace eng::audio
