#include "engine/render/Drawing.h"

#include "engine/core/Guard.h"
#include "engine/render/Atlas.h"
#include "engine/render/Camera.h"
#include "engine/render/Light.h"
#include "engine/render/Material.h"
#include "engine/render/PaintedMesh.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/render/SortingLayer.h"
#include "engine/render/WorldMesh.h"
#include "engine/scene/ComponentCast.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <chrono>
#include <SDL.h>
#include <tuple>

static constexpr Color kGround{0.05f, 0.06f, 0.1f, 1}; // where no camera looks

static uint32_t picture;   // the number of the last one that was drawn
static uint32_t cardState; // CardState() at that time
static uint32_t materials; // Material::Changes() at that time
static bool mustDraw = true;
static std::vector<PaintItem> items;

static void OnSystemEvent(const SDL_Event& event)
{
    if (event.type == SDL_WINDOWEVENT || event.type == SDL_RENDER_TARGETS_RESET || event.type == SDL_RENDER_DEVICE_RESET) mustDraw = true;
}
static const bool hungEvents = App::onEvent.Add(OnSystemEvent);
static const bool hungDrawing = OnStep(FrameStep::Drawing, Drawing::DrawFrame);

// On no game's clock, which may stand still.
static std::chrono::steady_clock::time_point frameBegan;
static const bool hungFrame = OnStep(FrameStep::Clocks, [] { frameBegan = std::chrono::steady_clock::now(); });
static double SecondsOfFrame() { return std::chrono::duration<double>(std::chrono::steady_clock::now() - frameBegan).count(); }

// Grows whenever a picture on the graphics card moves or changes.
static uint32_t CardState() { return Atlas::Generation() + Texture::Changes(); }

// Every change stamps the root above it. Roots that have come or gone show in a number that is mixed from the ids of all.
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
    // While the game loads, frames come more often than anybody could see.
    constexpr std::chrono::milliseconds kLeastBetween(6);
    static std::chrono::steady_clock::time_point lastDrawn;
    if (frameBegan - lastDrawn < kLeastBetween) return;
    Atlas::Tidy();
    if (!HasChanged() && !mustDraw) return;
    lastDrawn = frameBegan;
    if (picture == 0) DrawWhole(); // the first that is seen of the game
    else DrawAnew();
    Painter::Show();
}

// A frame that has opened a page has worked for long already, and leaves more of the new pictures to the next ones.
void Drawing::DrawAnew()
{
    constexpr double kForFrame = 0.0035, kLeast = 0.0005, kMost = 0.0015; // s; what is drawn each time comes on top
    Draw(std::clamp(kForFrame - SecondsOfFrame(), kLeast, kMost));
}

void Drawing::DrawWhole()
{
    constexpr double kAnyTime = std::numeric_limits<double>::infinity();
    Draw(kAnyTime);
    if (mustDraw) Draw(kAnyTime); // there was no room left for some pictures
}

void Drawing::Draw(double secondsForNewPictures)
{
    if (!Painter::Open()) return;
    Atlas::Tidy();
    static std::vector<Scene*> scenes;
    if (scenes != SceneManager::Loaded()) {
        Atlas::Reserve(scenes.empty() ? 1.0f : 1.5f); // behind the cover, which hides the moment; the start waits for one page
        scenes = SceneManager::Loaded();
    }
    picture = SceneObject::BeginPicture();
    materials = Material::Changes();
    items.clear();
    Atlas::BeginPicture(secondsForNewPictures);
    Gather();
    mustDraw = !Atlas::EndPicture();
    cardState = CardState();
    Painter::Paint(items, kGround);
}

void Drawing::Gather()
{
    const std::vector<Camera*>& cameras = Camera::Running();
    List<Ptr<Texture>> targets;
    for (const Camera* camera : cameras)
        if (camera->GetTarget() && !targets.Contains(camera->GetTarget())) targets.Add(camera->GetTarget());
    for (const Ptr<Texture>& target : targets) DrawTarget(target);

    for (Camera* camera : cameras)
        if (!camera->GetTarget()) AddCamera(*camera, items);
    for (Canvas* canvas : Canvas::InDrawingOrder())
        if (!canvas->GetCamera() && canvas->GetMode() != Canvas::Mode::InWorld) AddCanvas(*canvas, items);
}

