#pragma once
#include "engine/core/Bounds.h"
#include "engine/scene/Component.h"

class RectTransform;
class Texture;
struct PaintedMesh;
struct Projection;

// Shows what stands in the world before it, on the screen or on a texture. Cameras draw in the order of their depth.
class Camera : public Component {
    COMPONENT(Camera, Component)
public:
    ENUM_IN_CLASS(Clear, Skybox = 1, SolidColor, Depth, Nothing)

    Camera();
    ~Camera() override;

    float GetDepth() const { return m_depth; }
    void SetDepth(float depth) { Change(m_depth, depth); }
    int GetCullingMask() const { return m_cullingMask; } // one bit for each layer that is seen
    void SetCullingMask(int mask) { Change(m_cullingMask, mask); }
    bool Sees(int layer) const { return m_cullingMask >> layer & 1; }
    const Rect& GetViewport() const { return m_viewport; } // fractions of the screen, from the lower left
    void SetViewport(const Rect& viewport) { Change(m_viewport, viewport); }
    Rect GetPixelRect() const;

    void SetOrthographic(bool orthographic) { Change(m_orthographic, orthographic); }
    float GetOrthographicSize() const { return m_orthographicSize; } // half the height, in units
    void SetOrthographicSize(float size) { Change(m_orthographicSize, size); }
    float GetFieldOfView() const { return m_fieldOfView; } // from top to bottom, in degrees
    void SetFieldOfView(float degrees) { Change(m_fieldOfView, degrees); }
    float GetAspect() const;
    void SetNearPlane(float distance) { Change(m_nearPlane, distance); }
    float GetFarPlane() const { return m_farPlane; }
    void SetFarPlane(float distance) { Change(m_farPlane, distance); }

    Clear GetClear() const { return m_clear; }
    void SetClear(Clear clear) { Change(m_clear, clear); }
    const Color& GetBackground() const { return m_background; }
    void SetBackground(const Color& color) { Change(m_background, color); }
    const Ptr<Texture>& GetTarget() const { return m_target; } // none for the screen
    void SetTarget(Ptr<Texture> target) { Change(m_target, target); }

    // Screen points are pixels from the lower left, viewport points fractions of it; z is the distance before the camera.
    Vector3 WorldToScreen(Vector3 point) const;
    Vector3 ScreenToWorld(Vector3 point) const;
    Vector3 WorldToViewport(Vector3 point) const;
    Vector3 ViewportToWorld(Vector3 point) const;
    Vector3 ScreenToViewport(Vector3 point) const;
    Vector3 ViewportToScreen(Vector3 point) const;
    Ray ScreenToRay(Vector2 point) const;
    bool Shows(const RectTransform& rectangle) const; // at least one of its corners lies on the screen

    Projection GetProjection() const;
    float GetDistance(Vector3 point) const; // before the camera; below 0 behind it

    static const std::vector<Camera*>& Running(); // by depth
    static List<Ref<Camera>> All();
    static Ref<Camera> Main(); // the first with the tag "MainCamera"
    static Ref<Camera> FindForLayer(int layer);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Drawing;
    void MarkChanged();
    template <class T>
    void Change(T& field, const T& value)
    {
        if (field == value) return;
        field = value;
        MarkChanged();
    }

    float m_depth = 0;
    int m_cullingMask = -1;
    Rect m_viewport{0, 0, 1, 1};
    bool m_orthographic = false;
    float m_orthographicSize = 5, m_fieldOfView = 60, m_nearPlane = 0.3f, m_farPlane = 1000;
    Clear m_clear = Clear::Skybox;
    Color m_background{0.06f, 0.08f, 0.13f, 1};
    Ptr<Texture> m_target;
    std::unique_ptr<PaintedMesh> m_painted; // what it saw last
};
