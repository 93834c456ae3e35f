#include "engine/animation/Animator.h"
#include "engine/assets/Content.h"
#include "engine/render/Camera.h"
#include "engine/render/Font.h"
#include "engine/render/Light.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Particles.h"
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/system/App.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/Picture.h"
#include "tests/support/TestRun.h"

// Enlarges every letter and says what of it was the picture, as an outline shader wants it.
class Enlarge : public MeshEffect {
    COMPONENT(Enlarge, MeshEffect)
public:
    void ModifyMesh(std::vector<UIVertex>& triangles) override
    {
        constexpr float kSize = 3;
        for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
            UIVertex* v = &triangles[i];
            auto [left, right] = std::minmax({v[0].position.x, v[1].position.x, v[2].position.x});
            auto [bottom, top] = std::minmax({v[0].position.y, v[1].position.y, v[2].position.y});
            auto [u0, u1] = std::minmax({v[0].uv0.x, v[1].uv0.x, v[2].uv0.x});
            auto [v0, v1] = std::minmax({v[0].uv0.y, v[1].uv0.y, v[2].uv0.y});
            float uPerUnit = (u1 - u0) / (right - left), vPerUnit = (v0 - v1) / (top - bottom);
            for (int k = 0; k < 3; k++) {
                float x = v[k].position.x > (left + right) / 2 ? kSize : -kSize, y = v[k].position.y > (bottom + top) / 2 ? kSize : -kSize;
                v[k].position = {v[k].position.x + x, v[k].position.y + y, 1};
                v[k].uv0.x += uPerUnit * x;
                v[k].uv0.y += vPerUnit * y;
                v[k].normal = {1, 0, 0};
                v[k].tangent = {u0, v0, u1, v1};
            }
        }
    }
};
DESCRIBE(Enlarge) {}

struct DrawingTest : EngineTest {
    SceneObject& top = SceneObject::MakeUI("Canvas");
    Canvas& canvas = top.AddComponent<Canvas>();

    template <class T>
    T& Add(Rect place, SceneObject* parent = nullptr)
    {
        SceneObject& object = SceneObject::MakeUI("Thing", parent ? parent : &top);
        RectTransform& rect = object.GetRectTransform();
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition({place.x, place.y});
        rect.SetSizeDelta(place.Size());
        return object.AddComponent<T>();
    }
    Image& AddImage(Rect place, Color color, const char* shape = nullptr, SceneObject* parent = nullptr)
    {
        Image& image = Add<Image>(place, parent);
        image.SetColor(color);
        if (shape) image.SetSprite(Sprite::FindShape(shape));
        if (shape) image.SetType(Image::Type::Sliced);
        return image;
    }
    Text& AddText(Rect place, std::string_view words, int size, Color color = {}, TextAnchor alignment = TextAnchor::MiddleCenter,
        SceneObject* parent = nullptr)
    {
        Text& text = Add<Text>(place, parent);
        text.SetText(words);
        text.SetFontSize(size);
        text.SetColor(color);
        text.SetAlignment(alignment);
        return text;
    }
};

