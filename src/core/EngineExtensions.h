#pragma once
#include "engine/core/DateTime.h"

class SceneObject;

class EngineExtensions {
public:
    static void ChangeLayer(SceneObject& object, int layer); // with all below it
    // Since 1970 by the clock reading, without a change of zone; a negative count wraps.
    static uint32_t UnixTimestamp(const DateTime& dateTime) { return uint32_t(dateTime.ToUnix()); }
    static int64_t UnixTimestampMilliseconds(const DateTime& dateTime) { return dateTime.ToUnixMilliseconds(); }
};
