#pragma once

#include "engine/base/guarded.h"

#include <functional>
#include <memory>
#include <utility>

namespace engine {

/// Keeps something up that must end on every way out: blocked input, a cover over the screen, work under way.
///
/// It ends when the last copy goes: with its scope, its component, its routine, or by `= {}`.
class Hold {
public:
    Hold() = default;
    /// `release` must be safe to run while the game is shutting down.
    explicit Hold(std::function<void()> release)
        : token_(nullptr, [release = std::move(release)](void*) { guarded("release", release); }) {}

    bool isHeld() const { return token_.use_count() > 0; }

private:
    friend class Held;
    std::shared_ptr<void> token_;
};

/// What lasts for as long as anyone holds it: `const Hold loading = _loading.hold();`
class Held {
public:
    /// `changed` hears when the first one takes hold and when the last one has let go.
    explicit Held(std::function<void(bool isHeld)> changed = [](bool) {})
        : changed_(std::make_shared<std::function<void(bool)>>(std::move(changed))) {}
    Held(const Held&) = delete;

    [[nodiscard]] Hold hold() {
        Hold hold;
        hold.token_ = token_.lock();
        if (hold.isHeld()) return hold;
        hold = Hold([changed = std::weak_ptr(changed_)] {
            if (const auto hears = changed.lock()) (*hears)(false);
        });
        token_ = hold.token_;
        (*changed_)(true);
        return hold;
    }
    bool isHeld() const { return !token_.expired(); }

private:
    std::weak_ptr<void> token_;
    std::shared_ptr<std::function<void(bool)>> changed_;
};

}  // namespace engine
