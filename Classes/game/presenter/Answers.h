#pragma once

class BaseResponse;
class LoginPresenter;

// Takes in an answer of the game server: the player's data follows it, and the screens follow the data.
void handleAnswer(LoginPresenter& game, const BaseResponse& answer);

// Refreshes the screen that asked under this number, and ends its waiting.
void OnUICallbackbyIndex(LoginPresenter& game, int index);
