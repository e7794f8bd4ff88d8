#pragma once

#include <string>

namespace engine {

/// A transfer of libcurl's from this address, which decides for all requests whom to trust and how long to wait. Null
/// for addresses that the game refuses: it takes https and file addresses, and plain http from this very machine.
void* openTransfer(const std::string& url);

}  // namespace engine
