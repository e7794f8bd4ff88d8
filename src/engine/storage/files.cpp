/*
 * Reads and replaces whole files through POSIX calls, locks a folder and checks names that come
 * from outside. A failed system call leaves its reason in `errno`, and `fail` puts it into the
 * exception, so nothing may change it in between. New content goes to a neighbour file first and
 * takes the real name only once it is on the disk.
 */
#include "engine/storage/files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <fmt/format.h>
#include <algorithm>
#include <cerrno>
#include <cstring>
#include <stdexcept>

namespace engine {
namespace {

[[noreturn]] void fail(const char* action, const std::filesystem::path& path) {
    throw std::runtime_error(fmt::format("can't {} {}: {}", action, path.string(), std::strerror(errno)));
}

class OpenFile {
public:
    OpenFile(const std::filesystem::path& path, int flags)
        : descriptor_(::open(path.c_str(), flags | O_CLOEXEC, 0644)) {}
    OpenFile(const OpenFile&) = delete;
    OpenFile& operator=(const OpenFile&) = delete;
    ~OpenFile() {
        if (isOpen()) ::close(descriptor_);
    }

    bool isOpen() const { return descriptor_ >= 0; }

    // Zero bytes mean the end of the file. A signal may interrupt the call with `EINTR`, which
    // only starts another turn; after any other error `content` keeps what had come so far.
    bool read(std::string& content) {
        char part[65536];
        for (;;) {
            const ssize_t count = ::read(descriptor_, part, sizeof part);
            if (count == 0) return true;
            if (count > 0) content.append(part, static_cast<std::size_t>(count));
            if (count < 0 && errno != EINTR) return false;
        }
    }

    // `write` may take fewer bytes than asked, so the rest goes into the next turn. Empty content
    // skips the loop and is still synced.
    bool writeToDisk(std::string_view content) {
        while (!content.empty()) {
            const ssize_t count = ::write(descriptor_, content.data(), content.size());
            if (count > 0) content.remove_prefix(static_cast<std::size_t>(count));
            if (count < 0 && errno != EINTR) return false;
        }
        return ::fsync(descriptor_) == 0;
    }

private:
    int descriptor_;
};

}  // namespace

std::string readFile(const std::filesystem::path& path) {
    OpenFile file(path, O_RDONLY);
    std::string content;
    if (!file.isOpen() || !file.read(content)) fail("read", path);
    return content;
}

void writeFile(const std::filesystem::path& path, std::string_view content) {
    std::error_code ignored;  // opening the file tells what is wrong with the folder
    if (path.has_parent_path()) std::filesystem::create_directories(path.parent_path(), ignored);

    std::filesystem::path unfinished = path;
    unfinished += ".unfinished";
    // An unpacked save may bring a link in its place, which leads out of the folder.
    ::unlink(unfinished.c_str());
    // `O_EXCL` makes this fail when the name exists again after the removal, so what is written to
    // is a new file.
    OpenFile file(unfinished, O_WRONLY | O_CREAT | O_EXCL | O_NOFOLLOW);
    if (!file.isOpen()) fail("write", path);
    // The rename comes last: until `fsync` has succeeded, the old file must stay in its place.
    if (!file.writeToDisk(content) || std::rename(unfinished.c_str(), path.c_str()) != 0) {
        // `unlink` may set `errno` itself, and the message needs the reason of the first failure.
        const int reason = errno;
        ::unlink(unfinished.c_str());
        errno = reason;
        fail("write", path);
    }
}

// A folder that can't be opened or locked at all keeps nobody out. Whoever writes to it tells what is wrong with it.
FolderLock::FolderLock(const std::filesystem::path& folder) {
    std::error_code ignored;
    std::filesystem::create_directories(folder, ignored);
    descriptor_ = ::open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Only `EWOULDBLOCK` means that somebody else holds the lock. A constructor that throws gets
    // no destructor call, so the descriptor is closed by hand before.
    if (descriptor_ < 0 || ::flock(descriptor_, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    ::close(descriptor_);
    throw std::runtime_error(fmt::format("the game is running already, with its progress in {}.", folder.string()));
}

FolderLock::~FolderLock() {
    if (descriptor_ >= 0) ::close(descriptor_);
}

// Goes through the parts between slashes: "a/b.json" passes, while "/a", "a//b" and "a/" have an
// empty part and "a/../b" has one that leads upwards.
bool isSafeRelativeName(std::string_view name) {
    const auto isForbidden = [](unsigned char c) { return c < ' ' || c == '\\' || c == ':'; };
    if (std::ranges::any_of(name, isForbidden)) return false;
    for (;;) {
        const std::size_t slash = name.find('/');
        const std::string_view part = name.substr(0, slash);
        if (part.empty() || part == "." || part == "..") return false;
        if (slash == std::string_view::npos) return true;
        name.remove_prefix(slash + 1);
    }
}

}  // namespace engine
