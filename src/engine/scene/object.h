#pragma once

#include "engine/base/type_name.h"

#include <concepts>
#include <memory>
#include <stdexcept>
#include <string>

namespace engine {

/// Base of everything that the scene owns and may destroy while others still refer to it.
class Object {
public:
    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { *alive_ = false; }

private:
    template <class T>
    friend class Ref;
    std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

/// Thrown when code uses a reference whose object is gone. The main loop catches it,
/// logs the callback that threw, and goes on with the next one.
struct MissingObject : std::logic_error {
    using std::logic_error::logic_error;
};

/// A reference to an Object that reads as none once the object has been destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object), alive_(object ? aliveFlag(*object) : nullptr) {}
    template <class U>
        requires std::derived_from<U, T>
    Ref(const Ref<U>& other) : Ref(other.get()) {}

    T* get() const { return alive_ && *alive_ ? object_ : nullptr; }
    explicit operator bool() const { return get() != nullptr; }
    T* operator->() const {
        if (T* object = get()) return object;
        throw MissingObject("used a missing " + std::string(typeName<T>()));
    }
    T& operator*() const { return *operator->(); }
    friend bool operator==(const Ref& a, const Ref& b) { return a.get() == b.get(); }

private:
    static const std::shared_ptr<bool>& aliveFlag(const Object& object) { return object.alive_; }

    T* object_ = nullptr;
    std::shared_ptr<bool> alive_;
};

}  // namespace engine
