#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class BaseResponse;
class LoginPresenter;

// What the connection asks of the floors above, besides the DataCalls. CMainLoop::InitMainLoop fills it in;
// until then, and in tests, each call does nothing.
struct NetCalls {
    struct Address {
        std::string host;
        int port = 0;
    };
    using Route = std::vector<int>; // cells in the order of travel

    std::function<void(LoginPresenter&, const BaseResponse&)> handleAnswer = [](auto&...) {};
    std::function<void()> sayOffline = [] {};

    // log-in screen
    std::function<int()> selectedServer = [] { return 0; };
    std::function<bool(int server, Address&)> findServer = [](int, Address&) { return false; };
    std::function<void()> enterGame = [] {};

    // what goes on while a connection is lost
    std::function<bool()> isLoading = [] { return false; };
    std::function<bool()> isInIntroduction = [] { return false; };
    std::function<void()> closeMenu = [] {};
    std::function<void()> showBigMask = [] {};
    std::function<void(bool wentOut)> orderLost = [](bool) {}; // or its answer

    // world map
    std::function<void(int x, int y)> focusCell = [](int, int) {};
    std::function<int64_t()> mapStamp = [] { return 0; }; // of the last map answer
    std::function<Route(int x1, int y1, int x2, int y2)> routeByGroup = [](auto...) { return Route(); };
    std::function<Route(int x1, int y1, int x2, int y2)> routeByEnemy = [](auto...) { return Route(); };
    std::function<Route(int x1, int y1, int x2, int y2)> routeByPlane = [](auto...) { return Route(); };
};
inline NetCalls netCalls;
