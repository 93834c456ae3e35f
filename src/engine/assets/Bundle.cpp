#include "engine/assets/Bundle.h"

#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/core/Worker.h"
#include "engine/scene/Instantiate.h"

#include <algorithm>
#include <cstring>
#include <mutex>

namespace {
struct OpenBundle {
    int number;
    uint64_t fingerprint;
    Ptr<ZipArchive> archive;
};
} // namespace

static const char kPrefix[] = "bundle-"; // "bundle-3/assets/ui/icon": how Content finds what is in the third one

static std::mutex mutex; // pictures are unpacked on other threads
static List<OpenBundle> openBundles;
static int lastNumber = 0;

static std::string_view WithoutExtension(std::string_view name)
{
    const size_t dot = name.rfind('.');
    return dot == name.npos || name.find('/', dot) != name.npos ? name : name.substr(0, dot);
}

static bool IsScene(std::string_view name) { return name.ends_with(".json") && name.find("/scenes/") != name.npos; }
static std::string_view LastPart(std::string_view path) { return path.substr(path.rfind('/') + 1); }

bool Bundle::IsPathWithin(std::string_view path) { return path.starts_with(kPrefix); }

bool Bundle::ReadContent(std::string_view path, std::string_view extension, std::string* bytes)
{
    Ptr<ZipArchive> archive;
    std::string entry;
    if (IsPathWithin(path)) {
        int number = 0;
        TryParseNumber(path.substr(0, path.find('/')).substr(std::strlen(kPrefix)), number);
        std::lock_guard lock(mutex);
        for (const OpenBundle& open : openBundles)
            if (open.number == number) archive = open.archive;
        entry = std::string(path.substr(path.find('/') + 1)) + std::string(extension);
    } else if (path.starts_with("Scenes/") || path.starts_with("scenes/")) {
        const std::string end = "/" + ToLower(path) + std::string(extension);
        std::lock_guard lock(mutex);
        for (const OpenBundle& open : openBundles)
            for (const std::string& name : open.archive->Names()) {
                if (!name.ends_with(end)) continue;
                archive = open.archive;
                entry = name;
            }
    }
    if (!archive) return false;
    if (!bytes) return archive->Contains(entry);
    std::optional<std::string> content = archive->Read(entry);
    if (content) *bytes = std::move(*content);
    return content.has_value();
}

const bool Bundle::s_known = Content::AddSource(ReadContent) && Content::AddKind("BundleManifest", [](std::string_view path) -> Ptr<Asset> {
    std::string text;
    const Value hashes = Content::Read(path, ".json", text) ? Json::Parse(text) : Value();
    return hashes.IsMap() ? New<BundleManifest>(hashes) : nullptr;
});

Ptr<Bundle> Bundle::Make(const Ptr<ZipArchive>& archive, std::string* error)
{
    const auto fail = [error](const char* reason) {
        if (error) *error = reason;
        return nullptr;
    };
    if (!archive) return fail("This is no bundle.");
    const uint64_t fingerprint = archive->Fingerprint();
    std::lock_guard lock(mutex);
    if (openBundles.Any([&](const OpenBundle& open) { return open.fingerprint == fingerprint; })) return fail(kAlreadyOpen);

    Ptr<Bundle> bundle = New<Bundle>();
    bundle->m_number = ++lastNumber;
    bundle->m_archive = archive;
    bundle->m_names = archive->Names();
    bundle->m_names.RemoveIf([](const std::string& name) { return name.ends_with('/'); });
    openBundles.Add({bundle->m_number, fingerprint, archive});
    return bundle;
}

Ptr<Bundle> Bundle::Open(const std::string& file, std::string* error) { return Make(ZipArchive::Open(file), error); }
Ptr<Bundle> Bundle::FromBytes(std::string bytes, std::string* error) { return Make(ZipArchive::FromBytes(std::move(bytes)), error); }

Promise<Ptr<Bundle>> Bundle::OpenAsync(const std::string& file)
{
    return RunOnPool([file] { return ZipArchive::Open(file); }).Chain([](const Ptr<ZipArchive>& archive) {
        return Make(archive, nullptr);
    });
}

Bundle::~Bundle() { Close(); }

void Bundle::Close()
{
    std::lock_guard lock(mutex);
    openBundles.RemoveIf([this](const OpenBundle& open) { return open.number == m_number; });
    m_archive = nullptr;
}

List<std::string> Bundle::SceneNames() const
{
    List<std::string> scenes;
    for (const std::string& name : m_names)
        if (IsScene(name)) scenes.Add(std::string(LastPart(WithoutExtension(name))));
    return scenes;
}

std::string Bundle::PathOf(std::string_view name) const
{
    const std::string wanted = ToLower(name);
    const auto hasFullName = [&](const std::string& entry) { return entry == wanted || WithoutExtension(entry) == wanted; };
    const auto hasShortName = [&](const std::string& entry) { return LastPart(WithoutExtension(entry)) == wanted; };
    auto found = std::ranges::find_if(m_names, hasFullName);
    if (found == m_names.end()) found = std::ranges::find_if(m_names, hasShortName);
    if (found == m_names.end() || !IsOpen()) return "";
    return kPrefix + std::to_string(m_number) + "/" + std::string(WithoutExtension(*found));
}

Ptr<Asset> Bundle::Load(std::string_view name, std::string_view className)
{
    const std::string path = PathOf(name);
    Ptr<Asset> asset = path.empty() ? nullptr : Resources::Load(path, className);
    if (asset) asset->SetName(std::string(name));
    NoteLoaded(asset);
    return asset;
}

Ptr<AssetLoad> Bundle::LoadAsync(std::string_view name, std::string_view className)
{
    Ptr<AssetLoad> load = New<AssetLoad>(std::string(className), PathOf(name), std::string(name));
    load->Loaded().Then(Bind(this, &Bundle::NoteLoaded));
    load->Start();
    return load;
}

void Bundle::NoteLoaded(const Ptr<Asset>& asset)
{
    const Ptr<TemplateAsset> loaded = As<TemplateAsset>(asset);
    if (loaded && !m_loadedTemplates.Contains(loaded->GetRoot())) m_loadedTemplates.Add(loaded->GetRoot());
}

void Bundle::DestroyLoadedTemplates()
{
    for (const Ref<SceneObject>& root : std::exchange(m_loadedTemplates, {})) DestroyNow(root);
}

BundleManifest::BundleManifest(const Value& hashes)
{
    for (const auto& [name, hash] : hashes.Map())
        if (hash.IsText()) m_hashes.Add({std::string(name), Hash128::Parse(hash.Text())});
    std::sort(m_hashes.begin(), m_hashes.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
}

Hash128 BundleManifest::GetHash(std::string_view bundle) const
{
    const auto found = std::lower_bound(
        m_hashes.begin(), m_hashes.end(), bundle, [](const auto& entry, std::string_view name) { return entry.first < name; });
    return found != m_hashes.end() && found->first == bundle ? found->second : Hash128();
}
