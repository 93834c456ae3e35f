#include "ui/ScrollRectCenterSpacer.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(ScrollRectCenterSpacer)
{
    FIELDS(scrollRect)
    FIELD(layoutElement).Optional();
}

void ScrollRectCenterSpacer::OnFirstFrame()
{
    if (!layoutElement) layoutElement = &GetObject().GetOrAddComponent<LayoutElement>();
}

void ScrollRectCenterSpacer::OnFrame()
{
    if (!scrollRect || !scrollRect->content || !layoutElement) return;
    Vector2 view = scrollRect->GetViewport().GetSize(), content = scrollRect->content->GetSize();
    // What the spacer itself takes is free room.
    auto half = [](float view, float content, float own) { return std::max(view - (content - std::max(own, 0.0f)), 0.0f) * 0.5f; };
    bool up = scrollRect->vertical && !scrollRect->horizontal, across = scrollRect->horizontal && !scrollRect->vertical;
    layoutElement->SetMinHeight(up ? half(view.y, content.y, layoutElement->GetMinHeight()) : 0);
    layoutElement->SetMinWidth(across ? half(view.x, content.x, layoutElement->GetMinWidth()) : 0);
}
