#pragma once
#include <span>
#include <string_view>

// What a new faction may be called.
namespace FactionName {
struct Rule {
    std::string_view description; // a key
    bool (*isMet)(std::string_view name);
};
std::span<const Rule> Rules();
} // namespace FactionName
