/*
 * Reckons with eight floats at once through Clang's vector types, so that eight points can be
 * measured or coloured together. Comparisons give Marks, which are combined with & and ~ and then
 * pick between two values lane by lane. Both values are worked out first, so a single lane cannot
 * leave early. Lanes3 joins three such vectors into x, y and z.
 */
#pragma once

#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

namespace tools {

/// Eight numbers that are reckoned with at once: one for each of eight points that are looked at together.
using Lanes = float __attribute__((ext_vector_type(8)));
/// A whole number, or yes (-1) or no (0), for each of them.
using Marks = int __attribute__((ext_vector_type(8)));
// Must agree with the 8 in both types above, as loops over single lanes count to it.
constexpr int laneCount = 8;

inline Lanes min(const Lanes& a, const Lanes& b) { return __builtin_elementwise_min(a, b); }
inline Lanes max(const Lanes& a, const Lanes& b) { return __builtin_elementwise_max(a, b); }
inline Lanes abs(const Lanes& a) { return __builtin_elementwise_abs(a); }
inline Lanes sqrt(const Lanes& a) { return __builtin_elementwise_sqrt(a); }
inline Lanes clamp(const Lanes& a, float low, float high) { return min(max(a, Lanes(low)), Lanes(high)); }
inline Lanes square(const Lanes& a) { return a * a; }
inline Lanes mix(const Lanes& from, const Lanes& to, const Lanes& share) { return from + (to - from) * share; }
inline bool any(const Marks& marks) { return __builtin_reduce_or(marks) != 0; }
// Holds for marks of -1 and 0. For whole numbers such as 1 and 2 no bit is shared, and the answer
// would be no.
inline bool all(const Marks& marks) { return __builtin_reduce_and(marks) != 0; }

/// Eight places or colours.
struct Lanes3 {
    Lanes x{}, y{}, z{};

    Lanes3() = default;
    Lanes3(const Lanes& ownX, const Lanes& ownY, const Lanes& ownZ) : x(ownX), y(ownY), z(ownZ) {}
    // Not explicit, so that a plain vec3 can stand wherever eight equal ones are wanted.
    Lanes3(const glm::vec3& same) : x(same.x), y(same.y), z(same.z) {}

    friend Lanes3 operator+(const Lanes3& a, const Lanes3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend Lanes3 operator-(const Lanes3& a, const Lanes3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend Lanes3 operator*(const Lanes3& a, const Lanes3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend Lanes3 operator*(const Lanes3& a, const Lanes& b) { return {a.x * b, a.y * b, a.z * b}; }
};

inline Lanes dot(const Lanes3& a, const Lanes3& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Lanes length(const Lanes& x, const Lanes& y) { return sqrt(x * x + y * y); }
inline Lanes length(const Lanes3& a) { return sqrt(dot(a, a)); }
// The lower limit keeps a zero vector at zero instead of dividing by zero.
inline Lanes3 normalize(const Lanes3& a) { return a * (1 / max(length(a), Lanes(1e-9f))); }
inline Lanes3 mix(const Lanes3& from, const Lanes3& to, const Lanes& share) { return from + (to - from) * share; }
inline Lanes3 choose(const Marks& marks, const Lanes3& yes, const Lanes3& no) {
    return {marks ? yes.x : no.x, marks ? yes.y : no.y, marks ? yes.z : no.z};
}

}  // namespace tools
