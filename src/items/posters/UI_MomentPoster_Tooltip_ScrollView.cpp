#include "items/posters/UI_MomentPoster_Tooltip_ScrollView.h"

#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

DESCRIBE(UI_MomentPoster_Tooltip_ScrollView) { FIELDS(scrollViewRectransform, bodyTransform) }

static constexpr float kHighest = 460;

Routine UI_MomentPoster_Tooltip_ScrollView::FitHeight()
{
    co_await NextFrame(); // the lines come after the window
    if (!scrollViewRectransform || !bodyTransform) co_return;
    Layout::Settle(bodyTransform->GetObject());
    const float height = std::min(kHighest, bodyTransform->GetSize().y);
    scrollViewRectransform->GetObject().GetOrAddComponent<LayoutElement>().SetPreferredHeight(height);
    bodyTransform->SetAnchoredPosition({}); // from the first line on
}
