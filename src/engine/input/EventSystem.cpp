#include "engine/input/EventSystem.h"

#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/ComponentCast.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(RayCaster) { LOOK("Helper"); }
DESCRIBE(CanvasRayCaster) {}
DESCRIBE(ColliderRayCaster) {}
DESCRIBE(EventSystem) { FIELDS(dragThreshold, sendsNavigation) }

static Ref<EventSystem> s_current;

static void RunInput()
{
    Input::Advance();
    EventSystem::Current().GetModule().Process();
}
static const bool s_hooked = OnStep(FrameStep::Input, RunInput);

EventSystem& EventSystem::Current()
{
    if (!s_current) {
        SceneObject& object = SceneObject::Make("EventSystem");
        SceneManager::KeepThroughLoads(object);
        s_current = &object.AddComponent<EventSystem>();
    }
    return *s_current;
}

void EventSystem::OnEnabled() { s_current = this; }

InputModule& EventSystem::GetModule()
{
    if (const Ref<InputModule> module = GetComponent<InputModule>()) return *module;
    return s_makeModule ? s_makeModule(GetObject()) : GetObject().AddComponent<InputModule>();
}

void EventSystem::RemoveModules()
{
    for (const Ref<InputModule>& module : GetComponents<InputModule>()) DestroyNow(module);
}

void EventSystem::Select(const Ref<SceneObject>& object)
{
    if (m_selected == object) return;
    Ref<SceneObject> before = std::exchange(m_selected, object);
    InputEvent event;
    SendEvent(before, &DeselectHandler::OnDeselect, event);
    // The one that lost the selection may have chosen another one.
    if (m_selected == object) SendEvent(object, &SelectHandler::OnSelect, event);
}

Vector2 ToLocalPoint(const SceneObject& object, Vector2 screenPoint)
{
    Ref<Canvas> canvas = object.GetComponentAbove<Canvas>();
    return object.GetRectTransform().ScreenToLocal(screenPoint, canvas ? canvas->GetCamera() : nullptr);
}

Vector2 ToScreenPoint(const SceneObject& object, Vector3 localPoint)
{
    Vector3 point = object.GetTransform().ToWorld(localPoint);
    Ref<Canvas> canvas = object.GetComponentAbove<Canvas>();
    Ref<Camera> camera = canvas ? canvas->GetCamera() : Camera::FindForLayer(object.GetLayer());
    return camera ? Vector2(camera->WorldToScreen(point)) : Vector2(point);
}

// ---- What lies under a point

namespace {

struct Search {
    enum class Wanted { All, FrontMost };

    Vector2 point;
    Wanted wanted;
    List<RayHit> hits = {};
    Ref<Camera> camera = nullptr; // through which it looks just now

