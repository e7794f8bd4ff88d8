#pragma once

#include "platform/publisher/publisher.h"

#include <string>

/// How much of something the player has by the publisher's books.
inline int inBooks(const std::string& name) { return platform::Publisher::get().ledger().books().amountOf(name); }
