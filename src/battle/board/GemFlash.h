#pragma once
#include "engine/ui/Graphic.h"

class Sprite;

// What is seen of a gem that has just gone: a flash in its shape and a few stars. It goes by itself.
class GemFlash : public Graphic {
    COMPONENT(GemFlash, Graphic)
public:
    Ptr<Sprite> gem, star;
    Color light; // from white to this

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;

protected:
    void Populate(QuadMesh& mesh) const override;

private:
    double m_start = 0; // game time
    int m_stars = 0;
};
