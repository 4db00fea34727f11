#pragma once
// Every entity is on one named layer. Layers decide what collides, what a cast finds and what a camera sees.

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

struct Layers {
    /// Index of a layer; a new name gets the next free one (32 at most, then 0 with an error).
    static int Index(std::string_view name);
    static const std::string& Name(int index);
    static int Count();
    static uint32_t Mask(std::initializer_list<std::string_view> names);
    static constexpr uint32_t ALL = 0xFFFFFFFF;
};

}  // namespace engine
