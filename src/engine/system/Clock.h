#pragma once
#include <cstdint>

// All clocks of the game, in seconds.
class Clock {
public:
    // Scaled; stands still at scale 0 and in a pause. A frame counts for at most 1/3 s, however long it took.
    static double Game();
    static float GameDelta();
    static float Scale();
    static void SetScale(float scale);

    // As measured at the start of the frame.
    static double Unscaled();
    static float UnscaledDelta();
    static float SmoothDelta(); // game time of a frame, averaged over the last ones
    static int64_t FrameCount();

    // Since program start; runs on within a frame and through a pause.
    static double Real();

    static constexpr float kPhysicsStep = 0.02f; // of game time

    // The device's own clock: microseconds since 1970 in UTC, and how many seconds local time is ahead of UTC at a moment.
    static int64_t DeviceMicroseconds();
    static int ZoneOffset(int64_t unixSeconds);

    // For tests. Every clock, the device's too, moves by this much per frame and stands still within it. 0: back to the wall clock.
    static void StepBy(double seconds);
    static bool IsStepped();
    static void SetDevice(int64_t microseconds);
    static void SetZoneOffset(int seconds);
    static void Reset(); // everything as at program start, on the wall clock; the frame count goes on

    // For the frame loop.
    static void BeginFrame();
    static void Rest();        // a stepped moment of a pause: only real and device time go on
    static int PhysicsSteps(); // how many are due in this frame
};
