/*
 * Reads and writes the manifest of the staged download as JSON. Reading goes from bundles to
 * batches to stages, since each level may name only what the level before it has described. Errors
 * are thrown inside and caught in FromJSON, so a caller gets a complete manifest or none.
 */
#include "app/assets/SuperManifest.h"

#include "engine/assets/Hash128.h"
#include "engine/core/Json.h"

template <class T>
static T Optional(const Value& record, std::string_view key)
{
    const Value* value = record.Find(key);
    // An absent or null field gives the type's default, such as an empty text or 0. Fields read
    // with [] instead are the required ones.
    return value && *value ? value->To<T>() : T();
}

template <class Described>
static List<std::string> ReadNames(const Value& names, const Map<std::string, Described>& described)
{
    List<std::string> known;
    for (const Value& name : names.List()) {
        // One unknown name refuses the whole manifest: a stage that lists "b1" without a batch
        // "b1" makes FromJSON return none.
        if (!described.Contains(name.Text())) throw FormatError("nothing is called " + name.Text());
        known.Add(name.Text());
    }
    return known;
}

static SuperManifest::ABDesc ReadBundle(const Value& from)
{
    SuperManifest::ABDesc bundle{Optional<std::string>(from, "m_Name"), from["m_SizeBytes"].To<uint32_t>(), from["m_MD5Hash"].Text()};
    if (!Hash128::Parse(bundle.m_MD5Hash).IsValid()) throw FormatError("this is no hash"); // and it becomes a file's name
    return bundle;
}

std::optional<SuperManifest> SuperManifest::FromJSON(std::string_view json)
{
    try {
        const Value file = Json::Parse(json);
        SuperManifest read{Optional<std::string>(file, "m_BuildNumber"), Optional<bool>(file, "m_CustomCompressed")};
        for (const auto& [name, bundle] : file["m_ABDesciptions"].Map()) read.m_ABDesciptions.Set(name, ReadBundle(bundle));
        // The batch takes its name from its key; the m_Name written by ToJSON is not read back.
        for (const auto& [name, batch] : file["m_Batches"].Map())
            read.m_Batches.Set(name, {name, Optional<std::string>(batch, "m_ZipName"), Optional<uint32_t>(batch, "m_ZipSizeBytes"),
                                         ReadNames(batch["m_AssetBundles"], read.m_ABDesciptions)});
        for (const auto& [name, batches] : file["m_DownloadStages"].Map())
            read.m_DownloadStages.Set(name, ReadNames(batches, read.m_Batches));
        // Without bundles there is nothing to download, so even a well-formed file counts as
        // unreadable.
        if (read.m_ABDesciptions.empty()) return {};
        return read;
    } catch (const ValueError&) {
        return {};
    }
}

// Uses the same keys as FromJSON, so the two have to change together. A manifest without bundles
// can be written but not read back.
std::string SuperManifest::ToJSON() const
{
    const auto listOf = [](const List<std::string>& names) { return ValueList(names.begin(), names.end()); };
    ValueMap bundles, batches, stages;
    for (const auto& [name, bundle] : m_ABDesciptions)
        bundles.Set(name, ValueMap{{"m_Name", bundle.m_Name}, {"m_SizeBytes", bundle.m_SizeBytes}, {"m_MD5Hash", bundle.m_MD5Hash}});
    for (const auto& [name, batch] : m_Batches)
        batches.Set(name, ValueMap{{"m_Name", batch.m_Name}, {"m_ZipName", batch.m_ZipName}, {"m_ZipSizeBytes", batch.m_ZipSizeBytes},
                              {"m_AssetBundles", listOf(batch.m_AssetBundles)}});
    for (const auto& [name, stage] : m_DownloadStages) stages.Set(name, listOf(stage));
    return Json::Write(ValueMap{{"m_BuildNumber", m_BuildNumber}, {"m_CustomCompressed", m_CustomCompressed}, {"m_ABDesciptions", bundles},
        {"m_Batches", batches}, {"m_DownloadStages", stages}});
}
