#pragma once
#include "engine/ui/Graphic.h"

// An area that can be touched but is not seen.
class Touchable : public Graphic {
    COMPONENT(Touchable, Graphic)
protected:
    void Populate(QuadMesh&) const override {}
};