TEST_F(DrawingTest, AScreenWithoutArtLooksLikeAGame)
{
    CanvasScaler& scaler = top.AddComponent<CanvasScaler>();
    scaler.scaleMode = CanvasScaler::ScaleMode::ScaleWithScreenSize;
    scaler.referenceResolution = {768, 1365};
    constexpr Color kAccent{0.98f, 0.72f, 0.16f, 1}, kPanel{0.2f, 0.25f, 0.38f, 1}, kPale{0.72f, 0.78f, 0.9f, 1};
    AddImage({0, 0, 768, 1366}, {0.16f, 0.2f, 0.34f, 1}, "Gradient").SetType(Image::Type::Simple);
    AddImage({0, 1250, 768, 116}, {0.08f, 0.1f, 0.18f, 0.9f});
    AddText({30, 1255, 400, 100}, "ROSTER", 56, {}, TextAnchor::MiddleLeft).SetFont(Font::Find("Headline"));
    AddImage({520, 1280, 220, 52}, {0.04f, 0.05f, 0.1f, 1}, "Pill");
    AddImage({524, 1284, 44, 44}, kAccent, "Coin").SetType(Image::Type::Simple);
    AddText({575, 1280, 155, 52}, "1,250,300", 28);
    for (int i = 0; i < 4; i++) {
        float y = 1010 - 235.0f * float(i);
        AddImage({10, y - 22, 748, 250}, {0, 0, 0, 0.6f}, "Shadow");
        Image& panel = AddImage({30, y, 708, 210}, kPanel, "Panel");
        SceneObject* row = &panel.GetObject();
        AddImage({20, 20, 170, 170}, {0.1f + 0.2f * float(i), 0.45f, 0.75f - 0.15f * float(i), 1}, "Rounded", row);
        AddImage({45, 30, 120, 120}, {1, 1, 1, 0.85f}, "Person", row).SetType(Image::Type::Simple);
        for (int star = 0; star < 5; star++)
            AddImage({28.0f + 31 * float(star), 14, 28, 28}, star <= i + 1 ? kAccent : Color{0, 0, 0, 0.5f}, "Star", row)
                .SetType(Image::Type::Simple);
        static const char* const kNames[] = {"The Hurricane", "Iron Duchess", "雷神タナカ", "Гром Петров"};
        AddText({215, 130, 300, 60}, kNames[i], 38, {}, TextAnchor::MiddleLeft, row);
        AddText({215, 70, 300, 60}, "Level <color=#FFC940>" + std::to_string(12 + i * 7) + "</color>   Powerhouse", 26, kPale,
            TextAnchor::MiddleLeft, row);
        AddImage({215, 40, 290, 20}, {0, 0, 0, 0.5f}, "Pill", row);
        Image& bar = AddImage({215, 40, 290 * (0.3f + 0.2f * float(i)), 20}, {0.3f, 0.85f, 0.4f, 1}, "Pill", row);
        bar.SetFillAmount(2);
        Image& button = AddImage({530, 60, 155, 90}, i == 2 ? kPale : kAccent, i == 2 ? "ButtonPressed" : "Button", row);
        AddText({0, 6, 155, 84}, "FIGHT", 32, {0.16f, 0.1f, 0, 1}, TextAnchor::MiddleCenter, &button.GetObject())
            .SetFont(Font::Find("Headline"));
        if (i == 3) {
            button.GetObject().AddComponent<GreyOut>();
            panel.GetObject().AddComponent<CanvasGroup>().SetAlpha(0.6f);
        }
    }
    AddImage({0, 0, 768, 130}, {0.08f, 0.1f, 0.18f, 1});
    static const char* const kIcons[] = {"Home", "People", "Trophy", "Mail", "Gear"};
    for (int i = 0; i < 5; i++) {
        float x = 153.6f * float(i);
        AddImage({x + 48, 48, 56, 56}, i == 1 ? kAccent : kPale, kIcons[i]).SetType(Image::Type::Simple);
        AddText({x, 10, 153, 34}, kIcons[i], 20, i == 1 ? kAccent : kPale);
    }
    Text& title = AddText({0, 145, 768, 120}, "VICTORY!", 90, kAccent);
    title.SetFont(Font::Find("Accent"));
    Outline& outline = title.GetObject().AddComponent<Outline>();
    outline.SetEffectColor({0.25f, 0.08f, 0, 1});
    outline.SetEffectDistance({4, 4});
    title.GetObject().AddComponent<Shadow>().SetEffectDistance({0, -8});
    Frames(2);
    KeepPicture("roster");
}

