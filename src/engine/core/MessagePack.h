#pragma once
#include "engine/core/Value.h"

#include <string>
#include <string_view>

namespace MessagePack {

std::string Write(const Value& value);
// Takes one value off the front of the bytes. Throws a FormatError when they end too early or hold what no value can be.
Value Read(std::string_view& bytes);

}
