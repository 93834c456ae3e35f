#pragma once
#include "engine/core/Value.h"

#include <string>
#include <string_view>

// The compact replies of the server. Throws FormatError for damaged bytes, and for texts that would unpack beyond the limit.
// Only null, bools, signed numbers, doubles, texts, lists and maps are taken over; anything else is left out.
Value ReadFlexBuffers(std::string_view bytes, size_t limit = 256 << 20);

// Maps come out sorted by key, since the format wants them so.
std::string WriteFlexBuffers(const Value& value);
