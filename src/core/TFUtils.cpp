/*
 * Device facts, packed texts, file access, player-facing texts, scene lookups and a few
 * assertions, mostly as thin calls into the engine. Init copies the device facts into two statics,
 * so GetDeviceName gives an empty text and AmazonDevice stays false until it has run. A packed
 * text passes from base64 through zlib to JSON, each step feeding the next. GetJsonFileContent
 * turns a name into a packaged path and ends in GetAndroidFileContents, which chooses between disk
 * and web by the form of that path.
 */
#include "core/TFUtils.h"

#include "app/assets/ZQXLODManager.h"
#include "battle/rules/Enums.h"
#include "core/UnpackLimit.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/Map.h"
#include "engine/core/Numbers.h"
#include "engine/core/readers/Gzip.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "engine/render/Material.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Graphic.h"

#include <future>
#include <malloc.h>

static std::string s_deviceName;
bool TFUtils::AmazonDevice = false;

void TFUtils::Init()
{
    const DeviceFacts& facts = Device::Facts();
    s_deviceName = facts.name;
    AmazonDevice = ContainsIgnoringCase(facts.model, "amazon");
}

const std::string& TFUtils::GetDeviceName() { return s_deviceName; }

int TFUtils::getSDKInt()
{
    const std::string& system = Device::Facts().operatingSystem;
    const size_t dash = system.find('-');
    // Parses at most three characters after the first dash, so a text ending in "API-33" yields
    // "33". Without the check for a missing dash, npos + 1 would wrap to 0 and the first three
    // characters of the whole text would be parsed.
    return ParseNumber<int>(dash == system.npos ? std::string_view() : std::string_view(system).substr(dash + 1, 3));
}

void TFUtils::SavePlayerPrefs() { Preferences::Save(); }

// ---- Packed bytes

std::string TFUtils::Zip(std::string_view str) { return PackGzip(str); }
std::string TFUtils::UnzipToBytes(std::string_view input) { return UnpackGzip(input, UnpackLimit()); }
std::string TFUtils::ZlibUncompressFromBase64(std::string_view base64) { return UnpackZlib(FromBase64(base64), UnpackLimit()); }

// A caller gets a map or an exception: JSON null becomes an empty map, while a list, number or
// text at the top level throws InvalidConversion.
Value TFUtils::ZlibUncompress(std::string_view base64)
{
    Value value;
    if (!Json::TryParse(ZlibUncompressFromBase64(base64), value)) throw FormatError("unreadable JSON in a packed text");
    if (value.IsNull()) return ValueMap();
    if (!value.IsMap()) throw InvalidConversion("a packed text holds no JSON object");
    return value;
}

// ---- Files

std::string TFUtils::GetPersistentAssetsPath() { return Files::PersistentFolder() + "/Contents"; }
std::string TFUtils::GetStreamingAssetsPath() { return Files::PackagedFolder(); }
std::string TFUtils::GetStreamingAssetsFile(std::string_view fileName) { return Files::Packaged(fileName); }
std::string TFUtils::GetStreamingAssetsFileInDirectory(std::string_view path, std::string_view filename)
{
    return GetStreamingAssetsFile(std::string(path) + "/" + std::string(filename));
}
std::string TFUtils::GetJsonFileContent(std::string_view filename) { return GetJsonLocalContent(GetStreamingAssetsFile(filename)); }
std::string TFUtils::GetJsonLocalContent(const std::string& fullPath) { return GetAndroidFileContents(fullPath); }

std::optional<std::string> TFUtils::GetJsonFileContentByte(std::string_view filename)
{
    std::string content;
    // A failed read gives nullopt, so a caller can tell it from a file that is there but empty.
    return Files::TryRead(GetStreamingAssetsFile(filename), content) ? std::optional(std::move(content)) : std::nullopt;
}

