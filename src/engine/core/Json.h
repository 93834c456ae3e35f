#pragma once
#include "engine/core/Value.h"

#include <string>
#include <string_view>

namespace Json {

// Whole numbers become int64, others double; maps keep the order of the text. What cannot be read gives null,
// and so does what is nested deeper than 256 levels or longer than `limit` bytes.
Value Parse(std::string_view text, size_t limit = 256 << 20);
// Tells unreadable text from the text "null".
bool TryParse(std::string_view text, Value& value, size_t limit = 256 << 20);

enum class Layout { Compact, Indented };
std::string Write(const Value& value, Layout layout = Layout::Compact);

} // namespace Json
