/*
 * Keeps track of the running canvases, sorts them for drawing and fits the root ones to the screen
 * or their camera. Whatever may change the order only marks it stale, and InDrawingOrder sorts
 * again when next asked. PlaceAll looks for changed cameras, lets each root's scaler set the scale
 * factor and then places the root. Nested canvases take mode, camera and scale from their root.
 */
#include "engine/ui/Canvas.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/render/SortingLayer.h"
#include "engine/scene/ComponentCast.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <tuple>

DESCRIBE(Canvas)
{
    LOOK("Helper");
    FIELDS(m_mode, m_planeDistance, m_scaleFactor, m_referencePixelsPerUnit, m_sortsItself, m_sortingLayer, m_sortingOrder)
    FIELD(m_camera).Optional();
}

// Canvases in the order in which they were enabled, and the sorted result, which is valid while
// orderIsStale is false.
static std::vector<Canvas*> running, inOrder;
static bool orderIsStale;

void Canvas::OnEnabled()
{
    running.push_back(this);
    orderIsStale = true;
    MarkChanged();
    if (IsRootCanvas()) Place(); // sizes can be read as soon as it stands
}

void Canvas::OnDisabled()
{
    std::erase(running, this);
    orderIsStale = true;
    GetObject().MarkChanged();
}

// Another parent can mean another root, and with it another camera or cover.
void Canvas::OnParentChanged() { orderIsStale = true; }

void Canvas::MarkChanged()
{
    orderIsStale = true;
    if (IsComponentRunning()) GetObject().MarkChanged();
}

static Ref<Canvas> CanvasAbove(const SceneObject& object)
{
    // The search begins at the parent, or a canvas would find itself. Inactive canvases count too,
    // so switching one off doesn't turn those below it into roots.
    Ref<SceneObject> parent = object.GetParent();
    return parent ? parent->GetComponentAbove<Canvas>(Inactive::Include) : nullptr;
}

Ref<Canvas> Canvas::GetRootCanvas() const
{
    Ref<Canvas> root = const_cast<Canvas*>(this);
    while (Ref<Canvas> above = CanvasAbove(root->GetObject())) root = above;
    return root;
}

bool Canvas::IsRootCanvas() const { return !CanvasAbove(GetObject()); }

// A nested canvas's own m_mode has no effect while there is a canvas above it.
Canvas::Mode Canvas::GetMode() const { return GetRootCanvas()->m_mode; }

void Canvas::SetMode(Mode mode)
{
    m_mode = mode;
    MarkChanged();
}

Ref<Camera> Canvas::GetCamera() const
{
    Ref<Canvas> root = GetRootCanvas();
    if (root->m_mode == Mode::Overlay) return nullptr;
    // InCamera without a camera gives null, and the canvas is then placed and sorted like an
    // overlay. InWorld without one falls back to the main camera.
    return root->m_camera || root->m_mode == Mode::InCamera ? root->m_camera : Camera::Main();
}

void Canvas::SetCamera(Ref<Camera> camera)
{
    m_camera = std::move(camera);
    MarkChanged();
}

void Canvas::SetSortsItself(bool sorts)
{
    m_sortsItself = sorts;
    MarkChanged();
}

void Canvas::SetSortingLayer(std::string_view layer)
{
    m_sortingLayer = layer;
    MarkChanged();
}

void Canvas::SetSortingOrder(int order)
{
    m_sortingOrder = order;
    MarkChanged();
}

void Canvas::SetCovered(bool covered)
{
    if (std::exchange(m_isCovered, covered) != covered) MarkChanged();
}

float Canvas::GetScaleFactor() const { return GetRootCanvas()->m_scaleFactor; }

void Canvas::SetScaleFactor(float factor)
{
    if (m_scaleFactor == factor) return;
    m_scaleFactor = factor;
    // Only a root is placed, since nested canvases read the root's factor.
    if (IsComponentRunning() && IsRootCanvas()) Place();
}

float Canvas::GetReferencePixelsPerUnit() const { return GetRootCanvas()->m_referencePixelsPerUnit; }

