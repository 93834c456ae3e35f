#include "engine/render/Drawing.h"

#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Material.h"
#include "engine/render/PaintedMesh.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"

#include <fstream>
#include <SDL.h>

static constexpr Color kGround{0.05f, 0.06f, 0.1f, 1}; // where no camera looks

static uint32_t picture;   // the number of the last one
static uint32_t cardState; // of all pictures on the graphics card, when it was made
static uint32_t materials; // their changes until then
static bool mustDraw = true;
static std::vector<PaintItem> items;

static void OnSystemEvent(const SDL_Event& event)
{
    if (event.type == SDL_WINDOWEVENT || event.type == SDL_RENDER_TARGETS_RESET || event.type == SDL_RENDER_DEVICE_RESET) mustDraw = true;
}
static const bool hungEvents = App::onEvent.Add(OnSystemEvent);
static const bool hungDrawing = OnStep(FrameStep::Drawing, Drawing::DrawFrame);

static uint32_t CardState() { return Atlas::Generation() + Texture::Changes(); }

// Every change stamps the roots; those that have come or gone show in the sum of their numbers.
bool Drawing::HasChanged()
{
    static uint64_t lastRoots;
    uint64_t roots = 0;
    uint32_t latest = 0;
    for (const Scene* scene : SceneManager::Loaded()) {
        for (const SceneObject* root : scene->RootsInPlace()) {
            roots = roots * 31 + uint64_t(root->GetUniqueId());
            latest = std::max(latest, root->GetLastChange());
        }
    }
    bool rootsChanged = std::exchange(lastRoots, roots) != roots;
    return latest > picture || rootsChanged || Material::Changes() != materials || CardState() != cardState;
}

void Drawing::DrawFrame()
{
    if (!Painter::HasWindow()) return;
    Atlas::Tidy();
    if (!HasChanged() && !mustDraw) return;
    DrawAnew();
    Painter::Show();
}

void Drawing::DrawAnew()
{
    if (!Painter::Open()) return;
    mustDraw = false;
    Atlas::Tidy();
    picture = SceneObject::BeginPicture();
    materials = Material::Changes();
    items.clear();
    Gather();
    cardState = CardState();
    Painter::Paint(items, kGround);
}

void Drawing::Gather()
{
    const std::vector<Canvas*>& canvases = Canvas::InDrawingOrder();
    for (const Ref<Camera>& camera : Camera::All()) {
        if (camera->GetTarget()) continue;
        AddCamera(*camera, items);
        for (Canvas* canvas : canvases)
            if (canvas->GetCamera() == camera) AddCanvas(*canvas, items);
    }
    for (Canvas* canvas : canvases)
        if (!canvas->GetCamera() && canvas->GetMode() != Canvas::Mode::InWorld) AddCanvas(*canvas, items);
}

static void AddPainted(const PaintedMesh& painted, std::vector<PaintItem>& items)
{
    if (painted.stamp) items.push_back({painted.vertices.data(), painted.runs.data(), uint32_t(painted.runs.size()), painted.stamp});
}

void Drawing::AddCamera(Camera& camera, std::vector<PaintItem>& items) {}

// The groups above a canvas that sorts itself still fade it.
static float AlphaAbove(const SceneObject* object)
{
    float alpha = 1;
    for (; object; object = object->ParentInPlace()) {
        for (Component* component : object->ComponentsInPlace()) {
            auto* group = component->IsComponentRunning() ? static_cast<CanvasGroup*>(KindOf<CanvasGroup>().In(*component)) : nullptr;
            if (!group) continue;
            alpha *= group->GetAlpha();
            if (group->IgnoresParents()) return alpha;
        }
    }
    return alpha;
}

void Drawing::AddCanvas(Canvas& canvas, std::vector<PaintItem>& items)
{
    SceneObject& object = canvas.GetObject();
    Ref<Camera> camera = canvas.GetCamera();
    if (camera && !camera->Sees(object.GetLayer())) return;
    Above above{.screenHeight = Screen::Size().y,
        .clip = {{}, {}, Screen::Size().x, Screen::Size().y},
        .alpha = AlphaAbove(object.ParentInPlace())};
    if (camera) {
        above.view = camera->GetProjection();
        Rect view = camera->GetPixelRect();
        above.clip = {view.x, above.screenHeight - view.Top(), view.width, view.height};
    }
    AddObject(object, above, items, &canvas);
}

