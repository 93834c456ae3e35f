#include "sdk/NativeInfo.h"
#include "engine/core/NotBuilt.h"

std::string NativeInfo::GetAppVersion()
{
    NOT_BUILT();
    return "1.0.0";
}
