#pragma once
#include "engine/core/Promise.h"
#include "engine/render/Atlas.h"
#include "engine/render/PlainPicture.h"

// Where a texture lies on the graphics card, and which state of it.
struct CardTexture {
    CardArea area;
    uint32_t version = 0;                // of the texture
    uint32_t generation = 0;             // of the area
    CardPage own;                        // for pictures too large to share a page
    uint32_t opening = 0;                // of the renderer that made it
    std::shared_ptr<PlainPicture> drawn; // by a camera, without a graphics card
    Promise<void> drawnIsReady;          // a thread has fetched its memory

    ~CardTexture() { Release(); }
    void Release();
};
