#include "engine/engine.h"
#include "support/folders.h"

#include <gtest/gtest.h>

using namespace eng;

// Without a loudspeaker, without a file, or switched off: the game goes on, and ids stay usable.
TEST(Audio, PlaysAndStopsByNumber) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    files::setPackage(packageFolder());
    std::string heard;
    audio::listen([&heard](const std::string& file) { heard += file + " "; });
    audio::effectsVolume(0);
    int click = audio::play("effect/click.wav"),
        higher = audio::play("effect/click.wav", true, 1.5f, -1, 0.5f);
    EXPECT_EQ(click, 1);
    EXPECT_EQ(higher, 2);
    EXPECT_EQ(audio::play("effect/absent.wav"), 0);
    for (int id : {0, click, higher, 99}) audio::stop(id);
    audio::music("absent.mp3");
    audio::stopMusic();
    audio::listen(nullptr);
    EXPECT_EQ(heard, "effect/click.wav effect/click.wav effect/absent.wav absent.mp3 ");
}
