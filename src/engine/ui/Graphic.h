#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

#include <memory>

class Canvas;
class Material;
class RectTransform;
class Sprite;
struct PaintedMesh;
struct QuadMesh;

// Something drawn on a canvas, in the rectangle of its object. The order of the objects is the order of drawing.
class Graphic : public Component {
    COMPONENT(Graphic, Component)
public:
    Graphic();
    ~Graphic() override;

    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color) { Change(m_color, color); }
    void SetAlpha(float alpha) { SetColor(m_color.WithAlpha(alpha)); }
    // A second colour by which controls show their state; the own one stays as written.
    const Color& GetTint() const { return m_tint; }
    void SetTint(const Color& tint) { Change(m_tint, tint); }
    const Ptr<Material>& GetMaterial() const; // "Default UI Material" unless it has one of its own
    void SetMaterial(Ptr<Material> material) { Change(m_material, material); }
    // Whether the pointer stops here; if not, it reaches what lies behind.
    bool CatchesTouches() const { return m_catchesTouches; }
    void SetCatchesTouches(bool catches) { m_catchesTouches = catches; }

    RectTransform& GetRectTransform() const;
    Ref<Canvas> GetCanvas() const; // the nearest above; none outside canvases

    // What layouts ask; below 0 means no wish. The height may depend on the present width.
    virtual float GetPreferredWidth() const { return -1; }
    virtual float GetPreferredHeight() const { return -1; }
    // The size at which the picture is neither stretched nor shrunk.
    virtual void SetNativeSize() {}

    // Asks for a new mesh. Setters do so themselves.
    void MarkChanged();

protected:
    // 1 in full colour, 0 in shades of grey, as its material and effects say.
    float GetSaturation() const;
    // Fills the mesh with quads in the units of the own rectangle.
    virtual void Populate(QuadMesh& mesh) const = 0;

    // Sets a field and asks for a new mesh if that has changed it.
    template <class T>
    void Change(T& field, const T& value)
    {
        if (field == value) return;
        field = value;
        MarkChanged();
    }
    // The same for what the preferred size depends on.
    template <class T>
    void Resize(T& field, const T& value)
    {
        if (field == value) return;
        field = value;
        MarkResized();
    }
    void MarkResized();

private:
    friend class Drawing;

    Color m_color, m_tint;
    Ptr<Material> m_material;
    bool m_catchesTouches = true;
    std::unique_ptr<PaintedMesh> m_painted; // what was drawn last
};
