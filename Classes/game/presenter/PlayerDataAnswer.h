#pragma once

#include "base/JsonView.h"

class LoginPresenter;
class UserCity;

// The answer that keeps the player's data up to date holds the sections that were asked for. Each of these
// takes in the values of one.
namespace answers {

void readCitySections(LoginPresenter& game, UserCity& city, JsonView data, int sections);

// The officers on offer in the city's club.
void readOffer(JsonView list, UserCity& city);

void readMedal(JsonView medal); // none never takes the place of one
void readCommander(JsonView body);
void readWildLands(JsonView list);
void readTroops(JsonView list);
void readDayTasks(LoginPresenter& game, JsonView data, int screen);
void readRecords(JsonView list);
void readAchievements(JsonView list);
void readInvitations(JsonView list, int screen);
void readTechnologies(JsonView list);
void readPlayerTimers(JsonView list);

} // namespace answers
