#pragma once

#include "engine/base/guarded.h"
#include "engine/scene/object.h"

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine {

template <class Signature>
class EventOf;

/// Something that others may listen to. Handlers run in the order of subscription, on a snapshot:
/// one added or removed during a raise counts from the next raise on. A subscription ends with
/// the object that made it.
template <class Result, class... Args>
class EventOf<Result(Args...)> {
public:
    /// What the last handler answered; none without handlers. Plain events answer nothing.
    using Answer = std::conditional_t<std::is_void_v<Result>, void, std::optional<Result>>;

    template <class Owner, class Base>
        requires std::derived_from<Owner, Base>
    void add(Owner* owner, Result (Base::*method)(Args...)) {
        insert(owner, [owner, method](Args... args) { return (owner->*method)(args...); }, key(method));
    }
    void add(Object* owner, std::function<Result(Args...)> handler) { insert(owner, std::move(handler), {}); }
    /// A handler that nobody owns: it stays until `clear`.
    void add(std::function<Result(Args...)> handler) { insert(nullptr, std::move(handler), {}); }

    /// Takes away the newest equal subscription; nothing when there is none.
    template <class Owner, class Base>
    void remove(Owner* owner, Result (Base::*method)(Args...)) {
        const std::string wanted = key(method);
        for (auto it = handlers_.rbegin(); it != handlers_.rend(); ++it) {
            if ((*it)->owner.get() != owner || (*it)->method != wanted) continue;
            handlers_.erase(std::next(it).base());
            return;
        }
    }
    void removeAllOf(Object* owner) {
        std::erase_if(handlers_, [&](const auto& handler) { return handler->owner.get() == owner; });
    }
    void clear() { handlers_.clear(); }
    bool isEmpty() {
        forgetDestroyedOwners();
        return handlers_.empty();
    }

    Answer raise(Args... args) {
        forgetDestroyedOwners();
        const auto snapshot = handlers_;
        if constexpr (std::is_void_v<Result>) {
            for (const auto& handler : snapshot)
                if (!handler->isOrphan()) guarded("event handler", [&] { handler->call(args...); });
        } else {
            Answer answer;
            for (const auto& handler : snapshot)
                if (!handler->isOrphan()) guarded("event handler", [&] { answer = handler->call(args...); });
            return answer;
        }
    }

private:
    struct Handler {
        Ref<Object> owner;
        bool isOwned;
        std::function<Result(Args...)> call;
        std::string method;
        bool isOrphan() const { return isOwned && !owner; }
    };

    template <class Method>
    static std::string key(Method method) {
        std::string bytes(sizeof method, '\0');
        std::memcpy(bytes.data(), &method, sizeof method);
        return bytes;
    }
    void insert(Object* owner, std::function<Result(Args...)> handler, std::string method) {
        handlers_.push_back(
            std::make_shared<Handler>(Handler{owner, owner != nullptr, std::move(handler), std::move(method)}));
    }
    void forgetDestroyedOwners() {
        std::erase_if(handlers_, [](const auto& handler) { return handler->isOrphan(); });
    }

    std::vector<std::shared_ptr<Handler>> handlers_;
};

template <class... Args>
using Event = EventOf<void(Args...)>;

}  // namespace engine
