#include "ui/lists/ScrollRectCenterSpacer.h"

#include "core/OptionalFields.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(ScrollRectCenterSpacer)
{
    FIELDS(scrollRect)
    OPTIONAL_FIELDS(layoutElement)
}

void ScrollRectCenterSpacer::OnFirstFrame()
{
    if (!layoutElement) layoutElement = &GetObject().GetOrAddComponent<LayoutElement>();
}

// The content's length includes the spacer, whose own length counts as free room.
static float HalfOfFreeRoom(float view, float content, float spacer)
{
    const float items = content - std::max(spacer, 0.0f);
    return std::max(view - items, 0.0f) / 2;
}

void ScrollRectCenterSpacer::OnFrame()
{
    if (!scrollRect || !scrollRect->content || !layoutElement) return;
    const Vector2 view = scrollRect->GetViewport().GetSize();
    const Vector2 content = scrollRect->content->GetSize();
    const bool onlyVertical = scrollRect->vertical && !scrollRect->horizontal;
    const bool onlyHorizontal = scrollRect->horizontal && !scrollRect->vertical;
    layoutElement->SetMinHeight(onlyVertical ? HalfOfFreeRoom(view.y, content.y, layoutElement->GetMinHeight()) : 0);
    layoutElement->SetMinWidth(onlyHorizontal ? HalfOfFreeRoom(view.x, content.x, layoutElement->GetMinWidth()) : 0);
}
