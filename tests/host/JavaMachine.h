#pragma once

#include <string>
#include <sys/types.h>
#include <vector>

// A Java virtual machine in a process of its own, which runs TestHost and so the game's shared library.
class JavaMachine {
public:
    explicit JavaMachine(const std::vector<std::string>& gameOptions);
    ~JavaMachine();

    void tell(const std::string& order);
    // Waits until host or game write this text, behind the one that was waited for before. Meanwhile it gives
    // these orders in turn, again and again: this game runs by the real clock, and takes a touch when it is
    // ready.
    bool says(const std::string& text, const std::vector<std::string>& orders = {});
    int end(); // closes the window, and answers the exit status

    std::string output;

private:
    bool listen(); // for a moment; false when the machine has ended

    pid_t process = 0;
    int line = -1; // its standard input and both outputs
    size_t heard = 0;
};