std::string TFUtils::GetAndroidFileContents(const std::string& filePath)
{
    if (filePath.find("://") == std::string::npos) return Files::Read(filePath);
    const Ptr<WebRequest> request = WebRequest::Get(filePath);
    // A request's own time-out is counted by the main thread, which may be the one that waits here.
    constexpr std::chrono::seconds kTimeout(10);
    // The blocking call gets a thread of its own, which leaves this thread free to count the ten
    // seconds.
    std::future<void> ended = std::async(std::launch::async, [&] { request->SendAndWait(); });
    if (ended.wait_for(kTimeout) == std::future_status::timeout) request->Abort();
    // Waits for the worker after an abort too, and rethrows what SendAndWait threw. The lambda
    // holds `request` by reference, so the worker must have ended before Data() is read and the
    // function returns.
    ended.get();
    return request->Data();
}

List<std::string> TFUtils::GetFilesInPath(std::string_view path, std::string_view searchPattern)
{
    // Keyed by the path below the root folder, so a packaged "/a/b.json" and a downloaded
    // "/a/b.json" meet in one entry although their full paths differ.
    Map<std::string, std::string> files;
    // The order matters: the persistent folder comes second, so its file takes the place of the
    // packaged one.
    for (const std::string& folder : {GetStreamingAssetsPath(), GetPersistentAssetsPath()}) {
        for (const std::string& file : Files::Find(folder + "/" + std::string(path), searchPattern, Files::Depth::Below))
            files.Set(file.substr(folder.size()), file);
    }
    List<std::string> paths;
    for (const auto& [relative, full] : files) paths.Add(full);
    return paths;
}

void TFUtils::TruncateFile(const std::string& filePath) { Files::Write(filePath, ""); }
void TFUtils::DeleteFile(const std::string& filePath) { Files::Delete(filePath); }
void TFUtils::DeleteFolder(const std::string& folderPath) { Files::DeleteFolder(folderPath); }
void TFUtils::WriteFile(const std::string& filename, std::string_view data) { Files::Write(filename, data); }
std::string TFUtils::ReadFile(const std::string& filename) { return Files::Read(filename); }

// ---- Texts for players

std::string TFUtils::GetShortText(const std::string& text, int length)
{
    if (length >= TextLength(text)) return text;
    // Keeps the limit from going below zero when length is 0 or less.
    const int limit = std::max(length - 1, 0);
    const List<std::string> words = Split(text, ' ');
    std::string taken;
    for (const std::string& word : words) {
        // Whole words are taken while they stay under the limit. "Red Dragon Lord" with length 12
        // has limit 11: "Red " makes 4, "Dragon" brings 10 and is taken, "Lord" would bring 15 and
        // ends the loop, giving "Red Dragon ...".
        if (words.size() == 1 || TextLength(taken) + TextLength(word) >= limit) break;
        taken += word + " ";
    }
    // Reached by a single word, or when the first word alone hits the limit; the word itself is
    // then cut.
    if (taken.empty()) taken = CutText(words[0], limit);
    return taken + "...";
}

bool TFUtils::IsASCII(std::string_view value)
{
    // The parameter is unsigned because a plain char may be signed, and bytes from 128 up would
    // then be negative and pass the test. An empty text passes.
    return std::all_of(value.begin(), value.end(), [](unsigned char byte) { return byte < 128; });
}

bool TFUtils::IsLetterOrDigit(std::string_view value)
{
    // NextCharacter moves `at` forward, which is why the loop has no step of its own. The leading
    // :: selects the free function for one character instead of this method.
    for (size_t at = 0; at < value.size();) {
        if (!::IsLetterOrDigit(NextCharacter(value, at))) return false;
    }
    return true;
}

std::string TFUtils::ConvertLongToStringWithComma(int64_t number) { return NumberText(number, "N0"); }

std::string TFUtils::FormatBytes(int64_t bytes)
{
    // Largest first, since the first size that is exceeded wins. 1536 is above 1024 and shows as
    // 1.5 KB, while exactly 1024 does not exceed it and stays in bytes.
    constexpr std::pair<int64_t, const char*> units[] = {{1 << 30, " GB"}, {1 << 20, " MB"}, {1 << 10, " KB"}, {1, " Bytes"}};
    for (const auto& [size, unit] : units) {
        if (bytes > size) return NumberText(double(bytes) / double(size), "##.##") + unit;
    }
    return "0 Bytes";
}

