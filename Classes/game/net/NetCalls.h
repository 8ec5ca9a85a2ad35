#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

class BaseResponse;
class LoginPresenter;

// What the connection asks of the floors above. CMainLoop::InitMainLoop fills it in; until then the calls do
// nothing, and everything below runs without a screen.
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
    std::function<bool(int id, Address&)> findServer = [](int, Address&) { return false; };
    std::function<void()> enterGame = [] {};

    // what a reconnection must not disturb
    std::function<bool()> isLoading = [] { return false; };
    std::function<bool()> isInIntroduction = [] { return false; };
    std::function<void()> closeMenu = [] {};

    // mask and messages
    std::function<void()> showBigMask = [] {};
    std::function<void()> showReconnectMask = [] {};
    std::function<void()> hideMask = [] {};
    std::function<void(int message)> showNotice = [](int) {};

    // world map
    std::function<void(int x, int y)> focusCell = [](int, int) {};
    std::function<int64_t()> mapStamp = [] { return 0; };
    std::function<Route(int x1, int y1, int x2, int y2)> routeOverOwnCells = [](int, int, int, int) {
        return Route();
    };
    std::function<Route(int x1, int y1, int x2, int y2)> routeToEnemy = [](int, int, int, int) {
        return Route();
    };
    std::function<Route(int x1, int y1, int x2, int y2)> routeByAir = [](int, int, int, int) {
        return Route();
    };
};
inline NetCalls netCalls;
