#include "engine/assets/Content.h"

#include "engine/core/Json.h"
#include "engine/system/Files.h"

#include <unordered_map>
#include <vector>

static bool ReadPackaged(std::string_view path, std::string_view extension, std::string* bytes)
{
    std::string file = Files::PackagedFolder() + "/" + std::string(path) + std::string(extension);
    return bytes ? Files::TryRead(file, *bytes) : Files::Exists(file);
}

static std::vector<Content::Source>& Sources()
{
    static std::vector<Content::Source> sources{ReadPackaged};
    return sources;
}

namespace {
struct Kind {
    Content::Maker make;
    Ptr<Asset> (*standIn)() = nullptr;
    std::unordered_map<std::string, std::weak_ptr<Asset>> made;
};
}

static std::unordered_map<std::string_view, Kind>& Kinds()
{
    static std::unordered_map<std::string_view, Kind> kinds;
    return kinds;
}

bool Content::IsSafe(std::string_view path)
{
    if (path.empty() || path.front() == '/' || path.find('\\') != path.npos || path.find('\0') != path.npos) return false;
    for (size_t start = 0; start <= path.size();) {
        size_t end = std::min(path.find('/', start), path.size());
        if (path.substr(start, end - start) == "..") return false;
        start = end + 1;
    }
    return true;
}

static bool AskSources(std::string_view path, std::string_view extension, std::string* bytes)
{
    if (!Content::IsSafe(path)) return false;
    for (size_t i = Sources().size(); i-- > 0;)
        if (Sources()[i](path, extension, bytes)) return true;
    return false;
}

bool Content::Read(std::string_view path, std::string_view extension, std::string& bytes) { return AskSources(path, extension, &bytes); }

static std::vector<Content::Values>& Makers()
{
    static std::vector<Content::Values> makers;
    return makers;
}

static Value MakeValues(std::string_view path)
{
    for (const Content::Values make : Makers())
        if (Value made = make(path); !made.IsNull()) return made;
    return {};
}

bool Content::AddValues(Values make)
{
    Makers().push_back(make);
    return true;
}

static thread_local const Content::Files* s_ahead = nullptr;

Content::Ahead::Ahead(const Files& files) { s_ahead = &files; }
Content::Ahead::~Ahead() { s_ahead = nullptr; }

bool Content::ReadValues(std::string_view path, Value& values)
{
    values = nullptr;
    if (s_ahead)
        if (const auto known = s_ahead->find(std::string(path)); known != s_ahead->end()) values = known->second;
    if (values.IsNull()) values = MakeValues(path);
    if (!values.IsNull()) return true;
    std::string text;
    if (!AskSources(path, ".json", &text)) return false;
    values = Json::Parse(text);
    return true;
}

bool Content::Exists(std::string_view path, std::string_view extension)
{
    return (extension == ".json" && !MakeValues(path).IsNull()) || AskSources(path, extension, nullptr);
}

bool Content::AddSource(Source source)
{
    Sources().push_back(source);
    return true;
}

bool Content::AddKind(std::string_view className, Maker make)
{
    Kinds()[className].make = make;
    return true;
}

bool Content::AddStandIn(std::string_view className, Ptr<Asset> (*find)())
{
    Kinds()[className].standIn = find;
    return true;
}

Ptr<Asset> Content::FindStandIn(std::string_view className)
{
    auto kind = Kinds().find(className);
    return kind != Kinds().end() && kind->second.standIn ? kind->second.standIn() : nullptr;
}

Ptr<Asset> Content::Make(std::string_view className, std::string_view path)
{
    auto kind = Kinds().find(className);
    if (kind == Kinds().end() || !IsSafe(path)) return nullptr;
    Ptr<Asset> made = kind->second.make(path);
    if (made && made->GetName().empty()) made->SetName(std::string(path));
    return made;
}

void Content::Keep(std::string_view className, std::string_view path, const Ptr<Asset>& asset)
{
    Kinds()[className].made[std::string(path)] = asset.Counted();
}

bool Content::IsKept(std::string_view className, std::string_view path)
{
    auto kind = Kinds().find(className);
    if (kind == Kinds().end()) return false;
    auto made = kind->second.made.find(std::string(path));
    return made != kind->second.made.end() && !made->second.expired();
}

static std::vector<void (*)()>& Keepers()
{
    static std::vector<void (*)()> keepers;
    return keepers;
}

bool Content::AlsoForget(void (*forget)())
{
    Keepers().push_back(forget);
    return true;
}

void Content::ForgetUnused()
{
    for (auto forget : Keepers()) forget();
    for (auto& [name, kind] : Kinds()) std::erase_if(kind.made, [](const auto& made) { return made.second.expired(); });
}

Ptr<Asset> Content::Find(std::string_view className, std::string_view path)
{
    auto kind = Kinds().find(className);
    if (kind == Kinds().end()) return nullptr;
    auto known = kind->second.made.find(std::string(path));
    if (known != kind->second.made.end())
        if (std::shared_ptr<Asset> asset = known->second.lock()) return asset;
    Ptr<Asset> made = Make(className, path);
    if (made) Keep(className, path, made);
    return made;
}