// Counts the bounds below kRange: 50 is above 0 and 10 and gives 2, 250000 is above all six and
// gives 6, a negative number gives 0.
int TFUtils::KontagentCurrencyLevelIndex(int kRange)
{
    constexpr int powers[] = {0, 10, 100, 1000, 10000, 100000};
    int level = 0;
    for (int power : powers) {
        if (kRange == power) return 0;
        level += kRange > power;
    }
    return level;
}

std::string TFUtils::SBGApplyTierColorToString(std::string_view text, int tier)
{
    constexpr const char* colors[] = {"#00d205", "#efb800", "#f024f6", "#d3e8fc"};
    // A tier outside 1 to 3 takes the first color, which also keeps the index inside the array.
    return "<color=" + std::string(colors[tier >= 1 && tier <= 3 ? tier : 0]) + ">" + std::string(text) + "</color>";
}

namespace {
// A null color means that the name is shown without a color tag.
struct GemLook {
    GemType gem;
    const char* color;
    int index;
};
// Searched by gem, not by position, so the order of the rows is free; `index` is what callers
// receive.
constexpr GemLook kGemLooks[] = {{GemType::Black, "grey", 0}, {GemType::Red, "red", 1}, {GemType::Blue, "@blue", 2},
    {GemType::Green, "green", 3}, {GemType::Yellow, "yellow", 4}, {GemType::Purple, "magenta", 5}, {GemType::Loot, nullptr, 6},
    {GemType::Rainbow, "white", 7}};

GemLook LookOf(GemType gem)
{
    for (const GemLook& look : kGemLooks) {
        if (look.gem == gem) return look;
    }
    // A gem without a row gets no color and shares index 7 with Rainbow.
    return {gem, nullptr, 7};
}
}

std::string TFUtils::GetGemTextColor(GemType gemType, const std::string& displayName)
{
    const char* color = LookOf(gemType).color;
    return color ? "<color=" + std::string(color) + ">" + displayName + "</color>" : displayName;
}

int TFUtils::GetGemTypeIndex(GemType gem) { return LookOf(gem).index; }

// The parameter hides the class constant of the same name. Up to 160 the main height wins and the
// result is 240; a bonus of 200 gives 280.
float TFUtils::CalculateFlagHeight(float bonusHeight) { return std::max(bonusHeight, mainFlagHeight) + topFlagHeight + bottomFlagHeight; }

// ---- Objects

Ref<SceneObject> TFUtils::FindObjectInHierarchy(const Ref<SceneObject>& root, std::string_view name) { return FindBelow(*root, name); }

Ref<SceneObject> TFUtils::FindParentObjectInHierarchy(const Ref<SceneObject>& root, std::string_view name)
{
    // Starts with root itself and goes upwards. The loop ends at an object without a parent before
    // its name is compared.
    for (Ref<SceneObject> object = root; object->GetParent(); object = object->GetParent()) {
        if (object->GetName() == name) return object;
    }
    return nullptr;
}

void TFUtils::FixBugOverflowOnLowHD(const Ref<SceneObject>& parent)
{
    if (!ZQXLODManager::IsLowEndDevice()) return;
    // Made at the first match and shared by all graphics that are switched, so a tree without
    // matches creates no material.
    Ptr<Material> plain;
    // Inactive objects are included, so that they already have the plain material when they are
    // shown later.
    for (const Ref<Graphic>& graphic : parent->GetComponentsBelow<Graphic>(Inactive::Include)) {
        if (!graphic->GetMaterial() || graphic->GetMaterial()->GetName() != "FastUI") continue;
        if (!plain) plain = New<Material>("UI/Default", Shader::Find("UI/Default"));
        graphic->SetMaterial(plain);
    }
}

// ---- Memory and assertions

int64_t TFUtils::GetCurrentMemoryUsage(bool) { return int64_t(mallinfo2().uordblks); }
void TFUtils::UnexpectedEntry() { throw std::logic_error("Unexpected path of code execution! You should not be here!"); }

// Checks in every build, unlike the standard assert macro, which NDEBUG removes.
void TFUtils::Assert(bool condition, std::string_view message)
{
    if (!condition) throw std::logic_error(std::string(message));
}