// All cameras that look on one texture make one picture, which is drawn again only when it has changed.
void Drawing::DrawTarget(const Ptr<Texture>& target)
{
    static std::vector<PaintItem> seen;
    seen.clear();
    PaintedMesh* first = nullptr;
    for (Camera* camera : Camera::Running()) {
        if (camera->GetTarget() != target) continue;
        AddCamera(*camera, seen);
        if (!first) first = camera->m_painted.get();
    }
    uint32_t stamps = 1 + Atlas::Generation();
    for (const PaintItem& item : seen) stamps = stamps * 31 + item.stamp;
    if (first->onTarget != stamps && Painter::PaintOn(*target, seen, {0, 0, 0, 0})) first->onTarget = stamps;
}

static void AddPainted(PaintedMesh& painted, std::vector<PaintItem>& items)
{
    painted.FollowPages();
    if (painted.stamp) items.push_back({painted.vertices.data(), painted.runs.data(), uint32_t(painted.runs.size()), painted.stamp});
}

static Rect Flipped(const Rect& rect, float height) { return {rect.x, height - rect.Top(), rect.width, rect.height}; }

// A sky grows lighter towards its top.
static void AddBackground(const Camera& camera, const Rect& place, QuadMesh& quads)
{
    const Camera::Clear clear = camera.GetClear();
    if (clear != Camera::Clear::Skybox && clear != Camera::Clear::SolidColor) return;
    const Color below = camera.GetBackground();
    const Color above = clear == Camera::Clear::Skybox ? Lerp(below, {0.35f, 0.45f, 0.7f, below.a}, 0.35f) : below;
    const CardArea white = Atlas::White();
    quads.Add(white.page, {{{place.x, place.Top()}, below, white.min}, {{place.x, place.y}, above, white.min},
                              {{place.Right(), place.y}, above, white.min}, {{place.Right(), place.Top()}, below, white.min}});
}

namespace {
struct SeenRenderer {
    int layer, order;
    float distance;
    const Renderer* renderer;

    bool operator<(const SeenRenderer& other) const
    {
        return std::tuple(layer, order, -distance) < std::tuple(other.layer, other.order, -other.distance);
    }
};
} // namespace

// What the camera sees outside of canvases, from the back to the front.
static std::vector<SeenRenderer> RenderersSeenBy(const Camera& camera)
{
    std::vector<SeenRenderer> seen;
    for (const Renderer* renderer : Renderer::Running()) {
        if (!camera.Sees(renderer->GetObject().GetLayer()) || renderer->GetComponentAbove<Canvas>()) continue;
        // What is flat is the ground on which the others stand.
        const Bounds bounds = renderer->GetBounds();
        const bool isGround = bounds.size.y * 2 < std::min(bounds.size.x, bounds.size.z);
        const float distance = isGround ? 1e9f - bounds.center.y : camera.GetDistance(bounds.center);
        seen.push_back({SortingLayer::Place(renderer->GetSortingLayer()), renderer->GetSortingOrder(), distance, renderer});
    }
    std::stable_sort(seen.begin(), seen.end());
    return seen;
}

// The world first, then the canvases that this camera draws.
void Drawing::AddCamera(Camera& camera, std::vector<PaintItem>& items)
{
    if (!camera.m_painted) camera.m_painted = std::make_unique<PaintedMesh>();
    PaintedMesh& painted = *camera.m_painted;
    const float screenHeight = camera.GetTarget() ? camera.GetTarget()->GetSize().y : Screen::Size().y;
    painted.clip = Flipped(camera.GetPixelRect(), screenHeight);
    painted.alpha = 1;

    WorldMesh world{.view = camera.GetProjection(), .screenHeight = screenHeight, .light = {}, .quads = std::move(painted.mesh)};
    world.quads.Clear();
    world.quads.isWorld = true;
    AddBackground(camera, painted.clip, world.quads);
    for (const SeenRenderer& seen : RenderersSeenBy(camera)) {
        world.light = Light::On(seen.renderer->GetObject().GetLayer());
        seen.renderer->Draw(world);
    }
    painted.mesh = std::move(world.quads);
    painted.Project();
    AddPainted(painted, items);

    for (Canvas* canvas : Canvas::InDrawingOrder())
        if (canvas->GetCamera() == &camera) AddCanvas(*canvas, items);
}

