#pragma once

namespace platform {

/// The API level of the device's Android. On level 23 the publisher's services ask for permissions before they start.
inline int androidApiLevel = 34;

}  // namespace platform
