#pragma once
#include "engine/core/Errors.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// A fuzz target feeds one reader with bytes as no honest sender makes them. Refusing them is fine, anything else is a fault.
//     FUZZ { Json::Parse(bytes); }
#define FUZZ \
    static void Feed(std::string_view bytes); \
    extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) \
    { \
        try { \
            Feed({reinterpret_cast<const char*>(data), size}); \
        } catch (const ValueError&) { \
        } \
        return 0; \
    } \
    static void Feed(std::string_view bytes)
