#include "analytics/LKAnalyticsManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/UnpackLimit.h"
#include "data/DataManager.h"
#include "engine/core/Json.h"
#include "engine/core/Post.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"

// What SpindleLoadingUtils reads for the tables.

namespace {

std::mutex s_lock;
Map<std::string, Ptr<ZipArchive>> s_zips; // by path

Ptr<ZipArchive> OpenZip(const std::string& path)
{
    const std::lock_guard hold(s_lock);
    if (const Ptr<ZipArchive>* open = s_zips.Find(path)) return *open;
    const Ptr<ZipArchive> zip = ZipArchive::Open(path);
    if (zip) s_zips.Set(path, zip);
    return zip;
}

Ptr<ZipArchive> FindZipOf(const std::string& entry)
{
    if (entry.starts_with("blueprints/db_Localization.")) return OpenZip(SpindleLoadingUtils::LocalizationCachePath());
    // The id came from the server, and an update of the game may have deleted the zip since.
    const std::string variant = SpindleLoadingUtils::BlueprintsVariantLookup.Get(entry);
    const Ptr<ZipArchive> ofVariant = Files::IsPlainName(variant) ? OpenZip(SpindleLoadingUtils::BlueprintsCachePath(variant)) : nullptr;
    return ofVariant ? ofVariant : OpenZip(SpindleLoadingUtils::BlueprintsCachePath());
}

struct Extracted {
    std::string bytes;
    const char* failure = nullptr; // why there are none
};

Extracted Extract(const std::string& file)
{
    const std::string entry = "blueprints/" + file;
    const Ptr<ZipArchive> zip = FindZipOf(entry);
    if (!zip) return {.failure = "there is no readable zip"};
    if (!zip->Contains(entry)) return {.failure = "the zip lacks it"};
    std::optional<std::string> bytes = zip->Read(entry, UnpackLimit());
    if (!bytes) return {.failure = "it is damaged or too large"};
    if (bytes->empty()) return {.failure = "it is empty"};
    return {std::move(*bytes)};
}

// Start-up tells a missing file from a damaged one by these words.
TableError CouldNotExtract(const std::string& reader, const std::string& file, const char* failure)
{
    return TableError(reader + " - JSON Zipfile could not extract Blueprints/" + file + ": " + failure);
}

std::string FailureLabel(const std::string& file, const char* failure)
{
    return "JSON ZIP ERROR 1 : Blueprints/" + file + ":result: " + failure;
}

ValueList ReadRecords(std::string json)
{
    for (char& character : json)
        if (static_cast<unsigned char>(character) > 127) character = '?'; // these files are 7-bit
    Value records;
    if (!Json::TryParse(json, records)) throw FormatError("it is no JSON");
    if (records.IsNull()) return {};
    if (!records.IsList()) throw FormatError("it is no list of records");
    return std::move(records.List());
}

}

void SpindleLoadingUtils::CloseZips()
{
    const std::lock_guard hold(s_lock);
    s_zips.clear();
}

std::string SpindleLoadingUtils::GetByteArrayFromZip(const std::string& file, bool throwException)
{
    Extracted entry = Extract(file);
    if (entry.failure && throwException) throw CouldNotExtract("GetByteArrayFromZip", file, entry.failure);
    return std::move(entry.bytes);
}

ValueList SpindleLoadingUtils::GetJsonAssetFromZip(const std::string& file)
{
    Extracted entry = Extract(file);
    if (!entry.failure) return ReadRecords(std::move(entry.bytes));
    LKAnalyticsManager::ReportStartupTime(FailureLabel(file, entry.failure));
    return {};
}

ValueList SpindleLoadingUtils::GetJsonAssetFromZipNewJson(const std::string& file)
{
    Extracted entry = Extract(file);
    if (!entry.failure) return ReadRecords(std::move(entry.bytes));
    Post([label = FailureLabel(file, entry.failure)] { LKAnalyticsManager::ReportStartupTime(label); });
    throw CouldNotExtract("GetJsonAssetFromZipNewJson", file, entry.failure);
}
