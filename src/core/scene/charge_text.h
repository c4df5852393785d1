// What the player reads when a payment was credited.
#pragma once

#include <string>

#include "net/protocol/charge.h"

std::string chargeText(const mtPctlCharge_resp& reply);  // may be empty
