#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"

// Amounts by id as the server sends them: [id, amount, id, amount, ...], a map, or a map as JSON text. An amount that cannot be
// read is reported and left out; what is none of these forms throws.
Map<std::string, int64_t> ReadServerAmounts(const Value& amounts);
