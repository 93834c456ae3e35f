#include "superstars/stage/StageWindow.h"

#include "engine/core/List.h"
#include "engine/render/Screen.h"
#include "engine/ui/RectTransform.h"

DESCRIBE(StageWindow) {}

static List<Ref<StageWindow>> s_windows;

void StageWindow::OnEnabled() { s_windows.Add(this); }
void StageWindow::OnDisabled() { s_windows.Remove(this); }

Rect StageWindow::Current()
{
    const Vector2 screen = Screen::Size();
    const Ref<StageWindow> window = s_windows.empty() ? nullptr : s_windows.back();
    const auto* place = window ? dynamic_cast<const RectTransform*>(&window->GetTransform()) : nullptr;
    if (!place) return {0, screen.y * 0.3f, screen.x, screen.y * 0.5f};
    const RectTransform::Corners corners = place->GetWorldCorners(); // of an overlay: pixels
    return {
        corners.bottomLeft.x, corners.bottomLeft.y, corners.topRight.x - corners.bottomLeft.x, corners.topRight.y - corners.bottomLeft.y};
}
