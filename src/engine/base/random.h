#pragma once

#include <algorithm>
#include <cstddef>
#include <random>

namespace engine {

/// The calling thread's random numbers; seed it for a run that can be repeated.
class Random {
public:
    static Random& ofThisThread() {
        thread_local Random random;
        return random;
    }

    void seed(unsigned value) { generator_.seed(value); }
    /// A whole number from `low` to `high`, both included.
    int between(int low, int high) { return std::uniform_int_distribution(low, high)(generator_); }
    float between(float low, float high) { return std::uniform_real_distribution(low, high)(generator_); }
    /// A random entry of a list, which mustn't be empty.
    template <class List>
    auto& oneOf(List& list) {
        return list[static_cast<std::size_t>(between(0, static_cast<int>(list.size()) - 1))];
    }
    template <class List>
    void shuffle(List& list) {
        std::ranges::shuffle(list, generator_);
    }

private:
    std::mt19937 generator_{std::random_device{}()};
};

}  // namespace engine
