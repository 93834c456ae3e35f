#include "ui/text/ContentSizeFitterMaxWidth.h"

#include "engine/ui/RectTransform.h"

DESCRIBE(ContentSizeFitterMaxWidth) { FIELDS(maxWidth) }
DESCRIBE(ContentSizeFitterMaxWidthField) { FIELDS(maxWidth) }

void ContentSizeFitterMaxWidth::OnFirstFrame()
{
    if (Ref<ContentSizeFitterMaxWidthField> field = GetComponent<ContentSizeFitterMaxWidthField>()) maxWidth = field->maxWidth;
    rect = GetComponent<RectTransform>();
}

void ContentSizeFitterMaxWidth::OnFrame()
{
    if (maxWidth == -1 || !rect) return;
    SetHorizontalFit(Fit::Unconstrained);
    float preferred = Layout::GetPreferredSize(GetObject(), LayoutAxis::Horizontal);
    if (preferred == lastKnownPrefWidth) return;
    lastKnownPrefWidth = preferred;
    rect->SetWidth(std::min(preferred, maxWidth));
}
