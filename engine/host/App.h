#pragma once

namespace eng {

class App {
public:
    virtual ~App() = default;
    virtual const char* title() const { return ""; } // of the window
    virtual bool launched() { return true; }         // false ends the program
    virtual void toBackground() {}
    virtual void toForeground() {}
    virtual void ended() {} // the window still stands
};

// Runs the program until `Stage::end` or the window closes. Options:
//   --package DIR, --writable DIR   where the data lies, where the game may write
//   --headless                      without a window
//   --window WxH                    its size; with a window the height follows the width
//   --shots DIR                     draws each layout file into a picture there, and ends
int runApp(App* app, int argc, char** argv);

} // namespace eng
