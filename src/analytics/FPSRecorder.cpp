#include "analytics/FPSRecorder.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(FPSRecorder) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void FPSRecorder::RecordAndReset() { NOT_BUILT(); }
