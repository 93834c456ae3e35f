#include "app/startup/SpindleLoadingUtils.h"
#include "data/DataManager.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"

static std::mutex s_lock;
static Map<std::string, Ptr<ZipArchive>> s_zips;

std::string SpindleLoadingUtils::GetContentFolder() { return Files::PersistentFolder() + "/Contents"; }
std::string SpindleLoadingUtils::GetLocalizationZipPath() { return GetContentFolder() + "/localization.zip"; }
std::string SpindleLoadingUtils::GetBlueprintsZipPath(const std::string& variantId)
{
    // The id comes from the server.
    return Files::Join(GetContentFolder(), variantId.empty() ? "blueprints.zip" : "blueprints@" + variantId + ".zip");
}

void SpindleLoadingUtils::CloseZips()
{
    std::lock_guard hold(s_lock);
    s_zips.clear();
}

static Ptr<ZipArchive> OpenZip(const std::string& path)
{
    std::lock_guard hold(s_lock);
    if (Ptr<ZipArchive>* open = s_zips.Find(path)) return *open;
    Ptr<ZipArchive> zip = ZipArchive::Open(path);
    if (zip) s_zips.Set(path, zip);
    return zip;
}

std::string SpindleLoadingUtils::GetByteArrayFromZip(const std::string& file, bool throwException)
{
    std::string entry = "blueprints/" + file;
    Ptr<ZipArchive> zip;
    if (file.starts_with("db_Localization.")) {
        zip = OpenZip(GetLocalizationZipPath());
    } else {
        std::string variant = BlueprintsVariantLookup.Get(entry);
        if (Files::IsPlainName(variant)) zip = OpenZip(GetBlueprintsZipPath(variant));
        if (!zip) zip = OpenZip(GetBlueprintsZipPath()); // the variant's own may have been deleted
    }
    std::optional<std::string> bytes;
    if (zip) bytes = zip->Read(entry);
    if ((!bytes || bytes->empty()) && throwException) throw TableError("GetByteArrayFromZip - JSON Zipfile could not extract " + file);
    return bytes ? std::move(*bytes) : std::string();
}
