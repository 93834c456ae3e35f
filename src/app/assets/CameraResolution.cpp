#include "app/assets/CameraResolution.h"

#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/scene/Instantiate.h"

DESCRIBE(CameraResolution)
{
    FIELD(quality);
    HOLDS(target)
}

void CameraResolution::OnFirstFrame()
{
    const Ref<Camera> camera = GetComponent<Camera>();
    if (!camera) return;
    camDepth = camera->GetDepth();
    camera->SetDepth(camDepth - 1); // its picture must be there before it is shown
}

void CameraResolution::OnFrame()
{
    if (target && m_screen == Screen::Size()) return;
    if (const Ref<Camera> camera = GetComponent<Camera>()) Resize(*camera);
}

void CameraResolution::OnDestroyed()
{
    if (aux) DestroySoon(&aux->GetObject());
}

void CameraResolution::Resize(Camera& camera)
{
    m_screen = Screen::Size();
    if (aux) DestroyNow(&aux->GetObject());
    target = Texture::MakeTarget(std::max(2, int(quality * m_screen.x)), std::max(2, int(quality * m_screen.y)));
    target->SetName(GetObject().GetName() + "RT");
    camera.SetTarget(target);
    MakeDisplay(camera);
}

// Far above everything else, so that nothing but the picture is seen there.
void CameraResolution::MakeDisplay(const Camera& camera)
{
    SceneObject& object = SceneObject::Make(GetObject().GetName() + "@Low");
    object.GetTransform().SetLocalPosition({0, 10000, 0});
    aux = &object.AddComponent<Camera>();
    aux->SetNearPlane(0.1f);
    aux->SetFarPlane(1.1f);
    aux->SetClear(camera.GetClear());
    aux->SetOrthographic(true);
    aux->SetOrthographicSize(1);
    aux->SetDepth(camDepth);

    SceneObject& plane = SceneObject::Make("Quad", &object);
    plane.GetTransform().SetLocalPosition({0, 0, 1});
    plane.GetTransform().SetLocalScale({2 * aux->GetAspect(), 2, 1});
    plane.AddComponent<MeshFilter>().SetMesh(Mesh::Primitive(Mesh::Shape::Quad));
    const auto material = New<Material>("MaterialRT");
    material->SetTexture("_MainTex", target);
    plane.AddComponent<MeshRenderer>().SetMaterial(material);
}
