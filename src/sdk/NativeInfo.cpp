#include "sdk/NativeInfo.h"

#include "engine/system/Device.h"

std::string NativeInfo::GetAppVersion() { return Device::Facts().appVersion; }
