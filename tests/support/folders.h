#pragma once

#include <string>

std::string packageFolder(); // what the build made of data/
std::string testsFolder();
