#pragma once
#include "engine/scene/Transform.h"

class Camera;

// The place of an object on a canvas: a rectangle that is held by anchors, which are fractions of the parent's rectangle.
// Lengths are canvas units, y up.
class RectTransform : public Transform {
    COMPONENT(RectTransform, Transform)
public:
    RectTransform() = default;

    Vector2 GetAnchorMin() const { return m_anchorMin; }
    Vector2 GetAnchorMax() const { return m_anchorMax; }
    void SetAnchorMax(Vector2 anchor) { SetAnchors(m_anchorMin, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);
    Vector2 GetPivot() const { return m_pivot; }
    void SetPivot(Vector2 pivot);

    // The pivot's place as seen from the anchors.
    Vector2 GetAnchoredPosition() const { return m_anchoredPosition; }
    void SetAnchoredPosition(Vector2 position);
    // How much larger than the span of the anchors; the size itself where they lie together.
    Vector2 GetSizeDelta() const { return m_sizeDelta; }
    void SetSizeDelta(Vector2 delta);
    // The lower left and the upper right corner, each as seen from its anchor.
    Vector2 GetOffsetMin() const { return m_anchoredPosition - m_sizeDelta * m_pivot; }
    Vector2 GetOffsetMax() const { return m_anchoredPosition + m_sizeDelta * (Vector2{1, 1} - m_pivot); }
    void SetOffsetMin(Vector2 offset) { SetOffsets(offset, GetOffsetMax()); }
    void SetOffsetMax(Vector2 offset) { SetOffsets(GetOffsetMin(), offset); }
    void SetOffsets(Vector2 min, Vector2 max);

    Rect GetRect() const; // seen from the pivot
    Vector2 GetSize() const { return GetRect().Size(); }
    void SetSize(Vector2 size); // whatever the anchors span; the pivot stays
    void SetWidth(float width) { SetSize({width, GetSize().y}); }
    void SetHeight(float height) { SetSize({GetSize().x, height}); }
    // Fills the parent but for these margins.
    void Stretch(float left = 0, float bottom = 0, float right = 0, float top = 0);

    void SetLocalPosition(Vector3 position) override;

    struct Corners {
        Vector3 bottomLeft, topLeft, topRight, bottomRight;
    };
    Corners GetLocalCorners() const;
    Corners GetWorldCorners() const;

    // Screen points are pixels from the lower left. Without a camera the world is the screen, as below an overlay canvas.
    bool ContainsScreenPoint(Vector2 point, const Ref<Camera>& camera = nullptr) const;
    Vector2 ScreenToLocal(Vector2 point, const Ref<Camera>& camera = nullptr) const;

protected:
    void UpdateLocal() const override;

private:
    Rect ParentRect() const;
    // Both do nothing when the size is still the one from before.
    void TellResized(Vector2 before); // TellSize, then the parent
    void TellSize(Vector2 before);    // its own components, and those of children that stretch with it

    Vector2 m_anchorMin{0.5f, 0.5f}, m_anchorMax{0.5f, 0.5f}, m_pivot{0.5f, 0.5f};
    Vector2 m_anchoredPosition, m_sizeDelta{100, 100};
    mutable Vector2 m_size;
};
