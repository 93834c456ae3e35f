/*
 * Measures what a crowded screen costs: when nothing changes, when a panel moves on top, and when
 * the rearmost image and the texts change. FullScreen builds the scene for each run and destroys
 * its canvas afterwards, while the app starts only once. The order of building matters, since the
 * rearmost image is found as the canvas's first child. The two benchmarks with changes go through
 * Draw, which also captures the picture when there is no window.
 */
#include "engine/render/Screen.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <benchmark/benchmark.h>
#include <cstdlib>

// A full screen of 540 x 960: 1,500 images and 300 texts. In a window if there is a display, else in memory:
//     xvfb-run -s "-screen 0 1280x1024x24" out/play/bench --benchmark_filter=Screen
struct FullScreen {
    SceneObject& top = SceneObject::MakeUI("Canvas");
    Image* panel = nullptr;
    List<Ref<Text>> texts;

    FullScreen()
    {
        static const bool started = [] {
            Device::Settings().verticalSync = 0; // or a window would show how long the display takes
            App::Start({.headless = !std::getenv("DISPLAY")});
            return true;
        }();
        benchmark::DoNotOptimize(started);
        top.AddComponent<Canvas>();
        static const char* const kShapes[] = {"Panel", "Button", "Rounded", "Star", "Coin"};
        for (int i = 0; i < 1500; i++) {
            // 30 columns and 50 rows. Steps of 18 are narrower than an image of 30, so neighbours
            // overlap; every fiftieth image is 200 wide.
            Image& image = Add<Image>({float(i % 30) * 18, float(i / 30) * 19, i % 50 ? 30.0f : 200.0f, 30});
            image.SetSprite(Sprite::FindShape(kShapes[i % 5]));
            image.SetType(Image::Type::Sliced);
            image.SetColor({float(i % 7) / 7, float(i % 11) / 11, 0.6f, 0.9f});
        }
        for (int i = 0; i < 300; i++) {
            // Six columns and 50 rows: text 7 stands at 90, 19.
            Text& text = Add<Text>({float(i % 6) * 90, float(i / 6) * 19, 88, 20});
            text.SetText("Champion " + std::to_string(i));
            texts.Add(&text);
        }
        // Added last, so that it lies over the images and texts.
        panel = &Add<Image>({0, 300, 540, 320});
        panel->SetSprite(Sprite::FindShape("Panel"));
        panel->SetType(Image::Type::Sliced);
        // The first frames of a new scene are kept out of the timing.
        for (int i = 0; i < 3; i++) RunFrame();
    }
    ~FullScreen() { DestroyNow(&top); }

    template <class T>
    T& Add(Rect place)
    {
        SceneObject& object = SceneObject::MakeUI("Thing", &top);
        RectTransform& rect = object.GetRectTransform();
        // With anchors and pivot in the same corner, place.x and place.y are plain offsets from
        // the canvas's corner.
        rect.SetAnchors({0, 0}, {0, 0});
        rect.SetPivot({0, 0});
        rect.SetAnchoredPosition({place.x, place.y});
        rect.SetSizeDelta(place.Size());
        return object.AddComponent<T>();
    }
};

static void Draw()
{
    RunFrame();
    if (!App::GetWindow()) Screen::Capture();
}

// Under 0.5 ms.
static void UnchangedScreen(benchmark::State& state)
{
    FullScreen scene;
    for (auto _ : state) RunFrame();
}
BENCHMARK(UnchangedScreen)->Unit(benchmark::kMicrosecond);

// Under 10 ms.
static void PanelMovesOverScreen(benchmark::State& state)
{
    FullScreen scene;
    float x = 0;
    for (auto _ : state) {
        // Swings by up to 100 to either side, a full turn in about 126 frames; 300 is the height
        // it was built at.
        scene.panel->GetRectTransform().SetAnchoredPosition({std::sin(x += 0.05f) * 100, 300});
        Draw();
    }
}
BENCHMARK(PanelMovesOverScreen)->Unit(benchmark::kMillisecond);

// Nothing can be kept: the rearmost image changes too.
static void WholeScreenChanges(benchmark::State& state)
{
    FullScreen scene;
    float x = 0;
    for (auto _ : state) {
        // x grows before the texts read it: in the first iteration they all become "Champion 1".
        scene.top.GetChild(0).GetRectTransform().SetAnchoredPosition({x += 1, 0});
        for (const Ref<Text>& text : scene.texts) text->SetText("Champion " + std::to_string(int(x)));
        Draw();
    }
}
BENCHMARK(WholeScreenChanges)->Unit(benchmark::kMillisecond);
