#include "ui/stack/ScreenCheck.h"

#include "core/Language.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Find.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Control.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/SimpleGestureDetection.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <regex>

static constexpr float kPhone = 360, kTablet = 768;                           // points across the narrowest ones
static constexpr float kLeastTarget = 44, kLeastMark = 24, kLeastLetters = 9; // points
static constexpr float kLeastContrast = 4.5f, kLeastOfLarge = 3, kLeastOfFaded = 2;
static constexpr float kMiniature = 0.85f; // what is shown smaller than it is, is a picture of itself with its letters
static constexpr float kSlack = 1;

static float Points(float pixels)
{
    const Vector2 screen = Screen::Size();
    return pixels * (screen.x / screen.y < 0.65f ? kPhone : kTablet) / screen.x;
}

static Rect PlaceOf(const SceneObject& object, const Rect& box)
{
    const Vector2 low = ToScreenPoint(object, {box.x, box.y, 0}), high = ToScreenPoint(object, {box.Right(), box.Top(), 0});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}
static Rect PlaceOf(const SceneObject& object) { return PlaceOf(object, object.GetRectTransform().GetRect()); }

// What masks and the screen's edges leave of a place.
static Rect SeenOf(const Component& component, const Rect& place)
{
    Rect seen = Intersection(place, {0, 0, Screen::Size().x, Screen::Size().y});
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

// The part of its box that the letters take.
static Rect LettersOf(const Text& text)
{
    const Rect box = text.GetRectTransform().GetRect();
    const float width = std::min(text.GetPreferredWidth(text.GetText(), text.GetShownSize()), box.width);
    const float height = std::min(text.GetPreferredHeight(text.GetText(), text.GetShownSize(), box.width), box.height);
    const int column = int(text.GetAlignment()) % 3, row = int(text.GetAlignment()) / 3; // from the upper left
    return {box.x + (box.width - width) * float(column) / 2, box.y + (box.height - height) * float(2 - row) / 2, width, height};
}

static float Distance(Color a, Color b) { return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b); }

struct Seen {
    float contrast;
    bool isFaded; // or lies below a veil
};
// Between the letters as they are drawn and most of what is around them.
static Seen SeenLetters(const Texture& picture, const Rect& place, Color text)
{
    std::vector<Color> colors;
    for (int y = std::max(int(place.y), 0); y < std::min(int(place.Top()), picture.GetHeight()); y++) {
        for (int x = std::max(int(place.x), 0); x < std::min(int(place.Right()), picture.GetWidth()); x++) {
            const uint32_t pixel = picture.GetPixels()[size_t(picture.GetHeight() - 1 - y) * size_t(picture.GetWidth()) + size_t(x)];
            colors.push_back(Color::FromBytes(uint8_t(pixel >> 16), uint8_t(pixel >> 8), uint8_t(pixel), 255));
        }
    }
    if (colors.empty()) return {kLeastContrast, false};
    Color letters = *std::ranges::min_element(colors, {}, [&](Color color) { return Distance(color, text); });
    constexpr float kFaded = 0.25f;
    const bool isFaded = Distance(letters, text) > kFaded;
    if (!isFaded) letters = text; // thin ones have no whole pixel
    std::vector<float> contrasts;
    for (const Color& color : colors)
        if (const float contrast = Contrast(color, letters); contrast > 1.3f) contrasts.push_back(contrast);
    if (contrasts.size() < colors.size() / 5) return {1, isFaded};
    std::ranges::sort(contrasts);
    return {contrasts[contrasts.size() * 2 / 3], isFaded}; // the first third are the letters' edges
}

// The canvas that is drawn as a whole, before or after others.
static const Canvas* SheetOf(const SceneObject& object)
{
    for (Ref<Canvas> canvas = object.GetComponentAbove<Canvas>(); canvas;) {
        if (canvas->IsRootCanvas() || canvas->SortsItself()) return canvas.get();
        const Ref<SceneObject> above = canvas->GetObject().GetParent();
        canvas = above ? above->GetComponentAbove<Canvas>() : nullptr;
    }
    return nullptr;
}

