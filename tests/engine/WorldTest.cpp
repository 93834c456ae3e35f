/*
 * Checks the engine's geometry and drawing state: rays against colliders, camera conversions,
 * touches through canvases into the world, shared materials, noise and the order of canvases. All
 * tests but the one for noise keep a TestRun alive and build a small scene of their own, placing
 * world objects with MakeAt. Where a canvas takes part, a frame runs after it is set up and before
 * its size, hits or order are read.
 */
#include "engine/core/Noise.h"
#include "engine/input/EventSystem.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "tests/support/TestRun.h"

static SceneObject& MakeAt(Vector3 position)
{
    SceneObject& object = SceneObject::Make("Thing");
    object.GetTransform().SetPosition(position);
    return object;
}

TEST(World, RaysMeetCollidersInOrder)
{
    TestRun run;
    SceneObject& box = MakeAt({0, 0, 5});
    box.AddComponent<BoxCollider>();
    // The box has sides of 1 before scaling, so doubled it begins at 5 - 1 = 4. The capsule has a
    // radius of 0.5 and begins at 10 - 0.5 = 9.5, and the flat circle is met at its own depth, 2.
    box.GetTransform().SetLocalScale({2, 2, 2});
    SceneObject& capsule = MakeAt({0, 0, 10});
    capsule.AddComponent<CapsuleCollider>();
    SceneObject& flat = MakeAt({0, 0, 2});
    flat.AddComponent<CircleCollider2D>();
    flat.SetLayer(5);
    // At x = 0.9 a ray misses the circle of radius 0.5 but not the box, which reaches to 1. At y =
    // 1 it grazes the box's top and the tip of the capsule, which is met at its middle depth, 10.
    // A ray that starts within a collider meets it at 0; from z = 5 the capsule then follows at
    // 9.5 - 5 = 4.5.
    struct {
        const char* what;
        Ray ray;
        // A mask with one bit for each layer: 1 << 5 admits layer 5 alone, -1 admits all.
        int layers;
        // Nearest first, since the hits are compared by index.
        std::vector<float> distances;
    } cases[] = {
        {"through all three", {{0, 0, 0}, {0, 0, 1}}, -1, {2, 4, 9.5f}},
        {"one layer", {{0, 0, 0}, {0, 0, 1}}, 1 << 5, {2}},
        {"beside the circle, through the box", {{0.9f, 0, 0}, {0, 0, 1}}, -1, {4}},
        {"over the box, at the capsule's upper end", {{0, 1, 0}, {0, 0, 1}}, -1, {4, 10}},
        {"backwards", {{0, 0, 0}, {0, 0, -1}}, -1, {}},
        {"from within the box", {{0, 0, 5}, {0, 0, 1}}, -1, {0, 4.5f}},
        {"down on the capsule", {{0, 5, 10}, {0, -1, 0}}, -1, {4}},
    };
    for (const auto& c : cases) {
        List<ColliderHit> hits = Collider::RayCastAll(c.ray, 100, c.layers);
        ASSERT_EQ(hits.size(), c.distances.size()) << c.what;
        for (size_t i = 0; i < hits.size(); i++) EXPECT_NEAR(hits[i].distance, c.distances[i], 1e-3f) << c.what;
    }
}

