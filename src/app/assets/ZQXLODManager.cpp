/*
 * Sorts the device by model name, memory and display side into low-end, HD or neither, keeping
 * each measured answer in a static optional until Forget() empties it.
 */
#include "app/assets/ZQXLODManager.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"

// By numbers alone, 3000 MB with a side of 720 pixels is neither low nor HD; 2780 MB still counts
// as low, and 3579 MB already as HD.
static constexpr int kLowMemory = 2780, kHDMemory = 3579; // MB
static constexpr int kLowSide = 480;                      // pixels

// Phones that are weaker than their numbers say.
static bool IsListedAsWeak()
{
    std::string text;
    Files::TryRead(Files::Packaged("db_LowRezDeviceList.json"), text);
    const Value list = Json::Parse(text);
    return list.IsList() && list.List().Any([](const Value& entry) {
        // Entries of another shape are skipped before their text is read.
        if (!entry.IsMap() || !entry.Contains("D") || !entry.Contains("T") || !entry["D"].IsText()) return false;
        const std::string& model = entry["D"].Text();
        return entry["T"] == Value("adr") && !model.empty() && EqualIgnoringCase(model, Device::Facts().model);
    });
}

static bool IsKnownAsStrong() { return ContainsIgnoringCase(Device::Facts().model, "samsung sm-g965"); }

static bool HasWeakNumbers() { return Device::Facts().memory <= kLowMemory || Device::Facts().displaySide <= kLowSide; }

bool ZQXLODManager::IsLowEndDevice()
{
    // Stands outside the stored answer, so switching it works at once in both directions.
    if (forceLowEndDevice) return true;
    // The list outranks the strong model, which in turn outranks only the numbers.
    if (!isLowEndDevice) isLowEndDevice = IsListedAsWeak() || (!IsKnownAsStrong() && HasWeakNumbers());
    return *isLowEndDevice;
}

bool ZQXLODManager::IsHDDevice()
{
    if (_isHD) return isHD();
    _isHD = IsKnownAsStrong() || Device::Facts().memory >= kHDMemory;
    return *_isHD;
}

bool ZQXLODManager::isHD() { return _isHD.value_or(false) || !ZQXResourceManager::IsUsingAssetBundles(); }

int ZQXLODManager::GetMaxTextureSize() { return Device::Facts().largestTexture; }

void ZQXLODManager::Forget()
{
    forceLowEndDevice = false;
    isLowEndDevice = _isHD = std::nullopt;
}
