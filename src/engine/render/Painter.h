#pragma once
#include "engine/render/QuadMesh.h"

#include "engine/core/Ptr.h"

// Quads ready for the screen: pixels, y down.
struct PaintItem {
    const MeshVertex* vertices;
    const QuadMesh::Run* runs;
    uint32_t runCount;
    uint32_t stamp; // changes with anything that can be seen of it; never used again
};

// Brings quads to the window or, without one, into memory. Where there is no graphics card, our own threads draw them.
class Painter {
public:
    // Opens by itself when first needed.
    static bool Open();
    static void Close();
    static bool HasWindow();

    // With the variable LARKSPUR_CARD set, what only pretends to be a graphics card counts, too: so that way can be tried anywhere.
    static bool TakesAnyCard();
    static void DrawByOurselves(bool does); // from now on, although there is a card

    // Draws a whole picture.
    static void Paint(const std::vector<PaintItem>& items, Color background);
    // The same on a texture. False while there is no room for it yet.
    static bool PaintOn(Texture& target, const std::vector<PaintItem>& items, Color background);
    static void Show();
    // What the last picture looks like.
    static Ptr<Texture> Capture();
};
