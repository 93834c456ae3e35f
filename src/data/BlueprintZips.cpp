#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/StartUpReports.h"
#include "core/UnpackLimit.h"
#include "data/MissingTableError.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Post.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/system/Files.h"

// The operations of SpindleLoadingUtils that read the files of tables out of the downloaded zips.

namespace {

struct OpenedZip {
    Ptr<ZipArchive> archive; // none when it is not readable
    size_t limit = 0;        // for each of its files

    explicit operator bool() const { return bool(archive); }
};

std::mutex s_lock;
Map<std::string, OpenedZip> s_zips; // by path

OpenedZip OpenZip(const std::string& zipPath)
{
    const std::lock_guard hold(s_lock);
    if (const OpenedZip* open = s_zips.Find(zipPath)) return *open;
    const OpenedZip zip{ZipArchive::Open(zipPath), UnpackLimit()};
    if (zip) s_zips.Set(zipPath, zip);
    return zip;
}

// "Blueprints/db_Tips.json" is the entry "blueprints/db_Tips.json". Empty for a path in any other folder.
std::string EntryOf(const std::string& path)
{
    const List<std::string> parts = Split(path, '/');
    return parts.Count() == 2 && parts[0] == "Blueprints" ? "blueprints/" + parts[1] : "";
}

struct Extracted {
    std::string bytes;
    const char* failure = nullptr; // why there are none
    int code = SpindleLoadingUtils::kUnreadableEntry;
};

// The next start fetches the zip again. One that only lacks a file would come as it is, each time.
void ReplaceDamagedZip(const std::string& zipPath)
{
    Guarded(zipPath, [&] { SpindleSessionManager::SaveAssetETag(zipPath, SpindleLoadingUtils::kUnknownETag); });
}

Extracted Extract(const std::string& path)
{
    const std::string entry = EntryOf(path);
    if (entry.empty()) return {};
    const std::string zipPath = SpindleLoadingUtils::GetZipPathOf(path);
    const OpenedZip zip = OpenZip(zipPath);
    if (!zip) return {.failure = "there is no readable zip", .code = SpindleLoadingUtils::kUnreadableZip};
    if (!zip.archive->Contains(entry)) return {.failure = "the zip lacks it"};
    std::optional<std::string> bytes = zip.archive->Read(entry, zip.limit);
    if (!bytes) {
        ReplaceDamagedZip(zipPath);
        return {.failure = "it is damaged or too large"};
    }
    if (bytes->empty()) return {.failure = "it is empty"};
    return {std::move(*bytes)};
}

MissingTableError CouldNotExtract(const std::string& reader, const std::string& path, const char* failure)
{
    return MissingTableError(reader + " - JSON Zipfile could not extract " + path + ": " + failure);
}

std::string AsAscii(std::string text) // these files are 7-bit
{
    std::ranges::replace_if(text, [](unsigned char byte) { return byte > 127; }, '?');
    return text;
}

// None when the text is no JSON at all; JSON that is no list throws.
std::optional<ValueList> ParseRecords(std::string json)
{
    if (json.empty()) return ValueList();
    Value records;
    if (!Json::TryParse(AsAscii(std::move(json)), records)) return std::nullopt;
    if (records.IsNull()) return ValueList();
    if (!records.IsList()) throw FormatError("it is no list of records");
    return std::move(records.List());
}

}

std::string SpindleLoadingUtils::GetZipPathOf(const std::string& path)
{
    const std::string entry = EntryOf(path);
    if (entry.starts_with("blueprints/db_Localization.")) return LocalizationCachePath();
    // The id came from the server, and an update of the game may have deleted the zip since.
    const std::string variant = BlueprintsVariantLookup.Get(entry);
    const bool hasVariant = Files::IsPlainName(variant) && OpenZip(BlueprintsCachePath(variant));
    return hasVariant ? BlueprintsCachePath(variant) : BlueprintsCachePath();
}

void SpindleLoadingUtils::CloseZips()
{
    const std::lock_guard hold(s_lock);
    s_zips.clear();
}

std::string SpindleLoadingUtils::GetBlueprintChangelist()
{
    const OpenedZip zip = OpenZip(BlueprintsCachePath());
    return zip ? AsAscii(zip.archive->Read("blueprints/changelist.txt", zip.limit).value_or("")) : "";
}

std::string SpindleLoadingUtils::GetByteArrayFromZip(const std::string& path, bool throwException)
{
    Extracted file = Extract(path);
    if (file.failure && throwException) throw CouldNotExtract("GetByteArrayFromZip", path, file.failure);
    return std::move(file.bytes);
}

ValueList SpindleLoadingUtils::GetJsonAssetFromZip(const std::string& path, bool throwException)
{
    Extracted file = Extract(path);
    if (file.failure) {
        LKAnalyticsManager::ReportStartupTime(ZipFailureLabel(path, file.code));
        if (throwException) throw CouldNotExtract("GetJsonAssetFromZip", path, file.failure);
        LogInfo(path + " counts as empty: " + file.failure);
        return {};
    }
    std::optional<ValueList> records = ParseRecords(std::move(file.bytes));
    if (!records) LogError(path + " counts as empty: it is no JSON");
    return std::move(records).value_or(ValueList());
}

ValueList SpindleLoadingUtils::GetJsonAssetFromZipNewJson(const std::string& path)
{
    Extracted file = Extract(path);
    if (file.failure) {
        Post([label = ZipFailureLabel(path, file.code)] { LKAnalyticsManager::ReportStartupTime(label); });
        throw CouldNotExtract("GetJsonAssetFromZipNewJson", GetZipPathOf(path), file.failure);
    }
    std::optional<ValueList> records = ParseRecords(std::move(file.bytes));
    if (!records) throw FormatError("it is no JSON");
    return std::move(*records);
}
