#pragma once

// Frames a second, averaged over half a second.
class FramerateWatcher {
public:
    void Update(float frameTime, float timeScale)
    {
        if (frameTime <= 0) return;
        accum += timeScale / frameTime;
        frames++;
        waitTime += frameTime;
        if (waitTime > frequency) *this = FramerateWatcher(accum / float(frames));
    }
    float Framerate() const { return m_last; }

    explicit FramerateWatcher(float last = 0) : m_last(last) {}

private:
    static constexpr float frequency = 0.5f;
    float m_last, accum = 0, waitTime = 0;
    int frames = 0;
};