TEST(World, CamerasTurnPointsBothWays)
{
    TestRun run;
    Camera& camera = MakeAt({3, 2, -10}).AddComponent<Camera>();
    camera.GetTransform().SetEulerAngles({10, -20, 0});
    // The viewport covers the middle half of the height. With a full one, a forgotten offset or
    // scale would go unnoticed.
    camera.SetViewport({0, 0.25f, 1, 0.5f});
    for (bool orthographic : {false, true}) {
        camera.SetOrthographic(orthographic);
        for (Vector3 point : {Vector3(0, 0, 0), Vector3(1, 2, 3), Vector3(-4, 1, 8)}) {
            Vector3 screen = camera.WorldToScreen(point);
            EXPECT_NEAR(Distance(camera.ScreenToWorld(screen), point), 0, 1e-3f);
            EXPECT_NEAR(Distance(camera.ViewportToWorld(camera.WorldToViewport(point)), point), 0, 1e-3f);
            Ray ray = camera.ScreenToRay(Vector2(screen));
            // The ray need not start at the camera's position, so the point is projected onto it:
            // if the ray passes through the point, the projection is the point itself. This counts
            // on a direction of length 1.
            Vector3 way = point - ray.origin;
            EXPECT_NEAR(Distance(ray.At(way.Dot(ray.direction)), point), 0, 1e-3f);
        }
    }
    // A point 5 straight ahead lands in the middle, and z keeps its distance from the camera. The
    // loop has left the camera orthographic, and it stays so for the rest of the test.
    Vector3 middle = camera.WorldToViewport(camera.GetTransform().ToWorld({0, 0, 5}));
    EXPECT_NEAR(middle.x, 0.5f, 1e-4f);
    EXPECT_NEAR(middle.y, 0.5f, 1e-4f);
    EXPECT_NEAR(middle.z, 5, 1e-4f);

    // A canvas before the camera fills its view; its points are found again through the camera.
    camera.SetViewport({0, 0, 1, 1});
    Canvas& canvas = SceneObject::MakeUI("Canvas").AddComponent<Canvas>();
    canvas.SetMode(Canvas::Mode::InCamera);
    canvas.SetCamera(&camera);
    canvas.SetScaleFactor(2);
    run.Frames(1);
    RectTransform& rect = canvas.GetObject().GetRectTransform();
    // With a scale factor of 2, one canvas unit covers two pixels, so the canvas measures half the
    // screen's size.
    EXPECT_NEAR(rect.GetSize().x, Screen::Size().x / 2, 0.1f);
    Vector3 corner = camera.WorldToScreen(rect.GetWorldCorners().topRight);
    EXPECT_NEAR(corner.x, Screen::Size().x, 0.1f);
    EXPECT_NEAR(corner.y, Screen::Size().y, 0.1f);
    Vector2 local = rect.ScreenToLocal({100, 40}, &camera);
    // Local points count from the middle of the canvas and in its units: on a screen 1000 pixels
    // wide, x = 100 becomes (100 - 500) / 2 = -200.
    EXPECT_NEAR(local.x, (100 - Screen::Size().x / 2) / 2, 0.1f);
    EXPECT_NEAR(local.y, (40 - Screen::Size().y / 2) / 2, 0.1f);

    RectTransform& card = SceneObject::MakeUI("Card", &canvas.GetObject()).GetRectTransform();
    card.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    card.SetSizeDelta({100, 100});
    // The card reaches 50 to either side of its middle. Moved 40 beyond the canvas edge it still
    // shows 10 units, moved 60 beyond it lies 10 units outside.
    for (const auto& [distance, isShown] : {std::pair(0.0f, true), {rect.GetSize().x / 2 + 40, true}, {rect.GetSize().x / 2 + 60, false}}) {
        card.SetAnchoredPosition({distance, 0});
        EXPECT_EQ(camera.Shows(card), isShown) << distance;
    }
}

