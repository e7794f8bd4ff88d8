#pragma once

#include "engine/scene/easing.h"
#include "engine/scene/fields.h"

#include <algorithm>
#include <array>
#include <cstddef>
#include <vector>

namespace engine {

/// A value that changes over a life, from 0 at its start to 1 at its end.
///
/// Scene files write one value, a list of values in equal steps such as `[0, 1, 1, 0]` or `["#fff", "#fff0"]`, or keys
/// as animators have them: `[{"at": 0, "value": 0}, {"at": 0.2, "value": 1, "easing": "backOut"}]`.
template <class T>
class Curve {
public:
    struct Key {
        float at = 0;
        T value{};
        /// How the value comes from the key before.
        Easing easing = Easing::linear;

        DESCRIBE(at, value, easing)
    };

    explicit Curve(const T& value) { samples_.fill(value); }
    explicit Curve(const std::vector<Key>& keys) {
        for (std::size_t i = 0; i < samples_.size(); ++i)
            samples_[i] = valueOf(keys, static_cast<float>(i) / static_cast<float>(steps));
    }

    T at(float life) const {
        const float place = std::clamp(life, 0.f, 1.f) * steps;
        const auto step = std::min(static_cast<std::size_t>(place), steps - 1);
        return between(samples_[step], samples_[step + 1], place - static_cast<float>(step));
    }

private:
    static T valueOf(const std::vector<Key>& keys, float at) {
        const auto next = std::ranges::upper_bound(keys, at, {}, &Key::at);
        if (next == keys.begin()) return next->value;
        const Key& last = *std::prev(next);
        if (next == keys.end()) return last.value;
        return between(last.value, next->value, eased(next->easing, (at - last.at) / (next->at - last.at)));
    }

    /// A curve is read for thousands of particles in every frame, so it is sampled beforehand in this many steps.
    static constexpr std::size_t steps = 32;
    std::array<T, steps + 1> samples_;
};

template <class T>
struct FieldCodec<Curve<T>> {
    using Key = typename Curve<T>::Key;

    static void read(const Json& json, Curve<T>& curve, FieldContext& context) {
        const bool hasKeys = json.is_array() && !json.empty() && json.front().is_object();
        std::vector<Key> keys;
        if (hasKeys) {
            FieldCodec<std::vector<Key>>::read(json, keys, context);
        } else {
            std::vector<T> values;
            FieldCodec<std::vector<T>>::read(json, values, context);
            const auto last = static_cast<float>(std::max<std::size_t>(values.size(), 2) - 1);
            for (const T& value : values) keys.push_back({static_cast<float>(keys.size()) / last, value});
        }
        if (keys.empty()) throw ContentError("a curve needs a value");
        if (!std::ranges::is_sorted(keys, {}, &Key::at)) throw ContentError("a curve's keys go from 0 to 1");
        curve = Curve<T>(keys);
    }
    static void copy(const Curve<T>& from, Curve<T>& to, const Copies&) { to = from; }
};

}  // namespace engine