// The groups above a canvas that sorts itself still fade it.
static float AlphaAbove(const SceneObject* object)
{
    float alpha = 1;
    for (; object; object = object->ParentInPlace()) {
        for (Component* component : object->ComponentsInPlace()) {
            const CanvasGroup* group = AsRunning<CanvasGroup>(*component);
            if (!group) continue;
            alpha *= std::clamp(group->GetAlpha(), 0.0f, 1.0f);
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
    Vector2 size = camera && camera->GetTarget() ? camera->GetTarget()->GetSize() : Screen::Size();
    Above above{.view = {}, .screenHeight = size.y, .clip = {0, 0, size.x, size.y}, .alpha = AlphaAbove(object.ParentInPlace())};
    if (camera) {
        above.view = camera->GetProjection();
        above.clip = Flipped(camera->GetPixelRect(), size.y);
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
        if (const Canvas* other = AsKind<Canvas>(*component)) {
            if (!other->IsComponentRunning() || (other != canvas && other->SortsItself())) return;
        }
        if (!component->IsComponentRunning()) continue;
        if (const CanvasGroup* group = AsKind<CanvasGroup>(*component))
            above.alpha = (group->IgnoresParents() ? 1 : above.alpha) * std::clamp(group->GetAlpha(), 0.0f, 1.0f);
        if (const Mask* found = AsKind<Mask>(*component)) mask = found;
    }
    if (above.alpha <= 0) return;
    const bool isFlat = object.HasRectTransform(); // without a rectangle there is no place for a graphic
    for (Component* component : object.ComponentsInPlace()) {
        if (!component->IsComponentRunning() || (mask && !mask->ShowsGraphic())) continue;
        if (Graphic* graphic = isFlat ? AsKind<Graphic>(*component) : nullptr) AddGraphic(*graphic, above, items);
        else if (Renderer* renderer = AsKind<Renderer>(*component)) AddRenderer(*renderer, above, items);
    }
    if (mask && isFlat) {
        above.clip = Intersection(above.clip, OnScreen(object.GetRectTransform(), above.view, above.screenHeight));
        if (above.clip.width <= 0 || above.clip.height <= 0) return;
    }
    for (SceneObject* child : object.ChildrenInPlace()) AddObject(*child, above, items, canvas);
}

void Drawing::AddRenderer(Renderer& renderer, const Above& above, std::vector<PaintItem>& items)
{
    if (!renderer.m_painted) renderer.m_painted = std::make_unique<PaintedMesh>();
    PaintedMesh& painted = *renderer.m_painted;
    WorldMesh world{.view = above.view, .screenHeight = above.screenHeight, .light = {}, .quads = std::move(painted.mesh)};
    world.quads.Clear();
    world.quads.isWorld = true;
    renderer.Draw(world);
    painted.mesh = std::move(world.quads);
    painted.clip = above.clip;
    painted.alpha = above.alpha;
    painted.Project();
    AddPainted(painted, items);
}

void Drawing::Populate(const Graphic& graphic, QuadMesh& mesh)
{
    mesh.Clear();
    graphic.Populate(mesh);
    for (Component* component : graphic.GetObject().ComponentsInPlace()) {
        if (MeshEffect* effect = AsRunning<MeshEffect>(*component)) Guarded("mesh effect", [&] { effect->ModifyQuads(mesh); });
    }
    Color tint = graphic.GetTint() * (graphic.m_material ? graphic.m_material->GetTint() : Color());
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
        const int leftOut = Atlas::CountLeftOut();
        Populate(graphic, painted.mesh);
        if (Atlas::CountLeftOut() != leftOut) painted.generation = 0; // once more in the next picture
    }
    if (!same || painted.placement != placement || painted.clip != above.clip || painted.alpha != above.alpha) {
        painted.placement = placement;
        painted.clip = above.clip;
        painted.alpha = above.alpha;
        painted.Project();
    }
    AddPainted(painted, items);
}
