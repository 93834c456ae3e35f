#include "ui/lists/GlideTo.h"

#include "engine/core/Math.h"
#include "engine/system/Clock.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

namespace {
// Also until its page is closed on the way: the same one is shown again.
struct HeldStill {
    explicit HeldStill(const Ref<ScrollView>& held) : view(held) { view->SetComponentEnabled(false); }
    HeldStill(const HeldStill&) = delete;
    ~HeldStill()
    {
        if (view) view->SetComponentEnabled(true);
    }
    Ref<ScrollView> view;
};
}

Routine GlideTo(Ref<ScrollView> view, float from, float to, float seconds)
{
    const HeldStill held{view};
    float position = from;
    for (float elapsed = 0; elapsed < seconds; elapsed += float(Clock::GameDelta())) {
        view->SetHorizontalPosition(position);
        position = Lerp(position, to, elapsed / seconds);
        co_await EndOfFrame();
    }
    view->SetHorizontalPosition(to);
}

int PageAfterSwipe(const ScrollView& view, int pageBefore, int pages)
{
    constexpr float kUnmoved = 0.002f; // of a page
    const float place = view.GetHorizontalPosition() * float(pages - 1), moved = place - float(pageBefore);
    if (std::abs(moved) < kUnmoved) return pageBefore;
    return std::clamp(int(moved < 0 ? std::floor(place) : std::ceil(place)), 0, pages - 1);
}
