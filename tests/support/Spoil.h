#pragma once
#include "engine/core/Value.h"

#include <string>

// A good answer as a broken or hostile server might give it. Texts that hold JSON are spoilt inside, too.
enum class Spoilt { Types, Huge, Negative, Missing, Empty, Nulls, Some };
constexpr Spoilt kAllSpoilt[] = {
    Spoilt::Types, Spoilt::Huge, Spoilt::Negative, Spoilt::Missing, Spoilt::Empty, Spoilt::Nulls, Spoilt::Some};

Value Spoil(const Value& value, Spoilt how);
// The body of a reply. Its messages keep their types and codes, so that each reaches whoever reads it.
std::string SpoilReply(const std::string& body, Spoilt how);
