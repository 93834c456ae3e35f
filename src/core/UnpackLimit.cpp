#include "core/UnpackLimit.h"

#include "core/TFUtils.h"
#include "engine/core/Json.h"

size_t UnpackLimit()
{
    const Value settings = Json::Parse(TFUtils::GetJsonFileContent("global_settings.json"));
    return size_t(TFUtils::LoadULong(settings, "max_unpacked_megabytes", 256)) << 20;
}
