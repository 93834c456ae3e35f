#pragma once
#include "core/Singleton.h"

// Reports the frame rate of each scene, once a minute and when it ends.
class FPSRecorder : public Singleton<FPSRecorder> {
    COMPONENT(FPSRecorder, Singleton<FPSRecorder>)
public:
    void RecordAndReset(); // a single frame stays for the next report

    void OnFrame() override;

private:
    int m_n = 0;
    float m_low = 0, m_high = 0;
    double m_mean = 0, m_squares = 0; // of the distances from the mean
    double m_periodEnd = 0;           // real time
};
