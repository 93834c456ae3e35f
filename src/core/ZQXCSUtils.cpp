#include "core/ZQXCSUtils.h"

#include "core/ZQXAndroidPlugin.h"
#include "engine/core/ClassInfo.h"
#include "engine/core/Hash.h"
#include "engine/core/Text.h"

#include <mutex>

std::string ZQXCSUtils::GetManifestKeyString(std::string_view key) { return ZQXAndroidPlugin::GetManifestKeyString(key); }
int ZQXCSUtils::GetManifestKeyInt(std::string_view key) { return ZQXAndroidPlugin::GetManifestKeyInt(key); }
float ZQXCSUtils::GetManifestKeyFloat(std::string_view key) { return ZQXAndroidPlugin::GetManifestKeyFloat(key); }
bool ZQXCSUtils::GetManifestKeyBool(std::string_view key) { return ZQXAndroidPlugin::GetManifestKeyBool(key); }
bool ZQXCSUtils::IsMusicPlaying() { return ZQXAndroidPlugin::IsMusicPlaying(); }

// Bytes that are no UTF-8 become the replacement character.
std::string ZQXCSUtils::UTF8ToString(std::string_view bytes) { return FromUtf16(ToUtf16(bytes)); }
std::string ZQXCSUtils::Md5Sum(std::string_view text) { return Hex(Md5(text)); }

std::optional<std::string> ZQXCSUtils::GetFirstWord(
    const std::optional<std::string>& text, std::string_view delimiters, std::optional<std::string>& rest)
{
    rest = std::nullopt;
    if (!text) return std::nullopt;
    const size_t start = std::min(text->find_first_not_of(delimiters), text->size());
    const size_t end = std::min(text->find_first_of(delimiters, start), text->size());
    rest = text->substr(std::min(text->find_first_not_of(delimiters, end), text->size()));
    return start < end ? std::optional(text->substr(start, end - start)) : std::nullopt;
}

std::shared_ptr<void> ZQXCSUtils::CreateObjectByTypeName(std::string_view typeName)
{
    return CreateObjectByType(ClassInfo::Find(typeName));
}

std::shared_ptr<void> ZQXCSUtils::CreateObjectByType(const ClassInfo* type)
{
    return type && type->IsRecord() && !type->IsAbstract() ? type->MakeRecord() : nullptr;
}

static std::recursive_mutex s_locker;
ZQXCSUtils::Locker::Locker() { s_locker.lock(); }
ZQXCSUtils::Locker::~Locker() { s_locker.unlock(); }
