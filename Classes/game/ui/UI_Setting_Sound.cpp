/*
 * Plays the game's sounds and keeps the background music changing. PreloadSE seeds the random
 * numbers and hooks the click sound to widget presses. PlaySE and ChangeBGM start a sound or a
 * track and then call applySwitch, which sets both volumes from musicOn. update counts
 * trackCountdown down and picks a new track for the current musicMode.
 */
#include "engine/engine.h"
#include "game/ui/UI_Setting.h"

#include <cstdlib>

// Music and effects always run; while the player has them switched off, their volume is 0.

static void setVolumes(float effects, float music) {
    eng::audio::effectsVolume(effects);
    eng::audio::musicVolume(music);
}

void UI_Setting::applySwitch() const { musicOn ? setVolumes(1, 1) : setVolumes(0, 0); }

void UI_Setting::setAEActive(bool on) {
    eng::store::setBool("audio", musicOn = on);
    on ? setVolumes(0.8f, 1) : setVolumes(0, 0);
}

void UI_Setting::setSEActive(bool on) { eng::store::setBool("special", specialOn = on); }

void UI_Setting::PreloadSE() {
    static constexpr char click[] = "effect/click.wav";
    srand48(eng::clk::sec() % 10000);
    eng::audio::preload(click);
    eng::audio::preloadMusic("effect/normal1.mp3");
    eng::audio::preloadMusic("effect/battle1.mp3");
    applySwitch();
    eng::Widget::pressSound = [this] { PlaySE(click); };
}

void UI_Setting::PlaySE(const std::string& file) {
    eng::audio::play(file.c_str());
    applySwitch();
}

void UI_Setting::PlayFightSE(eng::Sprite* sprite, float delay, const std::string& file) {
    playLater(sprite, delay, fightSoundPath, file);
}
void UI_Setting::PlayFightDieSE(eng::Sprite* sprite, float delay, const std::string& file) {
    playLater(sprite, delay, fightDieSoundPath, file);
}
void UI_Setting::playLater(eng::Sprite* sprite, float delay, std::string& waiting, const std::string& file) {
    waiting = file;
    // The action reads the name from the member only when the delay ends, so this object must
    // outlive it.
    if (sprite) sprite->play(eng::act::after(delay, [this, &waiting] { PlaySE(waiting); }));
}

void UI_Setting::ChangeBGM(const std::string& file) {
    eng::audio::music(file.c_str());
    trackCountdown = float(70 + lrand48() % 20);
    applySwitch();
}

void UI_Setting::ChangeBGM(int mode) {
    static constexpr const char* tracks[][2] = {{"effect/normal1.mp3", "effect/normal2.mp3"},
                                                {"effect/battle1.mp3", "effect/battle2.mp3"}};
    // Kept even when no track fits: a mode other than 1 or 2 lets the current track run on.
    musicMode = mode;
    const long chance = lrand48();
    if (mode == 1 || mode == 2) ChangeBGM(std::string(tracks[mode - 1][chance % 2]));
}

void UI_Setting::update() {
    if (++updateCalls % 4) return;
    // Only every fourth call gets here, so a countdown of 60 brings the change after 61 * 4 = 244
    // calls.
    if (--trackCountdown >= 0) return;
    ChangeBGM(musicMode);
    // Replaces the 70 to 89 that ChangeBGM has just set.
    trackCountdown = float(60 + lrand48() % 10);
}