TEST_F(DrawingTest, PixelsFollowOrderFadingMasksAndFilling)
{
    constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};
    AddImage({0, 0, 540, 960}, {0, 0, 0, 1});
    AddImage({10, 10, 40, 40}, kRed);
    Image& front = AddImage({30, 10, 40, 40}, kGreen);

    Image& masked = AddImage({100, 10, 20, 20}, kBlue);
    masked.GetObject().AddComponent<Mask>().SetShowsGraphic(false);
    AddImage({10, 10, 40, 40}, kRed, nullptr, &masked.GetObject());

    Image& faded = AddImage({200, 10, 20, 20}, kRed);
    faded.GetObject().AddComponent<CanvasGroup>().SetAlpha(0.5f);

    Image& bar = AddImage({300, 10, 100, 100}, kRed);
    bar.SetType(Image::Type::Filled);
    bar.SetFillMethod(Image::FillMethod::Radial360);
    bar.SetFillOrigin(2);
    bar.SetFillAmount(0.25f);

    Canvas& above = SceneObject::MakeUI("Nested", &top).AddComponent<Canvas>();
    above.GetObject().SetSiblingIndex(0);
    above.GetObject().GetRectTransform().Stretch();
    above.GetObject().GetRectTransform().SetAnchors({0, 0}, {1, 1});
    AddImage({0, 300, 50, 50}, kGreen, nullptr, &above.GetObject());
    Frames(1);

    struct {
        const char* what;
        int x, y;
        Color color;
    } cases[] = {
        {"behind", 20, 20, kRed},
        {"in front of its older sibling", 40, 20, kGreen},
        {"the mask's own graphic is off", 105, 15, {0, 0, 0, 1}},
        {"within the mask", 115, 25, kRed},
        {"outside the mask", 130, 25, {0, 0, 0, 1}},
        {"faded", 210, 20, {0.5f, 0, 0, 1}},
        {"filled clockwise from the top", 380, 90, kRed},
        {"not filled yet", 380, 30, {0, 0, 0, 1}},
        {"a nested canvas keeps its place", 20, 320, {0, 0, 0, 1}},
    };
    auto expect = [&] {
        Ptr<Texture> shown = Screen::Capture();
        for (const auto& c : cases) {
            Color color = shown->GetPixel(c.x, shown->GetHeight() - 1 - c.y);
            EXPECT_NEAR(color.r, c.color.r, 0.02f) << c.what;
            EXPECT_NEAR(color.g, c.color.g, 0.02f) << c.what;
            EXPECT_NEAR(color.b, c.color.b, 0.02f) << c.what;
        }
    };
    expect();

    above.SetSortsItself(true);
    above.SetSortingOrder(1);
    cases[8] = {"one that sorts itself lies above", 20, 320, kGreen};
    front.GetObject().SetActive(false);
    cases[1].color = kRed;
    faded.GetComponent<CanvasGroup>()->SetAlpha(1);
    cases[5].color = kRed;
    bar.SetFillAmount(7);
    cases[7].color = kRed;
    EXPECT_EQ(bar.GetFillAmount(), 7);
    expect();

    top.GetComponent<Canvas>()->SetComponentEnabled(false);
    Ptr<Texture> empty = Screen::Capture();
    EXPECT_NE(empty->GetPixel(20, empty->GetHeight() - 21), kRed);
}

static SceneObject& Place(const char* name, Vector3 position, Vector3 degrees = {}, Vector3 scale = {1, 1, 1})
{
    SceneObject& object = SceneObject::Make(name);
    object.GetTransform().SetPosition(position);
    object.GetTransform().SetEulerAngles(degrees);
    object.GetTransform().SetLocalScale(scale);
    return object;
}

TEST_F(DrawingTest, ALargeTurnedPictureShowsNothingElse)
{
    const auto add = [this](Rect place, uint32_t color) -> RawImage& {
        const auto picture = New<Texture>(500, 500);
        picture->SetPixels(std::vector<uint32_t>(500 * 500, color));
        RawImage& image = Add<RawImage>(place);
        image.SetTexture(picture);
        return image;
    };
    for (int neighbour = 0; neighbour < 15; neighbour++) add({0, 0, 10, 10}, 0xffff0000); // they fill most of the page
    add({40, 60, 460, 840}, 0xff00ff00).GetTransform().SetLocalEulerAngles({0, 0, 2});
    Frames(1);
    const Ptr<Texture> shown = Screen::Capture();
    int others = 0;
    for (int y = 100; y < 860; y += 5)
        for (int x = 60; x < 470; x += 5) others += shown->GetPixel(x, y) != Color{0, 1, 0, 1};
    EXPECT_EQ(others, 0);
}

TEST_F(DrawingTest, ACutOffFrameStaysEmpty)
{
    AddImage({0, 0, 540, 960}, {0, 0, 1, 1});
    SceneObject& window = AddImage({100, 500, 200, 100}, {}).GetObject();
    window.AddComponent<Mask>().SetShowsGraphic(false);
    Image& frame = AddImage({0, 0, 200, 100}, {1, 0, 0, 1}, "Frame", &window);
    for (const int hidden : {10, 75, 80, 82, 84}) {
        frame.GetRectTransform().SetAnchoredPosition({0, float(-hidden)});
        const Ptr<Texture> shown = Screen::Capture();
        EXPECT_EQ(shown->GetPixel(200, shown->GetHeight() - 503), Color(0, 0, 1, 1)) << hidden;
    }
}

