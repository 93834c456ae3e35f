#include "ui/lists/ScrollRectBubbleUp.h"

#include "core/OptionalFields.h"

DESCRIBE(ScrollRectBubbleUp)
{
    FIELDS(threshold)
    OPTIONAL_FIELDS(BubbleToScrollRect)
}

DESCRIBE(ScrollRectBubbleUpField)
{
    FIELDS(threshold)
    OPTIONAL_FIELDS(BubbleToScrollRect)
}

void ScrollRectBubbleUp::OnFirstFrame()
{
    Ref<ScrollRectBubbleUpField> field = GetComponent<ScrollRectBubbleUpField>();
    if (BubbleToScrollRect || !field || !field->BubbleToScrollRect) return;
    BubbleToScrollRect = field->BubbleToScrollRect;
    threshold = field->threshold;
}

void ScrollRectBubbleUp::OnBeginDrag(PointerEvent& event)
{
    ScrollView::OnBeginDrag(event);
    if (BubbleToScrollRect) BubbleToScrollRect->OnBeginDrag(event);
}

void ScrollRectBubbleUp::OnDrag(PointerEvent& event)
{
    ScrollView::OnDrag(event);
    if (BubbleToScrollRect && IsHandedOn(event.delta)) BubbleToScrollRect->OnDrag(event);
}

void ScrollRectBubbleUp::OnEndDrag(PointerEvent& event)
{
    ScrollView::OnEndDrag(event);
    if (BubbleToScrollRect) BubbleToScrollRect->OnEndDrag(event);
}

bool ScrollRectBubbleUp::IsHandedOn(Vector2 delta) const
{
    if (threshold == -1) return true;
    float ratio = std::max(std::abs(delta.x), 0.01f) / std::max(std::abs(delta.y), 0.01f);
    if (std::min(ratio, 1 / ratio) > threshold) return true;
    bool isOwn = (ratio >= 1 && horizontal && !vertical) || (ratio <= 1 && vertical && !horizontal);
    return !isOwn;
}
