#pragma once

// Does for the game on a desktop what a phone would. Web pages open in the browser. Nobody is asked for
// money: the server books an order at once, or refuses it. Who has closed the game wants no notes from it.
void offerDesktopHost();