TEST_F(DrawingTest, EffectsSeeTheMesh)
{
    AddImage({0, 0, 540, 960}, {0, 0, 0, 1});
    Text& text = AddText({100, 100, 100, 100}, "I", 60);
    auto middleRow = [&] {
        Ptr<Texture> shown = Screen::Capture();
        std::string row; // what a line through the letter meets
        for (int x = 100; x < 200; x++) {
            Color color = shown->GetPixel(x, shown->GetHeight() - 150);
            char seen = color.g > 0.5f ? 'w' : color.r > 0.5f ? 'r' : '.';
            if (row.empty() || row.back() != seen) row += seen;
        }
        return row;
    };
    Frames(1);
    EXPECT_EQ(middleRow(), ".w.");
    Enlarge& effect = text.GetObject().AddComponent<Enlarge>();
    EXPECT_EQ(middleRow(), ".rwr.");
    effect.SetComponentEnabled(false);
    EXPECT_EQ(middleRow(), ".w.");
    Outline& outline = text.GetObject().AddComponent<Outline>();
    outline.SetEffectColor({1, 0, 0, 1});
    outline.SetEffectDistance({3, 3});
    EXPECT_EQ(middleRow(), ".rwr.");
}

TEST_F(DrawingTest, TheCanvasFollowsTheScreen)
{
    int width = App::Width(), height = App::Height();
    Image& corner = AddImage({0, 0, 10, 10}, {1, 0, 0, 1});
    corner.GetRectTransform().SetAnchors({1, 1}, {1, 1});
    corner.GetRectTransform().SetAnchoredPosition({-10, -10});
    for (auto [w, h] : {std::pair(300, 500), {700, 400}, {width, height}}) {
        App::SetSize(w, h);
        Frames(1);
        Ptr<Texture> shown = Screen::Capture();
        ASSERT_EQ(shown->GetSize(), (Vector2{float(w), float(h)}));
        EXPECT_EQ(shown->GetPixel(w - 5, 5), (Color{1, 0, 0, 1}));
        EXPECT_NE(shown->GetPixel(w - 15, 5), (Color{1, 0, 0, 1}));
    }
}

TEST_F(DrawingTest, WhatChangesOutOfSightIsDrawnAnew)
{
    SceneObject& holder = AddImage({0, 0, 60, 60}, {}).GetObject();
    Image& image = AddImage({10, 10, 40, 40}, {1, 0, 0, 1}, nullptr, &holder);
    Screen::Capture();
    holder.SetActive(false);
    Frames(1);
    image.SetColor({0, 0, 1, 1});
    holder.SetActive(true);
    Ptr<Texture> shown = Screen::Capture();
    EXPECT_EQ(shown->GetPixel(30, shown->GetHeight() - 31).b, 1);
    EXPECT_EQ(shown->GetPixel(30, shown->GetHeight() - 31).r, 0);
}

TEST_F(DrawingTest, AFightCanBeFollowed)
{
    Camera& camera = Place("Camera", {0, 3.4f, -8}, {17, 0, 0}).AddComponent<Camera>();
    camera.SetFieldOfView(50);
    auto addMesh = [](Vector3 at, Vector3 size, Color color) {
        SceneObject& object = Place("Part", at, {}, size);
        auto material = New<Material>();
        material->SetColor(color);
        object.AddComponent<MeshRenderer>().SetSharedMaterial(material);
    };
    addMesh({0, -0.5f, 0}, {5, 1, 5}, {0.45f, 0.5f, 0.62f, 1});
    for (float x : {-2.4f, 2.4f})
        for (float z : {2.4f, -2.4f}) addMesh({x, 0.6f, z}, {0.12f, 1.2f, 0.12f}, {0.9f, 0.2f, 0.2f, 1});
    for (float y : {0.4f, 0.75f, 1.1f}) {
        Vector3 corners[] = {{-2.4f, y, -2.4f}, {-2.4f, y, 2.4f}, {2.4f, y, 2.4f}, {2.4f, y, -2.4f}};
        for (int i = 0; i < 4; i++) {
            LineRenderer& rope = Place("Rope", {}).AddComponent<LineRenderer>();
            rope.SetPoints({corners[i], corners[(i + 1) % 4]});
            rope.SetWidth(0.04f);
        }
    }
    struct {
        const char* state;
        Vector3 place;
        float turn;
    } fighters[] = {{"Strike_Gem_Attack", {-0.75f, 0, 0}, 90}, {"Hit_React", {0.55f, 0, 0}, -90}, {"Idle", {-1.7f, 0, 1.7f}, 140},
        {"Victory", {1.5f, 0, 1.5f}, 180}, {"Pinned", {0.3f, 0, -1.6f}, 90}};
    for (const auto& fighter : fighters) {
        SceneObject& model = Place(fighter.state, fighter.place, {0, fighter.turn, 0});
        Animator& animator = model.AddComponent<Animator>();
        animator.SetController(AnimatorController::MakeDefault());
        animator.Play(fighter.state);
        model.AddComponent<SkinnedMeshRenderer>();
    }
    Particles& sparks = Place("Sparks", {0.2f, 1.4f, -0.2f}).AddComponent<Particles>();
    sparks.SetStartColor({1, 0.8f, 0.3f, 1}, {1, 0.4f, 0.1f, 1});
    sparks.burst = 30;
    Image& view = AddImage({20, 700, 200, 240}, {1, 1, 1, 1}, "Frame");
    Camera& close = Place("Close camera", {-0.75f, 1.5f, -2}, {0, 0, 0}).AddComponent<Camera>();
    close.SetTarget(Texture::MakeTarget(200, 240));
    Add<RawImage>({24, 704, 192, 232}).SetTexture(close.GetTarget());
    view.GetObject().SetAsLastSibling();
    AddText({0, 20, 540, 60}, "Round 2", 40);
    Frames(22);
    EXPECT_TRUE(sparks.IsAlive());
    KeepPicture("fight");
    Seconds(2);
    EXPECT_FALSE(sparks.IsAlive());
}