    bool IsOver() const { return wanted == Wanted::FrontMost && !hits.empty(); }
};

bool IsHitValid(const SceneObject& object, const Search& search)
{
    for (const SceneObject* above = &object; above; above = above->ParentInPlace()) {
        for (Component* component : above->ComponentsInPlace()) {
            if (!component->IsComponentRunning()) continue;
            if (auto* filter = AsKind<HitFilter>(*component); filter && !filter->IsHitValid(search.point, search.camera.get()))
                return false;
        }
    }
    return CanvasGroup::AllowsTouches(object);
}

// What is drawn last is hit first: children before their parent, later ones before earlier ones.
void SearchGraphics(const SceneObject& object, const Canvas* top, CanvasRayCaster* caster, Search& search)
{
    if (!object.IsActive() || !object.HasRectTransform()) return;
    const RectTransform& rect = object.GetRectTransform();
    Graphic* graphic = nullptr;
    for (Component* component : object.ComponentsInPlace()) {
        if (auto* found = AsKind<CanvasRayCaster>(*component)) caster = found;
        if (auto* canvas = AsKind<Canvas>(*component); canvas && canvas != top) {
            // One that sorts itself has its own turn.
            if (!canvas->IsComponentRunning() || canvas->SortsItself()) return;
        }
        if (!component->IsComponentRunning()) continue;
        if (AsKind<Mask>(*component) && !rect.ContainsScreenPoint(search.point, search.camera)) return;
        if (auto* found = AsKind<Graphic>(*component); found && found->CatchesTouches()) graphic = found;
    }
    const std::vector<SceneObject*>& children = object.ChildrenInPlace();
    for (size_t i = children.size(); i-- > 0 && !search.IsOver();) SearchGraphics(*children[i], top, caster, search);
    if (!graphic || search.IsOver() || !caster || !caster->IsComponentRunning()) return;
    if (search.camera && !search.camera->Sees(object.GetLayer())) return;
    if (!rect.ContainsScreenPoint(search.point, search.camera) || !IsHitValid(object, search)) return;

    RayHit hit;
    hit.object = &graphic->GetObject();
    hit.caster = caster;
    hit.worldPosition = rect.ToWorld(Vector3(rect.ScreenToLocal(search.point, search.camera)));
    hit.distance = search.camera ? Distance(search.camera->GetTransform().GetPosition(), hit.worldPosition) : 0;
    search.hits.push_back(hit);
}

// The caster of the nearest canvas above; it also serves those below that have none.
CanvasRayCaster* CasterAbove(const SceneObject& object)
{
    for (const SceneObject* above = object.ParentInPlace(); above; above = above->ParentInPlace()) {
        for (Component* component : above->ComponentsInPlace()) {
            if (auto* caster = AsKind<CanvasRayCaster>(*component)) return caster;
        }
    }
    return nullptr;
}

void SearchCanvases(Search& search)
{
    const std::vector<Canvas*>& canvases = Canvas::InDrawingOrder();
    for (size_t i = canvases.size(); i-- > 0 && !search.IsOver();) {
        search.camera = canvases[i]->GetCamera();
        SearchGraphics(canvases[i]->GetObject(), canvases[i], CasterAbove(canvases[i]->GetObject()), search);
    }
}

// Behind all canvases lies the world, as the cameras that have a caster see it; the one that draws last is asked first.
void SearchColliders(Search& search)
{
    const std::vector<Camera*>& cameras = Camera::Running();
    for (size_t i = cameras.size(); i-- > 0 && !search.IsOver();) {
        const Camera& camera = *cameras[i];
        Ref<ColliderRayCaster> caster = camera.GetComponent<ColliderRayCaster>();
        if (!caster || !caster->IsComponentRunning() || camera.GetTarget() || !camera.GetPixelRect().Contains(search.point)) continue;
        search.camera = cameras[i];
        for (const ColliderHit& met :
            Collider::RayCastAll(camera.ScreenToRay(search.point), camera.GetFarPlane(), camera.GetCullingMask())) {
            if (search.IsOver()) return;
            if (!IsHitValid(met.collider->GetObject(), search)) continue;
            search.hits.push_back({&met.collider->GetObject(), Ref<RayCaster>(caster), met.point, met.distance});
        }
    }
}

List<RayHit> FindHits(Vector2 point, Search::Wanted wanted)
{
    Search search{point, wanted};
    SearchCanvases(search);
    SearchColliders(search);
    return std::move(search.hits);
}

} // namespace

List<RayHit> EventSystem::RayCastAll(Vector2 screenPoint) const { return FindHits(screenPoint, Search::Wanted::All); }

RayHit EventSystem::RayCast(Vector2 screenPoint) const
{
    const List<RayHit> hits = FindHits(screenPoint, Search::Wanted::FrontMost);
    return hits.empty() ? RayHit() : hits.front();
}

bool EventSystem::IsOverUI(Vector2 screenPoint) const
{
    RayHit hit = RayCast(screenPoint);
    return hit && As<CanvasRayCaster>(hit.caster);
}
