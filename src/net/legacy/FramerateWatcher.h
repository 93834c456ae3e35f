/*
 * Gathers the rate of each frame and publishes the mean once more than half a second has passed;
 * until then Framerate returns the previous one.
 */
#pragma once

// Frames a second, averaged over half a second.
class FramerateWatcher {
public:
    void Update(float frameTime, float timeScale)
    {
        if (frameTime <= 0) return;
        // Rates are averaged, not times: at scale 1, frames of 0.1 and 0.5 seconds give (10 + 2) /
        // 2 = 6.
        accum += timeScale / frameTime;
        frames++;
        waitTime += frameTime;
        if (waitTime <= frequency) return;
        m_framerate = accum / float(frames);
        accum = waitTime = 0;
        frames = 0;
    }
    float Framerate() const { return m_framerate; }

private:
    static constexpr float frequency = 0.5f;
    float m_framerate = 0, accum = 0, waitTime = 0;
    int frames = 0;
};