TEST(World, TouchesReachCollidersBehindTheCanvases)
{
    TestRun run;
    Camera& camera = MakeAt({0, 0, -10}).AddComponent<Camera>();
    SceneObject& node = MakeAt({0, 0, 0});
    node.AddComponent<BoxCollider>();
    Vector2 point = camera.WorldToScreen({0, 0, 0});
    EXPECT_FALSE(EventSystem::Current().RayCast(point)); // the camera has no caster yet
    camera.GetObject().AddComponent<ColliderRayCaster>();
    EXPECT_EQ(EventSystem::Current().RayCast(point).object, &node);
    // A hit in the world must not count as one on the UI, although both come from the same
    // EventSystem.
    EXPECT_FALSE(EventSystem::Current().IsOverUI(point));
    EXPECT_FALSE(EventSystem::Current().RayCast(point + Vector2{200, 0}));

    SceneObject& top = SceneObject::MakeUI("Canvas");
    top.AddComponent<Canvas>();
    top.AddComponent<CanvasRayCaster>();
    Image& cover = SceneObject::MakeUI("Cover", &top).AddComponent<Image>();
    run.Frames(1);
    List<RayHit> hits = EventSystem::Current().RayCastAll(point);
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_EQ(hits[0].object, &cover.GetObject());
    EXPECT_EQ(hits[1].object, &node);
    node.SetLayer(7);
    // Mask 1 admits layer 0 alone, and the box has just moved to layer 7, so the cover is the one
    // hit that remains.
    camera.SetCullingMask(1);
    EXPECT_EQ(EventSystem::Current().RayCastAll(point).size(), 1u);
}

TEST(World, MaterialsAreSharedUntilSomebodyAsksForHisOwn)
{
    TestRun run;
    auto material = New<Material>("Skin");
    MeshRenderer& one = MakeAt({}).AddComponent<MeshRenderer>();
    MeshRenderer& other = MakeAt({}).AddComponent<MeshRenderer>();
    one.SetSharedMaterial(material);
    other.SetSharedMaterial(material);
    one.GetMaterial()->SetColor("_TintColor", {1, 0, 0, 1});
    // The first call gave the renderer a copy of its own. Later calls must return that copy, or
    // the colour set above would be lost.
    EXPECT_EQ(one.GetMaterial(), one.GetMaterial());
    EXPECT_FALSE(material->HasProperty("_TintColor"));
    EXPECT_EQ(other.GetSharedMaterial(), material);
    // A change through the shared pointer reaches the original, and so each renderer that still
    // uses it.
    other.GetSharedMaterial()->SetFloat("_Saturation", 0.5f);
    EXPECT_EQ(material->GetFloat("_Saturation"), 0.5f);
}

TEST(World, NoiseIsSmoothAndStaysWithinItsRange)
{
    for (float x = -40; x < 40; x += 0.37f) {
        float here = PerlinNoise(x, x * 0.7f);
        EXPECT_TRUE(here >= 0 && here <= 1);
        // A step of 0.001 may change the value by 0.01 at most, also where the walk crosses from
        // one whole number to the next.
        EXPECT_NEAR(PerlinNoise(x + 0.001f, x * 0.7f), here, 0.01f);
    }
    // Gradient noise is zero at whole coordinates, which is 0.5 once moved into the range from 0
    // to 1.
    EXPECT_NEAR(PerlinNoise(3, -4), 0.5f, 1e-5f);
    // A function that returned 0.5 everywhere would pass all the checks above; this one it would
    // not.
    EXPECT_GT(std::abs(PerlinNoise(0.3f, 7.7f) - PerlinNoise(1.6f, 7.2f)), 0.01f);
}

TEST(World, CanvasesFollowTheDepthOfTheirCameras)
{
    TestRun run;
    const auto addCanvas = [](float depth) -> Canvas& {
        Canvas& canvas = SceneObject::MakeUI("Canvas").AddComponent<Canvas>();
        canvas.SetMode(Canvas::Mode::InCamera);
        // Both canvases get a camera of their own, so that the depth of one can change without the
        // other.
        canvas.SetCamera(&MakeAt({}).AddComponent<Camera>());
        canvas.GetCamera()->SetDepth(depth);
        return canvas;
    };
    Canvas &first = addCanvas(1), &second = addCanvas(2);
    run.Frames(1);
    EXPECT_EQ(Canvas::InDrawingOrder(), (std::vector{&first, &second}));
    // Lower depths are drawn first, so going from 1 to 3 moves this canvas behind the one at 2 in
    // the list.
    first.GetCamera()->SetDepth(3);
    run.Frames(1);
    EXPECT_EQ(Canvas::InDrawingOrder(), (std::vector{&second, &first}));
}