TEST_F(DrawingTest, NewPixelsShowInAPictureThatStoodStill)
{
    const auto texture = New<Texture>(600, 2, Color{1, 0, 0, 1}); // too wide to share a page
    Add<RawImage>({0, 0, 60, 60}).SetTexture(texture);
    for (int i = 0; i < 120; i++) AddImage({float(i), 100, 1, 1}, {}); // enough for the picture to be kept
    Screen::Capture();
    Screen::Capture();
    texture->SetPixels(std::vector<uint32_t>(1200, 0xff0000ff));
    const Ptr<Texture> shown = Screen::Capture();
    EXPECT_EQ(shown->GetPixel(30, shown->GetHeight() - 31), (Color{0, 0, 1, 1}));
}

TEST_F(DrawingTest, APictureThatNobodyNeedsIsLetGoAndMadeAgain)
{
    std::atomic<int> times = 0;
    const auto paint = [&] {
        ++times;
        return std::vector<uint32_t>(4, 0xff112233);
    };
    const Ptr<Texture> picture = Texture::MakeAhead(2, 2, paint), shape = Texture::MakeAhead(2, 2, paint, Texture::Unneeded::Keep);
    ASSERT_TRUE(Until([&] { return picture->HasPixels() && shape->HasPixels(); }));
    Seconds(20);
    EXPECT_EQ(picture->CountPixelsInMemory(), 4u);
    Seconds(25);
    EXPECT_EQ(picture->CountPixelsInMemory(), 0u);
    EXPECT_EQ(shape->CountPixelsInMemory(), 4u);

    ASSERT_TRUE(Until([&] { return picture->HasPixels(); })); // the question has a thread begin
    EXPECT_EQ(times, 3);
    EXPECT_EQ(picture->GetPixels()[3], 0xff112233);
    Seconds(60); // now somebody has them
    EXPECT_EQ(picture->GetPixels().size(), 4u);
    EXPECT_EQ(times, 3);
}

TEST_F(DrawingTest, ACanvasBehindTheCameraIsNotSeen)
{
    Camera& camera = Place("Camera", {}).AddComponent<Camera>();
    canvas.SetMode(Canvas::Mode::InWorld);
    canvas.SetCamera(&camera);
    AddImage({0, 0, 10, 10}, {1, 0, 0, 1}).GetRectTransform().Stretch();
    for (float distance : {500.0f, -500.0f}) {
        top.GetTransform().SetPosition({0, 0, distance});
        const Ptr<Texture> shown = Screen::Capture();
        EXPECT_EQ(shown->GetPixel(shown->GetWidth() / 2, shown->GetHeight() / 2).r == 1, distance > 0) << distance;
    }
}

TEST(Shapes, AreForgottenOnceThereAreManyThatNobodyShows)
{
    const auto makeMany = [] {
        for (int color = 100; color < 150; color++) Sprite::FindShape("Star#000" + std::to_string(color) + "*6")->GetTexture()->GetPixels();
        Content::ForgetUnused();
    };
    makeMany(); // those of earlier tests go with them
    const Ptr<Sprite> shown = Sprite::FindShape("Star#FF0000*6");
    const Weak<Sprite> unseen = Sprite::FindShape("Star#00FF00*6");
    Content::ForgetUnused();
    EXPECT_TRUE(unseen.Lock()) << "a few may stay";
    makeMany();
    EXPECT_FALSE(unseen.Lock());
    EXPECT_EQ(Sprite::FindShape("Star#FF0000*6"), shown);
}
