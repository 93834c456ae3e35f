#include "app/signin/DeviceIdentity.h"

#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"

using StartUpKeys::kDeviceId;

static std::string CopyPath() { return Files::Join(Files::PersistentFolder(), kDeviceId); }

// All that were ever given are GUIDs. With half of one the player would be somebody else.
static bool IsWhole(const std::string& id) { return id.size() == 36 && id.find_first_not_of("0123456789abcdefABCDEF-") == id.npos; }

std::string DeviceIdentity::Load()
{
    std::string id = Preferences::GetText(kDeviceId);
    if (!id.empty() || !Files::TryRead(CopyPath(), id)) return id;
    if (!IsWhole(id)) {
        LogWarning(CopyPath() + " is damaged and was kept as " + CopyPath() + ".damaged: the device counts as a new one");
        Guarded("damaged file", [] { Files::Move(CopyPath(), CopyPath() + ".damaged"); });
        return "";
    }
    Preferences::SetText(kDeviceId, id);
    TFUtils::SavePlayerPrefs();
    Files::Delete(CopyPath());
    return id;
}

void DeviceIdentity::Save(const std::string& id)
{
    Preferences::SetText(kDeviceId, id);
    TFUtils::SavePlayerPrefs();
    try {
        Files::Write(CopyPath(), id, Files::Access::OwnerOnly);
    } catch (const FileError& error) { // the start tells the player when it finds that it cannot write
        LogWarning(error.what());
    }
}

void DeviceIdentity::ForgetPreference()
{
    if (const std::string id = Load(); !id.empty()) Save(id); // an earlier fall back may have used the copy up
    Preferences::Delete(kDeviceId);
}

void DeviceIdentity::Reset()
{
    Preferences::Delete(kDeviceId);
    if (Files::Exists(CopyPath())) Files::Delete(CopyPath());
}
