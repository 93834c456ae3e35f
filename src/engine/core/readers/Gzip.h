#pragma once
#include <string>
#include <string_view>

// Packed bytes, as gzip files and as zlib streams. Unpacking throws FormatError when they are damaged or end too early,
// and OverflowError when the result grows beyond the limit.
constexpr size_t kUnpackLimit = 512 << 20;

std::string PackGzip(std::string_view bytes);
std::string PackZlib(std::string_view bytes);
std::string UnpackGzip(std::string_view packed, size_t limit = kUnpackLimit);
std::string UnpackZlib(std::string_view packed, size_t limit = kUnpackLimit);
