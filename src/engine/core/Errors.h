#pragma once
#include <stdexcept>

// What reading and converting loose data may throw. Callers that handle every kind alike catch ValueError.
struct ValueError : std::runtime_error {
    using runtime_error::runtime_error;
};
struct MissingKey : ValueError { // the map has no such key
    using ValueError::ValueError;
};
struct InvalidConversion : ValueError { // another kind of value is wanted
    using ValueError::ValueError;
};
struct FormatError : ValueError { // a text does not parse
    using ValueError::ValueError;
};
struct OverflowError : ValueError { // outside the range of the target
    using ValueError::ValueError;
};
struct NullInput : ValueError { // nothing, where something is needed
    using ValueError::ValueError;
};
struct ArgumentError : ValueError { // an argument that the operation does not allow
    using ValueError::ValueError;
};
