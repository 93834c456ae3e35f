#pragma once
#include "engine/core/Math.h"
#include "engine/scene/SceneObject.h"

#include <stdexcept>
#include <string>

struct PressFailed : std::runtime_error {
    using runtime_error::runtime_error;
};

// Presses an object as a finger would, for tests and scripts. Of several with that name it takes one that a finger can reach; if none
// can be reached, what lies in front gets the press, and the log says so.
// The object is given by name or path. It may come later, and input may be locked for a while.
class Press {
public:
    explicit Press(std::string_view path);

    // To be called between frames; true when the press is over. Throws PressFailed after 10 s.
    bool Step();

private:
    std::string m_path;
    float m_left;     // of its patience
    int m_frames = 0; // since the finger went down
    Vector2 m_point;
};
