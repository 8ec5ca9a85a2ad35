#pragma once

#include <functional>
#include <string>

// Music, one piece at a time, and effects, which overlap. A missing file is silent.
namespace eng::audio {

// The answer is for `stop`: ids start at 1, 0 = nothing plays. Pan: -1 left to 1 right.
int play(const char* file, bool loop = false, float pitch = 1, float pan = 0, float gain = 1);
void stop(int id);
void preload(const char* file);
void effectsVolume(float volume); // 0 to 1; at 0 effects start all the same, unheard

void music(const char* file, bool loop = true);
void preloadMusic(const char* file);
void pauseMusic();
void resumeMusic();
void stopMusic();
void musicVolume(float volume);

// Hears the name of everything that is to be played, whether there is a loudspeaker or not.
void listen(std::function<void(const std::string& file)> ear);

} // namespace eng::audio
