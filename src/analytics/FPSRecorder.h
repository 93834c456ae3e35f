#pragma once
#include "core/Singleton.h"

// Measures the frame rate of each scene.
class FPSRecorder : public Singleton<FPSRecorder> {
    COMPONENT(FPSRecorder, Singleton<FPSRecorder>)
public:
    void RecordAndReset();
};