void Canvas::SetReferencePixelsPerUnit(float pixels)
{
    if (std::exchange(m_referencePixelsPerUnit, pixels) != pixels) MarkChanged();
}

// Canvases are ordered by the depth of their cameras, which don't know the canvases that they draw.
static bool HaveCamerasChanged()
{
    using Depth = std::pair<const Camera*, float>;
    static std::vector<Depth> known;
    const std::vector<Camera*>& cameras = Camera::Running();
    const auto depthOf = [](const Camera* camera) { return Depth(camera, camera->GetDepth()); };
    // Camera and depth are compared pair by pair, so a camera added, removed, reordered or given
    // another depth counts as a change.
    if (std::ranges::equal(cameras, known, {}, depthOf)) return false;
    known.resize(cameras.size());
    std::ranges::transform(cameras, known.begin(), depthOf);
    return true;
}

const std::vector<Canvas*>& Canvas::InDrawingOrder()
{
    // Clears the mark while reading it. The list returned is shared and is refilled by a later
    // call, so callers shouldn't keep it.
    if (!std::exchange(orderIsStale, false)) return inOrder;
    struct Place {
        bool isOverlay;
        float depth;
        int layer, order;
        size_t age;
        Canvas* canvas;
        // The first difference decides. Canvases with a camera come before overlays, which thus
        // end up on top; then lower depth, layer and order come first. Order 5 at depth 0 is drawn
        // before order 0 at depth 1. The age differs for each canvas, so equals keep the order of
        // enabling although std::sort isn't stable.
        auto Rank() const { return std::tie(isOverlay, depth, layer, order, age); }
    };
    std::vector<Place> places;
    for (Canvas* canvas : running) {
        const Ref<Canvas> root = canvas->GetRootCanvas();
        // A covered root hides everything below it as well. A nested canvas gets a place of its
        // own only if it sorts itself.
        if (root->m_isCovered || (root.get() != canvas && !canvas->m_sortsItself)) continue;
        Ref<Camera> camera = canvas->GetCamera();
        places.push_back({!camera, camera ? camera->GetDepth() : 0, SortingLayer::Place(canvas->m_sortingLayer), canvas->m_sortingOrder,
            places.size(), canvas});
    }
    std::sort(places.begin(), places.end(), [](const Place& a, const Place& b) { return a.Rank() < b.Rank(); });
    inOrder.clear();
    for (const Place& place : places) inOrder.push_back(place.canvas);
    return inOrder;
}

void Canvas::PlaceAll()
{
    // Cameras don't report a new depth to the canvases, so it has to be looked for here.
    if (HaveCamerasChanged()) orderIsStale = true;

    static std::vector<Canvas*> roots;
    roots.clear();
    for (Canvas* canvas : running)
        if (canvas->IsRootCanvas()) roots.push_back(canvas);
    for (Canvas* canvas : roots) {
        for (Component* component : canvas->GetObject().ComponentsInPlace()) {
            // Before Place, which uses the factor that the scaler sets.
            if (CanvasScaler* scaler = AsRunning<CanvasScaler>(*component)) scaler->Handle();
        }
        canvas->Place();
    }
}

