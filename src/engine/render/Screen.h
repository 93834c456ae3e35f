#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"

#include <string>

class Texture;

// What the player looks at, in its own pixels.
class Screen {
public:
    static int Width();
    static int Height();
    static Vector2 Size() { return {float(Width()), float(Height())}; }

    // The present picture, drawn if need be: without a window nothing is drawn until somebody looks.
    static Ptr<Texture> Capture();
    // As a PNG file; false when it cannot be written.
    static bool Save(const std::string& file);
};
