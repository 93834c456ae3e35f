#pragma once
#include "engine/ui/Graphic.h"

// Shows a sprite, or a plain rectangle without one.
class Image : public Graphic {
    COMPONENT(Image, Graphic)
public:
    ENUM_IN_CLASS(Type, Simple = 0, Sliced, Tiled, Filled) // sliced ones keep the size of the sprite's border
    ENUM_IN_CLASS(FillMethod, Horizontal = 0, Vertical, Radial90, Radial180, Radial360)

    Image();
    ~Image() override;

    const Ptr<Sprite>& GetSprite() const { return m_sprite; }
    void SetSprite(Ptr<Sprite> sprite) { Resize(m_sprite, sprite); }
    // Shown in place of the sprite as long as it is set.
    const Ptr<Sprite>& GetOverrideSprite() const { return m_overrideSprite; }
    void SetOverrideSprite(Ptr<Sprite> sprite) { Resize(m_overrideSprite, sprite); }
    const Ptr<Sprite>& GetShownSprite() const { return m_overrideSprite ? m_overrideSprite : m_sprite; }

    Type GetType() const { return m_type; }
    void SetType(Type type) { Resize(m_type, type); }
    bool KeepsAspect() const { return m_keepsAspect; }
    void SetKeepsAspect(bool keeps) { Change(m_keepsAspect, keeps); }

    // How much a filled image shows. Kept as written, limited to 0..1 when drawn.
    float GetFillAmount() const { return m_fillAmount; }
    void SetFillAmount(float amount) { Change(m_fillAmount, amount); }
    FillMethod GetFillMethod() const { return m_fillMethod; }
    void SetFillMethod(FillMethod method) { Change(m_fillMethod, method); }
    // Where filling begins. Horizontal: left, right. Vertical: bottom, top. A half: bottom, left, top, right.
    // A full circle: bottom, right, top, left. A quarter: the corner, clockwise from the lower left.
    int GetFillOrigin() const { return m_fillOrigin; }
    void SetFillOrigin(int origin) { Change(m_fillOrigin, origin); }
    bool FillsClockwise() const { return m_fillsClockwise; }

    float GetPreferredWidth() const override;
    float GetPreferredHeight() const override;
    void SetNativeSize() override;

protected:
    void Populate(QuadMesh& mesh) const override;

private:
    Ptr<Sprite> m_sprite, m_overrideSprite;
    Type m_type = Type::Simple;
    FillMethod m_fillMethod = FillMethod::Radial360;
    float m_fillAmount = 1;
    int m_fillOrigin = 0;
    bool m_fillsClockwise = true, m_fillsCenter = true, m_keepsAspect = false;
};
