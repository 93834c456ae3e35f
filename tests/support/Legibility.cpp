#include "tests/support/Legibility.h"

#include "engine/core/Text.h"
#include "engine/input/PointerEvent.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/Picture.h"
#include "tests/support/TestRun.h"
#include "ui/stack/ScreenCheck.h"

#include <gtest/gtest.h>

static constexpr int kSmallestSize = 14; // canvas units
static constexpr float kSlack = 1;

static bool IsSeen(const Text& text)
{
    if (!text.IsComponentRunning() || text.GetText().empty() || text.GetColor().a == 0) return false;
    const List<Ref<Canvas>> canvases = text.GetComponentsAbove<Canvas>();
    if (canvases.empty() || canvases.Any([](const Ref<Canvas>& canvas) { return !canvas->IsComponentEnabled(); })) return false;
    return !text.GetComponentsAbove<CanvasGroup>().Any([](const Ref<CanvasGroup>& group) { return group->GetAlpha() == 0; });
}

static bool IsTyped(const Text& text)
{
    const Ref<InputField> field = text.GetComponentAbove<InputField>();
    return field && field->label.get() == &text;
}

static bool ShowsKeyOrPlaceholder(const Text& text)
{
    if (IsTyped(text)) return false;
    const std::string words = ReplaceAll(text.GetText(), "_settings.json", ""); // a file that is named on purpose
    return std::ranges::any_of(std::initializer_list<const char*>{"!!", "_", "{", "<val", "\\n"},
        [&](const char* mark) { return words.find(mark) != words.npos; });
}

// What lies wholly outside has been moved away on purpose, and so has the content of a list.
static bool IsCutByTheScreen(const Text& text)
{
    if (text.GetComponentAbove<Mask>()) return false;
    const Rect box = text.GetRectTransform().GetRect();
    const Vector2 low = ToScreenPoint(text.GetObject(), {box.x, box.y, 0});
    const Vector2 high = ToScreenPoint(text.GetObject(), {box.Right(), box.Top(), 0});
    const Vector2 screen = Screen::Size();
    const bool isOutside = high.x <= 0 || high.y <= 0 || low.x >= screen.x || low.y >= screen.y;
    const bool isInside = low.x >= -kSlack && low.y >= -kSlack && high.x <= screen.x + kSlack && high.y <= screen.y + kSlack;
    return !isOutside && !isInside;
}

std::vector<std::string> FindIllegibleTexts()
{
    std::vector<std::string> faults;
    for (const Ref<Text>& text : FindEvery<Text>()) {
        if (!IsSeen(*text)) continue;
        const auto note = [&](const char* fault) {
            faults.push_back(text->GetObject().GetPath() + ": \"" + text->GetText() + "\" " + fault);
        };
        if (ShowsKeyOrPlaceholder(*text)) note("shows a key or a placeholder");
        if (const char* fault = FindFitFault(*text)) note(fault);
        if (IsCutByTheScreen(*text)) note("stands out of the screen");
        if (text->GetShownSize() < kSmallestSize) note("is too small");
    }
    return faults;
}

void ExpectLegible(TestRun& run, const std::string& place)
{
    for (const auto& [width, height] : kScreenSizes) {
        App::SetSize(width, height);
        run.Frames(2);
        const std::string name = place + "-" + NameOf(Device::Facts().language) + "-" + std::to_string(width);
        for (const std::string& fault : FindIllegibleTexts()) ADD_FAILURE() << name << ": " << fault;
        KeepPicture("walk-" + name);
    }
}
