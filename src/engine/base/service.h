#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>

namespace engine {

/// A part of the engine that exists once at a time and is reached from anywhere by `T::get()`.
///
/// The `Engine` owns all of them; a test makes only those that it needs.
template <class T>
class Service {
public:
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

    static bool exists() { return current_ != nullptr; }
    static T& get() {
        if (!current_) throw std::logic_error(std::string("no service: ") + typeid(T).name());
        return static_cast<T&>(*current_);
    }

protected:
    Service() { current_ = this; }
    ~Service() {
        if (current_ == this) current_ = nullptr;
    }

private:
    static inline Service* current_ = nullptr;
};

}  // namespace engine
