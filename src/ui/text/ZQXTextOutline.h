#pragma once
#include "engine/ui/MeshEffect.h"

// An outline that is drawn with the letters themselves: it enlarges each glyph and tells the drawing where the glyph
// was, and in which colour to surround it.
class ZQXTextOutline : public MeshEffect {
    COMPONENT(ZQXTextOutline, MeshEffect)
public:
    void ModifyMesh(std::vector<UIVertex>& triangles) override;

private:
    float m_size = 3;
    Color m_glowColor{0, 0, 0, 1};
};
