#include "DesktopHost.h"
#include "play.h"

// The game as a desktop program.
int main(int count, char** words) {
    offerDesktopHost();
    return play(count, words);
}
