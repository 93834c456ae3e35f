#pragma once
#include "engine/ui/Graphic.h"

class Texture;

// Shows a texture, or what a camera draws on it.
class RawImage : public Graphic {
    COMPONENT(RawImage, Graphic)
public:
    RawImage();
    ~RawImage() override;

    const Ptr<Texture>& GetTexture() const { return m_texture; }
    void SetTexture(Ptr<Texture> texture) { Change(m_texture, texture); }
    // The part shown, as fractions from the lower left; beyond 0..1 the texture repeats.

    void SetNativeSize() override;

    bool isOpaque = false; // as its texture is; what lies below it then need not be drawn

protected:
    void Populate(QuadMesh& mesh) const override;

private:
    Ptr<Texture> m_texture;
    Rect m_part{0, 0, 1, 1};
};
