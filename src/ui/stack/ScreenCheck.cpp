#include "ui/stack/ScreenCheck.h"

#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

#include <algorithm>
#include <cmath>
#include <map>

static constexpr float kWidthInPoints = 360;                 // of the narrowest phones
static constexpr float kLeastTarget = 44, kLeastLetters = 9; // points
static constexpr float kLeastContrast = 4.5f, kLeastOfLarge = 3;
static constexpr float kSlack = 1;

static float Points(float pixels) { return pixels * kWidthInPoints / Screen::Size().x; }

static Rect PlaceOf(const SceneObject& object)
{
    const Rect box = object.GetRectTransform().GetRect();
    const Vector2 low = ToScreenPoint(object, {box.x, box.y, 0}), high = ToScreenPoint(object, {box.Right(), box.Top(), 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// What masks leave of it.
static Rect SeenOf(const Component& component)
{
    Rect seen = Intersection(PlaceOf(component.GetObject()), {0, 0, Screen::Size().x, Screen::Size().y});
    for (const Ref<Mask>& mask : component.GetComponentsAbove<Mask>()) seen = Intersection(seen, PlaceOf(mask->GetObject()));
    return seen;
}

static float Alpha(const Component& component)
{
    float alpha = 1;
    for (const Ref<CanvasGroup>& group : component.GetComponentsAbove<CanvasGroup>()) alpha *= group->GetAlpha();
    return alpha;
}

static float Brightness(Color c)
{
    const auto linear = [](float v) { return v <= 0.03928f ? v / 12.92f : std::pow((v + 0.055f) / 1.055f, 2.4f); };
    return 0.2126f * linear(c.r) + 0.7152f * linear(c.g) + 0.0722f * linear(c.b);
}
static float Contrast(Color a, Color b)
{
    const float x = Brightness(a), y = Brightness(b);
    return (std::max(x, y) + 0.05f) / (std::min(x, y) + 0.05f);
}

// Between a text and the most frequent colour in its rectangle. Much the same colours count as one.
static float ContrastOf(const Texture& picture, const Rect& place, Color text)
{
    struct Ground {
        int count = 0;
        Color color;
    };
    std::map<uint32_t, Ground> grounds;
    const Ground* most = nullptr;
    const int height = picture.GetHeight();
    for (int y = std::max(int(place.y), 0); y < std::min(int(place.Top()), height); y++) {
        for (int x = std::max(int(place.x), 0); x < std::min(int(place.Right()), picture.GetWidth()); x++) {
            const uint32_t pixel = picture.GetPixels()[size_t(height - 1 - y) * size_t(picture.GetWidth()) + size_t(x)];
            Ground& ground = grounds[pixel & 0xE0E0E0];
            ground.color = Color::FromBytes(uint8_t(pixel >> 16), uint8_t(pixel >> 8), uint8_t(pixel), 255);
            if (++ground.count > (most ? most->count : 0)) most = &ground;
        }
    }
    return most ? Contrast(text, most->color) : kLeastContrast;
}

const char* FindFitFault(const Text& text)
{
    const Vector2 box = text.GetRectTransform().GetSize();
    const int size = text.GetShownSize();
    const auto fitsAcross = [&](const std::string& words) { return text.GetPreferredWidth(words, size) <= box.x + kSlack; };
    if (text.GetHorizontalOverflow() == Text::HorizontalOverflow::Overflow || text.GetLineCount() == 1) // also drawn in too low a box
        return fitsAcross(text.GetText()) ? nullptr : "is wider than its box";
    const std::string blanksAtBreaks = ReplaceAll(ReplaceAll(text.GetText(), "\n", " "), "-", "- ");
    if (!std::ranges::all_of(Split(blanksAtBreaks, ' '), fitsAcross)) return "breaks a word";
    return text.GetPreferredHeight(text.GetText(), size, box.x) > box.y + kSlack ? "is higher than its box" : nullptr;
}

static void CheckText(const Text& text, const Texture& picture, std::vector<std::string>& faults)
{
    if (!text.IsComponentRunning() || text.GetText().empty() || text.GetColor().a == 0 || Alpha(text) == 0) return;
    const Rect seen = SeenOf(text), whole = PlaceOf(text.GetObject());
    if (seen.width < 2 || seen.height < 2) return;
    const auto note = [&](const std::string& fault) {
        faults.push_back(text.GetObject().GetPath() + " \"" + text.GetText() + "\" " + fault);
    };
    if (const char* fault = FindFitFault(text)) note(fault);
    const float letters = Points(float(text.GetShownSize()) * whole.height / std::max(text.GetRectTransform().GetSize().y, 1.0f));
    if (whole.height > 0 && letters < kLeastLetters) note("is small: " + std::to_string(letters) + " points");
    const float contrast = ContrastOf(picture, seen, text.GetColor() * text.GetTint());
    if (contrast < (letters >= 14 ? kLeastOfLarge : kLeastContrast)) note("is pale: " + std::to_string(contrast));
}

static void CheckTarget(const Control& control, std::vector<std::string>& faults)
{
    if (!control.IsComponentRunning() || !control.CanBePressed() || Alpha(control) == 0) return;
    const Rect seen = SeenOf(control), whole = PlaceOf(control.GetObject());
    if (seen.width < whole.width - 1 || seen.height < whole.height - 1) return; // cut by a list's edge
    const Vector2 middle{seen.x + seen.width / 2, seen.y + seen.height / 2};
    const auto hits = [&](Vector2 point) {
        const RayHit hit = EventSystem::Current().RayCast(point);
        return hit.object && hit.object->GetComponentAbove<Control>().get() == &control;
    };
    if (!hits(middle)) {
        const RayHit hit = EventSystem::Current().RayCast(middle);
        const bool isBehindAnotherScreen = hit.object && &hit.object->GetRoot() != &control.GetObject().GetRoot();
        if (!isBehindAnotherScreen) faults.push_back(control.GetObject().GetPath() + " cannot be pressed in its middle");
        return;
    }
    const auto reach = [&](Vector2 step) {
        int steps = 0;
        while (steps < 2000 && hits(middle + step * float(steps + 1))) steps++;
        return float(steps);
    };
    const float width = Points(reach({1, 0}) + reach({-1, 0}) + 1), height = Points(reach({0, 1}) + reach({0, -1}) + 1);
    if (std::min(width, height) < kLeastTarget - 1)
        faults.push_back(control.GetObject().GetPath() + " is a target of " + std::to_string(int(width)) + " x " +
                         std::to_string(int(height)) + " points");
}

std::vector<std::string> FindScreenFaults()
{
    std::vector<std::string> faults;
    const Ptr<Texture> picture = Screen::Capture();
    if (!picture) return {"there is no picture"};
    for (const Ref<Text>& text : FindEvery<Text>()) CheckText(*text, *picture, faults);
    for (const Ref<Control>& control : FindEvery<Control>()) CheckTarget(*control, faults);
    return faults;
}
