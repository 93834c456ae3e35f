#pragma once
#include <cstddef>

// How many bytes a downloaded table or a packed reply may unpack to: "max_unpacked_megabytes" in global_settings.json.
// A few kilobytes can be made to fill all memory. Any thread may ask.
size_t UnpackLimit();
