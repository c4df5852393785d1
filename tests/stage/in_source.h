// Where the source tree lies, for what tests read from it.
#pragma once

#include <string>

std::string inSource(const std::string& path);
std::string contentOf(const std::string& path);