// The rectangle around an object's own, on the screen.
static Rect OnScreen(const RectTransform& transform, const Projection& view, float screenHeight)
{
    Placement placement(view, transform.GetMatrix(), screenHeight);
    Rect rect = transform.GetRect(), around;
    for (Vector2 corner : {Vector2{rect.x, rect.y}, {rect.x, rect.Top()}, {rect.Right(), rect.Top()}, {rect.Right(), rect.y}}) {
        Vector2 at = placement * corner;
        around = corner == Vector2{rect.x, rect.y} ? Rect{at.x, at.y, 0, 0} : Union(around, {at.x, at.y, 0, 0});
    }
    return {std::round(around.x), std::round(around.y), std::round(around.Right()) - std::round(around.x),
        std::round(around.Top()) - std::round(around.y)};
}

void Drawing::AddObject(SceneObject& object, Above above, std::vector<PaintItem>& items, const Canvas* canvas)
{
    if (!object.IsActiveItself()) return;
    const Mask* mask = nullptr;
    for (Component* component : object.ComponentsInPlace()) {
        if (auto* other = static_cast<Canvas*>(KindOf<Canvas>().In(*component))) {
            if (!other->IsComponentRunning() || (other != canvas && other->SortsItself())) return;
        }
        if (!component->IsComponentRunning()) continue;
        if (auto* group = static_cast<CanvasGroup*>(KindOf<CanvasGroup>().In(*component)))
            above.alpha = (group->IgnoresParents() ? 1 : above.alpha) * std::clamp(group->GetAlpha(), 0.0f, 1.0f);
        if (void* found = KindOf<Mask>().In(*component)) mask = static_cast<Mask*>(found);
    }
    if (above.alpha <= 0) return;
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->IsComponentRunning() || (mask && !mask->ShowsGraphic())) continue;
        if (void* graphic = KindOf<Graphic>().In(*component)) AddGraphic(*static_cast<Graphic*>(graphic), above, items);
    }
    if (mask) {
        above.clip = Intersection(above.clip, OnScreen(object.GetRectTransform(), above.view, above.screenHeight));
        if (above.clip.width <= 0 || above.clip.height <= 0) return;
    }
    for (SceneObject* child : object.ChildrenInPlace()) AddObject(*child, above, items, canvas);
}

void Drawing::Populate(const Graphic& graphic, QuadMesh& mesh)
{
    mesh.Clear();
    graphic.Populate(mesh);
    for (Component* component : graphic.GetObject().ComponentsInPlace()) {
        auto* effect = component->IsComponentRunning() ? static_cast<MeshEffect*>(KindOf<MeshEffect>().In(*component)) : nullptr;
        if (effect) effect->ModifyQuads(mesh);
    }
    Color tint = graphic.GetTint() * (graphic.GetMaterial() ? graphic.GetMaterial()->GetTint() : Color());
    float saturation = graphic.GetSaturation();
    if (tint == Color() && saturation == 1) return;
    for (MeshVertex& vertex : mesh.vertices) {
        Color color = Color::FromBytes(vertex.color.r, vertex.color.g, vertex.color.b, vertex.color.a) * tint;
        float grey = color.r * 0.3f + color.g * 0.59f + color.b * 0.11f;
        vertex.color = Lerp({grey, grey, grey, color.a}, color, saturation);
    }
}

void Drawing::AddGraphic(Graphic& graphic, const Above& above, std::vector<PaintItem>& items)
{
    if (!graphic.m_painted) graphic.m_painted = std::make_unique<PaintedMesh>();
    PaintedMesh& painted = *graphic.m_painted;
    const SceneObject& object = graphic.GetObject();
    const RectTransform& transform = object.GetRectTransform();
    Placement placement(above.view, transform.GetMatrix(), above.screenHeight);
    Rect rect = transform.GetRect();
    float pixelsPerUnit = placement.PixelsPerUnit();
    uint32_t material = graphic.m_material ? graphic.m_material->GetVersion() : 0;

    bool same = object.GetLastChange() <= painted.picture && painted.generation == CardState() && painted.rect == rect &&
                painted.material == material && (!painted.mesh.fitsScale || painted.mesh.pixelsPerUnit == pixelsPerUnit);
    if (!same) {
        painted.mesh.pixelsPerUnit = pixelsPerUnit;
        painted.rect = rect;
        painted.material = material;
        painted.generation = CardState();
        painted.picture = picture;
        Populate(graphic, painted.mesh);
    }
    if (!same || painted.placement != placement || painted.clip != above.clip || painted.alpha != above.alpha) {
        painted.placement = placement;
        painted.clip = above.clip;
        painted.alpha = above.alpha;
        painted.Project();
    }
    AddPainted(painted, items);
}

// ---- Screen

int Screen::Width() { return App::Width(); }
int Screen::Height() { return App::Height(); }

Ptr<Texture> Screen::Capture()
{
    Drawing::DrawAnew();
    return Painter::Capture();
}

bool Screen::Save(const std::string& file)
{
    Ptr<Texture> shown = Capture();
    std::ofstream out(file, std::ios::binary);
    return shown && out << shown->EncodePng() && out.flush();
}
