#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"

// Phones that are weaker than their numbers say.
static bool IsListed(const std::string& model)
{
    std::string text;
    if (!Files::TryRead(Files::Packaged("db_LowRezDeviceList.json"), text)) return false;
    const Value list = Json::Parse(text);
    if (!list.IsList()) return false;
    for (const Value& entry : list.List())
        if (TFUtils::LoadString(entry, "T", "") == "adr" && ToLower(TFUtils::LoadString(entry, "D", "")) == model) return true;
    return false;
}
static bool IsKnownStrong(const std::string& model) { return model.find("samsung sm-g965") != model.npos; }

bool ZQXLODManager::IsLowEndDevice()
{
    static const bool isLowEnd = [] {
        static constexpr int kMemory = 2780, kSide = 480; // MB, pixels
        const std::string model = ToLower(Device::Facts().model);
        if (IsListed(model)) return true;
        return !IsKnownStrong(model) && (Device::Facts().memory <= kMemory || std::min(Device::ScreenWidth(), Device::ScreenHeight()) <= kSide);
    }();
    return forceLowEndDevice || isLowEnd;
}

// What the game ships is the best there is, so only downloads depend on the device.
bool ZQXLODManager::IsHDDevice()
{
    static constexpr int kMemory = 3579; // MB
    return !ZQXResourceManager::UsesAssetBundles() || Device::Facts().memory >= kMemory || IsKnownStrong(ToLower(Device::Facts().model));
}
