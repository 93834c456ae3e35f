#include "engine/render/Camera.h"

#include "engine/render/PaintedMesh.h"
#include "engine/render/Projection.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(Camera)
{
    FIELDS(m_depth, m_cullingMask, m_viewport, m_orthographic, m_orthographicSize, m_fieldOfView, m_nearPlane, m_farPlane, m_clear,
        m_background)
    FIELD(m_target).Optional();
    HOLDS(m_painted)
}

static std::vector<Camera*> cameras;

Camera::Camera() = default;
Camera::~Camera() = default;

void Camera::OnEnabled() { cameras.push_back(this); }
void Camera::OnDisabled() { std::erase(cameras, this); }
void Camera::MarkChanged()
{
    if (IsComponentRunning()) GetObject().MarkChanged();
}

Rect Camera::GetPixelRect() const
{
    Vector2 size = m_target ? m_target->GetSize() : Screen::Size();
    return {m_viewport.x * size.x, m_viewport.y * size.y, m_viewport.width * size.x, m_viewport.height * size.y};
}

float Camera::GetAspect() const
{
    Rect rect = GetPixelRect();
    return rect.height > 0 ? rect.width / rect.height : 1;
}

Projection Camera::GetProjection() const
{
    const Transform& transform = GetTransform();
    Quaternion turn = transform.GetRotation();
    Vector3 eye = transform.GetPosition(), right = turn * Vector3(1, 0, 0), up = turn * Vector3(0, 1, 0), forward = turn * Vector3(0, 0, 1);
    Rect rect = GetPixelRect();
    float halfHeight = m_orthographic ? m_orthographicSize : std::tan(ToRadians(std::clamp(m_fieldOfView, 1.0f, 179.0f)) / 2);
    float pixels = rect.height / 2 / std::max(halfHeight, 1e-6f);

    Projection view;
    view.sight = forward;
    view.x = right * pixels;
    view.y = up * pixels;
    Vector2 center = rect.Center();
    if (m_orthographic) {
        view.x0 = center.x;
        view.y0 = center.y;
    } else {
        view.w = forward;
        view.w0 = 0;
        view.x += forward * center.x;
        view.y += forward * center.y;
        view.nearest = std::max(m_nearPlane, 1e-4f);
        view.farthest = m_farPlane;
    }
    view.x0 -= view.x.Dot(eye);
    view.y0 -= view.y.Dot(eye);
    view.w0 -= view.w.Dot(eye);
    return view;
}

float Camera::GetDistance(Vector3 point) const
{
    const Transform& transform = GetTransform();
    return (transform.GetRotation() * Vector3(0, 0, 1)).Dot(point - transform.GetPosition());
}

Vector3 Camera::WorldToScreen(Vector3 point) const
{
    float distance = GetDistance(point);
    // A point beside the camera has no place on the screen; far away is the best answer.
    if (!m_orthographic && std::abs(distance) < 1e-5f) point += GetTransform().GetForward() * 1e-5f;
    Vector2 screen = GetProjection() * point;
    return {screen.x, screen.y, distance};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const
{
    const Transform& transform = GetTransform();
    Rect rect = GetPixelRect();
    float halfHeight = m_orthographic ? m_orthographicSize : std::tan(ToRadians(m_fieldOfView) / 2) * point.z;
    Vector2 away = (Vector2(point) - rect.Center()) * (halfHeight / std::max(rect.height / 2, 1e-6f));
    return transform.GetPosition() + transform.GetRotation() * Vector3(away.x, away.y, point.z);
}

Vector3 Camera::ScreenToViewport(Vector3 point) const
{
    Rect rect = GetPixelRect();
    return {(point.x - rect.x) / std::max(rect.width, 1e-6f), (point.y - rect.y) / std::max(rect.height, 1e-6f), point.z};
}

Vector3 Camera::ViewportToScreen(Vector3 point) const
{
    Rect rect = GetPixelRect();
    return {rect.x + point.x * rect.width, rect.y + point.y * rect.height, point.z};
}

Vector3 Camera::WorldToViewport(Vector3 point) const { return ScreenToViewport(WorldToScreen(point)); }
Vector3 Camera::ViewportToWorld(Vector3 point) const { return ScreenToWorld(ViewportToScreen(point)); }

Ray Camera::ScreenToRay(Vector2 point) const
{
    Vector3 origin = ScreenToWorld({point.x, point.y, m_nearPlane});
    Vector3 direction = m_orthographic ? GetTransform().GetForward() : (origin - GetTransform().GetPosition()).Normalized();
    return {origin, direction};
}

bool Camera::Shows(const RectTransform& rectangle) const
{
    const RectTransform::Corners corners = rectangle.GetWorldCorners();
    for (const Vector3& corner : {corners.bottomLeft, corners.topLeft, corners.topRight, corners.bottomRight}) {
        const Vector3 point = WorldToScreen(corner);
        if (point.z > 0 && point.x >= 0 && point.y >= 0 && point.x < Screen::Size().x && point.y < Screen::Size().y) return true;
    }
    return false;
}

const std::vector<Camera*>& Camera::Running()
{
    // Few and nearly always in order already.
    for (size_t i = 1; i < cameras.size(); i++)
        for (size_t j = i; j > 0 && cameras[j]->m_depth < cameras[j - 1]->m_depth; j--) std::swap(cameras[j], cameras[j - 1]);
    return cameras;
}

List<Ref<Camera>> Camera::All() { return List<Ref<Camera>>(Running().begin(), Running().end()); }

Ref<Camera> Camera::Main()
{
    for (Camera* camera : Running())
        if (camera->GetObject().GetTag() == "MainCamera") return camera;
    return nullptr;
}

Ref<Camera> Camera::FindForLayer(int layer)
{
    for (Camera* camera : Running())
        if (camera->Sees(layer)) return camera;
    return nullptr;
}
