#pragma once

#include <concepts>
#include <json/value.h>
#include <list>
#include <map>
#include <memory>
#include <string>
#include <vector>

// Everything that answers may change, as JSON: records by their id, fields by their names, and nothing that
// is 0, false or empty.
Json::Value shapeOfGame();

// What changed from one to the other; null is what went away.
Json::Value difference(const Json::Value& before, const Json::Value& after);
