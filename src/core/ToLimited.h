#pragma once
#include <cstdint>

class Value;

// A whole number of the server's, converted like any other. A server may name any amount or time, and they are added up and turned into
// other units: what is far beyond all that could be meant is cut.
int64_t ToLimited(const Value& value);
