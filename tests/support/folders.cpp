/*
 * Both paths are literals, joined to the macro PROJECT when compiled.
 */
#include "support/folders.h"

std::string packageFolder() { return PROJECT "/build/package"; }
std::string testsFolder() { return PROJECT "/tests"; }
