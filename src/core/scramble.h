// Bytes as the web service and the saved accounts hold them: each one XORed with the low byte of its index.
#pragma once

#include <string>

// Doing it twice gives the bytes back.
std::string scramble(std::string bytes);