void Canvas::Place()
{
    if (!GetObject().HasRectTransform()) return;
    RectTransform& rect = GetObject().GetRectTransform();
    Ref<Camera> camera = GetCamera();
    // A canvas in the world keeps the place and size it was given. Reading m_mode directly is
    // right because Place is called for roots only.
    if (m_mode == Mode::InWorld) return;

    Vector2 pixels = Screen::Size();
    Vector3 position = Vector2(pixels / 2);
    Quaternion rotation;
    float unit = 1; // of the world, for each pixel
    if (camera) {
        pixels = camera->GetPixelRect().Size();
        Vector2 center = camera->GetPixelRect().Center();
        position = camera->ScreenToWorld({center.x, center.y, m_planeDistance});
        rotation = camera->GetTransform().GetRotation();
        // The distance in the world between two points one pixel apart on the canvas's plane; it
        // turns pixels into world units.
        unit = Distance(camera->ScreenToWorld({center.x, center.y + 1, m_planeDistance}), position);
    }
    // Keeps the division below away from zero.
    float factor = std::max(m_scaleFactor, 1e-4f);
    rect.SetPivot({0.5f, 0.5f});
    // Size and scale cancel out: 1920x1080 pixels at factor 2 give a canvas of 960x540 units, each
    // two pixels wide, which still fills the view. The centred pivot lets the position be the
    // centre of the view.
    rect.SetSize(pixels / factor);
    rect.SetLocalScale(Vector3(1, 1, 1) * (factor * unit));
    // Below a moved parent, places come back slightly rounded; a canvas that stands still must not look as if it moved.
    if (Distance(rect.GetPosition(), position) > 1e-3f * unit) rect.SetPosition(position);
    if (rect.GetRotation() != rotation) rect.SetRotation(rotation);
}

// ---- Scaler

DESCRIBE(CanvasScaler)
{
    LOOK("Helper");
    FIELDS(scaleMode, matchMode, referenceResolution, match, scaleFactor, referencePixelsPerUnit)
}

void CanvasScaler::OnEnabled() { Handle(); }

void CanvasScaler::OnDisabled()
{
    // Without its scaler the canvas goes back to one pixel per unit.
    SetScaleFactor(1);
    SetReferencePixelsPerUnit(100);
}

void CanvasScaler::Handle()
{
    Ref<Canvas> canvas = GetComponent<Canvas>();
    // Nested canvases follow their root, and those in the world aren't measured in pixels, so a
    // scaler there does nothing.
    if (!canvas || !canvas->IsRootCanvas() || canvas->GetMode() == Canvas::Mode::InWorld) return;
    switch (scaleMode) {
    case ScaleMode::ConstantPixelSize: HandleConstantPixelSize(); break;
    case ScaleMode::ScaleWithScreenSize: HandleScaleWithScreenSize(); break;
    case ScaleMode::ConstantPhysicalSize: HandleConstantPhysicalSize(); break;
    }
}

void CanvasScaler::HandleConstantPixelSize()
{
    SetScaleFactor(scaleFactor);
    SetReferencePixelsPerUnit(referencePixelsPerUnit);
}

void CanvasScaler::HandleScaleWithScreenSize()
{
    // A reference of zero or less counts as 1, so nothing is divided by zero.
    Vector2 ratio = {Screen::Size().x / std::max(referenceResolution.x, 1.0f), Screen::Size().y / std::max(referenceResolution.y, 1.0f)};
    float scale = 1;
    switch (matchMode) {
    // Blends logarithms, so that twice as wide and half as high balance out: ratios 2 and 0.5 with
    // match 0.5 give 1, where a plain mean would give 1.25.
    case MatchMode::MatchWidthOrHeight: scale = std::exp2(Lerp(std::log2(ratio.x), std::log2(ratio.y), match)); break;
    // The smaller ratio makes the canvas at least as large as the reference both ways. A screen of
    // 1920x540 for a reference of 960x1080 gives 0.5 and a canvas of 3840x1080. Shrink takes 2,
    // which gives 960x270, never more than the reference.
    case MatchMode::Expand: scale = std::min(ratio.x, ratio.y); break;
    case MatchMode::Shrink: scale = std::max(ratio.x, ratio.y); break;
    }
    SetScaleFactor(scale);
    SetReferencePixelsPerUnit(referencePixelsPerUnit);
}

// Desktop screens don't say how large they are; a pixel is taken for the usual 1/96 inch.
void CanvasScaler::HandleConstantPhysicalSize() { HandleConstantPixelSize(); }

void CanvasScaler::SetScaleFactor(float factor)
{
    // A scaler on an object without a canvas has no effect.
    if (Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetScaleFactor(factor);
}

void CanvasScaler::SetReferencePixelsPerUnit(float pixels)
{
    if (Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetReferencePixelsPerUnit(pixels);
}