static bool IsInFront(const SceneObject& front, const SceneObject& back)
{
    const Canvas *const frontSheet = SheetOf(front), *const backSheet = SheetOf(back);
    if (frontSheet != backSheet) {
        const std::vector<Canvas*>& sheets = Canvas::InDrawingOrder();
        return std::ranges::find(sheets, frontSheet) > std::ranges::find(sheets, backSheet);
    }
    for (const SceneObject* a = &front; a; a = a->ParentInPlace())
        for (const SceneObject* b = &back; b; b = b->ParentInPlace())
            if (a->ParentInPlace() == b->ParentInPlace()) return a->GetSiblingIndex() > b->GetSiblingIndex();
    return false;
}

// Another screen lies over it, or a popup of its own one; or its canvas is switched off.
static bool IsCovered(const Component& component, Vector2 point)
{
    const auto isHidden = [](const Ref<Canvas>& canvas) { return canvas->IsCovered() || !canvas->IsComponentRunning(); };
    if (component.GetComponentsAbove<Canvas>().Any(isHidden)) return true;
    return EventSystem::Current().RayCastAll(point).Any([&](const RayHit& hit) {
        if (!hit.object->HasRectTransform() || !IsInFront(*hit.object, component.GetObject())) return false;
        const Rect place = PlaceOf(*hit.object);
        const bool isPopup = place.width * place.height > Screen::Size().x * Screen::Size().y / 3;
        return isPopup || &hit.object->GetRoot() != &component.GetObject().GetRoot();
    });
}

// As they are shown.
static std::string WithoutTags(const std::string& text)
{
    static const std::regex s_tags("</?(color|size|b|i|sprite)(=[^>]*)?>", std::regex::icase);
    return std::regex_replace(text, s_tags, "");
}

const char* FindFitFault(const Text& text)
{
    const Vector2 box = text.GetRectTransform().GetSize();
    const int size = text.GetShownSize();
    const auto fitsAcross = [&](const std::string& words) { return text.GetPreferredWidth(words, size) <= box.x + kSlack; };
    if (text.GetHorizontalOverflow() == Text::HorizontalOverflow::Overflow || text.GetLineCount() == 1) // also drawn in too low a box
        return fitsAcross(text.GetText()) ? nullptr : "is wider than its box";
    const std::string blanksAtBreaks = ReplaceAll(ReplaceAll(WithoutTags(text.GetText()), "\n", " "), "-", "- ");
    if (!std::ranges::all_of(Split(blanksAtBreaks, ' '), fitsAcross)) return "breaks a word";
    return text.GetPreferredHeight(text.GetText(), size, box.x) > box.y + kSlack ? "is higher than its box" : nullptr;
}

// "12345", but no year.
static bool HasUngroupedNumber(const std::string& text)
{
    static const std::regex s_long("(^|[^0-9A-Za-z#.,_-])([0-9]{5,}|(1[0-8]|[3-9][0-9]|2[1-9])[0-9]{2})(?![0-9A-Za-z])");
    return std::regex_search(WithoutTags(text), s_long);
}

// "0.5" where one writes "0,5"; no date.
static bool HasPointForComma(const std::string& text)
{
    static const std::regex s_fraction("(^|[^0-9.])[0-9]+\\.[0-9]{1,2}(?![0-9.])");
    return Language::WriteNumber("0.5") != "0.5" && std::regex_search(WithoutTags(text), s_fraction);
}

