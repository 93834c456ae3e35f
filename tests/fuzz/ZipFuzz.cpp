#include "engine/core/readers/Zip.h"
#include "Fuzz.h"

// libzip itself loses some bytes of a damaged index.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }

FUZZ
{
    const Ptr<ZipArchive> zip = ZipArchive::FromBytes(std::string(bytes), "secret");
    if (!zip) return;
    for (const std::string& name : zip->Names()) zip->Read(name, 1 << 20);
}
