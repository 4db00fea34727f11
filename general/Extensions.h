#pragma once
// Helper functions for texts, numbers and positions. `Distance2D` and similar functions ignore height: of a Vec3 they
// use x and z, of a Vec2 x and y.

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Math.h"
#include "engine/core/Random.h"
#include "engine/core/Reflect.h"
#include "engine/core/Text.h"

namespace Module::General {

struct Extensions {
    /// Fills in "{0}", "{1}", ... only when `text` has as many of them as there are arguments, because translations may
    /// be wrong.
    static std::string SafeStringFormat(const std::string& text, const std::vector<engine::TextArg>& args);
    /// Fills in "{0}", "{1:F2}" without that check.
    template <class... Args> static std::string Format(const std::string& formatString, const Args&... args) {
        return engine::Format(formatString, args...);
    }
    static void CopyToClipboard(const std::string& text);
    /// "[a, b, c]"
    template <class List> static std::string CollectionToString(const List& collection) {
        std::vector<std::string> parts;
        for (const auto& element : collection) parts.push_back(engine::TextArg(element).Show(""));
        return "[" + engine::Join(parts, ", ") + "]";
    }

    /// The upper one of two middle values. Leaves the list sorted.
    template <class T> static T GetMedian(std::vector<T>& values) {
        std::sort(values.begin(), values.end());
        return values.empty() ? T() : values[values.size() / 2];
    }
    template <class T> static float CalculateAverage(const std::vector<T>& values) {
        float sum = 0;
        for (const T& value : values) sum += float(value);
        return values.empty() ? 0 : sum / float(values.size());
    }

    static float Sqr(float f) { return f * f; }
    static float SqrRt(float f) { return std::sqrt(f); }
    static bool IsApproximately(float a, float b) {
        return std::abs(b - a) <
               std::max(1e-6f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
    }
    static bool IsApproximatelyZero(float f) { return IsApproximately(f, 0); }

    // These return the registered classes that derive from `baseType`, in the order of their registration.
    using Types = std::vector<const engine::ClassInfo*>;
    /// Without abstract classes and without `baseType` itself.
    static Types GetImplementations(const engine::ClassInfo& baseType) {
        return GetAllMatchingTypes(
            [&](const engine::ClassInfo& type) { return type.Is(baseType) && &type != &baseType && type.make; });
    }
    template <class Base> static Types GetImplementations() { return GetImplementations(engine::ClassOf<Base>()); }
    /// With abstract classes, but without `baseType` itself.
    static Types GetAllImplementations(const engine::ClassInfo& baseType) {
        return GetAllMatchingTypes(
            [&](const engine::ClassInfo& type) { return type.Is(baseType) && &type != &baseType; });
    }
    /// Without abstract classes, but with `baseType` itself.
    static Types GetAssignableTypes(const engine::ClassInfo& baseType) {
        return GetAllMatchingTypes([&](const engine::ClassInfo& type) { return type.Is(baseType) && type.make; });
    }
    template <class Predicate> static Types GetAllMatchingTypes(const Predicate& predicate) {
        Types found;
        for (const engine::ClassInfo* type : engine::ClassInfo::All())
            if (predicate(*type)) found.push_back(type);
        return found;
    }

    static engine::Vec2 To2D(engine::Vec3 v) { return {v.x, v.z}; }
    static engine::Vec3 To3D(engine::Vec2 v) { return {v.x, 0, v.y}; }
    static engine::Vec3 ToZeroY(engine::Vec3 v) { return {v.x, 0, v.z}; }
    // The smallest and the largest component of a vector.
    template <int N, class T> static T GetMin(const glm::vec<N, T>& v) { return *std::min_element(&v[0], &v[0] + N); }
    template <int N, class T> static T GetMax(const glm::vec<N, T>& v) { return *std::max_element(&v[0], &v[0] + N); }
    static float GetMiddleValue(engine::Vec3 v) { return (v.x + v.y + v.z) / 3; }
    static float GetRandom(engine::Vec2 range) { return engine::Random::Range(range.x, range.y); }
    /// A whole number from the first one up to, but without, the second.
    static int GetRandom(glm::ivec2 range) { return engine::Random::Range(range.x, range.y); }
    static engine::Vec2 Sort(engine::Vec2 v) { return {GetMin(v), GetMax(v)}; }
    template <class Vector> static Vector Abs(Vector v) { return glm::abs(v); }

    template <class A, class B> static float SqrMagnitude2D(A a, B b) {
        const engine::Vec2 way = OnGround(a) - OnGround(b);
        return glm::dot(way, way);
    }
    template <class A, class B> static float Distance2D(A a, B b) { return std::sqrt(SqrMagnitude2D(a, b)); }

private:
    static engine::Vec2 OnGround(engine::Vec2 v) { return v; }
    static engine::Vec2 OnGround(engine::Vec3 v) { return To2D(v); }
};

struct FileUtility {
    /// "512 B", "1.5 KB", "-2 KB"
    static std::string GetBytesReadable(int64_t bytes);
};

}  // namespace Module::General