static void CheckText(const Text& text, const Texture& picture, std::vector<std::string>& faults)
{
    if (!text.IsComponentRunning() || text.GetText().empty() || text.GetColor().a == 0 || Alpha(text) == 0) return;
    const Rect whole = PlaceOf(text.GetObject()), letters = PlaceOf(text.GetObject(), LettersOf(text)), seen = SeenOf(text, letters);
    if (seen.width < 2 || seen.height < letters.height / 2 || IsCovered(text, seen.Center())) return; // cut by a list's edge
    const auto note = [&](const std::string& fault) {
        faults.push_back(text.GetObject().GetPath() + " \"" + ReplaceAll(text.GetText(), "\n", " ") + "\" " + fault);
    };
    if (const char* fault = FindFitFault(text)) note(fault);
    if (HasUngroupedNumber(text.GetText())) note("is a number without marks between its thousands");
    if (HasPointForComma(text.GetText())) note("is a number with a point in place of a comma");
    const float scale = whole.height / std::max(text.GetRectTransform().GetSize().y, 1.0f);
    const Ref<Canvas> canvas = text.GetComponentAbove<Canvas>();
    if (canvas && scale < kMiniature * canvas->GetScaleFactor()) return;
    const float size = Points(float(text.GetShownSize()) * scale);
    if (whole.height > 0 && size < kLeastLetters) note("is small: " + std::to_string(size) + " points");
    const auto [contrast, isFaded] = SeenLetters(picture, seen, text.GetColor() * text.GetTint());
    const float least = isFaded ? kLeastOfFaded : size >= 14 ? kLeastOfLarge : kLeastContrast; // what is done or locked fades
    if (contrast < least) note("is pale: " + std::to_string(contrast));
}

static bool IsPartOf(const Control& part, const Control& whole)
{
    return part.GetComponentsAbove<Control>().Any([&](const Ref<Control>& above) { return above.get() == &whole; });
}

// On purpose something else takes the press there: a part of it, a layer for gestures, the veil of what is locked, or an open popup.
static bool IsLeftOut(const Control& control, Vector2 middle)
{
    const RayHit hit = EventSystem::Current().RayCast(middle);
    if (!hit.object || PlaceOf(control.GetObject()).width > Screen::Size().x - 2 || IsCovered(control, middle)) return true;
    if (const Ref<Control> other = hit.object->GetComponentAbove<Control>()) return IsPartOf(*other, control) || IsPartOf(control, *other);
    const Ref<Graphic> veil = hit.object->GetComponent<Graphic>();
    return veil && (veil->GetColor().a > 0.3f || hit.object->GetComponent<SimpleGestureDetection>());
}

// Who misses a mark on a button presses the button, not a stranger.
static bool IsMark(const Control& control, Vector2 middle)
{
    return EventSystem::Current().RayCastAll(middle).Any([&](const RayHit& hit) {
        const Ref<Control> other = hit.object->GetComponentAbove<Control>();
        return other && other.get() != &control && &other->GetObject().GetRoot() == &control.GetObject().GetRoot() &&
               PlaceOf(other->GetObject()).width < Screen::Size().x - 2; // no shade that closes a popup
    });
}

static void CheckTarget(const Control& control, std::vector<std::string>& faults)
{
    if (!control.IsComponentRunning() || !control.CanBePressed() || Alpha(control) == 0) return;
    if (control.GetComponentsBelow<Graphic>().empty() || !CanvasGroup::AllowsTouches(control.GetObject())) return;
    const Rect whole = PlaceOf(control.GetObject()), seen = SeenOf(control, whole);
    if (seen.width < whole.width - 1 || seen.height < whole.height - 1) return; // cut by a list's edge
    const Vector2 middle = seen.Center();
    const auto hits = [&](Vector2 point) {
        const RayHit hit = EventSystem::Current().RayCast(point);
        const Ref<Control> hitControl = hit.object ? hit.object->GetComponentAbove<Control>() : nullptr;
        return hitControl && (hitControl.get() == &control || IsPartOf(*hitControl, control));
    };
    if (!hits(middle)) {
        const bool isEmpty = whole.width < 1 || whole.height < 1; // a row without anything in it
        if (!isEmpty && !IsLeftOut(control, middle)) faults.push_back(control.GetObject().GetPath() + " cannot be pressed in its middle");
        return;
    }
    const auto reach = [&](Vector2 step) {
        int steps = 0;
        while (steps < 2000 && hits(middle + step * float(steps + 1))) steps++;
        return float(steps);
    };
    const float width = Points(reach({1, 0}) + reach({-1, 0}) + 1), height = Points(reach({0, 1}) + reach({0, -1}) + 1);
    if (std::min(width, height) < (IsMark(control, middle) ? kLeastMark : kLeastTarget) - 1)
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
