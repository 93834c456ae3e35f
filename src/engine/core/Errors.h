#pragma once
#include <stdexcept>

// What reading and converting loose data may throw. Callers that handle every kind alike catch ValueError.
struct ValueError : std::runtime_error {
    using runtime_error::runtime_error;
};
struct MissingKey : ValueError {
    using ValueError::ValueError;
}; // the map has no such key
struct InvalidConversion : ValueError {
    using ValueError::ValueError;
}; // another kind of value is wanted
struct FormatError : ValueError {
    using ValueError::ValueError;
}; // a text does not parse
struct OverflowError : ValueError {
    using ValueError::ValueError;
}; // outside the range of the target
struct NullInput : ValueError {
    using ValueError::ValueError;
}; // nothing, where something is needed
struct ArgumentError : ValueError {
    using ValueError::ValueError;
}; // an argument that breaks a promise
