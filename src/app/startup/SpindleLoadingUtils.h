#pragma once
#include "engine/core/Map.h"

// The downloaded zips of tables and texts, and what start-up keeps beside them.
class SpindleLoadingUtils {
public:
    // The bytes of a table file, "db_Currency.csv". A missing or empty one throws TableError, or gives none.
    // Any thread may read.
    static std::string GetByteArrayFromZip(const std::string& file, bool throwException = true);
    // Open zips are kept; to be called when one was replaced or deleted.
    static void CloseZips();

    static std::string GetContentFolder();
    static std::string GetBlueprintsZipPath(const std::string& variantId = {});
    static std::string GetLocalizationZipPath();

    // Zip entry to the blueprint variant whose zip has it; all other entries stand in the base zip.
    // Written on the main thread before a load, only read during one.
    static inline Map<std::string, std::string> BlueprintsVariantLookup;
};
