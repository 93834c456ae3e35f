#include "ui/lists/GlideTo.h"

#include "engine/core/Math.h"
#include "engine/system/Clock.h"
#include "engine/ui/ScrollView.h"

Routine GlideTo(Ref<ScrollView> view, float from, float to, float seconds)
{
    view->SetComponentEnabled(false);
    float position = from;
    for (float elapsed = 0; elapsed < seconds; elapsed += float(Clock::GameDelta())) {
        view->SetHorizontalPosition(position);
        position = Lerp(position, to, elapsed / seconds);
        co_await EndOfFrame();
    }
    view->SetHorizontalPosition(to);
    view->SetComponentEnabled(true);
}
