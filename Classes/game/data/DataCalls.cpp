/*
 * Defines the single set of calls that everything including the header shares.
 */
#include "game/data/DataCalls.h"

DataCalls dataCalls;
