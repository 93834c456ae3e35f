#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <string>

class Camera;
class RectTransform;

// What lies below it is laid out and drawn as one. A canvas below another one is part of it, unless it sorts itself.
class Canvas : public Component {
    COMPONENT(Canvas, Component)
public:
    ENUM_IN_CLASS(Mode, Overlay = 0, InCamera, InWorld) // over everything; in front of a camera; a thing in the world

    Mode GetMode() const; // that of the root canvas
    void SetMode(Mode mode);
    // The camera that draws it. None for an overlay, and for a canvas in the mode InCamera whose camera is not set: that is
    // drawn as an overlay too.
    Ref<Camera> GetCamera() const;
    void SetCamera(Ref<Camera> camera);

    Ref<Canvas> GetRootCanvas() const;
    bool IsRootCanvas() const;
    // Nested canvases keep their place among their siblings unless they sort themselves.
    bool SortsItself() const { return m_sortsItself; }
    void SetSortsItself(bool sorts);
    const std::string& GetSortingLayer() const { return m_sortingLayer; }
    void SetSortingLayer(std::string_view layer);
    int GetSortingOrder() const { return m_sortingOrder; }
    void SetSortingOrder(int order);

    // Neither drawn nor pressed, while everything else goes on and it keeps its place among the others.
    bool IsCovered() const { return m_isCovered; }
    void SetCovered(bool covered);

    // Screen pixels for each canvas unit, set by a scaler.
    float GetScaleFactor() const;
    void SetScaleFactor(float factor);
    float GetReferencePixelsPerUnit() const;
    void SetReferencePixelsPerUnit(float pixels);

    // Running canvases that have none above or sort themselves and are not covered, the front-most last.
    static const std::vector<Canvas*>& InDrawingOrder();
    // Gives every root canvas its size and place on the screen. Layout begins with it.
    static void PlaceAll();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

private:
    void Place();
    void MarkChanged();

    Mode m_mode = Mode::Overlay;
    Ref<Camera> m_camera;
    float m_planeDistance = 100, m_scaleFactor = 1, m_referencePixelsPerUnit = 100;
    std::string m_sortingLayer = "Default";
    int m_sortingOrder = 0;
    bool m_sortsItself = false, m_isCovered = false;
};

// Fits its canvas to the screen.
class CanvasScaler : public Component {
    COMPONENT(CanvasScaler, Component)
public:
    ENUM_IN_CLASS(ScaleMode, ConstantPixelSize = 0, ScaleWithScreenSize, ConstantPhysicalSize)
    ENUM_IN_CLASS(MatchMode, MatchWidthOrHeight = 0, Expand, Shrink)

    ScaleMode scaleMode = ScaleMode::ConstantPixelSize;
    MatchMode matchMode = MatchMode::MatchWidthOrHeight;
    Vector2 referenceResolution{800, 600};
    float match = 0;       // 0 keeps the width, 1 the height
    float scaleFactor = 1; // for a constant pixel size
    float referencePixelsPerUnit = 100;

    // Sets the scale factor; called before each layout.
    virtual void Handle();

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    virtual void HandleConstantPixelSize();
    virtual void HandleScaleWithScreenSize();
    virtual void HandleConstantPhysicalSize();
    void SetScaleFactor(float factor);
    void SetReferencePixelsPerUnit(float pixels);
};
