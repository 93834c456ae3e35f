#include "ui/lists/R29ScrollRect.h"

DESCRIBE(R29ScrollRect) {}

void R29ScrollRect::OnBeginDrag(PointerEvent& event)
{
    ScrollView::OnBeginDrag(event);
    onBeginDrag(event);
}

void R29ScrollRect::OnEndDrag(PointerEvent& event)
{
    ScrollView::OnEndDrag(event);
    onEndDrag(event);
}
