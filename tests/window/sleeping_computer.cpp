// Preloaded into the game: the computer can have slept. A clock that goes on meanwhile is then eight hours ahead.

#include <sys/syscall.h>
#include <unistd.h>

#include <cstdlib>
#include <ctime>

extern "C" int clock_gettime(clockid_t clock, timespec* time) {
    const int result = static_cast<int>(syscall(SYS_clock_gettime, clock, time));
    const char* fileOnceSlept = std::getenv("ONCE_SLEPT");
    if (clock == CLOCK_BOOTTIME && fileOnceSlept && access(fileOnceSlept, F_OK) == 0) time->tv_sec += 8 * 60 * 60;
    return result;
}
